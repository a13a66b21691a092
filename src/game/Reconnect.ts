import { AudioMgr } from '../api/audio/AudioMgr';
import { IAsync } from '../api/event/IAsync';
import { ISync } from '../api/event/ISync';
import { isAnswered } from '../api/net/services';
import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { HashMap } from '../api/struct/HashMap';
import { ITimer, LONGEST_FRAME_MS } from '../api/timer/ITimer';
import { pause, until } from '../api/timer/until';
import { commandHooks } from '../data/CommandMsgHandle';
import { MyServer } from '../data/MyServer';
import { syncPlayer } from '../data/playerSync';
import type { NodeTouch } from '../engine';
import { E_AsyncEvent, E_ConfirmWndType, E_SyncEvent } from '../shared/enums';
import { CommonConstant } from '../shared/server_data/SDConstant';
import { WndConfirmDialog } from '../wnds/com/WndConfirmDialog';
import { LINE_BACK } from '../wnds/kit/follow';
import { gameHooks } from './gameHooks';

/** How long without a connection the player is left waiting, and the longest time between two looks at it (ms). */
export const RE_CONNECT_MAX_DELAY = 9000;
export const RE_CONNECT_MAX_DURATION = 1618;
const WAIT_STEP = 200;
/** A line that holds for so long has come back. */
const STEADY_MS = 2000;
const MOST_RELAPSES = 9;
const LONGEST_MARK = 60_000;

/** Filled by those who own these. */
export const reconnectHooks = {
  stopGuides(): void {},
  /** Asks what the business has earned meanwhile. */
  askOfflineIncome(): void {},
};

/**
 * Keeps a player in the game when the connection drops: connects again, signs in again, and brings the player's record up to
 * date in place. When that takes too long, a dialog leads back to the login screen.
 */
export class Reconnect {
  /** From the loss until the player is back or has been told. */
  static inProcessReConnect = false;
  /** Advertisements and payments that are running, by kind: whoever runs them signs in again when they are over. */
  static readonly inSdkEvent = new HashMap<string, Set<object>>();
  /** A finger has touched the game since an SDK has begun something. */
  private static isTouched = false;
  private static failures = 0;
  /** For so long the game has been without a line. */
  private static lostFor = 0;
  private static backAt = 0;
  /** How often in a row the line was lost as soon as it was back: it may break at what the game asks for each time. */
  private static relapses = 0;
  /** The absences in the background that the server does not know of yet. */
  private static slept = 0;
  private static signingIn: Promise<boolean> | null = null;

  static init(): void {
    Reconnect.endEpisode();
    commandHooks.tipOffLine = Reconnect.tipOffLine;
    IAsync.on(E_AsyncEvent.NetInactive, Reconnect, Reconnect.onLost);
    IAsync.on(E_AsyncEvent.Logout, Reconnect, Reconnect.onLogout);
    ISync.on(E_SyncEvent.TouchEvent, Reconnect, Reconnect.onTouch);
    ITimer.frameLoop(1, Reconnect, Reconnect.onFrame);
  }

  /** The line may outlive an hour in the background. What the business has made meanwhile is counted by signing in. */
  private static onFrame(): void {
    const passed = ITimer.getDt();
    // The mini-game platform tells of no end.
    if (MyServer.isOnLine && MyServer.wsClient?.isBroken) Reconnect.onLost();
    // Behind an advertisement nobody waits either, nor sees a dialog.
    if (Reconnect.inProcessReConnect && !Reconnect.inSdkEvent.size()) Reconnect.lostFor += Math.min(passed, LONGEST_FRAME_MS);
    if (passed < CommonConstant.leastTimeAway || !Reconnect.isStaying) return;
    Reconnect.slept += Math.round(passed);
    Reconnect.begin();
  }

  /**
   * An SDK begins something that may cost the connection; the function that comes back ends it. Not every SDK says that it has
   * finished: after a minute the connection is looked after again in any case.
   */
  static mark(kind: string): () => void {
    const { inSdkEvent } = Reconnect;
    Reconnect.isTouched = false;
    const running = inSdkEvent.get(kind) ?? new Set();
    inSdkEvent.put(kind, running);
    const end = (): void => {
      ITimer.clear(Reconnect, end);
      if (!running.delete(end) || running.size || inSdkEvent.get(kind) !== running) return;
      inSdkEvent.remove(kind);
      if (Reconnect.isForsaken) Reconnect.onLost();
    };
    running.add(end);
    ITimer.once(LONGEST_MARK, Reconnect, end);
    return end;
  }

  /** The player is in the game, and has not been told that he is out of it. */
  private static get isStaying(): boolean {
    return MyServer.isPlaying && !MyServer.bOfflineTipWndExist;
  }

  /** Nobody looks after the line that he has lost. */
  private static get isForsaken(): boolean {
    return Reconnect.isStaying && !MyServer.isReady && !Reconnect.inProcessReConnect;
  }

  /** Whoever puts a finger on the game has left what the SDK has shown, whether it says so or not. What opens only ends touches. */
  private static onTouch(touch: object): void {
    if ((touch as NodeTouch).type !== 'touch-start') return;
    // The line may have been lost before, and be noticed only later.
    Reconnect.isTouched = true;
    if (Reconnect.isForsaken) Reconnect.begin();
  }

