// What players do, as their quests count it.
import { CDDayQuest, CDMiniWorldQuest } from '../src/data/excel';
import { type Player, TaskHistoryStatistics, type TaskInfo } from '../src/data/struct';
import { E_TaskCategory, E_TaskType } from '../src/shared/enums';
import { SDTask } from '../src/shared/server_data/SDTask';
import { HIGHEST, noteFloors } from '../src/shared/server_data/taskStates';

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
  for (const [task, quest] of openTasks.flatMap((list) => list(player))) if (quest?.questType === type) advance(task, quest, value, params);
}

/** What can be lost again counts as the highest that it was. */
export function noteHighest(player: Player): void {
  noteFloors(player);
  for (const type of HIGHEST) {
    const noted = player.taskMgr.getTaskHistoryStatistics(0)?.getCount(type) ?? 0;
    const reached = SDTask.getHistoryTaskProcess(player, type, [], E_TaskCategory.Main);
    if (reached > noted) countDeed(player, type, reached - noted);
  }
}

function advance(task: { value: number } | TaskInfo, { questType, param }: Quest, value: number, params: readonly number[]): void {
  const about = SDTask.getSubject(questType, param);
  if (questType === E_TaskType.FindSpecialCustomer && 'valueMap' in task) {
    // Each of those who are looked for is found once.
    for (const customer of params) if (param.includes(customer)) task.putValueMap(customer, 1);
    task.value = task.valueMap.size();
  } else if (about === undefined || params.includes(about)) task.value += value;
}
