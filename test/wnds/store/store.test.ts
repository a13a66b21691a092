/*
 * Buys, claims and lets time pass in the shops, passes, cards and funds of one developed account.
 * Changes are made on the server's record through change() or player, while the results are mostly
 * read from sdPlayer, the client's copy, and from the open windows. Account and clock are shared,
 * so purchases last from one test to the next unless a test clears the goods map or calls
 * nextDay(). A purchase starts with buy(), which may raise questions: agree() answers them, and
 * isAsked() tells whether one came up at all.
 */
import { afterEach, expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { TimerUtils } from '../../../src/api/timer/TimerUtils';
import { assign } from '../../../src/api/utils/assign';
import { CDBingoQuest, CDDayQuest, CDEveryDayGoods, CDMiniWorldLimitActBasic, CDPermitQuest, CDShopGoods } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Building } from '../../../src/data/struct';
import { TextLabel } from '../../../src/engine';
import {
  E_FundType,
  E_GameFeature,
  E_PassportType,
  E_ResId,
  E_ServerActivityType,
  E_ShopId,
  E_SpecialGoodsId,
  E_TaskCategory,
  E_TaskType,
  E_UpdateType,
  E_VipType,
} from '../../../src/shared/enums';
import { CEPermitLevel } from '../../../src/shared/excel_extend/pass';
import { CEFundBasic, CEFundReward } from '../../../src/shared/excel_extend/shop';
import { SDActivity } from '../../../src/shared/server_data/SDActivity';
import { SDExpendItem } from '../../../src/shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../../src/shared/server_data/SDManagePrivilege';
import { FUNDS_PAGE, WndPrivilegeActivity } from '../../../src/wnds/activity/privilege/WndPrivilegeActivity';
import { periodRow } from '../../../src/wnds/activity/relic/relics';
import { WndRelicGoodsMain } from '../../../src/wnds/activity/relic/WndRelicGoodsMain';
import { WndArenaStore } from '../../../src/wnds/battle/arena/WndArenaStore';
import { WndClickGold } from '../../../src/wnds/click_gold/WndClickGold';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { ask, buy } from '../../../src/wnds/kit/requests';
import { WndMonopolyPassport } from '../../../src/wnds/monopoly/ui/WndMonopolyPassport';
import { progressAt, totalRewards } from '../../../src/wnds/store/passRewards';
import { WndPassportMain } from '../../../src/wnds/store/WndPassportMain';
import { WndStoreMain } from '../../../src/wnds/store/WndStoreMain';
import { WndTokenPurchase } from '../../../src/wnds/store/WndTokenPurchase';
import { WndVipDailyReward } from '../../../src/wnds/vip/WndVipDailyReward';
import { WndVipMain } from '../../../src/wnds/vip/WndVipMain';
import { openWindow } from '../../support/screens';
import { DEVELOPED } from '../../support/server';
import { signedIn } from '../../support/signedIn';

const { t, player, change } = await signedIn(DEVELOPED);
/**
 * Taken once for the whole file, which relies on the client updating this same object with every
 * answer.
 */
const { sdPlayer } = MyServer;

// A question left open by one test would otherwise be found by isAsked() or openWindow() in the
// next.
afterEach(() => WndMgr.clear());

/** Answers the questions that come up with yes, the last of which is whether to pay. */
async function agree(questions: number): Promise<void> {
  for (let i = 0; i < questions; i++) {
    await t.run(500);
    t.tap(openWindow(WndConfirmDialog).need('btn_confirm'));
  }
  await t.run(600);
  WndMgr.close(WndGetReward);
  t.step();
}
/**
 * Hidden nodes are left out, and the texts come in breadth-first order, so the first two prices
 * belong to the first two pieces on show.
 */
const shownTexts = (wnd: PrefabUIWnd, name: string): string[] =>
  NodeUtils.getComponentBFS(wnd, TextLabel)
    .filter(({ node }) => node.activeInHierarchy && node.name === name)
    .map(({ text }) => text);

