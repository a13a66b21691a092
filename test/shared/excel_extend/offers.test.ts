/*
 * Checks the tables behind offers: shop goods, pass levels, rank rewards and chest rewards. For
 * the shop the answer depends on what a player has bought, so three players with different
 * purchases are put through the same lists. The other lookups turn a number (experience, place or
 * points) into a row, and are tested at the bounds, past the end and for unknown keys. Rows are
 * set and init is run before any lookup.
 */
import { expect, test } from 'vitest';
import { CDChestPoint, CDDrawRank, CDLimitRankReward, CDPermitLevel, CDShopGoods } from '../../../src/data/excel';
import { Player } from '../../../src/data/struct';
import { E_RewardType, E_ShopId, E_ShopSubType } from '../../../src/shared/enums';
import { CEChestPoint, CEDrawRank, CELimitRankReward, CEPermitLevel, CEShopGoods } from '../../../src/shared/excel_extend';
import { setRows } from '../../support/tables';

const { GiftLimitShop, GiftShop } = E_ShopId;
const { DailyLimitGift, PermanentLimitGift } = E_ShopSubType;

test('of the goods of one rank the first that is left is offered', () => {
  // Goods of one rank with consecutive ids, one per price. Each has a stock of 1, so a single
  // purchase sells it out.
  const goods = (shopId: number, shopSon: number, first: number, rank: number, prices: number[]) =>
    prices.map((price, i) => ({ id: first + i, shopId, shopSon, rank, buyPrice: [price], stock: 1 }));
  setRows(CDShopGoods, [
    ...goods(GiftLimitShop, DailyLimitGift, 11, 1, [0]),
    ...goods(GiftLimitShop, DailyLimitGift, 21, 2, [6, 30]),
    ...goods(GiftLimitShop, PermanentLimitGift, 31, 1, [6, 30]),
    ...goods(GiftShop, 0, 41, 1, [6, 30]),
    ...goods(GiftShop, 0, 51, 2, [68]),
    { id: 52, shopId: GiftShop, rank: 2, buyPrice: [1], hide: 1 },
    { id: 61, shopId: GiftShop, rank: 3, buyPrice: [1] }, // unlimited
  ]);
  CEShopGoods.init();

  // A player who has bought each of the given goods once.
  const buys = (...ids: number[]) =>
    Player.create({ shopMgr: { goods: Object.fromEntries(ids.map((id) => [id, { id, buyGoodsCount: 1 }])) } });
  const ids = (rows: CDShopGoods[]) => rows.map((row) => row.id);
  const none = buys();
  // Has bought the first of each rank, and also 61, which has no stock limit.
  const first = buys(11, 21, 31, 41, 61);
  const all = buys(11, 21, 22, 31, 32, 41, 42, 51);

  // The free good 11 is left out here. Once 21 is sold, 22 takes its place, and in the daily
  // section 22 stays on show even when it is sold as well.
  expect([none, first, all].map((player) => ids(CEShopGoods.getLimitGiftShop(player, GiftLimitShop, DailyLimitGift)))).toEqual([
    [21],
    [22],
    [22],
  ]);
  // The last argument asks for the free goods; 11 is returned although this player already has it.
  expect(ids(CEShopGoods.getLimitGiftShop(first, GiftLimitShop, DailyLimitGift, true))).toEqual([11]);
  // Unlike the daily section, the permanent one shows nothing once its goods are gone.
  expect([none, first, all].map((player) => ids(CEShopGoods.getLimitGiftShop(player, GiftLimitShop, PermanentLimitGift)))).toEqual([
    [31],
    [32],
    [],
  ]);
  // One good per rank. When 51 is sold, the hidden 52 doesn't step in, so rank 2 disappears.
  // Buying 61 doesn't remove it.
  expect([none, first, all].map((player) => ids(CEShopGoods.getGiftShopList(player, GiftShop)))).toEqual([
    [41, 51, 61],
    [42, 51, 61],
    [61],
  ]);
  // Everything in this shop is sold. The daily goods stay with the last of each rank, 11 and 22,
  // while the permanent 31 and 32 are gone.
  expect(ids(CEShopGoods.getGiftShopList(all, GiftLimitShop))).toEqual([11, 22]);
  // Sold out is told by the purchases, not by the list: the daily section counts as sold out
  // although it still shows 22.
  for (const section of [DailyLimitGift, PermanentLimitGift])
    expect([first, all].map((player) => CEShopGoods.isLimitGiftAllSoldOut(player, GiftLimitShop, section))).toEqual([false, true]);
});

