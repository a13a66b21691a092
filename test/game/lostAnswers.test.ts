// What is asked for happens once, and the player hears of it, whatever becomes of the line. Counted on the server's player.
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../src/api/nodes/wnd/WndNetLoading';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDEnergyBoss, CDShopGoods } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { WeaponMgr } from '../../src/data/struct';
import { HeadlessMiniGame } from '../../src/engine/platform/HeadlessMiniGame';
import { Reconnect } from '../../src/game/Reconnect';
import { E_HeroConfigId, E_LevelType, E_ResId, E_TaskType } from '../../src/shared/enums';
import { SDReward } from '../../src/shared/server_data/SDReward';
import { BDWorld } from '../../src/wnds/battle/data/BDWorld';
import { launchParam } from '../../src/wnds/battle/modes/launch';
import { WndBattleLose } from '../../src/wnds/battle/ui/WndBattleLose';
import { BIZSync } from '../../src/wnds/business/data/BIZSync';
import { BIZWorld } from '../../src/wnds/business/data/BIZWorld';
import { WndConfirmDialog } from '../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../src/wnds/com/WndGetReward';
import { WndDominatorBattle } from '../../src/wnds/dominator/WndDominatorBattle';
import { WndDominatorResult } from '../../src/wnds/dominator/WndDominatorResult';
import { onChange } from '../../src/wnds/kit/follow';
import { ask, buy, lookUp } from '../../src/wnds/kit/requests';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { createWeapon, isLent, LENT_WEAPON, takeWeaponBack, useLentWeapon } from '../../src/wnds/new_guide/lentWeapon';
import { openBattle } from '../support/battleWindow';
import { modePlayer } from '../support/modes';
import { stateOf } from '../support/player';
import { signIn } from '../support/server';

/**
 * Each deed in DEEDS is done under each trouble in TROUBLES, and the change of the server's player
 * is compared with what the deed should cost or bring. Further tests load the page anew, log out,
 * keep the line down or let the server fall silent. Mostly the client's player must end up equal
 * to the server's, and nothing may be left waiting. One device, one server and one player serve
 * all the tests, so each test has to undo its troubles, listeners and changed flags.
 */
const { t, role, server, give, find } = await modePlayer();
const { Coin, Diamond, Energy, DominatorTest, EnergyCrystals } = E_ResId;
const { trouble } = server;
GuideMain.GUIDE_ENABLE = false;
Reconnect.init();

beforeEach(async () => {
  // The business has no maps here, and a full device complains.
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockImplementation(() => {});
  // Fixed amounts let later tests name plain results: 1000 diamonds less one purchase of 80 are
  // 920. The console is silenced anew each time because restoreAllMocks ends that too.
  await give(() => {
    for (const id of [Coin, Diamond, DominatorTest]) role.putRes(id, 1000);
    for (const id of [Energy, EnergyCrystals]) role.putRes(id, 0);
    role.battleMgr.energyChallenge.level = 1;
  });
});

/**
 * The price of 80 is what the expected 920 and 840 rest on; without such goods the test fails here
 * rather than at a puzzling balance.
 */
const goods = (): CDShopGoods =>
  CDShopGoods.dataMap.getValues().find(({ currencyType, buyPrice }) => currencyType[0] === Diamond && buyPrice[0] === 80) ?? expect.fail();

/** Most of its price comes back when it is lost. */
async function payFight(): Promise<void> {
  // The fight takes all 10, and a loss gives 9 back. As this runs before the balances are noted, a
  // lost battle counts as +9.
  await give(() => role.putRes(Energy, 10));
  ask('battle/energy/UseEnergy', { levelType: E_LevelType.NormalLevel });
  await t.run(100);
}

/**
 * The coins are noted on the client's side as not yet confirmed; the server hears of them only
 * through BIZSync or the end of the business.
 */
const earn = (coins: number): void => SDReward.addResNum(MyServer.sdPlayer.business.income.unConfirm, Coin, coins);

/**
 * These run just after the deed has begun, and the caller does not wait for them. Delays and lost
 * answers are reset by the caller, but a line that is taken down must be put up again here.
 */
