/*
 * Sets up a new player before each test and asks SDCustomer about closeness rewards, random draws
 * and added income. The player's customer manager holds the state that the answers depend on, so
 * the tests change it, or the shared weights, and ask again.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Player } from '../../../src/data/struct';
import { E_BIZCustomerType, E_PlayerPropertyId } from '../../../src/shared/enums';
import { CECustomer, CECustomerLevel } from '../../../src/shared/excel_extend/customer';
import { SDCustomer } from '../../../src/shared/server_data/SDCustomer';
import { fixturePlayer } from '../../support/player';

const { Niumowang, Zixiaxianzi } = E_BIZCustomerType;
let player: Player;
beforeEach(() => {
  player = fixturePlayer();
});

test('a reward for closeness waits at each level that has one, until it is taken', () => {
  const waits = () => SDCustomer.isRewardCanReceive(player, Niumowang);
  expect([waits(), SDCustomer.isRewardCanReceive(player, Zixiaxianzi)]).toEqual([true, false]);
  const customer = player.business.customerMgr.getTypeInfo(Niumowang);
  const { level = 0 } = CECustomerLevel.getCustomerLevel(Niumowang, 300) ?? {};
  const rewards = CECustomerLevel.rewardLevelMap.get(1)?.getKeys() ?? [];
  // Takes the rewards up to the reached level and leaves the higher ones. The next check also
  // demands that a higher one exists, so false means out of reach, not that the list is used up.
  for (const one of rewards.filter((at) => at <= level)) customer?.putReceivedLevelMap(one, 1);
  expect([rewards.some((at) => at > level), waits()]).toEqual([true, false]);
  customer?.putReceivedLevelMap(rewards[0], 0); // the server's new period
  expect(waits()).toBe(true);
});

test('draws are among the customers whom the player knows', () => {
  const known = player.business.customerMgr.getTypeInfoKeys();
  // One draw could be right by luck, so it is repeated.
  for (let i = 0; i < 50; i++) expect(known).toContain(SDCustomer.randomCustomer(player));
  expect(known).toContain(SDCustomer.randomCustomerByGrade(player, 1));
  // No fitting customer gives 0.
  expect([SDCustomer.randomCustomerByGrade(player, 2), SDCustomer.randomCustomerByGrade(player, 9)]).toEqual([0, 0]);
  // With a single weight left above 0, the draw has one possible outcome and can be compared
  // exactly.
  for (const id of known.slice(1)) CECustomer.customerWeightMap.put(id, 0);
  expect(SDCustomer.randomCustomer(player)).toBe(known[0]);
  player.business.customerMgr.clearTypeInfoMap();
  expect(SDCustomer.randomCustomer(player)).toBe(0);
});

test('the customers add to the income', () => {
  const sums = SDCustomer.getTotalCustomerAddition(player);
  expect([sums.getKeys(), sums.getValues()]).toEqual([[E_PlayerPropertyId.CoinPerMin], [15]]);
});
