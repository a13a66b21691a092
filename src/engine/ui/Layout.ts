import { frameSteps } from '../core/frame';
import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { sortMarked } from '../core/tree';
import { ArrangeOrder, Arranger } from './Arranger';
import { watched } from './watched';

const order = new ArrangeOrder(true);

/**
 * Places the active children of its node in a row, a column or a grid. With `resize` 'container' the node grows along the
 * direction in which children are added; with 'children' they share the room that the node has.
 */
export class Layout extends Arranger {
  static override settings: Readonly<Record<string, SettingKind>> = {
    direction: ['row', 'column', 'grid'],
    fillFirst: ['row', 'column'],
    perLine: 'number',
    resize: ['none', 'container', 'children'],
    padTop: 'number',
    padBottom: 'number',
    padLeft: 'number',
    padRight: 'number',
    gapX: 'number',
    gapY: 'number',
  };

  declare direction: 'row' | 'column' | 'grid';
  /** Grids only: whether a line is a row (lines advance downwards) or a column (lines advance to the right). */
  declare fillFirst: 'row' | 'column';
  /** Grids only: cells in a line, 0 for as many as fit. */
  declare perLine: number;
  declare resize: 'none' | 'container' | 'children';
  declare padTop: number;
  declare padBottom: number;
  declare padLeft: number;
  declare padRight: number;
  declare gapX: number;
  declare gapY: number;

  protected override readonly order = order;

  override onBoxChange(): void {
    this.change();
  }

  override onChildrenChange(): void {
    this.change();
  }

  /** Texts and layouts that wait come first, so that all children have their sizes. */
  override apply(): void {
    frameSteps.text(0);
    order.run();
    super.apply();
  }

  protected override arrange(): void {
    sortMarked();
    const items = this.node.children.filter((child) => child.isValid && child.active);
    if (this.direction === 'grid') this.arrangeGrid(items);
    else this.arrangeLine(items, this.direction === 'row' ? ACROSS : DOWN);
  }

  private arrangeLine(items: readonly SceneNode[], axis: Axis): void {
    const room = this.room(axis);
    const gap = this[axis.gap];
    if (this.resize === 'children') for (const item of items) axis.resize(item, share(room, items.length, gap));
    const length = items.reduce((sum, item) => sum + axis.size(item), gap * Math.max(0, items.length - 1));
    if (this.resize === 'container') this.node[axis.side] = this[axis.before] + length + this[axis.after];
    let at = this[axis.before];
    for (const item of items) {
      axis.place(this.node, item, at);
      at += axis.size(item) + gap;
    }
  }

  private arrangeGrid(items: readonly SceneNode[]): void {
    const [along, across] = this.fillFirst === 'row' ? [ACROSS, DOWN] : [DOWN, ACROSS];
    const perLine = this.perLine || Infinity;
    if (this.resize === 'children' && this.perLine) {
      const lines = Math.ceil(items.length / perLine);
      for (const item of items) {
        along.resize(item, share(this.room(along), perLine, this[along.gap]));
        across.resize(item, share(this.room(across), lines, this[across.gap]));
      }
    }
    const lines = this.breakGrid(items, along, perLine);
    const breadths = lines.map((line) => Math.max(...line.map(across.size)));
    const breadth = breadths.reduce((sum, b) => sum + b, this[across.gap] * Math.max(0, lines.length - 1));
    if (this.resize === 'container') this.node[across.side] = this[across.before] + breadth + this[across.after];
    let top = this[across.before];
    for (const [i, line] of lines.entries()) {
      let at = this[along.before];
      for (const item of line) {
        along.place(this.node, item, at);
        across.place(this.node, item, top);
        at += along.size(item) + this[along.gap];
      }
      top += breadths[i] + this[across.gap];
    }
  }

  private breakGrid(items: readonly SceneNode[], along: Axis, perLine: number): SceneNode[][] {
    const lines: SceneNode[][] = [];
    const room = this.room(along);
    let left = 0;
    for (const item of items) {
      const line = lines[lines.length - 1];
      const size = along.size(item);
      // With a given number of cells the line may run over the edge, as the author wants it.
      if (!line || line.length >= perLine || (perLine === Infinity && size > left + 0.01)) {
        lines.push([item]);
        left = room;
      } else line.push(item);
      left -= size + this[along.gap];
    }
    return lines;
  }

  private room(axis: Axis): number {
    return this.node[axis.side] - this[axis.before] - this[axis.after];
  }
}

watched(
  Layout,
  {
    direction: 'row',
    fillFirst: 'row',
    perLine: 0,
    resize: 'none',
    padTop: 0,
    padBottom: 0,
    padLeft: 0,
    padRight: 0,
    gapX: 0,
    gapY: 0,
  },
  (layout) => layout.change(),
);
registerComponent('Layout', Layout, {
  presets: { row: { direction: 'row' }, column: { direction: 'column' }, grid: { direction: 'grid' } },
});
frameSteps.layout = () => order.run();

const share = (room: number, count: number, gap: number): number => Math.max(0, (room - gap * (count - 1)) / count);

/** Both directions run the same rules: left to right over widths, top to bottom over heights. */
interface Axis {
  side: 'width' | 'height';
  before: 'padLeft' | 'padTop';
  after: 'padRight' | 'padBottom';
  gap: 'gapX' | 'gapY';
  /** As the parent sees it, scale included. */
  size(item: SceneNode): number;
  resize(item: SceneNode, size: number): void;
  /** Puts the near edge of the item's box so far from the near edge of the parent's. */
  place(parent: SceneNode, item: SceneNode, at: number): void;
}

const ACROSS: Axis = {
  side: 'width',
  before: 'padLeft',
  after: 'padRight',
  gap: 'gapX',
  size: (item) => item.width * Math.abs(item.scaleX),
  resize(item, size) {
    if (item.scaleX) item.width = size / Math.abs(item.scaleX);
  },
  place(parent, item, at) {
    const anchor = item.scaleX < 0 ? 1 - item.anchorX : item.anchorX;
    item.x = at + anchor * ACROSS.size(item) - parent.anchorX * parent.width;
  },
};

const DOWN: Axis = {
  side: 'height',
  before: 'padTop',
  after: 'padBottom',
  gap: 'gapY',
  size: (item) => item.height * Math.abs(item.scaleY),
  resize(item, size) {
    if (item.scaleY) item.height = size / Math.abs(item.scaleY);
  },
  place(parent, item, at) {
    const anchor = item.scaleY < 0 ? 1 - item.anchorY : item.anchorY;
    item.y = (1 - parent.anchorY) * parent.height - at - (1 - anchor) * DOWN.size(item);
  },
};
