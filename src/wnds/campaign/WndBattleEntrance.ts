// The battle modes, a tile for each: what opens it, how often it can be fought, and when its season ends.

import { Ani } from '../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../api/nodes/ani/E_AniPlayType';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { Page } from '../../api/nodes/wnd/Page';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDGeneralCount, CDWarLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ChallengeMgr, E_ChallengeMgr, PvpMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_GameFeature, E_RedPointType, E_ResId, E_ServerActivityType, E_TaskType } from '../../shared/enums';
import { SDTimeSpaceRelics } from '../../shared/server_data/SDTimeSpaceRelics';
import { ShowBattleKingUtils } from '../battle/battle_king/ShowBattleKingUtils';
import type { Ladder } from '../battle/royale/Ladder';
import { ShowTimeExtremeUtils } from '../battle/time_extreme/ShowTimeExtremeUtils';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { showPerson } from '../kit/person';
import { lookUp } from '../kit/requests';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { FeatureUnLockUtils, isUnlocked } from '../utils/FeatureUnLockUtils';
import { resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import type { RedPointCondition } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';
import { crossSwords } from './crossSwords';

/**
 * Describes the battle modes as a table and turns each entry into a live tile. When the prefab is
 * ready the window walks the table once, switches off tiles that need a game server if there is
 * none, and lets build wire up the others. What depends on the clock or on amounts is redrawn by
 * timers started through every, which read the player's data afresh on each round instead of
 * keeping a copy. A tap goes through enter, which checks lock and season again at that moment, so
 * it does not depend on what the tile last showed.
 */
const F = E_GameFeature;
const R = E_RedPointType;
const T = E_TaskType;
const SERVER_ONLY = true;
const LOCK_MS = 200;
const COUNT_MS = 300;
/**
 * Also stands in for a limit of 0, because limitOf falls back with || and not with ??.
 */
const DEFAULT_LIMIT = 5;
const FIRE_FRAME_MS = 150;
const BETWEEN_SEASONS = '赛季结算中，次日00:00后开启下一赛季。';

/**
 * The optional fields switch on parts of build. isDaily has an effect only together with count,
 * and ladder does two things: it adds the season clock to the tile and makes enter refuse once the
 * season is over.
 */
interface Tile {
  readonly node: string;
  readonly feature: E_GameFeature;
  /**
   * enter casts this to Page<[]> and opens it without arguments, so a page that needs an argument
   * must not be listed here.
   */
  readonly page: Page<never[]> | Page<[]>;
  readonly badge: readonly RedPointCondition[];
  readonly quests: readonly E_TaskType[];
  /**
   * Name of the guide step tied to the tile. Without it build registers no guide node and enter
   * has nobody to report to.
   */
  readonly lesson?: string;
  /** What a fight costs. */
  readonly count?: E_ResId;
  /** It is full again each morning. */
  readonly isDaily?: boolean;
  /** Of a mode with seasons. */
  readonly ladder?: Ladder;
  /** Hidden without a game server. */
  readonly isServerOnly?: boolean;
  /**
   * Called once, as the last step of build. The result is dropped, so an async function here is
   * not awaited and has to cope with a tile that is gone by the time it goes on.
   */
  readonly more?: (tile: SceneNode, isOpen: () => boolean) => unknown;
  /**
   * Runs right after the page was opened, and not when the tap was refused for a lock or a
   * finished season.
   */
  readonly opened?: () => unknown;
}

const enough = (resId: E_ResId): RedPointCondition => [R.reachedRes, { resId, needNum: 1 }];

/**
 * The show functions named here are declarations further down and therefore hoisted. Helpers such
 * as limitOf and seasonEnd are constants, which works only because they are first reached when a
 * tile is built or tapped, not while this table is evaluated.
 */
const TILES: readonly Tile[] = [
  {
    node: 'btn_dungeon',
    feature: F.TowerBattle,
    page: pages.tower,
    quests: [T.ChallengeLevelCount],
    lesson: 'enter_tower_battle',
    badge: [[R.DungeonUniverseCanReceiveReward], [R.DungeonUniverseDailyShow], [R.DungeonUniverseAchieveReward]],
    more: showTower,
    // Sets the mark only when it is not resting already, so opening the tower again does not set
    // it anew.
    opened: () => seenMarks.dungeonUniverse.isResting || seenMarks.dungeonUniverse.restToday(),
  },
  {
    node: 'btn_pvp',
    feature: F.PVP,
    page: pages.arena,
    quests: [T.PVPCount, T.PVPWinCount],
    isServerOnly: SERVER_ONLY,
    badge: [enough(E_ResId.PVPChallenge), [R.ArenaStoreCanExchange], [R.PVPHasNewLog]],
    more: showArena,
  },
  {
    node: 'btn_invade',
    feature: F.MonsterInvade,
    page: pages.invasion,
    quests: [T.MonsterInvadeCount],
    lesson: 'enter_monster_invade',
    badge: [enough(E_ResId.MonsterInvade)],
    count: E_ResId.MonsterInvade,
    isDaily: true,
  },
  {
    node: 'btn_big_challenge',
    feature: F.DominatorChallenge,
    page: pages.dominator,
    lesson: 'enter_dominator',
    quests: [T.EnergyChallengeCount],
    badge: [enough(E_ResId.DominatorTest)],
    count: E_ResId.DominatorTest,
  },
  {
    node: 'btn_time_extreme',
    feature: F.TimeExtreme,
    page: pages.timeExtreme,
    quests: [T.ChickenGameCount],
    isServerOnly: SERVER_ONLY,
    badge: [[R.TimeExtremeCanBattle]],
    count: E_ResId.ChickenPVPMatch,
    isDaily: true,
    ladder: ShowTimeExtremeUtils,
    more: showMatchTime,
  },
  {
    node: 'btn_time_space_relics',
    feature: F.TimeSpaceRelics,
    page: pages.relics,
    lesson: 'enter_time_space_relics',
    quests: [T.TimeSpaceRelicsCount],
    badge: [[R.TimeSpaceRelicsCanRecvReward]],
    count: E_ResId.Energy,
    more: showRelics,
  },
  {
    node: 'btn_battle_king',
    feature: F.BattleKing,
    page: pages.battleKing,
    lesson: 'enter_battle_king',
    isServerOnly: SERVER_ONLY,
    quests: [T.BattleKingGameCount],
    badge: [[R.BattleKingCanFight], [R.BattleKingCanRecvReward]],
    count: E_ResId.BattleKingMatch,
    isDaily: true,
    ladder: ShowBattleKingUtils,
  },
];

/**
 * The loop is registered before the first show, so that show can clear it from within: showLock
 * does so at once for a mode that is already open. The other way round, that clear would come too
 * early and the loop would run on. The direct call fills the tile without waiting for the first
 * tick.
 */
function every(ms: number, owner: SceneNode, show: () => void): void {
  ITimer.loop(ms, owner, show);
  show();
}

export class WndBattleEntrance extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/battle/battle_entrance');
  }

  override initPrefabUI(): void {
    const left = guideNode('leave_battle_entrance', this.need('btn_back'));
    this.click('btn_back', () => {
      left();
      this.close();
    });
    GameItemUtils.initBg(this.need('spr_bg'), null, 0x4a4a86, 0x56569a);
    const view = ScrollViewUtils.find(this.need('scroll_view_root'));
    if (view && GuideMain.guideState.inGuide) GuideLight.whenStopCanNotScroll(view);
    for (const tile of TILES) {
      const node = this.need(tile.node);
      // A tile that is switched off is not built either, so it gets no timers, red point or guide
      // node.
      node.active = !tile.isServerOnly || !MyServer.UnUseServer;
      if (node.active) this.build(node, tile);
    }
  }

  /**
   * Wires one visible tile. isOpen is handed on as a function and not as a value, so the timers
   * notice a mode that is unlocked while the window stands open, without building the tile again.
   */
  private build(node: SceneNode, tile: Tile): void {
    const { feature, badge, quests, lesson, count, isDaily, ladder, more } = tile;
    // The tile may lie outside the visible part of the list, so both kinds of guide get a way to
    // scroll to it.
    const reveal = (): unknown => ScrollViewUtils.scrollChildInVisible(this.need('scroll_view_root'), node);
    const told = lesson ? guideNode(lesson, node, reveal) : null;
    weakNode(node, quests, { reveal });
    RedPointUtils.setRedPoint(node, badge, feature);
    fill(node, { '': () => enter(tile, told) });
    showLock(node, feature);
    const isOpen = (): boolean => isUnlocked(feature);
    if (count) showCount(node, count, isOpen);
    // The refill clock compares the amount left with its limit, so it makes sense only for a mode
    // that has a count.
    if (count && isDaily) showRefill(node, count, isOpen);
    if (ladder) showSeason(node, ladder, isOpen);
    more?.(node, isOpen);
  }
}