  /** For whoever has filled the screen with an SDK: true when the player is in the game again, false when his login has ended. */
  static async comeBack(): Promise<boolean> {
    const { token } = MyServer;
    const isStaying = (): boolean => Reconnect.isStaying && MyServer.token === token;
    if (Reconnect.isForsaken) Reconnect.begin();
    if (!MyServer.isReady && isStaying()) await until(Reconnect, () => MyServer.isReady || !isStaying());
    return isStaying();
  }

  /** A login may end at any time, for instance inside an SDK: nothing of it may follow the player to the login screen. */
  private static onLogout(): void {
    Reconnect.endEpisode();
    Reconnect.inSdkEvent.clear();
    Reconnect.slept = Reconnect.relapses = 0;
    MyServer.bOfflineTipWndExist = false;
  }

  private static onLost(): void {
    const isLeftToOthers = Reconnect.inSdkEvent.size() > 0 && !Reconnect.isTouched;
    if (MyServer.bOfflineTipWndExist || isLeftToOthers) return;
    if (!MyServer.isOnLine) {
      Reconnect.endEpisode();
      SuspendTip.add('无法连接服务器');
      return;
    }
    Reconnect.begin();
  }

  private static begin(): void {
    if (!Reconnect.inProcessReConnect) {
      const isRelapse = ITimer.getClientTime() - Reconnect.backAt < STEADY_MS;
      Reconnect.relapses = isRelapse ? Reconnect.relapses + 1 : 0;
    }
    Reconnect.inProcessReConnect = true;
    MyServer.clearNet();
    // In the next frame: in the background there is none, and nobody needs a line.
    if (Reconnect.relapses <= MOST_RELAPSES) ITimer.once(WAIT_STEP * Reconnect.relapses, Reconnect, Reconnect.attempt);
    else Reconnect.tipOffLine();
  }

  /** An attempt that is still running counts as a failure each time it is looked at. */
  private static attempt(): void {
    if (Reconnect.signingIn) {
      Reconnect.fail();
      return;
    }
    Reconnect.lookAgain();
    Reconnect.reLogin(Reconnect.comeThrough, Reconnect.fail);
  }

  private static fail(): void {
    if (!Reconnect.inProcessReConnect) return;
    Reconnect.failures++;
    // Who has reached the server on a slow line is let in, or refused, in a moment.
    const isAtTheDoor = !!Reconnect.signingIn && !!MyServer.wsClient?.isConnected;
    if (Reconnect.lostFor > RE_CONNECT_MAX_DELAY && !isAtTheDoor) Reconnect.tipOffLine();
    else Reconnect.lookAgain();
  }

  private static lookAgain(): void {
    ITimer.once(Math.min(RE_CONNECT_MAX_DURATION, WAIT_STEP * (Reconnect.failures + 1)), Reconnect, Reconnect.attempt);
  }

  private static comeThrough(): void {
    Reconnect.endEpisode();
    Reconnect.backAt = ITimer.getClientTime();
  }

  private static endEpisode(): void {
    ITimer.clear(Reconnect, Reconnect.attempt);
    Reconnect.inProcessReConnect = false;
    Reconnect.failures = 0;
    Reconnect.lostFor = 0;
  }

  /** Connects and signs in again. Whoever asks while this is under way shares the answer. The line may be lost again by then. */
  static reLogin(done?: () => void, failed?: () => void): void {
    Reconnect.signingIn ??= Reconnect.signIn().finally(() => {
      Reconnect.signingIn = null;
    });
    Reconnect.signingIn.then((ok) => (ok && MyServer.isReady ? done : failed)?.());
  }

  private static async signIn(): Promise<boolean> {
    if (!(await new Promise<boolean>((resolve) => MyServer.connect(resolve)))) return false;
    // To sign in ends the absence for which the server pays: whoever has left the game meanwhile has to be back first.
    await pause(Reconnect, 0);
    const { sdPlayer, token, serverId } = MyServer;
    if (!sdPlayer.playerId) return false;
    const log = (what: string): void => console.log(`re-login ${what}:`, ITimer.getClientTime(), sdPlayer.playerId);
    log('begins');
    const reply = await MyServer.wsClient?.callApi('player/LoginGame', { token, serverId, slept: Reconnect.slept });
    log(reply?.isSucc ? 'done' : 'failed');
    if (reply?.isSucc) {
      Reconnect.slept = 0;
      const { loginTime } = sdPlayer.playerInfo;
      syncPlayer(sdPlayer, reply.res.player);
      // To some servers a line that comes back is no new login.
      if (sdPlayer.playerInfo.loginTime > loginTime) ITimer.setServerTime(sdPlayer.playerInfo.loginTime);
      IAsync.dispatch(LINE_BACK);
      reconnectHooks.askOfflineIncome();
      return true;
    }
    // A lost answer is a failed attempt like any other.
    if (MyServer.isOnLine && reply && isAnswered(reply) && reply.err?.code !== -1) Reconnect.tipOffLine();
    return false;
  }

  static tipOffLine(text = '您已掉线，请重新登录'): void {
    Reconnect.endEpisode();
    if (MyServer.bOfflineTipWndExist) return;
    MyServer.bOfflineTipWndExist = true;
    reconnectHooks.stopGuides();
    AudioMgr.stopAllEffects();
    const toLogin = (): void => {
      gameHooks.reLogin();
      MyServer.bOfflineTipWndExist = false;
    };
    WndConfirmDialog.open('提示', text, toLogin, E_ConfirmWndType.Notify);
  }
}
