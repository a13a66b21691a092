// The campaign: the idle battle, the first heroes, the first bosses.
import { IAsync } from '../../../api/event/IAsync';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { Player } from '../../../data/struct';
import {
  E_AsyncEvent,
  E_CardPoolType,
  E_GameFeature,
  E_Guide_Battle,
  E_Guide_Main,
  E_Guide_Short,
  E_Guide_Short_2,
  E_HeroConfigId,
  E_ResId,
} from '../../../shared/enums';
import { CEChapterAuto } from '../../../shared/excel_extend/chapter';
import { SDHero } from '../../../shared/server_data/SDHero';
import { BDHero } from '../../battle/data/actors/BDHero';
import { BDWorld } from '../../battle/data/BDWorld';
import { battleWindows } from '../../battle/data/slots';
import { isSeatReached } from '../../battle/formation/seats';
import { E_StageKind, QuickForwardUIUtils } from '../../campaign/QuickForwardUIUtils';
import { WndBattleUINew } from '../../campaign/quick_fight/WndBattleUINew';
import { pages } from '../../utils/pages';
import { GuideLight } from '../GuideLight';
import { GuideMain } from '../GuideMain';
import { isNodeShown } from '../guideNodes';
import { lessonHooks } from '../lessonHooks';
import { type Lesson, lesson, SOON_MS } from '../lessons';
import { hasEnergy, isHome, isIdling, isOnTop, isPastChapter1, isUnlocked } from './moments';
import { type Act, end, inOrder, line, press, slowTip, tip, tips, unless, untilLeft } from './stages';

const { LiBai, FanGao } = E_HeroConfigId;
const step = E_Guide_Battle;
const teach = (number: E_Guide_Battle, made: Lesson): void => lesson(E_Guide_Main.Battle, number, made);
const isTaught = (number: E_Guide_Battle): boolean => GuideMain.isStepDone(E_Guide_Main.Battle, number);

const isPushing = (): boolean => isOnTop(battleWindows.WndBattleUINew);
const isInBoss = (): boolean => isOnTop(battleWindows.WndBattle) || isOnTop(battleWindows.WndDominatorBattle);
const toIdleBattle: Act = unless(isIdling, press('enter_battle', { wait: SOON_MS }));
/**
 * The wrapper puts off reading the chapter until the stage runs. Written as a plain press, the id
 * would be read while this module loads and would not follow the player's progress.
 */
const choosePlanet: Act = (s) => press('sel_auto_fight_planet', { param: MyServer.sdPlayer.chapter.chapterId })(s);

// ---- the first stages ----

teach(step.ToAutoFight, {
  done: ({ chapter }) => chapter.passLog.size() > 0,
  ready: () => isHome() && isUnlocked(E_GameFeature.Exploration),
  stages: inOrder([
    line(30000),
    press('enter_battle', { wait: SOON_MS }),
    // The planet is asked for only at the very start.
    (s) => {
      const screens = [battleWindows.WndQuickFight, battleWindows.WndBattleUINew, battleWindows.WndBgHangupBattle];
      // A slot in battleWindows can be empty, so it is tested before the stack is searched for its
      // window.
      const isThere = (): boolean => screens.some((wnd) => wnd && WndMgr.isWindowsInStack(wnd));
      choosePlanet(s);
      // Runs beside the lit planet: as soon as one of the three screens is in the stack the stage
      // moves on, even if the planet was not tapped.
      s.each(() => {
        if (isThere()) s.next();
      });
    },
    end,
  ]),
});

/** The last fight of the chapter is no push any more. */
function isAtLastBoss({ chapter }: Player): boolean {
  // If the chapter's last stage is 10, a bossLevel of 10 makes this true and WatchAutoFight skips
  // push; at 9 push still runs. A chapter without a last stage gives undefined, which equals no
  // number, so push is kept.
  return CEChapterAuto.getChapterLastSmallLevel(chapter.chapterId)?.level === chapter.bossLevel;
}

/** Lights whatever leads on: the next stage, the boss, the way back from a result. */
const push: Act = (s) => {
  // Name of the node lit at present, empty while nothing is. The poll compares against it, so the
  // light is rebuilt on a change and not on every pass.
  let lit = '';
  IAsync.on(E_AsyncEvent.LeaveQuickFight, s, () => s.succeed().leave());
  s.each(() => {
    // A shown result comes first: with one on screen isFighting is false, even while the battle
    // window still reports movement. With neither a result nor movement the choice falls back to
    // 'quick_fight_forward'.
    const result = ['quick_fight_have_result', 'quick_fight_boss'].find(isNodeShown);
    const isFighting = !result && !!WndMgr.getWindowsByClass(WndBattleUINew)?.inMoving;
    const wanted = isFighting ? '' : (result ?? 'quick_fight_forward');
    if (isFighting) GuideMain.keepHolding();
    // A lost fight ends the stage whatever is lit, so this is tested before the light is changed.
    if (pages.quickFightLose.isOpen) s.next();
    else if (wanted !== lit) {
      lit = wanted;
      // Closed also when wanted is empty, or the old light would stay over the running fight. From
      // a result through a fight to the next stage, lit goes from 'quick_fight_have_result' to ''
      // to 'quick_fight_forward'.
      GuideLight.close();
      if (wanted) s.light(wanted);
    }
  });
};

