// Hero equipment and the player's weapons.

export enum E_HeroEquipPart {
  None = 0,
  Weapon = 1,
  Ornament = 2,
  Coat = 3,
  Pants = 4,
  EnumCount = 5,
}

export const EquipPartDefName = ['', '武器', '饰品', '上衣', '下装'];

export enum E_HeroEquipQuality {
  None = 0,
  Green = 1,
  Blue = 2,
  Purple = 3,
  Orange = 4,
  Red = 5,
  EnumCount = 6,
}

export const HeroEquipQualityDesc = ['', '绿', '蓝', '紫', '橙', '红'];

/** All real qualities, lowest first. The caller may change the list. */
export const getAllHeroEquipQuality = (): E_HeroEquipQuality[] => [
  E_HeroEquipQuality.Green,
  E_HeroEquipQuality.Blue,
  E_HeroEquipQuality.Purple,
  E_HeroEquipQuality.Orange,
  E_HeroEquipQuality.Red,
];

/** Keys of the player's weapon table. */
export enum E_WeaponType {
  PoDao = 1000,
  HeiJingQuanBi = 1001,
  PaoPaoQiang = 1002,
  HeiDongMoDaoShu = 1003,
  BingShuangZhiJian = 1004,
  MoYinQin = 1005,
  EnumCount = 1006,
}

export enum E_WeaponRating {
  None = 0,
  ARank = 1,
  SRank = 2,
  SSRank = 3,
  SSSRank = 4,
}

export const WeaponRatingName = ['', 'A', 'S', 'SS', 'SSS'];

export enum E_WeaponUnlockType {
  DiamondBuy = 1,
  CashBuy = 2, // gained by recruiting
  AdUnlock = 3, // after a number of ads
  ActivityUnlock = 4,
}

/** Which parameter of a passive skill grows, by which other one for each quench level, and which one caps it. */
export const SKILL_GROWTH: Readonly<Record<number, readonly [grows: number, by: number, cap?: number]>> = {
  1: [1, 2],
  2: [1, 2],
  3: [1, 2],
  4: [0, 1],
  5: [0, 1],
  6: [0, 1],
  7: [0, 1],
  8: [1, 2, 3],
  9: [1, 3],
  10: [1, 2, 3],
  11: [1, 3],
  12: [1, 3],
  13: [0, 2],
  14: [1, 2],
  15: [1, 2],
};
