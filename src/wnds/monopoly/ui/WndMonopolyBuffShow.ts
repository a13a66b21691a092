// Explains a timed event.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDMiniWorldEvent } from '../../../data/excel';
import type { MiniWorldEvent } from '../../../data/struct';
import { E_MiniWorldEventType } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { closeInAutoMode } from './LandingWnd';

/**
 * Box heights for events whose explanation needs its own size; other types keep the prefab's
 * height.
 */
const HEIGHTS: Partial<Record<number, number>> = {
  [E_MiniWorldEventType.TimeLimitCellReward]: 225,
  [E_MiniWorldEventType.TimeLimitDoubleReward]: 244,
  [E_MiniWorldEventType.TimeLimitExtraRentPlayer]: 484,
};

/**
 * Built once from the event's config row and its end time; afterwards only the countdown changes.
 */
export class WndMonopolyBuffShow extends PrefabUIWnd {
  override init({ id, endTime }: MiniWorldEvent): void {
    // An event without a config row gets type 0 and an empty title instead of failing.
    const { eventType = 0, title = '' } = CDMiniWorldEvent.getData(id) ?? {};
    this.loadUIPrefab('ui/monopoly/monopoly_buff_show', (root) => {
      const box = this.need('main_box');
      closable(this);
      closeInAutoMode(this);
      box.height = HEIGHTS[eventType] ?? box.height;
      // Has to follow the new height, since nodes aligned to the box would keep their old places.
      NodeUtils.updateAlignment(root);
      fill(root, { title, title_spr: GameIconUtils.getMonopolyBuffIcon(eventType, 'buff'), [`${eventType}?`]: true });
      const text = (left: number): string => `剩余时间：${TimerUtils.getTimeDesc(left, 2)}`;
      // The same text function serves the running countdown and its end, where it shows the time
      // left as 0.
      countDown(this.need('left_time'), endTime, { text, over: text(0) });
    });
  }
}
