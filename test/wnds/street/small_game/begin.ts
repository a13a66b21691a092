/*
 * Starts a headless game with a local server and one signed-in player, and returns the handle
 * through which tests of the small games act and look. `own` reads the client's copy of the player
 * while `give` writes to the server's, so a gift shows at the client after `sync` has pushed it.
 * `reset` empties `calls` and `toasts` in place, because the hooks set here keep pushing into
 * those same arrays.
 */
import { vi } from 'vitest';
import type { LocalServer } from '../../../../server/LocalServer';
import { Random } from '../../../../src/api/math/Random';
import type { PrefabUIWnd } from '../../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../../src/data/MyServer';
import type { Player } from '../../../../src/data/struct';
import { setRandomSource, TextLabel } from '../../../../src/engine';
import { startHeadless } from '../../../../src/engine/testing';
import { signIn, startServer } from '../../../support/server';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

export type Games = Awaited<ReturnType<typeof begin>>;

/** A player at the local server: what he is told, and what the games ask for. */
export async function begin() {
  const t = await startHeadless({ scene: 'game' });
  const dice = new Random(7);
  // The fixed seed makes each run draw the same numbers. It is set before the server starts, so
  // draws made during the start and sign-in are covered too.
  setRandomSource(() => dice.randBySeed(1));
  vi.spyOn(console, 'log').mockImplementation(() => {});
  loadTables();
  const server: LocalServer = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  const player: Player = server.roles.all[0].player;
  const calls: string[] = [];
  const toasts: string[] = [];
  vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));
  // Keeps the last part of the name, so "a/game/Start" is noted as "Start". The call has to be
  // returned, or the flow would stop and the request would not be sent.
  MyServer.wsClient?.flows.preCallApiFlow.push((call) => {
    if (/game/i.test(call.name)) calls.push(call.name.slice(call.name.lastIndexOf('/') + 1));
    return call;
  });
  return {
    t,
    player,
    calls,
    toasts,
    own: (id: number): number => MyServer.sdPlayer.getRes(id),
    give: (id: number, count: number): unknown => player.putRes(id, count),
    /** Tells the client what has changed at the server. */
    async sync(): Promise<void> {
      server.sessionOf(player.playerId)?.pushPlayer();
      await t.run(100);
    },
    async open<W extends PrefabUIWnd>(wnd: W): Promise<W> {
      await t.until(() => wnd.prefabUINodeLoaded);
      await t.run(500);
      return wnd;
    },
    text: (wnd: PrefabUIWnd, name: string): string => wnd.need(name, TextLabel).text,
    reset(): void {
      WndMgr.clear();
      calls.length = toasts.length = 0;
    },
  };
}
