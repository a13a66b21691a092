import type { LocalServer } from '../../server/LocalServer';
import { useSettings } from '../../src/api/net/settings';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { MyServer } from '../../src/data/MyServer';
import { Player } from '../../src/data/struct';
import type { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import type { Driver } from '../../src/engine/testing';
import { httpClient } from '../../src/proto/HttpClient';
import { compiled } from './compiled';

/** Client and server speak as released builds do. */
export const RELEASED = { serverUrl: 'https://login.example/', scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' };
/** They speak as developers' builds do, without the log, and the server obeys. */
export const DEVELOPED = { serverUrl: 'http://127.0.0.1:8081/', scramblerKey: '' };

/** The local server on the test's clock, a program of its own: what it changes or remembers stays out of the client. */
export async function startServer(device: HeadlessPlatform, settings = RELEASED): Promise<LocalServer> {
  const program = await compiled<typeof import('./serverProgram')>('test/support/serverProgram.ts', 'localServer', [
    'server',
    'src',
    'test/support',
  ]);
  // A clock of its own: a test may set the client's.
  const server = program.start({ now: () => Math.round(device.clock.now), after: (ms, run) => device.after(ms, run) }, settings);
  server.isDevelopment = settings === DEVELOPED;
  useSettings(settings);
  device.onRequest = (request) => server.request(request);
  device.onConnect = (socket, url, [protocol]) => server.accept(socket, protocol, url);
  return server;
}

/** Signs in as the login screen does, with a new role where the account has none, and enters the game. */
export async function signIn(t: Pick<Driver, 'until'>, account = 'tester'): Promise<void> {
  const now = async <T>(promise: Promise<T>): Promise<T> => {
    let result: { value: T } | undefined;
    promise.then((value) => (result = { value }));
    await t.until(() => result);
    return (result as unknown as { value: T }).value;
  };
  const login = await now(httpClient.callApi('Login', { account, password: 'x' }));
  if (!login.isSucc) throw new Error(login.err.message);
  const { token, ipUrl, loginServerId: serverId, hasPlayer } = login.res;
  assign(MyServer, { token, serverUrl: ipUrl, serverId });
  await now(new Promise<boolean>((done) => MyServer.initNet(done)));
  const reply = await now(
    MyServer.wsClient?.callApi('player/LoginGame', { token, serverId, nickName: hasPlayer ? undefined : account }) ?? Promise.reject(),
  );
  if (!reply.isSucc) throw new Error(reply.err.message);
  MyServer.sdPlayer = Player.create().parse(reply.res.player, true);
  ITimer.setServerTime(MyServer.sdPlayer.playerInfo.loginTime);
  MyServer.isOnLine = true;
}
