// The tasks of a chapter, and what waits for whoever has done them all.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDRelicQuest } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_RelicActivity, RelicActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { CERelicQuest } from '../../../shared/excel_extend/activity';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsIn, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { byState, jump, progressText, showTask, type Task } from '../../kit/tasks';
import { pages } from '../../utils/pages';
import { chapterNumber, currentChapter, relicLog } from './relics';
import { WndRelicGoodsMain } from './WndRelicGoodsMain';
import { WndRelicGoodsRewardInfo } from './WndRelicGoodsRewardInfo';

/**
 * A single event, the relic record narrowed to its two reward logs. It is therefore passed whole,
 * or wrapped in a list for `on`; spread out it would become three separate entries.
 */
const CHANGES = [RelicActivity, E_RelicActivity.TASK_REWARD_RECV_LOG, E_RelicActivity.TASK_CHAPTER_REWARD_RECV_LOG] as const;

/**
 * Joins the table's row with the player's state. It is built anew for each drawing, so `progress`
 * and `isTaken` are as old as the last redraw.
 */
const taskOf = ({ id, target }: CDRelicQuest): Task => ({
  id,
  target,
  progress: SDTask.getRelicTaskProcess(MyServer.sdPlayer, id),
  isTaken: relicLog().getTaskRewardRecvLog(id) > 0,
});

export class RelicTask {
  static initUI(page: SceneNode): void {
    // Asks for the chapter each time, so the list moves on when the chapter does. Without a
    // chapter the key is 0, and a key without tasks gives an empty list. `map` makes a new array,
    // so sorting leaves the table's order alone.
    const tasks = (): Task[] => (CERelicQuest.task.get(currentChapter()?.id ?? 0) ?? []).map(taskOf).sort(byState);
    fill(page, { btn_reward_info: () => WndRelicGoodsRewardInfo.open() });
    // Tied to end_box, but it draws nodes of the whole page, such as the chapter's number.
    follow(NodeUtils.need(page, 'end_box'), () => showChapter(page), CHANGES);
    rows(page, 'task_sv_root', 'task_item', tasks, showRelicTask, { on: [CHANGES], cellDy: 10, panel: 'main_box' });
  }
}

function showChapter(page: SceneNode): void {
  const chapter = currentChapter();
  if (!chapter) return;
  const { id } = chapter;
  // `currentChapter` can still give a chapter to show when `getRelicCurrentChapter` has none; that
  // case counts as over. Of the received mark, the claim button and the gray button exactly one is
  // then shown: over comes first, and `isDone` decides between the other two.
  const isOver = !SDActivity.getRelicCurrentChapter(MyServer.sdPlayer);
  const isDone = SDTask.isRelicCanRecvChapterReward(MyServer.sdPlayer, id);
  fill(page, {
    seq: chapterNumber(chapter),
    'end_box/received': isOver,
    'end_box/btn_receive': [!isOver && isDone, () => claim('activity/relic/RelicRecvTaskChapterReward', { chapterId: id })],
    'end_box/btn_not': [!isOver && !isDone, () => SuspendTip.add('领完本轮所有任务的奖励后即可领取')],
  });
  // Gray for good: this button stands for a reward that can't be taken yet, and its handler
  // explains what is still needed.
  NodeUtils.need(page, 'end_box/btn_not').gray = true;
  showRewards(NodeUtils.need(page, 'end_box/reward_sv_root'), rewardsIn(chapter));
}

/**
 * The quest is looked up again by id, because Task does not carry its text, target page or
 * rewards. Without a row the cell keeps what it had.
 */
function showRelicTask(cell: SceneNode, task: Task): void {
  const quest = CDRelicQuest.getData(task.id);
  if (!quest) return;
  const { questText, skip } = quest;
  // Handed to `jump` for leaving: it closes this window and the activities page, so that neither
  // stays open over the place the task leads to.
  const left = (): void => {
    WndMgr.close(WndRelicGoodsMain);
    pages.activities.close();
  };
  // `showTask` gets both actions, claiming and going, along with the task whose state they belong
  // to.
  showTask(cell, task, { claim: () => claim('activity/relic/RelicRecvTaskReward', { taskId: task.id }), go: () => jump(skip, [], left) });
  fill(cell, { task_title: questText, task_progress: `(${progressText(task)})` });
  showRewards(NodeUtils.need(cell, 'reward_sv_root'), rewardsIn(quest), { scale: 0.62 });
}
