/*
 * Checks how far the player has come with his quests. Depending on the kind of quest the number
 * comes from statistics, from the value stored with the quest or from the player's present state,
 * such as his heroes, devices and halls. Most tests take a fixture player, replace the quest rows
 * they need, change one thing and ask SDTask again. The last part covers lists derived from
 * quests: customers still looked for, the next achievement and finished days.
 */
import { expect, test } from 'vitest';
import { countDeed } from '../../../server/deeds';
import { CDDayQuest, CDDeviceLevel, CDHeroQuest, CDMainQuest } from '../../../src/data/excel';
import { ActivityInfo, type HeroTask, type Player, TaskHistoryStatistics, TaskInfo } from '../../../src/data/struct';
import {
  E_ActivityId,
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_ExtendBuilding,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_ResId,
  E_TaskCategory,
  E_TaskCountType,
  E_TaskType,
} from '../../../src/shared/enums';
import { CEAchievementQuest } from '../../../src/shared/excel_extend/task';
import { SDPlayer } from '../../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../../src/shared/server_data/SDTask';
import { DAY, fixturePlayer, NOW, setTime } from '../../support/player';
import { setRows } from '../../support/tables';

const type = E_TaskType;
const { History, Open } = E_TaskCountType;

test('main quests count from the beginning of the game or from their own', () => {
  const player = fixturePlayer();
  // Quests 1 and 2 differ in countType alone: History reads the 230 customers recruited so far,
  // Open the 9 stored with the quest. Quest 3 has a parameter, and neither its 9 nor its entry for
  // 1005 counts as progress. Quest 5 has no countType and nothing stored, quest 6 no row, so both
  // give 0.
  setRows(CDMainQuest, [
    { questId: 1, questType: type.RecruitCustomer, countType: History, target: 500 },
    { questId: 2, questType: type.RecruitCustomer, countType: Open, target: 500 },
    { questId: 3, questType: type.FindSpecialCustomer, countType: Open, param: [1005], target: 1 },
    { questId: 4, questType: type.RecvSevenTaskReward, countType: History, target: 6 },
    { questId: 5, questType: type.RecruitCustomer, target: 5 },
  ]);
  player.taskMgr.putMainTask(2, TaskInfo.create({ taskId: 2, value: 9 }));
  player.taskMgr.putMainTask(3, TaskInfo.create({ taskId: 3, value: 9, valueMap: { 1005: 1 } }));
  const progress = () => [1, 2, 3, 4, 5, 6].map((id) => SDTask.getMainTaskProcess(player, id));
  expect(progress()).toEqual([230, 9, 0, 0, 0, 0]);
  // Nothing but the clock changes, yet quest 4 goes from 0 to 6: its progress follows the date and
  // not a counter.
  setTime(NOW + 5 * DAY);
  expect(progress()[3]).toBe(6);
});

test('daily quests count the day, but for the one about all others', () => {
  const player = fixturePlayer();
  // The 2 of quest 100 agrees with the other rows: 45 reaches 15 and 12 reaches 12, but 1 misses
  // the target of 2. Quest 201 has no row and gives 0.
  setRows(CDDayQuest, [
    { questId: 100, questType: type.AllDailyTask, target: 3 },
    { questId: 101, questType: type.OnlineTime, countType: History, target: 15 },
    { questId: 102, questType: type.AfkRewardCount, countType: History, target: 2 },
    { questId: 200, questType: type.RecruitCustomer, target: 12 },
  ]);
  const online = player.taskMgr.getDailyTask(2);
  // A stored 7 that must not show up in any of the results below.
  if (online) online.value = 7;
  expect([100, 101, 102, 200, 201].map((id) => SDTask.getDailyTaskProcess(player, id))).toEqual([2, 45, 1, 12, 0]);
});