/**
 * Without an entry for the season this gives 0. As the server time is past that, the season then
 * counts as over: enter refuses and the match time stays hidden.
 */
const seasonEnd = ({ season }: Ladder): number => MyServer.sdPlayer.activityMgr.getActivityInfo(season)?.endTime ?? 0;

/**
 * The lock is tested first, and a tap on a locked tile returns before told is called, so the guide
 * step hears nothing of it.
 */
function enter({ feature, page, ladder, opened }: Tile, told: ((isOpened: boolean) => void) | null): void {
  if (!isUnlocked(feature)) {
    SuspendTip.add('即将解锁');
    return;
  }
  // The end itself no longer belongs to the season: with an end of 1000, a tap at 999 opens the
  // page and one at 1000 is refused. A mode without a ladder is never over.
  const isOver = !!ladder && ITimer.getServerTime() >= seasonEnd(ladder);
  if (isOver) {
    SuspendTip.add(BETWEEN_SEASONS);
    GuideWeak.giveUp();
  } else {
    (page as Page<[]>).open();
    opened?.();
  }
  // The guide step is told of both outcomes: true when the page was opened, false when the season
  // was over.
  told?.(!isOver);
}

/** Looks until the mode is open. */
function showLock(tile: SceneNode, feature: E_GameFeature): void {
  // Each round draws first and clears the timer afterwards, so the round that finds the mode open
  // still takes the mask and the hint away. After that the tile is not locked again while it
  // lives.
  const look = (): void => {
    const isLocked = !isUnlocked(feature);
    const hint = isLocked ? FeatureUnLockUtils.getUnlockTipString(MyServer.sdPlayer, feature) : '';
    // The hint stands where an open mode tells what goes on in it.
    fill(tile, { lock_mask: isLocked, lock_text: [isLocked, hint], down_tip_text: !isLocked });
    if (!isLocked) ITimer.clear(tile, look);
  };
  every(LOCK_MS, tile, look);
}

