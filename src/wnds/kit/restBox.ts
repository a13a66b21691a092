import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import type { SeenMark } from '../utils/seenMarks';

/** "Not again today": a box with its "check", which silences something until midnight. */
export function restBox(box: SceneNode, mark: SeenMark): void {
  const tick = NodeUtils.need(box, 'check');
  tick.active = mark.isResting;
  Button.addDefaultListener(box, () => {
    tick.active = !tick.active;
    if (tick.active) mark.restToday();
    else mark.text = '';
  });
}
