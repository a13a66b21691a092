/*
 * Runs the purchase counters, refill caps, buy limits and shop stock against a fixture player. The
 * usual path is to put the rows a case needs into a config table with setRows, change the player's
 * own record of what was used, and compare what the SD functions then answer. They read both the
 * tables and the player at the moment of the call, so rows and counters have to be in place before
 * it.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDExpendNum, CDGeneralCount, CDItemType, CDMiniWorldConst, CDShopGoods } from '../../../src/data/excel';
import { Goods } from '../../../src/data/struct';
import { E_BIZVenueType, E_BuyItemType, E_MsgCode, E_ResBuyMethod, E_ResId } from '../../../src/shared/enums';
import { SDExpendItem } from '../../../src/shared/server_data/SDExpendItem';
import { SDGeneralCount } from '../../../src/shared/server_data/SDGeneralCount';
import { SDShop } from '../../../src/shared/server_data/SDShop';
import { fixturePlayer, NOW } from '../../support/player';
import { setRows } from '../../support/tables';

const action = E_BuyItemType;
const method = E_ResBuyMethod;

test('each purchase has its price, the last one holds on', () => {
  const player = fixturePlayer();
  // The price is picked by the number of purchases already made: none pays 10, one pays 20, two
  // pays 50. With three or four done the list has run out, and its last entry stays in force.
  setRows(CDExpendNum, [{ id: action.Resurrection, resId: E_ResId.Diamond, resNum: [10, 20, 50] }]);
  const item = SDExpendItem.getExpendItem(player, action.Resurrection);
  const checks = [0, 1, 2, 3, 4].map((done) => {
    // The counter is changed on the player's own item, which check reads again at each call.
    // Without an item all five calls would be alike, and the rising prices expected below could
    // not come out.
    if (item) item.buyCountByRes = done;
    return SDExpendItem.check(player, action.Resurrection, method.OtherRes);
  });
  expect(checks.map(({ resNum }) => resNum)).toEqual([10, 20, 50, 50, 50]);
  // The row has no buyMax, and even after four purchases one more is still left.
  expect(checks[4]).toEqual({ code: E_MsgCode.Success, leftCount: 1, resId: E_ResId.Diamond, resNum: 50 });
});

const usedUp = { code: E_MsgCode.ExpendItemLimit, leftCount: 0 };
// Columns are the name, the action, the way of paying, the sub id and the answer. The limits come
// from the rows set in the test body: 2 bought, 3 by advertisement, 4 free, 1 shared. For
// RefreshHeroTask the used counts are 2, 0, 3 and 1, which leaves 0, 3, 1 and 0. TemporalReset,
// SpeedUpAfk and GoldClick answer 1, 2 and 9 instead of the limits of their rows, because their
// allowance comes from elsewhere.
test.each([
  ['no action', 0, method.Free, 0, { code: E_MsgCode.ParamError }],
  ['diamonds are no way of paying here', action.ADGetRes, method.Diamond, 0, { code: E_MsgCode.ParamError }],
  ['no counter', action.ADGetRes, method.Free, 77, { code: E_MsgCode.ParamError }],
  ['no row', action.NpcXLZ, method.Free, 0, { code: E_MsgCode.ExpendNumConfigNotFound }],
  ['free', action.RefreshHeroTask, method.Free, 0, { code: E_MsgCode.Success, leftCount: 1 }],
  ['for an advertisement', action.RefreshHeroTask, method.AD, 0, { code: E_MsgCode.Success, leftCount: 3 }],
  ['shared too often', action.RefreshHeroTask, method.Share, 0, usedUp],
  ['bought too often', action.RefreshHeroTask, method.OtherRes, 0, usedUp],
  ['free cases come with the event house', action.TemporalReset, method.Free, 0, { code: E_MsgCode.Success, leftCount: 1 }],
  ['free idle battles come with privileges', action.SpeedUpAfk, method.Free, 0, { code: E_MsgCode.Success, leftCount: 2 }],
  ['and golden touches', action.GoldClick, method.OtherRes, 0, { code: E_MsgCode.Success, leftCount: 9, resId: 0, resNum: 0 }],
  ['the visitor comes from the second day on', action.NpcAML, method.Free, 0, { code: E_MsgCode.Success, leftCount: 4 }],
])('check: %s', (_, type, how, subId, expected) => {
  const player = fixturePlayer();
  const { RefreshHeroTask, TemporalReset, SpeedUpAfk, GoldClick, NpcAML, ADGetRes } = action;
  // NpcXLZ is left out on purpose for the case without a row. ADGetRes does have one, so its
  // ParamError cannot come from missing configuration.
  setRows(
    CDExpendNum,
    [RefreshHeroTask, TemporalReset, SpeedUpAfk, GoldClick, NpcAML, ADGetRes].map((id) => ({
      id,
      buyMax: 2,
      adMax: 3,
      freeMax: 4,
      shareMax: 1,
    })),
  );
  const item = SDExpendItem.getExpendItem(player, RefreshHeroTask);
  assign(item, { buyCountByRes: 2, buyCountByFree: 3, buyCountByShared: 1 });
  expect(SDExpendItem.check(player, type, how, subId)).toEqual(expected);
  // Only the visitor case goes on. A player created at NOW is still in the first day, so the four
  // free visits of the row shrink to none.
  if (type !== NpcAML) return;
  player.playerInfo.createTime = NOW;
  expect(SDExpendItem.check(player, type, how)).toEqual(usedUp);
});

test('an advertisement for a resource pays some minutes of its income', () => {
  const player = fixturePlayer();
  setRows(CDItemType, [{ id: E_ResId.Coin, param: [30] }, { id: E_ResId.Book }]);
  // The 4500 for coins is 30 minutes at 150 a minute. Books have no param and so pay nothing, and
  // GoldClick pays nothing even for coins, since it is not the action for resource advertisements.
  const reward = (type: E_BuyItemType, id: number) => SDExpendItem.getResMapByExpendItem(player, type, id).getValues();
  expect([reward(action.ADGetRes, E_ResId.Coin), reward(action.ADGetRes, E_ResId.Book), reward(action.GoldClick, E_ResId.Coin)]).toEqual([
    [4500],
    [],
    [],
  ]);
});

test('caps of what refills grow with the player', () => {
  const player = fixturePlayer();
  const config = (id: E_ResId) => SDGeneralCount.getCountRecoverConfig(player, id);
  expect(config(E_ResId.Energy)).toEqual({ maxValue: 100, period: 360_000, addValuePer: 1 });
  // Vitality and dice keep their caps of 120 and 35 with this table empty.
  setRows(CDMiniWorldConst, []);
  expect([config(E_ResId.Vitality)?.maxValue, config(E_ResId.Dice)?.maxValue]).toEqual([120, 35]);
  // Only the first component of the game adds steps, one a level. The ability chamber is still being built.
  expect([config(E_ResId.Step2048)?.maxValue, config(E_ResId.Pickaxe), config(E_ResId.Coin)]).toEqual([103, null, null]);
  const venue = player.business.getVenue(E_BIZVenueType.GravityChamber);
  // An unlockTime of 0 makes the venue count as locked, which takes the refill of its game away.
  // The lookup by venue type takes no player, so it still finds the configuration.
  if (venue) venue.unlockTime = 0;
  expect(config(E_ResId.Step2048)).toBeNull();
  expect(SDGeneralCount.getGeneralConfigByVenueGame(E_BIZVenueType.GravityChamber)?.id).toBe(E_ResId.Step2048);
  expect(SDGeneralCount.getRecoverResIdArr()).not.toContain(E_ResId.PVPChallenge);
  expect(SDGeneralCount.getResetResIdArr()).toContain(E_ResId.PVPChallenge);
});

test('refills that can still be bought', () => {
  const player = fixturePlayer();
  // Asking for the free method makes getLeftBuyCount log a message. The spy keeps that out of the
  // test output and lets the text be checked.
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  setRows(
    CDGeneralCount,
    [E_ResId.Vitality, E_ResId.Dice].map((id) => ({ id, adBuyLimit: 2, diamondBuyLimit: 5, shareBuyLimit: 1 })),
  );
  const left = (id: E_ResId) =>
    [method.AD, method.Diamond, method.Share, method.Free].map((how) => SDGeneralCount.getLeftBuyCount(player, id, how));
  // Both rows carry the same limits, so the one advertisement fewer for vitality does not come
  // from the table. Free has no limit column here and gives undefined, whereas coins, having no
  // row at all, give 0 for each method.
  expect([left(E_ResId.Vitality), left(E_ResId.Dice), left(E_ResId.Coin)]).toEqual([
    [1, 5, 1, undefined],
    [2, 5, 1, undefined],
    [0, 0, 0, 0],
  ]);
  expect(log).toHaveBeenCalledWith('没有实现的购买次数转配置：4');
  log.mockRestore();
});

test('the stock of goods never falls below nothing', () => {
  const player = fixturePlayer();
  setRows(CDShopGoods, [{ id: 1, stock: 3 }]);
  const state = () => [SDShop.hasBuyGoods(player, 1), SDShop.getGoodsStock(player, 1), SDShop.getGoodsStock(player, 2)];
  expect(state()).toEqual([false, 3, 0]);
  // Five bought out of a stock of 3 would be -2, and the answer is held at 0. Goods 2 has no row
  // and counts as out of stock from the start.
  player.shopMgr.putGoods(1, Goods.create({ id: 1, buyTime: NOW, buyGoodsCount: 5 }));
  expect(state()).toEqual([true, 0, 0]);
});
