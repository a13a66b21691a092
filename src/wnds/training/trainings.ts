// What a training on a device takes and brings.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDCustomer, CDDevice, CDSpecialTraining, CDTrainLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { DeviceTraining, SpecificTraining, TrainingCustomer } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { CETrainLevel } from '../../shared/excel_extend/device';
import { fill } from '../kit/fill';
import { type Reward, type RewardOptions, rewardsOf, showRewards } from '../kit/rewards';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * Null when the player does not have the hall, which the functions below pass on as "no record".
 */
export const trainingOf = (venue: number): SpecificTraining | null => MyServer.sdPlayer.business.getVenue(venue)?.specificTraining ?? null;
export const recordOf = ({ venueId, id }: CDSpecialTraining): DeviceTraining | null => trainingOf(venueId)?.getDeviceTraining(id) ?? null;
export const levelRow = (exp: number): CDTrainLevel | null => CETrainLevel.getLevel(exp);
/**
 * Without a row the level counts as 0, so the result is the row of level 1; a row of level 4 leads
 * to that of level 5. Callers must expect null when there is no further row.
 */
export const levelAfter = (row: CDTrainLevel | null): CDTrainLevel | null => CDTrainLevel.getData((row?.level ?? 0) + 1);

/** Trainings last a quarter of an hour, half an hour or an hour. */
const durationIndex = (durationMs: number): 0 | 1 | 2 => {
  // The comparison is exact, and whatever is neither 15 nor 30 minutes falls to the last place: 20
  // minutes would be treated like an hour.
  const minutes = durationMs / E_Timer.Minute;
  return minutes === 15 ? 0 : minutes === 30 ? 1 : 2;
};

/** The level of the device raises what its trainings give anyway. */
function trainingRewards(row: CDSpecialTraining, durationMs: number): { rewards: Reward[]; exp: number } {
  // The order must match durationIndex, and so must that of row.exp. The fields are chosen by
  // place and not by the hours in their names: the first pair serves the quarter of an hour.
  const lists = [
    [row.rewardItem2h, row.rewardNum2h],
    [row.rewardItem4h, row.rewardNum4h],
    [row.rewardItem8h, row.rewardNum8h],
  ] as const;
  const index = durationIndex(durationMs);
  // A device without a record has 0 experience, and its level is looked up from that.
  const bonus = levelRow(recordOf(row)?.exp ?? 0);
  // The two lists of the level run in parallel. An item that is not among them has index -1, which
  // finds nothing and adds 0.
  const more = (id: number): number => bonus?.rewardNum[bonus.rewardItem.indexOf(id)] ?? 0;
  // If the row gives 10 of an item and the level adds 5, the reward shows 15. An item that stands
  // just in the level's list brings no reward of its own, and the experience is not raised.
  const rewards = rewardsOf(...lists[index]).map(([, id, count]): Reward => [E_RewardType.Res, id, count + more(id)]);
  return { rewards, exp: row.exp[index] ?? 0 };
}

/** The rewards in "reward_list", and behind them the cell with the experience. */
export function showTrainingRewards(root: SceneNode, row: CDSpecialTraining, durationMs: number, options?: RewardOptions): void {
  const { rewards, exp } = trainingRewards(row, durationMs);
  const list = NodeUtils.need(root, 'reward_list');
  showRewards(list, rewards, options);
  // Experience is no Reward, so it is filled into its own cell once the list has been drawn.
  fill(list, { exp_num: exp });
}

/** What stands between two marks is lit. */
export const litText = (text: string): string =>
  `<color=#1f2c3f>${text
    .split('&')
    .map((part, i, parts) => (i % 2 && i < parts.length - 1 ? `<color=#e9653c>${part}</c>` : part))
    .join('')}</color>`;

/** What the customer says about the device that he asks for. */
export function wishText({ textIndex, specificDeviceId }: TrainingCustomer): string {
  // Without a row for the device the text is empty. Otherwise the parts between "&" marks are lit:
  // "a&b&c" lights b, while in "a&b" the mark has no partner, so it vanishes and nothing is lit.
  const wish = CDSpecialTraining.getData(specificDeviceId);
  return wish ? litText(GameDescUtils.getTrainingContentText(textIndex, 1, wish)) : '';
}

/**
 * Never below 0, even if the record counts more trainings than the row now allows. Without a
 * record the full daily count is left.
 */
export const usesLeft = (row: CDSpecialTraining): number => Math.max(row.dayCount - (recordOf(row)?.trainingCount ?? 0), 0);
/** Until the training's reward is taken. After the day's last one its record may stay as it was. */
export function isBusy(row: CDSpecialTraining): boolean {
  // Without a record both times are 0, which counts as not begun and so as free.
  const { startTime = 0, recvTime = 0 } = recordOf(row) ?? {};
  return startTime > 0 && (recvTime <= 0 || usesLeft(row) > 0);
}
export const clock = (ms: number): string => TimerUtils.getTimeDesc(ms, 1);

export const endOf = ({ startTime, trainingCustomer }: DeviceTraining): number => startTime + trainingCustomer.trainingDuration;
/**
 * The check of the start is needed: with a start of 0 the computed end would lie far in the past,
 * and a training not yet begun would count as over.
 */
export const isOver = (training: DeviceTraining): boolean => training.startTime > 0 && ITimer.getServerTime() >= endOf(training);

export const durationText = (durationMs: number): string => {
  // 30 minutes read 训练30分钟 and 60 read 训练1小时. From an hour on the number is divided by 60 and not
  // rounded, so 90 would give 1.5.
  const minutes = durationMs / E_Timer.Minute;
  return minutes >= 60 ? `训练${minutes / 60}小时` : `训练${minutes}分钟`;
};

export function deviceIcon({ id, venueId, resName }: CDSpecialTraining): string {
  // A device that the player does not have, or one whose level is 0, is drawn at level 1. The
  // picture's name comes from the row, or from the device's own name when the row leaves it empty.
  const device = MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id);
  return GameIconUtils.getDeviceIconUrl(venueId, device?.showLevel || 1, resName || CDDevice.getData(id)?.name || '');
}

/** For `ui/training/lit_device`. */
export const litDevice = (row: CDSpecialTraining): Record<string, string> => ({
  hall: GameIconUtils.getVenueSpr(row.venueId, 'stage'),
  device_spr: deviceIcon(row),
});

export function showHead(cell: SceneNode, customerId: number): void {
  // An unknown customer gets the frame for one star.
  const star = CDCustomer.getData(customerId)?.starLevel ?? 1;
  fill(cell, { head_bg: GameIconUtils.getCustomerHeadQuality(star), head: GameIconUtils.getCustomerHeadUrl(customerId) });
}
