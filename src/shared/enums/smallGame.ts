// Small games of the halls and of the street.

export enum E_VenueGameType {
  ConnectGame = 1001,
  Game2048 = 2001,
}

/** Games that end with a score. */
export enum E_SmallGameType {
  None = 0,
  Barbecue = 1001,
  Basketball = 2001,
  Library = 3001,
}

/** Values that a cell of the tile game holds. */
export enum E_ItemValueType {
  GridType = 0,
  RewardType = 1,
  ResId = 2,
  Num = 3,
}