teach(step.WatchAutoFight, {
  done: ({ chapter }) => chapter.chapterId > 1 || chapter.bossLevel >= 2,
  ready: (player) => isPushing() && hasEnergy(player),
  stages: inOrder([
    (s) =>
      s.each(() => {
        // Without a running world the time counts as 0, so the stage waits for one to start
        // instead of moving on.
        if ((BDWorld.runningWorld?.gameTime ?? 0) >= 1280) s.next();
      }),
    unless(() => isAtLastBoss(MyServer.sdPlayer), push),
    end,
  ]),
});

// ---- the first heroes ----

const canDraw = (player: Player): boolean =>
  player.getRes(E_ResId.DrawCoupon) > 0 || (player.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal)?.freeDrawCount ?? 0) > 0;

teach(step.RecruitHero, {
  done: ({ heroMgr }) => heroMgr.hero.size() >= 2,
  ready: (player) => isHome() && isUnlocked(E_GameFeature.Recruitment) && canDraw(player),
  stages: inOrder([
    line(30001),
    press('enter_recruit_hero', { wait: SOON_MS }),
    (s) => {
      // The tap itself does nothing here. The stage waits for 'recruit_once_result', since a tap
      // doesn't yet tell whether the draw worked.
      s.light('recruit_once').clicked('recruit_once', () => {});
      s.told('recruit_once_result', (ok) => {
        // Tested apart from ok: a player who owns any hero gets the success recorded even if this
        // draw failed, and the failure then leaves the lesson. A draw that worked goes on after
        // 3880 ms.
        if (MyServer.sdPlayer.heroMgr.hero.size()) s.succeed();
        if (ok) s.after(3880, s.next);
        else s.leave();
      });
    },
    // The hero is shown first.
    (s) => s.until(() => pages.draw.isOnTop(), s.next),
    press('leave_draw_card'),
    (s) => s.leave(),
  ]),
});

/** Told in one group, it is known in the other one. */
const recruitTalk = (isKnown: () => boolean): Lesson => ({
  // isKnown is a function so that the other group's record is looked up whenever done is asked; a
  // plain boolean would be fixed when the lessons are registered.
  done: (player) => isPastChapter1(player) || isKnown(),
  ready: () => isHome() && isTaught(step.RecruitHero),
  stages: inOrder([...Array.from({ length: 10 }, (_, i) => line(160001 + i)), end]),
});
teach(
  step.RecruitHeroDialog,
  recruitTalk(() => GuideMain.isStepDone(E_Guide_Main.Short, E_Guide_Short.RecruitHeroDialog)),
);
lesson(
  E_Guide_Main.Short,
  E_Guide_Short.RecruitHeroDialog,
  recruitTalk(() => isTaught(step.RecruitHeroDialog)),
);

/**
 * Sites are counted from 0, so the number of heroes on the team is the index of the next seat:
 * with 2 heroes, site 2 is asked for, which is the third one.
 */
const seatIsFree = (player: Player): boolean => player.heroMgr.getBattleTeamSiteStatus(SDHero.getOnBattleTeamHeroCount(player)) > 0;

/** The hero is there, and a seat for him is open or can be opened. */
const canTakeAlong = (player: Player, heroId: E_HeroConfigId): boolean =>
  !!player.heroMgr.getHero(heroId) && (seatIsFree(player) || isSeatReached(SDHero.getOnBattleTeamHeroCount(player)));

/** From the idle battle into the team and back. */
const updateOnBattleHero = (heroId: E_HeroConfigId): Act[] => [
  unless(() => isNodeShown('leave_battle_formation'), press('put_hero_enter_team')),
  unless(
    () => seatIsFree(MyServer.sdPlayer),
    (s) => s.light('open_formation_seat').told('open_formation_seat', s.next),
  ),
  press('move_hero_to_team', { param: heroId, handOutOfZone: true }),
  untilLeft('leave_battle_formation', { hideBorder: true, hideMask: true }),
];
/**
 * Answers from the player's data, not from the actors of a running battle. The two can differ for
 * a while, which is why join exists for the idle battle.
 */
