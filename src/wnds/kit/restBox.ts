import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import type { SeenMark } from '../utils/seenMarks';
import { tickBox } from './tickBox';

/**
 * "Not again today": a box with its "check", which silences something until midnight. Where that is a question, it counts only with
 * the button that says yes: what comes next would else be a yes that nobody has given, however the player got out of it.
 */
export function restBox(box: SceneNode, mark: SeenMark, yes?: SceneNode): void {
  const tick = NodeUtils.need(box, 'check');
  tick.active = mark.isResting;
  const keep = (): void => {
    if (tick.active) mark.restToday();
    else mark.text = '';
  };
  tickBox(box, tick, () => yes || keep());
  if (yes) Button.addDefaultListener(yes, keep);
}
