/*
 * Signs in a new player and then overwrites his role on the server with the sample state. Later
 * changes take the same way, through `give`: role first, then a push to the client.
 */
import type { LocalServer } from '../../server/LocalServer';
import { MyServer } from '../../src/data/MyServer';
import type { Player } from '../../src/data/struct';
import type { startHeadless } from '../../src/engine/testing';
import { samplePlayer } from '../../src/samples/player';
import { GameParamUtils } from '../../src/wnds/utils/GameParamUtils';
import { signIn, startServer } from './server';
import { loadTables } from './tables';

export interface Partner {
  readonly server: LocalServer;
  /** The player as the server has him. */
  readonly role: Player;
  /** Changes him behind the client's back. */
  give(change: (role: Player) => unknown): Promise<void>;
}

/** Signs in somebody who has come some way, as samples show him. */
export async function signInRich(t: Awaited<ReturnType<typeof startHeadless>>): Promise<Partner> {
  loadTables();
  const server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  const role = server.roles.all[0].player as Player;
  // `change` isn't awaited, so it must be done when it returns. Without a session nothing is
  // pushed, but the role keeps the change.
  const give = async (change: (role: Player) => unknown): Promise<void> => {
    change(role);
    server.sessionOf(role.playerId)?.pushPlayer();
    await t.run(50);
  };
  const { playerId } = role;
  // The sample brings an id of its own; the signed-in one is put back over it, since `sessionOf`
  // finds the session by it.
  await give(() => role.parse({ ...samplePlayer(t.platform.now()).stringify(false), playerId }, false));
  GameParamUtils.initData();
  await t.run(50);
  return { server, role, give };
}
