// Modes and play types of a battle, lineups and battle-wide bonuses.

export enum E_BattleMode {
  None = 0,
  AutoFind = 1, // actors seek their targets by themselves
  Boss = 2, // every battle that a screen opens
  EnumCount = 3,
}

/** Also part of the key under which a battle is saved. */
export enum E_BattleType {
  None = 0,
  Auto = 1,
  Invasion = 2,
  Chapter = 3,
  Quick = 4, // against a small boss
  Tower = 5,
  Arena = 6,
  Gif = 7, // shows a hero or weapon, never ends by itself
  TimeExtreme = 8, // the online royale
  Dominator = 9,
  MonopolyBattle = 10, // on the board
  TimeSpaceRelics = 11,
  BattleKing = 12,
  BgHangup = 13, // the idle battle behind the main screen
  EnumCount = 14,
}

/** What is special about a boss battle of the campaign; its parameters stand beside it in the table. */
export enum E_PlayRule {
  None = 0,
  LightFormation = 1, // circles of light to stand in
  FormationDefense = 2, // nine heroes hold their places
}

/** Kinds of levels by the energy that they cost. */
export enum E_LevelType {
  NormalLevel = 1,
  DailyLevel = 2,
  ChallengeLevel = 3,
  EnergyChallengeLevel = 4,
  MiniBoss = 5,
  TimeSpaceRelics = 6,
}

/** Lineups that the player edits. */
export enum E_BattleFormations {
  Com = 0, // the battle team
  Arena = 1,
  MonsterInvasion = 2,
  TimeExtreme = 3,
  TimeSpaceRelics = 4,
  Dominator = 5,
  BattleKing = 6,
}

export enum E_TeamType {
  Chapter = 1,
  Invasion = 2,
  TimeExtreme = 3,
}

export enum E_PVPRank {
  None = 0,
  Entry = 1,
  Beginner = 2,
  Intermediate = 3,
  Advanced = 4,
  Master = 5,
  Peak = 6,
}

/** Bonuses of a whole battle; keys of their table. */
export enum E_ChapterBuffType {
  None = 0,
  CritRate = 1,
  CritPower = 2,
  PlayerAttackSpeed = 3,
  HeroAttackSpeed = 4,
  PlayerMoveSpeed = 5,
  PlayerDefense = 6,
  PlayerHP = 7,
  PlayerCoverHPXSec = 8, // every X seconds, like all with this ending
  AddHealHpRate = 9,
  DelHeroMpMax = 10, // heroes need less MP
  AddSummonedPower = 11,
  AddPowerWhenLoseHp = 12,
  DelTeamCritRate = 13, // lowers it
  AddMonsterFrostXSec = 101,
  AddMonsterVertigoXSec = 102,
  AddMonsterBloodXSec = 103,
  AddMonsterSlowDownXSec = 104,
  WeaponPower = 201,
  WeaponHp = 202,
  EnumCount = 203,
}
