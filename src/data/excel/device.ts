/** Devices of the halls, their levels, services and trainings. Places are rows and columns of the walk grid. */
import { i32, list, string, table, u8, u16, u32 } from '../table';
import { REWARDS } from './columns';

/** Kinds of devices and how customers use them. */
export class CDDeviceType extends table('DeviceType', {
  id: u32, // E_BIZDeviceType
  name: string,
  imgName: string,
  showType: string, // floor, blanket, wall or wall_sort; others are sorted by depth
  preDevId: u32, // type used right before
  nextDevId: u32, // type used right after
  maxUseNum: u8,
  isVisitor: u8, // customers choose it themselves
  isPrimary: u8, // used first in a hall
  isPay: u8,
  isDu: u8, // wears out
  isConsume: u8,
  useTime: u16, // ms
  waitTime: u16, // ms, 1 for the longest
  queueTime: u16,
  maxQueueNum: u16,
  isNecessary: u8,
  venueId: u8,
  projectRank: u8,
  firstUesTime: list(u16),
}) {}

export class CDDevice extends table('Device', {
  id: u32,
  venueId: u32,
  deviceType: u32,
  name: string,
  resName: string, // its nodes in the picture of the hall
  usePos: list(i32), // a pair for each place
  coinAreaId: u32, // where its takings fall
  isDefaultUnlock: u8, // comes with the hall
  useText1: string,
  useText2: string,
  showSplit: u8, // wear is counted for each place
  rank: u8,
}) {}

/** Where takings lie in a hall. */
export class CDCoinArea extends table('CoinArea', {
  id: u32,
  coinPos: list(i32),
}) {}

/** Levels of the devices. What they give adds up over the levels; the six columns from addVenueCoin to addPop are read by position. */
export class CDDeviceLevel extends table('DeviceLevel', {
  id: u32,
  deviceId: u32,
  level: u8,
  name: string,
  desc: string,
  unlockCoin: u32,
  unlockPop: u32,
  unlock5d: list(u16),
  addVenueCoin: u32,
  addVenueBook: u32,
  addCoinPerMin: u32,
  addBookPerMin: u32,
  addCoinUsed: u32,
  addPop: u32,
  delUseTime: u16, // over 10000
  maxGoodsNum: u32,
  maxDuNum: u32,
  subLevelNum: u8,
  subLevelAddCoin: u32,
  subLevelExpend: u32,
}) {}

/** How many devices a customer uses in a hall. */
export class CDDeviceVisit extends table('DeviceVisit', {
  id: u32,
  customerStar: u8,
  visitNum: u8,
  visitRate: u16, // over 10000
}) {}

/** What a level's bonus is called; {X} stands for the amount. */
export class CDDeviceText extends table('DeviceText', {
  id: u32,
  name: string,
  addVenueCoin: string,
  addVenueBook: string,
  addCoinPerMin: string,
  addBookPerMin: string,
  addCoinUsed: string,
  addPop: string,
  delUseTime: string,
  maxGoodsNum: string,
  maxDuNum: string,
  icon: list(string),
}) {}

/** Trash that blocks part of a hall until it is cleaned. */
export class CDDeviceTrashArea extends table('DeviceTrashArea', {
  id: u16,
  name: string,
  venueId: u16,
  deviceIdArr: list(u32), // devices behind it
  noWalkPos: list(i32), // two corners
  pos: list(i32),
  prefab: string,
  needPop: u16,
  expendCoin: u16,
}) {}

/** What a hall is called once all its devices have a level. */
export class CDDeviceSuit extends table('DeviceSuit', {
  themeId: u16,
  venueId: u8,
  deviceLevel: u8,
  name: string,
}) {}

/** Devices that form a cell of the board. */
export class CDDeviceArea extends table('DeviceArea', {
  id: u16,
  name: string,
  venueId: u16,
  param: list(u32), // devices
  rewardBasic: u16,
}) {}

/** Services that customers ask for. */
export class CDDeviceProject extends table('DeviceProject', {
  projectId: u16,
  name: string,
  deviceType: u16,
  unlockPopNum: u32,
  unlockDeviceId: list(u32),
  unlockDeviceLevel: list(u32), // for each of unlockDeviceId, 1 when missing
  venueId: u16,
  icon: u32,
  text: string,
}) {}

/** Stars of the services: the fee, and what the step to the next star needs. */
export class CDDeviceProjectLevel extends table('DeviceProjectLevel', {
  id: u32,
  projectLevel: u16,
  projectId: u16,
  ...REWARDS,
  venueId: u16,
  expendItem: list(u32),
  expendNum: list(u32),
  needPop: u16,
  needDeviceLevel: u16,
  needPlayerLevel: u16,
}) {}

export class CDLearnProjectText extends table('LearnProjectText', {
  id: u32,
  text: string,
}) {}

export class CDProduceCriteria extends table('ProduceCriteria', {
  id: u8,
  type: u32,
  text: string,
  param: list(u32),
  target: u32,
}) {}

/** Trainings of customers at single devices, for 15, 30 and 60 minutes. */
export class CDSpecialTraining extends table('SpecialTraining', {
  id: u32, // device
  venueId: u8,
  goodsId: u32, // opens the training
  name: string,
  titleDescription: string,
  resName: string,
  deviceType: u16,
  rewardItem2h: list(u32),
  rewardNum2h: list(u32),
  rewardItem4h: list(u32),
  rewardNum4h: list(u32),
  rewardItem8h: list(u32),
  rewardNum8h: list(u32),
  exp: list(u32), // for each duration
  extraExp: u32,
  dayCount: u8, // trainings a day
  text1: list(string), // what a customer asks for
  text2: list(string), // what he says at another device, and at the right one
}) {}

/** Levels of a training device. */
export class CDTrainLevel extends table('TrainLevel', {
  level: u16,
  exp: u16, // from here on
  rewardItem: list(u32), // raised in each training that gives it
  rewardNum: list(u32),
  odds: u16,
  rewardItem2: u32,
  rewardNum2: u32,
}) {}
