/*
 * Puts made-up states into the player's data and opens the activity windows on them, one named
 * sample for each state. Helpers write straight into MyServer.sdPlayer, run adds the season of an
 * activity, and answerWith holds a reply ready for windows that ask the server. State and replies
 * have to be set before open, so that the window finds them while it builds. Times are counted
 * from the server time at the moment a sample runs, not from when the module loads.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDChapterAuto, CDLimitRankBasic, CDPushGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Activity, Goods, LimitRankActivity, LoginActivity, LuckDrawInfo, Reward, TaskInfo, TimeGiftPackage } from '../../data/struct';
import { sample } from '../../samples';
import { sampleRanks } from '../../samples/ranks';
import { answerWith } from '../../samples/server';
import {
  E_CardPoolType,
  E_GameFeature,
  E_HeroEquipQuality,
  E_LimitGiftPermanent,
  E_LoginActivityType,
  E_ResId,
  E_ServerActivityType,
} from '../../shared/enums';
import { CERelicQuest } from '../../shared/excel_extend/activity';
import { CEEquipBasic } from '../../shared/excel_extend/equipment';
import { openPools } from '../draw_card/samples';
import { samplePeople } from '../friend/samples';
import { seenMarks } from '../utils/seenMarks';
import { WndGameBingo } from './bingo/WndGameBingo';
import { WndGameBingoRewardInfo } from './bingo/WndGameBingoRewardInfo';
import { WndGameBingoTask } from './bingo/WndGameBingoTask';
import { WndCheapLimitStore } from './first_charge/WndCheapLimitStore';
import { WndFirstCharge } from './first_charge/WndFirstCharge';
import { WndCustomerStore } from './gifts/WndCustomerStore';
import { WndLimitGiftChapter } from './gifts/WndLimitGiftChapter';
import { WndLimitGiftHero } from './gifts/WndLimitGiftHero';
import { WndLimitGiftPermanent } from './gifts/WndLimitGiftPermanent';
import { WndLimitGiftPlayer } from './gifts/WndLimitGiftPlayer';
import { WndLimitGiftRes } from './gifts/WndLimitGiftRes';
import { WndLimitGiftWeapon } from './gifts/WndLimitGiftWeapon';
import { WndPermanentGift } from './gifts/WndPermanentGift';
import { WndLotteryMain } from './lottery/WndLotteryMain';
import { WndLotteryPoem } from './lottery/WndLotteryPoem';
import { WndLotteryResult } from './lottery/WndLotteryResult';
import { E_RechargeTab, WndAccumulatedRecharge } from './recharge/WndAccumulatedRecharge';
import { WndPiggyBank } from './recharge/WndPiggyBank';
import { WndRelicGoodsMain } from './relic/WndRelicGoodsMain';
import { WndRelicGoodsPost } from './relic/WndRelicGoodsPost';
import { WndRelicGoodsRewardInfo } from './relic/WndRelicGoodsRewardInfo';
import { WndRelicPassportBuy } from './relic/WndRelicPassportBuy';
import { WndDailySign } from './sign/WndDailySign';
import { WndSevenDayLogin } from './sign/WndSevenDayLogin';
import { WndChallengeTop } from './sprint/WndChallengeTop';
import { WndTimeTreasureMain } from './treasure/WndTimeTreasureMain';
import { WndTimeTreasurePost } from './treasure/WndTimeTreasurePost';
import { WndTimeTreasureReward } from './treasure/WndTimeTreasureReward';
import { WndTimeTreasureSelect } from './treasure/WndTimeTreasureSelect';
import { WndActivityEntrance } from './WndActivityEntrance';
import { WndLimitTask } from './WndLimitTask';

// ---- signing in ----

function signCard(day: number, signed: readonly number[], taken: readonly number[], supplementSign = 0): void {
  // day is where the card stands and signed fills the log; an earlier day left out of signed shows
  // as missed. With supplementSign at 0 the first make-up has not been used yet.
  const { signActivity } = MyServer.sdPlayer.activityMgr;
  assign(signActivity, { period: 1, day, supplementSign });
  // The card takes a time above 0 as signed, so the present moment does for each of these days.
  for (const one of signed) signActivity.putSignLog(one, ITimer.getServerTime());
  for (const one of taken) signActivity.putProcessRewardLog(one, ITimer.getServerTime());
  // The argument says that a button opened the card, so its init does not hold the taps.
  WndDailySign.open(true);
}
/**
 * Counts from 1, as days do: firstDays(3) is [1, 2, 3]. The full bingo board uses it for its cells
 * too.
 */
