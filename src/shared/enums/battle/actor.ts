// Actors of the battle: their kinds and states, and how they are drawn.

export enum E_ActorMainType {
  None = 0,
  Player = 1,
  Hero = 2,
  Summoned = 3,
  Monster = 4,
  Independent = 5, // belongs to nobody's roster, such as a bullet
  MapProp = 6, // lies on the field
  AttackTarget = 7, // an object that can be attacked
  EnumCount = 8,
}

export enum E_IndependentType {
  None = 0,
  Bullet = 1,
  EnumCount = 2,
}

export enum E_AttackTargetType {
  None = 0,
  Statue = 1, // of the battle skill 290000
  MS_128_Copy = 2, // placed by the monster skill 128
  EnumCount = 3,
}

export enum E_Camp {
  None = 0,
  Player = 1, // with heroes and summoned units
  Monster = 2, // with props and attack targets
  EnumCount = 3,
}

/** Bits of a search for the actors of one side. */
export enum E_CampMask {
  Player = 1,
  Hero = 2,
  Summoned = 4,
  All = 7,
}

/** Compared by order: above MayBeDead an actor is no longer found by searches. */
export enum E_ActorDeadType {
  UnDead = 0, // only here an actor can be hurt or healed
  MayBeDead = 1,
  PlayDeadAni = 2,
  ReBorn = 3,
  Death = 4,
  CanRemove = 5, // leaves the world after the step
  EnumCount = 6,
}

/** What a hit takes: its power, or always 1. */
export enum E_BDHPType {
  Normal = 0,
  BeHitTime = 1,
}

export enum E_MonsterType {
  Normal = 0,
  Elite = 1,
  Boss = 2,
  EnumCount = 3,
}

/** Keys of the table of summoned units; from ClientAutoAddFlag on the client builds the rows itself. */
export enum E_SummonedConfigId {
  StartId = 2000,
  GeDouTu = 2001,
  MeiRenYu = 2002,
  ZhaDanRen = 2003,
  MuJi = 2004,
  LiuBeiShiBing = 2005,
  SmallMeiRenYu = 2006,
  HuaMuLan_Solider = 2007,
  ClientAutoAddFlag = 3000,
  DiaoChanBattery = 3001,
  ADS_Separation = 3002,
  LiBai_Separation = 3003,
  EnumCount = 3004,
}

/** Slots of the special update of heroes and summoned units. */
export enum E_BDUpdateIndex {
  Common = 0,
}

/** How an actor or effect is drawn. */
export enum E_ActorShowType {
  None = 0,
  Skeleton = 1,
  Animation = 2,
  Image = 3,
  PrefabNode = 4,
  EnumCount = 5,
}

/** How a picture is fitted over a zone. */
export enum E_ImageExtendType {
  None = 0, // natural size
  FixWidth = 1,
  FixHeight = 2,
  FixAll = 3, // each side apart
  FixScale = 4, // both sides by the smaller scale
}

/**
 * Layers of the battle scene, one node each; a higher one covers the lower ones. Ctrl, Warn and UI stay with the
 * screen, the others move with the view.
 */
export enum E_BattleZIndex {
  None = 0,
  Map = 1,
  UnderEffect = 2,
  Halo = 3, // rings on the ground
  LevelupRes = 4, // orbs
  ActorCover = 5, // sorted by depth
  KnifeLight = 6,
  FlyActor = 7, // whatever is in the sky, bullets too
  LightningEtc = 8,
  Text = 9,
  AttackWarn = 10,
  ImportantInfo = 11, // HP and MP bars
  Ctrl = 12, // the joystick
  Warn = 13,
  UI = 14,
  EnumCount = 15,
}

/** Children of a battle window. */
export enum E_BattleWndZIndex {
  None = 0,
  BattleLayer = 1, // the scene
  Ctrl = 2,
  WARN_Tip = 3,
  UI = 4,
  EnumCount = 5,
}

/** Nobody announces these: `ShowResLoaded` tells of an actor's art, and a view's `whenShown` waits for it. */
export enum E_BDUIEvent {
  None = 0,
  ActorShowLoadComplete = 1,
  AnimeShowLoadComplete = 2,
}