test('the day set is sold piece by piece or at once; when nothing is left the store turns to the next page', async () => {
  // The set on sale is the one that the activity names at present, so the test does not depend on
  // which one that is.
  const set = CDEveryDayGoods.getData(sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.EveryDayGoods)?.id) as CDEveryDayGoods;
  const wnd = WndStoreMain.open();
  await t.run(600);
  expect([wnd.need('plate').active, shownTexts(wnd, 'price').slice(0, 2)]).toEqual([true, ['免 费', '￥1']]);
  buy(set.fastGoodsId);
  await agree(1);
  expect([wnd.need('btn_buy_all').active, shownTexts(wnd, 'price').slice(0, 2)]).toEqual([false, ['免 费', '已售罄']]);
  // The free piece is not part of the set bought at once and raises no question, so there is
  // nothing to agree to. With it gone, the page has nothing left and its tab disappears.
  buy(set.goodsId[0]);
  await t.run(600);
  WndMgr.close(WndGetReward);
  expect([wnd.need('btn_201').active, wnd.need('page_101').active, wnd.need('page_201').active]).toEqual([false, true, false]);
  wnd.close();

  // Forgets the purchases made above, so that the same set is on sale again.
  await change(({ shopMgr }) => shopMgr.clearGoodsMap(true));
  const again = WndStoreMain.open();
  await t.run(600);
  // With the first piece the set goes; the next one asks no more than whether to pay.
  for (const [piece, questions] of [
    [1, 2],
    [2, 1],
  ]) {
    const { name } = CDShopGoods.getData(set.goodsId[piece]) ?? {};
    // Tiles are found by the name they show; the label's parent is the node that takes the tap.
    t.tap(NodeUtils.getComponentBFS(again.need('page_201'), TextLabel).find(({ text }) => text === name)?.node.parent as never);
    await agree(questions);
    // One single purchase is enough to take away the offer of the whole set.
    expect([sdPlayer.shopMgr.getGoods(set.goodsId[piece])?.buyGoodsCount, again.need('plate').active]).toEqual([1, false]);
  }
});

test('the pass: progress within a level, claims on both tracks, and a long list that draws a screenful', async () => {
  await change(({ passportMgr }) => (passportMgr.exp = 250));
  // The first levels cost 100 each: 99 is still level 1, 100 starts level 2 at zero, and 250 is
  // two full levels with 50 towards the next.
  expect([progressAt(99), progressAt(100), progressAt(250)].map(({ level, text }) => `${level} ${text}`)).toEqual([
    '1 99/100',
    '2 0/100',
    '3 50/100',
  ]);
  // Past the last level there is no next one to count towards, so a plain text replaces the
  // fraction.
  expect(progressAt(1e9).text).toBe('已满级');
  expect(
    totalRewards()
      .slice(0, 3)
      .map(([, id]) => id),
  ).toEqual([expect.any(Number), E_ResId.DrawCoupon, E_ResId.CommonCampPiece]);

  const wnd = WndPassportMain.open();
  await t.run(1500);
  const rows = NodeUtils.getComponentBFS(wnd, TextLabel).filter(({ node }) => node.name === 'level' && node.activeInHierarchy);
  // Only the rows in view have nodes, however many levels the table has.
  expect(rows.length).toBeLessThan(12);
  // From the label up two parents to the row, which holds both reward lists.
  const first = rows.find(({ text }) => text === '1')?.node.parent?.parent as never;
  const reward = (list: string) => NodeUtils.need(first, list).children[1];
  // Without the paid pass this tap claims nothing; it brings another window to the top instead,
  // which popTo() then removes.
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
  // The paid pass brings ten levels with it, so level 3 becomes 13, and the button that sells it
  // goes.
  expect([sdPlayer.passportMgr.type, progressAt(sdPlayer.passportMgr.exp).level, wnd.need('btn_unlock').active]).toEqual([
    E_PassportType.Advance,
    13,
    false,
  ]);
});

