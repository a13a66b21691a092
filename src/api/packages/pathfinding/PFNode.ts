import type { Drawing } from '../../../engine';

/**
 * A cell that a search has touched. All searches on all grids share one store, so only the nodes of the last one are
 * valid; once it is warm a search creates none.
 */
export class PFNode {
  /** Every node ever made; the first `used` belong to the present search, in the order in which it touched them. */
  private static readonly nodeList: PFNode[] = [];
  private static used = 0;

  row = 0;
  col = 0;
  isClosed = false;
  isOpened = false;
  /** Cost from the start, estimated cost to the target (0 before it is needed), and their sum. */
  g = 0;
  h = 0;
  f = 0;
  parent: PFNode | null = null;

  /** Takes all nodes back. */
  static init(): void {
    PFNode.used = 0;
  }

  static getNode(row: number, col: number): PFNode {
    if (PFNode.used === PFNode.nodeList.length) PFNode.nodeList.push(new PFNode());
    const node = PFNode.nodeList[PFNode.used++];
    node.row = row;
    node.col = col;
    node.isClosed = node.isOpened = false;
    node.g = node.h = node.f = 0;
    node.parent = null;
    return node;
  }

  /** The touched cell that is nearest to another one, of equals the last touched. For debugging it can also draw them all. */
  static getNearestNode(row: number, col: number, graphics?: Drawing | null, size = 16): PFNode | null {
    let nearest: PFNode | null = null;
    let least = Infinity;
    for (let i = PFNode.used - 1; i >= 0; i--) {
      const node = PFNode.nodeList[i];
      const distance = (node.row - row) ** 2 + (node.col - col) ** 2;
      if (distance === 0) continue;
      graphics?.rect(node.col * size, node.row * size, size, size);
      if (distance >= least) continue;
      least = distance;
      nearest = node;
    }
    graphics?.fill();
    return nearest;
  }
}
