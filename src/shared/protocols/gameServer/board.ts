// The board game.
import { flag, int, json, list, optional, real, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, PlayerSummary } from './common';

const Event = record({
  createTime: uint,
  playerInfo: optional(PlayerSummary),
  action: uint,
  actionParam: optional(real),
  resNumArr: list(real),
});

export const board = {
  'mini_world/MWLevelUp': call({}, {}),
  'mini_world/MWDiceInImprison': call({}, { diceNumArr: list(uint), fine: optional(real) }),
  'mini_world/MWUpdateTenant': call({}, { newTenantCellArr: optional(list(uint)) }),
  'mini_world/MWGetLog': call({}, { logList: list(Event) }),
  'mini_world/MWMiniGameInfo': call({ seq: int }, { totalReward: optional(real), isRecvReward: optional(flag) }),
  'mini_world/MWMiniGameStart': call({ buyMethod: uint, isReborn: flag }, {}),
  'mini_world/MWMiniGameUploadResult': call({ score: real }, { newRank: int }),
  'mini_world/MWPVPChallenge': call({ playerId: text }, { hasDefend: optional(flag), opponent: json, otherPlayer: list(PlayerSummary) }),
  'mini_world/MWRecvDailyTaskReward': claim({ taskId: uint }),
  'mini_world/MWRecvDailyTaskProcessReward': claim({ rewardId: uint }),
  'mini_world/MWRecvLevelReward': claim({ level: uint }),
};
