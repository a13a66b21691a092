/*
 * Checks the activity rules on a fixture player whose purchases, claims and running activities are
 * written straight into its managers. SDActivity then derives from these records and the
 * configuration tables what is open, shown, bought or still to be claimed. Time is part of the
 * input: records are dated relative to NOW, and some tests move the clock with setTime, so the
 * order of their steps matters. Several tests replace table rows as well, while others read the
 * regular tables and take their ids from there.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDConstant, CDFistPayActivityBase, CDPushGoods } from '../../../src/data/excel';
import { Activity, Goods, LimitRankActivity, type Player, Reward, TimeGiftPackage } from '../../../src/data/struct';
import {
  E_BuyItemType,
  E_ConstantParam,
  E_FirstPaySection,
  E_FundType,
  E_PushGoodsOperateType,
  E_ResId,
  E_ServerActivityType,
} from '../../../src/shared/enums';
import { CENewHappyMall, CERelicQuestChapter } from '../../../src/shared/excel_extend/activity';
import { CEFistPayActivity, CEFundBasic, CEFundReward } from '../../../src/shared/excel_extend/shop';
import { SDActivity } from '../../../src/shared/server_data/SDActivity';
import { SDExpendItem } from '../../../src/shared/server_data/SDExpendItem';
import { DAY, fixturePlayer, HOUR, NOW, setTime } from '../../support/player';
import { setRows } from '../../support/tables';

const { FirstSection, SecondSection } = E_FirstPaySection;
/**
 * Records a purchase without payment or any check, under the goods id as key. A second call with
 * the same id would stand for the same goods, so tests use it once per item.
 */
const buy = (player: Player, id: number, buyTime = NOW): void =>
  void player.shopMgr.putGoods(id, Goods.create({ id, buyTime, buyGoodsCount: 1 }));

test('the first charge opens section by section', () => {
  const player = fixturePlayer();
  const { firstPayActivity } = player.activityMgr;
  const gifts = CEFistPayActivity.firstPayActivity.get(FirstSection)?.getValues() ?? [];
  const state = () => [
    SDActivity.getFirstPayOpenTime(player, SecondSection),
    SDActivity.isActiveOfFirstPayInSection(player, FirstSection),
    SDActivity.isFirstChargeSectionAllBought(player, FirstSection),
  ];
  // The first section is open without any purchase, while the second reports 0 until something of
  // the first has been bought.
  expect(SDActivity.getFirstPayOpenTime(player, FirstSection)).toBe(NOW - 8 * DAY);
  expect(state()).toEqual([0, false, false]);
  buy(player, gifts[1].goodsId, NOW - HOUR);
  buy(player, gifts[0].goodsId, NOW - DAY);
  // The second section opens with the earlier purchase, a day ago, although the one from an hour
  // ago was recorded first. One gift is enough to make a section active, but not to count it as
  // all bought.
  expect(state()).toEqual([NOW - DAY, true, false]);
  const days = () => gifts.map(({ id }) => SDActivity.getFirstPayActivityPastDay(player, id));
  // The day of purchase counts as day 1: bought an hour ago gives 1, a day ago gives 2, and 0
  // means not bought.
  expect([days(), gifts.map(({ id }) => SDActivity.isActiveOfFirstPayActivity(player, id))]).toEqual([
    [2, 1, 0],
    [true, true, false],
  ]);
  // The first section opened eight days ago and is past its time; the second opened only yesterday
  // and is not.
  expect([FirstSection, SecondSection].map((section) => SDActivity.isCheapStoreOutTime(player, section))).toEqual([true, false]);
  buy(player, gifts[2].goodsId, NOW);
  expect(state()).toEqual([NOW - DAY, true, true]);

  expect(SDActivity.isFirstChargeAllReceiveInSection(player, FirstSection)).toBe(false);
  for (const bag of gifts.flatMap(({ giftIdArr }) => giftIdArr)) firstPayActivity.putRecvLog(bag, NOW);
  // Claiming the bags of all gifts is not enough: the section also has a reward for the total
  // paid, with a log of its own, and is finished only once that is recorded too.
  expect(SDActivity.isFirstChargeAllReceiveInSection(player, FirstSection)).toBe(false);
  firstPayActivity.putPayTotalRewardRecvLog(FirstSection, NOW);
  expect([FirstSection, SecondSection].map((section) => SDActivity.isFirstChargeAllReceiveInSection(player, section))).toEqual([
    true,
    false,
  ]);
  // The extra rewards are judged over both sections, so the first one alone leaves this false.
  expect(SDActivity.isFirstChargeExtraRewardAllReceived(player)).toBe(false);
  firstPayActivity.putPayTotalRewardRecvLog(SecondSection, NOW);
  expect(SDActivity.isFirstChargeExtraRewardAllReceived(player)).toBe(true);
});

