// Equipment, stars, talents and skills, and what is new in some battles.
import { IAsync } from '../../../api/event/IAsync';
import { CDChapterPassReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Player } from '../../../data/struct';
import {
  E_AsyncEvent,
  E_BDHeroSkillReleaseType,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_Short,
  E_RedPointType,
  E_TaskType,
} from '../../../shared/enums';
import { BDWorld } from '../../battle/data/BDWorld';
import { autoBattleWindow } from '../../battle/data/slots';
import { HeroEquipUtils } from '../../hero/equipment/HeroEquipUtils';
import { pages } from '../../utils/pages';
import { holds } from '../../utils/red_point/rules';
import { GUIDE_ENTER_CIRCLE } from '../guideEvents';
import { isNodeShown } from '../guideNodes';
import { type Lesson, lesson, SOON_MS, type Stage } from '../lessons';
import { hasDone, isHome, isIdling, isOnTop, isUnlocked } from './moments';
import { type Act, battlePause, end, inOrder, press, show, tip, tips, toMansion, unless, ZONE } from './stages';
import { openTab } from './trialWeapon';

const step = E_Guide_Short;
const teach = (number: E_Guide_Short, made: Lesson): void => lesson(E_Guide_Main.Short, number, made);
const leave: Act = (s) => s.leave();

/** A lesson whose battle is over has nothing to wait for: it would keep all others, and the hand, from the player. */
function fightUntil(s: Stage, test: () => boolean, then: () => unknown): void {
  // No boss world means that the battle is over. This is asked again when the wait ends and takes
  // precedence: if the fight ends in the moment the test passes, the lesson is left and then isn't
  // called.
  const isOver = (): boolean => !BDWorld.bossWorld;
  s.until(
    () => isOver() || test(),
    () => (isOver() ? s.leave() : then()),
  );
}

// ---- rewards and modes ----

const firstReward = (): CDChapterPassReward | undefined => CDChapterPassReward.dataMap.getValues()[0];

teach(step.GetPassChapterReward, {
  passedWith: 200067,
  // Both conditions look at the first row of the reward table, so its order matters: the row's
  // passKey opens the lesson, and its getRewardKey closes it once the reward has been received.
  done: ({ chapter }) => chapter.getRecvProcessRewardLog(firstReward()?.getRewardKey ?? '') > 0,
  ready: ({ chapter }) => isIdling() && chapter.getPassLog(firstReward()?.passKey ?? '') > 0,
  stages: inOrder([tip(250001), press('enter_chapter_reward_previous', { wait: SOON_MS }), press('get_chapter_reward_previous'), end]),
});

const invasion = battlePause('new_guide_dialog');

teach(step.InvasionBattle, {
  ready: () => isOnTop(autoBattleWindow.WndBattleInvasion) && !!BDWorld.runningWorld,
  stages: inOrder([
    (s) => {
      // Held once for all three tips. No stage frees it; invasion.free runs as the lesson's end,
      // so the battle also goes on when the lesson is left early.
      invasion.hold();
      s.tip(30001, s.next, { dy: 88 });
    },
    tip(30002, { dy: 88 }),
    tip(30003, { dy: 88 }),
    end,
  ]),
  end: invasion.free,
});

teach(step.FirstEnterTimeExtreme, {
  ready: () => pages.timeExtreme.isOnTop(),
  stages: inOrder([
    ...tips(300001, 300002, 300003),
    (s) => {
      // The lesson is ended first, so whoever listens for the event doesn't meet it still running.
      end(s);
      IAsync.dispatch(E_AsyncEvent.GuideTip_TimeExtremeComplete);
    },
  ]),
});

teach(step.FirstPlayArena, {
  // Success is recorded between the two presses: a player who opens the arena but turns back
  // before choosing an opponent has still passed the lesson.
  ready: () => isNodeShown('to_play_arena'),
  stages: inOrder([press('to_play_arena'), (s) => s.succeed().next(), press('to_play_arena_vs_player'), leave]),
});