const isWithTeam = (player: Player, heroId: number): boolean => SDHero.isHeroOnDefBattleTeam(player, heroId);

teach(step.TeamHero, {
  done: (player) => isWithTeam(player, LiBai),
  // The lesson can begin during the push or on a shown result. From a result, the first two stages
  // talk and press it away; during the push both are skipped. Success is recorded once the hero is
  // in the team, before the presses that lead on to the boss.
  ready: (player) => (isPushing() || isNodeShown('quick_fight_have_result')) && canTakeAlong(player, LiBai),
  stages: inOrder([
    unless(() => isPushing() || isIdling(), line(180001)),
    unless(() => isPushing() || isIdling(), press('quick_fight_have_result')),
    line(180002),
    line(180003),
    unless(() => !pages.chapterSelect.isOnTop(), choosePlanet),
    ...updateOnBattleHero(LiBai),
    (s) => s.succeed().say(180004),
    press('quick_fight_forward'),
    (s) => ITimer.frameOnce(3, s, () => unless(() => !isNodeShown('quick_fight_boss'), press('quick_fight_boss'))(s)),
    (s) => s.leave(),
  ]),
});

// ---- in a battle ----

const STEER = 'new_guide_ctrl_player_move';

/** The battle stands still until the player steers; a finger that lies there already doesn't count. */
const steer: Act = (s) => {
  // Frame time at which the fight was halted, 0 before that. It guards both the pause, which is
  // put once, and the test of the press at the end.
  let since = 0;
  const isDominator = isOnTop(battleWindows.WndDominatorBattle);
  // Taken once, so the pause goes to the world with which this stage began.
  const world = BDWorld.bossWorld;
  s.tip(isDominator ? 30103 : 30102, null, { posType: 1, dy: 36 });
  s.light('game_battle_ctrl_player_move', { hideBorder: true, hideHand: true, hideHandLight: true }, undefined, () =>
    s.each(() => {
      // Waits for the fighter, so that the player sees whom he steers before the battle stops.
      if (since || !lessonHooks.isFighterShown()) return;
      since = ITimer.getFrameTime();
      world?.putPauseGame(STEER, world.gameTime);
    }),
  );
  // A press counts once the pause has lasted SOON_MS. The test for since > 0 is needed too: with
  // since still 0 the difference would be the whole frame time, and a press before the pause would
  // pass.
  s.clicked('game_battle_ctrl_player_move', s.next, () => since > 0 && ITimer.getFrameTime() - since >= SOON_MS);
};

const steering = (isKnown: () => boolean): Lesson => ({
  done: (player) => isPastChapter1(player) || isKnown(),
  ready: () => isInBoss() && !!BDWorld.bossWorld,
  stages: inOrder([
    // Who is still to choose talents has no time for it.
    unless(() => (BDWorld.bossWorld?.bossBattle?.getTalentSkill(0)?.selectThreeTimes ?? 0) > 0, steer),
    (s) => {
      BDWorld.bossWorld?.removePauseGame(STEER);
      end(s);
    },
  ]),
  // The last stage lifts the pause as well, but a lesson that is left earlier doesn't reach it.
  // Without this the battle would stay halted under the STEER key.
  end: () => BDWorld.bossWorld?.removePauseGame(STEER),
});
teach(
  step.BattleFightMovePlayer,
  steering(() => GuideMain.isStepDone(E_Guide_Main.Short_2, E_Guide_Short_2.BattleFightMovePlayer)),
);
lesson(
  E_Guide_Main.Short_2,
  E_Guide_Short_2.BattleFightMovePlayer,
  steering(() => isTaught(step.BattleFightMovePlayer)),
);

teach(step.BattleSelectSkill, {
  done: isPastChapter1,
  ready: () => isNodeShown('sel_skill_sel_hero'),
  stages: inOrder([
    press('sel_skill_sel_hero', { tip: 30201, posType: 2, dy: -50, handShowAngle: 270, handOutOfZone: true, hideHandLight: true }),
    end,
  ]),
});

teach(step.LeaveLoseBattle, {
  done: isPastChapter1,
  ready: () => isNodeShown('leave_battle_lose'),
  stages: inOrder([
    (s) => s.after(1000, s.next),
    (s) => {
      s.tip(140001, null, { posType: 1, dy: 30 });
      // untilLeft returns an act; it is run here with the same s, so that the tip and the wait
      // belong to one stage.
      untilLeft('leave_battle_lose', { handShowAngle: 0.1, hideHand: true, hideBorder: true, hideMask: true, disableMask: true })(s);
    },
    end,
  ]),
});

