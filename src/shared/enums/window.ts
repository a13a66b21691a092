// Kinds and pages of windows that several features open.

/** Buttons of the question box. */
export enum E_ConfirmWndType {
  ConfirmCancel = 0,
  Notify = 1, // one button
  PurchasePassLevel = 2, // also shows the player's diamonds
  ReLoginGame = 3,
  PackageUpdate = 4, // one button, which leads to the download
  UsingBelongPiece = 5, // can be silenced for the rest of the day
}

/** Windows that open by themselves, one at a time; their turns come in this order. */
export enum E_MutualExclusionWnd {
  None,
  OfflineReward,
  SevenDayLogin,
  PlayerLevelUp,
  FirstCharge,
  CustomerStore,
  FeastHero,
  FeastWeapon,
  RelicGoodsPost,
  TimeTreasurePost,
  LimitGift,
  LimitGift_NoRes,
  PlotDialogue,
  PlayerSkinUnlock,
  MansionSkinUnlock,
  MonopolyCellLevelup,
  MonopolyLog,
  EnumCount,
}

/** What the player's level is too low for. */
export enum E_LevelLessType {
  HeroTotalLevel = 1,
  BuildBuilding = 2,
}

/** Pages of the game guide. */
export enum E_WndGameStrategy {
  get_way = 1,
  improve_profit = 2,
  daily_work = 3,
  PlayerLevel = 4,
}

/** Tabs of the gifts for the moment. */
export enum E_LimitGiftPermanent {
  HeroStartUp = 1,
  WeaponStartUp = 2,
  PlayerLevelUp = 3,
  PassChapter = 4,
  CustomerStore = 5, // the customers' showcase
}
