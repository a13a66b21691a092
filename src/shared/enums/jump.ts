// Places that a button or a table row can send the player to.

/** Values of the jump columns, which hold 16 bits. A new place takes the next free number of its group. */
export enum E_JumpType {
  // Battle
  Explore = 1, // the battle main screen
  HangUpRewards = 2,
  BattleEntrance = 3,
  Tower = 4,
  Arena = 5,
  MonsterInvade = 6,
  Dominator = 7,
  BattleTimeExtreme = 8,
  TimeSpaceRelics = 9,
  BattleKing = 10,
  Chest = 11,
  MeetingStar = 12,

  // Halls and street
  Mansion = 31,
  FightHall = 32,
  GravityChamber = 33,
  AbilityChamber = 34,
  Bathroom = 35,
  TherapyRoom = 36,
  Street = 37,
  VenueOverview = 38,
  DeviceUnlock = 39, // parameter: the device, or 0
  CharityChamberDevice = 40, // parameter: a level of the device
  SpecialTraining = 41, // parameter: the hall
  VenueGame = 42, // parameter: the hall
  VenueAccredit = 43,
  BuildingAccredit = 44,
  StreetWork = 45,
  Events = 46,
  CustomerCollection = 47,
  DeviceProject = 48, // parameter: the service

  // Heroes and the player
  Hero = 61,
  HeroRoster = 62,
  Player = 63,
  PlayerE = 64, // the player's exercise
  Weapon = 65,
  Talent = 66,
  BackPack = 67,
  Message = 68,
  Friend = 69,

  // Draws, shops and welfare
  DrawHero = 91,
  DrawWeapon = 92,
  FeastHero = 93,
  FeastWeapon = 94,
  TimeTreasure = 95,
  Store = 96,
  StoreDiamond = 97,
  StoreDaily = 98,
  WelfarePrivilege = 99, // parameter: a VIP card, negated for the way from the idle rewards
  WelfareLimit = 100,
  WelfareExerciseFund = 101,
  VIP = 102, // parameter: the VIP level
  Passport = 103,

  // Quests and activities
  DailyTask = 121,
  SevenDay = 122,
  WeeklyTask = 123, // and its store
  GameStrategy = 124,
  LimitTimeTask = 125,
  Rank = 126,
  Share = 127,

  // Board
  Monopoly = 151,

  // The guild's own pages: everything below leads out of the guild
  GuildMain = 200,
  GuildInfo = 201,
  GuildRedPacket = 202,
  GuildCooperation = 203,
  GuildTask = 204,
  GuildStore = 205,
}
