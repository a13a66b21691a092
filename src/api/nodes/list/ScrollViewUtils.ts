// What screens do with scroll views: fill them with cells, and bring an item into view.
import { Layout, type SceneNode, ScrollView, Vector2 } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { NodeUtils } from '../utils/NodeUtils';
import type { Wnd } from '../wnd/Wnd';
import { CellList, type CellOptions, type DrawCell, type KeyOf } from './CellList';
import { type DrawItem, ItemCells, type ItemOptions } from './ItemCells';
import { ItemList } from './ItemList';

/** How far a tap may slip, in units. */
const SLIP = 7;
const lists = new WeakMap<ScrollView, CellList>();
const near = new Vector2();
const far = new Vector2();

export class ScrollViewUtils {
  /** The node's own view, or the first one below it. */
  static find(root: SceneNode | ScrollView): ScrollView | null {
    return root instanceof ScrollView ? root : (root.get(ScrollView) ?? NodeUtils.getComponentBFS(root, ScrollView)[0] ?? null);
  }

  /**
   * The usual list: a copy of the template for each item, filled when it comes into view. The template is hidden. Called again
   * for the same view, it begins a new list with the old cells.
   */
  static showItems<T>(root: SceneNode, template: SceneNode, items: readonly T[], draw: DrawItem<T>, options?: ItemOptions): ItemCells<T> {
    return new ItemCells(root, template, draw, options).show(items);
  }

  /** A list whose items are told apart by a type and a key. It stays empty until `resetCapacity` sets their number. */
  static createCells(
    root: SceneNode,
    template: SceneNode,
    keyOf: KeyOf,
    draw: DrawCell,
    vertical = true,
    options: CellOptions = {},
  ): CellList {
    const view = ScrollViewUtils.find(root) ?? root.add(ScrollView);
    let list = lists.get(view);
    if (!list?.suits(template, vertical, options)) {
      list?.destroyCtrl();
      list = new CellList(view, template, vertical);
      lists.set(view, list);
    }
    return list.open(keyOf, draw, options);
  }

  /** A list of items of different sizes; see there. */
  static createItems(
    root: SceneNode,
    lengthOf: (index: number) => number,
    draw: (index: number, slot: SceneNode) => unknown,
    vertical = true,
    options: CellOptions = {},
  ): ItemList {
    return new ItemList(ScrollViewUtils.find(root) ?? root.add(ScrollView), lengthOf, draw, vertical, options);
  }

  /**
   * Scrolls until the item with this number can be seen whole, or stands in the middle; one that can be seen stays. Without a
   * list of cells it is a child of the content, or of a container in it. The speed is in units per second; a negative one gives
   * the milliseconds that it takes.
   */
  static scrollItemInVisible(
    root: SceneNode | ScrollView,
    index: number,
    speed = 600,
    maxMs = 1000,
    centre = false,
    container?: SceneNode | null,
  ): void {
    const scroll = ScrollViewUtils.find(root);
    const cells = scroll && !container && lists.get(scroll);
    if (cells) {
      cells.bounds(index, near, far);
      bring(scroll, near, far, speed, maxMs, centre);
      return;
    }
    const items = (container ?? scroll?.content)?.children.filter((child) => child.isValid) ?? [];
    const item = items[Math.min(Math.max(index, 0), items.length - 1)];
    if (item) ScrollViewUtils.scrollChildInVisible(root, item, speed, maxMs, centre);
  }

  /** The same for any node in the content. */
  static scrollChildInVisible(root: SceneNode | ScrollView, child: SceneNode, speed = 600, maxMs = 1000, centre = false): void {
    const scroll = ScrollViewUtils.find(root);
    const { content } = scroll ?? {};
    if (!scroll || !content || !child.isValid) return;
    NodeUtils.updateLayout(content);
    edge(content, child, 0, near);
    edge(content, child, 1, far);
    near.x -= content.get(Layout)?.padLeft ?? 0;
    far.x += content.get(Layout)?.padRight ?? 0;
    bring(scroll, near, far, speed, maxMs, centre);
  }

  /** From now on the content's children are hidden while they are out of view, or `show` is told in every frame. */
  static updateVisible(root: SceneNode | ScrollView, show: ShowChild = setOpacity, margin = 16): void {
    const scroll = ScrollViewUtils.find(root);
    if (!scroll) return;
    ITimer.clear(scroll.node, showVisible);
    ITimer.frameLoop(1, scroll.node, showVisible, [scroll, show, margin]);
    showVisible(scroll, show, margin);
  }

  /** A tap between the items closes the window. */
  static touchOutsideCloseWnd(root: SceneNode | ScrollView, wnd: Wnd, close: () => unknown = () => wnd.close()): void {
    const node = ScrollViewUtils.find(root)?.node;
    node?.on('touch-end', ({ isClick, target, x, y, startX, startY }) => {
      if (!wnd.isUnseen && isClick && target === node && Math.hypot(x - startX, y - startY) <= SLIP) close();
    });
  }
}

type ShowChild = (isSeen: boolean, index: number, child: SceneNode) => unknown;

const setOpacity: ShowChild = (isSeen, _index, child) => {
  child.opacity = isSeen ? 255 : 0;
};

function showVisible({ content, view, vertical, scrolled, maxScroll }: ScrollView, show: ShowChild, margin: number): void {
  const axis = vertical ? 'y' : 'x';
  if (!content || !view || maxScroll[axis] === 0) return;
  const start = scrolled[axis] - margin;
  const end = scrolled[axis] + (vertical ? view.height : view.width) + margin;
  for (let i = 0; i < content.children.length; i++) {
    const child = content.children[i];
    show(edge(content, child, 1, far)[axis] >= start && edge(content, child, 0, near)[axis] <= end, i, child);
  }
}

/** Where a node begins (0) or ends (1), from the left and upper end of the content. */
function edge(content: SceneNode, node: SceneNode, side: 0 | 1, out: Vector2): Vector2 {
  const { width, height, anchorX, anchorY } = node;
  out.set((side - anchorX) * width, (1 - side - anchorY) * height);
  const { x, y } = NodeUtils.coverNodePos(node, content, out, out);
  return out.set(x + content.anchorX * content.width, (1 - content.anchorY) * content.height - y);
}

/** Scrolls until the box between two corners of the content can be seen. */
function bring(scroll: ScrollView, start: Vector2, end: Vector2, speed: number, maxMs: number, centre: boolean): void {
  const { scrolled, maxScroll, horizontal, vertical, view } = scroll;
  const { x, y } = scrolled;
  const toX = horizontal && view ? approach(x, start.x, end.x - view.width, maxScroll.x, centre) : x;
  const toY = vertical && view ? approach(y, start.y, end.y - view.height, maxScroll.y, centre) : y;
  const distance = Math.max(Math.abs(toX - x), Math.abs(toY - y));
  if (distance < 0.001) return;
  const ms = speed > 0 ? Math.min((distance / speed) * 1000, maxMs > 0 ? maxMs : Infinity) : -speed;
  scroll.scrollTo(toX, toY, ms / 1000);
}

/** Where to scroll from `at`, when the item's near edge meets the view's at `start` and its far edge at `end`. */
function approach(at: number, start: number, end: number, max: number, centre: boolean): number {
  if (end <= at && at <= start) return at;
  const nearer = Math.abs(start - at) < Math.abs(end - at) ? start : end;
  return Math.min(Math.max(centre ? (start + end) / 2 : nearer, 0), max);
}
