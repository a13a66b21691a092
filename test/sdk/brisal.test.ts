/*
 * Runs the publisher's event tracking in a headless game against a local server. Direct calls,
 * changes to the player's data and game events end up as Brisal_Track_Event; the listener below
 * stores them in got and replies as the variable answer says. The tests let the clock run and then
 * compare what has arrived. Tracking is started once for the file, while each test gets a new
 * server and sign-in. As got is shared, the helpers that read it also empty it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../server/LocalServer';
import { ISync } from '../../src/api/event/ISync';
import { Loader } from '../../src/api/io/Loader';
import { CDHeroBase, CDShopGoods } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { Hero, Weapon } from '../../src/data/struct';
import { startHeadless } from '../../src/engine/testing';
import { Brisal_Track_Event, SDK_Brisal, type TrackEvent } from '../../src/sdk/brisal/SDK_Brisal';
import { sdkEvent, tellSDK } from '../../src/sdk/events';
import { E_HeroConfigId, E_MsgCode, E_ResId, E_SDKEvent, E_SyncEvent, E_WeaponType, E_WeChatShareType } from '../../src/shared/enums';
import { createWeapon, LENT_WEAPON, takeWeaponBack } from '../../src/wnds/new_guide/lentWeapon';
import { signIn, startServer } from '../support/server';
import { loadTables } from '../support/tables';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
let server: LocalServer;

/** The publisher: notes what it gets, and answers as it is told to. */
const got: TrackEvent[] = [];
let answer: boolean | null = true;
// With true or false the reply comes within the dispatch itself. With null the event stays
// unanswered, which leaves the sender waiting.
ISync.on(Brisal_Track_Event, got, (event, reply) => {
  got.push(event);
  if (answer !== null) reply(answer);
});
/**
 * Because splice empties got, a second call returns just what has come since the first; properties
 * have to be read before it.
 */
const names = (): string[] => got.splice(0).map(({ event }) => event);

// An earlier run has left these, one of them damaged.
const KEYS = ['a', 'b', 'c'].map((key) => `sdk_brisal_track_key_${key}`);
Loader.setLocalStorage('sdk_brisal_track_key_list', JSON.stringify(KEYS), true);
// The key doubles as the event's name, so arrivals can be compared with KEYS directly. The middle
// entry breaks off and cannot be parsed.
KEYS.forEach((key, i) => void Loader.setLocalStorage(key, i === 1 ? '{"event":' : JSON.stringify({ event: key, properties: {} }), true));
SDK_Brisal.init();

beforeEach(async () => {
  server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  ISync.dispatch(sdkEvent(E_SDKEvent.SDK_PlayerInfoLoaded));
  answer = true;
});

