// Badges that show where something can be claimed, upgraded or visited.

/** Keys of the badges that the server keeps. A new one takes the next free number of its group. */
export enum E_RedPointType {
  // Any entry
  reachedRes = 1, // parameter: a resource and the count that is needed

  // Battle
  chapterRewardCanReceive = 11,
  hangOutRewardIsFull = 12,
  QuickHangupCanShare = 13,
  QuickHangupCanWatchAd = 14,
  chestCanOpen = 15,
  chestCanReceivePointReward = 16,
  BattleFormationCanUnlock = 17,
  BattleFormationCanAccreditHero = 18,
  MeetingStarCanReceive = 19,
  MeetingStarCanSend = 20,
  BattleEntranceDailyShow = 21,
  DungeonUniverseCanReceiveReward = 22,
  DungeonUniverseDailyShow = 23,
  DungeonUniverseAchieveReward = 24,
  ArenaStoreCanExchange = 25,
  PVPHasNewLog = 26,
  ArenaCanPutOnHero = 27,
  ArenaWeeklyBuff = 28,
  TimeExtremeCanBattle = 29,
  TimeSpaceRelicsCanRecvReward = 30,
  BattleKingCanFight = 31,
  BattleKingCanRecvReward = 32,

  // Heroes and equipment
  heroCanUpgrade = 51,
  heroCanIncreaseStar = 52,
  heroRosterCanReceiveChest = 53,
  heroRosterPoint = 54,
  startingHeroCanActivate = 55,
  StartingTeamCanUpgrade = 56,
  HeroEquip_WearEquipCanStrengthen = 57,
  HeroEquip_EquipCanStrengthen = 58,
  HeroCanUpgradeWorkSkill = 59,
  buildingCanAccreditHero = 60,
  venueCanAccreditHero = 61,

  // Player, weapons and skins
  weaponCanUpgrade = 71,
  weaponCanStrengthen = 72,
  weaponCanActivateResonance = 73, // parameter: the resonance type
  BreakthroughKeyCanBreakthrough = 74,
  PlayerSkinCanReplace = 75,
  MansionSkinCanReplace = 76,
  NewPlayerAvatar = 77,
  NewPlayerAvatarFrame = 78,
  NewPlayerTitle = 79,

  // Draws and activities
  DrawCardFreeCount = 101, // parameter: a card pool, also of the next and of DrawPartyActivityTask
  DrawPointStoreCanExchange = 102,
  DrawCardSubSelectReach = 103,
  DrawPartyActiveTask = 104,
  DrawPartyActivityTask = 105,
  TimeTreasureDailyRed = 106,
  TimeTreasureTaskReward = 107,
  TimeTreasureAchieveReward = 108,
  LotteryGetNewPoem = 109,
  LotteryLuckyMan = 110,
  LotteryOpenReward = 111,
  LotteryOpenShow = 112,
  GameBingoTask = 113,
  GameBingoReward = 114,
  RelicGoodsDailyClick = 115,
  RelicGoodsFreeGift = 116,
  RelicGoodsPassportReward = 117,
  RelicGoodsTaskReward = 118,
  LimitTimeTaskReceive = 119,
  PermanentLimitGiftFree = 120,
  AccumulatedRecharge_Amount = 121,
  AccumulatedRecharge_Day = 122,
  AccumulatedRecharge_DayEach = 123,
  ChallengeTopFreeGift = 124,
  ChallengeTopLastHalfHour = 125,

  // Shop, welfare and VIP
  WelfareCanReceiveFreeDailyGoodsGift = 151,
  WelfareCanReceiveFreeLimitGift = 152,
  CanReceiveFreeGift = 153, // parameter: goods
  PrivilegeCanReceiveDailyCard = 154,
  FreeVipCanShare = 155, // parameter: a VIP card
  FundCanReceiveReward = 156, // parameter: a fund and its rank, or none for all funds
  FirstChargeRewardCanReceive = 157,
  FirstChargeSectionRewardCanReceive = 158,
  FirstChargeCanReceiveExtra = 159,
  VipDailyGift = 160,
  VipLevelReward = 161,
  PiggyBankCanReceiveReward = 162,
  PiggyBankDayOnce = 163,
  OnlineRewardCanReceive = 164,
  PassportCanReceiveReward = 165,

  // Quests and sign-ins
  taskCanReceiveReward = 201, // parameter: a quest category
  DailyLoginTip = 202,
  DailySignCanReceiveReward = 203,
  SevenDayLoginCanReceiveReward = 204,
  WeeklyTaskCanReceiveReward = 205,
  WeeklyPointCanReceiveReward = 206,
  NewHappyCanReceiveReward = 207,
  NewHappyCanReceiveFreeReward = 208,
  FunctionPreviewCanReceive = 209,
  RankRewardCanReceive = 210, // parameter: a ranking

  // Friends, messages and guild
  mailCanReceiveReward = 251,
  messageNotRead = 252,
  ChatUnReadPrivateMsg = 253,
  FriendCanSendGift = 254,
  FriendCanRecvGift = 255,
  FriendHaveChat = 256,
  FriendInvite = 257,
  FriendInvitingReward = 258,
  GuildNeedCheckApply = 259,
  GuildRedPacketCanReceive = 260,
  GuildRedPacketCanSend = 261,
  GuildCanCooperate = 262,
  GuildCanPublishWish = 263,
  GuildCanReceiveWish = 264,
  GuildStoreOpen = 265,
  GuildTaskProgressReward = 266,
  GuildTaskRewardCanReceive = 267,

  // Platform
  CollectReward = 301,
  StrategyShow = 302,
  WeChatGameZoneNewGift = 303, // the game zone's three tabs count up from here
  WeChatGameZoneDaily = 304,
  WeChatGameZoneSignIn = 305,
  WeChatGameZoneEachDay = 306,

  // Business
  VenueDeviceCanUnlock = 351,
  VenueDeviceCanUpgrade = 352,
  VenueProjectCanUnlockOrLevelUp = 353,
  DeviceProjectCanUnlockOrLevelUp = 354,
  VenueOverviewCanExtend = 355,
  VenueOverviewCanUpgrade = 356,
  venueComponentCanUpgrade = 357,
  venueComponentCanUpgradeSmall = 358,
  TrainingCanOperate = 359,
  TrainingCustomerIsComplete = 360,
  BuildingCanReceiveProfit = 361,
  streetBusinessCanSet = 362,
  streetBusinessAfter30min = 363,
  eventsRoomCanUpgrade = 364,
  eventsAgentCanReceiveReward = 365,
  ClickGoldHasFreeTimes = 366,
  ClickGoldCanShare = 367,
  CustomerCanReceiveIncreaseReward = 368,
  CustomerCanSendGift = 369,
  CustomerIntervalRewardCanReceive = 370,
  eventsRewardCanReceive = 371,

  // Board
  MonopolyDailyProgressReward = 401,
  MonopolyDailyTaskReward = 402,
  MonopolyHappyFundHaveFreeTimes = 403,
  MonopolyPassportReward = 404,
  MonopolyWorldLevelReward = 405,
}