test('a level of the pass that has come meanwhile is not paid for, nor the next one in its place', async () => {
  await change((one) => {
    one.putRes(E_ResId.Diamond, 5000);
    // This lies within level 3, so the next level that can be bought is 4.
    one.passportMgr.exp = 250;
  });
  const wnd = WndPassportMain.open();
  await t.run(1500);
  const button = NodeUtils.getComponentBFS(wnd, TextLabel).find(({ node, text }) => node.name === 'level' && text === '3')?.node.parent
    ?.parent;
  const levels: number[] = [];
  // Within this test the name covers the imported ask(): here it taps the row's buy button.
  const ask = (): void => t.tap(NodeUtils.need(button as never, 'btn_buy'));
  const yes = (): void => t.tap(openWindow(WndConfirmDialog).need('btn_confirm'));
  ask();
  await t.run(500);
  yes();
  // Asked again at once, before the answer to the first purchase, so this question is still about
  // level 4.
  ask();
  for (let i = 0; i < 2; i++) {
    await t.run(500);
    // In the first round level 4 has arrived and the second question is confirmed; in the second
    // round the level is still 4. A purchase of whatever comes next would have given 5.
    levels.push(progressAt(sdPlayer.passportMgr.exp).level);
    if (!i) yes();
  }
  expect(levels).toEqual([4, 4]);
});

test('the association: the level to show first, and the experience of the day', async () => {
  const wnd = WndVipMain.open();
  await t.run(400);
  await change((one) => {
    one.putRes(E_ResId.VipExp, 30 * 25);
    one.vipMgr.clearRecvVipPackageMap();
    for (const level of [1, 2]) one.vipMgr.putRecvVipPackage(level, 1);
  });
  // The level shown is the first whose package has not been taken: 3 after 1 and 2, and 6 once 3
  // to 5 are taken too.
  expect(wnd.getPrivilegeShowLevel()).toBe(3);
  await change(({ vipMgr }) => [3, 4, 5].map((level) => vipMgr.putRecvVipPackage(level, 1)));
  expect(wnd.getPrivilegeShowLevel()).toBe(6);
  t.tap(wnd.need('gift_icon'));
  await t.run(400);
  expect([WndMgr.isWindowsInStack(WndVipDailyReward), wnd.need('gift_received').active]).toEqual([true, true]);
});

test('cards: the offer for two months ends with its purchase; three cards together give one thing more', async () => {
  // The minus sign selects the offer for two months of that card; its tab carries a negative
  // number as well.
  const wnd = WndPrivilegeActivity.open(0, -E_VipType.MonthVip);
  await t.run(500);
  expect([wnd.need('double_month_layer').active, wnd.need('tab_-201').active]).toEqual([true, true]);
  t.tap(wnd.need('btn_buy_double'));
  await agree(1);
  expect([wnd.need('double_month_layer').active, wnd.need('tab_-201').active]).toEqual([false, false]);
  // Measured from the present moment, so the seconds that have run since the purchase are rounded
  // away: two months are 60 days.
  const days = ((sdPlayer.vipMgr.getVip(E_VipType.MonthVip)?.endTime ?? 0) - t.platform.now()) / E_Timer.Day;
  expect(Math.round(days)).toBe(60);
  // Together with the month card these make up the three that the extra reward asks for.
  for (const id of [E_SpecialGoodsId.VipWeek, E_SpecialGoodsId.VipLifetime]) {
    buy(id);
    await agree(1);
  }
  expect(SDManagePrivilege.vipIsValid(sdPlayer, E_VipType.LifetimeVip)).toBe(true);
  t.tap(wnd.need('three_card_list').children[1]);
  await t.run(400);
  expect(sdPlayer.vipMgr.recvFinalReward).toBeGreaterThan(0);
  // Each card has something to take every day, or its badge would never go.
  for (const card of [E_VipType.LifetimeVip, E_VipType.MonthVip, E_VipType.WeekVip]) {
    // The reward window of the previous claim has to go first, or the check below would find it
    // and pass without a new claim.
    WndMgr.close(WndGetReward);
    await t.run(300);
    t.tap(wnd.need(`tab_${card}`));
    await t.run(300);
    t.tap(wnd.need('btn_receive'));
    await t.run(400);
    expect([WndMgr.isWindowsInStack(WndGetReward), wnd.need('received').active], `${card}`).toEqual([true, true]);
  }
});

