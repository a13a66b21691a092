/** Passes and funds: a level that is reached has a reward for everybody, and one for those who have bought the pass. */
import type { CDFundReward, CDMiniWorldLimitAct, CDPermitLevel } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_PassportType } from '../enums';
import { CEPermitLevel } from '../excel_extend/pass';
import { SDActivity } from './SDActivity';
import { SDMiniWorld } from './SDMiniWorld';
import { SDTask } from './SDTask';

/** What of a level can be taken now. */
export interface Due {
  readonly isReached: boolean;
  readonly free: boolean;
  /**
   * Stays false until the pass is bought; from then on the levels reached earlier are due as well.
   */
  readonly paid: boolean;
}

/**
 * A log may be a number or a flag: `Number` turns true into 1, so whatever is above 0 counts as
 * taken, while 0 and false leave the reward due.
 */
const due = (isReached: boolean, isBought: boolean, freeTaken: number | boolean, paidTaken: number | boolean): Due => ({
  isReached,
  free: isReached && Number(freeTaken) <= 0,
  paid: isReached && isBought && Number(paidTaken) <= 0,
});

export const isAnyDue = ({ free, paid }: Due): boolean => free || paid;

export function dueOfFund(player: Player, { id, fundId, target }: CDFundReward): Due {
  const { taskMgr } = player;
  const isReached = SDTask.getFundTaskProcess(player, id) >= target;
  return due(isReached, SDActivity.isActiveOfFund(player, fundId), taskMgr.getFreeFundTaskRewardLog(id), taskMgr.getFundTaskRewardLog(id));
}

export function dueOfSeasonPass({ passportMgr: pass }: Player, { id, level }: CDPermitLevel): Due {
  // The experience decides the level; where it yields no row the level is 0, and rows from level 1
  // up are not reached.
  const isReached = level <= (CEPermitLevel.getConfig(pass.id, pass.exp)?.level ?? 0);
  return due(isReached, pass.type !== E_PassportType.Free, pass.getRecvFreeRewardLog(id), pass.getRecvPayRewardLog(id));
}

export function dueOfBoardPass(player: Player, { id, cycle, point }: CDMiniWorldLimitAct): Due {
  const { limitActivity: pass } = player.miniWorldMgr;
  // Points count only for rows of the cycle the player's pass is on: with 120 points a row asking
  // for 100 is reached, but not one of another cycle.
  const isReached = cycle === pass.activityId && pass.activityIntegral >= point;
  return due(isReached, SDMiniWorld.isActivityPassport(player), pass.getPassportFreeRewardLog(id), pass.getPassportAdvanceRewardLog(id));
}
