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
const EMBLEM = 'images/common/embellish/emblem';
/** The emblem stands above the middle, which leaves room for a line of text. */
const EMBLEM_Y = 14;

interface Fit {
  /** The lower margin and the height that the layout gives the panel. */
  readonly bottom: number;
  readonly height: number;
  emblem: SceneNode | null;
  /** What the panel was made to fit last. */
  fitted: string;
}
const fits = new WeakMap<SceneNode, Fit>();

/**
 * Keeps the panel as high as the rows of the list need, but no higher than its layout has it. A panel that is aligned at the top and the
 * bottom keeps its upper edge, any other its middle.
 * The list is a scroll view, in the panel or over it, or a column below whose end `below` units stay free. What is aligned at the
 * panel's bottom moves up with its edge. Lists on several pages may share a panel: the one that shows counts.
 */
export function fitPanel(panel: SceneNode, list: SceneNode, below: number | (() => number) = 0): void {
  const align = panel.get(Align);
  const fit = fits.get(panel) ?? { bottom: align?.bottom ?? 0, height: panel.height, emblem: null, fitted: '' };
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
      if (align) align.bottom = fit.bottom + spare;
      else panel.height = fit.height - spare;
      NodeUtils.updateAlignment2(panel);
      NodeUtils.updateAlignment2(scroll?.view ?? list);
    };
    cut(0);
    const spare = scroll?.view ? scroll.view.height - rows.height : endOf(list, panel) - free;
    cut(MathUtils.clamp(spare, 0, Math.max(0, panel.height - LEAST_HEIGHT)));
    showEmblem(panel, fit, !!scroll && rows.height < NO_ROWS);
  };
  ITimer.frameLoop(1, list, update);
  update();
}

/** How far the end of a column lies above the panel's lower edge. */
function endOf(column: SceneNode, panel: SceneNode): number {
  const end = panel.toLocal(column.toWorld(new Vector2(0, -column.anchorY * column.height)));
  return end.y + panel.anchorY * panel.height;
}

function showEmblem(panel: SceneNode, fit: Fit, isEmpty: boolean): void {
  if (isEmpty && !fit.emblem) {
    fit.emblem = new MyImage(EMBLEM);
    fit.emblem.y = EMBLEM_Y;
    panel.addChild(fit.emblem, -1);
  }
  if (fit.emblem) fit.emblem.active = isEmpty;
}