const firstDays = (count: number): number[] => Array.from({ length: count }, (_, i) => i + 1);
// Day 4 is missed, and day 9, the present one, is still to be signed.
sample('sign/today', () => signCard(9, [1, 2, 3, 5, 6, 7, 8], [3]));
// Days 4 to 8 are missed and the first make-up is used up, so a tap on one of them asks for
// diamonds.
sample('sign/make up', () => signCard(9, [1, 2, 3, 9], [3], 1));
// With 28 signatures and only the rewards for 3, 7 and 14 taken, later boxes on the bar can still
// be claimed.
sample('sign/full', () => signCard(28, firstDays(28), [3, 7, 14]));
// Three login days with the first gift taken: days 2 and 3 can be claimed, day 4 and later are
// locked.
sample('sign/first week', () => {
  const type = E_LoginActivityType.SevenDay;
  MyServer.sdPlayer.activityMgr.putLoginActivity(type, LoginActivity.create({ type, loginDays: 3, recvRewardLog: { 1: 1 } }));
  WndSevenDayLogin.open();
});

// ---- sprints and timed tasks ----

/** The season of an activity as the server runs it; it ends in six days. */
function run(type: E_ServerActivityType, id: number, more: Partial<Activity> = {}): void {
  // The season began a day ago, has 6 days and 4 hours left and is shown for one more day. Fields
  // in more are spread last, so they win over the times and the seq set here.
  const now = ITimer.getServerTime();
  const endTime = now + 6 * E_Timer.Day + 4 * E_Timer.Hour;
  const times = { startTime: now - E_Timer.Day, endTime, showTime: endTime + E_Timer.Day };
  MyServer.sdPlayer.activityMgr.putActivityInfo(type, Activity.create({ type, id, seq: 1, ...times, ...more }));
}

/**
 * Sets up all the sprints whichever one is chosen, then opens the window on the chosen row and
 * tab. scores go into the made-up ranking, so a caller can swap them for another kind of value.
 */
function openSprint(tab: number, chosen = 2, scores = [5230, 3150, 2620, 960, 731, 522]): void {
  const { activityMgr } = MyServer.sdPlayer;
  const now = ITimer.getServerTime();
  for (const [i, id] of [1, 2, 3, 4, 5].entries()) {
    const row = CDLimitRankBasic.getData(id);
    // An id without a row drops only its own sprint.
    if (!row) continue;
    run(row.serverRankType, id);
    // Two tasks under computed keys: sprint 3 gets tasks 30 and 31.
    const task = { [id * 10]: { taskId: id * 10 }, [id * 10 + 1]: { taskId: id * 10 + 1 } };
    // The ends are staggered, from one hour left for the first sprint to five for the fifth.
    const times = { startTime: now - 1, endTime: now + (i + 1) * E_Timer.Hour, showTime: now + E_Timer.Day };
    activityMgr.putLimitRankActivity(row.serverRankType, LimitRankActivity.create({ id, ...times, task }));
  }
  // Set before open, so that a request made while the window builds finds its reply.
  answerWith({ 'rank/GetRankList': tab === 1 ? sampleRanks(scores, 0, 31) : sampleRanks(scores, 5) });
  WndChallengeTop.open(CDLimitRankBasic.getData(chosen), tab);
}
sample('sprint/ranking', () => openSprint(0));
// This ranking goes by chapters: the last six keys of the chapter table serve as scores, turned
// round so that the last key leads. slice gives a new array, so reverse leaves the source alone.
sample('sprint/stages', () => openSprint(0, 1, CDChapterAuto.dataMap.getKeys().slice(-6).reverse()));
sample('sprint/rewards', () => openSprint(1));
sample('sprint/gifts', () => openSprint(2));
sample('sprint/tasks', () => openSprint(3));
sample('sprint/timed tasks', () => {
  run(E_ServerActivityType.LimitTimeTask, 1);
  // Only task 1010 gets an entry, with a value to show as progress.
  MyServer.sdPlayer.activityMgr.limitTimeTaskActivity.putTask(1010, TaskInfo.create({ taskId: 1010, value: 230 }));
  WndLimitTask.open();
});

// ---- recharges and savings ----

