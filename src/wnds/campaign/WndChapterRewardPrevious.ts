// The first rewards of the campaign, a card each.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDChapterPassReward } from '../../data/excel';
import { Chapter } from '../../data/struct';
import type { SceneNode } from '../../engine';
import type { ClaimState } from '../kit/claims';
import { blink } from '../kit/claims';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { rewardsOf, showRewards } from '../kit/rewards';
import { guideNode } from '../new_guide/guideNodes';
import { claimLevel, stateOf } from './chapterRewards';

/** How far the bar goes with each card that is reached. */
const REACHED = [0.1, 0.55, 1];

export class WndChapterRewardPrevious extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/reward/chapter_reward_previous');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this, 'box');
    // At most three rows, as many as `REACHED` has steps. The prefab needs a node `card_1`,
    // `card_2` and so on for each row, because `need` is asked for them by position.
    const rows = CDChapterPassReward.dataMap.getValues().slice(0, REACHED.length);
    const told = guideNode('get_chapter_reward_previous', this.need('card_1'));
    for (const [i, row] of rows.entries()) {
      const card = this.need(`card_${i + 1}`);
      // The card and the reward on it share this tap, so it makes no difference which of them is
      // hit. The guide's lesson hangs on the first card alone, hence the check of `i`.
      const take = (): void => {
        if (i === 0) told();
        claimLevel(row);
      };
      fill(card, { text: `通关第${row.bossLevel}关`, '': take });
      showRewards(this.need(`card_${i + 1}/reward_item`), rewardsOf(row.reward, row.rewardNum, row.rewardType).slice(0, 1), { tap: take });
    }
    const draw = (): void => {
      const states = rows.map(stateOf);
      for (const [i, state] of states.entries()) showCard(this.need(`card_${i + 1}`), state);
      // The bar follows the furthest card that is not locked, even if an earlier one is still
      // unclaimed. With taken, ready, locked the index is 1 and the bar goes to 0.55. With all
      // locked it is -1, which finds nothing in `REACHED` and gives 0.
      const last = states.findLastIndex((state) => state !== 'locked');
      this.need('progress').scaleX = REACHED[last] ?? 0;
    };
    follow(root, draw, Chapter.TOTAL_EVENT_ID);
  }
}

/**
 * 'locked' has the mask, 'taken' has both marks, and 'ready' has neither but blinks at its
 * outline.
 */
function showCard(card: SceneNode, state: ClaimState): void {
  fill(card, { mask: state === 'locked', get_mask: state === 'taken', rw_complete: state === 'taken' });
  blink(NodeUtils.need(card, 'outline'), state === 'ready');
}
