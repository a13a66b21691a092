// Whatever a shortage names ways for comes by each of them.
import { expect, test } from 'vitest';
import { beginWith, others } from '../../server/others';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import * as t from '../../src/data/excel';
import { samplePlayer } from '../../src/samples/player';
import {
  E_CardPoolType,
  E_PlayerPropertyId,
  E_ResId,
  E_RewardType,
  E_ServerActivityType,
  E_ShopId,
  E_GetWayType as W,
} from '../../src/shared/enums';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { SDWeapon } from '../../src/shared/server_data/SDWeapon';
import { loadTables } from '../support/tables';

// Runs while the module loads, so the rows are there before a test asks for them.
loadTables();

const { CashShop, DiamondShop, StoreDailyDiscount } = E_ShopId;
const { Charm, Alert, Courage, Tenacity, Iq, Popularity } = E_PlayerPropertyId;

interface Table<R> {
  readonly dataMap: { getValues(): R[] };
}
/**
 * pick may return one value, a list or an empty list for nothing, because flatMap opens one level.
 */
const all = <R>(table: Table<R>, pick: (row: R) => unknown): unknown[] => table.dataMap.getValues().flatMap(pick);

/** What a shop offers, gift bags unpacked. */
const sold = (...shops: readonly E_ShopId[]): unknown[] =>
  all(t.CDShopGoods, ({ shopId, hide, itemType, rewardItem }) => {
    if (hide || !shops.includes(shopId)) return [];
    // For a gift, rewardItem is the key of the bag and the bag's own content is what counts. A bag
    // that is not found gives undefined, which matches no id.
    return itemType === E_RewardType.Gift ? t.CDGiftBag.getData(rewardItem)?.rewardItem : rewardItem;
  });
/** Whoever has the hero or the weapon already gets pieces. */
const PIECES: Partial<Record<number, (id: number) => number>> = {
  [E_RewardType.Res]: (id) => id,
  // Hero 12 would count as item 10012. Reward types without an entry here give undefined and so
  // bring nothing.
  [E_RewardType.Hero]: (id) => id + 10_000,
  [E_RewardType.Weapon]: SDWeapon.getWeaponPieceId,
};
const drawn = (...pools: readonly E_CardPoolType[]): unknown[] =>
  all(t.CDLuckyDraw, ({ raffleType, rewardType, rewardId }) => (pools.includes(raffleType) ? PIECES[rewardType]?.(rewardId) : []));

/** In the hall to which the way leads. */
const played = (way: number) => (): unknown[] => t.CDGameConfig.getData(t.CDGetWay.getData(way)?.skipParam[0])?.rank ?? [];

/** By the number of the way; what is featured in a party is asked for when it is listed. */
const BRINGS: Readonly<Record<number, () => unknown[]>> = {
  // Each entry is a function, so its tables are read only when a way is looked up, after they have
  // been loaded.
  [W.giftStore]: () => sold(StoreDailyDiscount),
  [W.storeGift]: () => sold(CashShop),
  [W.diamondStore]: () => sold(DiamondShop),
  [W.recruitStore]: () => drawn(E_CardPoolType.Normal, E_CardPoolType.Special),
  [W.weaponDraw]: () => drawn(E_CardPoolType.NormalWeapon),
  [W.battleHangup]: () => all(t.CDChapterAuto, ({ dropItem, dropHourItem }) => [...dropItem, ...dropHourItem]),
  [W.battlePass]: () => all(t.CDChapterAuto, (row) => row.rewardItem),
  204: () => all(t.CDEnergyBoss, (row) => row.rewardItem),
  205: () => all(t.CDExerciseBasic, (row) => row.rewardItem),
  [W.chestInterval]: () => all(t.CDChestPoint, (row) => row.reward),
  // An item that can be used brings the first of its parameters; others bring nothing.
  [W.useItem]: () => all(t.CDItemType, ({ canUse, param }) => (canUse ? param[0] : [])),
  [W.playerExercise]: () => [Charm, Alert, Courage, Tenacity, Iq],
  [W.workProfit]: () => all(t.CDBlockProfit, (row) => row.reward),
  703: () => all(t.CDHeroQuestGroup, (row) => row.rewardItem),
  704: () => all(t.CDEventBase, ({ rewardC, rewardA, rewardS }) => [...rewardC, ...rewardA, ...rewardS]),
  // Only levels with energy above 0 bring shards, so if no level had any, this way would count as
  // lacking.
  705: () => all(t.CDBlockBuildingLevel, ({ energy }) => (energy > 0 ? E_ResId.EnergyShards : [])),
  [W.dailyTask]: () => all(t.CDDayQuest, (row) => row.rewardItem),
  [W.guildTask]: () => all(t.CDGuildQuest, (row) => row.rewardItem),
  [W.device]: () => [Popularity],
  // The keys of the sample player's income per minute are the ids that count here, not the
  // amounts.
  [W.venue]: () => SDBusiness.getIncomePerMin(samplePlayer(Date.now())).getKeys(),
  [W.venueGame]: played(W.venueGame),
  706: played(706),
};