const TROUBLES: Record<string, () => unknown> = {
  'no trouble': () => {},
  'a lost answer': () => (trouble.lostAnswers = 1),
  'two lost answers': () => (trouble.lostAnswers = 2),
  'late answers': () => (trouble.delayMs = 6500),
  'an answer that others overtake': async () => {
    // The deed's answer is caught by the delay within the first 200 ms; the two reads that follow
    // are answered without delay and so arrive before it.
    trouble.delayMs = 1500;
    await t.run(200);
    trouble.delayMs = 0;
    for (const key of ['a', 'b']) MyServer.wsClient?.callApi('other/GetStorage', { key });
  },
  "the device's clock set back": () =>
    vi.spyOn(t.platform, 'now').mockImplementation(() => Math.round(t.platform.clock.now) - E_Timer.Hour),
  'a full device': () =>
    vi.spyOn(t.platform.storage, 'setItem').mockImplementation(() => {
      throw new Error('full');
    }),
  'no line for three seconds': async () => {
    // The line is marked as down before it is dropped, or the client could connect again at once.
    trouble.isDown = true;
    server.dropLines();
    await t.run(3000);
    trouble.isDown = false;
  },
  'a second drop while signing in': async () => {
    trouble.lostAnswers = 1;
    // The lost answer makes the client connect again. The drop has to fall between the new
    // connection and the end of the sign-in, hence the two waits.
    await t.until(() => Reconnect.inProcessReConnect);
    await t.until(() => MyServer.wsClient?.isConnected);
    server.dropLines();
  },
};

/**
 * The changes are differences on the server's player, and a resource that is not named must stay
 * as it was. What shows returns is the window by which the player hears of the deed.
 */
const DEEDS: Record<
  string,
  { prepare?: () => Promise<void>; begin: () => unknown; changes: Partial<Record<E_ResId, number>>; shows?: () => unknown }
> = {
  'a purchase': { begin: () => buy(goods()), changes: { [Diamond]: -80 }, shows: () => find(WndGetReward) },
  income: {
    async begin() {
      // Sixty seconds at 10 coins make the 600 below. Reports go out along the way, so a trouble
      // can hit one in the middle, and sendRest hands over what is left.
      for (let second = 0; second < 60; second++) {
        earn(10);
        BIZSync.updateIncome();
        await t.run(1000);
      }
      BIZSync.sendRest();
    },
    changes: { [Coin]: 600 },
  },
  'a lost battle': {
    prepare: payFight,
    async begin() {
      const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
      const { world } = await openBattle(t, 1, { chapterId, bossLevel }, MyServer.sdPlayer);
      BDWorld.complete(world, false);
    },
    changes: { [Energy]: 9 },
    shows: () => find(WndBattleLose),
  },
  'a dominator beaten': {
    async begin() {
      const { id, chapterId, bossLevel } = CDEnergyBoss.dataMap.getValues()[0];
      const place = { battleConfigId: id, chapterId, bossLevel };
      const { world } = WndDominatorBattle.open(launchParam([E_HeroConfigId.CaoCao], place)).battleLayer;
      assign(world.bossBattle, { dominatorSkillSelectDone: true });
      BDWorld.complete(world, true);
    },
    changes: { [DominatorTest]: -1, [EnergyCrystals]: 100 },
    shows: () => find(WndDominatorResult),
  },
};

test.each(Object.keys(DEEDS).flatMap((deed) => Object.keys(TROUBLES).map((name) => [deed, name])))('%s, with %s', async (deed, name) => {
  const { prepare, begin, changes, shows } = DEEDS[deed];
  await prepare?.();
  const ids = [Coin, Diamond, Energy, DominatorTest, EnergyCrystals];
  // Noted after the preparation, so that only the deed itself is measured.
  const before = ids.map((id) => role.getRes(id));
  const rewards = vi.spyOn(WndGetReward, 'open');
  // Not awaited yet, since the trouble must strike while the deed is under way.
  const running = begin();
  // Its request is on the way, or soon will be.
  TROUBLES[name]();
  await running;
  // Longer than the longest delay of 6500 ms, with time left to connect and ask again. The second
  // wait, without delays, lets the last answers in before anything is compared.
  await t.run(16_000);
  assign(trouble, { delayMs: 0, lostAnswers: 0 });
  await t.run(8000);
  expect(ids.map((id, i) => role.getRes(id) - before[i])).toEqual(ids.map((id) => changes[id] ?? 0));
  expect(stateOf(MyServer.sdPlayer)).toEqual(stateOf(role));
  // A deed with a window must have shown it, and no dialog may be left asking the player to act.
  expect([!!shows?.(), find(WndConfirmDialog)]).toEqual([!!shows, null]);
  expect(rewards.mock.calls.length).toBeLessThan(2);
  vi.restoreAllMocks();
});

