// Rankings: of what players have now, or of a season.
import type { Player } from '../../src/data/struct';
import { E_ServerActivityType } from '../../src/shared/enums';
import type { LocalServer } from '../LocalServer';
import { others, summaryOf } from '../others';
import { serve } from '../serve';
import { rankValues } from './ranks';

/** Rankings with scores of their own, by the season's distance from the running one. */
export const seasonScores: Partial<Record<E_ServerActivityType, (seq: number, server: LocalServer) => ReadonlyMap<Player, number>>> = {};

serve('rank/GetRankList', (player, { type, seq = 0, minRank = 0, maxRank = 99, hideRankList }, { server }) => {
  const kind: E_ServerActivityType = type;
  const everybody = [...others(), ...server.roles.all.map((role) => role.player)];
  const scores = seasonScores[kind]?.(seq, server) ?? new Map(everybody.map((one) => [one, rankValues[kind]?.(one) ?? 0]));
  const ranked = [...scores].filter(([, score]) => score > 0);
  const places = ranked.sort(([, a], [, b]) => b - a).map(([one, score], i) => ({ rank: i + 1, score, player: summaryOf(one) }));
  const myRank = places.find((place) => place.player.playerId === player.playerId) ?? { rank: 0, score: 0, player: summaryOf(player) };
  return { myRank, rankList: hideRankList ? undefined : places.slice(minRank, maxRank + 1) };
});

serve('rank/GetRankFirst', (_player, _request, { server }) => {
  const everybody = [...others(), ...server.roles.all.map((role) => role.player)];
  const kinds = Array.from(
    { length: E_ServerActivityType.Prosperous - E_ServerActivityType.MaxPower + 1 },
    (_, i) => E_ServerActivityType.MaxPower + i,
  );
  const score = (kind: E_ServerActivityType, one: Player): number => rankValues[kind]?.(one) ?? 0;
  return {
    rankFirstArr: kinds.map((type) => ({ type, player: summaryOf(everybody.reduce((a, b) => (score(type, b) > score(type, a) ? b : a))) })),
  };
});
