/*
 * Lists the rewards of the chapters in the present period: the last chapter goes into a box of its
 * own, the earlier ones into a scrolled list. Both ways end in showChapterRewards, which writes
 * the title and the reward list of one box.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { CDRelicQuestChapter } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { rewardsIn, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { chapterNumber, chapters } from './relics';

/** What the chapters bring; the last one holds the grand prize. */
export class WndRelicGoodsRewardInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/relic_goods/relic_goods_reward_info');
  }

  override initPrefabUI(): void {
    closable(this);
    const all = chapters();
    const last = all.at(-1);
    // Without chapters there is no last one, and the list below is empty as well, since slice(0,
    // -1) of an empty array gives an empty array.
    if (last) showChapterRewards(this.need('final_reward_box'), last, '（最终大奖）');
    rows(
      this,
      'scroll_view_root',
      'reward_box',
      () => all.slice(0, -1),
      (cell, chapter) => showChapterRewards(cell, chapter),
      { cellDy: 12, panel: 'main_box' },
    );
  }
}

function showChapterRewards(box: SceneNode, chapter: CDRelicQuestChapter, mark = ''): void {
  // A chapter with id 103 and relicId 1 is titled as round 3, since chapterNumber takes 100 *
  // relicId off the id.
  fill(box, { box_title: `第${chapterNumber(chapter)}轮奖励${mark}` });
  showRewards(NodeUtils.need(box, 'reward_list'), rewardsIn(chapter), { scale: 0.8 });
}
