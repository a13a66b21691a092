/** Switches for developers: anything but 0 shows that part of the mansion whatever the player has, or more often. */
export const E_ME_Show = {
  /** 1 for day, 2 for night. */
  DayNight: 0,
  HouseLizard: 0,
  Chomper: 0,
  FlyCar: 0,
  Meteorite: 0,
  Plane: 0,
  Bird: 0,
  MansionDesk: 1,
  FightingHall: 0,
  Gravity: 0,
  Ability: 0,
  BathRoom: 0,
  Therapy: 0,
  Monopoly: 0,
  PiggyBankCat: 0,
  /** A hall that is finished a few seconds after the mansion shows. Halls then open without the server. */
  DebugUnlockVenue: 0,
};
