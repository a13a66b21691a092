// The training on one device, from its beginning until the player takes what it has brought.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { CDCustomer, type CDSpecialTraining } from '../../data/excel';
import type { DeviceTraining } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { TrainingAnimeShow } from '../business/using_device_effect/TrainingAnimeShow';
import { countDown, stopCountDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { GameDescUtils } from '../utils/GameDescUtils';
import { clock, endOf, isOver, levelAfter, levelRow, litText, recordOf, showTrainingRewards } from './trainings';
import { WndTrainingExpAdd } from './WndTrainingExpAdd';
import { WndTrainingLevelIncrease } from './WndTrainingLevelIncrease';

const DOT_MS = 500;

export class TrainingDoingPage {
  /** `left` comes when the player has asked for the reward, whatever the answer. */
  constructor(
    private readonly root: SceneNode,
    private readonly left: () => unknown,
  ) {}

  /** Null hides the page. */
  show(row: CDSpecialTraining | null): void {
    const { root } = this;
    // A row without a training record hides the page just as null does.
    const training = row && recordOf(row);
    root.active = !!training;
    // Must come before the early return. The dots loop of an earlier showing would otherwise go on
    // writing its tip, on a hidden page or over the text of a finished training.
    ITimer.clearAll(root);
    // The countdown is stopped on its own node, separately from the timers of the root.
    stopCountDown(NodeUtils.need(root, 'progress_text'));
    if (!row || !training) return;
    const isDone = isOver(training);
    this.initTrainingShowBox(row, training, isDone);
    showTrainingRewards(NodeUtils.need(root, 'reward_box'), row, training.trainingCustomer.trainingDuration);
    fill(root, { extra_box: isDone, btn_receive: () => this.receive(row, training) });
    // Grey is just the look. The button still answers a press, and receive then says that the
    // training is not over.
    NodeUtils.need(root, 'btn_receive').gray = !isDone;
    if (isDone) initExtraRewardBox(NodeUtils.need(root, 'extra_box'), row, training);
  }

  private initTrainingShowBox(row: CDSpecialTraining, training: DeviceTraining, isDone: boolean): void {
    const { root } = this;
    const { customerId, trainingDuration } = training.trainingCustomer;
    const name = CDCustomer.getData(customerId)?.name ?? '';
    fill(root, { device_name: row.name, tip: `${name} ${isDone ? '训练完成！' : '训练进行中...'}` });
    TrainingAnimeShow.add(NodeUtils.need(root, 'device_show'), row.venueId, row.id, customerId);
    if (isDone) {
      fill(root, { progress_bar: 1, progress_text: '已完成' });
      return;
    }
    // Besides giving the text, this moves the bar, so the two stay in step. With a duration of
    // 60000 ms and 15000 ms left, the bar stands at 1 - 0.25 = 0.75.
    const text = (ms: number): string => {
      fill(root, { progress_bar: 1 - ms / trainingDuration });
      return clock(ms);
    };
    // At the end the page is drawn again from the same row. isOver then holds, which brings up the
    // extra box and the finished texts.
    countDown(NodeUtils.need(root, 'progress_text'), endOf(training), { text, done: () => this.show(row) });
    // Counts on without end; the remainder by 3 turns it into one, two, three dots and then one
    // again.
    let dots = 0;
    ITimer.loop(DOT_MS, root, () => fill(root, { tip: `${name} 训练进行中${'.'.repeat((dots++ % 3) + 1)}` }));
  }

  private async receive(row: CDSpecialTraining, training: DeviceTraining): Promise<void> {
    // Checked at the press against the clock, not against the isDone of the drawing.
    if (!isOver(training)) {
      SuspendTip.add('训练还未完成');
      return;
    }
    // Read before the request, because the answer may change the record, and the gain could then
    // no longer be told.
    const before = training.exp;
    const reply = await claim('business/venue/training/RecvVenueTrainingReward', { venueId: row.venueId, deviceId: row.id });
    // The page may be gone after this call, so what follows works with the row and the numbers and
    // touches none of its nodes.
    this.left();
    if (!reply) return;
    // If the record is missing afterwards, the old value stands in for the new one, and no window
    // opens.
    tellExperience(row, before, recordOf(row)?.exp ?? before);
    if (SDK_Brisal.inUse) SDK_Brisal.track('Train', { train_device_id: row.id, train_name: row.titleDescription || `专项训练${row.id}` });
  }
}

/** More for a customer who has had the device that he asked for. */
function initExtraRewardBox(
  box: SceneNode,
  row: CDSpecialTraining,
  { trainingCustomer, extraRewardId, extraRewardNum }: DeviceTraining,
): void {
  // The wish decides three things: which text the customer speaks (3 if it was this device, 2 if
  // not), which of the two speech nodes holds it, and whether the extra reward is shown.
  const isWished = trainingCustomer.specificDeviceId === row.id;
  const text = litText(GameDescUtils.getTrainingContentText(trainingCustomer.textIndex, isWished ? 3 : 2, row));
  fill(box, { extra_reward: isWished, exp_num: row.extraExp, talk: [isWished, text], other_talk: [!isWished, text] });
  if (isWished) showRewards(NodeUtils.need(box, 'extra_reward'), rewardsOf([extraRewardId], [extraRewardNum]));
}

/** At the top level no bar has anything to measure. */
function tellExperience(row: CDSpecialTraining, before: number, after: number): void {
  // A gain with a higher level still ahead opens the bar, and that window tells of a new level
  // itself. Reaching the top level opens the level window directly. A gain made when already at
  // the top opens nothing, since the level row is the same before and after.
  const level = levelRow(after);
  if (after > before && levelAfter(level)) WndTrainingExpAdd.open(row, before, after);
  else if (level && level !== levelRow(before)) WndTrainingLevelIncrease.open(row, level);
}
