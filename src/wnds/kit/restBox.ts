import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import type { SeenMark } from '../utils/seenMarks';

/**
 * "Not again today": a box with its "check", which silences something until midnight. Where that is a question, the button that
 * says no takes the tick back: what comes next would be a yes that nobody has given.
 */
export function restBox(box: SceneNode, mark: SeenMark, no?: SceneNode): void {
  const tick = NodeUtils.need(box, 'check');
  tick.active = mark.isResting;
  Button.addDefaultListener(box, () => {
    tick.active = !tick.active;
    if (tick.active) mark.restToday();
    else mark.text = '';
  });
  if (no) Button.addDefaultListener(no, () => void (mark.text = ''));
}
