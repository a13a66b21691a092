// Achievements are ladders: of each the lowest step that was not rewarded yet shows.
import { MathUtils } from '../../api/math/MathUtils';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDAchievementQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_TaskMgr, TaskMgr } from '../../data/struct';
import { animate, type SceneNode } from '../../engine';
import { CEAchievementQuest } from '../../shared/excel_extend/task';
import { SDTask } from '../../shared/server_data/SDTask';
import { WndGetRewardAd } from '../com/WndGetRewardAd';
import { swing } from '../kit/claims';
import { fill } from '../kit/fill';
import { rows } from '../kit/rows';
import { isOffered } from '../kit/tasks';

const STAR_MS = 500;
const ICON_Z = 5;

/**
 * Progress is kept by achievementId, which is not the questId that the reward window is opened
 * with.
 */
const progressOf = ({ achievementId }: CDAchievementQuest): number => SDTask.getAchievementTaskProcess(MyServer.sdPlayer, achievementId);
/**
 * Capped at 1, so that all finished steps tie in the sorting however far they overshot: 30 of 20
 * gives 1, 5 of 20 gives 0.25.
 */
const shareOf = (quest: CDAchievementQuest): number => Math.min(progressOf(quest) / quest.target, 1);

/** Those nearest to their reward first. */
export function getAchievementTaskList(): CDAchievementQuest[] {
  // From the keys of each ladder getAchievementId picks the step to show. A ladder without such a
  // step, or of a type that isn't offered, yields an empty list and vanishes. The share is worked
  // out once here, so sorting doesn't ask for the progress again at each comparison.
  const steps = CEAchievementQuest.achievementQuestMap.getValues().flatMap((ladder) => {
    const quest = ladder.get(SDTask.getAchievementId(MyServer.sdPlayer, ladder.getKeys()));
    return quest && isOffered(quest.questType) ? { quest, share: shareOf(quest) } : [];
  });
  // Equal shares fall back on the lower achievementId, which keeps the order steady from one
  // drawing to the next.
  return steps.sort((a, b) => b.share - a.share || a.quest.achievementId - b.quest.achievementId).map(({ quest }) => quest);
}

export function showAchievements(page: SceneNode): void {
  const on = [[TaskMgr, E_TaskMgr.ACHIEVEMENT_TASK_REWARD_LOG]] as const;
  // Taking a reward changes the log, and the list is then made anew with the next step of that
  // ladder in it.
  rows(page, 'scroll_view_root', 'task_box', getAchievementTaskList, showStep, { on, paddingTop: 10, cellDy: 15, panel: 'main_box' });
}

function showStep(cell: SceneNode, quest: CDAchievementQuest): void {
  const { questId, questTypeTxt, questLevel, questTxt, target } = quest;
  const share = shareOf(quest);
  const isDone = share >= 1;
  const big = StringUtils.getBigNumberShow;
  // The count is capped at the target like the bar, so 30 of 20 reads 20/20.
  fill(cell, {
    task_name: `${questTypeTxt} Lv.${questLevel}`,
    task_desc: questTxt,
    task_progress: share,
    progress_num: `${big(Math.min(progressOf(quest), target))}/${big(target)}`,
  });
  // For an unfinished step this is just false, so a tap on the cell does nothing. A tap on the
  // icon tells the reason instead.
  const open = (): unknown => isDone && WndGetRewardAd.open(questId);
  Button.setDefaultListener(cell, open, 'none');

  const icon = NodeUtils.need(cell, 'receive_box/icon');
  fill(icon, { '': () => (isDone ? open() : SuspendTip.add('当前任务未达成条件')) });
  icon.gray = !isDone;
  icon.zIndex = isDone ? ICON_Z : 0;
  swing(icon, isDone);
  // The loop belongs to the cell. While the icon is hidden, for instance with its tab, the beat
  // passes without a star.
  if (isDone) ITimer.loop(STAR_MS, cell, () => icon.activeInHierarchy && addStar(icon, NodeUtils.need(cell, 'cj_star')));
}

function addStar(icon: SceneNode, template: SceneNode): void {
  const star = NodeUtils.instantiate(template);
  star.active = true;
  // The star goes to the icon's parent, so its place is counted from the icon's own position: with
  // a width of 80 it lands up to 40 to either side. As a sibling it doesn't take over the icon's
  // rotation or scale, and its z of 6 puts it above the icon's 5.
  star.x = icon.x + MathUtils.random(-icon.width / 2, icon.width / 2);
  star.y = icon.y + MathUtils.random(-icon.height / 2, icon.height / 2);
  icon.parent?.addChild(star, ICON_Z + 1);
  // The star is gone after 0.26 seconds, before the next beat at 0.5, so stars don't pile up.
  animate(star, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.26 }, () => star.destroy()]);
}
