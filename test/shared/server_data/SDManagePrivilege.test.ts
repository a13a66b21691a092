/*
 * Pins how privileges from cards, the VIP level, the manager and the business rank turn into
 * limits and income. The tests put their own rows into the tables, rebuild the lookup indexes
 * where these are needed, and then compare the result for a fixture player. Both the clock and the
 * tables are set within a test, so the order of the steps matters.
 */
import { expect, test } from 'vitest';
import { HashMap } from '../../../src/api/struct/HashMap';
import { CDConstant, CDPrivilegeLevel, CDVenueLevel, CDVipLevelPrivilege, CDVipPrivilege } from '../../../src/data/excel';
import { Vip } from '../../../src/data/struct';
import { E_ConstantParam, E_PrivilegeType, E_VipPrivilegeType, E_VipType } from '../../../src/shared/enums';
import { CEPrivilegeLevel, CEVipLevelPrivilege, CEVipPrivilege } from '../../../src/shared/excel_extend/vip';
import { SDManagePrivilege } from '../../../src/shared/server_data/SDManagePrivilege';
import { DAY, fixturePlayer, HOUR, NOW, setTime } from '../../support/player';
import { setRows } from '../../support/tables';

const kind = E_VipPrivilegeType;

test('cards hold until they end, the lifetime card for ever; card and VIP level add up', () => {
  const player = fixturePlayer();
  const { vipMgr } = player;
  const valid = () =>
    [E_VipType.WeekVip, E_VipType.MonthVip, E_VipType.LifetimeVip].map((card) => SDManagePrivilege.vipIsValid(player, card));
  // The fixture holds a running week card and neither of the others.
  expect(valid()).toEqual([true, false, false]);
  // Made without an end time, which the lifetime card does not need.
  vipMgr.putVip(E_VipType.LifetimeVip, Vip.create({ vipType: E_VipType.LifetimeVip }));
  setTime(NOW + 2 * DAY);
  expect(valid()).toEqual([false, false, true]);
  // Without this step back the week card would stay expired, and its 2 would be missing from the
  // sums below.
  setTime(NOW);

  // The rows of the month card must have no effect, as the player does not hold it: its 50 would
  // stand out in the sum, and GameStart would be granted.
  setRows(CDVipPrivilege, [
    { id: 1, vipCardId: E_VipType.WeekVip, privilegeType: kind.FastAFKCountLimit, param: [2] },
    { id: 2, vipCardId: E_VipType.MonthVip, privilegeType: kind.FastAFKCountLimit, param: [50] },
    { id: 3, vipCardId: E_VipType.MonthVip, privilegeType: kind.GameStart, param: [1] },
  ]);
  // Several rows of one type add up. A row without param adds nothing to a sum, yet is enough to
  // grant a privilege that is simply on or off.
  setRows(CDVipLevelPrivilege, [
    { id: 1, levelId: 99, privilegeType: kind.FastAFKCountLimit, param: [1] },
    { id: 2, levelId: 99, privilegeType: kind.FastAFKCountLimit, param: [3] },
    { id: 3, levelId: 99, privilegeType: kind.FastAFKCountLimit },
    { id: 4, levelId: 99, privilegeType: kind.BattleAutoForward },
  ]);
  // The lookups go through these indexes and not through the rows, so they are emptied and built
  // again; entries left from the former rows would otherwise count too.
  for (const index of [CEVipPrivilege.privilegeType, CEVipLevelPrivilege.privilegeType]) index.clear();
  for (const index of [CEVipPrivilege, CEVipLevelPrivilege]) index.init();
  vipMgr.vipLevel = 99;
  // 2 from the week card and 1 + 3 from VIP level 99.
  expect(SDManagePrivilege.getFastAfkCount(player)).toBe(6);
  expect([kind.GameStart, kind.BattleAutoForward].map((one) => SDManagePrivilege.hasPrivilege(player, one))).toEqual([false, true]);
  vipMgr.vipLevel = 0;
  expect([SDManagePrivilege.getFastAfkCount(player), SDManagePrivilege.isAutoPassMiniBoss(player)]).toEqual([2, false]);
});

test('idle and offline time are capped by a constant, the manager privilege and the business rank', () => {
  const player = fixturePlayer();
  const caps = () => [SDManagePrivilege.getMaxAfkTime(player), SDManagePrivilege.getMaxOfflineIncomeTime(player)];
  // Constants and privileges are given in minutes, the time of the business rank in milliseconds.
  setRows(CDConstant, [
    { id: E_ConstantParam.MaxAfkTime, param: 120 },
    { id: E_ConstantParam.MaxOfflineIncomeTime, param: 180 },
  ]);
  setRows(CDPrivilegeLevel, [{ id: 1, type: E_PrivilegeType.AFKBattleTimeDurationLimit, level: 50, param: [60] }]);
  setRows(CDVenueLevel, [{ level: 3, fightTime: 0, afkTime: HOUR }]);
  CEPrivilegeLevel.init();
  player.overviewMgr.putManagerPrivilege(E_PrivilegeType.AFKBattleTimeDurationLimit, 50);
  // Idle time has 2 hours from its constant and ends at 3. Offline time starts from 3 hours and
  // gets one each from the manager privilege and the rank, which makes 5.
  expect(caps()).toEqual([3 * HOUR, 5 * HOUR]);
  player.overviewMgr.clearManagerPrivilegeMap();
  // Without the manager privilege both limits are 0, though the constants and the rank still
  // stand.
  expect(caps()).toEqual([0, 0]);
});

test('the idle income grows by what is held, but is advertised with all cards', () => {
  const player = fixturePlayer();
  setRows(CDVipPrivilege, [
    { id: 1, vipCardId: E_VipType.WeekVip, privilegeType: kind.AFKIncome, param: [500] },
    { id: 2, vipCardId: E_VipType.MonthVip, privilegeType: kind.AFKIncome, param: [1000] },
    { id: 3, vipCardId: E_VipType.MonthVip, privilegeType: kind.AFKIncome, param: [7, 7] },
  ]);
  CEVipPrivilege.privilegeType.clear();
  CEVipPrivilege.init();
  const reward = new HashMap<number, number>();
  reward.put(1025, 200);
  // Only the addition is returned: 500 is 5%, and 5% of 200 is 10. The map passed in keeps its
  // 200.
  expect([SDManagePrivilege.addAfkIncome(player, reward).get(1025), reward.get(1025)]).toEqual([10, 200]);
  // Takes no player, so the month card counts as well: 500 + 1000. The row with two params is left
  // out.
  expect(SDManagePrivilege.getAddAfkIncomeRate()).toBe(1500);
});

test('the event house sets how many cases there are at once', () => {
  const player = fixturePlayer();
  // With the fixture's event house: three cases at once and one free refresh.
  expect([SDManagePrivilege.getEventCountLimit(player), SDManagePrivilege.getEventFreeRefreshCount(player)]).toEqual([3, 1]);
});
