/** Items, what is bought and how often, gifts and weighted rewards. */
import { i32, list, string, table, u8, u16, u32 } from '../table';

/** Everything that players own by number: resources (`E_ResId`), pieces and other items. */
export class CDItemType extends table('ItemType', {
  id: u32,
  type: u8, // E_ItemType, 0 for a plain item
  sonType: u8, // E_ResSubType
  quality: u8,
  name: string,
  text: string,
  param: list(u32), // by type: [resource, minutes of income], favour, weight groups or kinds of the choices
  param2: list(u32), // ids of the choices of a SelectGiftPackage
  param3: list(u32), // their counts
  isAutoUse: u8, // 1: rewards show what the item turns into
  canUse: u8, // 1: can be used from the backpack
  backpackLabel: u8, // E_BackPackLabel, 0: not in the backpack
  getWay: list(u16), // rows of CDGetWay
  lackMsg: string, // empty: the name and "不足"; "-1": nothing is said
  giftSort: u16, // order of resources in lists of rewards
  needStatistics: u8,
}) {}

/** Actions that are limited by count (`E_BuyItemType`). */
export class CDExpendNum extends table('ExpendNum', {
  id: u32,
  buyMax: u16, // 0: unlimited
  adMax: u16,
  resId: u32,
  resNum: list(u32), // price by purchase; the last one holds on
  freeMax: u16,
  shareMax: u16,
  resetTime: list(u8),
  desc: string,
}) {}

/** Counts that recover (energy, dice, steps of the small games), by resource. */
export class CDGeneralCount extends table('GeneralCount', {
  id: u32,
  maxLimit: u16, // recovers up to here
  recover: u16, // seconds for a point, 0: does not recover
  advertisingRecover: u16, // points that one purchase gives, here and below
  diamondRecover: u16,
  shareRecover: u16,
  adBuyLimit: u16,
  diamondBuyLimit: u16,
  shareBuyLimit: u16,
  diamondNum: list(u32),
}) {}

/** Ways to obtain an item (`E_GetWayType`). */
export class CDGetWay extends table('GetWay', {
  id: u16,
  text: string,
  skipWindow: u16, // E_JumpType
  skipParam: list(u16),
  icon: string,
  param: list(u32), // offered only to who owns one of these resources; empty: to all
  isActive: u8,
  wayEnum: u8, // E_ChannelType
  unlockId: u16,
}) {}

/** Fixed bundles of rewards; an entry may be another bundle. */
export class CDGiftBag extends table('GiftBag', {
  id: u32,
  giftQuality: u16,
  giftName: string,
  itemType: list(u32), // E_RewardType
  rewardItem: list(u32),
  rewardNum: list(u32),
}) {}

/** Gift packages with fixed contents and one choice. */
export class CDFreeSelect extends table('FreeSelect', {
  id: u16,
  giftQuality: u16,
  giftName: string,
  itemType: list(u32), // E_RewardType, as selectType
  rewardItem: list(u32),
  rewardNum: list(u32),
  selectType: list(u32),
  selectItem: list(u32),
  selectNum: list(u32),
}) {}

/** Entries of the groups that rewards are drawn from. */
export class CDRewardWeightGroup extends table('RewardWeightGroup', {
  id: u32,
  gropId: u32,
  rewardType: u8,
  item: i32,
  num: u32,
  weight: u32, // 0: never drawn
  star: u16,
}) {}

/** Shop offers for a resource that runs short. */
export class CDResourceNotEnough extends table('ResourceNotEnough', {
  id: u16,
  resId: u32,
  goodsId: u32,
  sort: u8, // place among the offers of that resource
  icon: string,
}) {}
