import { POINTER_EVENTS, TOUCH_EVENTS } from '../core/NodeTouch';
import type { SceneNode } from '../core/SceneNode';
import { sortMarked } from '../core/tree';
import type { Point } from '../core/Vector2';

function takes(node: SceneNode, events: readonly string[], point: Point): boolean {
  const isListening = events.some((event) => node.hears(event)) || node.components.some((one) => one.takesTouches && one.isShown);
  return isListening && node.holds(point);
}

/** Visits the nodes under the point that listen to one of the events, from the front, until `found` says that it is enough. */
function search(node: SceneNode, point: Point, events: readonly string[], found: (node: SceneNode) => boolean): boolean {
  if (!node.hasTouchers || !node.active || !node.isValid) return false;
  const { children } = node;
  if (node.components.every((one) => !one.isShown || (one.letsTouchIn?.(point) ?? true)))
    for (let i = children.length - 1; i >= 0; i--) if (search(children[i] as SceneNode, point, events, found)) return true;
  return takes(node, events, point) && found(node);
}

function isAbove(above: SceneNode, node: SceneNode): boolean {
  for (let one = node.parent; one; one = one.parent) if (one === above) return true;
  return false;
}

/** The node that a touch at this place belongs to, and with it those beneath that it lets the touch through to. */
export function touchTargets(root: SceneNode, point: Point): SceneNode[] {
  const targets: SceneNode[] = [];
  // What has come since the last frame lies in its place.
  sortMarked();
  search(root, point, TOUCH_EVENTS, (node) => {
    // What lies above a target in the tree hears of its touches anyway.
    if (!targets.some((one) => isAbove(node, one))) targets.push(node);
    return !node.passTouches;
  });
  return targets;
}

/** Whether a touch at this place would get to the node, or to a part of it: nothing that has come meanwhile lies in between. */
export function isReached(node: SceneNode, point: Point): boolean {
  let root = node;
  while (root.parent) root = root.parent;
  return node.holds(point) && touchTargets(root, point).some((one) => one === node || isAbove(node, one));
}

/** The front-most node under the mouse, or the nearest one above it in the tree, that listens to the event. */
export function mouseTarget(root: SceneNode, point: Point, event: string): SceneNode | null {
  let target: SceneNode | null = null;
  search(root, point, POINTER_EVENTS, (node) => {
    target = node;
    return true;
  });
  for (let node = target as SceneNode | null; node; node = node.parent) if (node.hears(event)) return node;
  return null;
}
