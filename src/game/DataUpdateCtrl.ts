import { IAsync } from '../api/event/IAsync';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { ITimer } from '../api/timer/ITimer';
import { MyServer } from '../data/MyServer';
import type { Player } from '../data/struct';
import { ProtoRpcTracker } from '../proto/ProtoRpcTracker';
import { E_AsyncEvent } from '../shared/enums';
import { SDGeneralCount } from '../shared/server_data/SDGeneralCount';
import { SDPlayer } from '../shared/server_data/SDPlayer';
import { SDRes } from '../shared/server_data/SDRes';

const CHECK_EVERY = 1000;
/** After a longer leap the device has slept, or its clock was set forward: what has grown since only the server knows. */
const LEAP_MS = 30_000;

/** Gives the call that it has sent. */
type Check = (player: Player, now: number) => Promise<unknown> | undefined;

/** Keeps what changes with time up to date while a player is in the game: resources that refill, and the turn of the day. */
export class DataUpdateCtrl {
  /** Whoever plays without a server, or waits for a payment, holds the checks back. */
  static isHeldBack = (): boolean => false;
  /** In their order: one that still waits for its answer holds back those behind it. */
  static checkFuncs: Check[] = [];
  static checkFuncRunningMap = new Map<Check, boolean>();
  private static owner: object | null = null;
  /** Until then the clock has run evenly. */
  private static trustedUntil = 0;

  static init(): void {
    DataUpdateCtrl.stop();
    // Answers that belong to the last login clear the flags of the last login.
    DataUpdateCtrl.checkFuncRunningMap = new Map();
    if (!DataUpdateCtrl.checkFuncs.length)
      DataUpdateCtrl.checkFuncs = [DataUpdateCtrl.checkMission, DataUpdateCtrl.recoverRes, DataUpdateCtrl.scheduledUpdate];
    DataUpdateCtrl.owner = WndMgr.gameRunNode;
    DataUpdateCtrl.trustedUntil = ITimer.getServerTime();
    ITimer.loop(CHECK_EVERY, WndMgr.gameRunNode, DataUpdateCtrl.checkLoop);
  }

  static stop(): void {
    if (DataUpdateCtrl.owner) ITimer.clear(DataUpdateCtrl.owner, DataUpdateCtrl.checkLoop);
    DataUpdateCtrl.owner = null;
  }

  static checkLoop(): void {
    const { sdPlayer, isOnLine } = MyServer;
    if (!sdPlayer.playerId || !isOnLine || DataUpdateCtrl.isHeldBack()) return;
    const now = ITimer.getServerTime();
    const running = DataUpdateCtrl.checkFuncRunningMap;
    for (const check of DataUpdateCtrl.checkFuncs) {
      if (ProtoRpcTracker.isNetReqDoing() || running.get(check)) return;
      const sent = check(sdPlayer, now);
      if (!sent) continue;
      running.set(check, true);
      sent.finally(() => running.set(check, false));
    }
  }

  /** Nothing to do yet; its place is kept. */
  static checkMission(): undefined {}

  /** Asks for the first resource that is due, and tells how far the others are. */
  static recoverRes(player: Player, now: number): Promise<unknown> | undefined {
    if (now - DataUpdateCtrl.trustedUntil > LEAP_MS) return DataUpdateCtrl.update(player);
    DataUpdateCtrl.trustedUntil = now;
    for (const resId of SDGeneralCount.getRecoverResIdArr()) {
      const count = SDGeneralCount.getGeneralCount(player, resId);
      const config = SDGeneralCount.getCountRecoverConfig(player, resId);
      if (!count || !config || SDRes.getResNum(player, resId) >= config.maxValue) continue;
      const elapsed = now - count.updateTime;
      if (elapsed >= config.period) return MyServer.wsClient?.callApi('general_count/RecoverCount', { resId });
      IAsync.dispatch(E_AsyncEvent.ResRecoverTimerUpdate, resId, Math.max(elapsed / config.period, 0));
    }
    return undefined;
  }

  static scheduledUpdate(player: Player, now: number): Promise<unknown> | undefined {
    return SDPlayer.isNeedUpdate(player, now) ? DataUpdateCtrl.update(player) : undefined;
  }

  /** The server notes when it was. A device whose clock was set forward would ask until the day has really come. */
  private static async update({ playerInfo }: Player): Promise<void> {
    const { loginTime } = playerInfo;
    const reply = await MyServer.wsClient?.callApi('player/ScheduledUpdate', {});
    if (playerInfo.loginTime > loginTime) ITimer.setServerTime(playerInfo.loginTime);
    if (reply?.isSucc) DataUpdateCtrl.trustedUntil = ITimer.getServerTime();
  }
}
