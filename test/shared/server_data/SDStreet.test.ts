/*
 * Checks the shops of the street: their state, what building another one takes, the grade of the
 * work done in them and what their customers pay. beforeEach makes a player with steady incomes
 * and keeps his equipment store in store. The later tests put heroes into that store or take them
 * out, and some change table rows in place to move a single threshold, then ask SDStreet again.
 */
import { beforeEach, expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDBlockBuilding, CDBlockProfit } from '../../../src/data/excel';
import { type Building, GameReward, type Player } from '../../../src/data/struct';
import { E_BIZBlockAttribute, E_BIZStreetBuilding, E_HeroConfigId, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { CEBlockBuildingLevel } from '../../../src/shared/excel_extend/street';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDStreet } from '../../../src/shared/server_data/SDStreet';
import { fixturePlayer, HOUR, NOW, steadyIncomes } from '../../support/player';

const shop = E_BIZStreetBuilding;
const hero = E_HeroConfigId;
let player: Player;
let store: Building;
beforeEach(() => {
  player = fixturePlayer();
  steadyIncomes(player);
  store = player.business.streetMgr.getBuilding(shop.EquipmentStore) as Building;
});

test('which shops are open', () => {
  // The three stand for the three states: open, waiting to be opened, and neither. A waiting shop
  // does not count as open, so the player has 2 shops and not 3.
  const shops = [shop.EquipmentStore, shop.TattooStore, shop.Bar];
  expect(shops.map((id) => SDStreet.isBuildingOpen(player, id))).toEqual([true, false, false]);
  expect(shops.map((id) => SDStreet.isBuildingWaitToOpen(player, id))).toEqual([false, true, false]);
  expect(SDStreet.getOpenedBuildingList(player).map(({ id }) => id)).toEqual([shop.EquipmentStore, shop.Barbecue]);
  expect([SDStreet.getUnlockBuildingNum(player), SDStreet.isStreetHaveBuilding(player)]).toEqual([2, true]);
  expect(shops.map((id) => SDStreet.isWorkingHero(player, id))).toEqual([true, false, false]);
  // 120 points are the second level; a shop of the first size lets three in, its level has 60 star souls a day.
  expect(SDStreet.getReputationConfig(player)?.level).toBe(2);
  expect([SDStreet.getMaxVisitCustomer(player, store.id), SDStreet.getBuildingMaxDiamondLimit(player, store.id)]).toEqual([3, 60]);
});

test('what a new shop needs, and when the player can build more of them', () => {
  // The basketball park asks for coins, player level 13 and here for level 2 in courage.
  assign(CDBlockBuilding.getData(shop.BasketballPark), { unlockNum: [2] });
  const price = CEBlockBuildingLevel.buildLevel.get(shop.BasketballPark)?.get(1)?.needCoin ?? 0;
  const can = () => SDStreet.isBuildingCanBuild(player, shop.BasketballPark);
  // Read before anything is lowered, so that the loop can put the same values back.
  const [experience, courage] = [player.getRes(E_ResId.Experience), player.getProperty(E_PlayerPropertyId.Courage)];
  expect([can(), SDStreet.isBuildingCanBuild(player, 99)]).toEqual([true, false]);
  // One condition at a time is taken away and restored, which shows that each alone prevents
  // building. The check after usual matters too: without it a later pair could fail for an earlier
  // reason. It also shows that coins equal to the price suffice.
  for (const [lacking, usual] of [
    [() => player.putRes(E_ResId.Coin, price - 1), () => player.putRes(E_ResId.Coin, price)],
    [() => player.putRes(E_ResId.Experience, 0), () => player.putRes(E_ResId.Experience, experience)],
    [() => player.putProperty(E_PlayerPropertyId.Courage, 0), () => player.putProperty(E_PlayerPropertyId.Courage, courage)],
  ]) {
    lacking();
    expect(can()).toBe(false);
    usual();
    expect(can()).toBe(true);
  }
  // Of the shops that he doesn't have the arcade hall opens at level 15, which is his own, and the skate park at 17.
  expect(SDStreet.getUnreachableBuildingMinPlayerLevel(player)).toBe(17);
  // Once all rows ask for level 15, which the player has, nothing is out of reach and the answer
  // is 9999 instead of a level.
  for (const row of CDBlockBuilding.dataMap.getValues()) row.needPlayerLevel = 15;
  expect(SDStreet.getUnreachableBuildingMinPlayerLevel(player)).toBe(9999);
});