test.each(Object.keys(DEEDS))('%s, and the page is loaded anew before the answer', async (deed) => {
  const { prepare, begin, changes } = DEEDS[deed];
  await prepare?.();
  const ids = [Coin, Diamond, Energy, DominatorTest, EnergyCrystals];
  const before = ids.map((id) => role.getRes(id));
  // The answer takes 500 ms and the page is gone after 100, so the client never sees it. What the
  // device has kept is delivered again after the sign-in and must not count twice.
  trouble.delayMs = 500;
  await begin();
  await t.run(100);
  WndMgr.clear();
  MyServer.init();
  trouble.delayMs = 0;
  await signIn(t);
  MyServer.deliverKept();
  await t.run(1000);
  expect(ids.map((id, i) => role.getRes(id) - before[i])).toEqual(ids.map((id) => changes[id] ?? 0));
  expect(stateOf(MyServer.sdPlayer)).toEqual(stateOf(role));
});

test.each([
  ['the line is up', () => {}],
  ['the answer is lost', () => (trouble.lostAnswers = 1)],
  [
    'the line is down',
    () => {
      trouble.isDown = true;
      server.dropLines();
    },
  ],
])('what was collected just before the logout is there at the next login, when %s', async (_, begin) => {
  const world = BIZWorld.create();
  world.putPause('test', 1);
  const before = role.getRes(Coin);
  earn(500);
  begin();
  // Nothing here calls sendRest: ending the world has to hand over the 500 coins, even with no
  // line to send them on.
  BIZWorld.destroy();
  MyServer.init();
  await t.run(1000);
  assign(trouble, { isDown: false, lostAnswers: 0 });
  await signIn(t);
  MyServer.deliverKept();
  await t.run(1000);
  expect([role.getRes(Coin) - before, MyServer.sdPlayer.getRes(Coin)]).toEqual([500, before + 500]);
  // An empty list means that the deed was answered and is no longer kept for a further login.
  expect(MyServer.deliverKept()).toEqual([]);
});

test('what can never be sent is told at once, and not tried again', async () => {
  const reply = MyServer.deliver('other/GetStorage', { key: 1 as never });
  await t.run(100);
  // The reply stands first in the race, so it wins if it is settled by now; a reply still pending
  // would give null and fail instead of hanging.
  expect(await Promise.race([reply, null])).toMatchObject({ err: { code: 'INPUT_DATA_ERR' } });
});

test.each(['settle', 'change'] as const)('what is done counts once, though the server has a fault behind it (%s)', async (step) => {
  const session = server.sessionOf(role.playerId) as unknown as Record<typeof step, () => void>;
  // The fault strikes in a step of the session around the deed, so the client may have to ask
  // again for something already done.
  const fault = vi.spyOn(session, step).mockImplementation(() => {
    throw new Error('a fault');
  });
  const purchase = MyServer.deliver('shop/BuyGoods', { goodsId: goods().id, currencyType: Diamond, buyCount: 1 });
  earn(100);
  for (let second = 0; second < 30; second++) {
    BIZSync.updateIncome();
    await t.run(1000);
  }
  fault.mockRestore();
  // One purchase and one income: 1000 - 80 = 920 diamonds and 1000 + 100 = 1100 coins, however
  // often they were sent in the thirty seconds.
  expect([(await purchase).isSucc, role.getRes(Diamond), role.getRes(Coin)]).toEqual([true, 920, 1100]);
});

test('under one number everything is done once, refusals too', async () => {
  const call = async (goodsId: number) => {
    // The goods' id also serves as the number of the call, so a second call with the same id is a
    // repeat and not a new purchase.
    const reply = MyServer.wsClient?.callApi('shop/BuyGoods', { goodsId, currencyType: Diamond, buyCount: 1 }, goodsId);
    await t.run(100);
    // The change is left out of the comparison; the rest of the answer, the error and the balance
    // must be the same both times.
    const { change: _change, ...res } = (await reply)?.res ?? {};
    return [res, (await reply)?.err, role.getRes(Diamond)];
  };
  // The first id is bought and the second is refused. A repeat that bought again would show 840
  // diamonds instead of 920.
  for (const id of [goods().id, 987_654]) expect(await call(id)).toEqual(await call(id));
  expect(role.getRes(Diamond)).toBe(920);
});

