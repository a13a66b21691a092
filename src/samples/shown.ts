// What can be seen on the screen, node by node, for those who look for faults in it.
import { display, type SceneNode } from '../engine';
import { drawnItems } from '../engine/render/screen';

export type Box = readonly [left: number, bottom: number, right: number, top: number];
export interface Shown {
  node: SceneNode;
  text: string | null;
  box: Box;
  isMasked: boolean;
  color: number;
}

/** Letters may stand out a little. */
export const TOLERANCE = 6;

/** In drawing order. The pieces of a text belong together. */
export function gather(): Shown[] {
  const shown: Shown[] = [];
  for (const { node, text, box, masks, color } of drawnItems()) {
    const last = shown.at(-1);
    if (last && last.node === node && text !== undefined) last.box = around(last.box, box);
    else shown.push({ node, text: text ?? null, box, isMasked: masks > 0, color });
  }
  return shown;
}

const around = (a: Box, b: Box): Box => [Math.min(a[0], b[0]), Math.min(a[1], b[1]), Math.max(a[2], b[2]), Math.max(a[3], b[3])];
export const holds = (a: Box, b: Box): boolean =>
  b[0] >= a[0] - TOLERANCE && b[1] >= a[1] - TOLERANCE && b[2] <= a[2] + TOLERANCE && b[3] <= a[3] + TOLERANCE;
export const overlap = (a: Box, b: Box): boolean =>
  Math.min(a[2], b[2]) - Math.max(a[0], b[0]) > TOLERANCE && Math.min(a[3], b[3]) - Math.max(a[1], b[1]) > TOLERANCE;

/** A hall, a board or a map is larger than the screen: the player moves and zooms it until he has what he wants before him. */
export const isInWorld = ({ parent }: SceneNode): boolean =>
  !!parent && (parent.width > display.width + TOLERANCE || carriesGround(parent, 2) || isInWorld(parent));

/** A scene has no size of its own. Its layers have it neither, except for the one with the ground. */
const carriesGround = ({ width, children }: SceneNode, depth: number): boolean =>
  !width && children.some((layer) => layer.width * layer.scaleX > 1.5 * display.width || (depth > 0 && carriesGround(layer, depth - 1)));

export function isBelow(node: SceneNode, above: SceneNode): boolean {
  for (let one = node.parent; one; one = one.parent) if (one === above) return true;
  return false;
}