// A negative sum has no grade and gives an empty text; from 0 on the lowest grade is C.
test.each([
  [-1, ''],
  [0, 'C'],
  [39, 'C'],
  [140, 'B+'],
  [9999, 'S'],
])('a sum of %i has the grade %s', (sum, grade) => {
  const { Wise } = E_BIZBlockAttribute;
  expect(SDStreet.getLevelString(Wise, sum, store.id)).toBe(grade);
  // SDHero takes the sum before the attribute, SDStreet the attribute before the sum. Both must
  // name the same grade.
  expect(SDHero.getLevelString(sum, Wise, store.id)).toBe(grade);
});

test('the weakest attribute decides what the work pays, while it lasts', () => {
  const grade = (checkTimeOut?: boolean, now?: number, noSkill?: boolean) =>
    SDStreet.getBuildingProfitConfig(player, store.id, checkTimeOut, now, noSkill)?.level;
  expect(grade()).toBe('C');
  // Darwin has 12, 7, 13 + 10 by his skill, 8 and 14.
  const needs = (level: string, row: Partial<CDBlockProfit>) =>
    Object.assign(CDBlockProfit.dataMap.getValues().find((one) => one.buildId === store.id && one.level === level) as CDBlockProfit, row);
  needs('B-', { sensibility: 1, wise: 1, power: 1, enthusiasm: 1, affinity: 1 });
  // These are exactly the hero's values, so B is just reached. B+ differs in wise alone, 8 against
  // his 7, and that one point keeps him from it.
  needs('B', { sensibility: 12, wise: 7, power: 23, enthusiasm: 8, affinity: 14 });
  needs('B+', { sensibility: 12, wise: 8, power: 23, enthusiasm: 8, affinity: 14 });
  // Without the skill his power is 13 instead of 23. That misses B, and B- with its demands of 1
  // is what remains.
  expect([grade(), grade(true, NOW, true)]).toEqual(['B', 'B-']);

  // He works since an hour; at this level of the shop five are paid.
  expect(SDStreet.getMaxWorkTime(player, store.id)).toBe(5 * HOUR);
  // One hour has passed, so the five hours are used up 4 hours from now: just before that the
  // grade is B, at that moment there is none. With checkTimeOut false the time is ignored.
  expect([grade(true, NOW + 4 * HOUR - 1), grade(true, NOW + 4 * HOUR), grade(false, NOW + 4 * HOUR)]).toEqual(['B', undefined, 'B']);
  // B+ already asks for 8 in wise; raising C, B- and B to 8 as well leaves no grade for a hero
  // with 7.
  needs('C', { wise: 8 });
  needs('B-', { wise: 8 });
  needs('B', { wise: 8 });
  expect(grade()).toBeUndefined(); // below the lowest grade
  // Hero 0 means that nobody works there. The config itself is compared here, because grade()
  // would turn null into undefined.
  store.workMgr.putWorkHero(0, 0);
  expect(SDStreet.getBuildingProfitConfig(player, store.id, false)).toBeNull();
  expect(SDStreet.getBuildingProfitConfig(null, store.id)).toBeNull();
});

test('heroes raise what customers pay; where no hero can be, they pay nothing', () => {
  const pays = () => {
    const reward = GameReward.create({ res: { [E_ResId.Coin]: 200 } });
    SDStreet.processAddRewardRate(player, reward, CDBlockBuilding.getData(store.id) as CDBlockBuilding);
    return reward.getRes(E_ResId.Coin);
  };
  expect([pays(), SDStreet.buildingAddRate(player, shop.Barbecue), SDStreet.buildingAddRate(player, shop.Bar)]).toEqual([200, 1, 0]);
  // No entry at all and an entry without a hero are different: after clearing, the 200 coins
  // become 0, while a place holding -1 leaves them at 200.
  store.accreditMgr.clearAccreditHeroMap();
  expect(pays()).toBe(0);
  store.accreditMgr.putAccreditHero(0, -1);
  expect(pays()).toBe(200);
});

test('the skills of the heroes stationed in a shop are visited with their levels', () => {
  store.accreditMgr.putAccreditHero(1, hero.SunWuKong);
  const seen: number[][] = [];
  // A plain function is needed, since seen is handed over as its this; an arrow function would
  // ignore it. The 7 arrives after the level as an extra argument.
  const visit = function (this: number[][], skill: { id: number }, level: number, extra: number) {
    this.push([skill.id, level, extra]);
  };
  SDStreet.foreachBuildingHeroSkill(player, store.id, seen, visit, 7);
  expect(seen).toEqual([
    [105, 1, 7],
    [102, 1, 7],
    [203, 1, 7],
  ]);
});