function pay(tab: E_RechargeTab): void {
  // All three activities are filled whichever tab is asked for, so the other tabs have data as
  // well.
  const { payAmountActivity, payDayActivity, dailyPayAmountActivity } = MyServer.sdPlayer.activityMgr;
  const endTime = ITimer.getServerTime() + 5 * E_Timer.Day;
  assign(payAmountActivity, { id: 1, payAmount: 120, endTime });
  assign(payDayActivity, { id: 1, payDay: 3, endTime });
  assign(dailyPayAmountActivity, { id: 1, payAmount: 6, endTime });
  // Marks one reward of the total as taken; the other two activities keep empty logs.
  payAmountActivity.putRewardLog(1, 1);
  WndAccumulatedRecharge.open(tab);
}
sample('recharge/total', () => pay(E_RechargeTab.Total_Accumulated));
sample('recharge/days', () => pay(E_RechargeTab.Day_Accumulated));
sample('recharge/today', () => pay(E_RechargeTab.Day_Each));

/**
 * left is the time until the bank is due. The two samples differ in nothing else: three days
 * against 20 hours.
 */
function save(left: number): void {
  const bank = MyServer.sdPlayer.activityMgr.piggyBank;
  bank.finishTime = ITimer.getServerTime() + left;
  for (const [resId, amount] of [
    [E_ResId.Coin, 120_000],
    [E_ResId.Book, 30_000],
    [E_ResId.EnergyShards, 900],
  ])
    bank.putResMap(resId, amount);
  WndPiggyBank.open();
}
sample('savings/growing', () => save(3 * E_Timer.Day));
sample('savings/ready', () => save(20 * E_Timer.Hour));

// ---- the lucky fish ----

function fish(numbers: readonly number[]): void {
  const now = ITimer.getServerTime();
  const { luckyFishActivity } = MyServer.sdPlayer.activityMgr;
  // The activity keeps times of its own beside the season: two days here, a little over six in the
  // entry that run writes.
  assign(luckyFishActivity, { id: 1, startTime: now, endTime: now + 2 * E_Timer.Day });
  // An empty list gives the player no numbers at all, which is the state of the sample without
  // poems.
  for (const id of numbers) luckyFishActivity.putLuckyNum(id, 1);
  run(E_ServerActivityType.LuckyFish, 1);
}
/**
 * The numbers the player holds. Samples below draw 3, 15 and 21 from them, while the winners' list
 * also has 22 and 8, which are not his.
 */
const LINES = [1, 2, 3, 4, 7, 15, 21];
sample('lottery/main', () => {
  fish(LINES);
  WndLotteryMain.open();
});
sample('lottery/poems', () => {
  fish(LINES);
  WndLotteryPoem.open([3, 15]);
});
sample('lottery/no poems', () => {
  fish([]);
  WndLotteryPoem.open();
});
sample('lottery/winners', () => {
  fish(LINES);
  const people = samplePeople(5);
  // The remainder deals out levels 1, 2, 3, 1, 2. Each number takes the person at its own index,
  // so there must be as many people as numbers.
  const winners = [3, 15, 21, 22, 8].map((luckyNum, i) => ({ luckyNum, level: (i % 3) + 1, player: people[i] }));
  WndLotteryResult.open([3, 15, 21], winners);
});

// ---- balloons ----

function shot(cells: readonly number[], lines: readonly number[] = []): void {
  const { bingoActivity } = MyServer.sdPlayer.activityMgr;
  // cell % 3 goes round these prizes: cell 3 brings coins, cell 4 diamonds, cell 5 books.
  const prizes = [E_ResId.Coin, E_ResId.Diamond, E_ResId.Book];
  bingoActivity.roundIndex = 1;
  // Amounts grow by 100 with the cell, and multiples of 7 get a rate of 2: cell 7 holds 700
  // diamonds at rate 2, cell 8 holds 800 books at rate 1.
  for (const cell of cells)
    bingoActivity.putCell(cell, Reward.create({ id: prizes[cell % 3], type: 1, num: 100 * cell, rate: cell % 7 ? 1 : 2 }));
  for (const line of lines) bingoActivity.putLineRewardLog(line, 1);
  // The index is 0 for task 100 alone, which therefore gets a recvTime; 101 and 102 have the same
  // value with nothing received.
  for (const [i, taskId] of [100, 101, 102].entries())
    bingoActivity.putTask(taskId, TaskInfo.create({ taskId, value: 40, recvTime: i ? 0 : 1 }));
  run(E_ServerActivityType.Bingo, 1);
  MyServer.sdPlayer.putRes(E_ResId.BingoGameArrow, 12);
}
sample('bingo/board', () => {
  shot([1, 2, 3, 4, 5, 7, 8, 13, 18, 23, 25], [1]);
  WndGameBingo.open();
});
sample('bingo/full', () => {
  shot(firstDays(25), [1, 2, 3]);
  WndGameBingo.open();
});
sample('bingo/odds', () => {
  shot([]);
  WndGameBingoRewardInfo.open();
});
sample('bingo/tasks', () => {
  shot([]);
  WndGameBingoTask.open();
});

