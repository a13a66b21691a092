// The happy fund: what players lose to it in a week is shared out among the best of the week's score games.
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { Activity, type Player } from '../src/data/struct';
import { E_ServerActivityType } from '../src/shared/enums';
import { MiniWorldConstant } from '../src/shared/server_data/SDConstant';
import { SDMiniWorld } from '../src/shared/server_data/SDMiniWorld';
import { Kept } from './kept';
import type { LocalServer } from './LocalServer';
import { others } from './others';

/** A player's part in a season. */
interface Part {
  /** His best run. */
  score: number;
  /** What he has lost to the fund. */
  lost: number;
  /** What the fund begins with for him. It grows with his income as long as the season runs. */
  start?: number;
  isPaid: boolean;
}

/** What a fund begins with, in minutes of income. */
const START_MINUTES = 240;

/** By the beginning of the season. */
const parts = new Kept<Record<number, Part>>('fund');

/** Of the running season with 0, of the one before with -1. */
const startOf = (seq: number): number => TimerUtils.getWeekZeroTime(ITimer.getServerTime()) + seq * E_Timer.Week;

/** The season in which something happened, seen from the running one. */
export const seasonAt = (time: number): number => Math.round((TimerUtils.getWeekZeroTime(time) - startOf(0)) / E_Timer.Week);

const NO_PART: Readonly<Part> = { score: 0, lost: 0, isPaid: false };

/** To look at: whoever asks for a season leaves no trace in it. */
export const seePart = (player: Player, seq: number): Readonly<Part> => parts.get(player)?.[startOf(seq)] ?? NO_PART;

/** To change. */
export function partOf(player: Player, seq: number): Part {
  const all = parts.get(player) ?? {};
  parts.set(player, all);
  all[startOf(seq)] ??= { ...NO_PART };
  return all[startOf(seq)];
}

const players = ({ roles }: LocalServer): Player[] => roles.all.map(({ player }) => player);

/** Those whom nobody plays come one after the other, in another order and with other scores each week. A few are much better than the rest. */
function rivalsIn(seq: number): (readonly [Player, number])[] {
  const week = Math.floor(startOf(seq) / E_Timer.Week);
  const passed = (ITimer.getServerTime() - startOf(seq)) / E_Timer.Week;
  const rivals = others().map((rival, i) => [rival, 5 + Math.round(145 * (((i * 47 + week * 61) % 170) / 170) ** 2)] as const);
  return rivals.filter((_, i) => ((i * 7 + week * 3) % rivals.length) / rivals.length <= passed);
}

/** Of everybody who has played; of equal scores the first one leads. */
export function scoresIn(server: LocalServer, seq: number): Map<Player, number> {
  const scores = players(server).map((player) => [player, seePart(player, seq).score] as const);
  return new Map([...scores.filter(([, score]) => score > 0), ...rivalsIn(seq)]);
}

/** 0 for one who has not played. */
export function placeIn(server: LocalServer, seq: number, player: Player): number {
  const ranked = [...scoresIn(server, seq)].sort(([, a], [, b]) => b - a);
  return 1 + ranked.findIndex(([one]) => one === player);
}

/**
 * Each of those whom nobody plays comes by as often as a player who pays, and has as much to give. 0 for the time before the
 * player's server was there, and for the time to come.
 */
export function totalOf(server: LocalServer, seq: number, player: Player): number {
  if (seq > 0 || startOf(seq + 1) <= player.playerInfo.serverOpenTime) return 0;
  const part = partOf(player, seq);
  if (!seq || !part.start)
    part.start = Math.max(SDMiniWorld.getMinutesOfIncome(player, START_MINUTES), MiniWorldConstant.MiniGameDefaultBonus);
  return players(server).reduce((sum, one) => sum + seePart(one, seq).lost * (1 + others().length), part.start);
}

/** His share, once. */
export function takeShare(server: LocalServer, seq: number, player: Player): number {
  const part = partOf(player, seq);
  if (part.isPaid) return 0;
  part.isPaid = true;
  return SDMiniWorld.getMiniGameRankReward(totalOf(server, seq, player), placeIn(server, seq, player));
}

/** What he has not taken in time: shares of the seasons that are no longer shown. */
export function takeOldShares(server: LocalServer, player: Player): number {
  let sum = 0;
  for (const start of Object.keys(parts.get(player) ?? {}).map(Number)) {
    const seq = seasonAt(start);
    if (seq < -1) sum += takeShare(server, seq, player);
  }
  return sum;
}

/** Tells the player which season runs. */
export function announceSeason({ activityMgr, playerInfo }: Player): void {
  const type = E_ServerActivityType.MiniWorldMiniGame;
  const startTime = startOf(0);
  const seq = 1 + Math.max(Math.floor((startTime - TimerUtils.getWeekZeroTime(playerInfo.serverOpenTime)) / E_Timer.Week), 0);
  if (activityMgr.getActivityInfo(type)?.startTime !== startTime)
    activityMgr.putActivityInfo(type, Activity.create({ type, id: type, seq, startTime, endTime: startTime + E_Timer.Week }));
}
