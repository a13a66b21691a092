// What a training on a device takes and brings.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDCustomer, CDDevice, type CDSpecialTraining, CDTrainLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { DeviceTraining, SpecificTraining } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { CETrainLevel } from '../../shared/excel_extend/device';
import { fill } from '../kit/fill';
import { type Reward, rewardsOf } from '../kit/rewards';
import { GameIconUtils } from '../utils/GameIconUtils';

export const trainingOf = (venue: number): SpecificTraining | null => MyServer.sdPlayer.business.getVenue(venue)?.specificTraining ?? null;
export const recordOf = ({ venueId, id }: CDSpecialTraining): DeviceTraining | null => trainingOf(venueId)?.getDeviceTraining(id) ?? null;
export const levelRow = (exp: number): CDTrainLevel | null => CETrainLevel.getLevel(exp);
export const levelAfter = (row: CDTrainLevel | null): CDTrainLevel | null => CDTrainLevel.getData((row?.level ?? 0) + 1);

/** Trainings last a quarter of an hour, half an hour or an hour. */
const durationIndex = (durationMs: number): 0 | 1 | 2 => {
  const minutes = durationMs / E_Timer.Minute;
  return minutes === 15 ? 0 : minutes === 30 ? 1 : 2;
};

/** The level of the device raises what its trainings give anyway. */
export function trainingRewards(row: CDSpecialTraining, durationMs: number): { rewards: Reward[]; exp: number } {
  const lists = [
    [row.rewardItem2h, row.rewardNum2h],
    [row.rewardItem4h, row.rewardNum4h],
    [row.rewardItem8h, row.rewardNum8h],
  ] as const;
  const index = durationIndex(durationMs);
  const bonus = levelRow(recordOf(row)?.exp ?? 0);
  const more = (id: number): number => bonus?.rewardNum[bonus.rewardItem.indexOf(id)] ?? 0;
  const rewards = rewardsOf(...lists[index]).map(([, id, count]): Reward => [E_RewardType.Res, id, count + more(id)]);
  return { rewards, exp: row.exp[index] ?? 0 };
}

export const endOf = ({ startTime, trainingCustomer }: DeviceTraining): number => startTime + trainingCustomer.trainingDuration;
export const isOver = (training: DeviceTraining): boolean => training.startTime > 0 && ITimer.getServerTime() >= endOf(training);

export const durationText = (durationMs: number): string => {
  const minutes = durationMs / E_Timer.Minute;
  return minutes >= 60 ? `训练${minutes / 60}小时` : `训练${minutes}分钟`;
};

export function deviceIcon({ id, venueId, resName }: CDSpecialTraining, level = 0): string {
  const device = MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id);
  return GameIconUtils.getDeviceIconUrl(venueId, level || device?.showLevel || 1, resName || CDDevice.getData(id)?.name || '');
}

export function showHead(cell: SceneNode, customerId: number): void {
  const star = CDCustomer.getData(customerId)?.starLevel ?? 1;
  fill(cell, { head_bg: GameIconUtils.getCustomerHeadQuality(star), head: GameIconUtils.getCustomerHeadUrl(customerId) });
}
