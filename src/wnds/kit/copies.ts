import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';

const made = new WeakMap<SceneNode, SceneNode[]>();

/** For short lists: a copy of the template for each item, in a box that arranges them itself. Copies that are there are used again. */
export function copies<T>(
  box: SceneNode,
  template: SceneNode,
  items: readonly T[],
  draw: (cell: SceneNode, item: T, index: number) => unknown,
): void {
  const cells = made.get(box) ?? [];
  made.set(box, cells);
  template.active = false;
  for (const cell of cells.slice(items.length)) cell.active = false;
  for (const [i, item] of items.entries()) {
    if (!cells[i]) box.addChild((cells[i] = NodeUtils.instantiate(template)));
    cells[i].active = true;
    draw(cells[i], item, i);
  }
}

/** One more copy of a template, which may itself be hidden. */
export function addCopy(box: SceneNode, template: SceneNode, zIndex?: number): SceneNode {
  const copy = NodeUtils.instantiate(template);
  copy.active = true;
  box.addChild(copy, zIndex);
  return copy;
}

/** Of a grid that keeps what doesn't fill a line in its middle. */
export const gridWidth = (template: SceneNode, count: number, perLine: number, gap = 10): number =>
  MathUtils.clamp(count, 1, perLine) * (template.width + gap) - gap;
