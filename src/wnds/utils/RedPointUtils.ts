// Badges: small marks on buttons that say that something behind them waits. Screens register a node once; from then on one
// badge is looked at in each frame, in turn.
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import type { CDGuildRedPacket } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { animate, Prefab, SceneNode } from '../../engine';
import { ProtoRpcTracker } from '../../proto/ProtoRpcTracker';
import { E_BIZVenueType, E_CardPoolType, type E_GameFeature, E_RedPointType, E_SyncEvent } from '../../shared/enums';
import { ButtonActiveUtils } from './ButtonActiveUtils';
import { FeatureUnLockUtils, isUnlocked } from './FeatureUnLockUtils';
import { holds, type RedPointCondition } from './red_point/rules';

/** Name of a badge; its host keeps it in its bag under the same one. */
export const RED_POINT_FLAG = 'red_point_flag';
/** Instead of a feature: shown while the mansion's menu is folded. */
export const FOLDED_MENU = -1;

interface Registration {
  readonly host: SceneNode;
  readonly conditions: readonly RedPointCondition[];
  readonly feature: number;
}

const MARGIN = 12;
const BUSY_MS = 200;
const HALL_ICONS: Partial<Record<number, string>> = {
  [E_BIZVenueType.AbilityChamber]: 'yineng_1',
  [E_BIZVenueType.Bathroom]: 'wenquan_1',
  [E_BIZVenueType.GravityChamber]: 'zhongli_1',
  [E_BIZVenueType.TherapyRoom]: 'liliao_1',
};
/** The server says when these are due. */
const SENT_BY_SERVER = [E_RedPointType.GuildNeedCheckApply, E_RedPointType.GuildRedPacketCanReceive];

export class RedPointUtils {
  static readonly needLoopList: Registration[] = [];
  private static loopIndex = 0;
  /** The mansion's menu is folded. */
  static expandShowRed = false;

  // What conditions need beside the player himself. It ends with the login.
  static readonly guildRedMap = new HashMap<E_RedPointType, number>();
  /** Red packets that the player has seen ready to be sent. */
  static readonly checkRedList: CDGuildRedPacket[] = [];
  /** Draws of the whole server from the time treasure. */
  static timeTreasureCount = 0;
  /** Rewards for rankings that were reached. */
  static unAchieveRankIdArr: number[] = [];
  // Pages for collecting the game that were not opened since they are there.
  static isShowFirstOpen_CollectAddToMyMiniGame = false;
  static isShowFirstOpen_CollectSaveToDesk = false;
  /** The window for inviting friends was opened today, or is not there yet. */
  static isShowToday_FriendInviting = false;

  static init(): void {
    RedPointUtils.clear();
    RedPointUtils.getTimeTreasureCount();
    RedPointUtils.getGuildRedPointNet();
    ITimer.frameLoop(1, RedPointUtils, RedPointUtils.frameLoop);
  }

  /** Nothing of one player lights the badges of the next. */
  static clear(): void {
    ITimer.clearAll(RedPointUtils);
    RedPointUtils.guildRedMap.clear();
    RedPointUtils.needLoopList.length = RedPointUtils.checkRedList.length = 0;
    RedPointUtils.unAchieveRankIdArr = [];
    RedPointUtils.timeTreasureCount = 0;
    RedPointUtils.isShowFirstOpen_CollectAddToMyMiniGame = RedPointUtils.isShowFirstOpen_CollectSaveToDesk = false;
    RedPointUtils.isShowToday_FriendInviting = false;
  }

  // ---- badges ----

  /**
   * Gives the node a badge that shows while one of the conditions holds. A feature gates it as a whole. Registering a node again
   * replaces its conditions and leaves the badge where it is. A bubble shows the hall that the first condition is about.
   */
  static setRedPoint(
    host: SceneNode,
    conditions: readonly RedPointCondition[],
    feature: E_GameFeature | typeof FOLDED_MENU | 0 | null = 0,
    zIndex = 1,
    x?: number,
    y?: number,
    bubble = false,
    scale = 1,
    image = 'images/common/embellish/mark_hint',
  ): void {
    if (MyServer.UnUseServer || !host.isValid) return;
    const entry: Registration = { host, conditions, feature: feature ?? 0 };
    const place = (badge: SceneNode, right: number, top: number): void => {
      badge.name = RED_POINT_FLAG;
      badge.x = x ?? right - MARGIN;
      badge.y = y ?? top - MARGIN;
      host.addChild(badge, zIndex);
      host.bag[RED_POINT_FLAG] = badge;
    };
    if (RedPointUtils.getBadge(host)) RedPointUtils.register(entry);
    else if (bubble)
      Loader.loadRes('prefabs/business/mansion/pop_game_full', 'prefab', (_error, prefab) => {
        if (!(prefab instanceof Prefab) || !host.isValid) return;
        if (!RedPointUtils.getBadge(host)) {
          const badge = makeBubble(prefab, conditions);
          place(badge, badge.width / 2, badge.height / 2);
        }
        RedPointUtils.register(entry);
      });
    else {
      const badge = new MyImage(image);
      badge.scale = scale;
      place(badge, host.width * (1 - host.anchorX), host.height * (1 - host.anchorY));
      RedPointUtils.register(entry);
    }
  }

  /** The node's badge, as long as it is still in its place. */
  static getBadge(host: SceneNode): SceneNode | null {
    const badge = host.bag[RED_POINT_FLAG];
    return badge instanceof SceneNode && badge.isValid && badge.parent === host ? badge : null;
  }

