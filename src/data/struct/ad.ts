import { stateRecord } from '../StateRecord';
import { Uint32 } from '../stateFields';

/** Rewards without their videos. Only developers grant any, and nobody asks for them. */
export class AdMgr extends stateRecord('AdMgr', { freeAdCount: [0, Uint32] }, 2) {}
export const E_AdMgr = AdMgr.index;
