/** How the server's changes reach the signed-in player: with a reply, after a push, after a reconnection. */
import { IAsync } from '../api/event/IAsync';
import { isDev } from '../api/net/settings';
import { E_AsyncEvent } from '../shared/enums';
import { commandHooks } from './CommandMsgHandle';
import type { Difference } from './stateFields';
import { E_Player, Player } from './struct';

/** Applies a difference, then announces each amount that it changed, once, when all of them are in place. */
export function changePlayer(player: Player, difference: string | Difference | null): void {
  const { playerId } = player;
  const amounts = new Map<number, number>();
  const old = isDev() ? player.stringify(false) : null;
  player.processUpdate(difference, (number, id, _, before) => {
    if (number === E_Player.RES && !amounts.has(id as number)) amounts.set(id as number, before as number);
  });
  if (old) console.log(['player', ...changes(old, player.stringify(false))].join('\n  '));
  // By it later copies are known as his.
  if (playerId && player.playerId !== playerId) player.playerId = playerId;
  for (const [id, before] of amounts) {
    const now = player.getRes(id);
    if (now !== before) IAsync.dispatch(E_AsyncEvent.PlayerResUpdate, id, before, now);
  }
}

/** For developers to read: `taskMgr.taskHistoryStatistics.0.count.115: 0 → 1`. Copies leave out what is 0 or empty. */
export function changes(old: unknown, now: unknown, path = ''): string[] {
  if (old === now) return [];
  const [from, to] = [old, now].map((one) => (typeof one === 'object' ? (one as Record<string, unknown>) : null));
  if (!from && !to) return [`${path}: ${old ?? 0} → ${now ?? 0}`];
  const names = new Set([...Object.keys(from ?? {}), ...Object.keys(to ?? {})]);
  return [...names].flatMap((name) => changes(from?.[name], to?.[name], path ? `${path}.${name}` : name));
}

/** Brings the player up to a whole copy from the server, in place. `path` names the service that caused the changes. */
export function syncPlayer(player: Player, copy: unknown, path = ''): void {
  const fresh = Player.create().parse(copy);
  // An unreadable copy has no id either: it must not wipe out the player.
  const otherId = fresh.playerId;
  const isSame = otherId === player.playerId;
  const difference = isSame ? fresh.getCompareInfo(player, false) : null;
  fresh.destroy();
  if (!isSame) {
    if (otherId) commandHooks.tipOffLine();
    return;
  }
  if (path) IAsync.dispatch(E_AsyncEvent.ProtoApiName, path, {});
  changePlayer(player, difference);
}
