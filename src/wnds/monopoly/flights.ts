// Icons on their way from one place to another, and texts that rise.
import { MathUtils } from '../../api/math/MathUtils';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { animate, type Point, type SceneNode } from '../../engine';

export interface Flight {
  readonly icon: string;
  readonly delayMs?: number;
  readonly seconds?: number;
  /** Odd ones swing to the right, even ones to the left, without a number either way. */
  readonly index?: number;
  /** Of the target when all is over. */
  readonly endScale?: number;
  readonly done?: () => unknown;
}

const ABOVE = 99;
/** Between two icons of one gain. */
const GAP_MS = 30;
/** More icons than this say no more. */
export const MOST_ICONS = 8;

/** From a point of the layer into the target, which swells. */
export function flyInside(layer: SceneNode, target: SceneNode | null | undefined, from: Point, flight: Flight): void {
  if (!target?.isValid) {
    ApiUtils.logError('没有指定位置');
    return;
  }
  const { icon, delayMs = 0, seconds = 1, index = 0, endScale = 1, done } = flight;
  const flying = new MyImage(icon).pos(from.x, from.y);
  flying.opacity = 1;
  layer.addChild(flying, ABOVE);
  const side = (index || MathUtils.random(1, 2)) % 2 ? 1 : -1;
  const goal = layer === target ? { x: 0, y: 0 } : NodeUtils.coverNodePos(target, layer);
  const curve = [
    { x: from.x + (20 + MathUtils.random(130, 170)) * side, y: from.y + 10 },
    { x: from.x + (20 + MathUtils.random(120, 170)) * side, y: from.y + 168 },
    goal,
  ] as const;
  const land = (): void => {
    flying.destroy();
    if (target.isValid)
      animate(target, [
        { to: { scale: 1.2 }, in: 0.2 },
        { to: { scale: endScale }, in: 0.2 },
      ]);
    done?.();
  };
  animate(flying, [delayMs / 1000, { set: { opacity: 255 } }, { curve, in: seconds - 0.2 }, { to: { opacity: 0 }, in: 0.1 }, land]);
}

/** The same for a point of any node, with the icon inside the target. */
export function flyInto(from: SceneNode, target: SceneNode | null | undefined, point: Point, flight: Flight): void {
  if (target?.isValid) flyInside(target, target, NodeUtils.coverNodePos(from, target, point), flight);
  else ApiUtils.logError('没有指定位置');
}

/** One after the other, `done` after the last. */
export function swarm(count: number, seconds: number, icon: string, fly: (flight: Flight) => void, done?: () => unknown): void {
  for (let i = 0; i < count; i++) fly({ icon, delayMs: GAP_MS * i, seconds, index: i + 1, done: i === count - 1 ? done : undefined });
}
