/*
 * Checks how rewards are walked, joined, loaded, shared out and opened. Most tests build a bag
 * from a plain object with bagOf, run one operation of SDReward on it and compare either the
 * entries that a visitor saw or the content read back with contentOf. The last two begin with
 * fixturePlayer, and the very last fills two tables before GoodsUtils opens the gift bags in them.
 */
import { expect, test, vi } from 'vitest';
import { CDGiftBag, CDItemType } from '../../../src/data/excel';
import { GameReward } from '../../../src/data/struct';
import { E_ItemType, E_ResId, E_RewardType } from '../../../src/shared/enums';
import { GoodsUtils, type ResolvedReward } from '../../../src/shared/server_data/GoodsUtils';
import { SDReward } from '../../../src/shared/server_data/SDReward';
import { fixturePlayer } from '../../support/player';
import { setRows } from '../../support/tables';

const { Coin, Book, Diamond } = E_ResId;
const type = E_RewardType;
const bagOf = (content: Record<string, Record<number, number>>): GameReward => GameReward.create(content);
/**
 * With false the bag comes back as a plain object rather than as JSON text, so toEqual can compare
 * it.
 */
const contentOf = (bag: GameReward) => bag.stringify(false);

test('a bag is walked kind by kind, from the last id to the first', () => {
  // The hero's 6 are stars, not an amount, so he is reported as 1. The 3 of customer 1005 come out
  // under the kind UnlockCustomer, while 1006 from the field unlockCustomer is not visited at all.
  const bag = bagOf({ title: { 1: 1, 2: 1 }, hero: { 1002: 6 }, customer: { 1005: 3 }, unlockCustomer: { 1006: 1 }, res: { [Coin]: 9 } });
  const seen: unknown[] = [];
  // void drops the new length that push returns, because the visitor's result matters: true ends
  // the walk, as the next calls show.
  SDReward.foreachRes(bag, null, (...entry) => void seen.push(entry.slice(0, 4)), 'extra');
  expect(seen).toEqual([
    [type.Title, 2, 1, 'extra'],
    [type.Title, 1, 1, 'extra'],
    [type.Hero, 1002, 1, 'extra'],
    [type.UnlockCustomer, 1005, 3, 'extra'],
    [type.Res, Coin, 9, 'extra'],
  ]);
  const stopped = vi.fn(() => true);
  SDReward.foreachRes(bag, null, stopped);
  expect(stopped).toHaveBeenCalledOnce();
  expect(SDReward.getRewardShowCount(bag)).toBe(5);
  // A bag with nothing but unlockCustomer is not empty, yet it shows 0 rewards. Code that asks
  // whether there is something to display can't use isEmpty for it.
  const unlocked = bagOf({ unlockCustomer: { 1006: 1 } });
  expect([SDReward.isEmpty(null), SDReward.isEmpty(unlocked), SDReward.getRewardShowCount(unlocked)]).toEqual([true, false, 0]);
  SDReward.clear(unlocked);
  expect(SDReward.isEmpty(unlocked)).toBe(true);
});

test('only resources can be joined', () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  const target = bagOf({ res: { [Coin]: 1 } });
  // Two heroes give two complaints and stay out of the target. The resources still go through: 1 +
  // 2 coins make 3, and the books are added as a new entry of 3.
  SDReward.joinReward(bagOf({ hero: { 1002: 5, 1003: 5 }, res: { [Coin]: 2, [Book]: 3 } }), target);
  expect([contentOf(target), complaint.mock.calls.length]).toEqual([{ res: { [Coin]: 3, [Book]: 3 } }, 2]);
  complaint.mockRestore();
});

test('a reply is added to what a bag holds', () => {
  const bag = GameReward.create();
  // A reply without a reward must leave the bag as it is.
  SDReward.loadFromNet(bag, {});
  expect(SDReward.isEmpty(bag)).toBe(true);
  const reply = {
    reward: {
      res: { idArr: [Coin, Book], numArr: [5, 6] },
      hero: { idArr: [1002], starArr: [6] },
      customer: { idArr: [1005], numArr: [2] },
      heroEquip: { idArr: [311] },
      title: { idArr: [2] },
    },
  };
  // Loading the same reply twice tells amounts from other numbers: coins go from 5 to 10 and
  // customers from 2 to 4, but the hero keeps 6 stars and the title stays at 1.
  SDReward.loadFromNet(bag, reply);
  SDReward.loadFromNet(bag, reply);
  expect(contentOf(bag)).toEqual({
    res: { [Coin]: 10, [Book]: 12 },
    hero: { 1002: 6 },
    customer: { 1005: 4 },
    heroEquip: { 311: 1 },
    title: { 2: 1 },
  });
});

