/** Activities. The server's own run in seasons (`Activity`); `ActivityInfo` and the others hold what the player did in one. */
import { stateRecord } from '../StateRecord';
import { Bool, Long, map, record, records, Uint32 } from '../stateFields';
import { Reward } from './reward';
import { TaskInfo, TaskMap } from './task';

/**
 * Each nested type is passed as an arrow function because the table is evaluated while this class
 * is being defined, when the classes further down don't exist yet. Naming `Activity` directly
 * would throw a ReferenceError as the module loads.
 */
export class ActivityMgr extends stateRecord('ActivityMgr', {
  activityInfo: [0, records(Uint32, () => Activity)], // by E_ServerActivityType
  activity: [1, records(Uint32, () => ActivityInfo)], // by E_ActivityId
  loginActivity: [2, records(Uint32, () => LoginActivity)], // by E_LoginActivityType
  limitRankActivity: [3, records(Uint32, () => LimitRankActivity)], // by the ranking's type
  piggyBank: [4, record(() => PiggyBank)],
  limitTimeTaskActivity: [5, record(() => LimitTimeTaskActivity)],
  bingoActivity: [6, record(() => BingoActivity)],
  luckyFishActivity: [7, record(() => LuckyFishActivity)],
  signActivity: [8, record(() => SignActivity)],
  firstPayActivity: [9, record(() => FirstPayActivity)],
  payAmountActivity: [10, record(() => PayAmountActivity)],
  payDayActivity: [11, record(() => PayDayActivity)],
  dailyPayAmountActivity: [12, record(() => DailyPayAmountActivity)],
  relicActivity: [13, record(() => RelicActivity)],
  recvOnlineRewardLog: [14, map(Uint32, Long)],
  recvOnlineRewardExtraLog: [15, map(Uint32, Long)],
  newHappyRewardLog: [16, map(Uint32, Long)],
}) {}
/**
 * Read at module load, so it has to stay below the class.
 */
export const E_ActivityMgr = ActivityMgr.index;

/**
 * Stored under `activityInfo`, while `ActivityInfo` records are stored under `activity`: the two
 * field names run opposite to the class names. What `value1` means depends on `type`, so check the
 * type before reading it.
 */
export class Activity extends stateRecord('Activity', {
  type: [0, Uint32],
  id: [1, Uint32], // row of the present season
  seq: [2, Uint32],
  startTime: [3, Long],
  endTime: [4, Long],
  showTime: [5, Long],
  settlementTime: [6, Long],
  isSettlement: [7, Bool],
  value1: [8, Long], // lucky wheel: yuan towards the next turn; power sprint: the power at its start
}) {}

/**
 * Tasks can sit in two places, directly in `task` or grouped by day in `taskMap`. `recvReward` is
 * a single value, whereas `taskExpRewardLog` has an entry per key.
 */
export class ActivityInfo extends stateRecord('ActivityInfo', {
  id: [0, Uint32],
  recvReward: [1, Long],
  task: [2, records(Uint32, () => TaskInfo)],
  taskExp: [3, Uint32],
  taskExpRewardLog: [4, map(Uint32, Long)],
  taskMap: [5, records(Uint32, () => TaskMap)], // by day
}) {}
export const E_ActivityInfo = ActivityInfo.index;

export class LoginActivity extends stateRecord('LoginActivity', {
  type: [0, Uint32],
  loginDays: [1, Uint32],
  recvRewardLog: [2, map(Uint32, Long)],
}) {}

/**
 * Has no field for the ranking's type, which is known just from the key in `limitRankActivity`.
 */
export class LimitRankActivity extends stateRecord('LimitRankActivity', {
  id: [0, Uint32],
  startTime: [1, Long],
  endTime: [2, Long],
  showTime: [3, Long],
  task: [4, records(Uint32, () => TaskInfo)],
}) {}

/**
 * One flag covers the whole of `resMap`, so a single resource can't be marked as received on its
 * own.
 */
export class PiggyBank extends stateRecord('PiggyBank', { finishTime: [0, Long], isRecv: [1, Bool], resMap: [2, map(Uint32, Long)] }) {}

export class LimitTimeTaskActivity extends stateRecord('LimitTimeTaskActivity', {
  id: [0, Uint32],
  task: [1, records(Uint32, () => TaskInfo)],
}) {}

/**
 * Holds one `roundIndex` with one set of cells and logs, so there is no room for the state of
 * several rounds side by side.
 */
export class BingoActivity extends stateRecord('BingoActivity', {
  roundIndex: [0, Uint32],
  cell: [1, records(Uint32, () => Reward)],
  lineRewardLog: [2, map(Uint32, Long)],
  progressRewardLog: [3, map(Uint32, Long)],
  task: [4, records(Uint32, () => TaskInfo)],
}) {}

/**
 * `showTime` has number 4 here but 3 in `LimitRankActivity`; field numbers belong to their own
 * record and can't be carried over.
 */
export class LuckyFishActivity extends stateRecord('LuckyFishActivity', {
  id: [0, Uint32],
  startTime: [1, Long],
  endTime: [2, Long],
  luckyNum: [3, map(Uint32, Uint32)],
  showTime: [4, Long],
}) {}

/**
 * Key 0 in `processRewardLog` is a real entry, so a truthiness test on the key would lose the
 * grand reward.
 */
export class SignActivity extends stateRecord('SignActivity', {
  period: [0, Uint32],
  day: [1, Uint32],
  signLog: [2, map(Uint32, Long)],
  processRewardLog: [3, map(Uint32, Long)], // by days signed; 0 is the grand reward
  supplementSign: [4, Uint32], // days made up for
}) {}

export class FirstPayActivity extends stateRecord('FirstPayActivity', {
  recvLog: [0, map(Uint32, Long)],
  payTotalRewardRecvLog: [1, map(Uint32, Long)],
}) {}
export const E_FirstPayActivity = FirstPayActivity.index;

/** Amounts paid are in yuan. */
export class PayAmountActivity extends stateRecord('PayAmountActivity', {
  id: [0, Uint32],
  payAmount: [1, Uint32],
  endTime: [2, Long],
  rewardLog: [3, map(Uint32, Long)],
}) {}

/**
 * `payDay` counts days, not yuan: three payments on one day add 1.
 */
export class PayDayActivity extends stateRecord('PayDayActivity', {
  id: [0, Uint32],
  payDay: [1, Uint32], // days with a payment
  endTime: [2, Long],
  rewardLog: [3, map(Uint32, Long)],
}) {}

export class DailyPayAmountActivity extends stateRecord('DailyPayAmountActivity', {
  id: [0, Uint32],
  payAmount: [1, Uint32],
  endTime: [2, Long],
  rewardLog: [3, map(Uint32, Long)],
}) {}

/**
 * The free and advance passport rewards have separate logs, so the same key can stand in both.
 */
export class RelicActivity extends stateRecord('RelicActivity', {
  id: [0, Uint32],
  taskRewardRecvLog: [1, map(Uint32, Long)],
  taskChapterRewardRecvLog: [2, map(Uint32, Long)],
  passportFreeRewardLog: [3, map(Uint32, Long)],
  passportAdvanceRewardLog: [4, map(Uint32, Long)],
  isRecvPassportFinalReward: [5, Bool],
}) {}
export const E_RelicActivity = RelicActivity.index;
