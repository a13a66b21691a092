// The date and the weather of a player's game world pass only while he is there.
import type { Player } from '../src/data/struct';
import { E_FeelingType, E_WeatherType, E_Weekday } from '../src/shared/enums';
import { Kept } from './kept';

/** When each game was last heard awake. One that sleeps in the background may go on beating its heart. */
export const lastCalls = new Kept<number>('lastCall');

export const newWorld = (now: number) => ({
  dateId: E_Weekday.Monday,
  dateUpdateTime: now,
  weatherId: E_WeatherType.Sunny,
  weatherUpdateTime: now,
  feelingId: E_FeelingType.Sad,
  feelingUpdateTime: now,
});

/** Counts the time since `loginTime`: the player's own, and that of his game world. Whoever calls ends or moves that. */
export function countTime({ envMgr, playerInfo }: Player, now: number): void {
  const { loginTime } = playerInfo;
  playerInfo.gameTime += now - loginTime;
  playerInfo.todayGameTime += now - loginTime;
  envMgr.dateUseTime += now - Math.max(loginTime, envMgr.dateUpdateTime);
  envMgr.weatherUseTime += now - Math.max(loginTime, envMgr.weatherUpdateTime);
}

/** A game that sleeps in the background holds its line, and earns nothing: whoever leaves has been away since his last call. */
export function leaveWorld(player: Player, now: number): void {
  const { playerInfo } = player;
  if (!playerInfo.online) return;
  countTime(player, now);
  playerInfo.online = false;
  playerInfo.logoutTime = lastCalls.get(player) ?? now;
}
