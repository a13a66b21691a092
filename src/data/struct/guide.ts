/** What the server knows of the tutorial. */
import { stateRecord } from '../StateRecord';
import { Bool, Long, map, Uint32 } from '../stateFields';

export class GuideMgr extends stateRecord('GuideMgr', {
  featureUnlockLog: [0, map(Uint32, Long)], // by E_GameFeature
  featureUnlockRewardLog: [1, map(Uint32, Long)],
  isRecvTipsReward: [2, Bool],
}) {}
export const E_GuideMgr = GuideMgr.index;
