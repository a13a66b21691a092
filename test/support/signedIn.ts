import { vi } from 'vitest';
import { MyServer } from '../../src/data/MyServer';
import type { Player } from '../../src/data/struct';
import { startHeadless } from '../../src/engine/testing';
import '../../src/features';
import '../../src/game/GameInterface';
import { RELEASED, signIn, startServer } from './server';
import { loadTables } from './tables';

/** The game with a new player who has signed in to the local server; `player` is the server's own copy of him. */
export async function signedIn(settings = RELEASED) {
  const t = await startHeadless({ scene: 'game' });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  loadTables();
  const server = await startServer(t.platform, settings);
  MyServer.init();
  await signIn(t);
  const { player } = server.roles.all[0];
  /** What the server changes reaches the client with a push. */
  const change = async (what: (player: Player) => unknown): Promise<void> => {
    what(player);
    server.sessionOf(player.playerId)?.pushPlayer();
    await t.run(400);
  };
  return { t, server, player, change };
}
