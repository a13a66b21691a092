// The business handbook: one book after the other, each with its quests and a reward for all of them.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDBusinessBookQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_TaskCategory } from '../../shared/enums';
import { CEBusinessBookQuest } from '../../shared/excel_extend/plot';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { byState, jump, knownTask, progressText, showTask, type Task } from '../kit/tasks';

/**
 * Can be one past the last book, once the reward for that one has been claimed.
 */
const reachedBook = (): number => MyServer.sdPlayer.taskMgr.businessBookLevel;
/** The last one stays open when all are done. */
const currentBook = (): number => Math.min(reachedBook(), CEBusinessBookQuest.questMap.getKeys().at(-1) ?? 0);

/**
 * The tasks of a book with their texts and progress joined on. A book that the player has no data
 * for gives an empty list.
 */
function tasksOf(bookId: number): Task[] {
  const player = MyServer.sdPlayer;
  const tasks = player.taskMgr.getBusinessBookTask(bookId)?.getTaskValues() ?? [];
  return tasks.flatMap((task) =>
    knownTask(task, CDBusinessBookQuest.getData(task.taskId), SDTask.getBusinessBookTaskProcess(player, bookId, task.taskId)),
  );
}

export class WndBusinessBook extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/task/business_book');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    const card = this.need('book_info_box');
    // currentBook is asked again at each refresh, so the card moves to the next book when the
    // player's level rises.
    follow(card, () => this.showBook(card, currentBook()), Player);
    // tasksOf builds a new array, so sorting it in place leaves the player's data as it was.
    const tasks = (): Task[] => tasksOf(currentBook()).sort(byState);
    rows(this, 'scroll_view_root', 'task_item', tasks, (cell, task) => this.showQuest(cell, task), {
      on: [Player],
      cellDy: 10,
      panel: 'list_bg',
    });
  }

  private showBook(card: SceneNode, bookId: number): void {
    const tasks = tasksOf(bookId);
    // A quest counts as finished when its reward is taken, not when its target is reached.
    const finished = tasks.filter(({ isTaken }) => isTaken).length;
    // The button needs the reached book with all of its quests taken. If 5 is the last book and 6
    // is reached, book 5 is still shown but 5 is not 6, so its reward can't be claimed again. The
    // length is checked because 0 of 0 would pass as complete.
    fill(card, {
      book_name: `档案${StringUtils.numberToChinese(bookId)}`,
      finish_state: `${finished}/${tasks.length}`,
      btn_receive: [
        bookId === reachedBook() && tasks.length > 0 && finished === tasks.length,
        () => claim('task/RecvBusinessBookReward', { bookId }),
      ],
    });
    showRewards(NodeUtils.need(card, 'reward_list'), rewardsOf(...CEBusinessBookQuest.getBookReward(bookId)));
  }

  private showQuest(cell: SceneNode, task: Task): void {
    const quest = CDBusinessBookQuest.getData(task.id);
    // A cell whose quest isn't in the table is left as it is.
    if (!quest) return;
    const request = { taskCategory: E_TaskCategory.BusinessBook, taskId: task.id };
    fill(cell, { task_desc: `${quest.questText} (${progressText(task)})` });
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(quest.rewardItem, quest.rewardNum), { scale: 0.5 });
    // Both actions are handed over and showTask picks by the task's state; go passes on a way to
    // close this window.
    showTask(cell, task, {
      claim: () => claim('task/RecvTaskReward', request),
      go: () => jump(quest.skip, [quest.windowParam], () => this.close()),
    });
  }
}
