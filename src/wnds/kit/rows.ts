import { type DrawItem, ItemCells, type ItemOptions } from '../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Api } from '../../api/system/Api';
import type { SceneNode } from '../../engine';
import { fitPanel } from './fitPanel';
import { follow, type Source } from './follow';

/**
 * A list of any length that follows the records:
 *
 *     rows(page, 'scroll_view_root', 'task_item', () => sortedTasks(), (cell, task) => …, { on: [TaskInfo], cellDy: 10 });
 *
 * Its few cells show one item after the other. What a cell was filled with owns nothing any more when the next item comes: timers,
 * listeners and motions that belong to the cell end, and `fill` replaces clicks. A `panel`, around the list or near it, ends where
 * the rows end.
 */
export function rows<T>(
  root: SceneNode,
  view: string,
  template: string,
  items: () => readonly T[],
  draw: DrawItem<T>,
  { on = [], panel, ...options }: ItemOptions & { on?: readonly Source[]; panel?: string } = {},
): ItemCells<T> {
  const box = NodeUtils.need(root, view);
  const redraw: DrawItem<T> = (cell, ...item) => {
    Api.offAll(cell);
    draw(cell, ...item);
  };
  const cells = new ItemCells(box, NodeUtils.need(root, template), redraw, options);
  follow(box, () => cells.show(items()), ...on);
  const sheet = panel ? nearest(root, panel) : null;
  if (sheet) fitPanel(sheet, box);
  return cells;
}

const nearest = (root: SceneNode, name: string): SceneNode | null =>
  root.name === name ? root : (NodeUtils.getChildByName(root, name) ?? (root.parent && nearest(root.parent, name)));
