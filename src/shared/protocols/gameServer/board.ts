// The board game.
import { flag, int, json, list, optional, real, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, PlayerSummary, reward } from './common';

const Event = record({
  createTime: uint,
  playerInfo: optional(PlayerSummary),
  action: uint,
  actionParam: optional(real),
  resNumArr: list(real),
});

/** Another player's treasure: what the three kinds hold, and which of them is found. */
const Hunt = record({ player: PlayerSummary, rewardArr: list(real), rewardIndex: optional(uint) });

/** A stop of the piece. One roll may lead to several. */
const Landing = record({
  stepNum: int, // from the stop before, below 0 backwards
  action: uint, // E_MiniWorldAction
  actionParam: optional(uint), // how many shields there were
  reward, // what was gained, or lost
  eventId: optional(uint),
  hunt: optional(Hunt),
});

export const board = {
  'mini_world/MWDice': call(
    { multiple: uint, testDiceNumArr: optional(list(uint)) },
    { diceNumArr: list(uint), order: reward, passStart: reward, landings: list(Landing) },
  ),
  'mini_world/MWLevelUp': call({}, {}),
  'mini_world/MWDiceInImprison': call({}, { diceNumArr: list(uint), fine: optional(real) }),
  'mini_world/MWUpdateTenant': call({}, { newTenantCellArr: optional(list(uint)) }),
  'mini_world/MWGetLog': call({}, { logList: list(Event) }),
  'mini_world/MWMiniGameInfo': call({ seq: int }, { totalReward: optional(real), isRecvReward: optional(flag) }),
  'mini_world/MWMiniGameStart': call({ buyMethod: uint, isReborn: flag }, {}),
  'mini_world/MWMiniGameUploadResult': call({ score: real }, { newRank: int }),
  'mini_world/MWRecvMiniGameReward': claim({}),
  'mini_world/MWPVPChallenge': call({ playerId: text }, { hasDefend: optional(flag), opponent: json, otherPlayer: list(PlayerSummary) }),
  'mini_world/MWPVPResult': claim({ isWin: flag }),
  'mini_world/MWRecvPassportReward': claim({ id: uint }),
  'mini_world/MWRecvDailyTaskReward': claim({ taskId: uint }),
  'mini_world/MWRecvDailyTaskProcessReward': claim({ rewardId: uint }),
  'mini_world/MWRecvLevelReward': claim({ level: uint }),
};
