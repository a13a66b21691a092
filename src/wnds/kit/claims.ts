// How things look that can be claimed, and the motions that invite to it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { animate, type SceneNode, stopMotions } from '../../engine';

export type ClaimState = 'locked' | 'ready' | 'taken';

export const claimState = (isReached: boolean, isTaken: boolean): ClaimState => (isTaken ? 'taken' : isReached ? 'ready' : 'locked');

const ORDER: readonly ClaimState[] = ['ready', 'locked', 'taken'];
/** What can be claimed comes first and what was claimed last. */
export const byClaim = (a: ClaimState, b: ClaimState): number => ORDER.indexOf(a) - ORDER.indexOf(b);

/** For a bar beside boxes at equal distances, whatever their goals: how many are reached, and the share of the way to the next one. */
export function boxesReached(goals: readonly number[], value: number): number {
  const next = goals.findIndex((goal) => goal > value);
  if (next < 0) return goals.length;
  const from = goals[next - 1] ?? 0;
  return next + (value - from) / (goals[next] - from);
}

/** The same as a share of a bar whose boxes stand in the middle of equal parts. It is full when all are reached. */
export function shareReached(goals: readonly number[], value: number): number {
  const reached = boxesReached(goals, value);
  return reached < goals.length ? Math.max(reached - 0.5, reached / 2) / goals.length : 1;
}

const LOOKS: Readonly<Record<string, readonly ClaimState[]>> = {
  mask: ['taken'],
  received: ['taken'],
  complete: ['taken'],
  lock: ['locked'],
  ready: ['ready'],
};

/** Shows those of the cell's parts that say how far the claim is: "mask", "received" or "complete", "lock", "ready"; "outline" blinks. */
export function showClaim(cell: SceneNode, state: ClaimState, blinkSeconds?: number): void {
  for (const [name, states] of Object.entries(LOOKS)) {
    const part = NodeUtils.getChildByName(cell, name);
    if (part) part.active = states.includes(state);
  }
  const outline = NodeUtils.getChildByName(cell, 'outline');
  if (outline) blink(outline, state === 'ready', blinkSeconds);
}

/** Fades out and in for ever, or hides. */
export function blink(node: SceneNode, on: boolean, seconds = 0.5): void {
  node.active = on;
  restart(node, on, { opacity: 255 }, [
    { to: { opacity: 0 }, in: seconds },
    { to: { opacity: 255 }, in: seconds },
  ]);
}

/** Swings every other second for ever, or stands still. */
export function swing(node: SceneNode, on: boolean): void {
  restart(node, on, { angle: 0 }, [
    2,
    { to: { angle: 20 }, in: 0.075 },
    { to: { angle: -20 }, in: 0.15 },
    { to: { angle: 20 }, in: 0.15 },
    { to: { angle: -20 }, in: 0.15 },
    { to: { angle: 0 }, in: 0.075 },
  ]);
}

function restart(node: SceneNode, on: boolean, rest: { opacity?: number; angle?: number }, steps: Parameters<typeof animate>[1]): void {
  stopMotions(node);
  Object.assign(node, rest);
  if (on) animate(node, steps, { times: Infinity });
}
