/*
 * These tests send requests as one signed-in player and check what the game counts, pays and shows
 * for them. The setup through give changes the player directly, call sends a request, and results
 * are read from role or from MyServer.sdPlayer. All tests share the player made at the top, so
 * what one leaves behind is still there for the next. That is why several of them note a value
 * first and compare the difference.
 */
import { expect, test } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDGeneralCount } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import {
  E_BattleType,
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_HeroConfigId,
  E_ResBuyMethod,
  E_ResId,
  E_TaskCategory,
  E_TaskType,
  E_UnRecruitCustomerType,
} from '../../src/shared/enums';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { WndBattleEntrance } from '../../src/wnds/campaign/WndBattleEntrance';
import { modePlayer } from '../support/modes';
import { part, textOf } from '../support/screens';

const { t, role, give, call, shown, server } = await modePlayer();
const { EquipmentStore } = E_BIZStreetBuilding;
const { Zhubajie, Shaheshang, XiaoHongMao } = E_BIZCustomerType;
/**
 * Each call reports a single customer kind, XiaoHongMao. Leaving out promoted sends it as
 * undefined, which is not the same report as 0: the promotion test further down relies on the
 * difference.
 */
const recruit = (type: E_UnRecruitCustomerType, count: number, promoted?: number) =>
  call('business/customer/RecruitCustomer', { customerDataArr: [{ type, idArr: [XiaoHongMao], numArr: [count] }], promoted });

test("the tasks of a shop's hero count once they are accepted: each customer once, photos by what they show", async () => {
  const [FIND, RECRUIT, PHOTO] = [1, 3, 4];
  await give(({ business }) => {
    const taskInfo = Object.fromEntries([FIND, RECRUIT, PHOTO].map((taskId) => [taskId, { taskId }]));
    business.streetMgr.getBuilding(EquipmentStore)?.heroTask.parse({ taskGroupId: 1, taskInfo });
  });
  // An arrow function, so that each call reads the tasks afresh; a plain array would keep the
  // numbers from before the requests.
  const progress = (): number[] => [FIND, RECRUIT, PHOTO].map((id) => SDTask.getHeroTaskProcess(MyServer.sdPlayer, EquipmentStore, id));
  const find = (id: number) => call('task/StatisticsTaskByClient', { taskType: E_TaskType.FindSpecialCustomer, value: 1, params: [id] });
  const photo = (type: E_BIZDeviceType) => call('task/PhotoTaskByClient', { photos: [{ deviceId: type * 100 + 1, customerIdArr: [] }] });

  // These four arrive before the hero's tasks are accepted, so the recruiting task must still
  // stand at 0 afterwards.
  await recruit(E_UnRecruitCustomerType.Auto, 4);
  await call('business/building/AcceptHeroTask', { buildingId: EquipmentStore });
  // Shaheshang is reported twice but adds one, and XiaoHongMao adds nothing, so the first task
  // stands at 1.
  for (const id of [Shaheshang, Shaheshang, XiaoHongMao]) await find(id);
  await photo(E_BIZDeviceType.Sandbag);
  expect(progress()).toEqual([1, 0, 0]);
  // A second, different customer brings the first task to 2. The three recruited next count in
  // full, as the tasks are now accepted, and of the two photos only the one of the boxing ring
  // moves the last task.
  await find(Zhubajie);
  await recruit(E_UnRecruitCustomerType.Auto, 3);
  await photo(E_BIZDeviceType.BoxingRing);
  expect(progress()).toEqual([2, 3, 1]);
});

test('customers called by hand, services by their customer, and steps of the games are counted', async () => {
  const { GravityChamber } = E_BIZVenueType;
  // One step is all he owns, so of the two attempts below one is counted.
  await give(() => role.putRes(E_ResId.Step2048, 1));
  await recruit(E_UnRecruitCustomerType.Handle, 2);
  await call('business/device_project/RecvProjectFee', { customerId: Zhubajie, projectIdArr: [role.business.getDeviceProjectKeys()[0]] });
  // The second step cannot be paid.
  for (const _ of [1, 2]) await call('business/venue/game/UseVenueGameStep', { venueId: GravityChamber });
  const counted = (type: E_TaskType, ...param: number[]) =>
    SDTask.getHistoryTaskProcess(MyServer.sdPlayer, type, param, E_TaskCategory.Main);
  // The 2 are those called by hand. The seven automatic recruits of the test above do not appear
  // in this count.
  expect([
    counted(E_TaskType.ClickRecruitCustomer),
    counted(E_TaskType.ServiceXCustomerCount, Zhubajie),
    counted(E_TaskType.Venue2GameCount, GravityChamber),
  ]).toEqual([2, 1, 1]);
});

test('only whom it has brought uses up the promotion; older clients tell of all together', async () => {
  const { customerMgr } = role.business;
  const before = customerMgr.todayAutoRecruitCount;
  const counted: number[] = [];
  // Five customers come each time. With promoted 0 none counts, with 2 two count, and without the
  // field all five do, so the running total goes 0, 2, 7.
  for (const promoted of [0, 2, undefined]) {
    await recruit(E_UnRecruitCustomerType.Auto, 5, promoted);
    counted.push(customerMgr.todayAutoRecruitCount - before);
  }
  expect(counted).toEqual([0, 2, 7]);
});

