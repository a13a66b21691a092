// Flows items into lines like words in a paragraph: into rows across a given width, or into columns down a given height.
import type { SceneNode } from '../../engine';
import { ComConfig } from '../struct/ComConfig';
import { ITimer } from '../timer/ITimer';
import { ApiUtils } from '../utils/ApiUtils';
import { MyNode } from './MyNode';

export enum E_GridAlignX {
  Left = 1,
  Middle,
  Right,
  /** Spreads the free space between the items. */
  Auto,
}

export enum E_GridAlignY {
  Top = 1,
  Middle,
  Bottom,
  Auto,
}

/** Both directions follow the same rules. Names of settings; the first two stand around an item, the next two around a line. */
interface Axis {
  readonly at: 'x' | 'y';
  readonly size: 'width' | 'height';
  readonly before: 'offsetLeft' | 'offsetTop';
  readonly after: 'offsetRight' | 'offsetBottom';
  readonly start: 'offsetLeftRow' | 'offsetTopCol';
  readonly end: 'offsetRightRow' | 'offsetBottomCol';
  readonly align: 'alignRows' | 'alignCols';
}

const ACROSS: Axis = {
  at: 'x',
  size: 'width',
  before: 'offsetLeft',
  after: 'offsetRight',
  start: 'offsetLeftRow',
  end: 'offsetRightRow',
  align: 'alignRows',
};
const DOWN: Axis = {
  at: 'y',
  size: 'height',
  before: 'offsetTop',
  after: 'offsetBottom',
  start: 'offsetTopCol',
  end: 'offsetBottomCol',
  align: 'alignCols',
};

export class Grid extends MyNode {
  /** 0 for rows; else columns. */
  mainAlign = 0;
  needRefresh = false;
  private readonly items: SceneNode[] = [];
  private readonly configs: ComConfig<number>[] = [];

  /** The margins of items, by their names. */
  readonly offsetLeft = this.config(3);
  readonly offsetRight = this.config(3);
  readonly offsetTop = this.config(3);
  readonly offsetBottom = this.config(3);
  /** The room at the ends of lines and between them, by the line's number; -1 for that after the last line. */
  readonly offsetLeftRow = this.config(0);
  readonly offsetRightRow = this.config(0);
  readonly offsetTopCol = this.config(0);
  readonly offsetBottomCol = this.config(0);
  /** `E_GridAlignX` and `E_GridAlignY`, by the line's number. */
  readonly alignRows = this.config(E_GridAlignX.Auto);
  readonly alignCols = this.config(E_GridAlignY.Auto);
  /** 1 for a line in reversed order. */
  readonly directions = this.config(0);
  /** Most items of a line and its greatest length; 0 for no limit. */
  readonly maxNums = this.config(0);
  readonly maxSizes = this.config(0);

  setWidth(width: number): this {
    return this.setSize('width', width);
  }

  setHeight(height: number): this {
    return this.setSize('height', height);
  }

  addItem(node: SceneNode | null | undefined, index = this.items.length, refreshNow = false): this {
    if (!node) return this;
    this.addChildAtOrder(node, 1);
    this.items.splice(index, 0, node);
    node.on('resize', this.setNeedRefresh, this);
    return this.change(refreshNow);
  }

  /** The index that the node had, or -1. */
  removeItem(node: SceneNode, destroy = true, refreshNow = false): number {
    const index = this.items.indexOf(node);
    this.removeItemByIndex(index, destroy, refreshNow);
    return index;
  }

  removeItemByIndex(index: number, destroy = true, refreshNow = false): SceneNode | null {
    const node = this.items[index];
    if (!node) return null;
    this.items.splice(index, 1);
    node.off('resize', this.setNeedRefresh, this);
    node.removeFromParent();
    this.change(refreshNow);
    if (destroy) node.destroy();
    return node;
  }

  clearAllItem(destroy = true): this {
    while (this.items.length) this.removeItemByIndex(this.items.length - 1, destroy);
    return this;
  }

  getItemCount(): number {
    return this.items.length;
  }

  getItemByIndex(index: number): SceneNode | null {
    return this.items[index] ?? null;
  }

  /** The live list. */
  getItems(): readonly SceneNode[] {
    return this.items;
  }

  /** Lays the items out at the end of the frame. */
  setNeedRefresh(): this {
    this.needRefresh = true;
    ITimer.callLater(this, this.refresh);
    return this;
  }

