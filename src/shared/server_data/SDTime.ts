/** Opening windows that count from the opening of the server or from the creation of the player. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { Player } from '../../data/struct';
import { E_OpenTimeType } from '../enums';

export interface OpenTime {
  startTime: number;
  /** Below 0 when the window never closes. */
  endTime: number;
  isValid: boolean;
}

export class SDTime {
  /** `config` holds the kind of beginning, then offset and duration in minutes. */
  static getOpenTime(player: Player, config: readonly number[] | null | undefined): OpenTime {
    if (config?.length !== 3) return { startTime: 0, endTime: 0, isValid: false };
    const [type, offset, duration] = config;
    const startTime = type in BEGINNINGS ? BEGINNINGS[type as E_OpenTimeType](player) + offset * E_Timer.Minute : 0;
    const endTime = duration < 0 ? duration : startTime + duration * E_Timer.Minute;
    const now = ITimer.getServerTime();
    return { startTime, endTime, isValid: startTime <= now && (duration < 0 || now < endTime) };
  }
}

const BEGINNINGS: Record<E_OpenTimeType, (player: Player) => number> = {
  [E_OpenTimeType.ServerOpenTime]: ({ playerInfo }) => playerInfo.serverOpenTime,
  [E_OpenTimeType.PlayerCreateTime]: ({ playerInfo }) => playerInfo.createTime,
};
