/** What customers bring up: cases for the heroes, bubbles to tap, and wishes. Times are in ms. */
import { list, string, table, u8, u16, u32 } from '../table';
import { RESOURCES } from './columns';

/** Cases for the heroes of the event house; the rewards follow the result. */
export class CDEventBase extends table('EventBase', {
  id: u32,
  eventName: string,
  grade: u8, // E_BIZEventGrade
  eventType: u8, // E_BIZEventType
  needLabel: u16,
  exclusiveHero: u32,
  relationCustomer: list(u32),
  triggerPlace: u8,
  eventText1: string,
  rewardC: list(u32),
  numC: list(u32),
  rewardB: list(u32),
  numB: list(u32),
  rewardA: list(u32),
  numA: list(u32),
  rewardS: list(u32),
  numS: list(u32),
}) {}

export class CDEventGrade extends table('EventGrade', {
  id: u16,
  grade: u16,
  satisficingNum: u16,
  rewardSpyExp: u16,
  duration: u32, // after which nobody can take it on any more
  disposeTime: u32, // that heroes need for it
  weight: u32,
}) {}

export class CDEventHouseLevel extends table('EventHouseLevel', {
  id: u16,
  eventHouseLevel: u16,
  eventHouseExp: u32, // of this level alone
  expertEventOddsup: u16, // over 10000, for orange and red cases
  expertEventNeednum: u8, // cases after which an orange one is sure
  eventLimit: u16,
  eventTimeReduce: u32, // off every case's disposeTime
  freeResetNum: u32,
  needCustomer: u16, // customers that bring a new case
  needItem: list(u32),
  needNum: list(u32),
  grade: string,
}) {}

/** Bubbles over customers' heads. */
export class CDInteractEvent extends table('InteractEvent', {
  id: u8,
  enumId: u16, // 1 after recruiting, 2 before leaving, 3xx in a hall, 4xx at a shop, 5xxx at a device type
  maxTime: u16, // seconds
  rewardExp: list(u8),
  iconId: u32,
  text1: string,
  venue: u8,
}) {}

/** Wishes; & … & stands for their target. */
export class CDNeedEvent extends table('NeedEvent', {
  id: u16,
  eventType: u8, // E_BIZNeedEventType
  needVenueId: u8, // hall, for a street wish the shop that the text names
  needDeviceId: u16, // device type, for a street wish the shop
  needDeviceLv: u8,
  text: string,
  satisfyTxt: string,
  dissatisfyTxt: string,
  rewardExp: list(u16),
  rewardItem: list(u16),
  rewardItemNum: list(u16),
}) {}

export class CDNeedEventBasic extends table('NeedEventBasic', {
  id: u8,
  eventExplain: string,
  odds: u32,
  maxPerple: u16,
  screenMax: u8,
  levelNow: u16,
  rewardCustomerExp: list(u32),
  ...RESOURCES,
}) {}