  private static register(entry: Registration): void {
    const { needLoopList } = RedPointUtils;
    const at = needLoopList.findLastIndex(({ host }) => host === entry.host);
    if (at < 0) needLoopList.push(entry);
    else needLoopList[at] = entry;
    show(entry);
  }

  static isShow(conditions: readonly RedPointCondition[]): boolean {
    const { sdPlayer } = MyServer;
    return conditions.some(([kind, param, feature]) => {
      if (typeof kind === 'function') return kind();
      return (!feature || FeatureUnLockUtils.isFeatureUnlock(sdPlayer, feature)) && holds(sdPlayer, kind, param);
    });
  }

  /** Hidden nodes keep their badges as they are, grey ones lose them; of the others the next one is looked at. */
  static frameLoop(): void {
    const { needLoopList: list } = RedPointUtils;
    for (let i = list.length - 1; i >= 0; i--) if (!list[i].host.isValid) list.splice(i, 1);
    if (!list.length || isFighting()) return;
    for (let visited = 0; visited < list.length; ) {
      RedPointUtils.loopIndex = (RedPointUtils.loopIndex + 1) % list.length;
      const entry = list[RedPointUtils.loopIndex];
      const { host } = entry;
      if (!host.activeInHierarchy || host.globalOpacity <= 0) {
        visited++;
        continue;
      }
      const badge = RedPointUtils.getBadge(host);
      if (!badge) list.splice(RedPointUtils.loopIndex, 1);
      else if (host.globalGray) {
        badge.active = false;
        visited++;
      } else {
        show(entry);
        return;
      }
    }
  }

  // ---- what the server tells ----

  static getGuildRedPointNet(): void {
    if (!MyServer.UnUseServer)
      for (const kind of SENT_BY_SERVER) if (MyServer.sdPlayer.getRedPoint(kind)) RedPointUtils.guildRedMap.put(kind, 1);
  }

  static async getTimeTreasureCount(): Promise<void> {
    if (MyServer.UnUseServer) return;
    if (ProtoRpcTracker.isNetReqDoing()) {
      ITimer.once(BUSY_MS, RedPointUtils, RedPointUtils.getTimeTreasureCount);
      return;
    }
    const player = MyServer.sdPlayer;
    if (!ButtonActiveUtils.TimeTreasureState()) return;
    const reply = await MyServer.read('luck_draw/GetDrawServerAchievement', { cardPoolType: E_CardPoolType.HeroEquip });
    if (reply.isSucc && player === MyServer.sdPlayer) RedPointUtils.timeTreasureCount = reply.res.drawCount;
  }

  static async rankRewardRedPointCheck(): Promise<void> {
    if (MyServer.UnUseServer) return;
    const player = MyServer.sdPlayer;
    const reply = await MyServer.read('rank/GetRankAchieve', {});
    if (reply.isSucc && player === MyServer.sdPlayer) RedPointUtils.unAchieveRankIdArr = reply.res.achieveIdArr ?? [];
  }

  // ---- questions that screens ask themselves ----

  static meetingStarCanSendHero(meetingId: string | null = null): boolean {
    return holds(MyServer.sdPlayer, E_RedPointType.MeetingStarCanSend, meetingId);
  }

  static meetingStarCanReceiveReward(meetingId: string | null = null): boolean {
    return holds(MyServer.sdPlayer, E_RedPointType.MeetingStarCanReceive, meetingId);
  }

  static isHeroWearEquipCanStrengthen(heroId: number | null = null): boolean {
    return holds(MyServer.sdPlayer, E_RedPointType.HeroEquip_WearEquipCanStrengthen, heroId);
  }

  static isHeroCanIncreaseStar(heroId: number | null = null): boolean {
    return holds(MyServer.sdPlayer, E_RedPointType.heroCanIncreaseStar, heroId);
  }

  static battleKingCanRecvReward(): boolean {
    return holds(MyServer.sdPlayer, E_RedPointType.BattleKingCanRecvReward, null);
  }
}

function show(entry: Registration): void {
  const badge = RedPointUtils.getBadge(entry.host);
  if (badge) badge.active = isLit(entry);
}

function isLit({ host, conditions, feature }: Registration): boolean {
  if (feature === 0 ? host.gray : host.opacity <= 0) return false;
  if (feature < 0 && !RedPointUtils.expandShowRed) return false;
  if (feature > 0 && !isUnlocked(feature)) return false;
  return RedPointUtils.isShow(conditions);
}

const answer = [false];

/** Battle screens answer, the idle battle does not. */
export function isFighting(): boolean {
  answer[0] = false;
  ISync.dispatch(E_SyncEvent.IsInBossBattle, answer);
  return answer[0];
}

function makeBubble(prefab: Prefab, conditions: readonly RedPointCondition[]): SceneNode {
  const bubble = NodeUtils.instantiate(prefab);
  const about = conditions[0]?.[1] as { readonly venueId?: number } | undefined;
  const icon = HALL_ICONS[about?.venueId ?? 0];
  if (icon) Loader.loadDynamicSprite(NodeUtils.need(bubble, 'icon'), `images/uis/venue_ui/${icon}`);
  const beat = [
    { to: { scale: 0.8 }, in: 0.25 },
    { to: { scale: 1 }, in: 0.25 },
  ];
  const pulse = (): void => {
    if (bubble.activeInHierarchy) animate(bubble, [...beat, ...beat]);
  };
  ITimer.callLater(bubble, pulse);
  ITimer.loop(2000, bubble, pulse);
  return bubble;
}
