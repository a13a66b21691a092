// The field of a battle: its ground, effects and props.

/** Themes of the ground. */
export enum E_MapSurfaceType {
  Street = 1,
  Lab = 2,
  Cave = 3,
  Forest = 4,
  Snow = 5,
  SkyShip = 6,
  Volcano = 7,
  Wild = 8,
  Desert = 9,
  Beach = 10,
  FootBall = 11,
  SpringFestival = 12,
  AbandonedFactories = 13,
  MarsBase = 14,
  Shoal = 15,
  AncientRuins = 16,
  Railway = 17,
  Hangar = 18,
  Halloween = 19,
  AmusementPark = 20,
  Steampunk = 21,
  PoisonGasLab = 22,
  Lava = 23,
  Editor_Map_1 = 101,
  Editor_Map_2 = 102,
  Editor_Map_3 = 103,
  Editor_Map_4 = 104,
  Editor_Map_5 = 105,
  Editor_Map_6 = 106,
  Editor_Map_7 = 107,
  Editor_Map_8 = 108,
  Editor_Map_9 = 109,
  Editor_Map_10 = 110,
  EnumCount = 111,
}

export enum E_MapEffectType {
  None = 0,
  Morass = 1001,
  Thunder = 2001,
  Wind = 3001,
  Snow = 4001,
  Lava = 5001,
  PoisonGas = 6001,
}

/** Kinds of props. Four members mark closed ranges and share the number of a real kind. */
export enum E_MapPropType {
  WindEye = 1001,
  Laser = 2001,
  JiTui = 3001, // a drumstick, heals
  Magnet = 4001,
  Boom = 5001,
  PushingRod = 6001,
  SupplyBoxStart = 9000, // only a bound
  SupplyBoxA = 9001, // has to be broken, then releases other props
  Turntable = 9101,
  TimeExtremeStart = 10001, // kept in the item bar until the player uses them
  ShadowMist = TimeExtremeStart,
  ImprisoningShackles = 11001,
  MagicallyChange = 12001,
  Thunderbolt = 13001,
  SweepingAcross = 14001,
  Disorientation = 15001,
  TimeExtremeEnd = Disorientation,
  BattleKingStart = 21001, // handled by the rules of the battle king
  SkatingShoes = BattleKingStart,
  BoxingGlove = 22001,
  ProtectionCover = 23001,
  MedicalPackage = 24001,
  BattleKingEnd = MedicalPackage,
}