test('each kind of reward comes in with a reply and is found', () => {
  // A reply tells of customers in one list.
  const names = GameReward.prototype.$declared.fields.map(({ name }) => name).filter((name) => name !== 'unlockCustomer');
  const found = names.filter((name) => {
    const bag = GameReward.create();
    // The reply carries numbers and stars for whatever kind is tried, so the kind finds the list
    // it reads.
    SDReward.loadFromNet(bag, { reward: { [name]: { idArr: [7], numArr: [1], starArr: [1] } } });
    const seen: number[] = [];
    SDReward.foreachRes(bag, null, (_kind, id) => void seen.push(id));
    // The walk and isEmpty must both know the kind; one that either of them leaves out is missing
    // from the list of found names.
    return seen[0] === 7 && !SDReward.isEmpty(bag);
  });
  expect(found).toEqual(names);
});

// 10 coins in 3 parts give 3, 3 and the remaining 4, while 2 coins in 3 parts give just two bags
// of 1. With resId 0 all resources are shared out together; with Coin the others come first, whole
// and in bags of their own.
test.each([
  ['the last part takes the rest', { [Coin]: 10 }, 3, 0, [{ [Coin]: 3 }, { [Coin]: 3 }, { [Coin]: 4 }]],
  ['fewer than parts', { [Coin]: 2 }, 3, 0, [{ [Coin]: 1 }, { [Coin]: 1 }]],
  ['all resources', { [Coin]: 4, [Book]: 1 }, 2, 0, [{ [Coin]: 2 }, { [Coin]: 2, [Book]: 1 }]],
  ['one of them', { [Diamond]: 7, [Coin]: 4, [Book]: 5 }, 2, Coin, [{ [Book]: 5 }, { [Diamond]: 7 }, { [Coin]: 2 }, { [Coin]: 2 }]],
])('sharing out: %s', (_, res, parts, resId, expected) => {
  // The title belongs to no part, and the bag itself must keep its content after the split.
  const bag = bagOf({ res, title: { 1: 1 } });
  expect(SDReward.splitToSmall(bag, parts, resId).map(contentOf)).toEqual(expected.map((one) => ({ res: one })));
  expect(contentOf(bag)).toEqual({ res, title: { 1: 1 } });
});

test('pieces of heroes and weapons are told by their ids', () => {
  fixturePlayer();
  // Without exact, 50, 100 and 7 pieces all read as 5 stars. With exact, 100 pieces read as 6
  // stars and the 7 drop out. Id 12000 counts in neither case, and weapon 30201 is listed three
  // times for its 3 pieces.
  const bag = bagOf({ res: { 11001: 50, 11002: 100, 11003: 7, 12000: 50, 30201: 3, 30299: 1 } });
  const stars = (exact: boolean) =>
    SDReward.getHeroPiece(bag, exact)
      .getKeys()
      .map((id) => [id, SDReward.getHeroPiece(bag, exact).get(id)]);
  expect(stars(false)).toEqual([
    [11001, 5],
    [11002, 5],
    [11003, 5],
  ]);
  expect(stars(true)).toEqual([
    [11001, 5],
    [11002, 6],
  ]);
  expect([SDReward.getHeroPiece(null).size(), SDReward.getWeaponPiece(bag)]).toEqual([0, [30201, 30201, 30201, 30299]]);
});

test('lists of rewards are opened, summed up and put in the order of the screens', () => {
  const player = fixturePlayer();
  setRows(CDItemType, [
    { id: Coin, giftSort: 2 },
    { id: Book, giftSort: 1 },
    { id: 2005, type: E_ItemType.BIZOfflineReward, isAutoUse: 1, param: [Coin, 1] },
  ]);
  setRows(CDGiftBag, [
    { id: 1, itemType: [type.Res, type.Gift], rewardItem: [Coin, 2], rewardNum: [10, 1] },
    { id: 2, itemType: [type.Hero], rewardItem: [1002], rewardNum: [1] },
  ]);
  const list = ({ rewardType, rewardItem, rewardNum }: ResolvedReward) => rewardType.map((kind, i) => [kind, rewardItem[i], rewardNum[i]]);
  // Bag 1 holds bag 2, so opening has to go on inside what was opened. The books are summed to 3 +
  // 4 = 7, the item 2005 turns into coins, and bag 99, which has no row here, adds nothing. Books
  // stand before coins by their giftSort of 1 and 2.
  const resolved = GoodsUtils.resolving(
    [type.Gift, type.Res, type.Res, type.Res, type.MansionSkin, type.Gift],
    [1, Book, Book, 2005, 101, 99],
    [2, 3, 4, 2, 1, 1],
    player,
  );
  const expected = [
    [type.MansionSkin, 101, 1],
    [type.Hero, 1002, 1],
    [type.Res, Book, 7],
    [type.Res, Coin, 310],
  ];
  expect(list(resolved)).toEqual(expected);
  // An earlier result can be passed in to be added to: 7 books and 1 more make 8, while the order
  // stays.
  expect(list(GoodsUtils.resolving([type.Res], [Book], [1], player, resolved))).toEqual(expected.with(2, [type.Res, Book, 8]));
});
