// The game's sense of time: the frame, the server's clock, and calls after a delay or at the end of the frame. Every call
// has an owner; `Api.offAll(owner)` cancels those that wait.
import { platform } from '../../engine';
import { ApiUtils, type Callback } from '../utils/ApiUtils';
import { CallLater } from './CallLater';
import type { MyTimerHandler } from './MyTimerHandler';
import { Timer } from './Timer';

type Method = Callback | null | undefined;

/** A longer frame is none: the game has slept in the background. */
export const LONGEST_FRAME_MS = 1000;

export class ITimer {
  private static currFrame = 0;
  private static currFrameTime = 0;
  private static currFrameDt = 1000 / 60;

  static init(): void {
    ITimer.currFrame = 0;
    ITimer.currFrameTime = ITimer.getClientTime();
  }

  /** Begins a frame of this length. */
  static markFrameUpdate(dtMs: number): void {
    Timer.keepUp();
    ITimer.currFrame++;
    ITimer.currFrameTime = ITimer.getClientTime();
    ITimer.currFrameDt = dtMs;
  }

  /** Length of the present frame in milliseconds. */
  static get frameDt(): number {
    return ITimer.currFrameDt;
  }

  /** Number of the present frame; 0 before the first. */
  static getFrame(): number {
    return ITimer.currFrame;
  }

  /** The server's clock at the beginning of this frame. */
  static getFrameTime(): number {
    return ITimer.currFrameTime;
  }

  static getDt(): number {
    return Timer.sysTimer.delta;
  }

  /** The device's clock, set right by the server's. */
  static getClientTime(): number {
    return Timer.sysTimer.currentTimeMillions();
  }

  static getServerTime(): number {
    return ITimer.getClientTime();
  }

  /** `clientMs` is the plain device clock (`platform.now()`) at the moment of `serverMs`; now when left out. */
  static setServerTime(serverMs: number, clientMs = 0): void {
    Timer.setOffsetTime(serverMs - (clientMs || platform.now()));
  }

  /** Time left until the next multiple of the period. */
  static getTimeoutInterval(time: number, period: number): number {
    return period - (time % period);
  }

  /** With `cover`, a pending call of the same method for the same owner is replaced. */
  static once(
    delayMs: number,
    caller: object,
    method: Method,
    args: unknown = null,
    timer = Timer.sysTimer,
    cover = true,
  ): MyTimerHandler | null {
    return exists(method, 'start once') ? timer.once(delayMs, caller, method, args, cover) : null;
  }

  static loop(
    intervalMs: number,
    caller: object,
    method: Method,
    args: unknown = null,
    timer = Timer.sysTimer,
    cover = true,
  ): MyTimerHandler | null {
    return exists(method, 'start loop') ? timer.loop(intervalMs, caller, method, args, cover) : null;
  }

  /** Runs at the timer's update after so many. */
  static frameOnce(frames: number, caller: object, method: Method, args: unknown = null, timer = Timer.sysTimer): MyTimerHandler | null {
    return exists(method, 'start frameOnce') ? timer.frameOnce(frames, caller, method, args) : null;
  }

  static frameLoop(frames: number, caller: object, method: Method, args: unknown = null, timer = Timer.sysTimer): MyTimerHandler | null {
    return exists(method, 'start frameLoop') ? timer.frameLoop(frames, caller, method, args) : null;
  }

  static clear(caller: object, method: Method, timer = Timer.sysTimer): void {
    if (exists(method, 'clear timer')) timer.clear(caller, method);
  }

  /** Without a timer, on all of them. */
  static clearAll(caller: object, timer: Timer | null = null): void {
    if (timer) timer.clearAll(caller);
    else for (const one of Timer.active) one.clearAll(caller);
  }

  /** Runs the method at the end of this frame, once however often it is asked for, unless it has bound arguments. */
  static callLater(caller: object, method: Method, args: unknown = null): void {
    if (exists(method, 'callLater')) CallLater.sysCallLater.callLater(caller, method, args);
  }
}

function exists(method: Method, action: string): method is Callback {
  if (!method) ApiUtils.logError(`try to ${action} with method undefined`);
  return !!method;
}
