/*
 * Breaks the line between client and local server in many ways and checks how Reconnect brings the
 * player back, or when it gives up and opens the dialog. Every test starts with a new server and a
 * fresh login, then uses `server.trouble` for delays, outages, refusals and lost answers, and lets
 * the headless clock run. Results are read from MyServer.isReady, the dialog, the recorded tips
 * and the two mocked hooks. Reconnect itself is initialised once for all tests, so marks left in
 * it would reach the next one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../server/LocalServer';
import { IAsync } from '../../src/api/event/IAsync';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../src/api/nodes/wnd/WndNetLoading';
import { ITimer } from '../../src/api/timer/ITimer';
import { MyServer } from '../../src/data/MyServer';
import type { Player } from '../../src/data/struct';
import { HeadlessMiniGame } from '../../src/engine/platform/HeadlessMiniGame';
import { settle } from '../../src/engine/platform/settle';
import { startHeadless } from '../../src/engine/testing';
import { gameHooks } from '../../src/game/gameHooks';
import { Reconnect, reconnectHooks } from '../../src/game/Reconnect';
import { ProtoRpcTracker } from '../../src/proto/ProtoRpcTracker';
import { E_AsyncEvent, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { WndConfirmDialog } from '../../src/wnds/com/WndConfirmDialog';
import { signIn, startServer } from '../support/server';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
/**
 * Tips are recorded instead of shown, since several tests demand that the player is told nothing.
 */
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
Reconnect.init();
let server: LocalServer;
const dialog = (): WndConfirmDialog | null => WndMgr.getWindowsByClass(WndConfirmDialog);

beforeEach(async () => {
  // A dialog left open by the previous test would be taken for one of this test.
  WndMgr.clear();
  // The real hook would leave for the login; the mock merely counts that the dialog asked for it.
  gameHooks.reLogin = vi.fn();
  reconnectHooks.askOfflineIncome = vi.fn();
  server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  tips.mockClear();
});

test('the player comes back by himself, up to date, and every call gets its answer', async () => {
  const { sdPlayer } = MyServer;
  const amounts = vi.fn();
  IAsync.on(E_AsyncEvent.PlayerResUpdate, t, amounts);
  for (let round = 1; round <= 3; round++) {
    // The delay keeps both calls open when the line drops 50 ms later. It is lifted before the
    // drop so that the new login is answered without waiting.
    server.trouble.delayMs = 500;
    const calls = ['a', 'b'].map((key) => MyServer.wsClient?.callApi('other/GetStorage', { key }));
    await t.run(50);
    server.trouble.delayMs = 0;
    // The first round finds the server at once; the later two meet an outage of a second and need
    // repeated attempts.
    server.trouble.isDown = round > 1;
    server.dropLines();
    // The server changes the coins after the line is gone and pushes nothing, so 7001 in the first
    // round can reach the client only through the new login.
    server.roles.all[0].player.putRes(E_ResId.Coin, 7000 + round);
    await t.run(1000);
    server.trouble.isDown = false;
    await t.run(3000);
    // Open calls are settled with an error, so that whoever awaits them is not left hanging.
    for (const call of calls) expect((await call)?.err?.code).toBe('LOST_CONN');
    // The player object stays the same and is refreshed in place, so references held elsewhere
    // remain valid.
    expect([MyServer.wsClient?.isConnected, MyServer.sdPlayer === sdPlayer, sdPlayer.getRes(E_ResId.Coin)]).toEqual([
      true,
      true,
      7000 + round,
    ]);
    expect([amounts.mock.calls.length, ProtoRpcTracker.isNetReqDoing(), Reconnect.inProcessReConnect]).toEqual([round, false, false]);
    expect(reconnectHooks.askOfflineIncome).toHaveBeenCalledTimes(round);
  }
  IAsync.offCaller(t);
  expect([dialog(), tips.mock.calls]).toEqual([null, []]);
});

