// Badges of bingo.
import { CDBingoConnect } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import { CEBingoQuest } from '../../../shared/excel_extend/activity';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { isOffered } from '../../kit/tasks';
import { addRedPointRules, isUntaken, oneOrAny } from '../../utils/red_point/rules';
import { currentTrack } from './rounds';

/**
 * Looks for any reward not yet taken, first of the single lines, then of the track. It takes the
 * player as an argument instead of reading MyServer.
 */
function canTakeBingo(player: Player): boolean {
  const lines = SDActivity.getBingoLineCount(player);
  // With no full line there is nothing to collect in either place, so the tables need not be
  // searched.
  if (!lines || !SDActivity.isValid(player, E_ServerActivityType.Bingo)) return false;
  const { bingoActivity } = player.activityMgr;
  const isLineOpen = (line: number): boolean =>
    bingoActivity.getLineRewardLog(line) <= 0 && SDActivity.isCanRecvBingoLineReward(player, line);
  if (CDBingoConnect.dataMap.getKeys().some(isLineOpen)) return true;
  // A step counts once the number of lines has reached it: with 3 lines, steps at 2 and 3 qualify
  // and one at 4 doesn't.
  return currentTrack(player).some(({ id, progress }) => progress <= lines && bingoActivity.getProgressRewardLog(id) <= 0);
}

/** The last quest of a page has no badge. */
const canTakeBingoTask = oneOrAny(
  () => CEBingoQuest.catalogueTaskMap.getKeys(),
  (player, page) => {
    const quests = CEBingoQuest.catalogueTaskMap.get(page)?.getValues() ?? [];
    // The last quest is cut off before isOffered() is asked, so it is the last of the table and
    // not the last one visible. Of 4 quests 3 are checked, of a single one none.
    return quests.slice(0, -1).some(({ questId, questType, target }) => {
      const task = player.activityMgr.bingoActivity.getTask(questId);
      // A quest without a record gives no badge, though the window lists it as not taken.
      return !!task && isOffered(questType) && isUntaken(task) && SDTask.getBingoTaskProcess(player, questId) >= target;
    });
  },
);

addRedPointRules({
  [K.GameBingoReward]: canTakeBingo,
  // The season is checked first, so finished tasks show no badge once it is over.
  [K.GameBingoTask]: (player, page) => SDActivity.isValid(player, E_ServerActivityType.Bingo) && canTakeBingoTask(player, page),
});
