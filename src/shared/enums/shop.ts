// Shops, goods with a fixed role, ways to pay, and offers.

/** Shops, which are also the pages of the store and of the welfare screen. */
export enum E_ShopId {
  CashShop = 1,
  DiamondShop = 2,
  PassportShop = 3,
  GiftShop = 4,
  GiftLimitShop = 5, // divided by E_ShopSubType
  FightStore = 6,
  ArenaStore = 7,
  PushGoods = 8,
  SpecialStore = 9,
  StoreGift = 99,
  PrivilegeShop = 100,
  StoreLimit = 101,
  StoreDailyDiscount = 201,
  EnumCount = 202,
}

export enum E_ShopType {
  CashShop = 101,
  DiamondShop = 102,
  PassportShop = 103,
  GiftShop = 104,
  BuyLimitShop = 105,
  SpecialShop = 109,
}

/** Sections of the limited gifts. */
export enum E_ShopSubType {
  DailyLimitGift = 101,
  WeeklyLimitGift = 102,
  MonthlyLimitGift = 103,
  PermanentLimitGift = 104,
}

export enum E_SpecialGoodsId {
  ArenaTicket = 2180, // challenge tickets of the five battle modes
  InvasionDefendTicket = 2181,
  DominatorTicket = 2182,
  TimeExtremeTicket = 2183,
  BattleKingTicket = 2184,
  TimeGiftPackageGoodsIdStar = 8001, // first of the time-limited gift packages
  TimeGiftPackageGoodsIdEnd = 8999, // last of them
  AML = 9000, // sold by the NPC of that name
  PassPortNormal = 9002,
  PassPortAdvance = 9003,
  VipWeek = 9004,
  VipMonth = 9005,
  VipLifetime = 9006,
  DoubleVipMonth = 9007, // two month cards in one offer
  BreakStoneFund = 9101,
  BatteryFund = 9102,
  BookFund = 9103,
  ExerciseFund = 9104,
}

export enum E_FreeGoodsId {
  GiftPrivilegeFree = 4010,
  NewHappyFree = 100000,
}

/** The first currency of goods that cost real money; any other value is a resource. */
export enum E_GoodsBuyMethod {
  Cash = 1,
}

export enum E_OrderStatus {
  Unpaid = 1,
  Paid = 2,
  Delivered = 3,
}

/** Actions that are limited by count; each has a row of limits and prices, and a counter of the player. */
export enum E_BuyItemType {
  TemporalReset = 1, // reset of the customer events
  SpecificTrainingRefreshCount = 2,
  SpeedUpAfk = 3, // quick hang-up
  SpeedUpJob = 4, // counted for each street building
  Resurrection = 5,
  ADGetRes = 6, // resources for an ad
  RefreshHeroTask = 7, // counted for each street building
  RefreshPVPOpponent = 8,
  PVPChallenge = 9,
  NpcXLZ = 10, // ad offer of that NPC
  NpcAML = 11, // ad offer of that NPC
  GoldClick = 12, // counted for each income resource
  EnergyChallengeSkillRefresh = 13, // refresh of the skill offer in the dominator mode
  MiniWorldMiniGame = 14,
  MiniWorldMiniGameReborn = 15,
  EnumCount = 16,
}

/** How a limited action or a recovering count is paid. */
export enum E_ResBuyMethod {
  Diamond = 1,
  AD = 2,
  OtherRes = 3, // in the action's own price resource
  Free = 4,
  Share = 5,
}

export enum E_FirstPayGiftBag {
  First = 5001,
  Second = 5002,
  Third = 5003,
  E_EnumCount = 5004,
}

/** Sections of the first-charge offer. */
export enum E_FirstPaySection {
  FirstSection = 1,
  SecondSection = 2,
}

/** Gifts of the first-charge offer: three for each section. */
export enum E_FirstChargeTab {
  SectionOneFirst = 1,
  SectionOneSecond = 2,
  SectionOneThird = 3,
  SectionTwoFirst = 4,
  SectionTwoSecond = 5,
  SectionTwoThird = 6,
}

export enum E_FundType {
  BreakStone = 1,
  PowerRes = 2, // the battery fund
  Book = 3,
  Exercise = 4,
  Diamond = 5,
}

/** What triggers a pushed time-limited gift. */
export enum E_PushGoodsOperateType {
  None = 0,
  ResNotEnough = 101,
  HeroStartUp = 102,
  WeaponStartUp = 103,
  PassChapter = 104,
  PlayerLevelUp = 105,
}