// The meaning of param depends on the kind: a level, hero, device, hall or property, or for
// HeroLevelCountByHeroCount the level from which heroes count. With an empty list the whole kind
// is counted or its best taken. In a device's id the last two digits are its level, so 210_104 is
// reached while 210_105 is not. Halls and shops under construction give 0.
test.each<[string, E_TaskType, number[], number]>([
  ['a passed level', type.PassBossLevel, [10101], 1],
  ['the one that he fights on', type.PassAutoLevel, [20201], 0],
  ['heroes in battle', type.OnBattleTeamHeroCount, [], 3],
  ['floors of the tower', type.ChallengeLevelCount, [], 1],
  ['a hero has his level', type.HeroLevel, [E_HeroConfigId.CaoCao], 15],
  ['one who is not there has none', type.HeroLevel, [E_HeroConfigId.LvBu], 0],
  ['the best of them', type.HeroMaxLevel, [], 20],
  ['all from a level on', type.HeroLevelCountByHeroCount, [15], 3],
  ['a device', type.UnlockDevice, [210_104], 1],
  ['a higher level of it', type.UnlockDevice, [210_105], 0],
  ['a service', type.DeviceProjectLevel, [1000], 3],
  ['all services', type.UnlockDeviceProject, [], 2],
  ['open halls, the street among them', type.UnlockVenue, [], 4],
  ['a hall that is being built', type.UnlockVenue, [E_BIZVenueType.AbilityChamber], 0],
  ['an extension', type.ExpendBuilding, [E_ExtendBuilding.Street], 0],
  ['shops', type.UnlockBuilding, [], 2],
  ['a shop that is being built', type.UnlockBuilding, [E_BIZStreetBuilding.TattooStore], 0],
  ['shops with heroes', type.BuildingAccredit, [], 1],
  ['places with heroes', type.VenueAccredit, [], 2],
  ['a property', type.Property, [E_PlayerPropertyId.Popularity], 900],
  ['what only the server counts', type.AdCount, [], 3],
  ['with a parameter', type.GetResCount, [1025], 0],
])('reached so far: %s', (_, questType, param, expected) => {
  // The player is made anew for each row, so the rows don't depend on their order.
  expect(SDTask.getHistoryTaskProcess(fixturePlayer(), questType, param, E_TaskCategory.Main)).toBe(expected);
});

test('some kinds of quests have statistics of their own', () => {
  const player = fixturePlayer();
  // Counts with a parameter are kept under a key joined from kind and parameter, here the kind of
  // UseResCount and 1024.
  player.taskMgr.putTaskHistoryStatistics(
    E_TaskCategory.SevenDay,
    TaskHistoryStatistics.create({ count: { [type.AdCount]: 4 }, paramCount: { [`${type.UseResCount}_1024`]: 70 } }),
  );
  const progress = (category: E_TaskCategory) =>
    [[type.AdCount], [type.UseResCount, 1024], [type.UseResCount, 1025]].map(([kind, ...param]) =>
      SDTask.getHistoryTaskProcess(player, kind, param, category),
    );
  // The category's own 4 are added to the 3 that count for all, which makes 7; Main sees the 3
  // alone. The 70 belong to resource 1024 within SevenDay, so neither 1025 nor Main has them.
  expect([progress(E_TaskCategory.SevenDay), progress(E_TaskCategory.Main)]).toEqual([
    [7, 70, 0],
    [3, 0, 0],
  ]);
});

test('what the relics count for their period is not counted twice from the beginning', () => {
  const player = fixturePlayer();
  // For a category with statistics of its own the result is a sum, so a deed noted in both places
  // would raise it by 2.
  const all = (): number => SDTask.getHistoryTaskProcess(player, type.AdCount, [], E_TaskCategory.Relic);
  const before = all();
  countDeed(player, type.AdCount);
  expect(all() - before).toBe(1);
});

test('a level counts once it is won, even before the server has noted it', () => {
  const player = fixturePlayer();
  // The flag tells whether the fight going on now may count. With it the won fight is enough;
  // without it the level needs an entry in the log.
  const passed = () => [true, false].map((current) => SDTask.passLevel(player, current, 20201));
  expect(passed()).toEqual([0, 0]);
  player.chapter.autoFightPass = true;
  expect(passed()).toEqual([1, 0]);
  // The log writes level 20201 as 2-2-1. Once it is there both ways agree on 1, and nothing is
  // added for the fight that was won as well.
  player.chapter.putPassLog('2-2-1', NOW);
  expect([...passed(), SDTask.passLevel(player, true, 5)]).toEqual([1, 1, 0]);
});

test('dimensions count together', () => {
  const player = fixturePlayer();
  const { Charm, Alert, Courage, Tenacity, Iq } = E_PlayerPropertyId;
  // Equal values make the sum easy to follow: 5 times 10 is 50.
  for (const id of [Charm, Alert, Courage, Tenacity, Iq]) player.putProperty(id, 10);
  expect(SDTask.getHistoryTaskProcess(player, type.AllDimension, [], E_TaskCategory.Main)).toBe(50);
});

test('properties come from where they are worked out', () => {
  const player = fixturePlayer();
  const { Attack, CoinPerMin, Charm } = E_PlayerPropertyId;
  player.business.putEarnSpeed(E_ResId.Coin, 39_960);
  // Three sources stand behind one method: Attack is worked out with the player's attributes,
  // CoinPerMin is the earning speed of the business, and Charm is read as stored.
  expect([Attack, CoinPerMin, Charm].map((id) => SDTask.getPlayerProperty(player, id))).toEqual([
    SDPlayer.getPlayerAttr(player).get(Attack),
    player.business.getEarnSpeed(E_ResId.Coin),
    player.getProperty(Charm),
  ]);
});

