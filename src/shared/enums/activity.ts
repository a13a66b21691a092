// Activities and rankings of the server, and the time base of opening rules.

/** Keys of the player's activity information, and the kinds that a ranking is asked for. */
export enum E_ServerActivityType {
  Challenge = 1, // the tower
  PVP = 2, // the arena
  PVPChicken = 3, // the online royale
  BattleKing = 4,
  MiniWorldMiniGame = 5, // the happy fund of the board
  FeastHeroCardPool = 6,
  FeastWeaponCardPool = 7,
  HeroEquipDraw = 8, // the time treasure
  LuckyWheel = 9,
  LuckyFish = 10, // the lottery
  Bingo = 11,
  Relic = 12,
  EveryDayGoods = 13,
  PayAmount = 14,
  MansionSkin = 15,
  PlayerSkin = 16,
  LimitTimeTask = 20,
  LimitAddPopularity = 31, // limited-time rankings up to LimitHeroStart
  LimitChapter = 32,
  LimitAddCoinEarnSpeed = 33,
  LimitAddPower = 34,
  LimitDrawCouponSenior = 35,
  LimitDrawCoupon = 36,
  LimitBattleBook = 37,
  LimitBattery = 38,
  LimitDrawWeapon = 39,
  LimitDiamond = 40,
  LimitCustomerFavor = 41,
  LimitHeroStart = 42,
  MaxPower = 101, // rankings without gaps up to Prosperous: screens count through them
  TotalPower = 102,
  CoinEarnSpeed = 103,
  BookEarnSpeed = 104,
  BatteryEarnSpeed = 105,
  Chapter = 106,
  Popularity = 107,
  Prosperous = 108,
}

/** Tabs of the limited-time rankings. */
export enum E_LimitRankType {
  None = 0,
  Power = 1,
  Draw = 2,
  Book = 3,
  Battery = 4,
  Manager = 5,
  Chapter = 6,
  IncomePerMinute = 7,
  StarUp = 8,
  NormalDraw = 9,
  WeaponDraw = 10,
  Diamond = 11,
  CustomerFavor = 12,
  HeroStar = 13,
  EnumCount = 14,
}

export enum E_ActivityId {
  Weapon_HJQB = 101, // the weapon activity
  SevenDay_NZ = 201, // the seven-day carnival
}

export enum E_ActivityType {
  Weapon = 1,
  SevenDay = 2,
}

export enum E_ActivityStatus {
  InValid = 0,
  Ongoing = 1,
  NoBegin = 2,
  Expired = 3,
}

export enum E_LoginActivityType {
  SevenDay = 1, // the daily sign-in
}

/** What the first of the three numbers of an opening rule counts from. */
export enum E_OpenTimeType {
  ServerOpenTime = 1,
  PlayerCreateTime = 2,
}
