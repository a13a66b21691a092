import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { SceneNode } from '../../engine';
import { fill } from './fill';

export interface CountDown {
  /** Writes the time that is left, in ms; hours, minutes and seconds by themselves. */
  text?: (leftMs: number) => string;
  /** Stands there when the time is over. */
  over?: string;
  /** Comes once, when the time is over or was so from the beginning. */
  done?: () => unknown;
  everyMs?: number;
}

let lastSecond = Number.NaN;
let lastTime = '';

/** Hours, minutes, seconds and hundredths, for what is about to be gone. */
export function preciseTime(ms: number): string {
  // Asked for in every frame, and the same for a second.
  const second = Math.ceil(ms / E_Timer.Second - 0.5);
  if (second !== lastSecond) lastTime = TimerUtils.getTimeDesc(ms, 1);
  lastSecond = second;
  return `${lastTime}'${TimerUtils.pad(Math.floor((ms % E_Timer.Second) / 10))}`;
}

/** Lets a label count down to a moment of the server's clock, in place of what it counted before. */
export function countDown(label: SceneNode, endTime: number, options: CountDown = {}): void {
  ITimer.loop(options.everyMs ?? E_Timer.Second, label, tick, [label, endTime, options]);
  tick(label, endTime, options);
}

/** The same to a moment that comes again and again; `next` tells the first one after a time. */
export function countToNext(label: SceneNode, next: (now: number) => number, text: CountDown['text']): void {
  countDown(label, next(ITimer.getServerTime()), { text, done: () => countToNext(label, next, text) });
}

export const nextMorning = (now: number): number => TimerUtils.getDayZeroTime(now) + E_Timer.Day;

/** Draws now, and each second as long as the owner lives. */
export function everySecond(owner: SceneNode, draw: () => unknown): void {
  ITimer.loop(E_Timer.Second, owner, draw);
  draw();
}

export function stopCountDown(label: SceneNode): void {
  ITimer.clear(label, tick);
}

function tick(label: SceneNode, endTime: number, { text = (ms) => TimerUtils.getTimeDesc(ms, 5), over, done }: CountDown): void {
  const left = endTime - ITimer.getServerTime();
  fill(label, { '': left > 0 ? text(left) : (over ?? text(0)) });
  if (left > 0) return;
  stopCountDown(label);
  if (done) ITimer.callLater(label, done);
}
