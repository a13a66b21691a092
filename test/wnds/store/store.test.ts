import { afterEach, expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { CDEveryDayGoods, CDShopGoods } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import type { Player } from '../../../src/data/struct';
import { TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_PassportType, E_ResId, E_ServerActivityType, E_SpecialGoodsId, E_VipType } from '../../../src/shared/enums';
import { SDExpendItem } from '../../../src/shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../../src/shared/server_data/SDManagePrivilege';
import { WndPrivilegeActivity } from '../../../src/wnds/activity/privilege/WndPrivilegeActivity';
import { WndClickGold } from '../../../src/wnds/click_gold/WndClickGold';
import { SuspendTip } from '../../../src/wnds/com/SuspendTip';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { buy } from '../../../src/wnds/kit/requests';
import { progressAt, totalRewards } from '../../../src/wnds/store/passRewards';
import { WndPassportMain } from '../../../src/wnds/store/WndPassportMain';
import { WndStoreMain } from '../../../src/wnds/store/WndStoreMain';
import type { PrefabUIWnd } from '../../../src/wnds/utils/PrefabUIWnd';
import { WndVipDailyReward } from '../../../src/wnds/vip/WndVipDailyReward';
import { WndVipMain } from '../../../src/wnds/vip/WndVipMain';
import { DEVELOPED, signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
const server = await startServer(t.platform, DEVELOPED);
MyServer.init();
await signIn(t);
const { player } = server.roles.all[0];
const { sdPlayer } = MyServer;

afterEach(() => WndMgr.clear());

async function change(what: (player: Player) => unknown): Promise<void> {
  what(player);
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(400);
}
/** Answers the questions that come up with yes, the last of which is whether to pay. */
async function agree(questions: number): Promise<void> {
  for (let i = 0; i < questions; i++) {
    await t.run(400);
    t.tap((WndMgr.getWindowsByClass(WndConfirmDialog) as WndConfirmDialog).need('btn_confirm'));
  }
  await t.run(600);
  WndMgr.close(WndGetReward);
  t.step();
}
const shownTexts = (wnd: PrefabUIWnd, name: string): string[] =>
  NodeUtils.getComponentBFS(wnd, TextLabel)
    .filter(({ node }) => node.activeInHierarchy && node.name === name)
    .map(({ text }) => text);

test('the day set is sold piece by piece or at once; when nothing is left the store turns to the next page', async () => {
  const set = CDEveryDayGoods.getData(sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.EveryDayGoods)?.id) as CDEveryDayGoods;
  const wnd = WndStoreMain.open();
  await t.run(600);
  expect([wnd.need('plate').active, shownTexts(wnd, 'price').slice(0, 2)]).toEqual([true, ['免 费', '￥1']]);
  buy(set.fastGoodsId);
  await agree(1);
  expect([wnd.need('btn_buy_all').active, shownTexts(wnd, 'price').slice(0, 2)]).toEqual([false, ['免 费', '已售罄']]);
  buy(set.goodsId[0]);
  await t.run(600);
  WndMgr.close(WndGetReward);
  expect([wnd.need('btn_201').active, wnd.need('page_101').active, wnd.need('page_201').active]).toEqual([false, true, false]);
  wnd.close();

  await change(({ shopMgr }) => shopMgr.clearGoodsMap(true));
  const again = WndStoreMain.open();
  await t.run(600);
  const cell = NodeUtils.getComponentBFS(again.need('page_201'), TextLabel).find(({ text }) => text === '金币特惠')?.node.parent;
  t.tap(cell as never);
  await agree(2);
  expect([sdPlayer.shopMgr.getGoods(set.goodsId[1])?.buyGoodsCount, again.need('plate').active]).toEqual([1, false]);
});

test('the pass: progress within a level, claims on both tracks, and a long list that draws a screenful', async () => {
  await change(({ passportMgr }) => (passportMgr.exp = 250));
  expect([progressAt(99), progressAt(100), progressAt(250)].map(({ level, text }) => `${level} ${text}`)).toEqual([
    ...['1 99/100', '2 0/100', '3 50/100'],
  ]);
  expect(progressAt(1e9).text).toBe('已满级');
  expect(
    totalRewards()
      .slice(0, 3)
      .map(([, id]) => id),
  ).toEqual([expect.any(Number), E_ResId.DrawCoupon, E_ResId.CommonCampPiece]);

  const wnd = WndPassportMain.open();
  await t.run(1500);
  const rows = NodeUtils.getComponentBFS(wnd, TextLabel).filter(({ node }) => node.name === 'level' && node.activeInHierarchy);
  expect(rows.length).toBeLessThan(12);
  const first = rows.find(({ text }) => text === '1')?.node.parent?.parent as never;
  const reward = (list: string) => NodeUtils.need(first, list).children[1];
  t.tap(reward('super_list'));
  await t.run(400);
  expect([sdPlayer.passportMgr.recvFreeRewardLog.size(), WndMgr.isInTop(WndPassportMain)]).toEqual([0, false]);
  WndMgr.popTo(wnd);
  t.step();
  t.tap(reward('normal_list'));
  await t.run(400);
  expect(sdPlayer.passportMgr.getRecvFreeRewardLog(101)).toBeGreaterThan(0);
  WndMgr.popTo(wnd);
  buy(E_SpecialGoodsId.PassPortAdvance);
  await agree(1);
  expect([sdPlayer.passportMgr.type, progressAt(sdPlayer.passportMgr.exp).level, wnd.need('btn_unlock').active]).toEqual([
    ...[E_PassportType.Advance, 13, false],
  ]);
});

test('the association: the level to show first, and the experience of the day', async () => {
  const wnd = WndVipMain.open();
  await t.run(400);
  await change((one) => {
    one.putRes(E_ResId.VipExp, 30 * 25);
    one.vipMgr.clearRecvVipPackageMap();
    for (const level of [1, 2]) one.vipMgr.putRecvVipPackage(level, 1);
  });
  expect(wnd.getPrivilegeShowLevel()).toBe(3);
  await change(({ vipMgr }) => [3, 4, 5].map((level) => vipMgr.putRecvVipPackage(level, 1)));
  expect(wnd.getPrivilegeShowLevel()).toBe(6);
  t.tap(wnd.need('gift_icon'));
  await t.run(400);
  expect([WndMgr.isWindowsInStack(WndVipDailyReward), wnd.need('gift_received').active]).toEqual([true, true]);
});

test('cards: the offer for two months ends with its purchase; three cards together give one thing more', async () => {
  const wnd = WndPrivilegeActivity.open(0, -E_VipType.MonthVip);
  await t.run(400);
  expect([wnd.need('double_month_layer').active, wnd.need('tab_-201').active]).toEqual([true, true]);
  t.tap(wnd.need('btn_buy_double'));
  await agree(1);
  expect([wnd.need('double_month_layer').active, wnd.need('tab_-201').active]).toEqual([false, false]);
  const days = ((sdPlayer.vipMgr.getVip(E_VipType.MonthVip)?.endTime ?? 0) - t.platform.now()) / E_Timer.Day;
  expect(Math.round(days)).toBe(60);
  for (const id of [E_SpecialGoodsId.VipWeek, E_SpecialGoodsId.VipLifetime]) {
    buy(id);
    await agree(1);
  }
  expect(SDManagePrivilege.vipIsValid(sdPlayer, E_VipType.LifetimeVip)).toBe(true);
  t.tap(wnd.need('three_card_list').children[1]);
  await t.run(400);
  expect(sdPlayer.vipMgr.recvFinalReward).toBeGreaterThan(0);
});

test('the golden touch: the second claim of coins is had for a video, the others for diamonds', async () => {
  const wnd = WndClickGold.open();
  await t.run(400);
  const board = wnd.need(`board_${E_ResId.Coin}`);
  const claims = (): number | undefined => SDExpendItem.getExpendItem(sdPlayer, 12, E_ResId.Coin)?.buyCountByRes;
  const tap = async (): Promise<void> => {
    t.tap(board);
    t.tap(board);
    await t.run(400);
    WndMgr.close(WndGetReward);
    await t.run(400);
  };
  const layers = (): boolean[] => ['consume_list', 'ad_layer'].map((name) => NodeUtils.need(board, name).active);
  expect([claims(), layers()]).toEqual([0, [true, false]]);
  await tap();
  expect([claims(), layers()]).toEqual([1, [false, true]]);
  await tap();
  expect([claims(), layers(), SDExpendItem.getExpendItem(sdPlayer, 12, E_ResId.Coin)?.buyCountByAd]).toEqual([2, [true, false], 1]);
  await change((one) => one.putRes(E_ResId.Diamond, 0));
  await tap();
  expect([claims(), SuspendTip.allTips.length > 0, CDShopGoods.dataMap.size() > 0]).toEqual([2, true, true]);
});
