// Lessons about the business rank: where it is, and how it rises.
import { CDMainQuest } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_Guide_Main, E_Guide_Short_2, E_TaskType } from '../../../shared/enums';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDFeature } from '../../../shared/server_data/SDFeature';
import { SDTask } from '../../../shared/server_data/SDTask';
import { isNodeShown } from '../../new_guide/guideNodes';
import { lesson } from '../../new_guide/lessons';
import { hasQuest, isHome } from '../../new_guide/moments';
import { end, inOrder, line, press, show, tip, toMansion, unless, ZONE } from '../../new_guide/stages';

/**
 * Finds the quest by its type, so no quest id is fixed in the code. Without such a quest the id is
 * 0.
 */
const rankQuest = (): number =>
  CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.BusinessLevel)?.questId ?? 0;
/**
 * The distance runs from the current quest to the rank quest: 1 just before it, negative once it
 * is behind. An unknown distance counts as 0, and so as not passed.
 */
const hasPassedRankQuest = (player: Player): boolean => (SDFeature.getQuestDistance(player, rankQuest()) ?? 0) < 0;

/** The quest before it is done, and its reward waits. */
function isRankNext(player: Player): boolean {
  const [current] = player.taskMgr.getMainTaskKeys();
  // Without a row the target is Infinity, which no progress reaches, so the lesson does not start.
  const target = CDMainQuest.getData(current)?.target ?? Infinity;
  return SDFeature.getQuestDistance(player, rankQuest()) === 1 && SDTask.getMainTaskProcess(player, current) >= target;
}

lesson(E_Guide_Main.Short_2, E_Guide_Short_2.RecvMainTaskRewardForBusinessRank, {
  // Holding the rank quest is enough to end this lesson, because the player has then moved on from
  // the quest whose reward it points to.
  done: (player) => hasPassedRankQuest(player) || hasQuest(player, E_TaskType.BusinessLevel),
  ready: (player) => isHome() && isRankNext(player),
  stages: inOrder([toMansion, (s) => s.light('guide_goto_click_main_task').told('guide_goto_click_main_task', s.next), end]),
});

lesson(E_Guide_Main.Short_2, E_Guide_Short_2.BusinessRankOpen, {
  done: hasPassedRankQuest,
  ready: (player) => isHome() && hasQuest(player, E_TaskType.BusinessLevel),
  stages: inOrder([
    press('enter_business_rank'),
    show('show_business_rank_level', 800001),
    show('show_business_rank_add', 800002),
    press('btn_business_level'),
    show('business_rank_levelup_condition_list', 800003, { ...ZONE, about: 'btn_business_rank_levelup' }),
    tip(800004, { at: 'btn_business_rank_levelup', about: 'business_rank_levelup_condition_list' }),
    end,
  ]),
});

/**
 * The level-up button belongs to the upgrade window, so its being shown means that window is open.
 */
const isRating = (): boolean => isNodeShown('btn_business_rank_levelup');
lesson(E_Guide_Main.Short_2, E_Guide_Short_2.BusinessRankLevelUp, {
  done: hasPassedRankQuest,
  // Either place will do, because the two presses that lead from home to the upgrade window are
  // left out when its button is already shown.
  ready: (player) => (isHome() || isRating()) && hasQuest(player, E_TaskType.BusinessLevel) && SDBusiness.isCanLevelUp(player),
  stages: inOrder([
    line(300001),
    unless(isRating, press('enter_business_rank')),
    unless(isRating, press('btn_business_level')),
    show('show_business_rank_update', 700001),
    show('business_rank_levelup_condition_list', 700002, { ...ZONE, about: 'btn_business_rank_levelup' }),
    (s) =>
      s
        .light('btn_business_rank_levelup', {}, undefined, () => s.tip(700003, null, { about: 'business_rank_levelup_condition_list' }))
        .told('btn_business_rank_levelup', s.next),
    end,
  ]),
});