test('small levels of the best device of a type', () => {
  const player = fixturePlayer();
  // The parameter type hides the constant of the same name and means a type of device here.
  const small = (type: E_BIZDeviceType, level: number) => SDTask.getDeviceLevelMiniLevel(player, type, level);
  const row = CDDeviceLevel.getData(210_102);
  if (row) row.subLevelNum = 8;
  // The device stands at level 4 with 3 small levels. A level already behind it counts in full, so
  // level 2 gives the 8 from its row; level 5 is not reached and gives 0.
  expect([2, 4, 5].map((level) => small(E_BIZDeviceType.BoxingRing, level))).toEqual([8, 3, 0]);
  expect(small(E_BIZDeviceType.Bicycle, 1)).toBe(0);
});

/** Accepted tasks that look for customers; a customer whom the server has dropped from the map counts as not found. */
test('customers whom the shops look for', () => {
  const player = fixturePlayer();
  const { streetMgr } = player.business;
  setRows(CDHeroQuest, [
    { questId: 1, questType: type.FindSpecialCustomer, param: [1005, 1006], target: 2 },
    { questId: 2, questType: type.FindSpecialCustomer, param: [1006, 1011], target: 2 },
    { questId: 3, questType: type.RecruitCustomer, param: [1007], target: 2 },
  ]);
  const barbecue = streetMgr.getBuilding(E_BIZStreetBuilding.Barbecue)?.heroTask as HeroTask;
  // getFindCustomerList leaves its result in the shared SDTask.customerList, so the list has to be
  // read after the call. It must also start afresh, or the later results would still hold the
  // earlier customers.
  const find = (): number[] => {
    SDTask.getFindCustomerList(player);
    return SDTask.customerList;
  };
  // Neither customer of quest 2 counts as found: 1011 has a 0, and 1006 is not in the map. Quest 3
  // is of another kind, so its 1007 must not appear in any list.
  barbecue.putTaskInfo(1, TaskInfo.create({ taskId: 2, valueMap: { 1011: 0 } }));
  barbecue.putTaskInfo(2, TaskInfo.create({ taskId: 3 }));
  expect(find()).toEqual([1006]);
  // The tasks of a shop matter from acceptTime until recvTime. In between the barbecue adds 1006
  // and 1011, and 1006 stays twice because the equipment store looks for it too.
  barbecue.acceptTime = NOW;
  expect(find()).toEqual([1006, 1006, 1011]);
  barbecue.recvTime = NOW;
  expect(find()).toEqual([1006]);
  expect(SDTask.getHeroTaskProcess(player, E_BIZStreetBuilding.EquipmentStore, 1)).toBe(1);
});

test('achievements and the days of the carnival go on with what is not done', () => {
  const player = fixturePlayer();
  const quests = CEAchievementQuest.achievementQuestMap.get(1)?.getKeys() ?? [];
  // With the first quest rewarded the next one is due; in a list of nothing but that quest there
  // is none left, which gives 0.
  player.taskMgr.putAchievementTaskRewardLog(quests[0], NOW);
  expect([SDTask.getAchievementId(player, quests), SDTask.getAchievementId(player, quests.slice(0, 1))]).toEqual([quests[1], 0]);
  expect([SDTask.getAchievementTaskProcess(player, 1), SDTask.getAchievementTaskProcess(player, 99)]).toEqual([230, 0]);

  const day = (done: Partial<TaskInfo>) => finished(player, done);
  expect([day({}), day({ recvTime: NOW })]).toEqual([false, true]);
  // The activity has tasks for day 1 alone, and a day without tasks is not finished.
  expect(SDTask.isFinishDayTask(player, E_ActivityId.SevenDay_NZ, 7)).toBe(false);
});

/**
 * Stores the activity anew with tasks 102 and 103 on day 1, then asks whether that day is
 * finished. Task 102 stays the same in both calls, so the answer turns on what done adds to 103.
 */
function finished(player: Player, done: Partial<TaskInfo>): boolean {
  const task = { 102: { taskId: 102 }, 103: { taskId: 103, ...done } };
  player.activityMgr.putActivity(E_ActivityId.SevenDay_NZ, ActivityInfo.create({ taskMap: { 1: { task } } }));
  return SDTask.isFinishDayTask(player, E_ActivityId.SevenDay_NZ, 1);
}
