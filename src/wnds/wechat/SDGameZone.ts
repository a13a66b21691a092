// What the player does in the game's circle on the platform, as the platform reports it: once a day, and after each visit.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { isDev } from '../../api/net/settings';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { type GameClubReport, platform, type SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_BrisalWx } from '../../sdk/brisal/SDK_BrisalWx';
import { Event_WX_OnShow } from '../../sdk/wechat/WeChatUtils';
import { E_AsyncEvent, E_BattleType, E_GameFeature, type E_RedPointType } from '../../shared/enums';
import { BDWorld } from '../battle/data/BDWorld';
import { isUnlocked } from '../utils/FeatureUnLockUtils';

/** What the platform counts. */
export enum E_ZoneData {
  Joined = 1,
  Like = 4,
  Comment = 5,
  Post = 6,
  VideoPost = 7,
  LikeOfficial = 8,
  CommentOfficial = 9,
}

interface Entry {
  readonly dataType: { readonly type: number };
  readonly value: number;
}

const { Joined, Like, Comment, Post, VideoPost, LikeOfficial, CommentOfficial } = E_ZoneData;
const dataTypeList = [Joined, Like, Comment, Post, VideoPost, LikeOfficial, CommentOfficial].map((type) => ({ type }));
const LOOK_EVERY = 100;
const AFTER_RETURN = E_Timer.Second;
/** Who is away so long is not waited for. */
const LONGEST_VISIT = 30 * E_Timer.Second;

const today = (): number => TimerUtils.getDayZeroTime(ITimer.getFrameTime());
const visitKey = (): string => `enter_game_zone_time_${MyServer.sdPlayer.playerId}`;

export class SDGameZone {
  /** The window was opened today. */
  static enterZoneDone = false;
  private static respDataList: readonly Entry[] = [];
  /** By player: on which day he last saw each tab. Only for those whose circle has opened while they played. */
  private static readonly enterTimeMap = new Map<string, Map<E_RedPointType, number>>();
  private static nextFetch = 0;
  private static isFetching = false;

  static getData(type: E_ZoneData): number {
    return SDGameZone.respDataList.findLast(({ dataType }) => dataType.type === type)?.value ?? 0;
  }

  // ---- visits ----

  /** From now on each tab calls the player once a day. */
  static watchVisits(): void {
    const { playerId } = MyServer.sdPlayer;
    if (!SDGameZone.enterTimeMap.has(playerId)) SDGameZone.enterTimeMap.set(playerId, new Map());
  }

  /** Null when nobody watches. */
  static visitOf(tab: E_RedPointType): number | null {
    const visits = SDGameZone.enterTimeMap.get(MyServer.sdPlayer.playerId);
    return visits ? (visits.get(tab) ?? 0) : null;
  }

  static visit(tab: E_RedPointType): void {
    SDGameZone.enterTimeMap.get(MyServer.sdPlayer.playerId)?.set(tab, today());
  }

  static windowOpened(): void {
    SDGameZone.nextFetch = 0;
    SDGameZone.enterZoneDone = true;
    Loader.setLocalStorage(visitKey(), `${today()}`);
  }

  /** The player leaves for the circle. What he does there is asked for when he is back, or has long been away. */
  static awaitReturn(button: SceneNode): void {
    if (isDev()) console.log('给游戏圈添加返回监听！');
    const fetchIn = (ms: number): void => {
      if (isDev()) console.log('刷新游戏圈！');
      SDGameZone.nextFetch = ITimer.getFrameTime() + ms;
    };
    IAsync.on(Event_WX_OnShow, button, () => {
      if (isDev()) console.log('从游戏圈返回！');
      ITimer.clear(button, fetchIn);
      fetchIn(AFTER_RETURN);
      return true;
    });
    ITimer.once(LONGEST_VISIT, button, fetchIn, [0]);
  }

  // ---- the platform's report ----

  /** Until the next login. */
  static startFetching(): void {
    SDGameZone.enterZoneDone = Loader.getLocalStorage(visitKey()) === `${today()}`;
    SDGameZone.nextFetch = 0;
    SDGameZone.isFetching = false;
    ITimer.loop(LOOK_EVERY, WndMgr.gameRunNode, SDGameZone.look);
  }

  private static look(): void {
    const wx = platform.miniGame;
    const world = BDWorld.runningWorld;
    const isFighting = !!world && world.bossBattle?.param.playType !== E_BattleType.BgHangup;
    if (!wx?.getGameClubData || SDGameZone.isFetching || ITimer.getFrameTime() < SDGameZone.nextFetch || isFighting) return;
    if (!isUnlocked(E_GameFeature.WeChatGameZone)) return;
    SDGameZone.isFetching = true;
    SDGameZone.nextFetch = ITimer.getFrameTime() + E_Timer.Day;
    console.log('开始拉取游戏圈数据：');
    wx.getGameClubData({
      dataTypeList,
      success(report) {
        console.log(report ? `游戏圈回调数据：${JSON.stringify(report)}` : '获取不到游戏圈数据.');
        if (report && !report.errCode) SDGameZone.decode(report);
      },
      fail: (error) => console.warn(`游戏圈请求错误：${JSON.stringify(error)}`),
      complete() {
        console.log('结束拉取游戏圈数据！');
        SDGameZone.isFetching = false;
      },
    });
  }

  /** Only the game server and the publisher can read it. */
  private static async decode({ signature, encryptedData, iv }: GameClubReport): Promise<void> {
    if (SDK_Brisal.inUse) {
      SDK_BrisalWx.decrypt(encryptedData, iv, SDGameZone.updateData);
      return;
    }
    const reply = await MyServer.deliver('wechat/WechatDecodeEncryptedData', { signature, encryptedData, iv });
    if (reply.isSucc) SDGameZone.updateData(reply.res.data);
    else console.warn('游戏圈数据解密失败！');
  }

  static updateData(report: unknown): void {
    const { dataList } = (report ?? {}) as { dataList?: unknown };
    if (!Array.isArray(dataList)) return;
    SDGameZone.respDataList = dataList.filter((one): one is Entry => typeof (one as Entry | null)?.dataType?.type === 'number');
    IAsync.dispatch(E_AsyncEvent.GameZoneUpdate);
  }
}
