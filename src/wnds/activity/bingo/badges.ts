// Badges of bingo.
import { CDBingoConnect } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import { CEBingoProgress, CEBingoQuest } from '../../../shared/excel_extend/activity';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { isOffered } from '../../kit/tasks';
import { addRedPointRules, isUntaken, oneOrAny } from '../../utils/red_point/rules';

/** Activities and rounds without rewards of their own have those of the last one. */
function canTakeBingo(player: Player): boolean {
  const lines = SDActivity.getBingoLineCount(player);
  if (!lines || !SDActivity.isValid(player, E_ServerActivityType.Bingo)) return false;
  const { bingoActivity } = player.activityMgr;
  const isLineOpen = (line: number): boolean =>
    bingoActivity.getLineRewardLog(line) <= 0 && SDActivity.isCanRecvBingoLineReward(player, line);
  if (CDBingoConnect.dataMap.getKeys().some(isLineOpen)) return true;
  const { rewardMap } = CEBingoProgress;
  const rounds = rewardMap.get(player.activityMgr.getActivityInfo(E_ServerActivityType.Bingo)?.id ?? 0) ?? rewardMap.getValues().at(-1);
  const rewards = (rounds?.get(bingoActivity.roundIndex) ?? rounds?.getValues().at(-1))?.getValues() ?? [];
  return rewards.some(({ id, progress }) => progress <= lines && bingoActivity.getProgressRewardLog(id) <= 0);
}

/** The last quest of a page has no badge. */
const canTakeBingoTask = oneOrAny(
  () => CEBingoQuest.catalogueTaskMap.getKeys(),
  (player, page) => {
    const quests = CEBingoQuest.catalogueTaskMap.get(page)?.getValues() ?? [];
    return quests.slice(0, -1).some(({ questId, questType, target }) => {
      const task = player.activityMgr.bingoActivity.getTask(questId);
      return !!task && isOffered(questType) && isUntaken(task) && SDTask.getBingoTaskProcess(player, questId) >= target;
    });
  },
);

addRedPointRules({
  [K.GameBingoReward]: canTakeBingo,
  [K.GameBingoTask]: (player, page) => SDActivity.isValid(player, E_ServerActivityType.Bingo) && canTakeBingoTask(player, page),
});
