// Rankings: of what players have now, or of a season.
import type { Player } from '../../src/data/struct';
import { E_ServerActivityType } from '../../src/shared/enums';
import type { Prize } from '../../src/shared/Prize';
import { attachmentsOf } from '../goods';
import type { LocalServer } from '../LocalServer';
import { sendMail } from '../mails';
import { everybody, rungOf, summaryOf } from '../others';
import type { Role } from '../Roles';
import { serve } from '../serve';
import { isTogether, rankValues } from './ranks';

/** Rankings with scores of their own, by the season's distance from the running one. */
export const seasonScores: Partial<
  Record<E_ServerActivityType, (seq: number, server: LocalServer, viewer: Player) => ReadonlyMap<Player, number>>
> = {};

/** Whom the player meets in a ranking. */
function rivalsIn(kind: E_ServerActivityType, { activityMgr }: Player, server: LocalServer): Player[] {
  const season = activityMgr.getActivityInfo(kind);
  return everybody(server).filter((one) => !season || rungOf(one) > 0 || isTogether(one.activityMgr.getActivityInfo(kind), season));
}

function placesIn(kind: E_ServerActivityType, player: Player, server: LocalServer, seq = 0) {
  const scores =
    seasonScores[kind]?.(seq, server, player) ??
    new Map(rivalsIn(kind, player, server).map((one) => [one, rankValues[kind]?.(one, player) ?? 0]));
  const ranked = [...scores].filter(([, score]) => score > 0);
  return ranked.sort(([, a], [, b]) => b - a).map(([one, score], i) => ({ rank: i + 1, score, player: summaryOf(one) }));
}

/** Mails the player what his place in a ranking has won, if anything. */
export function payPlace(
  role: Role,
  server: LocalServer,
  kind: E_ServerActivityType,
  name: string,
  prizeOf: (rank: number) => Prize | null,
): void {
  const place = placesIn(kind, role.player, server).find(({ player }) => player.playerId === role.player.playerId);
  const prize = place && prizeOf(place.rank);
  if (prize) sendMail(role, `${name}排名奖励`, `你在${name}中位列第${place.rank}名，请收下奖励。`, attachmentsOf(prize));
}

serve('rank/GetRankList', (player, { type, seq, minRank = 0, maxRank = 99, hideRankList }, { server }) => {
  const places = placesIn(type, player, server, seq);
  const myRank = places.find((place) => place.player.playerId === player.playerId) ?? { rank: 0, score: 0, player: summaryOf(player) };
  return { myRank, rankList: hideRankList ? undefined : places.slice(minRank, maxRank + 1) };
});

serve('rank/GetRankFirst', (_player, _request, { server }) => {
  const all = everybody(server);
  const kinds = Array.from(
    { length: E_ServerActivityType.Prosperous - E_ServerActivityType.MaxPower + 1 },
    (_, i) => E_ServerActivityType.MaxPower + i,
  );
  const score = (kind: E_ServerActivityType, one: Player): number => rankValues[kind]?.(one) ?? 0;
  return {
    rankFirstArr: kinds.map((type) => ({ type, player: summaryOf(all.reduce((a, b) => (score(type, b) > score(type, a) ? b : a))) })),
  };
});
