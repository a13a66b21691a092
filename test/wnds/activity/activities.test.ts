/*
 * Opens the windows of the activities in a game without a screen and plays them against the
 * server. Most tests go the same way: change() prepares the player, a window opens, taps send
 * requests, and then the reward window, the player's data and the visible nodes are compared. One
 * player serves the whole run, and what a test buys, unlocks or counts stays with him; so each
 * test sets the amounts that it relies on. The first tests check bare figures and the order of
 * rows without any window.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { ScrollViewUtils } from '../../../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDChapterAuto, CDFistPayActivityBase } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Activity, type Player } from '../../../src/data/struct';
import { RichText, type SceneNode } from '../../../src/engine';
import {
  E_CardPoolType,
  E_GameFeature,
  E_HeroEquipQuality,
  E_MutualExclusionWnd,
  E_ResId,
  E_ServerActivityType,
  E_SyncEvent,
  E_TaskCategory,
  E_TaskType,
} from '../../../src/shared/enums';
import { CEEquipBasic } from '../../../src/shared/excel_extend/equipment';
import { SDBattleLevel } from '../../../src/shared/server_data/SDBattleLevel';
import { fillHeight, placeOf } from '../../../src/wnds/activity/bingo/track';
import { WndGameBingo } from '../../../src/wnds/activity/bingo/WndGameBingo';
import { WndCheapLimitStore } from '../../../src/wnds/activity/first_charge/WndCheapLimitStore';
import { WndFirstCharge } from '../../../src/wnds/activity/first_charge/WndFirstCharge';
import { WndLotteryPoem } from '../../../src/wnds/activity/lottery/WndLotteryPoem';
import { E_RechargeTab, rechargeRows } from '../../../src/wnds/activity/recharge/WndAccumulatedRecharge';
import { clearText } from '../../../src/wnds/activity/recharge/WndPiggyBank';
import { WndRelicGoodsMain } from '../../../src/wnds/activity/relic/WndRelicGoodsMain';
import { WndRelicPassportBuy } from '../../../src/wnds/activity/relic/WndRelicPassportBuy';
import { signedDays, WndDailySign } from '../../../src/wnds/activity/sign/WndDailySign';
import { WndSevenDayLogin } from '../../../src/wnds/activity/sign/WndSevenDayLogin';
import { WndChallengeTop } from '../../../src/wnds/activity/sprint/WndChallengeTop';
import { barWidth, WndTimeTreasureMain } from '../../../src/wnds/activity/treasure/WndTimeTreasureMain';
import { WndActivityEntrance } from '../../../src/wnds/activity/WndActivityEntrance';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { poolRow } from '../../../src/wnds/draw_card/pools';
import { held } from '../../../src/wnds/kit/amounts';
import { PlayerSkinUtils } from '../../../src/wnds/player/skin/PlayerSkinUtils';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { seenMarks } from '../../../src/wnds/utils/seenMarks';
import { openWindow, textOf } from '../../support/screens';
import { DEVELOPED } from '../../support/server';
import { signedIn } from '../../support/signedIn';

const { t, server, player, change } = await signedIn(DEVELOPED);
const { sdPlayer } = MyServer;

// Only the windows are cleared away; the player keeps what he has.
afterEach(() => WndMgr.clear());

async function tap(node: SceneNode): Promise<void> {
  // 600 ms leave room for the answer of the server and for a window to come up.
  t.tap(node);
  await t.run(600);
}
/** Agrees to the question that is asked, and pays. */
async function agree(): Promise<void> {
  await tap(openWindow(WndConfirmDialog).need('btn_confirm'));
}
/**
 * Tells whether a reward was shown and closes it, as it would lie over the window for the next
 * tap. Without one it gives false, so it can stand in an expectation as well as clear the way.
 */
async function takeReward(): Promise<boolean> {
  const isThere = WndMgr.isWindowsInStack(WndGetReward);
  WndMgr.close(WndGetReward);
  await t.run(300);
  return isThere;
}
/** All that show under this name, in the order of the tree. */
const shown = (root: SceneNode, name: string): SceneNode[] =>
  !root.active ? [] : [...(root.name === name ? [root] : []), ...root.children.flatMap((child) => shown(child, name))];
