// Avatars, frames and skins, and how they are won.

export enum E_AvatarUnlockType {
  /**
   * Zero is falsy, so a truth test would take this value for a missing one.
   */
  DefaultUnlock = 0,
  HeroUnlock = 1,
  CustomerUnlock = 2,
  PlayerSkinUnlock = 3,
}

export enum E_AvatarFrameGetType {
  UniverseRank = 1,
  BookChallengeTopRank = 2,
  BatteryChallengeTopRank = 3,
  ChapterChallengeTopRank = 4,
}

export enum E_MansionSkinType {
  Def = 1,
  DragonBoat = 101,
  MidAutumn = 201,
}

export enum E_SkinGetWay {
  Def = 0,
  RMB = 1,
  Activity = 2,
  Vip = 3,
  /**
   * One past the highest way: a new way takes 4 and this becomes 5.
   */
  EnumCount = 4,
}