test('without a server the dialog comes some ten seconds after the loss, and its button leads back to the login', async () => {
  const tries: number[] = [];
  const { onConnect } = t.platform;
  // Every attempt is noted and its socket closed at once, so the list holds the pure rhythm of the
  // retries.
  t.platform.onConnect = (socket) => {
    tries.push(ITimer.getClientTime());
    socket.close();
  };
  const start = ITimer.getClientTime();
  server.dropLines();
  // Something still waits for its answer, and must not cover the dialog.
  WndNetLoading.addShow('deed');
  await t.run(9900);
  expect(dialog()).toBeNull();
  await t.run(700);
  expect(dialog()).not.toBeNull();
  const waits = tries.map((time, i) => Math.floor((time - (tries[i - 1] ?? start)) / 100));
  // In tenths of a second, counted from the loss and then from attempt to attempt. They add up to
  // 102, so the tenth and last attempt falls at about 10.2 seconds: after the check at 9.9 and
  // before the one at 10.6.
  expect(waits).toEqual([0, 4, 6, 8, 10, 12, 14, 16, 16, 16]);

  // Another loss changes nothing while the dialog is open, and the next login begins afresh.
  await t.run(5000);
  expect([tries.length, MyServer.bOfflineTipWndExist]).toEqual([10, true]);
  const button = NodeUtils.getChildByName(dialog(), 'btn_ok');
  if (button) t.tap(button);
  await t.run(100);
  expect([vi.mocked(gameHooks.reLogin).mock.calls.length, MyServer.bOfflineTipWndExist]).toEqual([1, false]);
  t.platform.onConnect = onConnect;
  // The reLogin hook is a mock, so the new login that the button leads to is made here by hand. A
  // loss after it must be repaired again, which shows that the attempts are counted afresh.
  MyServer.init();
  await signIn(t);
  server.dropLines();
  await t.run(1000);
  expect(MyServer.wsClient?.isConnected).toBe(true);
});

test('nobody is told that he is offline while a slow server lets him in, and one that says nothing holds him for a moment only', async () => {
  // The server is reachable from 8 seconds on. With a delay of 4 seconds the login cannot end
  // before 12, later than the dialog would come after failed attempts, and still none may open.
  // The silent server must end in the dialog within the 9 seconds that follow. It comes second
  // because it leaves the dialog open.
  for (const [delayMs, isBack] of [
    [4000, true],
    [1e9, false],
  ] as const) {
    Object.assign(server.trouble, { isDown: true, delayMs });
    server.dropLines();
    await t.run(8000);
    server.trouble.isDown = false;
    await t.run(9000);
    expect([MyServer.isReady, !dialog()]).toEqual([isBack, isBack]);
  }
});

test('who comes back from another app has all the time that others have: the clock went on, the attempts did not', async () => {
  server.trouble.isDown = true;
  server.dropLines();
  await t.run(1000);
  // Four minutes pass in a single frame. Giving up by elapsed time would open the dialog here, so
  // the attempts made have to count.
  t.step(4 * 60_000);
  await t.run(6000);
  expect([dialog(), Reconnect.inProcessReConnect]).toEqual([null, true]);
  server.trouble.isDown = false;
  await t.run(2000);
  expect([dialog(), MyServer.isReady]).toEqual([null, true]);
});

test('a line that breaks twice in the background, where there are no frames, comes back', async () => {
  for (let breaks = 0; breaks < 2; breaks++) {
    server.dropLines();
    // The clock advances without a step, so timers and promises go on while no frame is drawn.
    // Anything in the reconnection that waited for a frame would be stuck between the two breaks.
    for (let ms = 0; ms < 100; ms++) {
      t.clock.advance(1);
      await settle();
    }
  }
  await t.run(3000);
  expect([dialog(), MyServer.isReady]).toEqual([null, true]);
});

test('a line that breaks at each answer is not asked for without end', async () => {
  const call = vi.spyOn(MyServer, 'connect');
  server.trouble.lostAnswers = Number.POSITIVE_INFINITY;
  void MyServer.read('friend/GetFriendList', {});
  await t.run(15_000);
  expect(dialog()).not.toBeNull();
  // A lasting outage takes ten attempts before the dialog. Staying below 12 shows that a line
  // which opens and breaks again does not start the count anew each time.
  expect(call.mock.calls.length).toBeLessThan(12);
  call.mockRestore();
});