/**
 * The time of the unlocking is now, and offers that run from that time on are fresh.
 */
const unlock = (one: Player, feature: E_GameFeature): void => void one.guideMgr.putFeatureUnlockLog(feature, ITimer.getServerTime());
const MINUTE = E_Timer.Minute;

// ---- figures ----

test('how far the bars of rewards are filled', () => {
  const track = [2, 5, 12];
  const [height, item] = [900, 100];
  const foot = placeOf(1, 3, height, item) - item / 2;
  const gap = foot - (placeOf(0, 3, height, item) + item / 2);
  // With steps at 2, 5 and 12, a reached step fills the bar to the centre of its item. In between
  // only the gap between two items is filled: 3 lies a third of the way from 2 to 5, so two thirds
  // of the gap are still missing before the foot of the second item. The last step fills all 900.
  const filled = [0, 2, 3, 5, 12].map((lines) => Math.round(fillHeight(track, lines, height, item)));
  const centre = (i: number): number => Math.round(placeOf(i, 3, height, item));
  expect(filled).toEqual([0, centre(0), Math.round(foot - (gap * 2) / 3), centre(1), 900]);

  const points = [100, 400, 900];
  // Each section has a fixed width, whatever its points: 62 up to the first step, then 130 for
  // each. So 250, halfway from 100 to 400, gives 62 + 65 = 127, and 901 goes no further than the
  // end at 322.
  expect([0, 50, 100, 250, 400, 901].map((count) => barWidth(points, count))).toEqual([0, 31, 62, 127, 192, 322]);
  // From a day on, days and full hours are told, rounded down: a minute short of 26 hours is still
  // one day and one hour. Below a day it is a clock.
  expect([25 * 60, 26 * 60 - 1, 60].map((minutes) => clearText(minutes * MINUTE))).toEqual(['1天1小时', '1天1小时', '01:00:00']);
});

test('the top prize for payments is the last of the table; what waits comes first', async () => {
  const { top, list } = rechargeRows(E_RechargeTab.Total_Accumulated);
  // The second row is paid for and waits, the first has been taken already.
  await change(({ activityMgr: { payAmountActivity } }) => {
    payAmountActivity.payAmount = list[1].payNum;
    payAmountActivity.putRewardLog(list[0].id, 1);
  });
  const shown = rechargeRows(E_RechargeTab.Total_Accumulated);
  // So the second comes first, then those not reached yet, and the taken one goes to the end. The
  // top prize stays out of this order.
  expect([shown.top, shown.list.map(({ id }) => id)]).toEqual([top, [list[1], ...list.slice(2), list[0]].map(({ id }) => id)]);
});

// ---- with the server ----

test('signing in: the boxes count signed days, and missed days are made up for', async () => {
  await change((one) => {
    const { signActivity } = one.activityMgr;
    one.putRes(E_ResId.Diamond, 1000);
    signActivity.clearSignLogMap();
    // The free day has been used here, so making up for a day costs diamonds.
    assign(signActivity, { day: 5, supplementSign: 1 });
    for (const day of [1, 3]) signActivity.putSignLog(day, 1);
    // What is left of another period counts for nothing.
    signActivity.putSignLog(9, 0);
  });
  const wnd = WndDailySign.open();
  await t.run(300);
  // A touch in the corner, right after opening, must not close the window.
  t.touch('start', 10, 10);
  t.touch('end', 10, 10);
  await t.run(800);
  expect([WndMgr.isWindowsInStack(WndDailySign), signedDays()]).toEqual([true, 2]);
  const day = (number: string): SceneNode => shown(wnd, 'sign_item').filter((cell) => textOf(cell, 'day') === number)[0];
  // Day 5 is today and is signed without a question; day 2 was missed and has to be agreed to.
  // With days 1 and 3 that makes four.
  await tap(day('05'));
  await takeReward();
  await tap(day('02'));
  await agree();
  expect([await takeReward(), signedDays(), held(E_ResId.Diamond) < 1000]).toEqual([true, 4, true]);
});

