/*
 * Plays the windows for what the player lacks against a LocalServer, so that purchases, claims and
 * refunds run through real requests and answers. Server and signed-in player are set up once and
 * live through all the tests; the hook between them just clears the windows. Amounts and counts
 * therefore carry over, and a test either sets them with give or compares before and after. Many
 * taps are doubled or hurried on purpose, to show that one wish is paid for once.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../../server/LocalServer';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDAchievementQuest, CDResourceNotEnough, CDShopGoods } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type Player, TaskHistoryStatistics } from '../../../src/data/struct';
import { type SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_GetWayType, E_GoodsBuyMethod, E_LevelLessType, E_PlayerPropertyId, E_ResBuyMethod, E_ResId } from '../../../src/shared/enums';
import { CEPlayerLevel } from '../../../src/shared/excel_extend/player';
import { CEWeaponLevel } from '../../../src/shared/excel_extend/weapon';
import { WndBuyResDialog } from '../../../src/wnds/com/WndBuyResDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { WndGetRewardAd } from '../../../src/wnds/com/WndGetRewardAd';
import { WndPlayerLevelLess } from '../../../src/wnds/com/WndPlayerLevelLess';
import { WndResetWeapon } from '../../../src/wnds/com/WndResetWeapon';
import { WndResLessTip } from '../../../src/wnds/com/WndResLessTip';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { saleTime } from '../../support/saleTime';
import { openWindow } from '../../support/screens';
import { signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
let server: LocalServer;
/**
 * A function and not a constant, because the player is there only after the sign-in in beforeAll.
 */
const player = (): Player => MyServer.sdPlayer;

beforeAll(async () => {
  // The order matters: the server is running before the client signs in to it, and the player has
  // arrived before initData and the tests look at him.
  loadTables();
  server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  GameParamUtils.initData();
  await t.run(50);
});
beforeEach(() => WndMgr.clear());

/** Gives the player something behind the client's back. */
async function give(change: (player: Player) => void): Promise<void> {
  // This is the server's own copy of the player. The client learns of the change through
  // pushPlayer, and the 50 give that message time to arrive.
  const role = server.roles.all[0].player as Player;
  change(role);
  server.sessionOf(role.playerId)?.pushPlayer();
  await t.run(50);
}

/**
 * No time passes between the two taps, so the second comes before any answer. A button that did
 * not hold it back would send its request twice.
 */
async function tapTwice(node: SceneNode): Promise<void> {
  t.tap(node);
  t.tap(node);
  await t.run(300);
}

test('energy is bought once for each answer, until the day is used up', async () => {
  await give((role) => role.putRes(E_ResId.Diamond, 1000));
  const wnd = WndBuyResDialog.open(E_ResId.Energy);
  await t.run(500);
  const [energy, diamonds] = [player().getRes(E_ResId.Energy), player().getRes(E_ResId.Diamond)];
  const buttons = (): SceneNode[] =>
    wnd
      .need('way_list')
      .children.filter((row) => row.isValid)
      .map((row) => NodeUtils.need(row, 'btn_buy'));
  await tapTwice(buttons()[0]);
  // Two taps, one purchase: 50 energy for 50 diamonds.
  expect([player().getRes(E_ResId.Energy) - energy, diamonds - player().getRes(E_ResId.Diamond)]).toEqual([50, 50]);
  await tapTwice(buttons()[1]);
  // Still measured from the start: 50 from the first row and 50 from the second.
  expect(player().getRes(E_ResId.Energy) - energy).toBe(100);
  await give((role) => assign(role.generalCountMgr.getGeneralCount(E_ResId.Energy), { buyCountByAd: 2 }));
  WndMgr.clear();
  const again = WndBuyResDialog.open(E_ResId.Energy);
  await t.run(300);
  expect(NodeUtils.need(again.need('way_list').children[1], 'btn_buy').gray).toBe(true);
  // Goes past the grey button and asks the server directly, which has to refuse by itself once the
  // count of the day is used up.
  const refused = MyServer.wsClient?.callApi('general_count/BuyCount', { resId: E_ResId.Energy, buyMethod: E_ResBuyMethod.AD });
  // Time has to move before the answer can come, so the promise is kept and awaited after the run.
  await t.run(100);
  expect((await refused)?.isSucc).toBe(false);
});

