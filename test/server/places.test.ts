/*
 * Walks through the calendar of sprints day by day and then through both feasts, comparing the
 * diamonds a place would cost with the worth of its prize. Prices come from the diamond shop,
 * scores from the running server's rank lists, prizes from the tables. Each place that does not
 * cost more than it brings is noted in one list, which has to be empty at the end. The clock is a
 * shared variable, moved on a day after each sprint, so the order of the steps matters.
 */
import { expect, test, vi } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDDrawBasic, CDGiftBag, CDItemType, CDLimitRankBasic, CDShopGoods } from '../../src/data/excel';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_CardPoolType, E_ResId, E_ServerActivityType, E_ShopId, E_LimitRankType as Sprint } from '../../src/shared/enums';
import { CELimitRankReward } from '../../src/shared/excel_extend/activity';
import { CEDrawRank } from '../../src/shared/excel_extend/draw';
import type { Prize } from '../../src/shared/Prize';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { play } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
let now = Date.UTC(2024, 5, 26, 4);
platform.now = () => now;

const { Diamond, DrawCoupon, DrawCouponSenior, DrawWeapon, EightHourBook, EightHourBattery, Book, EnergyShards } = E_ResId;
const FLOWERS = 21002;

/** In diamonds, as their shop sells it. */
const prices = new Map<number, number>([[Diamond, 1]]);
for (const { shopId, rewardItem, buyPrice } of CDShopGoods.dataMap.getValues()) {
  const bag = shopId === E_ShopId.DiamondShop && CDGiftBag.getData(rewardItem);
  // Price of one piece: a bag of 10 for 500 diamonds makes 50 each.
  if (bag) prices.set(bag.rewardItem[0], buyPrice[0] / bag.rewardNum[0]);
}
/**
 * An item without a known price gives NaN, which carries on through the sums and makes the
 * comparison in look fail loudly.
 */
const priceOf = (id: number, count: number): number => (prices.get(id) ?? Number.NaN) * count;
const worthOf = ({ rewardItem, rewardNum }: Prize): number => rewardItem.reduce((sum, id, i) => sum + priceOf(id, rewardNum[i]), 0);

test('nobody gains from buying a place in a sprint or at a feast', () => {
  const player = samplePlayer(now);
  const { call } = play(player);
  assign(player.playerInfo, { loginTime: now - E_Timer.Day, serverOpenTime: now });
  const eightHoursOf = (id: number): number => 8 * 60 * player.business.getEarnSpeed(id);
  /** What raises a sprint's figure, and by how much. */
  const means: Partial<Record<number, readonly [id: number, points: number]>> = {
    [Sprint.NormalDraw]: [DrawCoupon, 1],
    [Sprint.Draw]: [DrawCouponSenior, 1],
    [Sprint.WeaponDraw]: [DrawWeapon, 1],
    [Sprint.Diamond]: [Diamond, 1],
    [Sprint.CustomerFavor]: [FLOWERS, CDItemType.getData(FLOWERS)?.param[0] ?? 0],
    [Sprint.Book]: [EightHourBook, eightHoursOf(Book)],
    [Sprint.Battery]: [EightHourBattery, eightHoursOf(EnergyShards)],
  };

  const gains: string[] = [];
  const look = (name: string, type: E_ServerActivityType, id: number, points: number, prizeOf: (rank: number) => Prize | null): void => {
    const { rankList = [] } = call('rank/GetRankList', { type }) as GameReply<'rank/GetRankList'>;
    // Whoever gets past somebody has his place; behind the last one any score will do.
    for (const { rank, score } of [...rankList, { rank: rankList.length + 1, score: 0 }]) {
      const prize = prizeOf(rank);
      // One point more than the holder is needed. Against a score of 299, with 10 points for an
      // item, that is 30 items.
      const price = priceOf(id, (score + 1) / points);
      // Written with a negation so that NaN counts as a gain too; a plain >= would let unpriced
      // prizes through.
      if (prize && !(worthOf(prize) < price)) gains.push(`${name}: place ${rank} costs ${Math.ceil(price)} and brings ${worthOf(prize)}`);
    }
  };
  // One a day.
  for (const { id, rankName, rankType, serverRankType } of CDLimitRankBasic.dataMap.getValues()) {
    // The update has to come first, as it is the sprint of the current day that is compared with
    // the row.
    call('player/ScheduledUpdate');
    expect(player.activityMgr.getLimitRankActivity(serverRankType)?.id).toBe(id);
    const [item, points] = means[rankType] ?? [];
    // Sprints whose figure has no entry in means, or whose item yields 0 points, are passed over.
    if (item && points) look(rankName, serverRankType, item, points, (rank) => CELimitRankReward.getRewardConfig(id, rank));
    now += E_Timer.Day;
  }
  for (const [activity, feast] of [
    [E_ServerActivityType.FeastHeroCardPool, E_CardPoolType.FeastHero],
    [E_ServerActivityType.FeastWeaponCardPool, E_CardPoolType.FeastWeapon],
  ] as const)
    for (const { id, expendItem } of CDDrawBasic.dataMap.getValues().filter(({ type }) => type === feast))
      look(E_CardPoolType[feast], activity, expendItem, 1, (rank) => CEDrawRank.getReward(id, rank));
  expect(gains).toEqual([]);
});
