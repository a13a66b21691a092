/** The guild's screens: their pages, entrances and states. */

export enum E_GuildShowInfo {
  RecommendGuild = 1,
  CreateGuild = 2,
}

export enum E_GuildMemberInfo {
  MemberInfo = 1,
  LeagueInfo = 2,
}

export enum E_GuildManagePage {
  Manage = 1,
  Apply = 2,
}

export enum E_GuildConfirmType {
  None = 0,
  MemberAppointment = 1,
  KickOutMember = 2,
  QuitGuild = 3,
}

export enum E_RedPacketState {
  Receive = 1, // just grabbed
  IsReceived = 2,
  CannotReceive = 3,
}

/** Entrances on the guild's map. */
export enum E_GuildEnter {
  Info = 1,
  RedPacket = 2,
  Cooperation = 3,
  Task = 4,
  Store = 5,
}

/** Where members stroll on the map. */
export enum E_GuildPlayerMoveType {
  Route1 = 1,
  Route2 = 2,
  Route3 = 3,
  Route4 = 4,
  Route5 = 5,
  Route6 = 6,
  Route7 = 7,
}
