// A strip of things to choose from, with arrows at its ends. What is chosen shows elsewhere on the screen.
import { Button } from '../../api/nodes/button/Button';
import { ItemCells } from '../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';

export interface StripOptions<T> {
  /** Fills a cell of the strip. */
  draw: (cell: SceneNode, item: T, isChosen: boolean) => unknown;
  /** Shows what was chosen, by the player or by `show`. */
  chosen: (item: T) => unknown;
  /** The arrows lead from one end to the other. */
  wraps?: boolean;
  template?: string;
  gap?: number;
  /** Room in the view above the items, for badges that stand out of them. */
  readonly above?: number;
}

export class Strip<T> {
  private items: readonly T[] = [];
  private current: T | null = null;
  private readonly cells: ItemCells<T>;

  /** The box holds "scroll_view_root", the template, "btn_left" and "btn_right". */
  constructor(
    private readonly box: SceneNode,
    private readonly options: StripOptions<T>,
  ) {
    const { draw, template = 'type_prefab', gap = 10, above = 0 } = options;
    const fillCell = (cell: SceneNode, item: T): void => {
      draw(cell, item, item === this.current);
      Button.setDefaultListener(cell, () => this.choose(item));
    };
    const view = NodeUtils.need(box, 'scroll_view_root');
    this.cells = new ItemCells(view, NodeUtils.need(box, template), fillCell, {
      vertical: false,
      cellDx: gap,
      paddingTop: above,
      autoInMiddle: true,
    });
    Button.addDefaultListener(NodeUtils.need(box, 'btn_left'), () => this.step(-1));
    Button.addDefaultListener(NodeUtils.need(box, 'btn_right'), () => this.step(1));
  }

  get item(): T | null {
    return this.current;
  }

  /** Offers these. Without a wish the choice stays, and the first item takes the place of one that is gone. */
  show(items: readonly T[], wish: T | null = this.current): void {
    this.items = items;
    const next = wish !== null && items.includes(wish) ? wish : (items[0] ?? null);
    const isNew = next !== this.current;
    this.current = next;
    this.cells.show(items);
    if (!isNew || next === null) return;
    ScrollViewUtils.scrollItemInVisible(NodeUtils.need(this.box, 'scroll_view_root'), items.indexOf(next));
    this.options.chosen(next);
  }

  choose(item: T): void {
    if (item === this.current || !this.items.includes(item)) return;
    this.show(this.items, item);
  }

  private step(by: 1 | -1): void {
    const { items, current } = this;
    const to = current === null ? 0 : items.indexOf(current) + by;
    const next = this.options.wraps ? items.at(to % items.length) : items[to];
    if (next !== undefined) this.choose(next);
  }
}
