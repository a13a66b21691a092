// Quests: what they count, where they belong and how their progress is counted.

/** Conditions of quests. A new one takes the next free number of its group. */
export enum E_TaskType {
  // Campaign
  AfkRewardCount = 1,
  FastAutoBattle = 2,
  PassAutoLevel = 3,
  PassBossLevel = 4,
  RecvPassBossReward = 5,
  OnBattleTeamHeroCount = 6,

  // Battle modes
  PVPCount = 51,
  PVPWinCount = 52,
  ChallengeLevelCount = 53,
  MonsterInvadeCount = 54,
  EnergyChallengeCount = 55,
  ChickenGameCount = 56,
  TimeSpaceRelicsCount = 57,
  BattleKingGameCount = 58,

  // Heroes
  HeroLevelCountByHeroCount = 101,
  HeroStar = 102,
  HeroStarLevelUpCount = 103,
  HeroLevelUpCount = 104,
  HeroMaxLevel = 105,
  HeroLevel = 106,
  StartTeamHeroCount = 107,
  HeroEquipLevelCount = 108,
  HeroEquipSynthesisQualityCount = 109,
  HeroEquipQuenchQualityCount = 110,
  HeroEquipRecastQualityCount = 111,
  RecruitHeroCount = 112,
  HeroWorkLevel = 113,
  HeroWorkLevelUpCount = 114,
  HeroChat = 115,
  PowerGained = 116, // since the power sprint began

  // Player and weapons
  AllDimension = 151,
  Dimension = 152,
  TypeXDimension = 153,
  EquipmentWeapon = 154,
  TalentLevelUpCount = 155,
  TalentSkillCount = 156,
  WeaponEvolveCount = 157,
  WeaponEvolveLevel = 158,
  WeaponForgingCount = 159,
  WeaponLevel = 160,
  WeaponMaxLevel = 161,
  UnlockWeapon = 162,

  // Draws
  DrawCardCount = 201,
  TenDrawCardCount = 202,
  DrawWeapon = 203,
  DrawWeaponByTen = 204,

  // Customers
  AnyCustomerFavorAdd = 251,
  AnyCustomerFavorLevel = 252,
  CustomerFavorLevel = 253,
  CustomerLevelUpCount = 254,
  SendCustomerGiftCount = 255,
  UnlockCustomer = 256,
  RecruitCustomer = 257,
  ClickRecruitCustomer = 258,
  RecruitVisitor = 259,
  RecruitSpecialCustomer = 260,
  FindSpecialCustomer = 261,
  CustomerChat = 262,
  ServiceXCustomerCount = 263,
  DealEventTotalCount = 264,

  // Halls
  UnlockDevice = 301,
  UnlockDeviceProject = 302,
  DeviceProjectLevel = 303,
  ScheduleTraining = 304,
  AbilityGetResCount = 305, // resources gained in the ability chamber
  UnlockVenue = 306,
  ExpendBuilding = 307,
  ManagePrivilege = 308,
  VenueAccredit = 309,
  VenueAccreditHero = 310,
  PhotoDevice = 311,
  BusinessLevel = 312,
  BusinessBookTask = 313,

  // Small games of the halls: a closed range, nothing else may stand in it
  Venue5GameCount = 351, // the therapy room
  Venue4GameCount = 352, // the bathroom
  Venue3GameCount = 353, // the ability chamber
  Venue2GameCount = 354, // the gravity chamber
  VenueGameLevelCount = 355,
  VenueGameLevel = 356,

  // Street
  BuildingAccredit = 401,
  BuildingLevel = 402,
  BuildingTotalLevel = 403,
  BuildingWork = 404,
  RecvBuildingAccreditIncome = 405,
  StreetStrategy = 406,
  UnlockBuilding = 407,

  // Board
  MWDeviceAreaStart = 451,
  MWUnLuckBoard = 452,
  UnLuckDeviceArea = 453,
  MWDice = 454,
  MWDiceCount = 455,
  MWGetRes = 456,
  MWGoToCell = 457,
  MWPassCell = 458,
  MWSameDiceCount = 459,

  // Messages, friends and possessions
  RecvCustomerMsgReward = 501,
  RecvHeroMsgReward = 502,
  RecvMsgRewardCount = 503,
  FriendGiftVitality = 504,
  FriendInvite = 505,
  GetResCount = 506,
  UseResCount = 507,
  Property = 508,

  // Activity of the player
  OnlineTime = 551,
  AdCount = 552,
  ShareCount = 553,
  AllDailyTask = 554, // all other daily quests
  RecvDayTaskReward = 555,
  RecvSevenTaskReward = 556, // also done once the carnival has ended
  PlotTask = 557, // runs a story plot
}

export enum E_TaskCategory {
  Daily = 1,
  Achievement = 2,
  Main = 3,
  Passport = 4,
  SevenDay = 5,
  Weapon = 6,
  BusinessBook = 7,
  HeroTask = 8,
  FunTask = 9,
  AvatarUnlock = 10,
  PlotTask = 11,
  TimeGiftPackageTask = 12,
  PreDaily = 13,
  MiniWorldDailyTask = 14,
  DrawActiveTask = 15,
  DrawActivityTask = 16,
  LimitRankTask = 17,
  Relic = 18,
  Guild = 19,
  LimitTimeTask = 20,
}

export enum E_TaskCountType {
  History = 1, // from the player's statistics over all time
  Open = 2, // from the moment at which the quest opened
}