test('the golden touch: the second claim of coins is had for a video, the others for diamonds', async () => {
  const wnd = WndClickGold.open();
  await t.run(400);
  const board = wnd.need(`board_${E_ResId.Coin}`);
  const claims = (): number | undefined => SDExpendItem.getExpendItem(sdPlayer, 12, E_ResId.Coin)?.buyCountByRes;
  // Every claim is tapped twice in a row, and the counts below show that the second tap has no
  // effect.
  const tap = async (): Promise<void> => {
    t.tap(board);
    t.tap(board);
    await t.run(400);
    WndMgr.close(WndGetReward);
    await t.run(400);
  };
  const layers = (): boolean[] => ['consume_list', 'ad_layer'].map((name) => NodeUtils.need(board, name).active);
  // The pair tells whether the price or the video is on offer: the price at first, the video after
  // one claim, and the price again after two.
  expect([claims(), layers()]).toEqual([0, [true, false]]);
  await tap();
  expect([claims(), layers()]).toEqual([1, [false, true]]);
  await tap();
  // The claim by video raises both counters: the total is 2, and one of these is also counted as a
  // video.
  expect([claims(), layers(), SDExpendItem.getExpendItem(sdPlayer, 12, E_ResId.Coin)?.buyCountByAd]).toEqual([2, [true, false], 1]);
  // The third claim costs diamonds. With none left the count stays at 2 and the player gets a tip.
  await change((one) => one.putRes(E_ResId.Diamond, 0));
  await tap();
  expect([claims(), SuspendTip.allTips.length > 0]).toEqual([2, true]);
});

/** The server takes the player's last visit, and all that he has bought, for yesterday's. */
async function nextDay(): Promise<void> {
  // The clock itself stands still and the records are moved back instead, so end times kept
  // elsewhere stay as far off as they were.
  player.playerInfo.loginTime -= E_Timer.Day;
  for (const goods of player.shopMgr.getGoodsValues()) goods.buyTime -= E_Timer.Day;
  // This request makes the server compare the dates and start the new day; its answer arrives
  // during the run below.
  ask('player/ScheduledUpdate', {});
  await t.run(400);
}
/**
 * Goods that were never bought have no entry, which counts as zero.
 */
const bought = (goodsId: number): number => sdPlayer.shopMgr.getGoods(goodsId)?.buyGoodsCount ?? 0;
/**
 * The wait gives a dialog time to appear, so false means that the purchase was turned down before
 * any question.
 */
const isAsked = async (): Promise<boolean> => {
  await t.run(400);
  return WndMgr.isWindowsInStack(WndConfirmDialog);
};

test('a second tap before the answer buys nothing more', async () => {
  await change((one) => one.putRes(E_ResId.Diamond, 1000));
  buy(2004);
  buy(2004);
  await t.run(400);
  // One purchase costs 180, which leaves 820; a second would have left 640.
  expect([bought(2004), sdPlayer.getRes(E_ResId.Diamond)]).toEqual([1, 820]);
});

test('goods that sell out under the finger stay there until the shop opens again', async () => {
  await change((one) => one.putRes(E_ResId.ArenaCoin, 9999));
  const names = async (): Promise<string[]> => {
    await t.run(600);
    return shownTexts(openWindow(WndArenaStore), 'goods_name');
  };
  WndArenaStore.open();
  const [first, ...others] = await names();
  // The window shows no id, so the goods are found by name, within this shop only because a name
  // may occur in another one too.
  const goods = CDShopGoods.dataMap.getValues().find(({ name, shopId }) => name === first && shopId === E_ShopId.ArenaStore) as CDShopGoods;
  // Buys the whole stock at once, so the goods are sold out while their window is open.
  buy(goods, { count: goods.stock });
  await t.run(600);
  WndMgr.close(WndGetReward);
  expect([bought(goods.id), await names()]).toEqual([goods.stock, [first, ...others]]);
  WndMgr.close(WndArenaStore);
  WndArenaStore.open();
  // The order is worked out on opening: the goods that are sold out now stand last, and the others
  // keep their order.
  expect(await names()).toEqual([...others, first]);
});