test('whoever taps on while his purchase is under way buys no more before his finger has rested', async () => {
  await give((role) => {
    role.putRes(E_ResId.Diamond, 1000);
    assign(role.generalCountMgr.getGeneralCount(E_ResId.Energy), { buyCountByDiamond: 0 });
  });
  const wnd = WndBuyResDialog.open(E_ResId.Energy);
  await t.run(500);
  const left: number[] = [];
  // The taps fall at 0, 0, 100, 350, 600 and 1200. The first reading is still 1000, as no answer
  // has come yet. The taps up to 600 follow each other too closely and buy nothing more; the one
  // after a pause of 600 buys again, 950 to 900.
  for (const pause of [0, 100, 250, 250, 600, 100]) {
    t.tap(NodeUtils.need(wnd.need('way_list').children[0], 'btn_buy'));
    await t.run(pause);
    left.push(player().getRes(E_ResId.Diamond));
  }
  expect(left).toEqual([1000, 950, 950, 950, 950, 900]);
  // However soon the answers come, a finger without a rest is hasty; a steady pace is not.
  for (const [pause, rest] of [
    [250, 850],
    [450, 750],
  ]) {
    // The pause in front lets the finger rest, so the first tap of each round counts. Four taps
    // 250 apart buy once, 900 to 850; four taps 450 apart buy twice, 850 to 750.
    await t.run(500);
    for (let i = 0; i < 4; i++) {
      t.tap(NodeUtils.need(wnd.need('way_list').children[0], 'btn_buy'));
      await t.run(pause);
    }
    expect(player().getRes(E_ResId.Diamond)).toBe(rest);
  }
});

test('a refill that is answered after its window has closed draws nothing', async () => {
  await give((role) => {
    role.putRes(E_ResId.Diamond, 1000);
    assign(role.generalCountMgr.getGeneralCount(E_ResId.Energy), { buyCountByDiamond: 0 });
  });
  const wnd = WndBuyResDialog.open(E_ResId.Energy);
  await t.run(500);
  const energy = player().getRes(E_ResId.Energy);
  const need = vi.spyOn(wnd, 'need');
  t.tap(NodeUtils.need(wnd.need('way_list').children[0], 'btn_buy'));
  wnd.close();
  // The tap above went through need itself, so the record is emptied after closing. What is
  // counted from here on could come from the answer alone.
  need.mockClear();
  await t.run(300);
  // The purchase stands, with 50 more energy, but the closed window has looked up none of its
  // nodes.
  expect([player().getRes(E_ResId.Energy) - energy, need.mock.calls]).toEqual([50, []]);
});

test('a level of an achievement is claimed, with more for a video', async () => {
  const quest = CDAchievementQuest.getData(101) as CDAchievementQuest;
  const claim = async (): Promise<number> => {
    const before = player().getRes(E_ResId.Diamond);
    const wnd = WndGetRewardAd.open(quest.questId);
    await t.run(500);
    await tapTwice(wnd.need('btn_advert'));
    return player().getRes(E_ResId.Diamond) - before;
  };
  // The target is not reached yet: the claim brings nothing, and the window stays open.
  expect([await claim(), WndMgr.isWindowsInStack(WndGetRewardAd)]).toEqual([0, true]);
  await give(({ taskMgr }) => {
    const counts = taskMgr.getTaskHistoryStatistics(0) ?? TaskHistoryStatistics.create();
    // Puts the count exactly at the target, which is enough for the claim.
    counts.putCount(quest.questType, quest.target);
    taskMgr.putTaskHistoryStatistics(0, counts);
  });
  WndMgr.clear();
  // The video adds its own reward to the ordinary one, and the double tap does not pay either of
  // them twice.
  expect(await claim()).toBe(quest.rewardNum[0] + quest.advertRewardNum[0]);
  expect([WndMgr.isWindowsInStack(WndGetRewardAd), WndMgr.isWindowsInStack(WndGetReward)]).toEqual([false, true]);
});

test('a weapon goes back to its first level and gives back what it has cost', async () => {
  const weaponId = player().weaponMgr.useWeaponId;
  await give(({ weaponMgr }) => assign(weaponMgr.getWeapon(weaponId), { level: 12 }));
  const refund = CEWeaponLevel.weaponLevelTotalRes.get(weaponId)?.get(12);
  const ids = refund?.getKeys().slice() ?? [];
  // Taken before the reset, because the test player may own some of these resources already; what
  // counts is the difference.
  const before = ids.map((id) => player().getRes(id));
  const wnd = WndResetWeapon.open(weaponId);
  await t.run(500);
  expect(wnd.need('res_list').children).toHaveLength(ids.length);
  await tapTwice(wnd.need('btn_confirm'));
  // Each difference equals the total the table gives for level 12. A second refund from the double
  // tap would show here.
  expect(ids.map((id, i) => player().getRes(id) - before[i])).toEqual(ids.map((id) => refund?.get(id)));
  expect([player().weaponMgr.getWeapon(weaponId)?.level, wnd.destroyed]).toEqual([1, true]);
});

