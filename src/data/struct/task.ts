/** Quests. A record holds the progress only; targets and rewards stand in the quest tables. */
import { stateRecord } from '../StateRecord';
import { Long, map, records, Text, Uint8, Uint32 } from '../stateFields';

/** Progress of one quest, in whatever list it stands. All of them share their events: the first value is the quest's id. */
export class TaskInfo extends stateRecord('TaskInfo', {
  taskId: [0, Uint32],
  value: [1, Uint32], // counted since the quest opened
  recvTime: [2, Long], // above 0 once the reward was taken
  valueMap: [3, map(Uint32, Uint32)], // counts by customer
}) {}
export const E_TaskInfo = TaskInfo.index;

/** Quests of one book, or of one day. */
export class TaskMap extends stateRecord('TaskMap', { task: [0, records(Uint32, () => TaskInfo)] }) {}

/** The main quests stand under their ids, so the first is the present one; daily and pass quests under numbers of their slots. */
export class TaskMgr extends stateRecord('TaskMgr', {
  taskHistoryStatistics: [0, records(Uint8, () => TaskHistoryStatistics)],
  achievementTaskRewardLog: [1, map(Uint32, Long)],
  mainTask: [2, records(Uint32, () => TaskInfo)],
  dailyEndTime: [3, Long],
  dailyTask: [4, records(Uint8, () => TaskInfo)],
  passportTaskEndTime: [5, Long],
  passportTask: [6, records(Uint8, () => TaskInfo)],
  businessBookLevel: [7, Uint32],
  businessBookTask: [8, records(Uint32, () => TaskMap)],
  fundTaskRewardLog: [9, map(Uint32, Long)],
  plot: [10, map(Uint32, Long)], // opened plots by the id of their first dialogue
  plotRewardLog: [11, map(Uint32, Long)],
  freeFundTaskRewardLog: [12, map(Uint32, Long)],
}) {}
export const E_TaskMgr = TaskMgr.index;

/**
 * What was counted since the player exists, by E_TaskType. Group 0 holds what counts for every kind of quest, the others
 * what only one E_TaskCategory counts.
 */
export class TaskHistoryStatistics extends stateRecord('TaskHistoryStatistics', {
  count: [0, map(Uint32, Long)],
  paramCount: [1, map(Text, Long)], // by type and parameter: '262_1012'
}) {}