test.each(['a question', 'a video'])('one day is made up for free: by %s, the next one asks for its price', async (way) => {
  await change((one) => {
    const { signActivity } = one.activityMgr;
    one.putRes(E_ResId.Diamond, 1000);
    signActivity.clearSignLogMap();
    assign(signActivity, { day: 5, supplementSign: 0 });
  });
  const isAsked = way === 'a question';
  // Without videos and shares the free day is offered by a question; with them the video takes its
  // place.
  GameParamUtils.isHideAdBtn = GameParamUtils.isHideShareBtn = isAsked;
  const wnd = WndDailySign.open(true);
  await t.run(600);
  const choose = (number: string): Promise<void> => tap(shown(wnd, 'sign_item').filter((cell) => textOf(cell, 'day') === number)[0]);
  const question = (): string => openWindow(WndConfirmDialog).need('content', RichText).text;
  // Each answer comes after the next day was chosen.
  server.trouble.delayMs = 1500;
  await choose('02');
  if (isAsked) await agree();
  await choose('03');
  // The game cannot know yet that the free day is gone, so it offers it once more.
  if (isAsked) expect(question()).toBe('首次补签免费，现在补签？');
  if (isAsked) await agree();
  await t.run(4000);
  server.trouble.delayMs = 0;
  await takeReward();
  await t.run(300);
  // Only one of the two requests was granted, and the other cost nothing: one day signed and all
  // 1000 diamonds still there. The question that stands now names the price.
  expect([question(), signedDays(), held(E_ResId.Diamond)]).toEqual(['消耗20钻石补签？', 1, 1000]);
  await agree();
  // The day itself brings some.
  expect([signedDays(), held(E_ResId.Diamond)]).toEqual([2, 1000 - 20 + 30]);
  // These switches belong to the whole game, so later tests would find them changed.
  GameParamUtils.isHideAdBtn = GameParamUtils.isHideShareBtn = false;
});

test('gifts of the first seven days that came up with their button leave the turn to the card', async () => {
  await change((one) => {
    unlock(one, E_GameFeature.Sign);
    // Nothing signed yet, so there is a reason for the card to come up.
    one.activityMgr.signActivity.clearSignLogMap();
  });
  // The card only comes up over the mansion, which is therefore said to be on top.
  vi.spyOn(pages.mansion, 'isOnTop').mockReturnValue(true);
  WndDailySign.startCheck();
  WndSevenDayLogin.open();
  await t.run(300);
  WndMgr.close(WndSevenDayLogin);
  await t.run(300);
  // Plays the moment at which the turn goes to the gifts. They have been seen already, so they
  // must not open again but let the card of the daily sign come.
  ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, E_MutualExclusionWnd.SevenDayLogin);
  expect([WndSevenDayLogin, WndDailySign].map((one) => WndMgr.isWindowsInStack(one))).toEqual([false, true]);
});

test('balloons are shot until the board is empty, by a trembling pair once, and full lines pay', async () => {
  await change((one) => one.putRes(E_ResId.BingoGameArrow, 30));
  const wnd = WndGameBingo.open();
  await t.run(600);
  // The second tap comes 180 ms after the first and must not shoot: 30 arrows become 25, not 20.
  for (const pause of [180, 2500]) {
    t.tap(wnd.need('btn_shoot_5'));
    await t.run(pause);
  }
  expect([await takeReward(), held(E_ResId.BingoGameArrow)]).toEqual([true, 25]);
  // Two rounds of ten fill the rest: 5 + 10 + 10 makes the 25 cells, and 5 arrows are left.
  for (let i = 0; i < 2; i++) {
    wnd.shoot(10);
    await t.run(2500);
    await takeReward();
  }
  const { bingoActivity } = sdPlayer.activityMgr;
  expect([bingoActivity.cell.size(), held(E_ResId.BingoGameArrow)]).toEqual([25, 5]);
  await tap(wnd.need('line_1'));
  expect([await takeReward(), bingoActivity.getLineRewardLog(1) > 0]).toEqual([true, true]);
});

