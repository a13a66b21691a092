import type { HashMap } from '../../struct/HashMap';
import { ArrayUtils } from '../../utils/ArrayUtils';
import { QTBound, type QTBox } from './QTBound';
import { type QTItem, QTNode } from './QTNode';

export { QTBound, type QTBox, type QTItem, QTNode };

/** Keeps a candidate when it returns true. `param` is what the caller gave to the query, undefined when nothing. */
export type QTFilter<T, P> = (box: QTBox, item: T, param: P) => boolean;

const leaves: QTNode[] = [];

/**
 * Finds the items whose boxes overlap a box; boxes that only touch do not. Rebuild it (`clear`, `setBound`, `insert`)
 * when the items have moved: all its parts are pooled.
 */
export class QuadTree<T extends QTItem = QTItem> {
  readonly root: QTNode;

  constructor(maxDepth: number, maxChildren: number) {
    this.root = QTNode.create(QTBound.create(), 0, maxDepth, maxChildren);
  }

  /** Whether the item lies inside the box; it may touch the edges. */
  static isInclude(item: QTBox, box: QTBound): boolean {
    return box.includes(item);
  }

  setBound(minX: number, minY: number, maxX: number, maxY: number): void {
    this.root.setBound(minX, minY, maxX, maxY);
  }

  /** Removes all items; the area stays. */
  clear(): void {
    this.root.destroyChildren();
  }

  /** With `crossing` the item stands in every leaf that it touches, even when it fits into one quadrant. */
  insert(item: T, crossing = false): void {
    this.root.insert(item, crossing);
  }

  remove(item: T): void {
    this.root.remove(item);
  }

  /** Adds the items that the box overlaps to `out`, by their ids. With `any` the first one found is enough. */
  retrieve<P = undefined>(box: QTBox, out: HashMap<number, T>, filter?: QTFilter<T, P> | null, param?: P, any = false): void {
    ArrayUtils.clear(leaves);
    this.root.retrieve(box, false, leaves);
    for (let i = 0; i < leaves.length; i++) {
      const { children, stuckChildren } = leaves[i];
      if (collect(children, box, out, filter, param, any) || collect(stuckChildren, box, out, filter, param, any)) return;
    }
  }

  retrieveList<P = undefined>(boxes: readonly QTBox[], out: HashMap<number, T>, filter?: QTFilter<T, P> | null, param?: P): void {
    for (const box of boxes) this.retrieve(box, out, filter, param);
  }

  destroy(): void {
    this.root.destroy();
  }
}

/** Returns true when the search is over. */
function collect<T extends QTItem, P>(
  items: readonly QTItem[],
  box: QTBox,
  out: HashMap<number, T>,
  filter: QTFilter<T, P> | null | undefined,
  param: P | undefined,
  any: boolean,
): boolean {
  for (let i = 0; i < items.length; i++) {
    const item = items[i] as T;
    if (Math.abs(item.x - box.x) >= item.halfWidth + box.halfWidth) continue;
    if (Math.abs(item.y - box.y) >= item.halfHeight + box.halfHeight) continue;
    if (filter && !filter(box, item, param as P)) continue;
    out.put(item.uniqId, item);
    if (any) return true;
  }
  return false;
}
