// Halls, the street, their devices and extensions.

/** The halls lie from FightHall up to, not including, AutoInc; then comes the street. */
export enum E_BIZVenueType {
  Mansion = 0,
  FightHall = 1,
  GravityChamber = 2,
  AbilityChamber = 3,
  Bathroom = 4,
  TherapyRoom = 5,
  AutoInc = 6,
  Street = 50,
  EnumCount = 51,
}

/** Kinds of devices, one block for each hall. */
export enum E_BIZDeviceType {
  None = 0,
  Floor = 1,
  Wall = 2,
  Lamp = 3,
  Statue = 4,
  MeditationTable = 5, // the fighting hall
  MeditationMat = 6,
  FoldingScreen = 7,
  WeaponRack = 8,
  WoodenDummy = 9,
  Sandbag = 10,
  StrengthenMachine = 11,
  EquipmentRack = 12,
  DrinksMachine = 13,
  TV = 14,
  VIPTable = 15,
  VIPSofa = 16,
  Sofa = 17,
  SnacksTable = 18,
  Barbell = 19,
  BoxingRack = 20,
  BoxingRing = 21,
  HonorRack = 22,
  Bicycle = 23,
  RunningMachine = 24,
  WelcomeDesk = 25,
  WelcomeMat = 26,
  ControlTable = 27, // the gravity chamber
  EnergyCabin = 28,
  SimulatorCabin = 29,
  WindArea = 30,
  ExerciseArea = 31,
  ChasingArea = 32,
  BalanceWood = 33,
  Launcher = 34,
  PowerStrengthen = 35, // the ability chamber
  FlashMove = 36,
  SpiritPractice = 37,
  TransformCabin = 38,
  ElectricityTool = 39,
  FlamePractice = 40,
  IcePractice = 41,
  Sauna = 42, // the bathroom
  HotSpringIn = 43,
  HotSpringOut = 44,
  HotSpringSmall = 45,
  StandShower = 46,
  SitShower = 47,
  ClothChange = 48,
  Dresser = 49,
  AcupunctureBed = 50, // the therapy room
  MassageChair = 51,
  WashPool = 52,
  SupplyDepot = 53,
  Scanner = 54,
  RecoveryCabin = 55,
  PhototherapyEquipment = 56,
  EnumCount = 57,
}

export enum E_BIZStreetBuilding {
  None = 0,
  TattooStore = 1,
  Bar = 2,
  SkatePark = 3,
  EquipmentStore = 4,
  ArcadeHall = 5,
  BasketballPark = 6,
  FixingStore = 7,
  Barbecue = 8,
  BookStore = 9,
  VideoStore = 10,
  EnumCount = 11,
}

export enum E_BIZBlockProfitReward {
  Coin = 0,
  Martial = 1,
  StarSoul = 2,
  EnergyFragments = 3,
  EnumCount = 4,
}

/** Extensions of the mansion, in its overview. */
export enum E_ExtendBuilding {
  FightingHall = 101,
  Tip = 102,
  Plaza = 103,
  Street = 104,
  GravityChamber = 202,
  AbilityChamber = 203,
  Bathroom = 302,
  TherapyRoom = 303,
  MiniWorld = 901,
}

/** Whether an extension or a level of a device can be had; else the first thing that the player lacks. */
export enum E_ExtendState {
  None = -1, // nothing to be had
  Ready = 0,
  NeedRes = 1,
  Need5d = 2,
  NeedPopularity = 3,
  NeedLevel = 4,
}

/** Bonuses of the customer handbook. */
export enum E_BIZPropertyId {
  CoinPerMinute = 1,
  BookPerMinute = 2,
  OfflineReward = 3, // over 10000
}

/** What follows a training of the player on the street. */
export enum E_BIZPlayerCultivationExtraTaskType {
  NoSpecified = 0, // asked for: the server chooses
  None = 1,
  Game = 2, // the building's game
  Dialogue = 3,
}

export enum E_TrainingRequireType {
  Device = 1,
  FiveAttributes = 2,
}

/** Effects of the skills that heroes have at work. */
export enum E_BIZJobSkillType {
  None = 0,
  StreetBuildingCustomerPay = 1,
  HeroJobAttribute = 2,
  VenueMinuteReward = 3,
  AddPopularity = 4,
  PickupRes = 5,
  RepairOrReplenish = 6,
  VenueHeroPay = 7,
  Solicit = 8,
  DriveNpc = 9, // chases the street thug
  VitalityRecover = 10,
  SpecialEventRate = 11,
  SpecialAction = 12,
  CustomerAddTip = 13,
  StarCustomerRate = 14,
  CustomerGotoStreetRate = 15,
  DelUseDeviceTime = 16,
  BuildingDiamondLimit = 17,
  UseDevicePay = 18,
  EventHouseRate = 19,
  AccreditCount = 20,
  AFKAddRes = 21,
  VenueAddPerMin = 22,
  BuildingAddPerMin = 23,
  EnumCount = 24,
}

/** Touches of a venue, raised on its actor. */
export enum E_EDWorldEventType {
  TouchStart = 'TouchStart', // (position)
  TouchMove = 'TouchMove', // (position, movement)
  TouchEnd = 'TouchEnd', // (position, tapped actor or nothing)
}