test('the first purchase: a gift pays out day by day, ends the bundle and opens the next section', async () => {
  await change((one) => unlock(one, E_GameFeature.FirstRechargePopup));
  const wnd = WndFirstCharge.open();
  await t.run(600);
  const parts = (): boolean[] => ['bundle', 'type_list', 'spr_box'].map((name) => wnd.need(name).active);
  expect(parts()).toEqual([true, false, true]);
  await tap(wnd.need('btn_normal'));
  // Two questions follow each other before the purchase is made.
  await agree();
  await agree();
  // The bundle has gone and the list of sections has come in its place.
  expect([await takeReward(), ...parts(), textOf(wnd.need('btn_normal'), 'text')]).toEqual([true, false, true, true, '已购买']);

  const buttons = (): boolean[] => wnd.need('day_list').children.map((row) => NodeUtils.need(row, 'btn_receive').active);
  expect(buttons()).toEqual([true, false, false]);
  // Badges are not set at once; they need some time to catch up.
  await t.run(1000);
  expect(shown(wnd, 'type_prefab').map((cell) => !!RedPointUtils.getBadge(cell)?.active)).toEqual([true, false]);
  await tap(NodeUtils.need(wnd.need('day_list').children[0], 'btn_receive'));
  expect([await takeReward(), ...buttons()]).toEqual([true, false, false, false]);
  await change(({ shopMgr }) => {
    // Moves the purchase two days back instead of waiting. Then the second gift opens, and the
    // third does not yet.
    const goods = shopMgr.getGoods(7001);
    if (goods) goods.buyTime -= 2 * E_Timer.Day;
  });
  expect(buttons()).toEqual([false, true, false]);
});

test('a customer is for sale to whoever has paid enough, cheaper at first', async () => {
  const { needPrice = 0, discountDuration = 0 } = CDFistPayActivityBase.getData(1) ?? {};
  await change((one) => {
    unlock(one, E_GameFeature.FirstRechargePopup);
    // One short of the sum: the window shows the lower price, but the tap must not buy.
    one.shopMgr.totalPay = needPrice - 1;
  });
  const offer = (shop: WndCheapLimitStore): unknown[] => [shop.need('cheap').active, shop.need('full_price').active, textOf(shop, 'price')];
  const wnd = WndCheapLimitStore.open();
  await t.run(400);
  await tap(wnd.need('btn_purchase'));
  const early = [await takeReward(), ...offer(wnd)];
  await change((one) => {
    one.shopMgr.totalPay = needPrice;
    // The discount runs from the unlocking on, so moving that back by its whole length ends it,
    // and the full price shows when the window opens again.
    one.guideMgr.putFeatureUnlockLog(E_GameFeature.FirstRechargePopup, ITimer.getServerTime() - discountDuration * E_Timer.Hour);
  });
  WndMgr.clear();
  const later = WndCheapLimitStore.open();
  await t.run(500);
  expect([...early, ...offer(later)]).toEqual([false, true, false, '￥30', false, true, '￥68']);
  await tap(later.need('btn_purchase'));
  await agree();
  // The price paid counts toward the sum of all payments.
  expect([await takeReward(), sdPlayer.shopMgr.totalPay]).toEqual([true, needPrice + 68]);
});

