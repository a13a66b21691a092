// The date and the weather of a player's game world pass only while he is there.
import type { Player } from '../src/data/struct';
import { E_FeelingType, E_WeatherType, E_Weekday } from '../src/shared/enums';

export const newWorld = (now: number) => ({
  dateId: E_Weekday.Monday,
  dateUpdateTime: now,
  weatherId: E_WeatherType.Sunny,
  weatherUpdateTime: now,
  feelingId: E_FeelingType.Sad,
  feelingUpdateTime: now,
});

/** When the player leaves. */
export function stopWorld({ envMgr, playerInfo: { loginTime } }: Player, now: number): void {
  envMgr.dateUseTime += now - Math.max(loginTime, envMgr.dateUpdateTime);
  envMgr.weatherUseTime += now - Math.max(loginTime, envMgr.weatherUpdateTime);
}
