// The rewards of all boss levels of the campaign; those that wait come first.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDChapterPassReward, CDChapterShowConfig } from '../../data/excel';
import { Chapter } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { byClaim } from '../kit/claims';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { claimLevel, stateOf } from './chapterRewards';

/**
 * One pass of `sorted` feeds both parts of the window: it returns the rows for the list and, on
 * the way, sets the button that claims everything at once.
 */
export class WndChapterReward extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/reward/chapter_reward');
  }

  override initPrefabUI(): void {
    closable(this);
    const sorted = (): CDChapterPassReward[] => {
      // `toSorted` works on a copy, so the order of the array from the table is left alone.
      const all = CDChapterPassReward.dataMap.getValues().toSorted((a, b) => byClaim(stateOf(a), stateOf(b)));
      // A look at the first row is enough as long as `byClaim` puts 'ready' ahead of the other
      // states. The length check keeps `stateOf` from being called without a row when the table is
      // empty.
      const isReady = all.length > 0 && stateOf(all[0]) === 'ready';
      const takeAll = { isOneClickClaim: true, chapterId: 0, bossLevel: 0 };
      fill(this, { btn_all: [isReady, () => claim('battle/RecvBattleProcessReward', takeAll)] });
      return all;
    };
    rows(this.need('main_box'), 'scroll_view_root', 'level_item', sorted, showLevel, { on: [Chapter.TOTAL_EVENT_ID], cellDy: 10 });
  }
}

function showLevel(cell: SceneNode, row: CDChapterPassReward): void {
  const state = stateOf(row);
  // 'ready' shows the button and hides the label; 'taken' and 'locked' do the reverse, with 已领取
  // for the first and 未通关 for the other. A chapter without a config row leaves the name empty
  // before the level number.
  fill(cell, {
    name: `${CDChapterShowConfig.getData(row.chapterId)?.name ?? ''} 第${row.bossLevel}关`,
    btn_receive: [state === 'ready', () => claimLevel(row)],
    state: [state !== 'ready', state === 'taken' ? '已领取' : '未通关'],
  });
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(row.reward, row.rewardNum, row.rewardType), { scale: 0.5 });
}