test('a shortage: the ways that are open, and the offer of the shop for items alone', async () => {
  const { ad, venue, chest1 } = E_GetWayType;
  const show = async (id: number, type: number): Promise<unknown[]> => {
    // Clearing comes before opening and not after, so the window of the last call is still there
    // when the layout is measured below.
    WndMgr.clear();
    const wnd = WndResLessTip.open(id, [ad, chest1, venue], type);
    await t.run(300);
    return [wnd.need('name_tip', TextLabel).text, wnd.need('get_way_list').children.length, wnd.need('res_gift').active];
  };
  // The three values are the sentence, the number of ways listed and whether the offer shows.
  // Three ways are passed in and one is listed. The offer appears for the same item after
  // saleTime, but neither for coins nor for an attribute.
  expect(await show(E_ResId.DrawCoupon, 1), 'nothing is sold to newcomers').toEqual(['招募信标不足！', 1, false]);
  saleTime();
  expect(await show(E_ResId.DrawCoupon, 1)).toEqual(['招募信标不足！', 1, true]);
  expect(await show(E_ResId.Coin, 1)).toEqual(['金币不足！', 1, false]);
  expect(await show(E_PlayerPropertyId.Popularity, 2)).toEqual(['人气值不足！', 1, false]);

  const wnd = openWindow(WndResLessTip);
  const layout = wnd.prefabUINode as SceneNode;
  expect(layout.height).toBe(wnd.need('content').height + 300 - wnd.need('vip_tip').height);
});

test('what a shortage offers costs money, as its price says, and is paid once however often it is tapped', async () => {
  // The set folds all offers into one value. Goods missing from the shop table would add undefined
  // to it and fail the test as well.
  const offered = CDResourceNotEnough.dataMap.getValues().map(({ goodsId }) => CDShopGoods.getData(goodsId)?.currencyType[0]);
  expect(new Set(offered)).toEqual(new Set([E_GoodsBuyMethod.Cash]));
  saleTime();
  const wnd = WndResLessTip.open(E_ResId.DrawCoupon, [], 1);
  await t.run(500);
  expect([wnd.need('price_word', TextLabel).text, wnd.need('tag_off/text', TextLabel).text]).toEqual(['￥12', '5折']);
  await tapTwice(wnd.need('btn_buy'));
  // The size covers every order since the server was started, so an order placed in an earlier
  // test would break this line.
  expect(server.orders.size).toBe(1);
});

test('a level that is too low says how far it is to the next one', async () => {
  const show = async (exp: number, type: E_LevelLessType | 0 = 0): Promise<unknown[]> => {
    await give((role) => role.putRes(E_ResId.Experience, exp));
    WndMgr.clear();
    // The type is handed over through a static field, so it has to be set before the window opens.
    WndPlayerLevelLess.openType = type;
    const wnd = WndPlayerLevelLess.open();
    await t.run(300);
    const shown = [wnd.need('title_word', TextLabel).text, wnd.need('left_num', TextLabel).text, wnd.need('progress').scaleX];
    return [...shown, wnd.need('limit_num').active, wnd.need('limit_box/text').active];
  };
  const levels = CEPlayerLevel.levelNeedExp;
  const [third, fourth] = [levels.get(3) ?? 0, levels.get(4) ?? 0];
  // Halfway between the thresholds of levels 3 and 4, so the bar stands at 0.5 and fourth - half
  // is what remains.
  const half = (third + fourth) / 2;
  expect(await show(half)).toEqual(['等级受限', `${fourth - half}`, 0.5, false, false]);
  expect(await show(half, E_LevelLessType.BuildBuilding)).toEqual(['馆长等级不足', `${fourth - half}`, 0.5, false, true]);
  // At the last threshold there is no next level: the number gives way to a word, and the bar is
  // full.
  expect(await show(levels.getValues().at(-1) ?? 0, E_LevelLessType.HeroTotalLevel)).toEqual(['等级受限', '已满级', 1, true, true]);
  WndMgr.clear();
  // Closing the window puts the type back to 0, so it does not reach the next one that is opened
  // without a type.
  expect(WndPlayerLevelLess.openType).toBe(0);
});
