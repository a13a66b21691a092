// Card pools and draws.

export enum E_CardPoolType {
  None = 0,
  Normal = 1,
  Special = 2, // a limited pool
  NormalWeapon = 3,
  FeastHero = 4,
  FeastWeapon = 5,
  HeroEquip = 6, // the time treasure
  Special2 = 7, // a second limited pool
  LuckyWheel = 10,
  Bingo = 11,
  EnumCount = 12,
}

export enum E_LuckDrawCardPoolId {
  NormalHeroCardPool = 101,
  NormalWeaponCardPool = 501,
  LuckyWheelPoolId = 1001,
  BingoCardPoolId = 1101,
}

/** Sizes of a draw. */
export enum E_LuckDrawCount {
  OneDraw = 1,
  FiveDraw = 2,
  TenDraw = 3,
}
