// VIP cards and the privileges of cards, VIP levels and manager levels.

export enum E_VipType {
  WeekVip = 101,
  MonthVip = 201,
  LifetimeVip = 301,
  FreeVip = 401, // gained by sharing
}

/** Granted by a valid card or by the VIP level. */
export enum E_VipPrivilegeType {
  JustGetRes = 1, // the first two grant resources and are not listed as privileges
  DailyGetRes = 2,
  SkipAd = 3,
  OfflineIncome = 4,
  AFKIncome = 5,
  EventCountLimit = 6,
  EventFastComplete = 7,
  FastAFKCountLimit = 8,
  FastPassMiniBoos = 9,
  HeroTaskCountLimit = 10,
  UnlockCustomer = 11,
  FreeFastAFKCount = 12,
  SkipAdCount = 13,
  BattleSpeedUp = 14,
  GoldClickIncomeAdd = 15,
  AutoConsumeVitality = 16,
  GoldClickCount = 17,
  AdResurrectionCount = 18,
  OneClickPickup = 19,
  OneClickRepair = 20,
  SkipTimeSpaceRelics = 21,
  HeroAutoReleaseSkill = 22,
  ExchangeHeroDrawReward = 23,
  PlayerAttrAdd = 24,
  AllHeroAttrAdd = 25,
  GameStart = 26,
  BattleAutoForward = 27,
  AutoRecruitCustomer = 28,
}

/** Privileges whose levels the player raises in the business overview. */
export enum E_PrivilegeType {
  Promotion = 101, // the mansion's promotion level
  TipLimit = 201,
  OfflineEarningsDurationLimit = 301, // minutes added to the longest offline income
  AFKBattleTimeDurationLimit = 401, // minutes added to the longest idle battle
}

/** Battle conveniences that ask for a privilege. */
export enum E_VipUnlockFeature {
  OneClickForward = 1,
  BattleSpeedUp = 2,
  ChapterAutoForward = 3,
}

export enum E_PassportType {
  Free = 1,
  Normal = 2,
  Advance = 3,
}
