// Rankings: of what players have now, or of a season.
import type { Player } from '../../src/data/struct';
import { E_ServerActivityType } from '../../src/shared/enums';
import type { Prize } from '../../src/shared/Prize';
import { untilEnd } from '../finals';
import { findPlayer } from '../friends';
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

interface Place {
  readonly rank: number;
  readonly score: number;
  readonly playerId: string;
}
const SHOWN = 100;

const kept = new Map<E_ServerActivityType, ReturnType<typeof untilEnd<Place[]>>>();

/** As many as are shown, and the player's own. Where places are paid, nobody loses his to an equal. */
function rank(kind: E_ServerActivityType, player: Player, server: LocalServer, seq = 0): Place[] {
  const scores =
    seasonScores[kind]?.(seq, server, player) ??
    new Map(rivalsIn(kind, player, server).map((one) => [one, rankValues[kind]?.(one, player) ?? 0]));
  const ranked = [...scores].filter(([, score]) => score > 0).sort(([, a], [, b]) => b - a);
  const above = (score: number, i: number): number => (kept.has(kind) ? ranked.findIndex(([, other]) => other === score) : i);
  return ranked.flatMap(([one, score], i) =>
    i < SHOWN || one === player ? { rank: 1 + above(score, i), score, playerId: one.playerId } : [],
  );
}

/** For rankings whose places are paid: they stay as they were when the player's season ended. */
export const keepPlaces = (kind: E_ServerActivityType): unknown =>
  kept.set(
    kind,
    untilEnd(kind, (player, server) => rank(kind, player, server)),
  );

const placesIn = (kind: E_ServerActivityType, player: Player, server: LocalServer, since?: number): Place[] =>
  kept.get(kind)?.(player, server, since) ?? rank(kind, player, server);

/** `since`: when the player was last here. */
export const placeIn = (kind: E_ServerActivityType, player: Player, server: LocalServer, since?: number): Place | undefined =>
  placesIn(kind, player, server, since).find(({ playerId }) => playerId === player.playerId);

/** Mails the player what his place in a ranking has won, if anything. */
export function payPlace(
  role: Role,
  server: LocalServer,
  kind: E_ServerActivityType,
  name: string,
  prizeOf: (rank: number) => Prize | null,
): void {
  const place = placeIn(kind, role.player, server);
  const prize = place && prizeOf(place.rank);
  if (prize) sendMail(role, `${name}排名奖励`, `你在${name}中位列第${place.rank}名，请收下奖励。`, attachmentsOf(prize));
}

serve('rank/GetRankList', (player, { type, seq, minRank = 0, maxRank = 99, hideRankList }, { server }) => {
  const places = seq ? rank(type, player, server, seq) : placesIn(type, player, server);
  const { rank: own = 0, score = 0 } = places.find(({ playerId }) => playerId === player.playerId) ?? {};
  const tell = ({ playerId, ...place }: Place) => {
    const one = findPlayer(server, playerId);
    return one ? { ...place, player: summaryOf(one) } : [];
  };
  return {
    myRank: { rank: own, score, player: summaryOf(player) },
    rankList: hideRankList ? undefined : places.slice(minRank, Math.min(maxRank + 1, SHOWN)).flatMap(tell),
  };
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