  /** Lays the items out now, if anything has changed. */
  refresh(force = false): this {
    if (this.needRefresh || force) this.updateItemsPosition();
    return this;
  }

  override destroy(): boolean {
    for (const config of this.configs) config.destroy();
    return super.destroy();
  }

  private config(value: number): ComConfig<number> {
    const config = new ComConfig(value);
    config.setValueUpdateCallback(() => this.setNeedRefresh());
    this.configs.push(config);
    return config;
  }

  private setSize(side: 'width' | 'height', size: number): this {
    if (size === this[side]) return this;
    this[side] = size;
    return this.setNeedRefresh();
  }

  private change(refreshNow: boolean): this {
    this.setNeedRefresh();
    return refreshNow ? this.refresh() : this;
  }

  // ---- the layout: all places are counted from the upper left corner, downwards ----

  /** Lays the items out now, whether anything has changed or not. Without any size this waits until there is one. */
  updateItemsPosition(): void {
    this.needRefresh = !(this.width || this.height);
    if (this.needRefresh) return;
    if (this.mainAlign === 0) this.updatePositionVertical();
    else this.updatePositionHorizontal();
    ApiUtils.transformCoordinate(this.items, this.width, this.height);
  }

  /** Rows; the height follows. */
  protected updatePositionVertical(): void {
    this.placeLines(ACROSS, DOWN);
  }

  /** Columns; the width follows. */
  protected updatePositionHorizontal(): void {
    this.placeLines(DOWN, ACROSS);
  }

  private placeLines(along: Axis, across: Axis): void {
    const { items } = this;
    let at = 0;
    for (let first = 0, line = 0; first < items.length; line++) {
      const nodes = items.slice(first, this.findEnd(first, line, along));
      first += nodes.length;
      if (this.directions.getV(line) === 1) nodes.reverse();
      this.placeAlong(nodes, line, along);
      at = this.placeAcross(nodes, line, across, at);
    }
    this[across.size] = at + this[across.end].getV(-1);
  }

  private room(line: number, { size, start, end }: Axis): number {
    return this[size] - this[start].getV(line) - this[end].getV(line);
  }

  /** Of the lines that may be limited. */
  private lineLength(line: number, axis: Axis): number {
    return Math.min(this.room(line, axis), this.maxSizes.getV(line) || Infinity);
  }

  private outerSize(node: SceneNode, { size, before, after }: Axis): number {
    return this[before].getV(node.name) + node[size] + this[after].getV(node.name);
  }

  /** The index after the last item of the line, which has one at least. */
  private findEnd(first: number, line: number, axis: Axis): number {
    const { items } = this;
    const last = Math.min(first + (this.maxNums.getV(line) || Infinity), items.length);
    let left = this.lineLength(line, axis) - this.outerSize(items[first], axis);
    let end = first + 1;
    while (end < last && this.outerSize(items[end], axis) <= left) left -= this.outerSize(items[end++], axis);
    return end;
  }

  private placeAlong(nodes: readonly SceneNode[], line: number, axis: Axis): void {
    const used = nodes.reduce((sum, node) => sum + this.outerSize(node, axis), 0);
    const room = this.room(line, axis);
    const length = this.lineLength(line, axis);
    const align = this[axis.align].getV(line);
    const gap = align === E_GridAlignX.Auto ? (length - used) / nodes.length : 0;
    let at = this[axis.start].getV(line) + gap / 2;
    if (align === E_GridAlignX.Right) at += room - used;
    else if (align === E_GridAlignX.Middle) at += (room - used) / 2;
    else if (align === E_GridAlignX.Auto) at += (room - length) / 2;
    for (const node of nodes) {
      node[axis.at] = at + this[axis.before].getV(node.name) + node[axis.size] / 2;
      at += this.outerSize(node, axis) + gap;
    }
  }

  /** Gives the end of the line. */
  private placeAcross(nodes: readonly SceneNode[], line: number, axis: Axis, end: number): number {
    const breadth = Math.max(...nodes.map((node) => this.outerSize(node, axis)));
    const start = end + this[axis.start].getV(line);
    const align = this[axis.align].getV(line);
    for (const node of nodes) {
      const half = node[axis.size] / 2;
      let at = breadth / 2;
      if (align === E_GridAlignY.Top) at = this[axis.before].getV(node.name) + half;
      else if (align === E_GridAlignY.Bottom) at = breadth - this[axis.after].getV(node.name) - half;
      node[axis.at] = start + at;
    }
    return start + breadth + this[axis.end].getV(line);
  }
}
