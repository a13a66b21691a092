// Rewards for taking part in the game's circle on the platform.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDWechatActionReward, CDWechatGameCircleTask, CDWechatGameSign } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GameCircle, WechatMgr } from '../../data/struct';
import { type GameClubButton, platform, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_RecvWechatActionRewardType, E_RedPointType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { oncePerLogin } from '../kit/oncePerLogin';
import { ask, claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { byState, type Task, taskState } from '../kit/tasks';
import { RedPointUtils } from '../utils/RedPointUtils';
import { createButton } from './clubButton';
import { E_ZoneData, SDGameZone } from './SDGameZone';

const { GameZoneFirstJoin } = E_RecvWechatActionRewardType;
const { WeChatGameZoneNewGift: NewGift, WeChatGameZoneDaily: Daily, WeChatGameZoneSignIn: SignIn } = E_RedPointType;

/**
 * Wording for the `action` column of the daily tasks. An action that is not listed here gets the
 * general word in `dailyTasks`.
 */
const DEEDS: Readonly<Record<number, string>> = {
  [E_ZoneData.Like]: '点赞',
  [E_ZoneData.Comment]: '评论帖子',
  [E_ZoneData.Post]: '发表帖子',
  [E_ZoneData.VideoPost]: '发表视频帖子',
  [E_ZoneData.LikeOfficial]: '点赞官方帖子',
  [E_ZoneData.CommentOfficial]: '评论官方帖子',
};

/**
 * Daily tasks and sign-ins are both brought into this form, so that `showTasks` can draw either.
 * The row is kept for its reward columns.
 */
interface ZoneTask extends Task {
  readonly title: string;
  readonly row: CDWechatGameCircleTask | CDWechatGameSign;
}

const circle = (): GameCircle => MyServer.sdPlayer.wechatMgr.gameCircle;

/**
 * Joins the table, the log of taken rewards and the platform's latest report. Until a report has
 * come, progress is 0. A row that asks for 3 likes when 2 are reported gets a target of 3 and a
 * progress of 2.
 */
const dailyTasks = (): ZoneTask[] =>
  CDWechatGameCircleTask.dataMap.getValues().map((row) => {
    const { id, action, params } = row;
    // A row without parameters gets the target 0, which any count reaches.
    const [target = 0] = params;
    const isTaken = circle().getDailyTaskRewardLog(id) > 0;
    return { id, row, target, isTaken, progress: SDGameZone.getData(action), title: `游戏圈中${DEEDS[action] ?? '互动'}${target}次` };
  });

/**
 * All rows measure the same count of sign-in days: on day 3 a row for 3 days is reached, while a
 * row for 7 stands at 3/7. The platform's report plays no part here.
 */
const signIns = (): ZoneTask[] =>
  CDWechatGameSign.dataMap.getValues().map((row) => {
    const { id, signNum } = row;
    const isTaken = circle().getSignRewardLog(id) > 0;
    return { id, row, target: signNum, isTaken, progress: circle().signDay, title: `累计签到${signNum}天` };
  });

/**
 * The tap that leads to the circle merely raises a flag for the sign-in; the loop begun by
 * `startCheck` turns it into a request. The tabs read the player's log and what `SDGameZone`
 * holds.
 */
export class WndGameZone extends PrefabUIWnd {
  /** The player has set out for the circle, which counts as the day's sign-in. */
  static gotoGameZoneClick = false;
  /**
   * Owned by this window: made in `initPrefabUI`, ended in `destroy`, and null where the platform
   * has no such button.
   */
  private clubBtn: GameClubButton | null = null;

  /**
   * Both loops hang on the game's running node and not on a window, so reports and sign-ins go on
   * after the window is closed. Outside the mini-game platform neither starts.
   */
  static readonly startCheck = oncePerLogin(() => {
    if (!platform.miniGame) return;
    SDGameZone.startFetching();
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, () => {
      if (!WndGameZone.gotoGameZoneClick) return;
      // Lowered before the request, so several taps within one second lead to one request at most.
      WndGameZone.gotoGameZoneClick = false;
      // Later trips on a day that already has its sign-in send nothing.
      if (!TimerUtils.isSameDay(circle().lastSignTime)) ask('wechat/WechatGameCircleSign', {});
    });
  });

  override init(): void {
    // Marks today's visit and makes the next fetch due at once, so that the tasks soon show fresh
    // numbers.
    SDGameZone.windowOpened();
    this.loadUIPrefab('ui/wechat/wnd_game_zone');
  }

  override initPrefabUI(): void {
    closable(this);
    const go = this.need('btn_goto_zone');
    // The button is placed by the node's position and size, so the prefab has to be there first.
    // Its tap also starts the wait for the player's return, after which a new report is fetched.
    this.clubBtn = createButton(go, () => {
      WndGameZone.gotoGameZoneClick = true;
      SDGameZone.awaitReturn(go);
    });
    // Without the platform's button, a tap on the node still counts as the day's sign-in, but no
    // return is awaited.
    if (!this.clubBtn) fill(go, { '': () => (WndGameZone.gotoGameZoneClick = true) });

    // Read once for the layout: a player who claims the joining reward keeps that tab until he
    // opens the window again.
    const isJoined = MyServer.sdPlayer.wechatMgr.getActionRewardLog(GameZoneFirstJoin) > 0;
    const tabs = [
      { key: NewGift, button: 'tab_new', page: 'page_new', build: initNewPlayer },
      { key: Daily, button: 'tab_daily', page: 'page_daily', build: initDaily },
      { key: SignIn, button: 'tab_sign', page: 'page_sign', build: initSignIn },
    ];
    RedPointUtils.setRedPoint(this.need('tab_new'), [[NewGift]]);
    RedPointUtils.setRedPoint(this.need('tab_daily'), [[Daily]]);
    RedPointUtils.setRedPoint(this.need('tab_sign'), [[SignIn]]);
    fill(this, { tab_new: !isJoined });
    // Showing a tab stamps it with the current day, which ends its daily call. `visit` can be
    // handed over without its class because it refers to `SDGameZone` by name and not through
    // `this`.
    new Tabs<E_RedPointType>(this, tabs, isJoined ? Daily : NewGift, SDGameZone.visit);
  }

  /**
   * The platform draws its button over the game, outside the node tree, so it would outlive the
   * window if it were not ended here.
   */
  override destroy(): boolean {
    this.clubBtn?.destroy();
    this.clubBtn = null;
    return super.destroy();
  }
}

function initNewPlayer(page: SceneNode): void {
  const row = CDWechatActionReward.getData(GameZoneFirstJoin);
  if (!row) return;
  showRewards(NodeUtils.need(page, 'reward_list'), rewardsOf(row.rewardItem, row.rewardNum, row.rewardType));
  // Likes are checked before membership, so a player who lacks both hears about the likes first:
  // with 1 of 3 he reads (1/3). Both numbers are read at the tap and are 0 until a report has
  // come.
  const take = (): void => {
    const [need = 0] = row.params;
    const likes = SDGameZone.getData(E_ZoneData.Like);
    if (likes < need) SuspendTip.add(`请完成任务后再领取(${likes}/${need})!`);
    else if (SDGameZone.getData(E_ZoneData.Joined) > 0) claim('wechat/RecvWechatActionReward', { rewardId: row.id });
    else SuspendTip.add('请成功加入游戏圈后再来领取奖励!');
  };
  const draw = (): void => {
    const isTaken = MyServer.sdPlayer.wechatMgr.getActionRewardLog(row.id) > 0;
    // The button stays open to taps while the conditions are unmet, since `take` tells the player
    // what is missing.
    fill(page, { btn_get_reward: take, open: !isTaken, received: isTaken });
  };
  RedPointUtils.setRedPoint(NodeUtils.need(page, 'btn_get_reward'), [[NewGift]]);
  follow(page, draw, WechatMgr);
}

const initDaily = (page: SceneNode): void => showTasks(page, dailyTasks, (taskId) => claim('wechat/RecvGameCircleTaskReward', { taskId }));
const initSignIn = (page: SceneNode): void => showTasks(page, signIns, (taskId) => claim('wechat/RecvGameCircleSignReward', { taskId }));

/**
 * `tasks` is a function because the list has to be built again from current data at each refresh.
 * `take` gets the id of the row.
 */
function showTasks(page: SceneNode, tasks: () => ZoneTask[], take: (id: number) => unknown): void {
  const draw = (cell: SceneNode, task: ZoneTask): void => {
    const { id, title, progress, target, row } = task;
    const state = taskState(task);
    // What was done beyond the target is shown, too.
    const count = `(${progress}/${target})`;
    // `done` and `doing` hold the same count, and exactly one of them shows: (2/3) as doing, (4/3)
    // as done.
    fill(cell, {
      title,
      done: [count, progress >= target],
      doing: [count, progress < target],
      btn_get: [state === 'ready', () => take(id)],
      btn_doing: state === 'locked',
      btn_complete: state === 'taken',
    });
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(row.rewardItem, row.rewardNum), { scale: 0.65 });
  };
  // A change in `GameCircle` alters what is taken and the sign-in days; a new report alters the
  // daily progress. The sort works in place, but on an array newly made by `map`, so the table
  // keeps its order.
  rows(page, 'scroll_view_root', 'item_prefab', () => tasks().sort(byState), draw, {
    on: [GameCircle, E_AsyncEvent.GameZoneUpdate],
    cellDy: 20,
    paddingTop: 10,
    paddingDown: 10,
  });
}
