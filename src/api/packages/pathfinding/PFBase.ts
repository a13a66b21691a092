import { ArrayUtils } from '../../utils/ArrayUtils';
import { PFHeuristic } from './PFHeuristic';
import { PFNode } from './PFNode';
import { PFUtils } from './PFUtils';

/** What all finders have in common: the list of cells to go on from, the best one last. */
export abstract class PFBase {
  /** Measures the steps as well as the rest of the way. */
  heuristic = PFHeuristic.manhattan;
  readonly openList: PFNode[] = [];
  protected fromNode: PFNode | null = null;
  protected toNode: PFNode | null = null;

  /** Of equal nodes the one that was added last is taken first. */
  addNode(node: PFNode): void {
    const { openList } = this;
    let at = openList.length;
    while (at > 0 && openList[at - 1].f < node.f) at--;
    ArrayUtils.insert(openList, at, node);
  }

  /** Moves a node to where its new estimate belongs. */
  updateNode(node: PFNode): void {
    const at = this.openList.lastIndexOf(node);
    if (at >= 0) ArrayUtils.del(this.openList, at, 1);
    this.addNode(node);
  }

  /** After a search in vain: the way to the touched cell that is nearest to the target. Ask before the next search begins. */
  getLastClosestPath(row: number, col: number): number[] | null {
    const nearest = PFNode.getNearestNode(row, col);
    const path = nearest && PFUtils.backtrace(nearest);
    return path && path.length >= 4 ? path : null;
  }
}
