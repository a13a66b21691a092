// Ranking sprints: one at a time, chosen in a bar, on four pages.
import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndNetLoading } from '../../../api/nodes/wnd/WndNetLoading';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDLimitRankBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ActivityMgr, E_ActivityMgr } from '../../../data/struct';
import { Color, type SceneNode } from '../../../engine';
import { type E_LimitRankType, E_RedPointType, E_SubscribeId, E_SyncEvent } from '../../../shared/enums';
import { CELimitRankBasic } from '../../../shared/excel_extend/activity';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { Strip } from '../../kit/Strip';
import { Tabs } from '../../kit/Tabs';
import { jump } from '../../kit/tasks';
import { platformOffers } from '../../utils/platformOffers';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { WndLimitTask } from '../WndLimitTask';
import { isChallengeTopReward } from './badges';
import { ChallengeTopUtils } from './ChallengeTopUtils';
import { PAGES, TARGETS } from './sprintPages';
import { listedSprints, rulesOf } from './sprints';

/**
 * Shows one ranking sprint at a time. The strip and the tabs store the choice and schedule
 * showPage, which redraws the banner and then reveals or builds the page for that sprint and tab.
 * Built pages stay in a map, so going back to one just switches it on. Changes in the activity
 * data and the start of the next season run listSprints again, which drops the pages of sprints
 * that are gone and hands the strip its new list.
 */
const LAST_HALF_HOUR = 30 * E_Timer.Minute;
/**
 * Index of the gift page in PAGES, from which the node name tab_2 is made for the badge; the two
 * have to move together.
 */
const GIFTS = 2;

export class WndChallengeTop extends PrefabUIWnd {
  override fullScreen = true;
  private firstToOpenConfig: CDLimitRankBasic | null = null;
  private sprint: CDLimitRankBasic | null = null;
  private selTab = 0;
  private strip!: Strip<CDLimitRankBasic>;
  /** By sprint and tab; made when they first show. */
  private readonly pages = new Map<string, SceneNode>();
  /**
   * One badge host for each rank type shown so far. They are switched on and off and stay under
   * the gift tab.
   */
  private readonly giftBadges = new Map<E_LimitRankType, SceneNode>();

  /**
   * Stores the wish and the tab before the prefab is loaded, because initPrefabUI reads both.
   */
  override init(sprint: CDLimitRankBasic | null = null, tab = 0): void {
    this.firstToOpenConfig = sprint;
    this.selTab = tab;
    this.loadUIPrefab('ui/activity/wnd_challenge_top');
    platformOffers.subscription(E_SubscribeId.LimitRank);
  }

  override initPrefabUI(): void {
    const wish = this.firstToOpenConfig;
    seenMarks.challengeTop.visit();
    const running = wish && MyServer.sdPlayer.activityMgr.getLimitRankActivity(wish.serverRankType);
    // Opening the window for a sprint with, say, 20 minutes left puts the last half hour mark to
    // rest until the season is over. With 40 minutes left the mark stays as it is.
    if (running && running.endTime - ITimer.getServerTime() <= LAST_HALF_HOUR)
      seenMarks.challengeTopLastHalfHour.restUntil(running.showTime, running.endTime);
    fill(this, {
      btn_back: () => this.close(),
      btn_jump: () => this.sprint && jump(this.sprint.skip, []),
      btn_top_task: () => WndLimitTask.open(),
      btn_more: () => WndComPlayInfo.open(rulesOf(this.sprint?.rankType ?? 0)),
    });
    this.strip = new Strip(this.need('type_sel_layer'), {
      above: 20,
      draw: (cell, { btnIcon, btnWord, rankType }, isChosen) => {
        fill(cell, { icon: `images/uis/activity/challenge_top/btn_icon/${btnIcon}`, word: btnWord, sel: isChosen });
        const hasReward = (): boolean => isChallengeTopReward(MyServer.sdPlayer, rankType);
        RedPointUtils.setRedPoint(cell, [[E_RedPointType.ChallengeTopFreeGift, rankType], [hasReward]]);
      },
      chosen: (sprint) => {
        // Seasons of one kind share the pages of the first to end.
        this.sprint = listedSprints().find(({ rankType }) => rankType === sprint.rankType) ?? sprint;
        ITimer.callLater(this, this.showPage);
      },
    });
    // The key of a tab is its index in PAGES, so the layout needs buttons tab_0 to tab_3 in the
    // same order.
    const tabs = PAGES.map((_, key) => ({ key, button: `tab_${key}` }));
    new Tabs(this.need('tab_btn_layer'), tabs, this.selTab, (tab) => {
      this.selTab = tab;
      ITimer.callLater(this, this.showPage);
    });
    // What the player has done elsewhere counts at once.
    ISync.on(E_SyncEvent.WndCloseComplete, this, (closed) => {
      // The loading window is left out: if a request shows one, its closing would otherwise set
      // off the next request.
      if (this.sprint && !(closed instanceof WndNetLoading)) ChallengeTopUtils.reqRank(this.sprint);
    });
    onChange(this, () => this.listSprints(), [ActivityMgr, E_ActivityMgr.LIMIT_RANK_ACTIVITY]);
    // The first listing passes the wish. Later ones fall back on the present sprint, so a change
    // in the data keeps the player's choice as long as that sprint is listed.
    this.listSprints(wish);
    const hasReward = (): boolean => !!this.sprint && isChallengeTopReward(MyServer.sdPlayer, this.sprint.rankType);
    RedPointUtils.setRedPoint(this.need(`tab_${TARGETS}`), [[hasReward]]);
  }

