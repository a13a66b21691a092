// The cells of an array: one for each item.
import type { SceneNode } from '../../../engine';
import type { CellList, CellOptions, KeyOf } from './CellList';
import { ScrollViewUtils } from './ScrollViewUtils';

/** Fills a cell, which may show another item so far. With `dynamicReplace` false, `isNew` tells the first time. */
export type DrawItem<T> = (cell: SceneNode, item: T, index: number, isNew: boolean) => unknown;

export interface ItemOptions extends CellOptions {
  /** False for a list that runs to the right. */
  vertical?: boolean;
}

const byIndex: KeyOf = (index, out) => {
  out[0] = 1;
  out[1] = index;
};

export class ItemCells<T> {
  readonly cells: CellList;
  private items: readonly T[] = [];

  constructor(root: SceneNode, template: SceneNode, draw: DrawItem<T>, { vertical, ...options }: ItemOptions = {}) {
    const drawCell = (_type: number, _key: number, cell: SceneNode, index: number, isNew: boolean): unknown =>
      draw(cell, this.items[index], index, isNew);
    const evenMargins = options.paddingLeft === undefined;
    this.cells = ScrollViewUtils.createCells(root, template, byIndex, drawCell, vertical, { evenMargins, ...options });
  }

  /** Shows these items, or what the same ones have become. */
  show(items: readonly T[] = this.items): this {
    this.items = items;
    this.cells.updateAll(items.length);
    return this;
  }
}
