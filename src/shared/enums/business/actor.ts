// Actors of the business world: their kinds, and how they are drawn and tapped.

export enum E_BIZActorMainType {
  None = 0,
  Venue = 1,
  Device = 2,
  Visitor = 3,
  Customer = 4,
  Npc = 5,
  Hero = 6,
  Door = 7,
  Queue = 8,
  Independent = 9,
  StreetBuilding = 10,
  PlotCustomer = 11,
  EnumCount = 12,
}

export enum E_BIZActorShowType {
  None = 0,
  Skeleton = 1,
  Animation = 2,
  Image = 3,
  Prefab = 4,
  EnumCount = 5,
}

export enum E_BIZActorStatus {
  Normal = 0,
  CanRemove = 1,
  EnumCount = 2,
}

/** Reasons why an actor can be tapped; without any it is never found by a tap. */
export enum E_ActorCanClickType {
  None = 0,
  Visitor = 1,
  Npc = 2,
  Hero = 3,
  InteractEvent = 4,
  HeroTask_FindCustomer = 5,
  CustomerAngry = 6,
  ActorSpecialReward = 7,
  DeviceProject = 8,
  PlayerSelectDevice = 9,
  ActivatePlot = 10,
  EnumCount = 11,
}

export enum E_BIZMoveDirX {
  None = 0,
  Left = 1,
  Right = 2,
}

export enum E_BIZMoveStatus {
  None = 0,
  Stop = 1,
  Move = 2,
  EnumCount = 3,
}

export enum E_BIZNpcType {
  None = 0,
  HeiChangZhiNcJiaoGuan = 1001, // the coach, taps visitors for the player
  DiPiXiaoHei = 1002, // the street thug, drives visitors away
  ShanYaoAiMeiLi = 1003, // the beauty, recruits customers for vitality
  JianMeiXiaoLiZi = 1004, // the fitness girl, brings customers after an ad
}

export enum E_VisitorType {
  Common = 1001,
}

/** Who won a visitor over. */
export enum E_VisitorClick {
  None = 0,
  Player = 1,
  NpcHcz = 2,
  NpcAml = 3,
  EnumCount = 4,
}

/** Layers of a venue; a higher one covers the lower ones. */
export enum E_BIZZIndex {
  None = 0,
  Map = 1,
  Bg = 2, // shadows, carpets and trash
  ActorCover = 3, // sorted by depth
  ClickUI = 4,
  EventTip = 5,
  OverActor = 6,
  UI = 7,
  Debug = 8,
  EnumCount = 9,
}

/** Layers of a business screen. */
export enum E_BIZWndZIndex {
  None = 0,
  Bg = 1,
  Touch = 2,
  Business = 3, // the venue, or the board
  Weather = 4,
  UI = 5,
  DEBUG = 6,
  EnumCount = 7,
}
