// Tells in passing that a task is done, or that a customer was found whom a hero asks for.
import { Loader } from '../../api/io/Loader';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDAchievementQuest, CDBlockBuilding, CDDayQuest, CDHeroQuest, CDHeroQuestGroup } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TaskInfo } from '../../data/struct';
import { animate, Prefab, type SceneNode } from '../../engine';
import { E_SyncEvent, E_TaskType } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { GuideMain } from '../new_guide/GuideMain';
import { GameIconUtils } from '../utils/GameIconUtils';
import { Passing } from './Passing';

/**
 * Queues hints about tasks and shows them one at a time on a board that slides in from the upper
 * edge and out again. A new hint is stored first, then Passing is asked for a turn; when there is
 * room, Passing calls back, and the oldest hint leaves the queue and fills a freshly loaded
 * prefab. The end of a board asks for another turn as long as hints wait, so notices of other
 * senders can come in between.
 */
export enum E_QuestFromType {
  dailyTask,
  Achievement,
  heroTask,
}

/**
 * News of a hero's tasks comes in two forms, and the mere presence of customerId decides which of
 * the two views the board shows.
 */
export type HeroTaskNews = { readonly buildingId: number } & ({ readonly customerId: number } | { readonly isDone: true });

interface Hint {
  readonly groupId: number;
  readonly questId: number;
  readonly from: E_QuestFromType;
  readonly news: HeroTaskNews | null;
}

const FROM_TOP = 150;
const SLIDE_SECONDS = 0.25;
const STAY_SECONDS = 2;

export class QuestHintBoard {
  /** What waits for the board, each thing once. */
  private static readonly waiting = new Map<string, Hint>();
  private static board: MyNode | null = null;

  /** The tasks of a shop's hero are named by their group, all others by the quest. */
  static add(groupId: number, questId: number, from: E_QuestFromType, news: HeroTaskNews | null = null): void {
    const hint = { groupId, questId, from, news };
    // The key holds all fields, so customers 7 and 9 of one quest make two hints, while the same
    // hint asked for again keeps its old place. It must be stored before the turn is asked for:
    // Passing may call show at once, and an empty queue would give the turn away.
    QuestHintBoard.waiting.set(JSON.stringify(hint), hint);
    Passing.ask(QuestHintBoard);
  }

  static clear(): void {
    // Emptied before the board goes, because the end of a board asks for a new turn if anything
    // still waits.
    QuestHintBoard.waiting.clear();
    QuestHintBoard.board?.destroy();
    QuestHintBoard.board = null;
  }

  /** Never over what a lesson shows. */
  static hasRoom(): boolean {
    return Passing.isViewClear && !GuideMain.isLeading();
  }

  static show(): SceneNode | null {
    const { waiting } = QuestHintBoard;
    const [next] = waiting;
    if (!next) return null;
    waiting.delete(next[0]);
    const top = WndMgr.getScreenHeight() / 2;
    const board = new MyNode().pos(0, top);
    QuestHintBoard.board = board;
    WndMgr.baseLayer.addChildAtOrder(board, WndMgr.getZOrderIndex(E_WndPriority.ImportantTip, 9));
    Loader.loadRes('prefabs/ui/com/quest_hint_board', 'prefab', (_error, prefab) => {
      if (!board.isValid) return;
      if (!(prefab instanceof Prefab)) {
        // Passing holds the turn until the node is gone, so a board left without content would
        // block all other notices.
        board.destroy();
        return;
      }
      const content = NodeUtils.instantiate(prefab);
      // Lifts the content by its own height above the board's origin. With a screen 1600 high and
      // content of 200, the board moves from 800 to 450, and the content thus from 1000 to 650,
      // which is 150 below the upper edge.
      content.y = content.height;
      board.addChild(content);
      showHint(content, next[1]);
      animate(board, [
        { to: { y: top - content.height - FROM_TOP }, in: SLIDE_SECONDS, ease: 'backOut' },
        STAY_SECONDS,
        { to: { y: top }, in: SLIDE_SECONDS },
        () => board.destroy(),
      ]);
    });
    // Runs however the board ends, be it after the slide, a failed load or clear. The turn now
    // ending already has its node, so Passing takes this as a new one.
    board.on(E_SyncEvent.NodeDestroy, () => void (waiting.size && Passing.ask(QuestHintBoard)));
    return board;
  }
}

function showHint(content: SceneNode, hint: Hint): void {
  const isSearch = !!hint.news && 'customerId' in hint.news;
  fill(content, { task_list: !isSearch, find_box: isSearch });
  if (isSearch) showSearch(content, heroTasks(hint));
  else fill(NodeUtils.need(content, 'task_list'), { state: '已完成', ...textsOf(hint) });
}

function textsOf(hint: Hint): { title: string; task_desc: string; task_progress: string } {
  if (hint.from === E_QuestFromType.heroTask) {
    const tasks = heroTasks(hint);
    // A task without a row in the config gets an infinite target and so counts as open. With three
    // tasks, two of them at their target, the board reads 2/3.
    const isDone = ({ taskId }: TaskInfo): boolean =>
      SDTask.getHeroTaskProcess(MyServer.sdPlayer, hint.news?.buildingId ?? 0, taskId) >= (CDHeroQuest.getData(taskId)?.target ?? Infinity);
    return {
      title: `${CDBlockBuilding.getData(hint.news?.buildingId)?.name ?? ''}委托`,
      task_desc: CDHeroQuestGroup.getData(hint.groupId)?.heroText ?? '',
      task_progress: `${tasks.filter(isDone).length}/${tasks.length}`,
    };
  }
  if (hint.from === E_QuestFromType.dailyTask) {
    const { questTypeTxt = '', target = 0 } = CDDayQuest.getData(hint.questId) ?? {};
    // No progress is looked up here, since the hint itself says the task is done: a target of 5
    // reads 5/5.
    return { title: '每日任务', task_desc: questTypeTxt, task_progress: `${target}/${target}` };
  }
  const { questTypeTxt = '', questLevel = 0, questTxt = '', target = 0 } = CDAchievementQuest.getData(hint.questId) ?? {};
  return { title: `${questTypeTxt} Lv.${questLevel}`, task_desc: questTxt, task_progress: `${target}/${target}` };
}

const heroTasks = ({ news }: Hint): readonly TaskInfo[] =>
  MyServer.sdPlayer.business.streetMgr.getBuilding(news?.buildingId ?? 0)?.heroTask.getTaskInfoValues() ?? [];

/** Whom the shop's hero asks for: who was found, and who is still unknown to the player. */
function showSearch(content: SceneNode, tasks: readonly TaskInfo[]): void {
  const template = NodeUtils.need(content, 'customer_item');
  for (const task of tasks) {
    const quest = CDHeroQuest.getData(task.taskId);
    // Tasks of other kinds, and those without a config row, have no customers to show.
    if (quest?.questType !== E_TaskType.FindSpecialCustomer) continue;
    for (const customerId of quest.param) {
      const item = NodeUtils.instantiate(template);
      // Read from the task and not from the news, so customers found earlier are marked too. One
      // who was found is never locked, even if the player has no entry for that type.
      const isFound = task.getValueMap(customerId) > 0;
      const isLocked = !isFound && !MyServer.sdPlayer.business.customerMgr.getTypeInfo(customerId);
      fill(item, {
        customer: GameIconUtils.getCustomerHeadUrl(customerId),
        lock_mask: isLocked,
        icon_lock: isLocked,
        find_text: isFound ? '已找到' : '寻找中',
      });
      item.active = true;
      template.parent?.addChild(item);
    }
  }
}