// ---- the formation of nine ----

const defense = battlePause('new_guide_FirstPlayFormationDefense');
const heroes = () => BDWorld.runningWorld?.hero.getValues() ?? [];

/** Heroes use their skills by themselves. */
const isAutomatic = (): boolean => BDWorld.bossWorld?.heroMgr.skillReleaseType === E_BDHeroSkillReleaseType.SelectAuto;

/** Until the first hero is ready for his skill. */
const waitForMp: Act = (s) => {
  // The battle has to run for a hero to become ready, so the pause left by the tips before is
  // lifted; with it in place the wait would not end.
  defense.free();
  fightUntil(
    s,
    () => isAutomatic() || isNodeShown('click_hero_to_release_skill'),
    () => (isAutomatic() ? end(s) : s.next()),
  );
};

teach(step.FirstPlayFormationDefense, {
  ready: () => !!BDWorld.runningWorld?.bossBattle?.param.fms.inFormationDefenseMode && heroes().length > 0,
  stages: inOrder([
    (s) =>
      s.after(1600, () => {
        // The pause comes together with the tip, so the fight runs for the first 1600 ms.
        defense.hold();
        s.tip(380001, s.next);
      }),
    show('show_hero_map_bar', 380002),
    waitForMp,
    (s) => {
      // The fight is halted when the node is found, not when the stage begins, and stays so until
      // the player has tapped it. The next stage frees it, so that the skill can be seen for a
      // second before the last tip.
      s.light('click_hero_to_release_skill', {}, undefined, () => {
        defense.hold();
        s.tip(380003);
      }).clicked('click_hero_to_release_skill');
    },
    (s) => {
      defense.free();
      s.succeed().after(1000, () => s.tip(380004, s.next));
    },
    leave,
  ]),
  end: defense.free,
});

// ---- circles of light ----

const circles = battlePause('nextStep_FirstPlayLightFormation');
const formation = () => BDWorld.runningWorld?.playType.lightFormation ?? null;
/**
 * The polls below send 1 while the player still has to go to a circle, 0 while he stands in one or
 * has completed it, and -1 once he has found his first.
 */
const point = (state: 1 | 0 | -1): void => void IAsync.dispatch(GUIDE_ENTER_CIRCLE, state);

/** Circles that the player has touched end soon, so that he sees what they are for. */
const SHORT_CIRCLE_MS = 3000;
const FOUND_MS = 360;

const findCircle: Act = (s) => {
  circles.free();
  const isFound = (): boolean => {
    if (!formation()) return false;
    // A circle counts as touched from the first moment, but as found only above FOUND_MS. After
    // 200 ms its time is already cut to 3000, yet the search goes on; at 400 ms it is found, and
    // -1 is sent. Someone who merely runs through a circle therefore doesn't end the stage.
    const touched = (formation()?.getCircleValues() ?? []).filter(({ standTime }) => standTime > 0);
    for (const circle of touched) circle.maxTime = SHORT_CIRCLE_MS;
    const found = touched.some(({ standTime }) => standTime > FOUND_MS);
    point(found ? -1 : 1);
    return found;
  };
  // Freed above and waited for through fightUntil, because circles can be touched in a running
  // battle alone, and that battle may end before one is.
  fightUntil(s, isFound, s.next);
};

const completeCircle: Act = (s) => {
  circles.free();
  const isComplete = (): boolean => {
    const now = formation();
    if (!now) return false;
    // One completed circle is enough. Standing in a circle sends 0 without ending the stage, and
    // stepping out before it is complete sends 1 again.
    const done = now.completeCount >= 1;
    point(done || now.standInCircle ? 0 : 1);
    return done;
  };
  // Success is recorded here, ahead of the two closing tips, so leaving during them doesn't cost
  // the player the lesson.
  fightUntil(s, isComplete, () => s.succeed().next());
};

const holdAndTip =
  (id: number): Act =>
  (s) => {
    circles.hold();
    s.tip(id, s.next);
  };

