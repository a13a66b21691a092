// The tutorial: its groups, the steps of each group, and the guides that only point the way.
// The numbers are saved with the player's progress.

/** Groups, in the order in which they are visited. */
export enum E_Guide_Main {
  None = 0,
  Comic = 1,
  Mansion = 2,
  Short = 3,
  Battle = 4,
  Player = 5,
  Hero = 6,
  TrialWeapon = 7,
  Street = 8,
  Event = 9,
  Monopoly = 10,
  Short_2 = 11,
  EnumCount = 12,
}

export enum E_Guide_Mansion {
  None = 0,
  UnLockFightingHall = 1,
  UnLockBoxingRing = 2,
  NiuMoWang = 3,
  UnLockYBT = 4,
  EnumCount = 5,
}

export enum E_Guide_Short {
  None = 0,
  UnLockTipJar = 1,
  SpecializedTraining = 2,
  CustomerCollection = 3,
  GetPassChapterReward = 4,
  InvasionBattle = 5,
  VenueSmallGame_Gravity = 6,
  VenueSmallGame_Ability = 7,
  VenueSmallGame_Bathroom = 8,
  VenueSmallGame_Therapy = 9,
  CuratorTraining = 10,
  RecSendGiftToCustomerReward = 11,
  RecruitHeroDialog = 12,
  FirstEnterTimeExtreme = 13,
  FirstPlayFormationDefense = 14,
  FirstPlayLightFormation = 15,
  FirstPlayArena = 16,
  WearHeroEquip = 17,
  ToOpenHeroAutoReleaseSkill = 18,
  HeroStarLevelUp = 19,
  WeaponStarLevelUp = 20,
  RecruitCustomer = 21,
  UnLockQuanJiShaDai = 22,
  UglyDucklingWish = 23,
  UglyDucklingDeviceProject = 24,
  LiBaiDeviceProject = 25,
  CleanVenueTrash = 26,
  EnumCount = 27,
}

export enum E_Guide_Battle {
  None = 0,
  ToAutoFight = 1,
  WatchAutoFight = 2,
  RecruitHero = 3,
  RecruitHeroDialog = 4,
  TeamHero = 5,
  BattleFightMovePlayer = 6,
  BattleSelectSkill = 7,
  LeaveLoseBattle = 8,
  BgHangupBattle = 9,
  BgHangupBattleOnHeroLiBai = 10,
  BgHangupBattleToBoss = 11,
  ChapterBattleFirstWin = 12,
  EnumCount = 13,
}

export enum E_Guide_Player {
  None = 0,
  Stroll = 1,
  SmallGame = 2,
  SmallGameResult = 3,
  Talent = 4,
  EnumCount = 5,
}

export enum E_Guide_Hero {
  None = 0,
  AccreditStreetBuilding = 1,
  StartingOne = 2,
  StartingSix = 3,
  RecruitLiBai = 4,
  AccreditVenue = 5,
  HeroTask = 6,
  EnumCount = 7,
}

export enum E_Guide_TrialWeapon {
  None = 0,
  FailBattle = 1,
  Trial = 2,
  EnumCount = 3,
}

export enum E_Guide_Street {
  None = 0,
  BuildEquipStore = 1,
  EnumCount = 2,
}

export enum E_Guide_Event {
  None = 0,
  PlayMain = 1,
  EnumCount = 2,
}

export enum E_Guide_Monopoly {
  None = 0,
  UnLockMonopoly = 1,
  PlayDice = 2,
  LevelUpChess = 3,
  KickTheGuild = 4,
  Shield = 5,
  HappyFund = 6,
  Street = 7,
  TileStarUp = 8,
  EnumCount = 9,
}

export enum E_Guide_Short_2 {
  None = 0,
  Battle_Entrance_MonsterInvasion = 1,
  Battle_Entrance_DungeonUniverse = 2,
  Battle_Entrance_TimeSpaceRelics = 3,
  Battle_Entrance_BattleKing = 4,
  ToPlay_VenueSmallGame_Gravity = 5,
  ToPlay_VenueSmallGame_Ability = 6,
  ToPlay_VenueSmallGame_Bathroom = 7,
  ToPlay_VenueSmallGame_Therapy = 8,
  Battle_Entrance_Dominator = 9,
  Dominator_Battle_Select_Buff = 10,
  Dominator_Battle_Tip_Boss = 11,
  Dominator_Battle_GameOver = 12,
  Customer_Skill_Show = 13,
  BattleFightMovePlayer = 14,
  RecvMainTaskRewardForBusinessRank = 15,
  BusinessRankOpen = 16,
  BusinessRankLevelUp = 17,
  GuildOpen = 18,
  DrawCardInNormal = 19,
  EnumCount = 20,
}

/** Who started the guide that points the way. */
export enum E_WeakGuideFromType {
  MainTask = 0, // the first open main quest
  Client = 1, // a feature
}

/** Guides that a feature can start. */
export enum E_ClientWeakGuide {
  None = 0,
  ReplacePlayerSkin = 1,
  ReplaceMansionSkin = 2,
  StreetBuildingLevelUp = 3,
  EnumCount = 4,
}

/** How a story plot starts. */
export enum E_ActivateType {
  PopUpDialogue = 1, // its dialogue opens by itself
  ClickDialogue = 2, // the player taps a waiting customer or a hero's bubble
  ClickDialogueReward = 3, // like ClickDialogue, and the dialogue completes the plot
  ClickCustomerProject = 4, // the customer waits in a hall and wants to be served there
}

/** Saved, and compared by order; a plot without a state has never started. */
export enum E_PlotState {
  Activate = 1,
  StartPlot = 2,
  FinishTask = 3,
  FinishPlot = 4,
}
