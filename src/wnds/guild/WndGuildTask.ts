// The guild's tasks of the day and of the week, and what their points bring to every member.
import { isDev } from '../../api/net/settings';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDGuildProcessReward, CDGuildQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GuildMgr } from '../../data/struct';
import { E_GuildMgr } from '../../data/struct/guild';
import type { SceneNode } from '../../engine';
import { E_JumpType } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { boxesReached, claimState } from '../kit/claims';
import { copies } from '../kit/copies';
import { countToNext, nextMorning } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow, ONLINE_MINUTE } from '../kit/follow';
import { rewardsOf, showRewards } from '../kit/rewards';
import { jump, progressText, showTask, type Task } from '../kit/tasks';
import { Event_Update_Guild_Info, GuildBase } from './GuildBase';
import { GuildWnd } from './GuildWnd';
import { WndGuildMain } from './WndGuildMain';

/**
 * Picture of a prize box for each state that claimState() can give; the same states choose what a
 * press does.
 */
const BOXES = { locked: 'box_1', ready: 'box_2', taken: 'box_3' };
/**
 * Distance kept between the preview of a prize and the right edge of the screen.
 */
const EDGE = 50;

/**
 * Three parts that draw themselves independently: the points with their prize boxes, the daily
 * tasks and the weekly task. Each follows its own piece of the player's data and the guild's info,
 * so a claim in one part need not tell the others. Both kinds of task share showTask(), which
 * hands them to the common task display and renews the guild's info after a claim.
 */