test('a hunt needs a prize of the present colour, and winning it ends the choice', async () => {
  const pool = E_CardPoolType.HeroEquip;
  const { pityNum, expendItem } = poolRow(pool);
  await change((one) => {
    unlock(one, E_GameFeature.TimeTreasure);
    // Enough for one single draw and one of ten.
    one.putRes(expendItem, 11);
    const info = one.luckDrawMgr.getLuckDrawInfo(pool);
    // The window tells the number of the next draw, not of those made: pityNum - 2 draws show as
    // pityNum - 1.
    if (info) info.drawCardCount = pityNum - 2;
  });
  // One prize of another colour and one of the colour that the pool asks for now.
  const [ofOther] = CEEquipBasic.quality.get(E_HeroEquipQuality.Purple)?.getKeys() ?? [];
  const [wanted] = CEEquipBasic.quality.get(poolRow(pool).wishParams[0])?.getKeys() ?? [];
  seenMarks.treasurePrize.value = ofOther;
  const wnd = WndTimeTreasureMain.open();
  await t.run(600);
  const luck = (): unknown[] => [textOf(wnd, 'lucky_num'), wnd.need('tag').active, wnd.need('lucky_light').active];
  await tap(wnd.need('btn_1'));
  // With the wrong colour the tap draws nothing: all 11 are still there.
  expect([held(expendItem), ...luck()]).toEqual([11, `${pityNum - 1}`, false, true]);

  seenMarks.treasurePrize.value = wanted;
  await tap(wnd.need('btn_1'));
  // The price is gone at once, but the reward only shows once the draw has been played, about 2.6
  // seconds later.
  expect([held(expendItem), await takeReward()]).toEqual([10, false]);
  await t.run(2600);
  expect(await takeReward()).toBe(true);
  await change((one) => {
    const info = one.luckDrawMgr.getLuckDrawInfo(pool);
    if (info) info.drawCardCount = pityNum - 1;
  });
  expect(luck()).toEqual([`${pityNum}`, true, true]);
  // Chosen again, since the draw before may have won it and so ended the choice.
  seenMarks.treasurePrize.value = wanted;
  await tap(wnd.need('btn_10'));
  // The next draw is the one at the limit, so the ten bring the wanted prize. The choice is then
  // back at 0 and the button to choose is there again.
  expect([await takeReward(), seenMarks.treasurePrize.value, wnd.need('btn_select').active]).toEqual([true, 0, true]);
});

test('whoever has no poems is led back to the gifts that bring some', async () => {
  WndLotteryPoem.open();
  await t.run(600);
  await tap(openWindow(WndLotteryPoem).need('btn_pray'));
  expect(WndMgr.isWindowsInStack(WndLotteryPoem)).toBe(false);
});

test('relics: tasks open the levels of the pass, and all of them the next chapter', async () => {
  await change((one) => {
    unlock(one, E_GameFeature.RelicGoods);
    // A count of 100 finishes the three tasks of this chapter at once.
    one.taskMgr.getTaskHistoryStatistics(E_TaskCategory.Relic)?.putCount(E_TaskType.RecruitCustomer, 100);
  });
  const wnd = WndRelicGoodsMain.open();
  await t.run(600);
  const tasks = wnd.need('task_sv_root');
  // Each reward taken removes its button, so the first one left is always the next in turn.
  for (let left = 3; left > 0; left--) {
    expect(shown(tasks, 'btn_receive').length).toBe(left);
    await tap(shown(tasks, 'btn_receive')[0]);
    await takeReward();
  }
  await tap(wnd.need('end_box/btn_receive'));
  // The last reward leads to chapter 2, whose three tasks are not finished by the old count.
  expect([await takeReward(), textOf(wnd, 'seq'), shown(tasks, 'btn_not').length]).toEqual([true, '2', 3]);

  await tap(wnd.need('tab_2'));
  const [first] = shown(wnd, 'reward_box');
  const cellOf = (track: string): SceneNode => shown(NodeUtils.need(first, track), 'reward_cell')[0];
  const states = (): boolean[] => ['normal_list', 'special_list'].map((name) => shown(NodeUtils.need(first, name), 'complete').length > 0);
  await tap(cellOf('normal_list'));
  expect([await takeReward(), ...states()]).toEqual([true, true, false]);
  // The paid track is closed at first: this tap leads to the purchase, and only the same tap after
  // it brings the reward.
  await tap(cellOf('special_list'));
  await tap(openWindow(WndRelicPassportBuy).need('btn_buy'));
  await agree();
  await takeReward();
  await tap(cellOf('special_list'));
  expect([await takeReward(), ...states()]).toEqual([true, true, true]);
});

