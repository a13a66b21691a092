/*
 * Checks that QuestFinishUtils announces a quest at the moment it becomes done, and only then. The
 * test replaces QuestHintBoard.add with a recorder, changes task values directly and lets the game
 * run, since changes are noticed as time passes and not at the assignment. It covers daily quests
 * first and then the hero task of a shop, and ends by showing that destroy silences it.
 */
import { expect, test } from 'vitest';
import { CDDayQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { E_TaskInfo, TaskInfo } from '../../../src/data/struct';
import { platform } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { ProtoRpcTracker } from '../../../src/proto/ProtoRpcTracker';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZCustomerType, E_BIZStreetBuilding, E_TaskCountType, E_TaskType } from '../../../src/shared/enums';
import { E_QuestFromType, QuestHintBoard } from '../../../src/wnds/com/QuestHintBoard';
import { QuestFinishUtils } from '../../../src/wnds/utils/QuestFinishUtils';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

test('what becomes done is told once; what was done before is not', async ({ onTestFinished }) => {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  const player = samplePlayer(platform.now());
  MyServer.sdPlayer = player;
  const told: unknown[][] = [];
  const { add } = QuestHintBoard;
  QuestHintBoard.add = (...hint) => void told.push(hint);
  // Registered right after the replacement, so the real method returns even when a check below
  // fails.
  onTestFinished(() => void (QuestHintBoard.add = add));
  const { taskMgr } = player;
  taskMgr.clearDailyTaskMap();

  const quests = CDDayQuest.dataMap
    .getValues()
    .filter(({ countType, questType }) => countType === E_TaskCountType.Open && questType !== E_TaskType.OnlineTime);
  // The first quest starts at its target and the second at 0, so at init one is done and the other
  // is open.
  const [before, later] = quests.slice(0, 2).map(({ questId, target }, i) => {
    const task = TaskInfo.create({ taskId: questId, value: i ? 0 : target });
    taskMgr.putDailyTask(100 + i, task);
    return task;
  });
  // Runs after the tasks are in place: what is done by now is taken as known and is not announced.
  QuestFinishUtils.init();
  await t.run(100);
  expect(told).toEqual([]);
  const isBusy = ProtoRpcTracker.isNetReqDoing;
  // While a request is under way hints are held back, but not lost: the quest finished here is
  // told once the real check is restored.
  ProtoRpcTracker.isNetReqDoing = () => true;
  later.value = CDDayQuest.getData(later.taskId)?.target ?? 0;
  await t.run(100);
  expect(told).toEqual([]);
  ProtoRpcTracker.isNetReqDoing = isBusy;
  // Goes beyond a target that was reached before init, which must not count as becoming done.
  before.value++;
  await t.run(100);
  // Taking the entries out with splice empties the recorder for the next part.
  expect(told.splice(0)).toEqual([[0, later.taskId, E_QuestFromType.dailyTask]]);

  // The hero of the shop asks for two customers, and one is found already.
  const buildingId = E_BIZStreetBuilding.EquipmentStore;
  const heroTask = player.business.streetMgr.getBuilding(buildingId)?.heroTask;
  const [search] = heroTask?.getTaskInfoValues() ?? [];
  // Sets the customer's entry in the task's value map to 1, in the form of an update from the
  // server.
  const find = (customerId: number): void => search.processUpdate([E_TaskInfo.VALUE_MAP, customerId, 1]);
  find(E_BIZCustomerType.Shaheshang);
  await t.run(50);
  search.processUpdate([E_TaskInfo.VALUE, 2]);
  // The target is passed at 2, so the step to 3 must not be told again.
  search.processUpdate([E_TaskInfo.VALUE, 3]);
  await t.run(50);
  expect(told.splice(0)).toEqual([
    [1, 0, E_QuestFromType.heroTask, { buildingId, customerId: E_BIZCustomerType.Shaheshang }],
    [1, 0, E_QuestFromType.heroTask, { buildingId, isDone: true }],
  ]);
  find(E_BIZCustomerType.Zhubajie);
  // Comes before any time has passed, so the customer just found is still unnoticed and must
  // remain untold.
  QuestFinishUtils.destroy();
  await t.run(50);
  expect(told).toEqual([]);
  t.stop();
});