// ---- gifts for the moment ----

/** Grants the pushed gifts; each ends an hour after the one before. */
function grant(...ids: readonly number[]): void {
  const { shopMgr } = MyServer.sdPlayer;
  const now = ITimer.getServerTime();
  for (const [i, id] of ids.entries()) {
    // A gift without a row falls under type 0 rather than stopping the sample.
    const { type = 0 } = CDPushGoods.getData(id) ?? {};
    // Gifts of one type share a package. Taking up the one already there keeps the pushes logged
    // before; a fresh one for each id would drop them.
    const gifts = shopMgr.getTimeGiftPackage(type) ?? TimeGiftPackage.create({ type, id: type });
    // For grant(4, 5, 6, 7) gift 4 has one hour left and gift 7 has four.
    gifts.putPushLog(id, now + (i + 1) * E_Timer.Hour);
    shopMgr.putTimeGiftPackage(type, gifts);
  }
}
/**
 * The showcase is no pushed gift and so gets its own entry. It starts just before the present
 * moment, so it has already begun when the window looks.
 */
function fillShowcase(): void {
  const now = ITimer.getServerTime();
  assign(MyServer.sdPlayer.shopMgr.customerShopMgr, { id: 1, startTime: now - 1, endTime: now + 5 * E_Timer.Hour });
}
sample('gifts/shortage', () => {
  grant(1, 2, 3);
  WndLimitGiftRes.open(2);
});
// as const keeps each pair a tuple, so that tab has the enum's type instead of a mix of string and
// enum.
for (const [name, tab] of [
  ['heroes', E_LimitGiftPermanent.HeroStartUp],
  ['weapons', E_LimitGiftPermanent.WeaponStartUp],
  ['levels', E_LimitGiftPermanent.PlayerLevelUp],
  ['chapters', E_LimitGiftPermanent.PassChapter],
  ['showcase', E_LimitGiftPermanent.CustomerStore],
] as const)
  sample(`gifts/${name}`, () => {
    // The same full state for each of these tabs, so that the choice of tab is the only difference
    // between the samples.
    grant(4, 5, 6, 7);
    fillShowcase();
    WndLimitGiftPermanent.open(tab);
  });
// Each window gets only its own gift. As the first in its grant, the gift has one hour left.
for (const [name, wnd, giftId] of [
  ['one hero', WndLimitGiftHero, 4],
  ['one weapon', WndLimitGiftWeapon, 5],
  ['one chapter', WndLimitGiftChapter, 6],
  ['one level', WndLimitGiftPlayer, 7],
] as const)
  sample(`gifts/${name}`, () => {
    grant(giftId);
    wnd.open(giftId);
  });
sample('gifts/one customer', () => {
  fillShowcase();
  WndCustomerStore.open();
});

// ---- first purchases ----

function firstPurchase(paid: number, ...goodsIds: readonly number[]): void {
  const { guideMgr, shopMgr } = MyServer.sdPlayer;
  // Unlocking and buying both lie a day back, so the state is that of a player who comes back the
  // next day.
  const buyTime = ITimer.getServerTime() - E_Timer.Day;
  guideMgr.putFeatureUnlockLog(E_GameFeature.FirstRechargePopup, buyTime);
  // The sum paid and the goods are set apart from each other; nothing here works out one from the
  // other, so a caller passes both.
  shopMgr.totalPay = paid;
  for (const id of goodsIds) shopMgr.putGoods(id, Goods.create({ id, buyTime, buyGoodsCount: 1 }));
}
sample('first charge/new', () => {
  firstPurchase(0);
  WndFirstCharge.open();
});
sample('first charge/bought', () => {
  firstPurchase(120, 7001);
  MyServer.sdPlayer.activityMgr.firstPayActivity.putRecvLog(7511, 1);
  WndFirstCharge.open();
});
sample('first charge/customer', () => {
  firstPurchase(120, 7001);
  // Has to follow firstPurchase, which dates the unlocking a day back; here the present moment
  // takes its place.
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.FirstRechargePopup, ITimer.getServerTime());
  WndCheapLimitStore.open();
});

// ---- treasures and relics ----