test('events outlive the run, and go one by one, in their order, after the next login', async () => {
  const done = vi.fn();
  tellSDK(E_SDKEvent.SDK_CreateRole, done);
  SDK_Brisal.track('second', { player_id: 'overwritten' });
  // 400 ms are enough for one event. The role creation still stands behind the stored ones, so
  // done has not been called yet.
  await t.run(400);
  expect([names(), done.mock.calls]).toEqual([[KEYS[0]], []]);
  await t.run(1500);
  // This has to precede names(), which empties got. The player_id given to track yields to that of
  // the signed-in player: 'overwritten' arrives as 's1_1'.
  expect(got.at(-1)?.properties).toEqual({ player_id: 's1_1', player_nickname: 'tester', server_id: 's1' });
  // KEYS[1] is the damaged entry: it costs one warning and is left out, without holding up the
  // events behind it.
  expect([names(), done.mock.calls.length]).toEqual([[KEYS[2], '#role_create', 'second'], 1]);
  expect(warn.mock.calls).toEqual([[expect.stringMatching(/info = \{"event":; error = .*SyntaxError/)]]);
  expect(Loader.getLocalStorage('sdk_brisal_track_key_list', true)).toBe('[]');
});

test('an event that is not answered is sent again after 16 seconds, a refused one behind the others', async () => {
  answer = null;
  for (const event of ['a', 'b', 'c']) SDK_Brisal.track(event);
  // 15 s stay below the limit of 16 s, so 'a' has gone out once. The next 1.5 s pass it, the
  // repeat is refused, and 'a' moves behind 'b' and 'c'.
  await t.run(15_000);
  answer = false;
  await t.run(1500);
  answer = true;
  expect(names()).toEqual(['a', 'a']);
  await t.run(1500);
  expect(names()).toEqual(['b', 'c', 'a']);
});

test('what the player gains and spends is told, each with its reason', async () => {
  const { player } = server.roles.all[0];
  const before = MyServer.sdPlayer.getRes(E_ResId.Diamond);
  // Runs one action, gives the queue 1.5 s and merges each event's name with its properties,
  // emptying got for the next use.
  const call = async (run: () => unknown): Promise<Record<string, unknown>[]> => {
    run();
    await t.run(1500);
    return got.splice(0).map(({ event, properties }) => ({ event, ...properties }));
  };
  const goods = CDShopGoods.dataMap.getValues().find((one) => one.currencyType[0] === E_ResId.Diamond && one.buyPrice[0] > 0);
  const [goodsId, price] = [goods?.id ?? 0, goods?.buyPrice[0] ?? 0];

  // These changes are made to the server's player, and the client reports them with the purchase.
  // The diamonds count as one net movement: at a price of 60 it would be 1000 - 60 = 940.
  player.putRes(E_ResId.Diamond, before + 1000);
  for (const configId of [E_HeroConfigId.LvBu, E_HeroConfigId.DiaoChan]) player.heroMgr.putHero(configId, Hero.create({ configId }));
  const bought = await call(() => MyServer.wsClient?.callApi('shop/BuyGoods', { goodsId, currencyType: E_ResId.Diamond, buyCount: 1 }));
  expect(bought).toMatchObject([
    { event: 'HeroOwned', hero_name: CDHeroBase.getData(E_HeroConfigId.LvBu)?.name },
    { event: 'HeroOwned', hero_name: CDHeroBase.getData(E_HeroConfigId.DiaoChan)?.name },
    { event: 'DiamondFlow', diamondflow_update_type: '产出', diamondflow_num: 1000 - price, diamondflow_way: `购买商品-${goods?.name}` },
  ]);

  // The client last saw before + 1000 - price, so going back to before is a loss. Without a
  // purchase to name, the reason is the call whose answer brought the change.
  player.putRes(E_ResId.Diamond, before);
  player.putRes(E_ResId.Coin, 1e6);
  const spent = await call(() => MyServer.wsClient?.callApi('other/GetStorage', { key: 'k' }));
  const flow = { event: 'DiamondFlow', diamondflow_update_type: '消耗', diamondflow_new_num: before, diamondflow_way: 'other/GetStorage' };
  // toMatchObject also compares the length of arrays, so this shows that the million coins cause
  // no event.
  expect(spent).toMatchObject([flow]);
});

test('of a weapon that a lesson lends the publisher hears when it is won, and of others meanwhile', async () => {
  const { player } = server.roles.all[0];
  // Makes the server send the player again and keeps the ids of UnlockWeapon events; whatever else
  // arrived is dropped.
  const unlocked = async (): Promise<unknown[]> => {
    server.sessionOf(player.playerId)?.pushPlayer();
    await t.run(3000);
    return got.splice(0).flatMap(({ event, properties }) => (event === 'UnlockWeapon' ? [properties.weapon_id] : []));
  };
  createWeapon();
  expect(await unlocked()).toEqual([]);
  const other = E_WeaponType.PaoPaoQiang;
  player.weaponMgr.putWeapon(other, Weapon.create({ id: other, level: 1 }));
  expect(await unlocked()).toEqual([other]);
  // While only the lesson has handed out the weapon, nothing is told. Its unlock counts once the
  // server's player owns it too.
  player.weaponMgr.putWeapon(LENT_WEAPON, Weapon.create({ id: LENT_WEAPON, level: 1 }));
  expect(await unlocked()).toEqual([LENT_WEAPON]);
  takeWeaponBack();
});

test('a step of the tutorial is told once; after three failures the next completion tells it again', async () => {
  const call = vi.spyOn(MyServer.wsClient ?? Object.prototype, 'callApi' as never);
  SDK_Brisal.lastGuide = () => 'Battle_ToAutoFight';
  // The server refuses each attempt. Two completions are announced in a row, yet the calls stop at
  // three, so the second does not start a series of its own.
  server.trouble.refusals.set('guide/BeginnerGuide', E_MsgCode.ParamError);
  ISync.dispatch(E_SyncEvent.GuideNewComplete);
  ISync.dispatch(E_SyncEvent.GuideNewComplete);
  await t.run(300);
  expect(call).toHaveBeenCalledTimes(3);
  server.trouble.refusals.clear();
  // With the refusal lifted, the first completion makes the fourth call and succeeds; the second
  // adds none, as the step has now been told.
  for (let i = 0; i < 2; i++) {
    ISync.dispatch(E_SyncEvent.GuideNewComplete);
    await t.run(100);
  }
  expect(call).toHaveBeenCalledTimes(4);
});

test('places have names', () => {
  const { ClickGold, EnumCount } = E_WeChatShareType;
  // A value without a name becomes a prefix and its number. The 16 is EnumCount + 1, so EnumCount
  // is 15.
  expect([SDK_Brisal.getSharePoint(ClickGold), SDK_Brisal.getSharePoint(0), SDK_Brisal.getPlayAdPoint(EnumCount + 1)]).toEqual([
    'ClickGold',
    'unknown_share_0',
    'unknown_ad_16',
  ]);
});
