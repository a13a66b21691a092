// The board: boards, cells, actions and events.

/** The halls have the numbers of their venue type. */
export enum E_MGChessboardType {
  Street_Chessboard = 0,
  FightHall_Chessboard = 1,
  GravityChamber_Chessboard = 2,
  AbilityChamber_Chessboard = 3,
  Bathroom_Chessboard = 4,
  TherapyRoom_Chessboard = 5,
}

/** What the player's piece still has to do; also the kinds of the board's log. */
export enum E_MiniWorldAction {
  None = 0,
  Run = 1, // move on, or back when the steps are negative
  GetRes = 2,
  LoseRes = 3,
  RandomEvent = 4,
  Prison = 5,
  TreasureHunt = 6,
  PVP = 7, // a raid on another player's board
  GetShield = 8,
  Transportation = 9, // a journey to another place
  Rent = 10,
}

export enum E_MiniWorldCellType {
  Start = 1,
  Prison = 2,
  Imprison = 3,
  Park = 4,
  KickTheGuild = 5, // the raid on another player's board
  RandomEvent = 6,
  Defense = 7,
  Tax = 8,
  QuantumTax = 9,
  HappyFund = 10,
  DeviceArea = 101,
  BlockParty = 901,
  BlockBuilding = 902,
  Transportation = 903,
  MassiveCoins = 904,
  ResCell = 910,
  SpecialResCell = 911,
}

/** Keys of the table of board constants. */
export enum E_MiniWorldConstant {
  StreetRewardBasic = 401,
  StreetRewardRatio = 402,
  DeviceRewardRatio = 602,
  defendAddHp = 701,
  PassportRewardAdd = 1101,
  PassportDiceAdd = 1102,
  PassportStartPointAdd = 1103,
}

export enum E_MiniWorldEventType {
  GetRes = 101,
  LoseRes = 102,
  Forward = 201,
  Backward = 202,
  ForwardToType = 203,
  TimeLimitTask = 301,
  TimeLimitCellReward = 302,
  TimeLimitDoubleReward = 303,
  TimeLimitExtraRentPlayer = 304,
}

/** Events that a board, a cell or a piece raises on itself. */
export enum E_MiniWorldEvent {
  None = 10000,
  Destroy = 10001,
  MoveChess = 10002,
  PopBlock = 10003, // (cell): the piece arrives on a cell
  ReachBlock = 10004, // (cell, stopped)
  ChangeRes = 10005,
  Transportation = 10006,
  RentDestroyTenant = 10007, // (cell)
  AddNewTenant = 10008,
  TouchStart = 10009,
  TouchMove = 10010,
  TouchEnd = 10011,
  OutWnd = 10012, // clears the piece's mark of an open window
}

/** Tuning numbers of the board. Tests may change them. */
export const E_MiniWorldConfig = {
  Test_Cell_Type: 0, // above 0: each roll leads to the next cell of this kind
  ChessBoardDy: 18,
};