teach(step.FirstPlayLightFormation, {
  // The stages alternate between a held battle with a tip and a running one in which the player
  // acts: findCircle and completeCircle free the pause, holdAndTip puts it back. Tip 390004 needs
  // no hold of its own, since the one from 390003 still stands.
  ready: () => !!formation(),
  stages: inOrder([
    (s) => s.after(SOON_MS, () => holdAndTip(390001)(s)),
    findCircle,
    holdAndTip(390002),
    completeCircle,
    holdAndTip(390003),
    tip(390004),
    leave,
  ]),
  end: circles.free,
});

// ---- heroes ----

const team = ({ heroMgr }: Player): number[] => heroMgr.startingHero.getHeroValues().filter((id) => id > 0);
/**
 * Empty seats are stored as ids that aren't above 0 and are dropped by team: from 0, 12, 7 the
 * first hero is 12. With nobody in the starting team the first owned hero is taken, and 0 stands
 * for none at all.
 */
const firstHero = (player: Player): number => team(player)[0] ?? player.heroMgr.getHeroKeys()[0] ?? 0;

/**
 * Follows the same preference as firstHero, a starting hero before any other, and asks when the
 * stage runs, since the team may have changed after the lesson was registered.
 */
const openFirstHero: Act = (s) => press(team(MyServer.sdPlayer).length ? 'select_first_start_hero' : 'select_first_un_start_hero')(s);

const MOST_PIECES = 4;
/**
 * Shared by the stages of WearHeroEquip, which have no state of their own from one to the next; it
 * is set back to 0 just before the loop, or a second run would start with the old count.
 */
let worn = 0;

/** The tab with the equipment opens with the relics, which bring it. */
teach(step.WearHeroEquip, {
  done: ({ heroMgr }) => heroMgr.getHeroValues().some(({ equip }) => equip.getValues().some((id) => id > 0)),
  // The last condition looks at the same hero whom openFirstHero will open; without a piece for
  // him the loop would have nothing to offer.
  ready: (player) =>
    isHome() &&
    isUnlocked(E_GameFeature.HeroEquipment) &&
    isUnlocked(E_GameFeature.TimeSpaceRelics) &&
    HeroEquipUtils.isHeroHaveBattleEquip(firstHero(player)),
  stages: {
    ...inOrder([
      tip(400001),
      press('enter_hero'),
      openFirstHero,
      press('select_hero_equip_tap'),
      tip(400002),
      (s) => {
        worn = 0;
        // The first stages take 1 to 6, the loop 10 to 13, and the closing tip begins at 20. The
        // jumps rely on these starts, so the first part may grow to 9 stages at most before it
        // meets the loop.
        s.goTo(10);
      },
    ]),
    // Piece by piece, as long as the tab offers any.
    ...inOrder(
      [
        (s) =>
          s.after(SOON_MS, () => {
            // Looks again after every piece. With six pieces on offer, worn reaches 4 after the
            // fourth and the jump to 20 follows; with two, the missing node ends the loop earlier.
            if (worn < MOST_PIECES && isNodeShown('select_hero_equip_to_wear')) press('select_hero_equip_to_wear')(s);
            else s.goTo(20);
          }),
        press('select_hero_equip_put_on'),
        (s) => {
          worn++;
          // The page may close by itself within this second. If it is gone the press is skipped,
          // as waiting for its button would keep the lesson hanging.
          s.after(1000, () => unless(() => !isNodeShown('leave_hero_equip_on_off'), press('leave_hero_equip_on_off'))(s));
        },
        (s) => s.goTo(10),
      ],
      10,
    ),
    ...inOrder([tip(400003), end], 20),
  },
});

const autoSkill = battlePause('nextStep_ToOpenHeroAutoReleaseSkill');

