// Attributes of the player and of heroes, and whom a bonus applies to.

/** Battle properties and incomes lie strictly between their markers, the five dimensions are Charm to Iq. */
export enum E_PlayerPropertyId {
  UnKnown = 0,
  Charm = 101, // dimensions up to Iq
  Alert = 102,
  Courage = 103,
  Tenacity = 104,
  Iq = 105,
  Popularity = 106,
  Reputation = 107,
  HonorValue = 108,
  Satisfaction = 109,
  Prosperous = 110,
  BattlePropertyStar = 200, // marker
  Attack = 201,
  Health = 202,
  DamageReduction = 203, // a share, derived from DamageReductionValue
  CriticalChance = 204, // a share, derived from CriticalHitValue
  CriticalDamage = 205,
  AttackPercentage = 206, // over 10000
  HealthPercentage = 207, // over 10000
  DamageReductionValue = 208,
  CriticalHitValue = 209,
  MovementSpeed = 210,
  AttackRange = 211,
  AttackSpeed = 212, // ms between two attacks
  BattlePropertyEnd = 213, // marker
  BusinessPropertyStart = 1000, // marker
  CoinPerMin = 1001,
  BookPerMin = 1002,
  BatteryPerMin = 1003,
  BusinessPropertyEnd = 1004, // marker
  HealRate = 1005, // granted by equipment skills, in battle only
}

/** Battle attributes lie strictly between their markers, the five life attributes are Sensibility to Affinity. */
export enum E_HeroAttrType {
  None = 0,
  Sensibility = 101, // life attributes up to Affinity
  Wise = 102,
  Power = 103,
  Enthusiasm = 104,
  Affinity = 105,
  ServiceMoveSpeed = 106,
  ServiceSpeed = 107,
  BattlePropertyStart = 108, // marker
  Hp = 200,
  Attack = 201,
  CritDamage = 202,
  MoveSpeed = 203,
  DamageReductionValue = 205,
  HpRate = 300, // over 10000, raises Hp by that share
  AttackRate = 301, // over 10000, raises Attack by that share
  CritRate = 302,
  CritDamageRate = 303,
  AttackSpeed = 304,
  DamageReductionRate = 305,
  BattlePropertyEnd = 306, // marker
  Manage = 1001, // a business value for each minute
  Accredit = 1002, // raises the income of the place where the hero is stationed
  EnumCount = 1003,
}

/** Whom the attribute of a bonus line belongs to. */
export enum E_AttrAddType {
  None = 0, // no numeric attribute, such as a skill
  Player = 1,
  Hero = 2,
  EnumCount = 3,
}

/** What the bonus of an avatar frame or skin adds to. */
export enum E_DecorationBuffType {
  AddPlayerAttr = 1,
  AddHeroAttr = 2,
}

/** The five attributes that the player trains on the street. */
export enum E_BIZBlockAttribute {
  None = 0,
  Sensibility = 1,
  Wise = 2,
  Power = 3,
  Enthusiasm = 4,
  Affinity = 5,
  EnumCount = 6,
}