/**
 * A missing row and a limit of 0 both end in DEFAULT_LIMIT, so the count never reads "3/0".
 */
const limitOf = (resId: E_ResId): number => CDGeneralCount.getData(resId)?.maxLimit || DEFAULT_LIMIT;

/**
 * The limit and the icon are read once, while the amount and the lock are read on each tick. The
 * amount is not capped: 7 with a limit of 5 is shown as "7/5".
 */
function showCount(tile: SceneNode, resId: E_ResId, isOpen: () => boolean): void {
  const limit = limitOf(resId);
  fill(tile, { res_icon: resIcon(resId) });
  every(COUNT_MS, NodeUtils.need(tile, 'count_text'), () =>
    fill(tile, { challenge_box: isOpen(), count_text: `${MyServer.sdPlayer.getRes(resId)}/${limit}` }),
  );
}

/** How long it is until the morning, for whoever has used some of the day's fights. */
function showRefill(tile: SceneNode, resId: E_ResId, isOpen: () => boolean): void {
  every(E_Timer.Second, NodeUtils.need(tile, 'refresh_time_box'), () => {
    // Read once per tick, so that the start of the day and the time passed since come from the
    // same moment. At 22:30 the day's start plus one day minus now leaves an hour and a half.
    const now = ITimer.getServerTime();
    fill(tile, {
      refresh_time_box: isOpen() && MyServer.sdPlayer.getRes(resId) < limitOf(resId),
      refresh_count_down: `${TimerUtils.getTimeDesc(TimerUtils.getDayZeroTime(now) + E_Timer.Day - now, 1)}后恢复`,
    });
  });
}

/** The season is told once the player's standing in it is known. */
function showSeason(tile: SceneNode, ladder: Ladder, isOpen: () => boolean): void {
  // The standing is requested only over a live connection. The box below does not ask who loaded
  // it: it appears as soon as myRankInfo is there and the mode is open.
  if (MyServer.wsClient) ladder.loadOnce(tile);
  every(E_Timer.Second, NodeUtils.need(tile, 'season_time_box'), () => {
    // From zero downwards the season is being settled, and the text says so in place of a negative
    // time.
    const left = ladder.getSeasonLeftTime();
    const text = left > 0 ? TimerUtils.getTimeDesc(left, 6) : '结算中...';
    fill(tile, { season_time_box: isOpen() && !!ladder.myRankInfo, season_count_down: text });
  });
}

// ---- what only one mode shows ----

async function showTower(tile: SceneNode): Promise<void> {
  // The floor comes from the player's own data, so it is set up before the checks below and also
  // works without a server.
  const showFloor = (): void => fill(tile, { floor_text: `第${MyServer.sdPlayer.battleMgr.challengeMgr.level}层` });
  follow(tile, showFloor, [ChallengeMgr, E_ChallengeMgr.LEVEL]);
  // Hidden until the ranking arrives. It stays hidden if the tower is locked, there is no server
  // or the request brings no reply.
  fill(tile, { top_player: false });
  if (!isUnlocked(F.TowerBattle) || MyServer.UnUseServer) return;
  const reply = await lookUp('rank/GetRankList', { type: E_ServerActivityType.Challenge, minRank: 0, maxRank: 2 });
  // The window may have been closed during the request, and its nodes must not be touched then.
  if (!reply || !tile.isValid) return;
  const box = NodeUtils.need(tile, 'top_player');
  box.active = true;
  // The order of the child nodes is the order of the ranks: the first child shows the first entry.
  // With two players in the reply, a third place is switched off.
  for (const [i, place] of box.children.entries()) {
    const player = reply.rankList?.[i]?.player;
    place.active = !!player;
    // A lesson wants the tap for the tile.
    if (player) showPerson(place, player, undefined, !GuideMain.guideState.inGuide);
  }
}

