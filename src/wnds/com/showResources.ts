import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import { GameItemUtils } from '../utils/GameItemUtils';

/** Puts a copy of the cell into the row for each resource that there is some of. */
export function showResources(row: SceneNode, template: SceneNode, ids: readonly number[], counts: readonly number[]): void {
  for (const [i, id] of ids.entries()) {
    if (!(counts[i] > 0)) continue;
    const cell = NodeUtils.instantiate(template);
    cell.active = true;
    cell.y = 0;
    row.addChild(cell);
    GameItemUtils.showRes(cell, id, counts[i]);
  }
}
