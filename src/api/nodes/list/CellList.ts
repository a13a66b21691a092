// A list of any length that needs a screenful of cells only: they move along to the items that come into view.
import { Align, furnish, Layout, PageView, report, SceneNode, type ScrollView, Vector2 } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';
import { LayeredBatchingRootRenderer } from '../batch/LayeredBatchingRootRenderer';
import { NodeUtils } from '../utils/NodeUtils';

/** The engine's batches seldom break within a list as it is. */
export const DEFAULT_USE_LAYER_BATCH = false;

export interface CellOptions {
  /** Space between neighbours, to the right and downwards. */
  cellDx?: number;
  cellDy?: number;
  paddingTop?: number;
  paddingDown?: number;
  paddingLeft?: number;
  paddingRight?: number;
  /** Cells in a row, or in a column of a horizontal list; as many as fit when left out. */
  rowColSize?: number;
  /** With false each item keeps a cell of its own, once it was shown. */
  dynamicReplace?: boolean;
  /** Puts what doesn't fill the width into its middle. */
  autoInMiddle?: boolean;
  /** What the columns of a vertical list leave of its width is shared between both sides. */
  evenMargins?: boolean;
  /** Opens with its end in view. */
  initScrollToRightOrBottom?: boolean;
  /** Draws like parts of all cells together: for cells with more pictures than a batch takes. */
  useLayerBatch?: boolean;
}

export const CELL_DEFAULTS: Required<CellOptions> = {
  cellDx: 0,
  cellDy: 0,
  paddingTop: 0,
  paddingDown: 0,
  paddingLeft: 0,
  paddingRight: 0,
  rowColSize: 0,
  dynamicReplace: true,
  autoInMiddle: false,
  evenMargins: false,
  initScrollToRightOrBottom: false,
  useLayerBatch: DEFAULT_USE_LAYER_BATCH,
};

/** Writes type and key of the item at an index, which no other item of the list has; -1 when there is none. */
export type KeyOf = (index: number, out: [type: number, key: number]) => unknown;
/** Fills a cell. `isNew`: it may have shown another item, or none so far. */
export type DrawCell = (type: number, key: number, cell: SceneNode, index: number, isNew: boolean) => unknown;

interface Cell {
  /** Holds the node and moves with it, so that screens may shift the node itself. */
  readonly slot: SceneNode;
  readonly node: SceneNode;
  type: number;
  key: number;
  /** Where it stands among the items around the view; -1 while it waits. */
  place: number;
  /** When it was filled last; 0 for never. */
  generation: number;
}

const corner = new Vector2();
const item: [type: number, key: number] = [-1, -1];

/** It lives as long as its scroll view. */
export class CellList {
  private readonly content: SceneNode;
  private readonly cells: Cell[] = [];
  private readonly isPaged: boolean;
  private keyOf: KeyOf = ApiUtils.emptyFunc;
  private draw: DrawCell = ApiUtils.emptyFunc;
  private options = CELL_DEFAULTS;
  /** -1 until it is set. */
  private capacity = -1;
  private isOpened = false;

  // Sizes, from the content's upper left corner.
  private width = 0;
  private height = 0;
  private left = 0;
  private perLine = 1;

  /** The items around the view: their first index, their types and keys. */
  private first = 0;
  private readonly types: number[] = [];
  private readonly keys: number[] = [];
  /** Counts how often all cells were to be filled again, and up to which time that is done. */
  private generation = 0;
  private filledGeneration = 0;
  private isFilling = false;

  constructor(
    readonly scrollView: ScrollView,
    private readonly template: SceneNode,
    private readonly vertical: boolean,
  ) {
    scrollView.vertical = vertical;
    scrollView.horizontal = !vertical;
    this.isPaged = scrollView instanceof PageView;
    this.content = scrollView.content ?? furnish(scrollView);
    this.content.get(Layout)?.destroy();
    template.active = false;
    ITimer.frameLoop(1, scrollView.node, this.step);
  }

  /** Whether the cells can go on as those of another list in the same view. */
  suits(template: SceneNode, vertical: boolean, options: CellOptions): boolean {
    return this.template === template && this.vertical === vertical && this.options.dynamicReplace && options.dynamicReplace !== false;
  }

