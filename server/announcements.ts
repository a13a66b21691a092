// What players are told of when it is new, since their client cannot know that it should look.
import { CDRankSuccessReward } from '../src/data/excel';
import type { Player } from '../src/data/struct';
import { E_Command, type E_ServerActivityType } from '../src/shared/enums';
import { rankValues } from './handlers/ranks';
import type { LocalServer } from './LocalServer';
import type { Session } from './Session';

/** What there is of each kind. Whatever joins it is news. */
const present = ({ business, mailMgr, activityMgr }: Player): ReadonlyMap<E_Command, readonly unknown[]> => {
  const seasons = activityMgr.getActivityInfoValues().map(({ type, seq, isSettlement }) => ({ name: `${type}-${seq}`, isSettlement }));
  return new Map<E_Command, readonly unknown[]>([
    [E_Command.UnlockCustomer, [...business.customerMgr.getTypeInfoKeys()]],
    [E_Command.AsyncMail, [...mailMgr.getMailKeys()]],
    [E_Command.AsyncActivity, seasons.map(({ name, isSettlement }) => `${name} ${isSettlement}`)],
    [E_Command.UpdateRank, seasons.filter(({ isSettlement }) => isSettlement).map(({ name }) => name)],
  ]);
};

const told = new WeakMap<Session, ReturnType<typeof present>>();
const reached = new WeakMap<LocalServer, Set<number>>();

/** After any change. Whoever signs in finds everything as it is. */
export function announce(session: Session, player: Player): void {
  const before = told.get(session);
  const now = present(player);
  told.set(session, now);
  for (const [command, all] of before ? now : []) {
    const news = all.filter((one) => !before?.get(command)?.includes(one));
    if (news.length) session.push(command, news);
  }
  announceRanks(session.server, player);
}

/** As soon as the first player gets so far, a reward waits for everybody. */
function announceRanks(server: LocalServer, player: Player): void {
  const known = reached.get(server) ?? new Set();
  reached.set(server, known);
  const values = new Map<number, number>();
  const worth = (kind: number): number => {
    if (!values.has(kind)) values.set(kind, rankValues[kind as E_ServerActivityType]?.(player) ?? 0);
    return values.get(kind) ?? 0;
  };
  const news = CDRankSuccessReward.dataMap.getValues().filter(({ id, rankType, needNum }) => !known.has(id) && worth(rankType) >= needNum);
  for (const { id } of news) known.add(id);
  if (news.length) for (const session of server.sessions) session.push(E_Command.AsyncRankData);
}