test('the whole day set brings its extra, and excludes single purchases as they exclude it', async () => {
  // Pieces of the day set were bought in an earlier test and would block the whole set; a new day
  // frees them.
  await nextDay();
  const [one, other] = CDEveryDayGoods.dataMap.getValues();
  const [extra] = one.fastExtraRewardItem;
  const had = sdPlayer.getRes(extra);
  // Bought directly, without the store page and its additional question, so one confirmation is
  // enough even for a piece.
  buy(one.fastGoodsId);
  await agree(1);
  buy(other.goodsId[1]);
  await agree(1);
  // The two refusals mirror each other: a piece after its whole set, and a whole set after one of
  // its pieces. One check covers both, as either would raise a question.
  buy(one.goodsId[1]);
  buy(other.fastGoodsId);
  expect([sdPlayer.getRes(extra) - had, await isAsked()]).toEqual([one.fastExtraRewardNum[0], false]);
  // So do the supplies of the relics.
  const { everyDayGoodsId, everyDayGoodsPack } = periodRow();
  buy(everyDayGoodsId[1]);
  await agree(1);
  buy(everyDayGoodsPack);
  expect([bought(everyDayGoodsId[1]), await isAsked()]).toEqual([1, false]);
});

test('a free-choice pack needs a choice, the first entry is one, and it is what the player gets', async () => {
  const had = sdPlayer.getRes(E_ResId.EightHourCoins);
  buy(4014);
  expect(await isAsked()).toBe(false);
  // Zero is the index of the first entry, so it must not be taken for a missing choice.
  buy(4014, { param: 0 });
  await agree(1);
  expect(sdPlayer.getRes(E_ResId.EightHourCoins) - had).toBe(2);
});

test("passes last for their season, and the next season's can be bought again", async () => {
  const { passportGoodsId } = periodRow();
  buy(passportGoodsId);
  await agree(1);
  await nextDay();
  // Both passes outlive the daily reset, and the count of 1 shows that it does not free the pass
  // for a second purchase either.
  expect([SDActivity.isRelicPassportValid(sdPlayer), bought(E_SpecialGoodsId.PassPortAdvance)]).toEqual([true, 1]);
  // Both seasons are ended on the server's side; the next daily update then sets the pass back to
  // the free one.
  player.passportMgr.finishTime = t.platform.now();
  assign(player.activityMgr.getActivityInfo(E_ServerActivityType.Relic), { showTime: 1 });
  await nextDay();
  expect([SDActivity.isRelicPassportValid(sdPlayer), sdPlayer.passportMgr.type]).toEqual([false, E_PassportType.Free]);
  buy(E_SpecialGoodsId.PassPortAdvance);
  await agree(1);
  expect(sdPlayer.passportMgr.type).toBe(E_PassportType.Advance);
});

