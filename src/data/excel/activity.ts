/** Activities: the carnival of a new server, sign-ins, rewards for payments, timed tasks, and what the platform rewards. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, RESOURCES, REWARDS } from './columns';

/** Tasks of the weapon activity. */
export class CDWeaponTask extends table('WeaponTask', {
  id: u32,
  questText: string,
  countType: u8, // E_TaskCountType
  ...CONDITION,
  ...RESOURCES,
  skip: u16, // E_JumpType
}) {}

/** Tasks of the seven-day carnival, by day. */
export class CDSevenDayQuest extends table('SevenDayQuest', {
  id: u32,
  activityId: u16, // E_ActivityId
  day: u8,
  countType: u8, // E_TaskCountType
  ...CONDITION,
  questText: string,
  rewardExp: u16, // score of the carnival
  ...RESOURCES,
  skip: u16, // E_JumpType
}) {}

/** Boxes for the score of the carnival. */
export class CDSevenDayReward extends table('SevenDayReward', {
  id: u32,
  activityId: u16,
  level: u8,
  needExp: u32, // total score
  itemType: list(u32), // E_RewardType
  ...RESOURCES,
}) {}

/** The store of the carnival: goods in groups, of which one after the other is sold. */
export class CDNewHappyMall extends table('NewHappyMall', {
  id: u32,
  group: u8,
  goodsId: u32,
}) {}

/** Rewards for the points that purchases in this store bring. */
export class CDNewHappyReward extends table('NewHappyReward', {
  id: u32,
  needItem: u32,
  needNum: u32,
  ...REWARDS,
}) {}

/** Rewards for the days of logging in. */
export class CDLoginActivityReward extends table('LoginActivityReward', {
  id: u32,
  type: u8, // E_LoginActivityType
  day: u8,
  ...REWARDS,
}) {}

/** Periods of the daily sign-in, with the grand reward for a full one. */
export class CDSignBase extends table('SignBase', {
  period: u16,
  ...REWARDS,
}) {}

export class CDSignReward extends table('SignReward', {
  id: u32,
  periods: u16,
  signDay: u8,
  rewardType: u32, // E_RewardType
  rewardItem: u32,
  rewardNum: u32,
  remedyExpend: u32, // diamonds for signing a missed day
}) {}

/** Boxes for the number of signed days. */
export class CDSignProccessReward extends table('SignProccessReward', {
  id: u32,
  num: u16, // period
  days: u8,
  addReward: list(u32),
  addRewardNum: list(u32),
}) {}

/** Rewards for the money paid during an activity. */
export class CDPayAmountActivityReward extends table('PayAmountActivityReward', {
  id: u32,
  activityId: u16,
  payNum: u32, // yuan
  ...REWARDS,
}) {}

/** Rewards for the days with a payment. */
export class CDPayDayActivityReward extends table('PayDayActivityReward', {
  id: u32,
  activityId: u16,
  payNum: u32, // days
  ...REWARDS,
}) {}

/** Rewards for the money paid on a day. */
export class CDDayAmountActivityReward extends table('DayAmountActivityReward', {
  id: u32,
  day: u16,
  payNum: u32, // yuan
  ...REWARDS,
}) {}

/** Tasks of the limited-time sets. */
export class CDLimitTimeActQuest extends table('LimitTimeActQuest', {
  questId: u32,
  cycle: u16, // the set
  catalogue: u8, // the tab
  countType: u8, // E_TaskCountType
  ...CONDITION,
  ...REWARDS,
  questTitle: string,
  questTxt: string,
  labelText: string,
  skip: u16, // E_JumpType
  windowParam: u32,
}) {}

/** Stars who can be met for a while and reward those who cheer. */
export class CDMeetingStar extends table('MeetingStar', {
  id: u32,
  starId: u32, // hero
  ...REWARDS,
  advertisingRevenue: u32, // what an advertisement adds
  durationTime: u32, // minutes that a meeting lasts
  playerNum: u16, // most players
  handleTime: u32, // minutes from joining to the reward
}) {}

/** Rewards for what players do on the platform. */
export class CDWechatActionReward extends table('WechatActionReward', {
  id: u32, // E_RecvWechatActionRewardType
  params: list(u32), // of GameZoneFirstJoin: the likes needed
  ...REWARDS,
}) {}

/** Daily tasks in the platform's game circle. */
export class CDWechatGameCircleTask extends table('WechatGameCircleTask', {
  id: u32,
  action: u8, // what is counted, 4 to 9
  params: list(u32), // how often
  ...RESOURCES,
}) {}

/** Rewards for signing in there. */
export class CDWechatGameSign extends table('WechatGameSign', {
  id: u32,
  signNum: u16, // days
  ...RESOURCES,
}) {}
