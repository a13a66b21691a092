// Layers of the layered numbers of a battle.

/** Evaluated in this order, each on the result of the one before. */
export enum E_NumDepth {
  Config = 0, // values of tables and records
  SkillReplace = 1, // what a skill puts in their place
  Equip = 2,
  FixedSkillBuff = 3, // lasting bonuses
  TimeSkillBuff = 4, // timed ones
  RatioCalculate = 5, // derived from another number
  KeepMinMax = 6, // bounds
  Final = 7,
  EnumCount = 8,
}
