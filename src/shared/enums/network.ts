// Codes of the connection, pushed commands, and states of the servers.

/** Commands that the game server pushes. */
export enum E_Command {
  AsyncMail = 1,
  UnlockCustomer = 2, // (customer ids)
  AsyncPlayer = 3, // the player changed outside of a reply
  NoticeBar = 4,
  TimeGiftPackage = 5, // a time-limited gift was triggered
  PushCustomer = 6,
  AsyncRedPoint = 7, // (E_RedPointType)
  AsyncRankData = 8,
  AsyncActivity = 9,
  ForceOffline = 10,
  MeetingStar = 11,
  UpdateRank = 12,
  PaySuccess = 13,
}

/** States in the list of servers. */
export enum E_ServerStatus {
  Unopened = 0,
  Maintenance = 1,
  New = 2,
  Good = 3,
  Full = 4,
  EnumCount = 6,
}

export enum E_Status {
  Invalid = 0,
  Normal = 1,
}

/** Commands of developers. */
export enum E_GmCmd {
  Start = 0,
  OneClickClaimAdd = 1,
  AddRes = 2,
  AddProperty = 3,
  UnlockVenue = 4,
  UnlockCustomer = 5,
  UnlockHero = 6,
  UnlockWeapon = 7,
  PassBattleLLevel = 8,
  SendMail = 9,
  AddHeroAgentExp = 10,
  UnlockFeature = 11,
  PushRecruitHero = 12,
  SetAllHeroStartAndLevel = 13,
  ActiveTalentSkill = 14,
  SetCustomerFavorability = 15,
  SkipMainTask = 16,
  AddAdCount = 17,
  SendMessage = 18,
  CreateEvent = 19,
  CopyPlayerData = 20,
  JoinPvp = 21,
  SendTimeGiftPackage = 22,
  PushHeroTask = 23,
  SetMiniWorldLevel = 24,
  RecvReward = 25,
  Challenge = 26,
  MinWorldTestDice = 27,
  DominatorChallenge = 28,
  BattleInvasion = 29,
  EventLevel = 30,
  TimeSpaceRelicsLevel = 31,
  MeetingStar = 32,
  EnumCount = 33,
}

export enum E_HotUpdateStatus {
  Check = 0,
  Start = 1,
  Doing = 2, // progress, or an error that is tried again
  Complete = 3, // also when there was nothing to do
  Failed = 4,
}

/** Close codes of a socket. */
export enum E_WsCode {
  CLOSE_NORMAL = 1000,
  CLOSE_GOING_AWAY = 1001,
  CLOSE_PROTOCOL_ERROR = 1002,
  CLOSE_UNSUPPORTED = 1003,
  UNSUPPORTED_DATA = 1007,
  POLICY_VIOLATION = 1008,
  CLOSE_TOO_LARGE = 1009,
  MISSING_EXTENSION = 1010,
  INTERNAL_ERROR = 1011,
  SERVICE_RESTART = 1012,
  TRY_AGAIN_LATER = 1013,
  BAD_GATEWAY = 1014,
}

/** Why a server ended the connection. */
export enum E_ConnectCloseCode {
  RemoteLogin = '-1', // the account signed in elsewhere
  ServerClose = '-2',
}

/** Messages of the raw socket. */
export enum E_Proto {
  GetServerTime = 0,
  OtherTest = 1,
  GMCMD = 2,
  EnumCount = 3,
}

/** Events of the raw socket. */
export enum NetEvent {
  ERROR = 'net_error',
  COMPLETE = 'net_complete',
  PROGRESS = 'net_progress',
  MESSAGE = 'net_message',
  OPEN = 'net_open',
  CLOSE = 'net_close',
}
