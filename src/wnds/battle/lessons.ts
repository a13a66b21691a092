// Lessons in battles, each when the player meets something new.
import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { E_AsyncEvent, E_BDHeroSkillReleaseType, E_Guide_Battle, E_Guide_Main, E_Guide_Short, E_Guide_Short_2 } from '../../shared/enums';
import { GUIDE_ENTER_CIRCLE } from '../new_guide/guideEvents';
import { isNodeShown } from '../new_guide/guideNodes';
import { lessonHooks } from '../new_guide/lessonHooks';
import { lesson, lessonInBoth, SOON_MS } from '../new_guide/lessons';
import { isOnTop, isPastChapter1 } from '../new_guide/moments';
import { type Act, end, inOrder, leave, onlyIf, press, show, slowTip, succeed, tip, tips, unless, untilLeft } from '../new_guide/stages';
import { pages } from '../utils/pages';
import { BDWorld } from './data/BDWorld';
import { battleWindows } from './data/slots';
import { battlePause, fightUntil } from './lessonAids';

// ---- the first battles ----

/** He fights with the stick: the battle wasn't skipped, nor fought by a formation. */
function isSteering(): boolean {
  // Without a boss battle both are undefined, and the answer is false.
  const { skipDialogDone, param } = BDWorld.bossWorld?.bossBattle ?? {};
  const isInBoss = isOnTop(battleWindows.WndBattle) || isOnTop(battleWindows.WndDominatorBattle);
  return isInBoss && !!skipDialogDone && !param?.fms.inFormationDefenseMode;
}

const STEER = 'new_guide_ctrl_player_move';

/** The battle stands still until the player steers; a finger that lies there already doesn't count. */
const steer: Act = (s) => {
  // The frame time at which the battle was stopped; 0 as long as it still runs.
  let since = 0;
  const isDominator = isOnTop(battleWindows.WndDominatorBattle);
  const world = BDWorld.bossWorld;
  s.tip(isDominator ? 30103 : 30102, null, { posType: 1, dy: 36 });
  s.light('game_battle_ctrl_player_move', { hideBorder: true, hideHand: true, hideHandLight: true }, undefined, () =>
    s.each(() => {
      // Stops the battle once only, and not before the fighter is shown. Later rounds return here
      // because `since` is set.
      if (since || !lessonHooks.isFighterShown()) return;
      since = ITimer.getFrameTime();
      world?.putPauseGame(STEER, world.gameTime);
    }),
  );
  // A touch counts only when the battle has been held for at least SOON_MS. While `since` is 0 the
  // first test fails, so a touch before the stop can't move the lesson on.
  s.clicked('game_battle_ctrl_player_move', s.next, () => since > 0 && ITimer.getFrameTime() - since >= SOON_MS);
};

lessonInBoth([E_Guide_Main.Battle, E_Guide_Battle.BattleFightMovePlayer], [E_Guide_Main.Short_2, E_Guide_Short_2.BattleFightMovePlayer], {
  ready: isSteering,
  stages: inOrder([
    // Who is still to choose talents has no time for it.
    unless(() => (BDWorld.bossWorld?.bossBattle?.getTalentSkill(0)?.selectThreeTimes ?? 0) > 0, steer),
    (s) => {
      // The world must be let go before the lesson ends, and with the same key that `steer` used.
      // This stage also runs when `steer` was passed over; then there is no pause of this lesson
      // to lift.
      BDWorld.bossWorld?.removePauseGame(STEER);
      end(s);
    },
  ]),
  // The same release again, for a lesson that ends before it reaches its last stage.
  end: () => BDWorld.bossWorld?.removePauseGame(STEER),
});

lesson(E_Guide_Main.Battle, E_Guide_Battle.BattleSelectSkill, {
  done: isPastChapter1,
  ready: () => isNodeShown('sel_skill_sel_hero'),
  stages: inOrder([
    press('sel_skill_sel_hero', { tip: 30201, posType: 2, dy: -50, handShowAngle: 270, handOutOfZone: true, hideHandLight: true }),
    end,
  ]),
});

lesson(E_Guide_Main.Battle, E_Guide_Battle.LeaveLoseBattle, {
  done: isPastChapter1,
  ready: () => isNodeShown('leave_battle_lose'),
  stages: inOrder([
    (s) => s.after(1000, s.next),
    (s) => {
      s.tip(140001, null, { posType: 1, dy: 30 });
      untilLeft('leave_battle_lose', { handShowAngle: 0.1, hideHand: true, hideBorder: true, hideMask: true, disableMask: true })(s);
    },
    end,
  ]),
});

lesson(E_Guide_Main.Battle, E_Guide_Battle.ChapterBattleFirstWin, {
  // One of the two nodes is enough to begin. Each stage below tests its own node again, so with
  // only the badge on screen the book's stage is passed over and tip 1200005 still comes.
  ready: () => isNodeShown('show_battle_first_win_book') || isNodeShown('show_battle_first_win_badge'),
  stages: inOrder([
    succeed,
    ...(
      [
        ['show_battle_first_win_book', 1200004, 1618],
        ['show_battle_first_win_badge', 1200005, SOON_MS],
      ] as const
    ).map(([name, id, ms]) =>
      onlyIf(
        () => isNodeShown(name),
        (s) => {
          s.light(name, { hideHand: true });
          slowTip(id, ms)(s);
        },
      ),
    ),
    leave,
  ]),
});

// ---- modes ----

lesson(E_Guide_Main.Short, E_Guide_Short.FirstEnterTimeExtreme, {
  ready: () => pages.timeExtreme.isOnTop(),
  stages: inOrder([
    ...tips(300001, 300002, 300003),
    (s) => {
      // The lesson is ended first, so whoever hears the event is called after `end`.
      end(s);
      IAsync.dispatch(E_AsyncEvent.GuideTip_TimeExtremeComplete);
    },
  ]),
});

