/*
 * Shows which cells earn points in the running cycle, how long it lasts and how far the next free
 * reward is. The caller brings the multiplier; all else is read from the activity and its tiers
 * once the prefab is there.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { resIcon } from '../../utils/GameIconUtils';
import { activityOf, showCycleCells, showCycleTime, tiersOf } from './cycle';

export class WndMonopolyRoadToRich extends PrefabUIWnd {
  override init(multiple: number): void {
    this.loadUIPrefab('ui/monopoly/monopoly_road_to_rich', (root) => {
      closable(this);
      showCycleCells(root);
      showCycleTime(this.need('left_time'), false);
      fill(root, { num_text: `${multiple}倍` });
      const activity = activityOf();
      const tiers = tiersOf();
      // The first tier with an untaken free reward counts; when all are taken, the last one stays
      // on show.
      const next = tiers.find(({ id }) => !activity.getPassportFreeRewardLog(id)) ?? tiers.at(-1);
      if (!next) return;
      // Capped at the goal, so 130 points against 100 show as 100/100 and the bar never passes
      // full.
      const points = Math.min(activity.activityIntegral, next.point);
      const isDue = points >= next.point && !activity.getPassportFreeRewardLog(next.id);
      fill(root, {
        'next_box/word': isDue ? '奖励已达成，请到探险通行证领取' : '下一个奖励',
        progress_num: `${points}/${next.point}`,
        progress: points / next.point,
        reward_icon: resIcon(next.rewardItem[0]),
        get_dice_num: next.rewardNum[0],
      });
    });
  }
}
