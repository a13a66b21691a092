// Badges of the board.

import { CDMiniWorldBasic, CDMiniWorldQuest, CDMiniWorldQuestReward } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BuyItemType, E_MsgCode, E_ResBuyMethod, E_RedPointType as K } from '../../shared/enums';
import { CEMiniWorldLimitAct } from '../../shared/excel_extend/board';
import { dueOfBoardPass, isAnyDue } from '../../shared/server_data/passes';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDTask } from '../../shared/server_data/SDTask';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';

/**
 * Looks up the tier's row in the cycle of the running activity. An unknown activity or tier has no
 * row and so gives no badge.
 */
function canTakeBoardPass(player: Player, tier: number): boolean {
  const { limitActivity } = player.miniWorldMgr;
  const row = CEMiniWorldLimitAct.cycleMap.get(limitActivity.activityId)?.get(tier);
  return !!row && isAnyDue(dueOfBoardPass(player, row));
}

// In the rules made by oneOrAny the first function lists the keys and the second judges a single
// key.
addRedPointRules({
  [K.MonopolyDailyTaskReward]: oneOrAny(
    ({ miniWorldMgr }) => miniWorldMgr.dailyTask.getDailyTaskKeys(),
    (player, slot) => {
      const task = player.miniWorldMgr.dailyTask.getDailyTask(slot);
      const quest = CDMiniWorldQuest.getData(task?.taskId);
      // An empty slot or an unknown quest gives no badge. Otherwise the reward must be untaken and
      // the target reached: with a target of 5, progress 5 counts and 4 does not.
      return !!task && !!quest && task.recvTime <= 0 && SDTask.getMiniWorldDailyTaskProcess(player, quest.questId) >= quest.target;
    },
  ),
  [K.MonopolyDailyProgressReward]({ miniWorldMgr: { dailyTask } }) {
    const rows = CDMiniWorldQuestReward.dataMap.getValues();
    // With 60 points a row at 60 counts and one at 80 does not; a row whose reward was taken is
    // passed over.
    return rows.some(({ id, point }) => point <= dailyTask.taskIntegral && dailyTask.getRecvIntegralLog(id) <= 0);
  },
  [K.MonopolyPassportReward]: oneOrAny(
    ({ miniWorldMgr }) => CEMiniWorldLimitAct.cycleMap.get(miniWorldMgr.limitActivity.activityId)?.getKeys() ?? [],
    canTakeBoardPass,
  ),
  // Only the number of keys matters: index i stands for level i + 1. At level 3 the rewards of
  // levels 1, 2 and 3 are looked at.
  [K.MonopolyWorldLevelReward]: ({ miniWorldMgr }) =>
    CDMiniWorldBasic.dataMap.getKeys().some((_, i) => i < miniWorldMgr.level && miniWorldMgr.getRecvLevelRewardLog(i + 1) <= 0),
  [K.MonopolyHappyFundHaveFreeTimes]: (player) =>
    SDExpendItem.check(player, E_BuyItemType.MiniWorldMiniGame, E_ResBuyMethod.Free).code === E_MsgCode.Success,
});
