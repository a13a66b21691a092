// Panels that end where their rows end.
import { MathUtils } from '../../api/math/MathUtils';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { Align, type SceneNode, Vector2 } from '../../engine';

const LEAST_HEIGHT = 300;
/** A list without rows is no higher than its margins. */
const NO_ROWS = 40;
/** Such a list leaves room for an emblem and a line of text. */
const EMPTY_HEIGHT = 260;
/** A sheet behind a list is hardly lower than it. */
const MARGINS = 40;
const EMBLEM = 'images/common/embellish/emblem';
/** The emblem stands above the middle, which leaves room for a line of text. */
const EMBLEM_Y = 14;

interface Fit {
  /** The lower margin that the layout gives the panel. */
  readonly bottom: number;
  /** What moved or lost height with the rows that are missing, and how much. */
  readonly moved: Map<SceneNode, { dy: number; less: number }>;
  emblem: SceneNode | null;
  /** What the panel was made to fit last. */
  fitted: string;
}
const fits = new WeakMap<SceneNode, Fit>();

/**
 * Keeps the panel as high as the rows of the list need, but no higher than its layout has it. A panel that is aligned at the top and the
 * bottom keeps its upper edge, and so does one with tabs, which stay under the finger; any other keeps its middle.
 * The list is a scroll view, in the panel or over it, or a column below whose end `below` units stay free. What stands above or below it
 * in the panel keeps its distance, and what lies behind it ends with it. Lists on several pages may share a panel: the one that shows
 * counts.
 */
export function fitPanel(panel: SceneNode, list: SceneNode, below: number | (() => number) = 0): void {
  const align = panel.get(Align);
  const isPage = !!align && isStretched(align);
  const fit = fits.get(panel) ?? { bottom: align?.bottom ?? 0, moved: new Map(), emblem: null, fitted: '' };
  fits.set(panel, fit);
  const update = (): void => {
    if (!list.activeInHierarchy) return;
    const scroll = ScrollViewUtils.find(list);
    const rows = scroll?.content ?? list;
    const free = typeof below === 'number' ? below : below();
    const state = [list.parent?.name, list.name, rows.height, panel.parent?.height, free].join();
    if (state === fit.fitted) return;
    fit.fitted = state;
    const cut = (spare: number): void => {
      for (const [node, { dy, less }] of fit.moved) change(node, -dy, -less);
      fit.moved.clear();
      if (isPage) align.bottom = fit.bottom + spare;
      else move(fit, panel, hasTabs(panel) ? (1 - panel.anchorY) * spare : 0, spare);
      if (scroll) gather(fit, panel, scroll.node, spare);
      NodeUtils.updateAlignment2(panel);
      NodeUtils.updateAlignment2(scroll?.view ?? list);
    };
    cut(0);
    const isEmpty = !!scroll && rows.height < NO_ROWS;
    const spare = scroll?.view ? scroll.view.height - (isEmpty ? EMPTY_HEIGHT : rows.height) : endOf(list, panel) - free;
    cut(MathUtils.clamp(spare, 0, Math.max(0, panel.height - LEAST_HEIGHT)));
    showEmblem(panel, fit, isEmpty ? scroll.node : null);
  };
  ITimer.frameLoop(1, list, update);
  update();
}

const isStretched = ({ top, bottom }: Align): boolean => top !== null && bottom !== null;
const isHeld = (align: Align | null): boolean => !!align && (align.top ?? align.bottom ?? align.centerY) !== null;

/** All that tabs stand in. */
const tabbed = new WeakSet<SceneNode>();

export function noteTab(tab: SceneNode): void {
  for (let node: SceneNode | null = tab; node; node = node.parent) tabbed.add(node);
}

/** Those of the camps and of the friends are no pages. */
const hasTabs = (panel: SceneNode): boolean =>
  tabbed.has(panel) || ['unclicked', 'select_all'].some((name) => NodeUtils.getChildByName(panel, name));

function change(node: SceneNode, dy: number, less: number): void {
  node.y += dy;
  node.height -= less;
}

function move({ moved }: Fit, node: SceneNode, dy: number, less = 0): void {
  moved.set(node, { dy, less });
  change(node, dy, less);
}

/** Closes the gap in a panel that has become lower. Alignments do the same for what they hold. */
function gather(fit: Fit, panel: SceneNode, list: SceneNode, spare: number): void {
  const way: SceneNode[] = [];
  for (let node: SceneNode | null = list; node && node !== panel; node = node.parent) way.unshift(node);
  if (!spare || way[0]?.parent !== panel) return;
  for (const inner of way) {
    const parent = inner.parent as SceneNode;
    const [low, high] = rangeOf(inner);
    for (const child of parent.children) {
      const align = child.get(Align);
      if (align && isStretched(align)) continue;
      const [from, to] = rangeOf(child);
      const middle = (from + to) / 2;
      const isBehind = child === inner || (to - from >= high - low - MARGINS && low < middle && middle < high);
      const less = isBehind ? spare : 0;
      // The panel's upper edge has come nearer to its anchor, and so has the lower one.
      const held = isBehind ? 1 - child.anchorY : middle > high ? 0 : middle < low ? 1 : 0.5;
      move(fit, child, isHeld(align) ? 0 : (held - (1 - parent.anchorY)) * spare, less);
    }
  }
}

const rangeOf = ({ y, height, anchorY, scaleY }: SceneNode): [low: number, high: number] => {
  const low = y - anchorY * height * scaleY;
  return [low, low + height * scaleY];
};

/** How far the end of a column lies above the panel's lower edge. */
function endOf(column: SceneNode, panel: SceneNode): number {
  const end = panel.toLocal(column.toWorld(new Vector2(0, -column.anchorY * column.height)));
  return end.y + panel.anchorY * panel.height;
}

function showEmblem(panel: SceneNode, fit: Fit, list: SceneNode | null): void {
  if (list && !fit.emblem) {
    fit.emblem = new MyImage(EMBLEM);
    panel.addChild(fit.emblem, -1);
  }
  if (!fit.emblem) return;
  fit.emblem.active = !!list;
  if (list) fit.emblem.y = panel.toLocal(list.toWorld(new Vector2(0, (0.5 - list.anchorY) * list.height))).y + EMBLEM_Y;
}
