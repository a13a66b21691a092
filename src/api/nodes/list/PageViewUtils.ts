// What screens do with page views: fill them with pages, and turn these by buttons.
import { PageView, type SceneNode } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { Button } from '../button/Button';
import type { CellList, DrawCell, KeyOf } from './CellList';
import { ScrollViewUtils } from './ScrollViewUtils';

export class PageViewUtils {
  /** One cell to a page; see the lists of scroll views. */
  static createCells(root: SceneNode, template: SceneNode, keyOf: KeyOf, draw: DrawCell, options: { cellDx?: number } = {}): CellList {
    return ScrollViewUtils.createCells(root, template, keyOf, draw, false, { ...options, rowColSize: 1 });
  }

  /**
   * Makes two nodes the buttons to the previous and the next page. With `fade` they fade out towards the first and the last page
   * and are gone within `fadeDistance` units of it; 0 or less for the part of a page that turns it.
   */
  static setCtrl(root: SceneNode, previous: SceneNode | null, next: SceneNode | null, seconds = 1, fadeDistance = -1, fade = true): void {
    const view = ScrollViewUtils.find(root);
    if (!(view instanceof PageView)) return;
    if (previous) Button.addDefaultListener(previous, () => view.scrollToPage(view.page - 1, seconds));
    if (next) Button.addDefaultListener(next, () => view.scrollToPage(view.page + 1, seconds));
    if (fade) ITimer.frameLoop(1, view.node, fadeButtons, [view, previous, next, fadeDistance]);
  }
}

function fadeButtons(view: PageView, previous: SceneNode | null, next: SceneNode | null, fadeDistance: number): void {
  if (!view.isShown) return;
  const axis = view.vertical ? 'y' : 'x';
  const size = view.vertical ? view.pageHeight : view.pageWidth;
  const hidden = fadeDistance > 0 ? fadeDistance : size * view.turnAt;
  const at = view.scrolled[axis];
  fadeButton(previous, at - hidden, size - hidden);
  fadeButton(next, view.maxScroll[axis] - at - hidden, size - hidden);
}

/** `way`: how far the view is beyond the point at which the button begins to show, `whole`: at which it shows fully. */
function fadeButton(button: SceneNode | null, way: number, whole: number): void {
  if (!button) return;
  button.active = way > 0;
  button.opacity = way < whole ? (255 * way) / whole : 255;
}