function hunt(picked: number): void {
  // Sets the season, the draw counts, the coupons, the picked prize and the server's reply
  // together, since the treasure samples share this state.
  run(E_ServerActivityType.HeroEquipDraw, 1);
  const { luckDrawMgr } = MyServer.sdPlayer;
  luckDrawMgr.putLuckDrawInfo(
    E_CardPoolType.HeroEquip,
    LuckDrawInfo.create({ cardPoolType: E_CardPoolType.HeroEquip, cardPoolId: 601, drawCardCount: 52, totalDrawCount: 12 }),
  );
  MyServer.sdPlayer.putRes(E_ResId.HeroEquipCoupon, 4);
  // Written even when it is 0, so that a prize picked in an earlier sample does not carry over
  // into this one.
  seenMarks.treasurePrize.value = picked;
  answerWith({ 'luck_draw/GetDrawServerAchievement': { drawCount: 620 } });
}
/**
 * A function, so that the table is read when a sample runs and not while the module loads. A
 * quality without entries gives an empty list.
 */
const orange = (): number[] => CEEquipBasic.quality.get(E_HeroEquipQuality.Orange)?.getKeys() ?? [];
sample('treasure/sky', () => {
  hunt(0);
  WndTimeTreasureMain.open();
});
sample('treasure/picked', () => {
  hunt(orange()[2]);
  WndTimeTreasureMain.open();
});
sample('treasure/choice', () => {
  hunt(0);
  // The callback is empty, so confirming a choice changes nothing in the sample.
  WndTimeTreasureSelect.open(orange()[1], E_HeroEquipQuality.Orange, () => {});
});
// Tabs count from 1 here: tasks opens tab 1 and goods tab 2.
for (const [i, name] of ['tasks', 'goods'].entries())
  sample(`treasure/${name}`, () => {
    hunt(0);
    WndTimeTreasureReward.open(i + 1);
  });
sample('treasure/poster', () => {
  hunt(0);
  WndTimeTreasurePost.open();
});

/**
 * A season in which chapter 101 is done with: all its task rewards and the chapter reward are
 * taken. By chapterNumber that is the first chapter of relic 1, as 101 - 100 * 1 is 1.
 */
function explore(): void {
  run(E_ServerActivityType.Relic, 1);
  const { relicActivity } = MyServer.sdPlayer.activityMgr;
  relicActivity.id = 1;
  // These entries also bring the pass forward, since takenTasks counts this very log.
  for (const task of CERelicQuest.task.get(101) ?? []) relicActivity.putTaskRewardRecvLog(task.id, 1);
  relicActivity.putTaskChapterRewardRecvLog(101, 1);
  // This 101 is the id of a pass level, not of the chapter: the free log is keyed by level.
  relicActivity.putPassportFreeRewardLog(101, 1);
}
sample('relics/tasks', () => {
  explore();
  WndRelicGoodsMain.open();
});
for (const [name, tab] of [
  ['pass', 2],
  ['day', 3],
  ['shop', 4],
] as const)
  sample(`relics/${name}`, () => {
    explore();
    WndRelicGoodsMain.open(tab);
  });
sample('relics/buying the pass', () => {
  explore();
  WndRelicPassportBuy.open();
});
sample('relics/rewards', () => {
  explore();
  WndRelicGoodsRewardInfo.open();
});
sample('relics/poster', () => {
  explore();
  WndRelicGoodsPost.open();
});

// ---- all together ----

sample('activity/hub', () => {
  // The hub shows many activities side by side. hunt, explore, fish and shot each write an
  // activity of their own, so their states can be stacked on one player.
  openPools();
  hunt(0);
  explore();
  fish(LINES);
  shot([1, 2, 3, 4, 5]);
  const { FeastHeroCardPool, FeastWeaponCardPool, LuckyWheel, LimitTimeTask, PayAmount } = E_ServerActivityType;
  // For these a season with id 1 is enough here; their own data is not filled in.
  for (const type of [FeastHeroCardPool, FeastWeaponCardPool, LuckyWheel, LimitTimeTask, PayAmount]) run(type, 1);
  // The recharge activity carries an end time beside the season's, so it is set as well.
  MyServer.sdPlayer.activityMgr.payAmountActivity.endTime = ITimer.getServerTime() + E_Timer.Day;
  answerWith({ 'rank/GetRankList': { myRank: { rank: 12, score: 30 } } });
  WndActivityEntrance.open();
});
// Needs no state of its own and opens on the player as he is.
sample('activity/permanent gifts', () => WndPermanentGift.open());
