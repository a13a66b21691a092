/** Card pools: draws made, and what they earned beside the cards. */
import { stateRecord } from '../StateRecord';
import { Long, map, records, Uint32 } from '../stateFields';
import { TaskInfo } from './task';

export class LuckDrawMgr extends stateRecord('LuckDrawMgr', {
  luckDrawInfo: [0, records(Uint32, () => LuckDrawInfo)], // by E_CardPoolType; open pools only
  heroDrawIntegral: [1, Uint32],
  chestIntegral: [2, Uint32],
  usedChestIntegral: [3, Uint32],
}) {}
export const E_LuckDrawMgr = LuckDrawMgr.index;

export class LuckDrawInfo extends stateRecord('LuckDrawInfo', {
  cardPoolType: [0, Uint32],
  cardPoolId: [1, Uint32],
  drawCardCount: [2, Uint32], // towards the next sure card
  bigDrawCardCount: [3, Uint32], // towards the next sure card of the best kind
  freeDrawCount: [4, Uint32],
  totalDrawCount: [5, Uint32],
  startTime: [6, Long],
  endTime: [7, Long],
  serverAchievementRewardLog: [8, map(Uint32, Long)],
  task: [9, records(Uint32, () => TaskInfo)],
}) {}
export const E_LuckDrawInfo = LuckDrawInfo.index;