teach(step.ChapterBattleFirstWin, {
  // Either mark is enough to begin. The first stage records the success, then a mark that isn't
  // shown is passed over: with the badge alone, the book's stage is skipped and tip 1200005 comes
  // next.
  ready: () => isNodeShown('show_battle_first_win_book') || isNodeShown('show_battle_first_win_badge'),
  stages: inOrder([
    (s) => s.succeed().next(),
    ...(
      [
        ['show_battle_first_win_book', 1200004, 1618],
        ['show_battle_first_win_badge', 1200005, SOON_MS],
      ] as const
    ).map(([name, id, ms]) =>
      unless(
        () => !isNodeShown(name),
        (s) => {
          s.light(name, { hideHand: true });
          slowTip(id, ms)(s);
        },
      ),
    ),
    (s) => s.leave(),
  ]),
});

// ---- the idle battle ----

teach(step.BgHangupBattle, {
  done: isPastChapter1,
  ready: () => isTaught(step.ToAutoFight) && (isIdling() || isHome()),
  stages: inOrder([toIdleBattle, ...tips(1100001, 1100002), end]),
});

/** He fights from now on, not only from the next battle on. */
function join(heroId: E_HeroConfigId): void {
  const player = MyServer.sdPlayer;
  const world = BDWorld.autoWorld;
  const hero = player.heroMgr.getHero(heroId);
  // Compared by config id, so a hero whom the world already holds isn't created a second time.
  const isThere = world?.hero.getValues().some((actor) => actor.hero.config.id === heroId);
  // The world may be gone, and the formation may have been left without the hero in the team; in
  // such cases nothing is created.
  if (world && hero && isWithTeam(player, heroId) && !isThere) BDHero.create(world, hero, 0);
}

teach(step.BgHangupBattleOnHeroLiBai, {
  done: (player) => isWithTeam(player, LiBai),
  ready: (player) => (isIdling() || (isHome() && isTaught(step.ToAutoFight))) && canTakeAlong(player, LiBai),
  stages: inOrder([
    tip(1100003),
    toIdleBattle,
    ...updateOnBattleHero(LiBai),
    (s) => {
      // Done before the tip, so that the hero has joined the idle battle by the time the player
      // reads about him.
      join(LiBai);
      s.tip(1100004, s.next);
    },
    end,
  ]),
});

const HOLD = 'nextStep_BgHangupBattleToBoss';
/**
 * Two heroes in the team will do in place of FanGao, so a player who has filled his seats himself
 * isn't sent to the formation again.
 */
const hasTeam = (): boolean => isWithTeam(MyServer.sdPlayer, FanGao) || SDHero.getOnBattleTeamHeroCount(MyServer.sdPlayer) >= 2;
const release = (): void => void BDWorld.bossWorld?.removePauseGame(HOLD);

// Stages count from 1. The way to the idle battle is 1, the question about the team is 2, and the
// four acts of updateOnBattleHero take 3 to 6, so goTo(7) lands on 'enter_boss_battle'. Adding or
// removing a stage before that one means changing the 7.
teach(step.BgHangupBattleToBoss, {
  done: isPastChapter1,
  // Everything the later stages press must be possible from the start: the next stage is a boss,
  // the energy suffices, and the team either fits already or can be completed with FanGao.
  ready: (player) =>
    (isIdling() || isHome()) &&
    QuickForwardUIUtils.nextKind(E_StageKind.Normal) === E_StageKind.Boss &&
    hasEnergy(player) &&
    (hasTeam() || canTakeAlong(player, FanGao)),
  stages: inOrder([
    unless(isIdling, press('enter_battle', { tip: 1200001, wait: SOON_MS })),
    (s) => (hasTeam() ? s.goTo(7) : s.tip(1200002, s.next)),
    ...updateOnBattleHero(FanGao),
    press('enter_boss_battle'),
    (s) =>
      s
        .light('battle_sure_to_fight_boss')
        .clicked('battle_sure_to_fight_boss', () => {})
        .told('enter_boss_battle_result', (ok) => (ok ? s.next() : s.succeed().leave())),
    (s) =>
      s.succeed().each(() => {
        // Polls until the battle window is on top and its world exists. The test for an open tip
        // keeps a later pass from opening 1200003 over a tip that is still being read.
        if (!isOnTop(battleWindows.WndBattle) || !BDWorld.bossWorld || GuideMain.guideState.tip) return;
        // No stage lifts this pause again; release does it as the lesson's end, however the lesson
        // is left.
        BDWorld.bossWorld.putPauseGame(HOLD, 1);
        s.tip(1200003, s.next);
      }),
    (s) => s.leave(),
  ]),
  end: release,
});
