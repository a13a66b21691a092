/*
 * Follows the state of a player from a server copy or a list of changes down to the events that
 * screens receive. syncPlayer takes a whole copy and updates the held records in place, while
 * changePlayer takes the changes themselves. Listeners of all tests write into the shared heard
 * and are registered under one owner, so that they can be removed together before each test. The
 * later tests cover records with special fields: configuration rows, values noted on this side,
 * and lists given by a caller.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { CallLater } from '../../../src/api/timer/CallLater';
import { assign } from '../../../src/api/utils/assign';
import { commandHooks } from '../../../src/data/CommandMsgHandle';
import { CDEquipBasic, CDHeroBase } from '../../../src/data/excel';
import { changePlayer, changes, syncPlayer } from '../../../src/data/playerSync';
import {
  BattleRecordParam,
  E_Hero,
  Hero,
  HeroEquip,
  HeroMgr,
  HeroTask,
  Player,
  PlayerInfo,
  ShopMgr,
  StreetMgr,
  TaskInfo,
  TimeGiftPackage,
} from '../../../src/data/struct';
import { E_AsyncEvent } from '../../../src/shared/enums';

const heard: unknown[][] = [];
const owner = {};
function listen(names: Record<string, string | number>): void {
  for (const [name, id] of Object.entries(names)) IAsync.on(id, owner, (...args: unknown[]) => void heard.push([name, ...args]));
}

beforeEach(() => {
  // Waiting events run first, while the old listeners are still there; then the listeners go, and
  // whatever they wrote is thrown away.
  CallLater.sysCallLater.update();
  IAsync.offCaller(owner);
  heard.length = 0;
});

test('a new player has all his parts and nothing else', () => {
  const player = Player.create();
  const json = player.stringify(false);
  // The other ten hold texts, numbers and maps.
  expect(Object.keys(json)).toHaveLength(Player.index.EnumCount - 10);
  // Nested records show up as empty objects at every depth, while their zero values are left out.
  expect([json.adMgr, json.battleMgr]).toEqual([
    {},
    { energy: {}, challengeMgr: {}, monsterInvade: {}, energyChallenge: {}, timeSpaceRelics: {} },
  ]);
  expect(BattleRecordParam.create().stringify(true)).toBe('{"fms":{},"canSelectHero":[]}');
});

test('a resync changes what a screen holds, in place, and tells from the leaves to the root', () => {
  const state = {
    playerId: 'p1',
    playerInfo: { createTime: 77, level: 11 },
    res: { 1025: 300, 1026: 5 },
    heroMgr: { hero: { 1003: { configId: 1003, level: 4 } } },
  };
  const player = Player.create(state);
  const hero = player.heroMgr.getHero(1003);
  listen({
    info: PlayerInfo.EVENT_ID,
    infoTotal: PlayerInfo.TOTAL_EVENT_ID,
    player: Player.EVENT_ID,
    playerTotal: Player.TOTAL_EVENT_ID,
    amount: E_AsyncEvent.PlayerResUpdate,
    cause: E_AsyncEvent.ProtoApiName,
  });

  const next = { ...state, playerInfo: { createTime: 77, level: 12 }, res: { 1025: 500, 1026: 5 } };
  // Reads as field 2 with a nested change of field 23 from 11 to 12, then field 7 with key 1025
  // from 300 to 500. The new value stands before the old one.
  expect(Player.create(next).getCompareInfo(player)).toBe('[2,[23,12,11],7,1025,500,300]');
  syncPlayer(player, JSON.stringify(next), 'player/GetPlayer');
  CallLater.sysCallLater.update();
  // The cause comes first, then the inner record before the player, and the totals last.
  // PlayerResUpdate gives the old amount before the new one, the reverse of the record's own
  // event.
  expect(heard).toEqual([
    ['cause', 'player/GetPlayer', {}],
    ['info', 77, 23, 12, 11],
    ['player', 'p1', 2],
    ['player', 'p1', 7, 1025, 500, 300],
    ['amount', 1025, 300, 500],
    ['infoTotal', 77],
    ['playerTotal', 'p1'],
  ]);

  heard.length = 0;
  syncPlayer(player, next);
  syncPlayer(player, { ...next, heroMgr: { hero: { 1003: { configId: 1003, level: 5 } } } });
  expect([player.heroMgr.getHero(1003) === hero, hero?.level]).toEqual([true, 5]);
  // The copy equal to the held state raised nothing, so the one event belongs to the hero. Totals
  // are still waiting, because CallLater has not run again.
  expect(heard).toEqual([['player', 'p1', 8]]);
});

test('an amount is announced once, and an unreadable copy changes nothing', () => {
  const player = Player.create({ playerId: 'p1', res: { 1025: 300 } });
  listen({ amount: E_AsyncEvent.PlayerResUpdate });
  changePlayer(player, [7, 1025, 400, 300, 7, 1025, 500, 400, 7, 1026, 3, 3]);
  // Two steps, 300 to 400 and 400 to 500, are told as one from the first old to the last new
  // amount; 1026 goes from 3 to 3 and is not told at all.
  expect(heard).toEqual([['amount', 1025, 300, 500]]);

  // By his id later copies are known as his; another player's means that he is no longer signed in.
  changePlayer(player, [0, 'p2', 'p1']);
  const told = vi.spyOn(commandHooks, 'tipOffLine').mockImplementation(() => {});
  syncPlayer(player, '{}');
  syncPlayer(player, { playerId: 'p2' });
  // Neither the change of id nor the foreign copy takes hold: the player stays p1.
  expect([player.playerId, told.mock.calls.length]).toEqual(['p1', 1]);

  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const copy of ['{"playerId":', null, {}]) syncPlayer(player, copy);
  // Three useless copies cause a single logged error, and the amount from before is still there.
  expect([player.playerId, player.getRes(1025), error.mock.calls.length]).toEqual(['p1', 500, 1]);
  error.mockRestore();
});

test('developers read what has changed, with its names', () => {
  const [before, after] = [{ 1: 300 }, { 1: 500, 2: 3 }].map((res) => Player.create({ playerId: 'p1', res }).stringify(false));
  // A key that is absent before counts as 0, as with res.2, and nested names are joined by dots.
  expect(changes(before, { ...after, heroMgr: { onBattleTeam: 1 } })).toEqual([
    'res.1: 300 → 500',
    'res.2: 0 → 3',
    'heroMgr.onBattleTeam: 0 → 1',
  ]);
});

test('one change deep in the business raises an event on each level', () => {
  const street = StreetMgr.create({ building: { 4: { id: 4, heroTask: { heroId: 1001, taskInfo: { 9: { taskId: 9, value: 1 } } } } } });
  const now = street.clone();
  // The quest is edited in the clone alone, so street stays the older state for the comparison.
  const quest = now.getBuilding(4)?.heroTask.getTaskInfo(9);
  if (quest) quest.value = 2;
  listen({ quest: TaskInfo.EVENT_ID, task: HeroTask.EVENT_ID, building: 'STRUCT_DATA_BUILDING_EVENT_ID' });
  street.processUpdate(now.getCompareInfo(street));
  // Each level names itself by its own id first. The quest tells its field with new and old value,
  // the task its field, the key 9 and the 2 for a changed record, and the building just the number
  // of the field.
  expect(heard).toEqual([
    ['quest', 9, 1, 2, 1],
    ['task', 1001, 4, 9, 2],
    ['building', 4, 11],
  ]);
});

test('the configuration row follows the id, also in a record that is used again, and never travels', () => {
  const rows = [1003, 1004].map((id) => assign(new CDHeroBase(), { id }));
  for (const row of rows) CDHeroBase.dataMap.put(row.id, row);
  const piece = new CDEquipBasic();
  CDEquipBasic.dataMap.put(7, piece);

  const hero = Hero.create({ configId: 1003 });
  expect([hero.basicConfig, hero.getV(E_Hero.BASIC_CONFIG)]).toEqual([rows[0], rows[0]]);
  hero.destroy();
  const next = Hero.create({ configId: 1004 });
  // The pool gives back the same object, so the row found for 1003 must not survive; it has to be
  // looked up again for 1004.
  expect([next === hero, next.basicConfig === rows[1], E_Hero.EnumCount]).toEqual([true, true, 10]);
  expect(next.stringify(true)).toBe('{"configId":1004,"heroAgent":{}}');
  expect(HeroEquip.create({ configId: 7 }).basicConfig).toBe(piece);
  // An id without a row gives null, so users of basicConfig have to expect that.
  expect(HeroEquip.create({ configId: 8 }).basicConfig).toBeNull();

  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Number 9 is refused although it lies below EnumCount. The update ends there with one error,
  // and the entry after it is not applied, so level stays 0.
  next.processUpdate([9, 1, 0, 2, 50, 0]);
  expect([next.level, error.mock.calls.length]).toEqual([0, 1]);
  error.mockRestore();
});

test('an added record takes the place of one that is there, and never its object', () => {
  const mgr = HeroMgr.create({ hero: { 1003: { configId: 1003, level: 9 } } });
  const before = mgr.getHero(1003);
  // The 1 stands for an added record. The old object is destroyed and nothing of it is merged,
  // which is why the level falls from 9 to 0.
  mgr.processUpdate([0, 1003, 1, { configId: 1003 }]);
  expect([mgr.getHero(1003) === before, before?._destroyed, mgr.getHero(1003)?.level]).toEqual([false, true, 0]);
});

test('what this side notes in a pushed gift is no change', () => {
  const shop = ShopMgr.create({ timeGiftPackage: { 1: { type: 1, id: 5, pushLog: { 11: 900 } } } });
  const fresh = shop.clone();
  const gift = shop.getTimeGiftPackage(1);
  gift?.putActiveLog(11, 900);
  if (gift) gift.minFinishId = 11;
  // The log and minFinishId differ between the two, yet neither enters the comparison or the
  // written form.
  expect(fresh.getCompareInfo(shop)).toBeNull();
  expect(gift?.stringify(true)).toBe('{"type":1,"id":5,"pushLog":{"11":900}}');
  // An update that names the field by its number is still applied, unlike the one for the
  // configuration row of a hero.
  gift?.processUpdate([TimeGiftPackage.index.MIN_FINISH_ID, 12, 11]);
  expect(gift?.minFinishId).toBe(12);
});

test('a line-up that was handed over stays as it was handed over', () => {
  const lineUp = [1003, -1, 1010];
  const param = BattleRecordParam.create();
  param.canSelectHero = lineUp;
  // Shortening the caller's array after the assignment must not reach the record, which therefore
  // needs a list of its own.
  lineUp.length = 1;
  const copy = param.clone();
  // Destroying the record must empty neither the clone nor the array of the caller.
  param.destroy();
  expect([copy.canSelectHero, lineUp]).toEqual([[1003, -1, 1010], [1003]]);
});
