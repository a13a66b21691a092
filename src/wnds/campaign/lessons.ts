// Lessons about the campaign: the idle battle, the first stages and bosses.
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDChapterPassReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { E_AsyncEvent, E_GameFeature, E_Guide_Battle, E_Guide_Main, E_Guide_Short, E_HeroConfigId } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import { SDHero } from '../../shared/server_data/SDHero';
import { isSeatReached } from '../../shared/server_data/terms';
import { BDHero } from '../battle/data/actors/BDHero';
import { BDWorld } from '../battle/data/BDWorld';
import { battleWindows } from '../battle/data/slots';
import { fightUntil, isIdling } from '../battle/lessonAids';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideMain } from '../new_guide/GuideMain';
import { isNodeShown } from '../new_guide/guideNodes';
import { lesson, SOON_MS } from '../new_guide/lessons';
import { hasEnergy, isHome, isOnTop, isPastChapter1, isUnlocked } from '../new_guide/moments';
import { type Act, end, inOrder, leave, line, onlyIf, press, tip, tips, unless, untilLeft } from '../new_guide/stages';
import { pages } from '../utils/pages';
import { BgHangupBattleLayer } from './BgHangupBattleLayer';
import { E_StageKind, QuickForwardUIUtils } from './QuickForwardUIUtils';
import { WndBattleUINew } from './quick_fight/WndBattleUINew';

const { LiBai, FanGao } = E_HeroConfigId;

const isPushing = (): boolean => isOnTop(battleWindows.WndBattleUINew);

const toIdleBattle: Act = unless(isIdling, press('enter_battle', { wait: SOON_MS }));
const choosePlanet: Act = (s) => press('sel_auto_fight_planet', { param: MyServer.sdPlayer.chapter.chapterId })(s);

// ---- the first stages ----

lesson(E_Guide_Main.Battle, E_Guide_Battle.ToAutoFight, {
  done: ({ chapter }) => chapter.passLog.size() > 0,
  ready: () => isHome() && isUnlocked(E_GameFeature.Exploration),
  stages: inOrder([
    line(30000),
    press('enter_battle', { wait: SOON_MS }),
    // The planet is asked for only at the very start.
    (s) => {
      const screens = [battleWindows.WndQuickFight, battleWindows.WndBattleUINew, battleWindows.WndBgHangupBattle];
      const isThere = (): boolean => screens.some((wnd) => wnd && WndMgr.isWindowsInStack(wnd));
      choosePlanet(s);
      s.when(isThere);
    },
    end,
  ]),
});

/** The last fight of the chapter is no push any more. */
function isAtLastBoss({ chapter }: Player): boolean {
  return CEChapterAuto.getChapterLastSmallLevel(chapter.chapterId)?.level === chapter.bossLevel;
}

const FORWARD = 'quick_fight_forward';

/** The way back from a result, the boss, or the next stage. None while the team runs and fights, or the player looks at something else. */
function wayOn(): string | undefined {
  const isMoving = !!WndMgr.getWindowsByClass(WndBattleUINew)?.inMoving;
  return ['quick_fight_have_result', 'quick_fight_boss', ...(isMoving ? [] : [FORWARD])].find(isNodeShown);
}

/** Lights whatever leads on. Until there is something the player is free. */
const push: Act = (s) => {
  let lit: string | undefined | null = null;
  IAsync.on(E_AsyncEvent.LeaveQuickFight, s, () => s.succeed().leave());
  s.each(() => {
    const wanted = wayOn();
    if (pages.quickFightLose.isOpen) s.next();
    // Energy is sold there: the lesson comes again when there is some.
    else if (wanted === FORWARD && !hasEnergy(MyServer.sdPlayer)) s.leave();
    else if (wanted !== lit) {
      lit = wanted;
      GuideLight.close();
      if (wanted) s.light(wanted);
      else s.until(() => !!wayOn(), ApiUtils.emptyFunc);
    }
  });
};

lesson(E_Guide_Main.Battle, E_Guide_Battle.WatchAutoFight, {
  done: ({ chapter }) => chapter.chapterId > 1 || chapter.bossLevel >= 2,
  // Whoever doesn't wait to be shown may go ahead.
  ready: (player) => isPushing() && hasEnergy(player) && (BDWorld.runningWorld?.gameTime ?? 0) >= 1280,
  stages: inOrder([unless(() => isAtLastBoss(MyServer.sdPlayer), push), end]),
});

const seatIsFree = (player: Player): boolean => player.heroMgr.getBattleTeamSiteStatus(SDHero.getOnBattleTeamHeroCount(player)) > 0;

/** The hero is there, and a seat for him is open or can be opened. */
const canTakeAlong = (player: Player, heroId: E_HeroConfigId): boolean =>
  !!player.heroMgr.getHero(heroId) && (seatIsFree(player) || isSeatReached(player, SDHero.getOnBattleTeamHeroCount(player)));

/** From the idle battle into the team and back. */
const updateOnBattleHero = (heroId: E_HeroConfigId, tipId = 0): Act[] => [
  unless(() => isNodeShown('leave_battle_formation'), press('put_hero_enter_team', { tip: tipId })),
  unless(
    () => seatIsFree(MyServer.sdPlayer),
    (s) => s.light('open_formation_seat').told('open_formation_seat', s.next),
  ),
  press('move_hero_to_team', { param: heroId, handOutOfZone: true }),
  // He may take others along, too.
  untilLeft('leave_battle_formation', { hideBorder: true, hideMask: true, disableMask: true }),
];
const isWithTeam = (player: Player, heroId: number): boolean => SDHero.isHeroOnDefBattleTeam(player, heroId);