test('a whole section can be bought at once', () => {
  const player = fixturePlayer();
  // An unknown section must answer false; a plain check over an empty list of gifts would have
  // been true.
  expect(SDActivity.isFirstChargeSectionAllBought(player, 9)).toBe(false);
  const [gift] = CEFistPayActivity.firstPayActivity.get(FirstSection)?.getValues() ?? [];
  buy(player, gift.goodsId, NOW - 3 * DAY);
  buy(player, CDFistPayActivityBase.getData(FirstSection)?.fastGoodsId ?? 0, NOW);
  expect(SDActivity.isFirstChargeSectionAllBought(player, FirstSection)).toBe(true);
  // The single gift keeps its own date, three days ago, and stands at day 4. Gift 2 was never
  // bought by itself and takes its day 1 from the purchase of the whole section, and an unknown
  // gift gives 0.
  expect([1, 2, 99].map((id) => SDActivity.getFirstPayActivityPastDay(player, id))).toEqual([4, 1, 0]);
});

test('pushed gifts are shown while they run and something of them is left', () => {
  const player = fixturePlayer();
  const { HeroStartUp, PassChapter } = E_PushGoodsOperateType;
  setRows(CDPushGoods, [
    { id: 1, operateType: HeroStartUp, goodsId: [101, 102] },
    { id: 2, operateType: PassChapter, goodsId: [103] },
    { id: 3, operateType: PassChapter },
    { id: 4, operateType: PassChapter, goodsId: [104] },
  ]);
  // The inner keys are rows of the table above and the values their finish times. Package 8 must
  // vanish altogether: its push 1 ends exactly now, which counts as over, and its push 3 has no
  // goods. In package 9, push 99 has no row, so its earlier finish must not become the soonest
  // one.
  const packages: Record<number, Record<number, number>> = {
    7: { 1: NOW + HOUR, 2: NOW + 2 * HOUR },
    8: { 1: NOW, 3: NOW + HOUR },
    9: { 4: NOW + HOUR, 99: NOW + 1 },
  };
  for (const [id, pushLog] of Object.entries(packages))
    player.shopMgr.putTimeGiftPackage(Number(id), TimeGiftPackage.create({ id: Number(id), pushLog }));
  const shown = (type?: E_PushGoodsOperateType) =>
    SDActivity.getLimitGiftCanShow(player, type).map((gifts) => [
      gifts.id,
      gifts.minFinishTime - NOW,
      gifts.minFinishId,
      gifts.getActiveLogKeys().length,
    ]);
  expect(shown()).toEqual([
    [7, HOUR, 1, 2],
    [9, HOUR, 4, 1],
  ]);
  // With a type given, only pushes of that type count towards the soonest finish. Package 7 is
  // left with push 2 and two hours, so it moves behind package 9: the list runs from the soonest
  // finish to the latest.
  expect(shown(PassChapter)).toEqual([
    [9, HOUR, 4, 1],
    [7, 2 * HOUR, 2, 1],
  ]);
  buy(player, 101);
  // Push 1 offers two goods and stays while one of them is unbought; push 2 is not counted because
  // of its type.
  expect(shown(HeroStartUp)).toEqual([[7, HOUR, 1, 1]]);
  buy(player, 102);
  expect(shown(HeroStartUp)).toEqual([]);
});

test('golden touches pay more and more minutes of the income', () => {
  const player = fixturePlayer();
  player.vipMgr.vipLevel = 5; // 10 per cent more
  const touch = SDExpendItem.getExpendItem(player, E_BuyItemType.GoldClick);
  const sums = (...counts: number[]) =>
    counts.map((done) => {
      // The count is written to a clone, so the item that was looked up first stays as it was for
      // the next round.
      if (touch)
        player.expendItemMgr
          .getExpendItemMap(E_BuyItemType.GoldClick)
          ?.putExpendItem(E_ResId.Coin, assign(touch.clone(), { buyCountByRes: done }));
      return Math.round(SDActivity.getGoldClickResNum(player, E_ResId.Coin));
    });
  setRows(CDConstant, [
    { id: E_ConstantParam.GoldClickMinute, paramArr: [10, 20, 30] },
    { id: E_ConstantParam.GoldClickExtra, param: 500 },
  ]);
  // The count of touches already made picks the minutes, and past the end of the list the last
  // entry holds. The figures fit an income of 150 a minute: (10 * 150 + 500) * 1.1 = 2200 and (30
  // * 150 + 500) * 1.1 = 5500.
  expect(sums(0, 2, 3, 9)).toEqual([2200, 5500, 5500, 5500]);
  setRows(CDConstant, []);
  // Missing constants must not bring the reward to zero; the same sum comes out without their
  // rows.
  expect(sums(3)).toEqual([5500]);
});

test('funds show the first tier with something left', () => {
  const player = fixturePlayer();
  const tiers = CEFundBasic.basicMap.get(E_FundType.Book)?.getValues() ?? [];
  const rank = () => SDActivity.getFundRewardRank(player, E_FundType.Book);
  const ranks = [rank()];
  for (const { id } of tiers) {
    for (const reward of CEFundReward.fundRewardMap.get(id) ?? []) player.taskMgr.putFundTaskRewardLog(reward.id, NOW);
    ranks.push(rank());
  }
  // The rank was noted before any claim and after each finished tier, so it walks through the
  // tiers in order and ends with 0 when nothing is left.
  expect(ranks).toEqual([...tiers.map((tier) => tier.rank), 0]);
  // Claimed rewards do not make a fund active, only the purchase of its goods does.
  expect(SDActivity.isActiveOfFund(player, tiers[0].id)).toBe(false);
  buy(player, tiers[0].goodsId);
  expect(SDActivity.isActiveOfFund(player, tiers[0].id)).toBe(true);
});

