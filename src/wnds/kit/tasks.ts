// Tasks as lists show them, whatever table they stand in.
import type { TaskInfo } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SystemUtils } from '../../sdk/SystemUtils';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { type E_PlayAdType, E_TaskType, type E_WeChatShareType } from '../../shared/enums';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { byClaim, type ClaimState, claimState } from './claims';
import { fill } from './fill';
import { ask } from './requests';

/** Nobody is asked to share, or to watch advertisements, where that cannot be done. */
export function isOffered(questType: number): boolean {
  if (questType === E_TaskType.ShareCount) return GameParamUtils.isSupportShare();
  return questType !== E_TaskType.AdCount || GameParamUtils.isSupportAd();
}

export interface Task {
  readonly id: number;
  readonly progress: number;
  readonly target: number;
  readonly isTaken: boolean;
}

/** Of a list that the server keeps. After a release it may name some that this page doesn't know: nothing for those. */
export const knownTask = ({ taskId, recvTime }: TaskInfo, quest: { readonly target: number } | null, progress: number): Task | [] =>
  quest ? { id: taskId, progress, target: quest.target, isTaken: recvTime > 0 } : [];

export const taskState = ({ progress, target, isTaken }: Task): ClaimState => claimState(progress / target >= 1, isTaken);

export const byState = (a: Task, b: Task): number => byClaim(taskState(a), taskState(b)) || a.id - b.id;

export const progressText = ({ progress, target }: Task): string => `${Math.min(progress, target)}/${target}`;

/** Parts of task cells by the state in which they show. Each layout has those that it needs. */
const PARTS: Readonly<Record<ClaimState, readonly string[]>> = {
  ready: ['btn_receive', 'btn_get', 'can_receive', 'can_receive_ex', 'receivable'],
  locked: ['btn_jump', 'btn_doing', 'btn_go', 'btn_not', 'btn_share', 'btn_ad'],
  taken: ['completed', 'complete', 'received', 'state_received', 'mark_complete', 'flag_complete'],
};

export interface TaskActions {
  readonly claim: () => unknown;
  /** Leads to where the task is done. */
  readonly go?: () => unknown;
  /** In place of `go`, for tasks that are done by sharing the game or by watching a video. */
  readonly share?: () => unknown;
  readonly ad?: () => unknown;
}

/** Shows progress and state, and the one button of the cell that leads on. The rest of the cell is the caller's. */
export function showTask(cell: SceneNode, task: Task, { claim, go, share, ad }: TaskActions): void {
  const state = taskState(task);
  fill(cell, { 'task_progress?': Math.min(task.progress / task.target, 1), 'progress_num?': progressText(task) });
  const leads: Readonly<Record<string, (() => unknown) | undefined>> = { btn_receive: claim, btn_get: claim, btn_share: share, btn_ad: ad };
  const other = share || ad ? undefined : go;
  for (const [shownIn, names] of Object.entries(PARTS))
    for (const name of names) {
      const lead = name in leads ? leads[name] : other;
      const isButton = name.startsWith('btn_');
      fill(cell, { [`${name}?`]: [shownIn === state && (!isButton || !!lead), isButton ? lead : undefined] });
    }
}

/** Goes to the page that the task's row names; `left` comes when the player got there. */
export const jump = (type: number, params: readonly number[], left?: () => unknown): void =>
  JumpPageUtils.storePage(type, params[0] ?? 0, (ok) => ok && left?.());

/** Shares the game for a task. The server counts it. */
export function shareForTask(shareType: E_WeChatShareType): void {
  if (!WeChatUtils.share(shareType, null, {})) report(E_TaskType.ShareCount, shareType);
}

/** Plays a video for a task, where there are any. Its report names the kind of share. */
export function watchForTask(adType: E_PlayAdType, shareType: E_WeChatShareType): void {
  const seen = (): void => void report(E_TaskType.AdCount, shareType);
  if (GameParamUtils.isSupportAd()) SystemUtils.playAd(adType, seen);
  else seen();
}

const report = (taskType: E_TaskType, shareType: E_WeChatShareType): Promise<unknown> =>
  ask('task/StatisticsTaskByClient', { taskType, value: 1, params: [shareType] });