export class WndGuildTask extends GuildWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/guild/guild_task_main');
  }

  override initPrefabUI(): void {
    fill(this, { btn_back: () => this.close() });
    this.initPoints(this.need('top_box'));
    this.initDaily(this.need('daily_task'));
    this.initWeekly(this.need('weekly_task'));
  }

  private initPoints(top: SceneNode): void {
    const prizes = CDGuildProcessReward.dataMap.getValues();
    const goals = prizes.map(({ needPoint }) => needPoint);
    const bar = NodeUtils.need(top, 'progress_bg');
    const preview = NodeUtils.need(top, 'box_reward_show');
    const { guildMgr } = MyServer.sdPlayer;
    // A touch anywhere else puts the preview away; it is the locked boxes that bring it up.
    NodeUtils.touchNodesOutside([preview], preview, () => (preview.active = false));
    const draw = (): void => {
      const points = GuildBase.curGuildBaseInfo?.taskIntegral ?? 0;
      // The boxes stand at equal distances whatever points they need, so the bar is measured in
      // boxes and not in points: with four goals, a value of 2 from boxesReached() fills half of
      // it.
      fill(top, { point_num: points, progress_bg: boxesReached(goals, points) / goals.length });
      copies(NodeUtils.need(top, 'boxes'), NodeUtils.need(top, 'reward_box'), prizes, (cell, prize, i) => {
        const state = claimState(points >= prize.needPoint, !!guildMgr.getRecvprocessRewardLog(prize.id));
        // Counted from the middle of the bar, with the last box at its right end. For five prizes
        // on a bar 500 wide, the first stands at 500 * (1/5 - 0.5) = -150 and the fifth at 250.
        cell.x = bar.width * ((i + 1) / prizes.length - 0.5);
        // Chosen anew with every drawing, so a box that becomes ready or taken changes its press
        // along with its picture.
        const press = {
          taken: () => SuspendTip.add('奖励已领取'),
          ready: () => GuildBase.reqToReceiveGuildTaskProcessReward(prize.id),
          locked: () => showPreview(preview, bar.x + cell.x, prize),
        };
        fill(cell, { icon: `images/common/embellish/${BOXES[state]}`, need_point: prize.needPoint, '': press[state] });
      });
    };
    follow(top, draw, [GuildMgr, E_GuildMgr.RECVPROCESS_REWARD_LOG], Event_Update_Guild_Info);
  }

  private initDaily(box: SceneNode): void {
    const player = MyServer.sdPlayer;
    countTo(box, nextMorning, 1);
    const tasks = (): readonly number[] => GuildBase.curGuildBaseInfo?.dailyTaskArr ?? [];
    const draw = (): void =>
      copies(NodeUtils.need(box, 'task_list'), NodeUtils.need(box, 'task_item'), tasks(), (cell, id) =>
        this.showTask(cell, id, SDTask.getGuildDailyTaskProcess(player, id), (player.guildMgr.getDailyTask(id)?.recvTime ?? 0) > 0, () =>
          GuildBase.reqToReceiveGuildDailyTaskReward(id),
        ),
      );
    follow(box, draw, [GuildMgr, E_GuildMgr.DAILY_TASK], Event_Update_Guild_Info, ONLINE_MINUTE);
  }

  private initWeekly(box: SceneNode): void {
    const { guildMgr } = MyServer.sdPlayer;
    countTo(box, TimerUtils.getNextWeekTime, 6);
    const draw = (): void => {
      // The progress belongs to the whole guild, whereas the flag for the reward is the player's
      // own. Until the guild's info is known, both id and progress are 0.
      const { weeklyTask: id = 0, weeklyTaskValue = 0 } = GuildBase.curGuildBaseInfo ?? {};
      this.showTask(NodeUtils.need(box, 'task_box'), id, weeklyTaskValue, guildMgr.isRecvWeeklyTaskReward, () =>
        GuildBase.reqToReceiveGuildWeeklyTaskReward(id),
      );
    };
    follow(box, draw, [GuildMgr, E_GuildMgr.IS_RECV_WEEKLY_TASK_REWARD], Event_Update_Guild_Info);
  }

  /** What the player is given brings points to the guild, so its state is asked for anew. */
  private showTask(cell: SceneNode, id: number, progress: number, isTaken: boolean, take: () => Promise<unknown>): void {
    const quest = CDGuildQuest.getData(id);
    // The cell is used again for other tasks, so it has to be switched on here as well as off. An
    // id without a row in the table hides it, and only development builds log that.
    cell.active = !!quest;
    if (!quest) {
      if (isDev()) ApiUtils.logError(`找不到任务id的配置:${id}`);
      return;
    }
    const task: Task = { id, progress, target: quest.target, isTaken };
    const go = (): void =>
      jump(quest.skip, [], () => {
        this.close();
        // Compares the numbers of E_JumpType: a target below GuildMain also closes the guild's
        // main window, while GuildMain and those above it leave it open. New jump types must be
        // numbered with this in mind.
        if (quest.skip < E_JumpType.GuildMain) WndMgr.close(WndGuildMain);
      });
    fill(cell, { task_title: `${quest.questTypeTxt}（${progressText(task)}）` });
    // A claim that fails returns something falsy and skips the request for the guild's info.
    showTask(cell, task, { claim: async () => (await take()) && GuildBase.reqToGetGuildInfo(), go });
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(quest.rewardItem, quest.rewardNum, quest.rewardType), { scale: 0.6 });
  }
}

const countTo = (box: SceneNode, next: (now: number) => number, mode: 1 | 6): void =>
  countToNext(NodeUtils.need(box, 'count_down'), next, (left) => `刷新倒计时: ${TimerUtils.getTimeDesc(left, mode)}`);

/** Stays within the screen. */
function showPreview(preview: SceneNode, x: number, { rewardType, rewardItem, rewardNum }: CDGuildProcessReward): void {
  preview.active = true;
  showRewards(NodeUtils.need(preview, 'reward_list'), rewardsOf(rewardItem, rewardNum, rewardType), { scale: 0.5 });
  // How far the preview would reach past the right edge, with x counted from the middle. With x =
  // 300, a width of 400 and a screen of 900, that is 300 + 200 - 450 = 50, so it moves to 300 - 50
  // - 50 = 200 and ends 50 short of the edge.
  const beyond = x + preview.width / 2 - WndMgr.designWidth / 2;
  preview.x = beyond > 0 ? x - beyond - EDGE : x;
}