  /** Begins anew, with the first item in view. */
  open(keyOf: KeyOf, draw: DrawCell, options: CellOptions): this {
    this.keyOf = keyOf;
    this.draw = draw;
    this.options = { ...CELL_DEFAULTS, ...options };
    const layers = this.content.get(LayeredBatchingRootRenderer);
    if (!this.options.useLayerBatch) layers?.destroy();
    else if (!layers) this.content.add(LayeredBatchingRootRenderer);
    this.capacity = -1;
    this.isOpened = false;
    this.generation++;
    return this;
  }

  /** Sets the number of items. */
  resetCapacity(count: number): this {
    if (count === this.capacity) return this;
    this.capacity = count;
    NodeUtils.updateAlignment2(this.view);
    this.arrange();
    if (!this.isOpened) {
      const start = this.options.initScrollToRightOrBottom ? Infinity : 0;
      this.scrollView.jumpTo(start, start);
    }
    this.isOpened = true;
    this.update();
    return this;
  }

  /** Fills all cells in view again, after setting the number of items if one is given. */
  updateAll(count = this.capacity): this {
    this.generation++;
    this.resetCapacity(count);
    this.update();
    return this;
  }

  /** The cell that shows the item now. */
  getCell(type: number, key: number): SceneNode | null {
    return this.cells.find((cell) => cell.place >= 0 && cell.type === type && cell.key === key)?.node ?? null;
  }

  /** How far it is scrolled, for a screen that wants to come back there. */
  getScrollOffset(): Vector2 {
    const { x, y } = this.scrollView.scrolled;
    return new Vector2(x, y);
  }

  /** The corners of the item's place, from the content's upper left one, with the room that the list keeps at its sides. */
  bounds(index: number, start: Vector2, end: Vector2): void {
    const { paddingLeft, paddingRight } = this.options;
    const { x, y } = this.locate(Math.max(0, Math.min(index, this.capacity - 1)), start);
    end.set(x + this.width + paddingRight, y + this.height);
    start.x -= paddingLeft;
  }

  /** Ends the list before its scroll view. */
  destroyCtrl(): void {
    ITimer.clear(this.scrollView.node, this.step);
    for (const { slot } of this.cells) slot.destroy();
  }

  private get view(): SceneNode {
    return this.content.parent ?? this.scrollView.node;
  }

  private readonly step = (): void => {
    if (this.scrollView.node.activeInHierarchy) this.update();
  };

  /** Follows the player's scrolling and all changes of sizes and keys. */
  private update(): void {
    if (this.isFilling || this.capacity < 0) return;
    this.arrange();
    const { generation } = this;
    const isStale = this.readItems() || this.filledGeneration !== generation;
    if (isStale) this.assignCells();
    this.placeSlots();
    if (!isStale) return;
    // What a cell asks of the list while it is filled is done in the next frame.
    this.isFilling = true;
    this.fillCells();
    this.isFilling = false;
    this.filledGeneration = generation;
  }

  /** Finds out how many cells a line takes, and gives the content the size of all lines. */
  private arrange(): void {
    const { vertical, view, template, content, capacity } = this;
    const { rowColSize, autoInMiddle, cellDx, cellDy, paddingLeft, paddingRight, paddingTop, paddingDown } = this.options;
    // A page has the view for itself.
    const width = Math.max(1, this.isPaged ? view.width : template.width * Math.abs(template.scaleX));
    const height = Math.max(1, this.isPaged ? view.height : template.height * Math.abs(template.scaleY));
    const roomX = view.width - paddingLeft - paddingRight;
    const roomY = view.height - paddingTop - paddingDown;
    const fitting = vertical ? (roomX + cellDx) / (width + cellDx) : (roomY + cellDy) / (height + cellDy);
    const perLine = rowColSize || Math.max(1, Math.floor(fitting + 0.001));
    const lines = Math.ceil(capacity / perLine);
    const free = roomX - extent(vertical ? Math.min(capacity, perLine) : lines, width, cellDx);
    const isCentred = autoInMiddle && (vertical ? lines <= 1 : free > 0);
    const spare = vertical && this.options.evenMargins ? Math.max(0, roomX - extent(perLine, width, cellDx)) : 0;
    this.width = width;
    this.height = height;
    this.perLine = perLine;
    this.left = paddingLeft + (isCentred ? free : spare) / 2;
    content.width = vertical ? view.width : view.width + Math.max(0, -free);
    content.height = vertical ? paddingTop + extent(lines, height, cellDy) + paddingDown : view.height;
  }

