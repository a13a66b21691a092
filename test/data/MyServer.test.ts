/*
 * Runs the client's MyServer against a local server inside a headless game. It covers the order in
 * which a reply takes effect, the refusal of double taps, the loss of a connection and the texts
 * shown for errors. Each test gets its own server and a fresh sign-in, while the game, the tables
 * and the spy on toasts are shared.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../server/LocalServer';
import { IAsync } from '../../src/api/event/IAsync';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../src/api/nodes/wnd/WndNetLoading';
import { MyServer, REQ_TOO_QUICK_MSG } from '../../src/data/MyServer';
import { E_Player, Player } from '../../src/data/struct';
import { startHeadless } from '../../src/engine/testing';
import { ProtoComTip } from '../../src/proto/ProtoComTip';
import { ProtoRpcTracker } from '../../src/proto/ProtoRpcTracker';
import { E_AsyncEvent, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { signIn, startServer } from '../support/server';
import { loadTables, setRows } from '../support/tables';
import '../../src/game/GameInterface';
import { CDErrorCode, CDItemType, CDPlayerProperty } from '../../src/data/excel';

const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
let server: LocalServer;

// The order matters: the server has to stand before the sign-in, and init first lets go of the
// connection that the test before may have left.
beforeEach(async () => {
  tips.mockClear();
  server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
});

/**
 * A function, because each test starts another server and the player has to be looked up in the
 * current one.
 */
const serverPlayer = (): Player => server.roles.all[0].player;

test('everything that a reply changes is in place, in this order, when the caller goes on', async () => {
  const done: unknown[] = [];
  const note =
    (what: string) =>
    (...args: unknown[]): void =>
      void done.push([what, ...args]);
  // Also notes whether a request still counts as running. The expected false means that the
  // request is taken off the list before its cause is announced.
  IAsync.on(E_AsyncEvent.ProtoApiName, t, (path) => note('cause')(path, ProtoRpcTracker.isNetReqDoing()));
  IAsync.on(Player.EVENT_ID, t, (_: unknown, number: number, id: number) => note('record')(number, id));
  IAsync.on(E_AsyncEvent.PlayerResUpdate, t, note('amount'));
  const before = MyServer.sdPlayer.getRes(E_ResId.Coin);
  // Changed directly on the server, so the client can learn of the 5 coins only through the reply
  // to the unrelated call below.
  serverPlayer().putRes(E_ResId.Coin, before + 5);
  MyServer.wsClient?.callApi('other/GetStorage', { key: 'k' }).then(() => note('caller')(MyServer.sdPlayer.getRes(E_ResId.Coin)));
  // The request counts from the moment of the call, before any time has passed.
  expect(ProtoRpcTracker.isNetReqDoing()).toBe(true);
  await t.run(100);
  IAsync.offCaller(t);
  expect(done).toEqual([
    ['cause', 'other/GetStorage', false],
    ['record', E_Player.RES, E_ResId.Coin],
    ['amount', E_ResId.Coin, before, before + 5],
    ['caller', before + 5],
  ]);
});

test('the second of two equal taps is refused at once, without a word', async () => {
  const task = { taskCategory: 1, taskId: 5 };
  // The three calls go out without a pause: the second equals the first and is refused, the third
  // differs in its taskId and passes.
  const calls = [task, task, { ...task, taskId: 6 }].map((one) => MyServer.deliver('task/RecvTaskReward', one));
  expect(await calls[1]).toMatchObject({ isSucc: false, err: { code: -1, message: REQ_TOO_QUICK_MSG } });
  expect(tips).not.toHaveBeenCalled();
  await t.run(100);
  // Only the reason is checked, since the server may well refuse the task on other grounds. The
  // same holds for the repeated call, which is allowed again once the first is answered.
  expect((await calls[2])?.err?.message).not.toBe(REQ_TOO_QUICK_MSG);
  const again = MyServer.deliver('task/RecvTaskReward', task);
  await t.run(100);
  expect((await again)?.err?.message).not.toBe(REQ_TOO_QUICK_MSG);
});