test('activities run, then show their result', () => {
  const player = fixturePlayer();
  const { activityMgr } = player;
  const type = E_ServerActivityType.Relic;
  const state = () => [SDActivity.isValid(player, type), SDActivity.isCanShow(player, type), SDActivity.getRelicCurrentChapter(player)];
  expect(state()).toEqual([false, false, 0]);
  const chapters = CERelicQuestChapter.chapter.get(1) ?? [];
  activityMgr.putActivityInfo(type, Activity.create({ id: 1, startTime: NOW - DAY, endTime: NOW + DAY, showTime: NOW + 2 * DAY }));
  activityMgr.relicActivity.putTaskChapterRewardRecvLog(chapters[0].id, NOW);
  // With the reward of the first chapter claimed, the second becomes the current one.
  expect(state()).toEqual([true, true, chapters[1].id]);
  setTime(NOW + DAY);
  // The end time itself no longer belongs to the activity, yet it can be shown until showTime, and
  // the chapter remains readable. At showTime exactly both are over and the chapter falls back to
  // 0.
  expect(state()).toEqual([false, true, chapters[1].id]);
  setTime(NOW + 2 * DAY);
  expect(state()).toEqual([false, false, 0]);

  const sprint = { serverRankType: E_ServerActivityType.LimitAddPower } as Parameters<typeof SDActivity.isChallengeActivityOpen>[1];
  const open = () => SDActivity.isChallengeActivityOpen(player, sprint);
  expect([open(), SDActivity.isChallengeActivityOpen(player, null)]).toEqual([false, false]);
  activityMgr.putLimitRankActivity(E_ServerActivityType.LimitAddPower, LimitRankActivity.create({ startTime: NOW, endTime: NOW + DAY }));
  // The ranking entry alone is not enough; the activity info of the same type has to exist as
  // well. The clock stands at NOW + 2 * DAY by now, past the entry's endTime, so it is the later
  // showTime that keeps the challenge open.
  expect(open()).toBe(false);
  activityMgr.putActivityInfo(E_ServerActivityType.LimitAddPower, Activity.create({ showTime: NOW + 3 * DAY }));
  expect(open()).toBe(true);
});

test('a bingo line is a row, a column or a diagonal of hit cells', () => {
  const player = fixturePlayer();
  const { bingoActivity } = player.activityMgr;
  const hit = (...cells: number[]): number => {
    // Cells from the previous call would otherwise complete lines in the next one.
    bingoActivity.clearCellMap();
    for (const cell of cells) bingoActivity.putCell(cell, Reward.create({ id: cell }));
    return SDActivity.getBingoLineCount(player);
  };
  // Cells are numbered 1 to 25, row by row in fives. The cases are one diagonal, the other one
  // short of cell 25, the same complete, the second row and the second column.
  expect([hit(21, 17, 13, 9, 5), hit(1, 7, 13, 19), hit(1, 7, 13, 19, 25), hit(6, 7, 8, 9, 10), hit(2, 7, 12, 17, 22)]).toEqual([
    1, 0, 1, 1, 1,
  ]);
  // A full board has 5 rows, 5 columns and 2 diagonals, which makes 12.
  expect(hit(...Array.from({ length: 25 }, (_, i) => i + 1))).toBe(12);
  expect(SDActivity.isCanRecvBingoLineReward(player, 99)).toBe(false);
});

test('what a new player has for two weeks', () => {
  const player = fixturePlayer();
  const [group] = CENewHappyMall.goodsMap.getKeys();
  const offers = SDActivity.getUnBoughtNewHappyGoodsList(player, group);
  buy(player, offers[0].id);
  expect(SDActivity.getUnBoughtNewHappyGoodsList(player, group)).toEqual(offers.slice(1));
  const days = [0, 4, 5, 40].map((later) => {
    setTime(NOW + later * DAY);
    return [Math.floor(SDActivity.getNewServerHappyTime(player) / DAY), SDActivity.getPiggyBankSeason(player)];
  });
  // The remaining time is not held at zero: rounded down to days it goes from 4 over 0 to -1 and
  // -36, so callers must expect negative values. The piggy bank moves to its second season by day
  // 5.
  expect(days).toEqual([
    [4, 1],
    [0, 1],
    [-1, 2],
    [-36, 3],
  ]);
});

test('lucky numbers make up poems', () => {
  fixturePlayer();
  const poems = SDActivity.getLotteryPoemMap([1, 2, 5, 99_999]);
  // The number without a poem is dropped instead of getting an entry. The plain sort compares as
  // text, which suits these single digits.
  expect(poems.getValues().flat().sort()).toEqual([1, 2, 5]);
  // A map that is passed in is refilled and not added to: 2 and 5 from the call before are gone.
  expect(SDActivity.getLotteryPoemMap([1], poems).getValues()).toEqual([[1]]);
});