test('a tap shows that it waits, and what the game tells by itself does not', async () => {
  trouble.delayMs = 500;
  const deed = { taskType: E_TaskType.CustomerChat, value: 1 };
  MyServer.report('task/StatisticsTaskByClient', deed);
  // The list holds a key for each request that the player is shown to be waiting for: report adds
  // none, ask adds one until its answer is there.
  expect(WndNetLoading.showKeyList).toEqual([]);
  ask('task/StatisticsTaskByClient', deed);
  expect(WndNetLoading.showKeyList).toHaveLength(1);
  await t.run(1000);
  trouble.delayMs = 0;
  expect(WndNetLoading.showKeyList).toEqual([]);

  // Nor that it was refused.
  const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
  // The server refuses these ids. Sent by report, the refusal stays silent; sent by ask, it gives
  // one tip.
  const refused = { venueId: 0, customerId: 0 };
  MyServer.report('business/venue/training/VenueAddTrainingCustomer', refused);
  await t.run(100);
  expect(tips).not.toHaveBeenCalled();
  ask('business/venue/training/VenueAddTrainingCustomer', refused);
  await t.run(100);
  expect(tips).toHaveBeenCalledOnce();
  tips.mockRestore();
});

test('a server that knows no numbers is asked once, and then what is true', async () => {
  // Without numbers a repeat could buy twice. So the caller gets a TIMEOUT although the purchase
  // was made, and the client learns the true balance of 920 by reading the player again.
  MyServer.knowsDeeds = false;
  trouble.delayMs = 6500;
  const reply = MyServer.deliver('shop/BuyGoods', { goodsId: goods().id, currencyType: Diamond, buyCount: 1 });
  await t.run(6100);
  trouble.delayMs = 0;
  await t.run(7000);
  expect([(await reply).err?.code, role.getRes(Diamond), MyServer.sdPlayer.getRes(Diamond)]).toEqual(['TIMEOUT', 920, 920]);
  MyServer.knowsDeeds = true;
});

test.each([true, false])(
  'a line whose end the platform does not tell comes back at once, and all goes out in its order (%s)',
  async (knowsDeeds) => {
    t.platform.miniGame = new HeadlessMiniGame(t.platform.clock);
    MyServer.knowsDeeds = knowsDeeds;
    const tips = vi.spyOn(SuspendTip, 'add');
    // The error is raised by hand on the socket, as the only sign that the line has ended.
    MyServer.wsClient?.['socket']?.onError?.();
    buy(goods());
    const friends = lookUp('friend/GetFriendList', {});
    expect(WndNetLoading.showKeyList).toHaveLength(2);
    const key = `word${role.playerId}`;
    // Nine words, 30 ms apart, are spread over the time of the reconnect. Each overwrites the one
    // before, so a final '9' shows that the last one sent also arrived last.
    for (let value = 1; value <= 9; value++) {
      void MyServer.deliver('other/SetStorage', { key, value: `${value}` });
      await t.run(30);
    }
    await t.run(500);
    expect([role.getRes(Diamond), !!(await friends), server.roles.all[0].storage[key]]).toEqual([920, true, '9']);
    expect([WndNetLoading.showKeyList, tips.mock.calls]).toEqual([[], []]);
    t.platform.miniGame = null;
    MyServer.knowsDeeds = true;
  },
);

