import type { SceneNode } from './SceneNode';

// What nodes leave to the end of the frame: destroyed ones go, changed orders are sorted.

let dead: SceneNode[] = [];
let unordered = new Set<SceneNode>();

export function bury(node: SceneNode): void {
  dead.push(node);
}

export function markOrder(parent: SceneNode): void {
  unordered.add(parent);
}

/** Destroyed nodes leave their parents. */
export function removeDead(): void {
  if (!dead.length) return;
  const gone = dead;
  dead = [];
  for (const node of gone) node.parent?.dropDead();
}

/** Sorts the children of all nodes where one came or changed its zIndex. */
export function sortMarked(): void {
  if (!unordered.size) return;
  const marked = unordered;
  unordered = new Set();
  for (const parent of marked) if (parent.isValid) parent.sortChildren();
}
