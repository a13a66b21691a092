/** The player's own state in his guild. The guild itself is asked for by the guild's screens. */
import { stateRecord } from '../StateRecord';
import { Bool, Long, map, records, Text, Uint32 } from '../stateFields';
import { TaskInfo } from './task';

export class GuildMgr extends stateRecord('GuildMgr', {
  guildId: [0, Text],
  exitTime: [1, Long],
  dailyTask: [2, records(Uint32, () => TaskInfo)],
  dailyTaskUpdateTime: [3, Long],
  weeklyTask: [4, Uint32],
  weeklyTaskUpdateTime: [5, Long],
  isRecvWeeklyTaskReward: [6, Bool],
  redPacket: [7, records(Uint32, () => TaskInfo)], // by kind; received means sent
  recvRedPacketCount: [8, Uint32],
  recvDiamondCount: [9, Uint32],
  sendRedPacketCount: [10, Uint32],
  pushHelpCount: [11, Uint32],
  pushHelpTime: [12, Long], // of the present wish, 0 when there is none
  isBargain: [13, Bool],
  isBuyGoods: [14, Bool],
  recvprocessRewardLog: [15, map(Uint32, Bool)],
}) {}
export const E_GuildMgr = GuildMgr.index;
