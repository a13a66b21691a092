import { stateRecord } from '../StateRecord';
import { Uint32 } from '../stateFields';

/** Advertising skips left to the player. */
export class AdMgr extends stateRecord('AdMgr', { freeAdCount: [0, Uint32] }, 2) {}
export const E_AdMgr = AdMgr.index;