/**
 * Two parts with different triggers: the time left in the week runs on a timer, while room, rank
 * and points are redrawn when the arena data or the player's resources change.
 */
function showArena(tile: SceneNode, isOpen: () => boolean): void {
  const weekEnd = (): number => TimerUtils.getNextWeekTime(ITimer.getServerTime(), 1) - ITimer.getServerTime();
  every(E_Timer.Second, NodeUtils.need(tile, 'count_down'), () => {
    const left = Math.max(0, weekEnd());
    // The time format changes at one day: 25 hours left use format 0, 23 hours use format 1.
    fill(tile, { count_down: [isOpen(), TimerUtils.getTimeDesc(left, left >= E_Timer.Day ? 0 : 1)], points: isOpen() });
  });
  const draw = (): void => {
    const { pvpMgr } = MyServer.sdPlayer;
    fill(tile, {
      room_text: orHide(CDWarLevel.getData(pvpMgr.rankLevel)?.placeName),
      rank_text: orHide(pvpMgr.rank > 0 ? `${pvpMgr.rank}名` : null),
      point_text: StringUtils.getBigNumberShow(MyServer.sdPlayer.getRes(E_ResId.PVPChallenge)),
    });
  };
  follow(NodeUtils.need(tile, 'room_text'), draw, PvpMgr.TOTAL_EVENT_ID, E_AsyncEvent.PlayerResUpdate);
}

function showMatchTime(tile: SceneNode, isOpen: () => boolean): void {
  const isInSeason = (): boolean => ITimer.getServerTime() < seasonEnd(ShowTimeExtremeUtils);
  const slot = NodeUtils.need(tile, 'set_node');
  Ani.createAsync('ui/tip_fire', 'tip_fire', (fire) => fire && slot.addChild(fire), slot, E_AniPlayType.Loop, FIRE_FRAME_MS);
  every(E_Timer.Second, NodeUtils.need(tile, 'time_box'), () => {
    // A textType of 2 is taken as matching being under way, and leftTime then runs to its end. For
    // other values it is the time until matching opens, which is why the words change sides around
    // it.
    const { textType, leftTime } = ButtonActiveUtils.getPVPChickenActiveTime();
    const isRunning = textType === 2;
    const left = `<color=#fff073>${TimerUtils.getTimeDesc(leftTime, 1)}</c>`;
    const text = isRunning ? `<color=#ffffea>结束倒计时：</c>${left}` : `${left}<color=#ffffea>后开启匹配</c>`;
    // The clock needs an unlocked mode and a running season. The match tip needs both and, on top,
    // matching that is under way.
    const isShown = isOpen() && isInSeason();
    fill(tile, { time_box: isShown, time_text: text, match_tip: isShown && isRunning });
  });
}

/** The relics come last until they are open. */
function showRelics(tile: SceneNode, isOpen: () => boolean): void {
  // Kept before the removal, because afterwards the tile has no parent to be added back to. Adding
  // it again puts it behind its siblings.
  const { parent } = tile;
  if (parent && !isOpen()) {
    tile.removeFromParent();
    parent.addChild(tile);
  }
  const layer = NodeUtils.need(tile, 'in_playing_layer');
  crossSwords(NodeUtils.need(layer, 'ani_bg'));
  every(E_Timer.Second, layer, () => {
    const player = MyServer.sdPlayer;
    const leftOf = ({ level }: { readonly level: number }): number => SDTimeSpaceRelics.getAFKLeftTime(player, level);
    // Only the first log with time left is shown, even if several are running.
    const log = player.battleMgr.timeSpaceRelics.getChannelLogValues().find((one) => leftOf(one) > 0);
    layer.active = !!log;
    if (!log) return;
    const left = leftOf(log);
    // Rounding up counts the run in progress as not done. With 5 runs of 10 minutes and 25 minutes
    // left, 2.5 becomes 3 runs to go, so the tile shows "2/5".
    const done = log.afkCount - Math.ceil(left / SDTimeSpaceRelics.getAFKTime(log.level, 1));
    fill(layer, { time_out: TimerUtils.getTimeDesc(left, 5), progress: `${done}/${log.afkCount}` });
  });
}