lesson(E_Guide_Main.Short, E_Guide_Short.FirstPlayArena, {
  ready: () => isNodeShown('to_play_arena'),
  stages: inOrder([press('to_play_arena'), succeed, press('to_play_arena_vs_player'), leave]),
});

// ---- the formation of nine ----

const defense = battlePause('new_guide_FirstPlayFormationDefense');
/**
 * Empty without a running world, which keeps the lesson below from being ready.
 */
const heroes = () => BDWorld.runningWorld?.hero.getValues() ?? [];

/** Heroes use their skills by themselves. */
const isAutomatic = (): boolean => BDWorld.bossWorld?.heroMgr.skillReleaseType === E_BDHeroSkillReleaseType.SelectAuto;

/** Until the first hero is ready for his skill. */
const waitForMp: Act = (s) => {
  // The battle has to run here, or no hero would ever become ready. If the skills are released
  // automatically there will be nothing to click, so that ends the wait too, and the lesson with
  // it.
  defense.free();
  fightUntil(
    s,
    () => isAutomatic() || isNodeShown('click_hero_to_release_skill'),
    () => (isAutomatic() ? end(s) : s.next()),
  );
};

lesson(E_Guide_Main.Short, E_Guide_Short.FirstPlayFormationDefense, {
  // The formation alone is not enough: the lesson waits until there is at least one hero in the
  // world.
  ready: () => !!BDWorld.runningWorld?.bossBattle?.param.fms.inFormationDefenseMode && heroes().length > 0,
  stages: inOrder([
    (s) =>
      s.after(1600, () => {
        // Held only after the 1600 ms, so the battle plays its opening. It stays held through the
        // next stage as well, until `waitForMp` frees it.
        defense.hold();
        s.tip(380001, s.next);
      }),
    show('show_hero_map_bar', 380002),
    waitForMp,
    (s) => {
      // The battle is stopped in the callback of the light, together with the tip, and not when
      // the stage begins.
      s.light('click_hero_to_release_skill', {}, undefined, () => {
        defense.hold();
        s.tip(380003);
      }).clicked('click_hero_to_release_skill');
    },
    (s) => {
      // Freed before the pause of 1000 ms, so the battle goes on for that second and the last tip
      // comes over a running battle.
      defense.free();
      s.succeed().after(1000, () => s.tip(380004, s.next));
    },
    leave,
  ]),
  end: defense.free,
});

// ---- circles of light ----

const circles = battlePause('nextStep_FirstPlayLightFormation');
/**
 * Null without a running world as well as in a battle without such a formation, so callers need
 * only one test.
 */
const formation = () => BDWorld.runningWorld?.playType.lightFormation ?? null;
const point = (state: 1 | 0 | -1): void => void IAsync.dispatch(GUIDE_ENTER_CIRCLE, state);

/** Circles that the player has touched end soon, so that he sees what they are for. */
const SHORT_CIRCLE_MS = 3000;
/**
 * Longer than a mere touch: a circle counts as found only after the player has stood in it for
 * more than this.
 */
const FOUND_MS = 360;

/**
 * Lets the battle run until a circle is found. The test also acts each time it is asked: it
 * shortens touched circles and sends the state of the pointer. With a `standTime` of 200 the
 * circle gets its 3000 ms, but 1 is sent and the wait goes on; with 400 it sends -1 and the next
 * stage begins.
 */
const findCircle: Act = (s) => {
  circles.free();
  const isFound = (): boolean => {
    if (!formation()) return false;
    const touched = (formation()?.getCircleValues() ?? []).filter(({ standTime }) => standTime > 0);
    // Set as soon as `standTime` is above 0, before the circle counts as found.
    for (const circle of touched) circle.maxTime = SHORT_CIRCLE_MS;
    const found = touched.some(({ standTime }) => standTime > FOUND_MS);
    point(found ? -1 : 1);
    return found;
  };
  fightUntil(s, isFound, s.next);
};

/**
 * Waits for the first completed circle. Outside a circle 1 is sent, inside one 0, and 0 again when
 * `completeCount` reaches 1, which also ends the wait.
 */
const completeCircle: Act = (s) => {
  circles.free();
  const isComplete = (): boolean => {
    const now = formation();
    // No formation means not complete, so a battle that has gone never counts as a success.
    if (!now) return false;
    const done = now.completeCount >= 1;
    point(done || now.standInCircle ? 0 : 1);
    return done;
  };
  fightUntil(s, isComplete, () => s.succeed().next());
};

const holdAndTip =
  (id: number): Act =>
  (s) => {
    // Nothing here frees the battle again. The stages that need it running do so at their start,
    // and the `end` of the lesson does it after the last tips.
    circles.hold();
    s.tip(id, s.next);
  };

lesson(E_Guide_Main.Short, E_Guide_Short.FirstPlayLightFormation, {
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

const autoSkill = battlePause('nextStep_ToOpenHeroAutoReleaseSkill');

// Nothing to teach once the skills are released automatically, whether through this lesson or
// without it.
lesson(E_Guide_Main.Short, E_Guide_Short.ToOpenHeroAutoReleaseSkill, {
  done: isAutomatic,
  ready: () => isNodeShown('to_open_hero_auto_release_skill'),
  stages: inOrder([
    (s) => {
      // Held before the button is pointed out, and freed by the lesson's `end`, not by a stage.
      autoSkill.hold();
      press('to_open_hero_auto_release_skill', { tip: 410001 })(s);
    },
    end,
  ]),
  end: autoSkill.free,
});
