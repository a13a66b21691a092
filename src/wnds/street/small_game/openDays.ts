// The days on which a hall's game can be played.
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { GameDescUtils } from '../../utils/GameDescUtils';

/** "周三", or "下周一" when no day of this week is left. Today counts from Sunday, 0. */
export function nextOpenDay(weekdays: readonly number[], today = TimerUtils.getWeekDay()): string {
  const next = weekdays.find((day) => day >= today);
  return (next === undefined ? '下周' : '周') + GameDescUtils.transWeekDayToChinese(next ?? weekdays[0]);
}