test('nobody is offered a pass whose period is over, or levels that it no longer has', async () => {
  // The experience at which a level begins, or 0 for a level that the table does not have.
  const level = (reached: number): number => CEPermitLevel.levelNeedExp.get(1)?.get(reached) ?? 0;
  const shown = async (reached: number): Promise<unknown[]> => {
    await change(({ passportMgr, shopMgr }) => {
      assign(passportMgr, { type: E_PassportType.Free, exp: level(reached) });
      shopMgr.clearGoodsMap(true);
    });
    const wnd = WndTokenPurchase.open();
    await t.run(300);
    // The purchase is also tried without the button, since a grey button alone would not stop
    // buy().
    buy(E_SpecialGoodsId.PassPortAdvance);
    const state = [...shownTexts(wnd, 'level_gift'), wnd.need('advance/btn_buy').gray, await isAsked()];
    WndMgr.clear();
    return state;
  };
  // From level 20 the pass adds its full ten levels, from 35 only the five that are left up to 40,
  // and at 40 there is nothing more to sell. The calls run one after another, because each resets
  // the same account.
  expect([await shown(20), await shown(35), await shown(40)]).toEqual([
    ['+10级令牌经验', false, true],
    ['+5级令牌经验', false, true],
    ['已满级', true, false],
  ]);

  const { passportGoodsId } = periodRow();
  const boardGoods = CDMiniWorldLimitActBasic.dataMap.getValues()[0].goodsId;
  const offers = async (endTime: number): Promise<unknown[]> => {
    await change(({ activityMgr, miniWorldMgr, shopMgr }) => {
      // The activity is still shown for a day after its end, so its window opens while its pass
      // must no longer be sold.
      assign(activityMgr.getActivityInfo(E_ServerActivityType.Relic), { endTime, showTime: endTime + E_Timer.Day });
      miniWorldMgr.limitActivity.endTime = endTime;
      shopMgr.clearGoodsMap(true);
    });
    const states: unknown[] = [];
    // Each window adds two results, whether its button is there and whether buy() raises a
    // question, so one call of offers() gives four.
    for (const [open, button, goods] of [
      [() => WndRelicGoodsMain.open(2), 'title_box/btn_buy', passportGoodsId],
      [() => WndMonopolyPassport.open(), 'btn_buy', boardGoods],
    ] as const) {
      const wnd = open();
      await t.run(600);
      states.push(wnd.need(button).active);
      buy(goods);
      states.push(await isAsked());
      // Clears the question of the first pass, which would otherwise count for the second.
      WndMgr.clear();
    }
    return states;
  };
  const now = t.platform.now();
  // One hour before the end all four are true; one millisecond after it all four are false.
  expect([await offers(now + E_Timer.Hour), await offers(now - 1)]).toEqual([Array(4).fill(true), Array(4).fill(false)]);
});

test("the pass's tasks begin anew by day and week, and no level that is bought takes what was earned towards it", async () => {
  const { passportMgr, taskMgr } = player;
  // An earlier test has ended the season, so it gets a finish time well ahead, or the daily update
  // would start another one and reset the experience.
  assign(passportMgr, { exp: 0, finishTime: t.platform.now() + 20 * E_Timer.Day });
  const gainAfter = async (days: number): Promise<number> => {
    const before = passportMgr.exp;
    // Every task is filled and unclaimed, so the experience gained at the reset is what these
    // tasks are worth.
    for (const task of taskMgr.getPassportTaskValues()) assign(task, { value: 1000, recvTime: 0 });
    // nextDay() takes off one day itself, so only the others are taken off here: none for 1, six
    // for 7.
    player.playerInfo.loginTime -= (days - 1) * E_Timer.Day;
    await nextDay();
    return passportMgr.exp - before;
  };
  // When today is the first day of the week, even a single day's step crosses into a new week and
  // the weekly tasks count too.
  const isMonday = TimerUtils.getWeekZeroTime(t.platform.now()) === TimerUtils.getDayZeroTime(t.platform.now());
  const worth = (type: E_UpdateType): number =>
    CDPermitQuest.dataMap.getValues().reduce((sum, { updateType, rewardExp }) => sum + (updateType === type ? rewardExp : 0), 0);
  const [day, week] = [worth(E_UpdateType.Day), worth(E_UpdateType.Week)];
  expect([await gainAfter(1), await gainAfter(7)]).toEqual([isMonday ? day + week : day, day + week]);
  // Whoever does all of them is through in the season's last days, also when it has but four weeks.
  const all = CEPermitLevel.levelNeedExp.get(passportMgr.id)?.getValues().at(-1) ?? 0;
  // The divisor is what four full weeks of daily and weekly tasks give. Above 0.9 the last level
  // needs more than nine tenths of it; below 1 it can still be reached.
  expect(all / (28 * day + 4 * week)).toBeGreaterThan(0.9);
  expect(all / (28 * day + 4 * week)).toBeLessThan(1);

  passportMgr.exp = 350;
  ask('passport/BuyPassportLevel', {});
  await t.run(400);
  // The purchase adds a level's 100 to the 350. Moving to the start of the next level would give
  // 400 and lose the 50 already earned.
  expect(passportMgr.exp).toBe(450);
});

