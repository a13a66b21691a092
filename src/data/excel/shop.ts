/** Everything that is sold: goods, and the offers that pick some of them for a day, a section or a moment. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, RESOURCES } from './columns';

export class CDShopGoods extends table('ShopGoods', {
  id: u32,
  shopId: u16, // E_ShopId, or a shop that a card pool or an activity names
  shopSon: u16, // E_ShopSubType
  rank: u16, // place in the shop; of goods with the same one only one is sold at a time
  name: string,
  nameBackstage: string, // in reports
  itemType: u8, // E_RewardType
  rewardItem: u32,
  rewardNum: u32,
  currencyType: list(u32), // ways to pay: E_GoodsBuyMethod.Cash or a resource
  buyPrice: list(u32), // for each of them, in yuan or in the resource; 0: free
  originalPrice: u32,
  discount: u32, // price for a limited time
  showRebate: u16, // percent of the original price, 0: no tag
  stock: u32, // purchases in a period, 0: unlimited
  updateType: u8, // the period (E_UpdateType), 0: for good
  beforeGoods: u32, // has to be bought first
  hide: u8, // 1: not listed in its shop
  isHot: u8,
}) {}

/** The day's discounted set. */
export class CDEveryDayGoods extends table('EveryDayGoods', {
  id: u32,
  nextId: u32,
  duration: u16, // days
  goodsId: list(u32),
  fastGoodsId: u32, // buys the whole set
  rebate: u32, // over 10000
  fastExtraRewardType: list(u32), // E_RewardType
  fastExtraRewardItem: list(u32),
  fastExtraRewardNum: list(u32),
}) {}

/** Gifts that are offered for a while when something happens. */
export class CDPushGoods extends table('PushGoods', {
  id: u32,
  type: u16, // the player keeps what was pushed by this
  operateType: u16, // E_PushGoodsOperateType
  operateParam: u32, // the resource, hero, weapon, small level or player level
  param: list(u32), // of PassChapter: a small level
  goodsId: list(u32), // one gift at several prices
  showTime: u32, // minutes, as cd
  cd: u32,
  sort: u16,
  text: string,
  typeName: string,
  icon: string,
  picture: string,
  giveUpId: u32, // offered instead once this one has run out
  before: u32, // has to have been pushed before
}) {}

/** Customers who are for sale for a while. */
export class CDShopCustomer extends table('ShopCustomer', {
  id: u32,
  shopId: u32, // the goods
  customer: u16,
}) {}

/** Gifts of the first-charge offer. */
export class CDFistPayActivity extends table('FistPayActivity', {
  id: u16, // E_FirstChargeTab
  section: u8, // E_FirstPaySection
  goodsId: u32,
  giftIdArr: list(u32), // a gift bag for each day
}) {}

export class CDFistPayActivityBase extends table('FistPayActivityBase', {
  section: u8, // E_FirstPaySection
  goodsId: u32, // the cheap pack
  discountDuration: u32, // hours, as duration
  duration: u32,
  needPrice: u32, // yuan paid in all for the special box
  fastGoodsId: u32, // buys all gifts of the section
  rewardType: u32, // what the special box holds (E_RewardType)
  rewardItem: u32,
  rewardNum: u32,
}) {}

/** Tiers of the growth funds, bought one after the other. */
export class CDFundBasic extends table('FundBasic', {
  id: u32,
  type: u8, // E_FundType
  rank: u8, // the tier, from 1 on
  goodsId: u32,
}) {}

/** What a tier pays out as the player advances: something to everybody, more to its buyers. */
export class CDFundReward extends table('FundReward', {
  id: u32,
  fundId: u32, // the tier
  countType: u8, // E_TaskCountType
  ...CONDITION,
  questText: string,
  freeRewardType: list(u32), // E_RewardType
  freeRewardItem: list(u32),
  freeRewardNum: list(u32),
  rewardType: list(u32),
  ...RESOURCES,
}) {}

/** Chests, by the resource that they are. */
export class CDChestBasic extends table('ChestBasic', {
  id: u32,
  chestName: string,
  text: list(string), // lines; "xx" stands for the value
  textValue: list(u32),
  showRedNum: u16, // from this number on players are told
}) {}

/** Rewards for the points of opened chests, one after the other. */
export class CDChestPoint extends table('ChestPoint', {
  id: u32,
  expendPoint: u32,
  reward: u32,
}) {}
