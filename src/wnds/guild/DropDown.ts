// A list that folds out below its opener. A touch beside both folds it in again.
import { ISync } from '../../api/event/ISync';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { animate, type NodeTouch, type SceneNode, stopMotions } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';
import { rows } from '../kit/rows';

export class DropDown<T> {
  private isOpen = false;

  /** The list holds "scroll_view_root" and the template; the opener's "arrow" shows which way it goes. */
  constructor(
    private readonly opener: SceneNode,
    private readonly list: SceneNode,
    template: string,
    items: readonly T[],
    draw: (cell: SceneNode, item: T) => unknown,
    choose: (item: T) => unknown,
    pressed?: () => unknown,
  ) {
    list.scaleY = 0;
    list.active = false;
    const drawCell = (cell: SceneNode, item: T): void => {
      draw(cell, item);
      Button.setDefaultListener(cell, () => {
        choose(item);
        this.fold(false);
      });
    };
    rows(list, 'scroll_view_root', template, () => items, drawCell, { cellDy: 6, paddingTop: 6, paddingLeft: 10 });
    Button.addDefaultListener(opener, () => {
      pressed?.();
      this.fold(!this.isOpen);
    });
    // Also a touch that a button takes, such as the opener of another list.
    ISync.on(E_SyncEvent.TouchEvent, opener, (event) => {
      const touch = event as NodeTouch;
      if (touch.type === 'touch-start' && !list.holds(touch) && !opener.holds(touch)) this.fold(false);
    });
  }

  private fold(isOpen: boolean): void {
    if (isOpen === this.isOpen) return;
    this.isOpen = isOpen;
    const { list } = this;
    stopMotions(list);
    list.active = true;
    const arrow = NodeUtils.need(this.opener, 'arrow');
    animate(list, [
      { to: { scaleY: isOpen ? 1 : 0 }, in: 0.1 },
      () => {
        arrow.scaleY = isOpen ? -1 : 1;
        list.active = isOpen;
      },
    ]);
  }
}
