import { MyServer } from '../../../data/MyServer';
import { E_ServerActivityType } from '../../../shared/enums';

/** Tells one draw from the next. */
export const lotterySeq = (): number => MyServer.sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.LuckyFish)?.seq ?? 0;
