import { ArrayUtils } from '../../utils/ArrayUtils';
import { QTBound, type QTBox } from './QTBound';

/** What the tree holds. An item that has moved is still looked for at its old place until the tree is rebuilt. */
export interface QTItem extends QTBox {
  readonly uniqId: number;
}

/** Quadrant numbers; y grows upwards. */
const TOP_LEFT = 0;
const TOP_RIGHT = 1;
const BOTTOM_LEFT = 2;
const BOTTOM_RIGHT = 3;

/** A pooled node of the quad tree: a leaf with items, or four quadrants. */
export class QTNode {
  private static readonly _pool: QTNode[] = [];

  /** Items that lie within this leaf. */
  readonly children: QTItem[] = [];
  /** Items that cross a border further up and stand in every leaf they touch. */
  readonly stuckChildren: QTItem[] = [];
  /** The quadrants by their numbers, none for a leaf. */
  readonly treeNodes: QTNode[] = [];
  _bounds!: QTBound;
  private _depth = 0;
  private _maxDepth = 0;
  private _maxChildren = 0;
  private inPool = false;

  /** The node owns the box that it is given. */
  static create(bounds: QTBound, depth: number, maxDepth: number, maxChildren: number): QTNode {
    const node = QTNode._pool.pop() ?? new QTNode();
    node.inPool = false;
    node._bounds = bounds;
    node._depth = depth;
    node._maxDepth = maxDepth;
    node._maxChildren = maxChildren;
    return node;
  }

  setBound(minX: number, minY: number, maxX: number, maxY: number): void {
    this._bounds.setTo((minX + maxX) / 2, (minY + maxY) / 2, (maxX - minX) / 2, (maxY - minY) / 2);
  }

  insert(item: QTItem, crossing: boolean): void {
    if (this.treeNodes.length === 0) {
      (crossing ? this.stuckChildren : this.children).push(item);
      const count = this.children.length + this.stuckChildren.length;
      if (this._depth < this._maxDepth && count > this._maxChildren) this.split();
      return;
    }
    const home = crossing ? null : this.getHome(item);
    if (home) {
      home.insert(item, false);
      return;
    }
    const { x, y } = this._bounds;
    const { treeNodes } = this;
    const bottom = item.y - item.halfHeight <= y;
    const top = item.y + item.halfHeight > y;
    if (item.x - item.halfWidth <= x) {
      if (bottom) treeNodes[BOTTOM_LEFT].insert(item, true);
      if (top) treeNodes[TOP_LEFT].insert(item, true);
    }
    if (item.x + item.halfWidth > x) {
      if (bottom) treeNodes[BOTTOM_RIGHT].insert(item, true);
      if (top) treeNodes[TOP_RIGHT].insert(item, true);
    }
  }

  /** Appends the leaves with items that a box reaches, by the same way down as an item's. */
  retrieve(box: QTBox, crossing: boolean, leaves: QTNode[]): void {
    if (this.treeNodes.length === 0) {
      if (this.children.length + this.stuckChildren.length > 0) leaves.push(this);
      return;
    }
    const home = crossing ? null : this.getHome(box);
    if (home) {
      home.retrieve(box, false, leaves);
      return;
    }
    const { x, y } = this._bounds;
    const { treeNodes } = this;
    const bottom = box.y - box.halfHeight <= y;
    const top = box.y + box.halfHeight > y;
    if (box.x - box.halfWidth <= x) {
      if (bottom) treeNodes[BOTTOM_LEFT].retrieve(box, true, leaves);
      if (top) treeNodes[TOP_LEFT].retrieve(box, true, leaves);
    }
    if (box.x + box.halfWidth > x) {
      if (bottom) treeNodes[BOTTOM_RIGHT].retrieve(box, true, leaves);
      if (top) treeNodes[TOP_RIGHT].retrieve(box, true, leaves);
    }
  }

  /** Takes the item out of every leaf below. It may have moved since it was inserted, so its box tells nothing. */
  remove(item: QTItem): void {
    for (const list of [this.children, this.stuckChildren]) {
      const index = list.indexOf(item);
      if (index >= 0) ArrayUtils.del(list, index, 1);
    }
    for (const node of this.treeNodes) node.remove(item);
  }

  destroyChildren(clearItems = true): void {
    for (const node of this.treeNodes) node.destroy();
    ArrayUtils.clear(this.treeNodes);
    if (clearItems) {
      ArrayUtils.clear(this.children);
      ArrayUtils.clear(this.stuckChildren);
    }
  }

  destroy(): void {
    if (this.inPool) return;
    this.destroyChildren();
    this._bounds.destroy();
    this.inPool = true;
    QTNode._pool.push(this);
  }

  /** The quadrant that holds the whole box, if one does. */
  private getHome(box: QTBox): QTNode | null {
    const node = this.treeNodes[this._findIndex(box)];
    return node._bounds.includes(box) ? node : null;
  }

  /** The quadrant of the box's centre. */
  _findIndex(box: QTBox): number {
    const left = box.x <= this._bounds.x;
    if (box.y > this._bounds.y) return left ? TOP_LEFT : TOP_RIGHT;
    return left ? BOTTOM_LEFT : BOTTOM_RIGHT;
  }

  private split(): void {
    this.subdivide();
    for (const item of this.children) this.insert(item, false);
    for (const item of this.stuckChildren) this.insert(item, true);
    ArrayUtils.clear(this.children);
    ArrayUtils.clear(this.stuckChildren);
  }

  /** Makes the four quadrants; the items stay where they are. */
  subdivide(): void {
    for (let quadrant = TOP_LEFT; quadrant <= BOTTOM_RIGHT; quadrant++) this.addQuadrant(quadrant);
  }

  private addQuadrant(quadrant: number): void {
    const { x, y, halfWidth, halfHeight } = this._bounds;
    const bounds = QTBound.create();
    bounds.halfWidth = halfWidth / 2;
    bounds.halfHeight = halfHeight / 2;
    bounds.x = quadrant === TOP_LEFT || quadrant === BOTTOM_LEFT ? x - bounds.halfWidth : x + bounds.halfWidth;
    bounds.y = quadrant <= TOP_RIGHT ? y + bounds.halfHeight : y - bounds.halfHeight;
    this.treeNodes.push(QTNode.create(bounds, this._depth + 1, this._maxDepth, this._maxChildren));
  }
}