test('a loss is told once, a connection that was dropped on purpose says nothing, and nobody is left waiting', async () => {
  const lost = vi.fn();
  IAsync.on(E_AsyncEvent.NetInactive, t, lost);
  // Much longer than the 1700 that run below, so the request is still open when the loading window
  // is looked for and the line drops.
  server.trouble.delayMs = 5000;
  const call = (): Promise<unknown> | undefined => MyServer.wsClient?.callApi('player/GetPlayer', {});
  const waiting = [call()];
  await t.run(1700);
  expect(WndMgr.isWindowsInStack(WndNetLoading)).toBe(true);
  server.dropLines();
  await t.run(100);
  expect(lost).toHaveBeenCalledTimes(1);

  server.trouble.delayMs = 0;
  await signIn(t);
  server.trouble.delayMs = 5000;
  waiting.push(call());
  // Drops the connection on purpose while the second call is open, so the count of losses has to
  // stay at 1.
  MyServer.init();
  await t.run(100);
  expect(lost).toHaveBeenCalledTimes(1);
  // Both calls resolve with an error instead of rejecting, so a caller gets its answer through
  // err.
  expect(await Promise.all(waiting)).toMatchObject([{ err: { code: 'LOST_CONN' } }, { err: { code: 'LOST_CONN' } }]);
  expect([ProtoRpcTracker.isNetReqDoing(), WndMgr.isWindowsInStack(WndNetLoading), MyServer.wsClient]).toEqual([false, false, null]);
  IAsync.offCaller(t);
});

test('quiet calls count, but show nothing', () => {
  ProtoRpcTracker.addProto('env/UpdateDate');
  // The request is counted, but its key does not get into the list of the loading window.
  expect([ProtoRpcTracker.isNetReqDoing(), WndNetLoading.showKeyList]).toEqual([true, []]);
  ProtoRpcTracker.removeProto('env/UpdateDate');
});

test('a refusal becomes a toast', () => {
  // A message of '-1' keeps the toast away, as the case 5002 shows. The row for missing coins must
  // lose against the lackMsg of the item.
  setRows(CDErrorCode, [
    { code: 5001, msg: '表中的话' },
    { code: 5002, msg: '-1' },
    { code: E_MsgCode.ResNotEnough + E_ResId.Coin, msg: '不用这句' },
  ]);
  // Coin has a sentence of its own for a lack; Book has none, so its sentence is made from the
  // name.
  setRows(CDItemType, [
    { id: E_ResId.Coin, name: '金币', lackMsg: '金币不够啦' },
    { id: E_ResId.Book, name: '格斗书' },
  ]);
  setRows(CDPlayerProperty, [{ id: 7, type: '魅力' }]);
  // Some codes are a base plus an id: ResNotEnough + 9 finds no item and shows the bare id, '9不足'.
  // An unknown code such as 4711 is shown itself, while 0 and undefined fall back to the message.
  const cases: [code: number | string | undefined, tip: unknown][] = [
    ['TIMEOUT', undefined],
    [-1, undefined],
    [5002, undefined],
    [5001, '表中的话'],
    [E_MsgCode.MaxLevel, '已满级'],
    [E_MsgCode.ResNotEnough + E_ResId.Coin, '金币不够啦'],
    [E_MsgCode.ResNotEnough + E_ResId.Book, '格斗书不足'],
    [E_MsgCode.ResNotEnough + 9, '9不足'],
    [E_MsgCode.PropertyNotEnough + 7, '魅力不足'],
    [4711, 4711],
    [0, 'm'],
    [undefined, 'm'],
  ];
  for (const [code, tip] of cases) {
    // Cleared for each case, so that the first call belongs to it; undefined then means that no
    // toast was shown.
    tips.mockClear();
    ProtoComTip.addComTip({ err: { message: 'm', code } });
    expect(tips.mock.calls[0]?.[0], String(code)).toBe(tip);
  }
});
