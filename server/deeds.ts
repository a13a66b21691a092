// What players do, as their quests count it.
import { CDDayQuest, CDMiniWorldQuest } from '../src/data/excel';
import { type Player, TaskHistoryStatistics } from '../src/data/struct';
import { E_TaskCategory, type E_TaskType } from '../src/shared/enums';

interface Quest {
  readonly questType: number;
  readonly param: readonly number[];
}
type OpenTasks = (player: Player) => readonly (readonly [task: { value: number }, quest: Quest | null])[];

/** Tasks that count from the day on which they opened. Features add theirs. */
export const openTasks: OpenTasks[] = [
  ({ taskMgr }) => taskMgr.getDailyTaskValues().map((task) => [task, CDDayQuest.getData(task.taskId)]),
  ({ miniWorldMgr }) => miniWorldMgr.dailyTask.getDailyTaskValues().map((task) => [task, CDMiniWorldQuest.getData(task.taskId)]),
];

/** Features whose tasks count in a way of their own. */
export const onDeed: ((player: Player, type: E_TaskType, value: number, params: readonly number[]) => void)[] = [];

/** Statistics of all time, and those that begin anew with each period of the relics. */
const SPANS = [0, E_TaskCategory.Relic];

/** `params`: what it was done to, each of them counted once more by itself. */
export function countDeed(player: Player, type: E_TaskType, value = 1, params: readonly number[] = []): void {
  for (const span of SPANS) {
    const history = player.taskMgr.getTaskHistoryStatistics(span) ?? TaskHistoryStatistics.create();
    history.putCount(type, (history.getCount(type) ?? 0) + value);
    for (const param of params) {
      const key = `${type}_${param}`;
      history.putParamCount(key, (history.getParamCount(key) ?? 0) + value);
    }
    player.taskMgr.putTaskHistoryStatistics(span, history);
  }
  for (const count of onDeed) count(player, type, value, params);
  for (const [task, quest] of openTasks.flatMap((list) => list(player)))
    if (quest?.questType === type && (!quest.param.length || params.includes(quest.param[0]))) task.value += value;
}
