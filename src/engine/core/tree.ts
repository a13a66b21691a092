import type { SceneNode } from './SceneNode';

// What nodes leave to the end of the frame: destroyed ones go, changed orders are sorted.

/** Lists to use again: a new one for each frame would be thrown away with it. */
const idle: SceneNode[][] = [];
let dead: SceneNode[] = [];
/** Parents whose children are to be sorted, in order of marking. */
let unordered: SceneNode[] = [];

export function bury(node: SceneNode): void {
  dead.push(node);
}

export function markOrder(parent: SceneNode): void {
  if (parent.stance.isOrdered) unordered.push(parent);
  parent.stance.isOrdered = false;
}

/** Destroyed nodes leave their parents. */
export function removeDead(): void {
  if (!dead.length) return;
  const gone = dead;
  dead = idle.pop() ?? [];
  for (let i = 0; i < gone.length; i++) gone[i].parent?.dropDead();
  giveBack(gone);
}

/** Sorts the children of all nodes where one came or changed its zIndex. Whoever is marked meanwhile waits for the next time. */
export function sortMarked(): void {
  if (!unordered.length) return;
  const marked = unordered;
  unordered = idle.pop() ?? [];
  for (let i = 0; i < marked.length; i++) {
    const parent = marked[i];
    parent.stance.isOrdered = true;
    if (parent.isValid) parent.sortChildren();
  }
  giveBack(marked);
}

/** Empties the list one by one: a length set to 0 would drop its storage. */
function giveBack(list: SceneNode[]): void {
  while (list.length) list.pop();
  idle.push(list);
}
