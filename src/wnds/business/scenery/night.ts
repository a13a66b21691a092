// What looks different after dark.
import { IAsync } from '../../../api/event/IAsync';
import type { Motion, SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { MyGameDate, NIGHT } from '../../env/MyGameDate';
import { E_ME_Show } from './E_ME_Show';
import { once, to } from './props';

/** Seconds in which the dark falls, and in which lamps come on. */
export const MANSION_NIGHT_MASK_DURATION = 2;
export const MANSION_NIGHT_EFFECT_DURATION = 1;

export const isNight = (time = MyGameDate.dayOrNight): boolean => (E_ME_Show.DayNight || time) === NIGHT;

export function onNight(owner: SceneNode, turn: (night: boolean) => unknown): void {
  IAsync.on(E_AsyncEvent.UpdateTime, owner, (time) => void turn(isNight(time)));
}

/** The node has one opacity by day and another by night, and fades when they change. */
export function fadeWithNight(node: SceneNode, byDay: number, byNight: number, seconds = MANSION_NIGHT_EFFECT_DURATION): void {
  let fading: Motion | null = null;
  node.active = true;
  node.opacity = isNight() ? byNight : byDay;
  onNight(node, (night) => {
    fading?.stop();
    fading = once(node, to({ opacity: night ? byNight : byDay }, seconds));
  });
}

/** A lamp, or the dark itself: by night it is as opaque as its layout says. */
export function followTheNight(node: SceneNode | null, seconds?: number): void {
  if (node) fadeWithNight(node, 0, node.opacity, seconds);
}
