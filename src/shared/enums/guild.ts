// The guild: jobs, flags and its log.

/** The lower the number, the higher the rank. */
export enum E_GuildJob {
  President = 1,
  VicePresident = 2,
  Officer = 3,
  Member = 4,
  EnumCount = 5,
}

/** The pieces that a guild's flag is made of. */
export enum E_GuildFlagType {
  Shape = 1,
  Icon = 2,
  Color = 3,
}

export enum E_GuildLog {
  Create = 1,
  LevelUp = 2,
  Join = 3,
  Remove = 4,
  Exit = 5,
  AppointJob = 6,
  EnumCount = 7,
}
