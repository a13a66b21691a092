// What a player owns and gains: resources and items, kinds of rewards, ways to obtain an item.
// The numbers key the player's resources, fill table columns and travel in requests: they never change.

/**
 * Resources that code names; every other one exists as a row of the item table only. A hero's piece is the hero's
 * id + 10000, a weapon's piece the weapon's id + 29200.
 */
export enum E_ResId {
  VipExp = 1, // VIP experience
  Famous = 107,
  FeastHeroCoupon = 913,
  FeastWeaponCoupon = 914,
  HeroEquipCoupon = 915,
  LuckyWheelCoupon = 916,
  BingoGameArrow = 917,
  StarSoul = 1011, // street work income, capped for each building
  DrawCoupon = 1012,
  DrawCouponSenior = 1013,
  DrawWeapon = 1014,
  CommonPiece = 1017,
  CommonCampPiece = 1018, // raises the stars of any hero
  CampPiece1 = 1019, // one piece for each hero camp
  CampPiece2 = 1020,
  CampPiece3 = 1021,
  ActionValue = 1023, // action points of the player's exercise
  Diamond = 1024,
  Coin = 1025,
  Book = 1026,
  Vitality = 1028, // spent on recruiting customers
  EnergyShards = 1029, // battery income
  EnergyCrystals = 1030,
  MeteoricIron = 1031,
  LoginPoints = 1032,
  AdCoupon = 1033,
  BreakthroughKey = 1034,
  FormationBook = 1035,
  Energy = 1036, // spent on battles
  EventPoint = 1037,
  Step2048 = 1038, // steps of the four venue games
  SheepPoint = 1039,
  Pickaxe = 1040,
  ConnectGamePoint = 1041,
  SuperCrystal = 1043,
  DrawPoint = 1046,
  Chest1 = 1047, // chests are the closed range up to Chest5
  Chest2 = 1048,
  Chest3 = 1049,
  Chest4 = 1050,
  Chest5 = 1051,
  Experience = 1052, // player experience
  PassportToken = 1053,
  JobSkillCoin = 1054,
  BattleReborn = 1055, // revive tickets
  PVPChallenge = 1056, // challenge counts of the five battle modes
  MonsterInvade = 1057,
  DominatorTest = 1058,
  ChickenPVPMatch = 1059,
  BattleKingMatch = 1060,
  FightRoll = 1101,
  ArenaCoin = 1102,
  Dice = 1103,
  NormalHeroLuckDrawPoint = 1112,
  LimitHeroLuckDrawPoint = 1113,
  FeastDrawPoint = 1114,
  LuckyWheelPoint = 1115,
  NewHappyPoint = 1201,
  BusinessBadge = 1401, // needed to raise the business level
  DeviceProjectLevelUp = 1402,
  GuildHelpStamp = 1501,
  GuildCoin = 1502,
  CoinMin5 = 2003, // business income of a number of minutes, here and below
  CoinMin10 = 2004,
  OneHourCoins = 2005,
  EightHourCoins = 2006,
  TwentyFourHourCoins = 2007,
  BookMin5 = 2013,
  BookMin10 = 2014,
  OneHourBook = 2015,
  EightHourBook = 2016,
  TwentyFourHourBook = 2017,
  BatteryMin5 = 2023,
  BatteryMin10 = 2024,
  OneHourBattery = 2025,
  EightHourBattery = 2026,
  TwentyFourHourBattery = 2027,
  RecruitCustomer = 20001, // stands for the customers that an NPC brings
  CustomerHandbookExp = 22090,
  Point2048 = 91001,
  EnergyStone = 93001, // component points of the ability chamber
}

/** A reward is a kind, an id and a count. */
export enum E_RewardType {
  None = 0,
  Res = 1, // the count is an amount
  Hero = 2,
  Weapon = 3,
  UnlockCustomer = 4,
  Gift = 5, // resolved into the contents of its gift pack
  RecruitmentCustomer = 6, // drawn like UnlockCustomer
  SelectGiftPackage = 7, // one content of the pack, at choice
  AvatarFrame = 8,
  Title = 9,
  HeroEquipment = 10,
  PlayerSkin = 11,
  MansionSkin = 12,
  EnumCount = 13,
}
/** Tables that need an entry for each kind end with "satisfies Record<RewardKind, …>". */
export type RewardKind = Exclude<E_RewardType, E_RewardType.None | E_RewardType.EnumCount>;
/** Packs are opened before they are shown or told. */
export type OpenedKind = Exclude<RewardKind, E_RewardType.Gift | E_RewardType.SelectGiftPackage>;

/** Kinds of items. */
export enum E_ItemType {
  BIZOfflineReward = 1, // parameters: the income resource and a number of minutes
  AFKReward = 2,
  CustomerGift = 3,
  GiftPackage = 4, // random contents
  SelectGiftPackage = 5, // one content, at choice
}

export enum E_ResSubType {
  HeroPiece = 1,
  WeaponPiece = 2,
}

/** Ways to obtain an item; each is a row of the table of ways. */
export enum E_GetWayType {
  giftStore = 101,
  diamondStore = 102,
  recruitStore = 103,
  weaponDraw = 104,
  battleHangup = 201,
  battlePass = 202,
  battleChapter = 203,
  ad = 301, // never listed
  chest1 = 401,
  chest2 = 402,
  chest3 = 403,
  chest4 = 404,
  chest5 = 405,
  chestInterval = 406,
  useItem = 501,
  rosterReward = 601,
  playerExercise = 701,
  workProfit = 702,
  dailyTask = 801,
  weeklyTask = 802,
  guildTask = 803,
  device = 1001,
  venue = 1101,
  venueGame = 1102,
  drawParty = 1601, // listed only while the pool features the piece's hero
  activityPurchase = 1800, // shown as newServerBuy while that sale is open, else as storeGift
  newServerBuy = 1801,
  newServerBuyPoint = 1802,
  storeGift = 1901,
}

/** Whether a way to obtain an item is listed as a gift or as something to play. */
export enum E_ChannelType {
  Gift = 1,
  Play = 2,
}

export enum E_BackPackLabel {
  HeroBackpack = 1,
  WeaponBackpack = 2,
  ConsumeBackpack = 3,
  Others = 4,
}

/** The small games have 100 plus their venue type. */
export enum E_BackPackType {
  ItemBackPack = 1,
  SmallGameGravity = 102,
  SmallGameAbility = 103,
  SmallGameHotSpring = 104,
  SmallGameTherapy = 105,
}

/** Kinds of special items in the server's logs. Three numbers stand for two kinds each. */
export enum E_SpecialItemTypeForLog {
  Venue = 1,
  Building = 2,
  Customer = Building,
  Hero = 3,
  Title = Hero,
  Weapon = 4,
  AvatarFrame = Weapon,
  PlayerSkin = 5,
  MansionSkin = 6,
}