  /** Pages of a sprint that another one has followed go with it. */
  private listSprints(wish: CDLimitRankBasic | null = this.sprint): void {
    const sprints = listedSprints();
    if (!sprints.length) {
      SuspendTip.add('暂无冲榜活动信息！');
      this.close();
      return;
    }
    // Keys look like 12_0. The underscore in the test keeps sprint 1 from holding on to the pages
    // of sprint 12. A Map allows the current entry to be deleted during the loop.
    for (const [key, page] of this.pages)
      if (!sprints.some(({ id }) => key.startsWith(`${id}_`))) {
        page.destroy();
        this.pages.delete(key);
      }
    this.strip.show(sprints, sprints.find(({ id }) => id === wish?.id) ?? null);
    const now = ITimer.getServerTime();
    const starts = MyServer.sdPlayer.activityMgr
      .getLimitRankActivityValues()
      .flatMap(({ startTime }) => (startTime > now ? startTime : []));
    // The old timer goes first, so that repeated listings leave one timer behind. It waits for the
    // nearest start: with seasons beginning in 5 and 20 minutes it fires after 5, and that listing
    // sets it for the remaining 15.
    ITimer.clear(this, this.listAgain);
    if (starts.length) ITimer.once(Math.min(...starts) - now, this, this.listAgain);
  }

  /**
   * Kept as a field so that clear and once get the same function; a new arrow for each call could
   * not be cleared.
   */
  private readonly listAgain = (): void => this.listSprints();

  /** Once a frame, whatever was chosen in it. Building a page asks for the newest ranking. */
  private readonly showPage = (): void => {
    const { sprint, selTab: tab, pages } = this;
    if (!sprint) return;
    this.initBanner(sprint);
    const key = `${sprint.id}_${tab}`;
    // Hides the page shown before, whether the wanted one exists already or is built below.
    for (const [one, page] of pages) page.active = one === key;
    if (pages.has(key)) return;
    const [template, build] = PAGES[tab];
    const page = NodeUtils.instantiate(this.need(template));
    page.active = true;
    this.need('page_parent').addChild(page);
    pages.set(key, page);
    build(page, sprint, () => this.close());
    // Comes after the build, so that a page drawing the ranking already listens when the reply is
    // dispatched.
    ChallengeTopUtils.reqRank(sprint);
  };

  private initBanner({ rankType, serverRankType }: CDLimitRankBasic): void {
    const look = CELimitRankBasic.typeMap.get(rankType)?.[0];
    // A season that is gone counts as ended at 0, which hides the title of the remaining time.
    const endTime = MyServer.sdPlayer.activityMgr.getLimitRankActivity(serverRankType)?.endTime ?? 0;
    if (look) this.need('banner_color').color = Color.parse(`#${look.bannerColor}`) ?? Color.WHITE;
    fill(this, {
      banner: `images/uis/activity/challenge_top/banner/${look?.banner}`,
      banner_name: look?.rankName,
      tip: look?.titleTip,
      time_title: endTime > ITimer.getServerTime(),
    });
    countDown(this.need('left_time'), endTime, { over: '活动已结束', done: () => fill(this, { time_title: false }) });
    this.showGiftBadge(rankType);
  }

  /** The tab has a badge for each sprint; that of the present one can be seen. */
  private showGiftBadge(rankType: E_LimitRankType): void {
    const { giftBadges } = this;
    if (!giftBadges.has(rankType)) {
      const host = NodeUtils.instantiate(this.need('badge_host'));
      this.need(`tab_${GIFTS}`).addChild(host);
      RedPointUtils.setRedPoint(host, [[E_RedPointType.ChallengeTopFreeGift, rankType]]);
      giftBadges.set(rankType, host);
    }
    for (const [type, host] of giftBadges) host.active = type === rankType;
  }
}
