import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDMiniWorldEvent } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { MiniWorldEvent } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { WndMonopolyBuffShow } from '../ui/WndMonopolyBuffShow';

/** Shows a timed event in the HUD until it is over; null when that is so already. */
export function addBuff(hud: SceneNode, event: MiniWorldEvent): SceneNode | null {
  if (event.endTime <= ITimer.getClientTime()) return null;
  const column = NodeUtils.need(hud, 'right_top_layer');
  const buff = NodeUtils.instantiate(NodeUtils.need(hud, 'buff'));
  column.addChild(buff);
  const { eventType = 0 } = CDMiniWorldEvent.getData(event.id) ?? {};
  fill(buff, { '': [true, () => WndMonopolyBuffShow.open(event)], icon: GameIconUtils.getMonopolyBuffIcon(eventType) });
  countDown(NodeUtils.need(buff, 'count_down'), event.endTime, {
    text: (left) => TimerUtils.getTimeDesc(left, 1),
    done: () => buff.destroy(),
  });
  NodeUtils.updateLayout(column);
  return buff;
}

/** Those of the halls show on the street, too. */
export function addBuffs(hud: SceneNode): void {
  for (const event of MyServer.sdPlayer.miniWorldMgr.normalWorld.getLimitEventValues()) addBuff(hud, event);
}