test('a stationed hero hands over what he has earned, once; all at once only with the privilege', async () => {
  const one = { venueId: E_BIZVenueType.FightHall, buildingId: 0, heroId: E_HeroConfigId.CaoCao };
  const collect = (request: typeof one | { venueId: number }) => call('business/RecvHeroAccreditIncome', request);
  // Without this, a privilege he may hold could let the request for venue -1, which asks for
  // everything at once, succeed instead of returning null.
  await give(({ vipMgr }) => vipMgr.clearVipMap(true));
  await give(({ heroMgr }) => assign(heroMgr.getHero(one.heroId), { starLevel: 6 }));
  expect([await collect({ venueId: -1 }), await collect({ ...one, heroId: E_HeroConfigId.ChangE })]).toEqual([null, null]);
  const coins = role.getRes(E_ResId.Coin);
  // The reply lists kinds and amounts in two parallel arrays, so the coins are found by their
  // position. If there were none, indexOf would give -1, the amount would be undefined, and the
  // next check would fail.
  const { idArr = [], numArr = [] } = (await collect(one))?.reward?.res ?? {};
  expect(numArr[idArr.indexOf(E_ResId.Coin)]).toBeGreaterThan(0);
  expect(role.getRes(E_ResId.Coin)).toBe(coins + numArr[idArr.indexOf(E_ResId.Coin)]);
  // The second request for the same hero brings no resources, because the first has emptied what
  // was earned.
  expect((await collect(one))?.reward?.res).toBeUndefined();
});

test('what the business earns in a minute follows its devices', async () => {
  const speed = (): number => MyServer.sdPlayer.business.getEarnSpeed(E_ResId.Coin);
  await give(() => role.putRes(E_ResId.Coin, 1e6));
  const before = speed();
  await call('business/device/DeviceUnlock', { deviceId: E_BIZDeviceType.Bicycle * 100 + 1, level: 1 });
  expect(speed()).toBeGreaterThan(before);
});

test('every counter can be bought up to its limit, also by a player who has no record of it', async () => {
  await give(({ generalCountMgr }) => generalCountMgr.clearGeneralCountMap(true));
  await give(() => role.putRes(E_ResId.Diamond, 1e6));
  for (const { id: resId, diamondBuyLimit, diamondRecover } of CDGeneralCount.dataMap.getValues()) {
    const held = role.getRes(resId);
    // The loop runs once more than the limit allows: with a limit of 3 it asks four times. The sum
    // expected below has room for three, so the last request must add nothing.
    for (let i = 0; i <= diamondBuyLimit; i++) await call('general_count/BuyCount', { resId, buyMethod: E_ResBuyMethod.Diamond });
    // The id stands on both sides merely so that a failure tells which counter it was.
    expect([resId, MyServer.sdPlayer.getRes(resId)]).toEqual([resId, held + diamondBuyLimit * diamondRecover]);
  }
});

test('the modes have their bonuses, which last for the week', async () => {
  const bonuses = async () => {
    // Moving the last login back a day makes the next update begin a new day, which is when
    // bonuses could change.
    role.playerInfo.loginTime -= E_Timer.Day;
    await call('player/ScheduledUpdate', {});
    return [E_BattleType.Arena, E_BattleType.TimeExtreme, E_BattleType.BattleKing].map((type) => {
      const buff = MyServer.sdPlayer.battleMgr.getBattleBuff(type);
      expect([buff?.heroBuff.size(), buff?.getWeaponAttrBuffValues().filter(Boolean).length, !!buff?.heroAttrBuff]).toEqual([4, 2, true]);
      return buff?.stringify(true);
    });
  };
  // The two sides run one after the other, so this compares the bonuses of two successive day
  // changes, as text.
  expect(await bonuses()).toEqual(await bonuses());
});

test('the hall of the modes tells the seasons once the standings are known, and asks until they are', async () => {
  // The refusal has to be in place before the hall opens, since opening it is what leads to the
  // first request for the standings.
  server.trouble.refusals.set('rank/GetRankList', 1);
  WndBattleEntrance.open();
  const hall = await shown(WndBattleEntrance);
  const seasons = (): string[] => ['btn_time_extreme', 'btn_battle_king'].map((tile) => textOf(part(hall, tile), 'season_count_down'));
  await t.run(1500);
  const told = (): boolean[] => ['btn_time_extreme', 'btn_battle_king'].map((tile) => part(part(hall, tile), 'season_time_box').active);
  expect(told()).toEqual([false, false]);
  server.trouble.refusals.clear();
  // Nothing reopens the hall here. The boxes can appear only because it asks again by itself
  // within this time.
  await t.run(4000);
  expect(told()).toEqual([true, true]);
  for (const text of seasons()) expect(text).toMatch(/\d\d:\d\d:\d\d/);
});

test('a customer of an unknown kind counts for nothing, and spoils no report', async () => {
  const { customerMgr } = role.business;
  const [before, known] = [customerMgr.todayAutoRecruitCount, customerMgr.getTypeInfoKeys().length];
  // The kinds 0 and 987654 are unknown and bring 3 and 5, so only the 4 in the middle may be
  // added. The number of kinds on record must not grow either.
  const customerDataArr = [{ type: E_UnRecruitCustomerType.Auto, idArr: [0, XiaoHongMao, 987_654], numArr: [3, 4, 5] }];
  expect(await call('business/customer/RecruitCustomer', { customerDataArr })).toBeTruthy();
  expect([customerMgr.todayAutoRecruitCount - before, customerMgr.getTypeInfoKeys().length]).toEqual([4, known]);
});
