// Badges of tasks for a limited time.
import { E_ServerActivityType, E_RedPointType as K } from '../../shared/enums';
import { CELimitTimeActQuest } from '../../shared/excel_extend/activity';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDTask } from '../../shared/server_data/SDTask';
import { addRedPointRules, isUntaken } from '../utils/red_point/rules';

addRedPointRules({
  // A category of null asks for all pages together, under isValid; a page number asks for that
  // page, under isCanShow.
  [K.LimitTimeTaskReceive](player, category) {
    const pages = CELimitTimeActQuest.taskCategoryMap.get(player.activityMgr.limitTimeTaskActivity.id);
    // On the last day only the sprints lead there.
    const isOpen = category === null ? SDActivity.isValid : SDActivity.isCanShow;
    // isOpen is called without SDActivity in front, so neither of the two methods gets it as its
    // "this".
    if (!pages || !isOpen(player, E_ServerActivityType.LimitTimeTask)) return false;
    const isDone = ({ questId, target }: { questId: number; target: number }): boolean =>
      isUntaken(player.activityMgr.limitTimeTaskActivity.getTask(questId)) && SDTask.getLimitTimeTaskProcess(player, questId) >= target;
    // A page the map lacks gives undefined, which some() counts as nothing to take.
    return (category === null ? pages.getKeys() : [category]).some((page) => pages.get(page)?.getValues().some(isDone));
  },
});
