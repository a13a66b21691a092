// Rewards for tasks. Each category has its own rules for who may have them.
import { ITimer } from '../../src/api/timer/ITimer';
import { CDAchievementQuest } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_MsgCode, E_RewardType, E_TaskCategory } from '../../src/shared/enums';
import { CEAchievementQuest } from '../../src/shared/excel_extend/task';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { grant } from '../goods';
import { serve } from '../serve';

/** Marks the task as done with and gives its reward, or says why not. */
type Claim = (player: Player, taskId: number, param?: number) => E_MsgCode | ReturnType<typeof grant>;

export const taskClaims: Partial<Record<E_TaskCategory, Claim>> = {
  /** With a parameter of 1 the player has seen an advertisement for more. */
  [E_TaskCategory.Achievement](player, questId, param) {
    const quest = CDAchievementQuest.getData(questId);
    const ladder = quest && CEAchievementQuest.achievementQuestMap.get(quest.achievementId);
    if (!ladder || SDTask.getAchievementId(player, ladder.getKeys()) !== questId) return E_MsgCode.DataNotFound;
    if (SDTask.getAchievementTaskProcess(player, quest.achievementId) < quest.target) return E_MsgCode.ConditionNotMet;
    player.taskMgr.putAchievementTaskRewardLog(questId, ITimer.getServerTime());
    const { rewardItem, rewardNum, advertReward, advertRewardNum } = quest;
    const ids = param === 1 ? [...rewardItem, ...advertReward] : rewardItem;
    const counts = param === 1 ? [...rewardNum, ...advertRewardNum] : rewardNum;
    return grant(
      player,
      ids.map(() => E_RewardType.Res),
      ids,
      counts,
    );
  },
};

serve('task/RecvTaskReward', (player, { taskCategory, taskId, param }) => {
  const claim = taskClaims[taskCategory as E_TaskCategory];
  return claim ? claim(player, taskId, param) : E_MsgCode.ParamError;
});