teach(step.ToOpenHeroAutoReleaseSkill, {
  done: isAutomatic,
  ready: () => isNodeShown('to_open_hero_auto_release_skill'),
  stages: inOrder([
    (s) => {
      // Held before the light, so that the fight doesn't run on while the player reads;
      // autoSkill.free lifts it at the end.
      autoSkill.hold();
      press('to_open_hero_auto_release_skill', { tip: 410001 })(s);
    },
    end,
  ]),
  end: autoSkill.free,
});

teach(step.HeroStarLevelUp, {
  done: (player) => hasDone(player, E_TaskType.HeroStarLevelUpCount),
  // Asks about the first hero alone, because openFirstHero leads to him. If the server refuses the
  // new star, the lesson is recorded as a success and left, without the tips that explain the
  // gain.
  ready: (player) => isHome() && holds(player, E_RedPointType.heroCanIncreaseStar, firstHero(player)),
  stages: inOrder([
    tip(420001),
    toMansion,
    press('enter_hero'),
    openFirstHero,
    press('open_hero_star_level_up'),
    show('show_hero_star_level_up_attribute', 420002, ZONE),
    (s) => s.light('to_level_up_hero_star').clicked('to_level_up_hero_star', (ok) => (ok ? s.next() : s.succeed().leave())),
    show('show_hero_star_level_up_map', 420003, ZONE),
    show('show_hero_star_level_up_skill', 420004, ZONE),
    tip(420005),
    end,
  ]),
});

// ---- the player ----

teach(step.WeaponStarLevelUp, {
  // A weapon fresh from the start has topped 1 and subTopped 0 and doesn't count; 1 and 1, or 2
  // and 0, do. Any weapon settles it, while ready looks at the one in use.
  done: ({ weaponMgr }) => weaponMgr.getWeaponValues().some(({ topped, subTopped }) => topped > 1 || subTopped > 0),
  ready: (player) => isHome() && holds(player, E_RedPointType.weaponCanStrengthen, player.weaponMgr.useWeaponId),
  stages: inOrder([
    tip(480001),
    press('enter_player'),
    press('lock_player_main_weapon_tap'),
    press('player_main_enter_weapon_upgrade'),
    // A weapon with all its stars shows a mark instead.
    (s) => s.light('lock_weapon_upgrade_button', {}, undefined, (_node, isAtTop) => (isAtTop ? s.next() : s.tip(480002, s.next))),
    show('lock_weapon_upgrade_top_box', 480003),
    show('lock_weapon_upgrade_unlock_skill_desc', 480004),
    tip(480005),
    end,
  ]),
});

const isInTower = (): boolean => pages.tower.isOnTop();

teach(step.CuratorTraining, {
  // The lesson can begin at home or in the tower itself; the first two stages skip whatever part
  // of the way is already behind the player.
  ready: (player) =>
    (isInTower() || isHome()) && isUnlocked(E_GameFeature.VsBattle) && holds(player, E_RedPointType.DungeonUniverseCanReceiveReward, 0),
  stages: inOrder([
    unless(() => isInTower() || pages.battleEntrance.isOnTop(), press('enter_battle_entrance')),
    unless(isInTower, press('enter_tower_battle')),
    press('receive_tower_battle_reward', { tip: 110001 }),
    tip(110002),
    // What the floor has paid may not be enough for a talent.
    (s) => (holds(MyServer.sdPlayer, E_RedPointType.BreakthroughKeyCanBreakthrough, 0) ? press('leave_tower_battle')(s) : end(s)),
    unless(isHome, press('leave_battle_entrance')),
    press('enter_player'),
    openTab('sel_player_main_talent_tap'),
    (s) => {
      s.tip(110003).light('player_level_up_talent');
      // The answer is the number of levels gained, and 0 isn't accepted as a click. A missing
      // answer turns into NaN, which isn't above 0 either, so the button stays lit.
      const accepts = (levels: unknown): boolean => Number(levels) > 0;
      // Recorded at once, before the wait and the last two tips, as the talent has been raised by
      // then.
      s.clicked('player_level_up_talent', () => s.succeed().after(SOON_MS, s.next), accepts);
    },
    ...tips(110004, 110005),
    leave,
  ]),
});
