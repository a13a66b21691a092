/** How long a server has been open: the day of its opening is day 1. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { Player } from '../../data/struct';

export class SDServer {
  static getServerOpenDays(player: Player): number {
    return SDServer.getServerOpenDaysByOpenTime(player.playerInfo.serverOpenTime);
  }

  static getServerOpenDaysByOpenTime(openTime: number): number {
    const days = (TimerUtils.getDayZeroTime(ITimer.getServerTime()) - TimerUtils.getDayZeroTime(openTime)) / E_Timer.Day;
    return Math.max(Math.ceil(days) + 1, 1);
  }
}
