// Lists of tasks that are open for days. A release can add tasks to them, and remove others, while players are busy with them.
import type { HashMap } from '../src/api/struct/HashMap';
import { type Player, TaskInfo } from '../src/data/struct';

/** `ids`: what belongs in the list now. Some lists keep their tasks in numbered slots, the others under their ids. */
type TaskList = readonly [tasks: HashMap<number, TaskInfo>, ids: readonly number[], inSlots?: boolean];

/** Those of a player that are open. Features add theirs. */
export const taskLists: ((player: Player) => readonly TaskList[])[] = [];

/** What is gone can't be done any more, but stays where it was rewarded. What is new counts from now on. */
export function matchTasks([tasks, ids, inSlots]: TaskList): void {
  const known = tasks.getValues().map(({ taskId }) => taskId);
  for (const slot of [...tasks.getKeys()]) {
    const { taskId = 0, recvTime = 0 } = tasks.get(slot) ?? {};
    if (recvTime <= 0 && !ids.includes(taskId)) tasks.remove(slot)?.destroy();
  }
  for (const taskId of ids) if (!known.includes(taskId)) tasks.put(inSlots ? freeSlot(tasks) : taskId, TaskInfo.create({ taskId }));
}

function freeSlot(tasks: TaskList[0]): number {
  let slot = 1;
  while (tasks.get(slot)) slot++;
  return slot;
}

export function matchAllTasks(player: Player): void {
  for (const lists of taskLists) for (const list of lists(player)) matchTasks(list);
}
