// Features that open during play, and what opens them.

/** Keys of the feature table. A new feature takes the next free number of its group. */
export enum E_GameFeature {
  // Entry buttons of the mansion and of its groups
  BackPack = 1,
  ChallengeTop = 2,
  Friend = 3,
  FunctionPreview = 4,
  Guild = 5,
  Mail = 6,
  OnlineRewards = 7,
  Passport = 8,
  PiggyBank = 9,
  Rank = 10,
  Sign = 11,
  Sms = 12,
  Shop = 13,
  Recruitment = 14,
  RecruitmentWeapon = 15,
  Hero = 16,
  Player = 17,
  CustomerCollection = 18,
  SevenDaysLogin = 19,
  InviteFriend = 20,
  GameStrategy = 21,
  WeChatCollect = 22,
  WeChatGameZone = 23,
  WeChatGroupShare = 24,
  VIPWelfare = 25,
  AllActivity = 26,
  AccumulatedRecharge = 27,
  GameBingo = 28,
  RelicGoods = 29,
  TimeTreasure = 30,

  // Battle modes and battle conveniences
  PVP = 101,
  TowerBattle = 102,
  MonsterInvade = 103,
  DominatorChallenge = 104,
  TimeExtreme = 105,
  TimeSpaceRelics = 106,
  BattleKing = 107,
  VsBattle = 108,
  Exploration = 109,
  HangupQuick = 110,
  TreasureChest = 111,
  MeetingStar = 112,
  BattleOneKeyForward = 113,
  BattleSpeed2 = 114,
  HeroAutoReleaseSkill = 115,

  // Offers
  BreakStoneFund = 201,
  BatteryFund = 202,
  BookFund = 203,
  ExerciseFund = 204,
  DiamondFund = 205,
  FirstRechargePopup = 206,

  // Heroes and the player
  HeroEquipment = 301,
  HeroEquipQuench = 302,
  HeroEquipRecast = 303,
  CampGroup = 304,
  WeaponFeature = 305,
  PlayerSkin = 306,
  MansionSkin = 307,
  OtherGymFeature = 308,

  // Business
  StreetWork = 401,
  Street = 402,
  Manager = 403,
  Training = 404,
  DeviceProject = 405,
  DeviceProjectMenu = 406,
  DeviceProjectMultipleMenu = 407,
  HideDeviceProjectHandGuide = 408,
  Visitor = 409,
  Event = 410,
  Accredit = 411,
  HeroTask = 412,
  CustomerActivity = 413,
  OverviewAddRedPoint = 414,
  NpcAML = 415,
  NpcXH = 416,
  NpcXL = 417,

  // Board
  MiniWorld = 501,
  MiniWorldDailyTask = 502,
  MiniWorldLimitTask = 503,

  // Elements of the interface
  MainQuest = 601,
  BusinessBook = 602,
  Chat = 603,
  ClickGold = 604,
  VIP = 605,
  PopResLessWnd = 606,
}

/** Conditions that open a feature. */
export enum E_GameFeatureUnlockType {
  newGuide = 2, // a tutorial step
  MainTask = 3, // the main quest that has to be done
  Popularity = 4,
  UnlockFeature = 5,
  PlayerLevel = 6,
  SpecialFlow = 7,
  ServerOpenTime = 8, // days since the server opened
  PlayerCreateTime = 9,
}

/** Counters that are renewed every day. */
export enum E_UpdateGameFeature {
  OnlineReward = 1,
  VenueGame = 2,
  VenueTraining = 3,
  FreeAdCount = 4,
  HeroTask = 5,
  MonsterInvadeCountLimit = 6,
  LoginActivity = 7,
  TimeExtreme = 8,
  BattleKing = 9,
}

export enum E_UpdateType {
  Day = 1,
  Week = 2,
  Month = 3,
}