test('what a shortage names ways for comes by each of them', () => {
  // Items and player properties go through the same check. A way without an entry in BRINGS counts
  // as lacking, just like one whose list does not hold the id. The message takes the name of the
  // row if it has one, otherwise the id, and a way without a name in the enum appears as its
  // number.
  const lacks = [...t.CDItemType.dataMap.getValues(), ...t.CDPlayerProperty.dataMap.getValues()].flatMap(({ id, getWay, ...row }) =>
    getWay
      .filter((way) => way !== W.drawParty && !BRINGS[way]?.().includes(id))
      .map((way) => `${'name' in row ? row.name : id}: ${W[way] ?? way}`),
  );
  // Compared with an empty list instead of a count, so that a failure prints each missing pair.
  expect(lacks).toEqual([]);
});

test('what customers like to get, and as much popularity as is asked for, can be had', () => {
  // An item that is not in the table has 0 ways and is reported like one that names none.
  const ways = (id: number): number => t.CDItemType.getData(id)?.getWay.length ?? 0;
  expect(all(t.CDCustomer, ({ giftItem }) => giftItem.filter((id) => !ways(id)))).toEqual([]);
  const sum = (list: unknown[]): number => (list as number[]).reduce((total, count) => total + count, 0);
  // All the popularity there is to gain: what every device level adds plus what every extended
  // building rewards.
  const most = sum(all(t.CDDeviceLevel, ({ addPop }) => addPop)) + sum(all(t.CDExtendBuilding, ({ rewardPop }) => rewardPop));
  // One list for each place that asks for popularity. In the rank rewards other rankings count as
  // 0, because their numbers measure something else.
  const asked = [
    all(t.CDDeviceLevel, ({ unlockPop }) => unlockPop),
    all(t.CDDeviceProject, ({ unlockPopNum }) => unlockPopNum),
    all(t.CDDeviceProjectLevel, ({ needPop }) => needPop),
    all(t.CDExtendBuilding, ({ needPopularity }) => needPopularity),
    all(t.CDMiniWorldBasic, ({ needPopularity }) => needPopularity),
    all(t.CDVenueLevel, ({ lvUpNeedPop }) => lvUpNeedPop),
    all(t.CDRankSuccessReward, ({ rankType, needNum }) => (rankType === E_ServerActivityType.Popularity ? needNum : 0)),
  ];
  // The largest demand of each list must not exceed the total. The result keeps the order of the
  // lists, so the position of a false tells which table asks too much.
  expect(asked.map((list) => Math.max(...(list as number[])) <= most)).toEqual(asked.map(() => true));
  // Nor has anybody more, however long he has played.
  const player = samplePlayer(ITimer.getServerTime());
  // Puts the opening of the server 90 days back, which has to happen before beginWith receives the
  // player.
  player.playerInfo.serverOpenTime = ITimer.getServerTime() - 90 * E_Timer.Day;
  beginWith({ roles: { all: [{ player }] } });
  // Equality, not just a limit: the one who has most must reach the total exactly.
  expect(Math.max(...others().map((one) => one.getProperty(E_PlayerPropertyId.Popularity)))).toBe(most);
});
