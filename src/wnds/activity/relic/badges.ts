// Badges of the relics of the season.
import { CDRelicBasic } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import { CERelicPassportReward, CERelicQuest } from '../../../shared/excel_extend/activity';
import { periodOf, SDActivity } from '../../../shared/server_data/SDActivity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { addRedPointRules, isFreeThere, loggedCount } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';

function canTakeRelicTask(player: Player): boolean {
  // A closed activity gives chapter 0 and so leaves by the same test as a player without a present
  // chapter.
  const chapter = ButtonActiveUtils.RelicGoodsState() ? SDActivity.getRelicCurrentChapter(player) : 0;
  if (!chapter) return false;
  const { relicActivity } = player.activityMgr;
  // With a target of 5, progress of 5 counts and 4 does not; once the reward is in the log the
  // task no longer counts.
  const isDone = ({ id, target }: { id: number; target: number }): boolean =>
    relicActivity.getTaskRewardRecvLog(id) <= 0 && SDTask.getRelicTaskProcess(player, id) >= target;
  // The chapter's own reward or a single task is enough. Only tasks of the present chapter are
  // looked at.
  return SDTask.isRelicCanRecvChapterReward(player, chapter) || !!CERelicQuest.task.get(chapter)?.some(isDone);
}

/** With the advanced pass only its rewards count. */
function canTakeRelicPass(player: Player): boolean {
  const { relicActivity } = player.activityMgr;
  if (!ButtonActiveUtils.RelicGoodsState()) return false;
  // The pass moves on by task rewards taken, not by tasks finished, so taking a task's reward can
  // light this badge in turn.
  const done = loggedCount(relicActivity.taskRewardRecvLog);
  const taken = SDActivity.isRelicPassportValid(player) ? relicActivity.passportAdvanceRewardLog : relicActivity.passportFreeRewardLog;
  const levels = CERelicPassportReward.levelReward.get(periodOf(player, E_ServerActivityType.Relic)) ?? [];
  // A level that needs 10 tasks counts from the tenth taken reward on, until its id is in the
  // chosen log; an id missing there reads as 0, not taken.
  return levels.some(({ id, needCompleteTaskCount }) => needCompleteTaskCount <= done && (taken.get(id) ?? 0) <= 0);
}

addRedPointRules({
  [K.RelicGoodsTaskReward]: canTakeRelicTask,
  [K.RelicGoodsPassportReward]: canTakeRelicPass,
  [K.RelicGoodsFreeGift](player) {
    // A period without a row or without daily goods leaves this undefined, which gives no badge.
    const goods = CDRelicBasic.getData(periodOf(player, E_ServerActivityType.Relic))?.everyDayGoodsId;
    return ButtonActiveUtils.RelicGoodsState() && !!goods?.some((id) => isFreeThere(player, id));
  },
  [K.RelicGoodsDailyClick]: () => ButtonActiveUtils.RelicGoodsState() && !seenMarks.relicGoods.isResting,
});
