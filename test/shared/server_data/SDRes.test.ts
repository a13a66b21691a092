/*
 * Pins how resources are converted, checked and granted. Time items turn into amounts by the
 * player's earning speed, error codes are translated back into the id that was short, and a
 * shortage leads to an offer from the shop. The last test grants one reward of each kind it covers
 * and then compares the whole state.
 */
import { expect, test } from 'vitest';
import { HashMap } from '../../../src/api/struct/HashMap';
import { CDGiftBag, CDItemType, CDResourceNotEnough, CDShopGoods } from '../../../src/data/excel';
import { Goods } from '../../../src/data/struct';
import { E_HeroConfigId, E_ItemType, E_MsgCode, E_PlayerPropertyId, E_ResId, E_RewardType, E_WeaponType } from '../../../src/shared/enums';
import { CEResourceNotEnough } from '../../../src/shared/excel_extend/economy';
import { SDRes } from '../../../src/shared/server_data/SDRes';
import { fixturePlayer } from '../../support/player';
import { setRows } from '../../support/tables';

const { Coin, Book } = E_ResId;
/**
 * Param holds the resource and the minutes of income that the item is worth. Pass 0 at the end for
 * an item that has to be used by hand.
 */
const timeItem = (id: number, resId: number, minutes: number, isAutoUse = 1) => ({
  id,
  type: E_ItemType.BIZOfflineReward,
  param: [resId, minutes],
  isAutoUse,
});

test('time items become their resource where they are used at once', () => {
  const player = fixturePlayer();
  setRows(CDItemType, [timeItem(5, Coin, 10), timeItem(2000, Coin, 60), timeItem(2001, Book, 5), timeItem(2002, Coin, 1, 0), { id: Coin }]);
  const converted = (counts: Record<number, number>) => {
    const map = new HashMap<number, number>();
    for (const [id, count] of Object.entries(counts)) map.put(Number(id), count);
    // Changes the map that it is given, so the result is read from that same map.
    SDRes.transTimeResToNumAutoUse(player, map);
    return Object.fromEntries(map.getKeys().map((id, i) => [id, map.getValues()[i]]));
  };
  // 60 minutes are worth 9000 coins, thus 150 a minute. The item that is not used automatically
  // can still be converted by name; an unknown id gives 0.
  expect([2000, 2002, 9999].map((id) => SDRes.transTimeResToNumByItem(player, id))).toEqual([9000, 150, 0]);
  // The new resource takes a place before ids that the walk has still to see.
  expect(converted({ 5: 1, 1500: 7, 2000: 2, 2001: 3, 2002: 4 })).toEqual({ [Coin]: 19_500, [Book]: 300, 1500: 7, 2002: 4 });
  // What the map already holds of the resource is kept and added to.
  expect(converted({ [Coin]: 1, 2000: 1 })).toEqual({ [Coin]: 9001 });
  expect(converted({ 1001: 1, 1002: 1 })).toEqual({ 1001: 1, 1002: 1 });
  player.business.clearEarnSpeedMap();
  // Without an earning speed the item is still used up and leaves an entry of 0.
  expect(converted({ 2000: 1 })).toEqual({ [Coin]: 0 });
});

test('refusals name what was missing', () => {
  // The first two codes are a base plus the id that was short. Each translator answers only to its
  // own range and gives 0 for the rest, also for negative codes.
  const codes = [E_MsgCode.ResNotEnough + Coin, E_MsgCode.PropertyNotEnough + E_PlayerPropertyId.Popularity, E_MsgCode.ParamError, -1];
  expect(codes.map(SDRes.errCodeToResId)).toEqual([Coin, 0, 0, 0]);
  expect(codes.map(SDRes.errCodeToPropertyId)).toEqual([0, E_PlayerPropertyId.Popularity, 0, 0]);
});

test('a shortage offers the first goods that are left', () => {
  const player = fixturePlayer();
  setRows(CDShopGoods, [
    { id: 1, stock: 1 },
    { id: 2, stock: 1 },
  ]);
  // Listed against their sort order, so goods 1 must win by sort and not by the place of the row.
  setRows(CDResourceNotEnough, [
    { id: 1, resId: 7, goodsId: 2, sort: 2 },
    { id: 2, resId: 7, goodsId: 1, sort: 1 },
  ]);
  CEResourceNotEnough.init();
  const offer = () => SDRes.getCurrentResNotEnoughGoods(player, 7)?.goodsId;
  expect([offer(), SDRes.getCurrentResNotEnoughGoods(player, 8)]).toEqual([1, null]);
  // Buying the single one in stock moves the offer on to goods 2; once both are sold there is
  // nothing left to offer.
  player.shopMgr.putGoods(1, Goods.create({ id: 1, buyGoodsCount: 1 }));
  expect(offer()).toBe(2);
  player.shopMgr.putGoods(2, Goods.create({ id: 2, buyGoodsCount: 1 }));
  expect(offer()).toBeUndefined();
});

test('rewards reach the player at once; whom he has already comes as pieces', () => {
  const player = fixturePlayer();
  const { heroMgr, weaponMgr, settingsMgt } = player;
  setRows(CDItemType, [timeItem(2000, Coin, 60)]);
  // One bag holds 10 diamonds and title 3, so opening two gives 20 diamonds.
  setRows(CDGiftBag, [{ id: 1, itemType: [E_RewardType.Res, E_RewardType.Title], rewardItem: [E_ResId.Diamond, 3], rewardNum: [10, 1] }]);
  // The pieces of a hero have his id plus 10000.
  const amounts = () =>
    [Coin, E_ResId.Diamond, E_HeroConfigId.LvBu + 10_000, E_HeroConfigId.CaoCao + 10_000].map((id) => player.getRes(id));
  expect(amounts()).toEqual([50_000, 2000, 0, 30]);
  SDRes.addComRes(player, E_RewardType.Res, Coin, 5);
  SDRes.addComRes(player, E_RewardType.Res, 2000, 1);
  SDRes.addComRes(player, E_RewardType.Gift, 1, 2);
  // The first of the two becomes the hero himself, the second is turned into 100 pieces, the
  // amount for his six stars.
  SDRes.addComRes(player, E_RewardType.Hero, E_HeroConfigId.LvBu, 2);
  SDRes.addComRes(player, E_RewardType.Hero, E_HeroConfigId.CaoCao, 1);
  SDRes.addComRes(player, E_RewardType.Weapon, E_WeaponType.MoYinQin, 1);
  SDRes.addComRes(player, E_RewardType.HeroEquipment, 311, 2);
  // Coins: 50000 + 5 + 9000, the last from the hour item used at once. CaoCao was there already,
  // so he adds 50 pieces to the 30.
  expect(amounts()).toEqual([59_005, 2020, 100, 80]);
  expect(heroMgr.getHero(E_HeroConfigId.LvBu)).toMatchObject({ configId: E_HeroConfigId.LvBu, level: 1, starLevel: 6 });
  expect([weaponMgr.getWeapon(E_WeaponType.MoYinQin)?.level, settingsMgt.getTitleUnlock(3) > 0]).toEqual([1, true]);
  expect(heroMgr.heroEquipMgr.getHeroEquipKeys()).toEqual([1, 2, 3, 4, 5, 6, 7]);
});
