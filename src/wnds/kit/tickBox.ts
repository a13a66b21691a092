import { Button } from '../../api/nodes/button/Button';
import type { SceneNode } from '../../engine';
import { notTwice } from './unhurried';

/** A tap on the box sets its tick or takes it away; the second one of a hasty pair doesn't undo the first. */
export function tickBox(box: SceneNode, tick: SceneNode, changed: () => unknown): void {
  const isMeant = notTwice();
  Button.addDefaultListener(box, () => {
    if (!isMeant(tick)) return;
    tick.active = !tick.active;
    changed();
  });
}
