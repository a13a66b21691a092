/*
 * Checks indexes over general tables: features to unlock, weighted rewards, item types, notices
 * and random names. Rows are set first and init builds the index, after which lookups are compared
 * with fixed results. Two tests depend on a finer order of calls: the feature list is sorted by a
 * separate call once the quest chain exists, and the fallback name is read before there are any
 * rows. Reward draws run on a replaced random source, which makes them repeatable.
 */
import { expect, test } from 'vitest';
import {
  CDItemType,
  CDMainQuest,
  CDPushNotice,
  CDRandName,
  CDRewardWeightGroup,
  CDUnlockFeature,
  CDWorldRadio,
} from '../../../src/data/excel';
import { setRandomSource } from '../../../src/engine';
import { E_GameFeatureUnlockType, E_ItemType, E_ResId } from '../../../src/shared/enums';
import {
  CEItemType,
  CEMainQuest,
  CEPushNotice,
  CERandName,
  CERewardWeightGroup,
  CEUnlockFeature,
  CEWorldRadio,
} from '../../../src/shared/excel_extend';
import { setRows } from '../../support/tables';

test('features that open by days are sorted by day, then by main quest, then by id', () => {
  const { ServerOpenTime, MainTask, PlayerLevel } = E_GameFeatureUnlockType;
  // A feature with both conditions: a main quest in the first slot and a day in the second.
  const opens = (id: number, day: number, quest: number) => ({
    id,
    unlockConditionType: MainTask,
    parameters: quest,
    unlockConditionType2: ServerOpenTime,
    parameters2: day,
    unLockByClient: 1,
  });
  // Quests link to each other by nextQuestId, giving the order 1, 2, 3. Quest 99, used below, is
  // not in this chain.
  setRows(
    CDMainQuest,
    [1, 2, 3].map((questId) => ({ questId, nextQuestId: questId + 1 })),
  );
  setRows(CDUnlockFeature, [
    opens(1, 5, 1),
    opens(2, 3, 99),
    opens(3, 3, 3),
    opens(5, 3, 2),
    opens(4, 3, 2),
    { id: 6, unlockConditionType: ServerOpenTime, parameters: 1, unlockConditionType2: ServerOpenTime, parameters2: 1, rank: 2 },
    { id: 7, unlockConditionType: PlayerLevel, parameters: 8, unLockByClient: 1, rank: 1 },
  ]);
  CEUnlockFeature.init();
  // The chain of quests may be built later: the list is sorted when it is first needed.
  CEMainQuest.init();
  const { unlockByCustomerAndDayList: list, unlockFeature, featurePreview } = CEUnlockFeature;
  // Rows 6 and 7 stay out, since row 6 has no quest condition and row 7 no day condition. Until it
  // is sorted, the list runs by id.
  expect(list.map((row) => row.id)).toEqual([1, 2, 3, 4, 5]);
  CEUnlockFeature.sortCustomerAndDayList();
  // The sort works in place, so the list taken out earlier shows the new order. Day 3 comes before
  // day 5; within day 3 quest 2 leads with ids 4 and 5, then quest 3, and last row 2, whose quest
  // 99 has no place in the chain.
  expect(list.map((row) => row.id)).toEqual([4, 5, 3, 2, 1]);
  // Row 6 names ServerOpenTime in both slots but counts once: five rows plus this one make 6. The
  // preview takes the rows that have a rank, in rank order, so 7 comes before 6.
  expect([
    unlockFeature.get(ServerOpenTime)?.size(),
    unlockFeature.get(MainTask)?.size(),
    featurePreview.getValues().map((row) => row.id),
  ]).toEqual([6, 5, [7, 6]]);
});

test('weighted groups leave out what has no weight, and come last first', () => {
  const entry = (id: number, gropId: number, weight: number) => ({ id, gropId, weight });
  setRows(CDRewardWeightGroup, [entry(1, 5, 1), entry(2, 5, 0), entry(3, 5, 3), entry(4, 9, 2)]);
  CERewardWeightGroup.init();
  const ids = (groups: number[]) => CERewardWeightGroup.getGroupReward(groups).map((row) => row.id);
  // Row 2 has weight 0 and is left out. The group named last leads, with row 4 ahead of 1 and 3;
  // an unknown group adds nothing.
  expect([ids([5, 9]), ids([7])]).toEqual([[4, 1, 3], []]);
  // Weights 1 and 3 make 4, so row 1 owns the first quarter: 0.24 * 4 = 0.96 is still below 1,
  // while 0.25 * 4 = 1 already belongs to row 3.
  const drawn = [0, 0.24, 0.25, 0.99].map((r) => {
    setRandomSource(() => r);
    return CERewardWeightGroup.getRandomReward(5)?.id;
  });
  expect(drawn).toEqual([1, 1, 3, 3]);
  expect(CERewardWeightGroup.getRandomReward(7)).toBeNull();
});

test('items are filed by kind and by what they turn into', () => {
  setRows(CDItemType, [
    { id: 1, param: [E_ResId.Coin, 1] },
    { id: 2, type: E_ItemType.BIZOfflineReward, param: [E_ResId.Coin, 30], needStatistics: 1 },
    { id: 3, type: E_ItemType.CustomerGift, param: [10] },
  ]);
  CEItemType.init();
  // Item 1 has no type and gets no entry here.
  expect(CEItemType.itemTypeMap.getKeys()).toEqual([E_ItemType.BIZOfflineReward, E_ItemType.CustomerGift]);
  expect(CEItemType.canGetResItemId.getKeys()).toEqual([E_ResId.Coin]);
  // Item 1 has a Coin param as well, but without a fitting type it doesn't count as a source of
  // coins.
  expect(CEItemType.canGetResItemId.get(E_ResId.Coin)?.map((row) => row.id)).toEqual([2]);
  expect(CEItemType.needStatistics.getKeys()).toEqual([2]);
});

test('notices: the later one of a place holds, keys below 0 come first', () => {
  setRows(CDPushNotice, [
    { id: 1, pushCondition: 1, param: 5 },
    { id: 2, pushCondition: 1, param: 5 },
  ]);
  setRows(CDWorldRadio, [{ id: 4 }, { id: -3 }]);
  CEPushNotice.init();
  CEWorldRadio.init();
  // Both notices have condition 1 and param 5, so the second replaces the first. Radio keys are
  // ordered as signed numbers, whatever the order of the rows.
  expect([CEPushNotice.pushMap.get(1)?.get(5)?.id, CEWorldRadio.worldRadio.get(0)?.getKeys()]).toEqual([2, [-3, 4]]);
});

test('a random name takes one part of each list, and there is one without any list', () => {
  // Has to run before any rows are set: this is the fallback name.
  expect(CERandName.randomNickName()).toBe('馆长');
  // One surname and one name in all, so the joined result doesn't depend on the draw.
  setRows(CDRandName, [
    { id: 1, surname: '铁拳' },
    { id: 2, name: '阿强' },
  ]);
  CERandName.init();
  expect(CERandName.randomNickName()).toBe('铁拳阿强');
});