  /** Reads which items lie in view, on the line before and on the line after it. False when they are the same as before. */
  private readItems(): boolean {
    const { vertical, view, options, capacity, types, keys, perLine } = this;
    const { scrolled } = this.scrollView;
    const at = vertical ? scrolled.y - options.paddingTop : scrolled.x - this.left;
    const size = vertical ? this.height : this.width;
    const step = size + (vertical ? options.cellDy : options.cellDx);
    const line = Math.ceil((at - size / 2) / step) - 1;
    // A page view knows its pages by their nodes.
    const lines = this.isPaged ? capacity : Math.ceil((vertical ? view.height : view.width) / step) + 2;
    const first = this.isPaged ? 0 : Math.max(0, Math.min(line * perLine, capacity - 1));
    const count = Math.min(lines * perLine, capacity - first);
    let isMoved = first !== this.first || count !== types.length;
    this.first = first;
    types.length = keys.length = count;
    for (let i = 0; i < count; i++) {
      item[0] = item[1] = -1;
      this.keyOf(first + i, item);
      if (item[0] < 0 || item[1] < 0) item[0] = item[1] = -1;
      isMoved ||= types[i] !== item[0] || keys[i] !== item[1];
      types[i] = item[0];
      keys[i] = item[1];
    }
    return isMoved;
  }

  /** Finds a cell for each item in view. Those that show it already come first, so that none is taken from its item. */
  private assignCells(): void {
    const { cells, types, keys } = this;
    for (const cell of cells) cell.place = this.placeOf(cell.type, cell.key);
    for (const [place, type] of types.entries()) {
      const key = keys[place];
      if (type < 0 || cells.some((cell) => cell.place === place)) continue;
      if (this.placeOf(type, key) !== place) ApiUtils.logError(`scroll view item key repeat! key = ${type}._.${key}`);
      else assign(this.takeCell(), { type, key, place, generation: 0 });
    }
  }

  /** Of equal items the last one counts. */
  private placeOf(type: number, key: number): number {
    let place = this.types.length - 1;
    while (place >= 0 && (this.types[place] !== type || this.keys[place] !== key)) place--;
    return place;
  }

  private takeCell(): Cell {
    const idle = this.options.dynamicReplace && this.cells.find((cell) => cell.place < 0);
    if (idle) return idle;
    const node = NodeUtils.instantiate(this.template);
    const slot = new SceneNode('slot');
    // In the middle of the slot, whatever its anchor and its place in the layout.
    node.get(Align)?.destroy();
    node.x = (node.anchorX - 0.5) * node.width * node.scaleX;
    node.y = (node.anchorY - 0.5) * node.height * node.scaleY;
    slot.addChild(node);
    this.content.addChild(slot);
    NodeUtils.updateAlignment(node);
    const cell = { slot, node, type: -1, key: -1, place: -1, generation: 0 };
    this.cells.push(cell);
    return cell;
  }

  /** Where the item begins, from the content's upper left corner. */
  private locate(index: number, out: Vector2): Vector2 {
    const { cellDx, cellDy, paddingTop } = this.options;
    const line = Math.floor(index / this.perLine);
    const inLine = index % this.perLine;
    const column = this.vertical ? inLine : line;
    const row = this.vertical ? line : inLine;
    return out.set(this.left + column * (this.width + cellDx), paddingTop + row * (this.height + cellDy));
  }

  private placeSlots(): void {
    const { cells, first, width, height, content } = this;
    const left = width / 2 - content.anchorX * content.width;
    const top = (1 - content.anchorY) * content.height - height / 2;
    for (let i = 0; i < cells.length; i++) {
      const { slot, place } = cells[i];
      slot.active = place >= 0;
      if (!slot.active) continue;
      const { x, y } = this.locate(first + place, corner);
      slot.width = width;
      slot.height = height;
      slot.zIndex = first + place + 1;
      // Written only when it moves: all below it would be placed anew.
      if (slot.x !== left + x) slot.x = left + x;
      if (slot.y !== top - y) slot.y = top - y;
    }
  }

  private fillCells(): void {
    const { cells, types, first, generation, options } = this;
    for (const place of types.keys()) {
      const cell = cells.find((one) => one.place === place);
      if (!cell?.node.isValid || cell.generation === generation) continue;
      const isNew = options.dynamicReplace || cell.generation === 0;
      cell.generation = generation;
      cell.node.active = true;
      try {
        this.draw(cell.type, cell.key, cell.node, first + place, isNew);
      } catch (error) {
        report(error);
      }
    }
  }
}

const extent = (count: number, size: number, gap: number): number => (count ? count * (size + gap) - gap : 0);
