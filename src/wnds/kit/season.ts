import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { MyServer } from '../../data/MyServer';
import { type Activity, ActivityMgr, E_ActivityMgr } from '../../data/struct';
import type { E_ServerActivityType } from '../../shared/enums';
import { type CountDown, countDown } from './countDown';
import { onChange } from './follow';

const seasonOf = (activity: E_ServerActivityType): Activity | null => MyServer.sdPlayer.activityMgr.getActivityInfo(activity);

/** When the next season begins: all that the window shows belongs to the old one. */
export function closeWithSeason(wnd: Wnd, activity: E_ServerActivityType): void {
  const seq = seasonOf(activity)?.seq;
  onChange(wnd, () => void (seasonOf(activity)?.seq === seq || wnd.close()), [ActivityMgr, E_ActivityMgr.ACTIVITY_INFO]);
}

/** Counts down to the end of the season, and closes with it. */
export function countSeason(wnd: Wnd, activity: E_ServerActivityType, options: CountDown): void {
  countDown(NodeUtils.need(wnd, 'left_time'), seasonOf(activity)?.endTime ?? 0, options);
  closeWithSeason(wnd, activity);
}
