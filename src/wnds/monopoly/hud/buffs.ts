import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDMiniWorldEvent } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { MiniWorldEvent } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { WndMonopolyBuffShow } from '../ui/WndMonopolyBuffShow';

/** A record gives way to a new one when its event comes again. */
const eventOf = (id: number): MiniWorldEvent | null => MyServer.sdPlayer.miniWorldMgr.normalWorld.getLimitEvent(id);

export function explainBuff(id: number): void {
  const event = eventOf(id);
  if (event) WndMonopolyBuffShow.open(event);
}

/** Shows a timed event in the HUD until it is over, which a task may be early; null when that is so already. */
export function addBuff(hud: SceneNode, id: number): SceneNode | null {
  const timeLeft = (): number => (eventOf(id)?.endTime ?? 0) - ITimer.getServerTime();
  if (timeLeft() <= 0) return null;
  const column = NodeUtils.need(hud, 'right_top_layer');
  const buff = NodeUtils.instantiate(NodeUtils.need(hud, 'buff'));
  buff.name = `buff_${id}`;
  column.child(buff.name)?.destroy();
  column.addChild(buff);
  const { eventType = 0 } = CDMiniWorldEvent.getData(id) ?? {};
  fill(buff, { '': [true, () => explainBuff(id)], icon: GameIconUtils.getMonopolyBuffIcon(eventType) });
  const tick = (): void => {
    if (timeLeft() < 0) buff.destroy();
    else fill(buff, { count_down: TimerUtils.getTimeDesc(timeLeft(), 1) });
  };
  ITimer.loop(E_Timer.Second, buff, tick);
  tick();
  NodeUtils.updateLayout(column);
  return buff;
}

/** Those of the halls show on the street, too. */
export function initRightTopLayer(hud: SceneNode): void {
  for (const { id } of MyServer.sdPlayer.miniWorldMgr.normalWorld.getLimitEventValues()) addBuff(hud, id);
}
