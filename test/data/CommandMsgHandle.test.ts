/*
 * Gives server commands to CommandMsgHandle and compares everything it sets off with an expected
 * list. Hooks, server calls and async events all write into one array, so their order is checked
 * too. Server calls stay open until a test answers them, which lets a test choose the order of the
 * answers.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CommandMsgHandle, commandHooks } from '../../src/data/CommandMsgHandle';
import { Player } from '../../src/data/struct';
import { E_AsyncEvent, E_Command, E_GameFeature } from '../../src/shared/enums';

/**
 * An entry is either a path with its request, or the name of a note followed by its arguments.
 */
const done: unknown[][] = [];
/** Answers of the server, by the test. */
const waiting: ((player?: object) => void)[] = [];
const hub = {
  sdPlayer: Player.create(),
  wsClient: {
    callApi: (path: string, request: object) =>
      new Promise<{ isSucc: true; res: unknown }>((resolve) => {
        // The call is recorded at once, but its promise stays open until the test calls the
        // matching entry of waiting. The indexes of waiting follow the order of the calls.
        done.push([path, request]);
        waiting.push((player) => resolve({ isSucc: true, res: { player } }));
      }),
  },
  bOfflineTipWndExist: false,
};
/**
 * setImmediate comes after the pending promise callbacks, so whatever the handler does once an
 * answer is in has happened by then.
 */
const settle = (): Promise<void> => new Promise((resolve) => setImmediate(resolve));

/**
 * Not emptied between tests: the case of the closed mode has to run before the test that adds
 * TimeExtreme.
 */
const unlocked = new Set<E_GameFeature>();
const note =
  (name: string) =>
  (...args: unknown[]): void =>
    void done.push([name, ...args]);

beforeEach(() => {
  // Also puts the shared hub back after a test that has replaced it in commandHooks.
  assign(commandHooks, {
    hub,
    addShowNewCustomer: note('customers'),
    addAttention: note('notice'),
    isFeatureUnlock: (_: unknown, feature: E_GameFeature) => unlocked.has(feature),
    lightGuildBadge: note('badge'),
    checkRankBadges: note('ranks'),
    tipOffLine: note('offline'),
    meetBigStar: note('star'),
  });
  hub.sdPlayer = Player.create({ playerId: 'p1', res: { 1025: 1 } });
  // The listeners below are new functions for each test, so those of the test before have to go
  // first, or an event could be recorded twice.
  IAsync.offCaller(hub);
  IAsync.on(E_AsyncEvent.OpenLimitGiftWnd, hub, (...args) => note('gift')(...args));
  IAsync.on(E_AsyncEvent.ServerPaySuccess, hub, (...args) => note('paid')(...args));
  IAsync.on(E_AsyncEvent.ProtoApiName, hub, (...args) => note('cause')(...args));
  // A fixed time, which comes back as the last argument of the star: 'm1', 3, 5000.
  vi.spyOn(ITimer, 'getServerTime').mockReturnValue(5000);
  done.length = 0;
  waiting.length = 0;
});

const offer = { id: 31, operateType: 2, operateParam: 7 };
// The whole record is compared, so an empty list means that the command caused no call, hook or
// event at all.
test.each<[string, E_Command, unknown, unknown[][]]>([
  ['mail', E_Command.AsyncMail, undefined, [['mail/AsyncMail', {}]]],
  ['customers', E_Command.UnlockCustomer, [1003], [['customers', [1003]]]],
  ['no customers', E_Command.UnlockCustomer, [], []],
  ['a notice', E_Command.NoticeBar, { content: '恭喜' }, [['notice', '恭喜']]],
  ['a notice of a hero who is kept back', E_Command.NoticeBar, { content: '获得梵高' }, []],
  ['a notice of a closed mode', E_Command.NoticeBar, { content: '星际极限挑战开始' }, []],
  [
    'a gift',
    E_Command.TimeGiftPackage,
    offer,
    [
      ['shop/CheckTimeGiftPackage', { operateType: 2, operateParam: 7, isPush: false }],
      ['gift', 31, true],
    ],
  ],
  ['a customer', E_Command.PushCustomer, undefined, []],
  ['a badge', E_Command.AsyncRedPoint, 12, [['badge', 12]]],
  ['no badge', E_Command.AsyncRedPoint, 0, []],
  ['ranks', E_Command.AsyncRankData, undefined, [['ranks']]],
  ['activities', E_Command.AsyncActivity, undefined, [['activity/AsyncActivity', {}]]],
  ['offline', E_Command.ForceOffline, undefined, [['offline', '您的账号已在其他设备登录，请重新登录']]],
  ['a star', E_Command.MeetingStar, { id: 'm1', configId: 3 }, [['star', 'm1', 3, 5000]]],
  ['a rank', E_Command.UpdateRank, undefined, [['activity/UpdateRank', {}]]],
  ['a payment', E_Command.PaySuccess, { orderId: 'o1' }, [['paid', 'o1']]],
  ['a payment without order', E_Command.PaySuccess, {}, []],
])('%s', async (_, command, params, expected) => {
  CommandMsgHandle.handle({ command, params });
  // Answers without a player, and only the calls that have been made by now; a call made after an
  // await would stay open.
  for (const answer of waiting) answer();
  await settle();
  expect(done).toEqual(expected);
});

test('a mode that is open is announced, a second offline dialog is not, an unknown command is reported', () => {
  unlocked.add(E_GameFeature.TimeExtreme);
  CommandMsgHandle.handle({ command: E_Command.NoticeBar, params: { content: '星际极限挑战开始' } });
  // A copy, so that the shared hub keeps its false for other tests.
  commandHooks.hub = { ...hub, bOfflineTipWndExist: true };
  CommandMsgHandle.handle({ command: E_Command.ForceOffline });
  expect(done).toEqual([['notice', '星际极限挑战开始']]);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  CommandMsgHandle.handle({ command: 99 });
  expect(error).toHaveBeenCalledWith('error command');
  error.mockRestore();
});

test('the latest state wins, whatever order the answers come in; another player is left alone', async () => {
  // Kept because hub.sdPlayer is replaced further down, and the old player is still checked
  // afterwards.
  const { sdPlayer } = hub;
  const state = (amount: number): object => ({ playerId: 'p1', res: { 1025: amount } });
  CommandMsgHandle.handle({ command: E_Command.AsyncPlayer });
  CommandMsgHandle.handle({ command: E_Command.AsyncPlayer, params: { apiName: 'task/X' } });
  // The second request is answered first and sets 3. The answer to the first comes late with 2 and
  // must not overwrite it.
  waiting[1](state(3));
  await settle();
  waiting[0](state(2));
  await settle();
  expect(sdPlayer.getRes(1025)).toBe(3);
  // The first two entries are the server calls themselves. Only the command that named an apiName
  // adds a cause.
  expect(done.slice(2)).toEqual([['cause', 'task/X', {}]]);

  CommandMsgHandle.handle({ command: E_Command.AsyncPlayer });
  // The player is exchanged while the third request is still open. Its 4 must reach neither the
  // old player, who keeps 3, nor the new one, who keeps 50.
  hub.sdPlayer = Player.create(state(50));
  waiting[2](state(4));
  await settle();
  expect([sdPlayer.getRes(1025), hub.sdPlayer.getRes(1025)]).toEqual([3, 50]);
});