test('a refused login opens the dialog at once; with code -1 it is tried again', async () => {
  const { refusals } = server.trouble;
  // Code -1 is treated as passing: after three seconds there is still no dialog, and the login
  // succeeds once the refusal is gone. An invalid token cannot be cured by waiting, so the dialog
  // must be there within half a second.
  refusals.set('player/LoginGame', -1);
  server.dropLines();
  await t.run(3000);
  expect(dialog()).toBeNull();
  refusals.delete('player/LoginGame');
  await t.run(2000);
  expect([dialog(), MyServer.wsClient?.isConnected]).toEqual([null, true]);
  refusals.set('player/LoginGame', E_MsgCode.TokenInvalid);
  server.dropLines();
  await t.run(500);
  expect(dialog()).not.toBeNull();
});

test('the clock goes on where a line that comes back counts as the same login', async () => {
  const { loginTime } = MyServer.sdPlayer.playerInfo;
  // Wraps callApi of the next client so that the login reply carries the old loginTime, as from a
  // server that sees no new login. Setting the clock by that value would throw it back by a
  // minute, and the last check would find about one second instead of more than 60.
  MyServer.listeners.push((client) => {
    const { callApi } = client;
    client.callApi = async (name, request) => {
      const reply = await callApi.call(client, name, request);
      if (name === 'player/LoginGame') Object.assign((reply.res as { player: Player }).player.playerInfo, { loginTime });
      return reply as never;
    };
  });
  await t.run(60_000);
  server.dropLines();
  await t.run(1000);
  MyServer.listeners.pop();
  expect([MyServer.isReady, MyServer.sdPlayer.playerInfo.loginTime]).toEqual([true, loginTime]);
  expect(ITimer.getServerTime() - loginTime).toBeGreaterThan(60_000);
});

test('whoever asks for a login while one is under way shares it', async () => {
  const call = vi.spyOn(MyServer, 'connect');
  const done = vi.fn();
  // Both callers get their callback, but there is a single connect.
  Reconnect.reLogin(done);
  Reconnect.reLogin(done);
  await t.run(500);
  expect([call.mock.calls.length, done.mock.calls.length]).toEqual([1, 2]);
  call.mockRestore();
});

test.each<[string, () => unknown]>([
  ['ends', () => server.dropLines()],
  [
    'breaks without a word',
    () => {
      // The mini-game is present just while the socket reports its error, and is removed again so
      // that the rest of the test runs as it does for the other row.
      t.platform.miniGame = new HeadlessMiniGame(t.platform.clock);
      MyServer.wsClient?.['socket']?.onError?.();
      t.platform.miniGame = null;
    },
  ],
])('a line that %s during an advertisement is left to others, until a finger touches the game', async (_what, lose) => {
  // This finger goes down before the advertisement is marked and is lifted during it. Its end must
  // not count as a return to the game; the full touch further down does.
  t.touch('start', 300, 300);
  Reconnect.mark('play_ad');
  lose();
  await t.run(500);
  // The finger that has asked for it.
  t.touch('end', 300, 300);
  await t.run(500);
  expect([MyServer.isReady, tips.mock.calls]).toEqual([false, []]);
  t.touch('start', 300, 300);
  t.touch('end', 300, 300);
  await t.run(500);
  // The function returned by mark is not used here, so the mark is removed directly, or it would
  // hold on into the next tests.
  Reconnect.inSdkEvent.clear();
  expect(MyServer.isReady).toBe(true);
});

test('before the game a loss is only told', async () => {
  // With isOnLine false there is no game to return to: the line stays down, and a tip takes the
  // place of dialog and retries.
  MyServer.isOnLine = false;
  server.dropLines();
  await t.run(500);
  expect([MyServer.wsClient?.isConnected, tips.mock.calls]).toEqual([false, [['无法连接服务器']]]);
});

test('a line that is lost behind an advertisement after a touch comes back, and nobody is told of it meanwhile', async () => {
  const end = Reconnect.mark('play_ad');
  // The touch comes after the mark and before the loss, so the reconnection is not left to others,
  // yet the advertisement still counts as running.
  t.touch('start', 300, 300);
  t.touch('end', 300, 300);
  server.trouble.isDown = true;
  server.dropLines();
  // Fourteen seconds are more than the ten or so after which the dialog would otherwise open.
  // While the mark stands the attempts go on quietly, and the player is back within two seconds of
  // the server's return.
  await t.run(14_000);
  expect(dialog()).toBeNull();
  server.trouble.isDown = false;
  await t.run(2000);
  expect(MyServer.isReady).toBe(true);
  end();
});
