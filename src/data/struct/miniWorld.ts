/** The board mode: one state for the board of a hall, one for the street's. */
import { stateRecord } from '../StateRecord';
import { Bool, Int32, Long, map, record, records, Text, Uint8, Uint16, Uint32 } from '../stateFields';
import { TaskInfo } from './task';

export class MiniWorldMgr extends stateRecord('MiniWorldMgr', {
  level: [0, Uint8],
  shieldCount: [1, Uint8],
  isInStreet: [2, Bool],
  normalWorld: [3, record(() => MiniWorldData)],
  streetWorld: [4, record(() => MiniWorldData)],
  dailyTask: [5, record(() => MiniWorldDailyTask)],
  limitActivity: [6, record(() => MiniWorldLimitActivity)],
  recvLevelRewardLog: [7, map(Uint32, Long)],
  miniGame: [8, record(() => MiniWorldMiniGame)],
  isRolledDice: [9, Bool],
  isRunedCircle: [10, Bool],
  lastDiceNum: [11, Uint32],
  sameDiceNum: [12, Uint32],
  isCanAutoDice: [13, Bool],
}) {}
export const E_MiniWorldMgr = MiniWorldMgr.index;

export class MiniWorldData extends stateRecord('MiniWorldData', {
  worldId: [0, Uint8], // E_MGChessboardType
  pos: [1, Uint16], // number of the cell
  action: [2, Uint8], // the pending E_MiniWorldAction
  actionParam: [3, Uint8],
  circle: [4, Uint16],
  multiple: [5, Uint8],
  tenantPlayer: [6, records(Uint32, () => TenantPlayer)], // by cell
  stepNum: [7, Int32], // cells still to go, below 0 backwards
  opponentId: [8, Text],
  lastEventType: [9, Uint32],
  limitEvent: [10, records(Uint32, () => MiniWorldEvent)],
}) {}
export const E_MiniWorldData = MiniWorldData.index;

/** A timed event. `E_MiniWorldEvent` are the board's own events; the numbers of this record stand in its `index`. */
export class MiniWorldEvent extends stateRecord('MiniWorldEvent', { id: [0, Uint32], endTime: [1, Long], data: [2, Uint32] }) {}

export class MiniWorldMiniGame extends stateRecord('MiniWorldMiniGame', { startTime: [0, Long] }) {}
export const E_MiniWorldMiniGame = MiniWorldMiniGame.index;

/** Another player who rents a cell. */
export class TenantPlayer extends stateRecord('TenantPlayer', {
  playerId: [0, Text],
  nickname: [1, Text],
  avatar: [2, Uint32],
  avatarFrame: [3, Uint32],
  title: [4, Uint32],
}) {}

export class MiniWorldDailyTask extends stateRecord('MiniWorldDailyTask', {
  dailyTask: [0, records(Uint8, () => TaskInfo)],
  taskIntegral: [1, Uint32], // points of the week
  recvIntegralLog: [2, map(Uint32, Long)],
}) {}
export const E_MiniWorldDailyTask = MiniWorldDailyTask.index;

export class MiniWorldLimitActivity extends stateRecord('MiniWorldLimitActivity', {
  activityId: [0, Uint32],
  activityIntegral: [1, Uint32],
  endTime: [2, Long],
  passportFreeRewardLog: [3, map(Uint32, Bool)],
  passportAdvanceRewardLog: [4, map(Uint32, Bool)],
}) {}
export const E_MiniWorldLimitActivity = MiniWorldLimitActivity.index;