describe.each([true, false])('while the line comes back to a server that knows numbers (%s)', (knowsDeeds) => {
  // The getter holds the value fixed through each new sign-in. The empty setter is needed because
  // assigning to a property with only a getter throws in strict mode.
  beforeAll(() => void Object.defineProperty(MyServer, 'knowsDeeds', { get: () => knowsDeeds, set() {}, configurable: true }));
  afterAll(() => void Object.defineProperty(MyServer, 'knowsDeeds', { value: true, writable: true, configurable: true }));
  const lose = async (): Promise<void> => {
    trouble.isDown = true;
    server.dropLines();
    await t.run(50);
  };

  test('what is asked for goes out later, once and in its order, and the player sees that it waits', async () => {
    const tips = vi.spyOn(SuspendTip, 'add');
    const said: unknown[] = [];
    // A listener gets each new client, so the calls are noted on whichever line they go out. It
    // has to be popped at the end, or later tests would go on noting.
    MyServer.listeners.push(({ flows }) =>
      flows.preCallApiFlow.push((call) => {
        if (call.name === 'other/SetStorage') said.push((call.request as { value: string }).value);
        return call;
      }),
    );
    const say = (value: string): unknown => MyServer.deliver('other/SetStorage', { key: 'word', value });
    await lose();
    say('first');
    MyServer.report('task/StatisticsTaskByClient', { taskType: E_TaskType.CustomerChat, value: 1 });
    expect(WndNetLoading.showKeyList).toEqual([]);
    buy(goods());
    const friends = lookUp('friend/GetFriendList', {});
    expect(WndNetLoading.showKeyList).toHaveLength(2);
    // The delay stretches the time between the connection and the end of the sign-in, so that
    // 'second' is said just when the line stands but is not ready.
    Object.assign(trouble, { isDown: false, delayMs: 300 });
    await t.until(() => MyServer.wsClient?.isConnected);
    // The server would refuse it, and the player read that his login has expired.
    MyServer.wsClient?.callApi('player/GetPlayer', {});
    say('second');
    await t.until(() => MyServer.isReady);
    say('last');
    trouble.delayMs = 0;
    await t.run(1000);
    MyServer.listeners.pop();
    expect([said, role.getRes(Diamond), !!(await friends)]).toEqual([['first', 'second', 'last'], 920, true]);
    expect([WndNetLoading.showKeyList, tips.mock.calls]).toEqual([[], []]);
  });

  test.each(Object.keys(DEEDS))('%s counts once, and the player hears of it', async (deed) => {
    const { prepare, begin, changes, shows } = DEEDS[deed];
    await prepare?.();
    const ids = [Coin, Diamond, Energy, DominatorTest, EnergyCrystals];
    const before = ids.map((id) => role.getRes(id));
    // Windows of earlier tests are closed, so that one found at the end belongs to this deed.
    WndMgr.clear();
    await lose();
    // The deed begins with no line at all and is awaited only after the line may come back, since
    // some deeds take a minute of their own.
    const running = begin();
    await t.run(2000);
    trouble.isDown = false;
    await running;
    await t.run(3000);
    expect(ids.map((id, i) => role.getRes(id) - before[i])).toEqual(ids.map((id) => changes[id] ?? 0));
    expect([!!shows?.(), WndNetLoading.showKeyList]).toEqual([!!shows, []]);
  });

  test.each([
    ['breaks', 100, () => server.dropLines()],
    ['falls silent', 5900, () => {}],
    [
      'is left, and ends when the next one stands,',
      100,
      () => {
        // With a close that does nothing, the old line stays open while the next one is begun, as
        // on a platform that is slow to end it.
        Object.assign(MyServer.wsClient?.['socket'] ?? {}, { close() {} });
        Reconnect['begin']();
      },
    ],
  ])('a question is put again when the line %s before the answer', async (_what, ms, hurt) => {
    trouble.delayMs = 6500;
    const friends = lookUp('friend/GetFriendList', {});
    await t.run(ms);
    trouble.delayMs = 0;
    hurt();
    await t.run(3000);
    expect([!!(await friends), WndNetLoading.showKeyList]).toEqual([true, []]);
  });

  test('nothing waits any longer than the login lasts', async () => {
    await lose();
    const answers = [ask('shop/BuyGoods', { goodsId: goods().id, currencyType: Diamond, buyCount: 1 }), lookUp('friend/GetFriendList', {})];
    await t.run(15_000);
    expect(find(WndConfirmDialog)).not.toBeNull();
    WndMgr.clear();
    MyServer.init();
    // The new start answers with null whatever still waits, so no caller hangs and no loading sign
    // stays.
    expect([await Promise.all(answers), WndNetLoading.showKeyList]).toEqual([[null, null], []]);
    trouble.isDown = false;
    await signIn(t);
    await t.run(1000);
    // The purchase was given up with the old login; sent after the new one, it would leave 920.
    expect(role.getRes(Diamond)).toBe(1000);
  });
});