test("payments count for the bingo's tasks, and daily tasks for the pass", async () => {
  const quest = CDBingoQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.GetResCount);
  // Compared with the running total, because the payments of all the tests before count towards
  // it.
  expect(sdPlayer.activityMgr.bingoActivity.getTask(quest?.questId ?? 0)?.value).toBe(sdPlayer.shopMgr.totalPay);
  const online = CDDayQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.OnlineTime);
  // An hour of play completes the daily task for time online, so its reward can be claimed.
  player.playerInfo.todayGameTime = E_Timer.Hour;
  ask('task/RecvTaskReward', { taskCategory: E_TaskCategory.Daily, taskId: online?.questId ?? 0 });
  await t.run(400);
  const tasks = sdPlayer.taskMgr.getPassportTaskValues();
  expect(tasks.find(({ taskId }) => CDPermitQuest.getData(taskId)?.questType === E_TaskType.RecvDayTaskReward)?.value).toBe(1);
});

test('the golden touch counts down anew when its period has rolled over', async () => {
  // Moves the end of the period in the server's record; change() brings it to the client.
  const endIn = (ms: number) =>
    change((one) => assign(SDExpendItem.getExpendItem(one, 12, E_ResId.Coin), { nextUpdateTime: t.platform.now() + ms }));
  await endIn(1000);
  const wnd = WndClickGold.open();
  // Runs past the end, so the countdown stands at zero and does not go below it.
  await t.run(2000);
  const over = shownTexts(wnd, 'count_down');
  // The half hour keeps the display at five hours while time goes on. The window stays open, so it
  // has to pick up the new end by itself.
  await endIn(5.5 * E_Timer.Hour);
  expect([...over, shownTexts(wnd, 'count_down')[0].slice(0, 2)]).toEqual(['00:00:00', '05']);
});

test('a fund pays its free rewards, the others once it is bought, and then moves on to its next tier', async () => {
  await change((one) => {
    one.guideMgr.putFeatureUnlockLog(E_GameFeature.DiamondFund, 1);
    one.business.streetMgr.putBuilding(1, Building.create({ id: 1, level: 99, unlockTime: 1 }));
  });
  // The first two tiers of the fund in table order: the one on offer now, and the one that follows
  // it.
  const [first, second] = CEFundBasic.basicMap.get(E_FundType.Diamond)?.getValues() ?? [];
  const rewards = CEFundReward.fundRewardMap.get(first.id) ?? [];
  const wnd = WndPrivilegeActivity.open(FUNDS_PAGE, E_FundType.Diamond);
  const takeAll = async (): Promise<unknown[]> => {
    // All rewards are requested each time, whether they are due or not; the server decides which
    // it pays.
    for (const { id } of rewards) ask('task/RecvFundReward', { rewardId: id });
    await t.run(2500);
    // The last value tells whether the tier's first reward was paid. It is one of those that need
    // the purchase, so it is false at first and true afterwards.
    return [...shownTexts(wnd, 'fund_name'), wnd.need('fund_banner').opacity, sdPlayer.taskMgr.getFundTaskRewardLog(rewards[0].id) > 0];
  };
  const free = await takeAll();
  t.tap(wnd.need('fund_banner/btn_buy'));
  await agree(1);
  const nameOf = ({ goodsId }: typeof first): string | undefined => CDShopGoods.getData(goodsId)?.name;
  // The free rewards alone leave the first tier in place. Once the others are taken as well, the
  // page shows the second tier, with its banner fully visible again.
  expect([free, await takeAll()]).toEqual([
    [nameOf(first), 255, false],
    [nameOf(second), 255, true],
  ]);
});