test('a sprint: its gifts tell what is left, and passed levels finish its tasks', async () => {
  const wnd = WndChallengeTop.open(null, 2);
  await t.run(600);
  const stocks = (): string[] => shown(wnd, 'goods_row').map((cell) => textOf(cell, 'stock_text'));
  const before = stocks();
  await tap(shown(wnd, 'btn_buy')[0]);
  // What is sold out goes to the end, so the two others move up.
  expect([before, await takeReward(), stocks()]).toEqual([['限购1次', '限购2次', '限购2次'], true, ['限购2次', '限购2次', '已售罄']]);

  const first = SDBattleLevel.levelToStr({ chapterId: 1, bossLevel: 1, autoFightId: 1 });
  await change(({ chapter }) => chapter.putPassLog(first, 1));
  const hasBadge = (): boolean | undefined => {
    // Badges are worked off bit by bit over the frames. One call for each entry of the list gives
    // them all their turn, without waiting for frames to pass.
    for (const _ of RedPointUtils.needLoopList) RedPointUtils.frameLoop();
    return RedPointUtils.getBadge(wnd.need('tab_3'))?.active;
  };
  expect(hasBadge()).toBe(true);
  await tap(wnd.need('tab_3'));
  await tap(shown(wnd, 'btn_get')[0]);
  // The reward taken, the badge goes out, and the task is marked as complete.
  expect([await takeReward(), hasBadge(), shown(wnd, 'btn_get').length, shown(wnd, 'flag_complete').length]).toEqual([true, false, 0, 1]);

  // Where he is now stands there as soon as he comes back from somewhere.
  await tap(wnd.need('tab_0'));
  const place = (): string => textOf(wnd.need('page_parent'), 'own_place');
  const unranked = place();
  const there = WndCheapLimitStore.open();
  // All levels are passed while another window lies on top; the place below stays as it was until
  // that window closes.
  await change(({ chapter }) => CDChapterAuto.dataMap.getKeys().forEach((id) => void chapter.putPassLog(`${id}`, 1)));
  expect([unranked, place()]).toEqual(['未上榜', '未上榜']);
  there.close();
  await t.run(300);
  expect(place()).toMatch(/^\d+$/);
  expect(textOf(shown(wnd, 'rank_1')[0], 'num')).toMatch(/^.+星第\d关$/);
});

test('looks join an open hub when their sale begins, and leave it when the player has them', async () => {
  const type = E_ServerActivityType.PlayerSkin;
  // The sale may be running already, so it is taken away before the hub opens.
  await change(({ activityMgr }) => activityMgr.removeActivityInfo(type, true));
  const hub = WndActivityEntrance.open();
  await t.run(400);
  const entries = (): number => hub.need('main_box/content').children.filter((one) => one.name === 'btn_player_skin' && one.active).length;
  const now = ITimer.getServerTime();
  expect(entries()).toBe(0);
  await change(({ activityMgr }) =>
    activityMgr.putActivityInfo(type, Activity.create({ type, startTime: now, endTime: now + E_Timer.Day })),
  );
  const ids = PlayerSkinUtils.PLAYER_SKIN_ACTIVITY_LIST;
  // At least one entry is asked for, so that an empty list of looks cannot pass unnoticed.
  expect(entries()).toBe(Math.max(1, ids.length));
  await change(({ settingsMgt }) => settingsMgt.putPlayerSkinUnlock(ids[0], now));
  // A look that the player owns is no longer for sale, and its button goes while the hub stays
  // open.
  expect(entries()).toBe(ids.length - 1);
});

test('the bingo joins an open hub when its season begins', async () => {
  const type = E_ServerActivityType.Bingo;
  const season = player.activityMgr.getActivityInfo(type);
  // Copied before they are overwritten, as the season has to get them back later.
  const times = { startTime: season?.startTime, endTime: season?.endTime };
  await change((one) => {
    unlock(one, E_GameFeature.GameBingo);
    // A season from 1 to 2 is long over, so the hub opens without the button.
    assign(season, { startTime: 1, endTime: 2 });
  });
  const hub = WndActivityEntrance.open();
  await t.run(400);
  const button = hub.need('btn_game_bingo');
  const before = button.active;
  await change(({ activityMgr }) => {
    Object.assign(season ?? {}, times);
    activityMgr.bingoActivity.roundIndex++;
  });
  expect([before, button.active, textOf(button, 'left_time')]).toEqual([false, true, expect.stringMatching(/^\d天/)]);
  // The button may lie beyond the visible part of the list, where a tap would not reach it; so the
  // list goes to its end first.
  ScrollViewUtils.find(hub.need('main_box'))?.jumpTo(0, Infinity);
  await tap(button);
  expect(openWindow(WndGameBingo)).toBeTruthy();
});