describe('a server that says nothing on a line that works', () => {
  const silence = async (ms: number): Promise<void> => {
    // A delay far beyond any test stands for silence: the requests still arrive and are carried
    // out, but their answers do not come.
    trouble.delayMs = 1e9;
    await t.run(ms);
    trouble.delayMs = 0;
  };

  test('is told of each income once, and holds up the next one for a minute at most', async () => {
    earn(500);
    BIZSync.sendRest();
    earn(70);
    trouble.delayMs = 1e9;
    // The 500 coins are on their way when the 70 are earned. Within the 90 seconds the 70 must go
    // out too, though the first answer is still missing: 1000 + 500 + 70 = 1570.
    for (let second = 0; second < 90; second++) {
      BIZSync.updateIncome();
      await t.run(1000);
    }
    expect([MyServer.sdPlayer.business.income.unConfirm.getRes(Coin), role.getRes(Coin)]).toEqual([0, 1570]);
    trouble.delayMs = 0;
    await t.run(25_000);
    expect([role.getRes(Coin), MyServer.sdPlayer.getRes(Coin)]).toEqual([1570, 1570]);
  });

  test('tells once what is true now, however many deeds have waited', async () => {
    const deeds = ['a', 'b', 'c'].map((key) => MyServer.report('other/SetStorage', { key: key + role.playerId, value: 'x' }));
    await silence(7000);
    const reads = vi.fn();
    MyServer.listeners.push(({ flows }) =>
      flows.preCallApiFlow.push((call) => {
        if (call.name === 'player/GetPlayer') reads();
        return call;
      }),
    );
    server.dropLines();
    await t.run(20_000);
    MyServer.listeners.pop();
    // Three deeds have waited, yet the player is read once and not three times.
    expect([(await Promise.all(deeds)).every(({ isSucc }) => isSucc), reads.mock.calls.length]).toEqual([true, 1]);
  });

  test('lets the player go after a minute; what he tries again he hears of, and pays once', async () => {
    const request = { goodsId: goods().id, currencyType: Diamond, buyCount: 1 };
    const codes = [MyServer.deliver('shop/BuyGoods', request)];
    await silence(65_000);
    // The same request after a TIMEOUT is taken as another try at the first purchase, so the
    // balance stays at 920. Once that has been answered, the same request is a new purchase and
    // leaves 840.
    codes.push(MyServer.deliver('shop/BuyGoods', request));
    await t.run(100);
    expect([(await codes[0]).err?.code, (await codes[1]).isSucc, role.getRes(Diamond)]).toEqual(['TIMEOUT', true, 920]);
    MyServer.deliver('shop/BuyGoods', request);
    await t.run(100);
    expect(role.getRes(Diamond)).toBe(840);
  });

  test('holds up no later login, which still hears how a battle went', async () => {
    await payFight();
    const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
    const lost = { chapterId, bossLevel, isPass: false, heroIdArr: [], skillIdArr: [], skillMonsterCount: 0, skillBossCount: 0 };
    // isKept makes the deed outlive the login: the first caller gets a TIMEOUT, and deliverKept
    // hands it to the next login, where its answer arrives.
    const end = MyServer.deliver('battle/PassBossLevel', lost, { isKept: true });
    await silence(65_000);
    MyServer.init();
    await signIn(t);
    const [kept] = MyServer.deliverKept();
    await silence(5000);
    expect([(await end).err?.code, WndNetLoading.showKeyList]).toEqual(['TIMEOUT', []]);
    await t.run(20_000);
    expect([(await kept).isSucc, role.getRes(Energy), MyServer.deliverKept()]).toEqual([true, 9, []]);
  });
});

test('the weapon of a lesson stays in the hand when the line breaks', async () => {
  role.weaponMgr.removeWeapon(LENT_WEAPON, true);
  // With nothing to change, this only brings the client up to date with the removal above.
  await give(() => {});
  createWeapon();
  let isShown = true;
  // Whenever the weapons change, as when the player is read again after a drop, this notes whether
  // the lent one is still there.
  onChange({}, () => (isShown = isLent(LENT_WEAPON)), WeaponMgr);
  server.dropLines();
  await t.run(2000);
  expect(isShown).toBe(true);
  useLentWeapon();
  server.dropLines();
  await t.run(2000);
  expect([isLent(LENT_WEAPON), MyServer.sdPlayer.weaponMgr.useWeaponId]).toEqual([true, LENT_WEAPON]);
  takeWeaponBack();
  // Once it is taken back, the client's player equals the server's again, so the loan leaves no
  // trace.
  expect(stateOf(MyServer.sdPlayer)).toEqual(stateOf(role));
});