test('a pass level is reached by the sum of all needs up to it', () => {
  const level = (permitId: number, at: number, needExp: number, more = {}) => ({
    id: permitId * 100 + at,
    permitId,
    level: at,
    needExp,
    ...more,
  });
  setRows(CDPermitLevel, [
    level(1, 0, 0),
    level(1, 1, 100),
    level(1, 2, 50),
    level(1, 3, 200, { supperRewardType: [E_RewardType.Hero] }),
    level(2, 1, 10),
    level(2, 2, 10),
  ]);
  CEPermitLevel.init();

  // Pass 1 needs 0, 100, 150 and 350 in all, so 150 is exactly level 2. Pass 2 has no level 0:
  // with 5 of the 10 needed it still gives level 1. Pass 3 has no rows and yields nothing.
  for (const [pass, exp, reached, next] of [
    [1, 0, 0, 1],
    [1, 99, 0, 1],
    [1, 100, 1, 2],
    [1, 150, 2, 3],
    [1, 9999, 3, undefined],
    [2, 5, 1, 2],
    [2, 20, 2, undefined],
    [3, 20, undefined, undefined],
  ] as const)
    expect([CEPermitLevel.getConfig(pass, exp)?.level, CEPermitLevel.getNextConfig(pass, exp)?.level]).toEqual([reached, next]);
  // Level 0 is a starting point and isn't shown.
  expect(CEPermitLevel.getShowValues(1).map((row) => row.level)).toEqual([1, 2, 3]);
  expect([CEPermitLevel.getHeroRewardConfig(1)?.level, CEPermitLevel.getHeroRewardConfig(2)]).toEqual([3, null]);
});

test('a place earns the reward of its band', () => {
  const bands = [1, 2, 3, 10, 50];
  setRows(
    CDDrawRank,
    bands.map((rank) => ({ id: rank, cardPool: 401, rank })),
  );
  setRows(
    CDLimitRankReward,
    bands.map((rank) => ({ id: rank, basicId: 7, rank })),
  );
  CEDrawRank.init();
  CELimitRankReward.init();

  // A band reaches from just after the one before up to its own rank, so place 4 belongs to band
  // 10 and 11 to band 50. Beyond the last band there is no reward.
  for (const [place, band] of [
    [1, 1],
    [4, 10],
    [10, 10],
    [11, 50],
    [51, undefined],
  ]) {
    expect(CEDrawRank.getReward(401, place as number)?.rank).toBe(band);
    expect(CELimitRankReward.getRewardConfig(7, place as number)?.rank).toBe(band);
  }
  // An unknown card pool and place 0 both give null, not the first band.
  expect([CEDrawRank.getReward(402, 1), CELimitRankReward.getRewardConfig(7, 0)]).toEqual([null, null]);
});

test('the last chest reward repeats', () => {
  setRows(
    CDChestPoint,
    [100, 200, 300].map((expendPoint, i) => ({ id: i + 1, expendPoint })),
  );
  CEChestPoint.init();
  // The needs add up to 100, 300 and 600, and the row is the one being worked towards: with 100
  // used, chest 1 is done and row 2 applies. From 600 on, row 3 stays.
  expect([0, 99, 100, 299, 300, 599, 600, 5000].map((used) => CEChestPoint.getConfigByPoint(used)?.id)).toEqual([1, 1, 2, 2, 3, 3, 3, 3]);
});
