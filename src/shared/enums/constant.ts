// Rows that code names: general constants and pages that explain how to play.

/** Keys of the table of constants. Features read some more rows by their number. */
export enum E_ConstantParam {
  HeroDebrisChange = 102, // pieces for a duplicate hero of grade 5
  HeroDebrisChange2 = 103, // the same for grade 6
  WeaponDebrisChange = 110, // pieces for a duplicate weapon of kind 1
  WeaponDebrisChange2 = 111, // the same for kind 2
  DirectionalEventOdds = 201,
  DirectionalEventAllot = 202,
  InteractionEventOdds = 203,
  InteractionEventMax = 204,
  TrainNeedDeviceProb = 205,
  TrainNeedLevel = 206,
  StreetManagerPushCustomerCount = 221,
  SendCustomerNum = 251, // customers of the first recruitment in the tutorial
  MaxAfkTime = 401, // minutes
  MaxOfflineIncomeTime = 402, // minutes
  MaxTips = 403,
  MinOfflineIncomeTime = 404,
  DefaultWeaponId = 501,
  DefaultDrawCardId = 502,
  DefeatedRewardNum = 602,
  QuickAfkTime = 701,
  BattleSkillMinNum = 801,
  BattleSkillOddsAdd = 802, // over 10000 for each turn beyond the skill's own
  CriticalHitConst = 901, // chance = rating / (rating + this)
  HeartReduceConst = 902, // reduction = rating / (rating + this)
  OperationChangeCoin = 951, // over 10000, of the starting heroes' Manage
  OperationChangeMartial = 952, // the same for books
  OperationChangeEnergy = 953, // the same for batteries
  CultivationResCount = 1001,
  OfflineRewardRatio = 1002,
  AdvertAddOfflineRatio = 1003, // over 10000
  AdvertAddOfflineFixed = 1004,
  FastBattleNeedLevel = 1101,
  FastPickupNeedLevel = 1102,
  ModifyNameDiamond = 1301,
  EventSExpend = 1401,
  MonsterInvadeFreeTicket = 1501,
  GoldClickMinute = 1601, // minutes of income by purchase number
  GoldClickExtra = 1602,
  AdvertisementJobTime = 1801,
  AutoExpendNeed = 1901,
  AutoExpendCd = 1902, // seconds
  BattleSeatNeedLevel = 2001, // player level by seat
  VipAfkTimeLimit = 2101,
  TimeExtremeMax = 2202,
  WelcomeMail = 2301,
  BuyPeople = 2401,
  FriendNum = 2501,
  FriendGiftMan = 2502, // friends whose gifts may be received in a day
  SmallGameRevive = 2601,
  BattleKingMax = 3501,
  MoneyChangeVipPoint = 3701, // VIP points for a unit of money
  MeetingStar = 4001,
}

/** Pages that explain a part of the game. */
export enum E_GamePlayInfo {
  LimitDraw = 1,
  NormalDraw = 2,
  weaponDraw = 3, // rewards of the weapon pool
  Game2048 = 4,
  GameMining = 5,
  GameSheep = 6,
  GameLink = 7,
  Lottery = 8,
  BusinessGoRank = 9,
  ChapterGoRank = 10,
  ProfitGoRank = 11,
  PowerGoRank = 12,
  LimitDrawGoRank = 13,
  NormalDrawGoRank = 14,
  BookGoRank = 15,
  BatteryGoRank = 16,
  FeastHero = 17,
  FeastWeapon = 18,
  TimeExtreme = 19,
  Arena = 20,
  WeaponDraw = 21, // the ranking of weapon draws
  Diamond = 22,
  CustomerFavor = 23,
  HeroStar = 24,
  BattleKing = 25,
  HeroEquipSynthesis = 26,
  HeroEquipStrength = 27,
  TimeTreasure = 28,
  MeetingStar = 29,
  HappyFund = 30,
  GuildRedPacket = 31,
  GuildCooperation = 32,
  GuildTask = 33,
  GuildInfo = 34,
  GmeBingo = 35,
  LuckyWheel = 36,
  PiggyBank = 37,
}