lesson(E_Guide_Main.Battle, E_Guide_Battle.TeamHero, {
  done: (player) => isWithTeam(player, LiBai),
  ready: (player) => (isPushing() || isNodeShown('quick_fight_have_result')) && canTakeAlong(player, LiBai),
  stages: inOrder([
    unless(() => isPushing() || isIdling(), line(180001)),
    unless(() => isPushing() || isIdling(), press('quick_fight_have_result')),
    line(180002),
    line(180003),
    onlyIf(() => pages.chapterSelect.isOnTop(), choosePlanet),
    ...updateOnBattleHero(LiBai),
    (s) => s.succeed().say(180004),
    onlyIf(() => isNodeShown(FORWARD) && hasEnergy(MyServer.sdPlayer), press(FORWARD)),
    (s) => ITimer.frameOnce(3, s, () => s.whenSeen(() => onlyIf(() => isNodeShown('quick_fight_boss'), press('quick_fight_boss'))(s))),
    leave,
  ]),
});

// ---- the idle battle ----

lesson(E_Guide_Main.Battle, E_Guide_Battle.BgHangupBattle, {
  done: isPastChapter1,
  ready: () => GuideMain.isStepDone(E_Guide_Main.Battle, E_Guide_Battle.ToAutoFight) && (isIdling() || isHome()),
  stages: inOrder([toIdleBattle, ...tips(1100001, 1100002), end]),
});

/** He fights from now on, not only from the next battle on. */
function join(heroId: E_HeroConfigId): void {
  const player = MyServer.sdPlayer;
  const world = BgHangupBattleLayer.instance?.battleLayer.world;
  const hero = player.heroMgr.getHero(heroId);
  const isThere = world?.hero.getValues().some((actor) => actor.hero.config.id === heroId);
  if (world && hero && isWithTeam(player, heroId) && !isThere) BDHero.create(world, hero, 0);
}

lesson(E_Guide_Main.Battle, E_Guide_Battle.BgHangupBattleOnHeroLiBai, {
  done: (player) => isWithTeam(player, LiBai),
  ready: (player) =>
    (isIdling() || (isHome() && GuideMain.isStepDone(E_Guide_Main.Battle, E_Guide_Battle.ToAutoFight))) && canTakeAlong(player, LiBai),
  stages: inOrder([
    tip(1100003),
    toIdleBattle,
    ...updateOnBattleHero(LiBai),
    (s) => {
      join(LiBai);
      s.tip(1100004, s.next);
    },
    end,
  ]),
});

const HOLD = 'nextStep_BgHangupBattleToBoss';
const hasTeam = (): boolean => isWithTeam(MyServer.sdPlayer, FanGao) || SDHero.getOnBattleTeamHeroCount(MyServer.sdPlayer) >= 2;
const release = (): void => void BDWorld.bossWorld?.removePauseGame(HOLD);
const joinTeam = updateOnBattleHero(FanGao, 1200002);

lesson(E_Guide_Main.Battle, E_Guide_Battle.BgHangupBattleToBoss, {
  done: isPastChapter1,
  ready: (player) =>
    (isIdling() || isHome()) &&
    QuickForwardUIUtils.nextKind(E_StageKind.Normal) === E_StageKind.Boss &&
    hasEnergy(player) &&
    (hasTeam() || canTakeAlong(player, FanGao)),
  stages: inOrder([
    unless(isIdling, press('enter_battle', { tip: 1200001, wait: SOON_MS })),
    (s) => (hasTeam() ? s.goBy(1 + joinTeam.length) : s.next()),
    ...joinTeam,
    // From his team he may have gone elsewhere.
    (s) => s.after(SOON_MS, () => (isIdling() ? press('enter_boss_battle')(s) : s.leave())),
    (s) =>
      s
        .light('battle_sure_to_fight_boss')
        .clicked('battle_sure_to_fight_boss', () => {})
        .told('enter_boss_battle_result', (ok) => (ok ? s.next() : s.succeed().leave())),
    (s) => s.succeed().when(() => !!BDWorld.bossWorld),
    (s) => {
      // Whoever skips the battle needs no advice for it.
      IAsync.on(E_AsyncEvent.BossBattleUpLoadResult, s, (ok, _reply, skipped) => ok && skipped && s.leave());
      // Bonuses, and picks that rights and talents bring, come before the fight.
      const isFighting = (): boolean => isOnTop(battleWindows.WndBattle) && !!BDWorld.bossWorld?.bossBattle?.skipDialogDone;
      fightUntil(s, isFighting, () => {
        BDWorld.bossWorld?.putPauseGame(HOLD, 1);
        s.tip(1200003, s.next);
      });
    },
    leave,
  ]),
  end: release,
});

// ---- rewards ----

const firstReward = (): CDChapterPassReward | undefined => CDChapterPassReward.dataMap.getValues()[0];

lesson(E_Guide_Main.Short, E_Guide_Short.GetPassChapterReward, {
  passedWith: 200067,
  done: ({ chapter }) => chapter.getRecvProcessRewardLog(firstReward()?.getRewardKey ?? '') > 0,
  ready: ({ chapter }) => isIdling() && chapter.getPassLog(firstReward()?.passKey ?? '') > 0,
  stages: inOrder([
    tip(250001),
    press('enter_chapter_reward_previous', { wait: SOON_MS }),
    // A hasty finger may have closed the page, and whoever has won more rewards sees another one.
    (s) => {
      press('get_chapter_reward_previous')(s);
      s.when(() => !isNodeShown('get_chapter_reward_previous'), s.leave);
    },
    end,
  ]),
});
