// What the online royale pays in each big level: for the place in a game, and for the stars at the end of the season.

import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDRunReward, CDRunStarLevel } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { CERunReward, CERunStarLevel } from '../../../shared/excel_extend/battleMode';
import type { Prize } from '../../../shared/Prize';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { showPlace } from '../../kit/ranks';
import { rewardsIn, showRewards } from '../../kit/rewards';
import { Tabs } from '../../kit/Tabs';
import { updateTabBtn } from '../../utils/screenStates';
import { countToSettlement } from '../royale/scores';
import { isTopLevel, showStars } from './rankLevels';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/**
 * The numbers become part of the keys in lists: Stars at level 3 is "1_3".
 */
enum Tab {
  Places,
  Stars,
}

const SPACING = { cellDy: 8 };

/**
 * Tabs and level buttons both end in choose, which notes the choice and leaves the drawing to
 * showChosen. That redraws the level strip, has initRankList build a list if the choice has none
 * yet, and hides the others.
 */
export class WndTimeExtremeRewardInfo extends PrefabUIWnd {
  private tab = Tab.Places;
  /**
   * The window begins at the player's own level.
   */
  private level = ShowTimeExtremeUtils.myRankLevel;
  /** By tab and level; each is made when it first shows. */
  private readonly lists = new Map<string, SceneNode>();

  override init(): void {
    this.loadUIPrefab('ui/time_extreme/time_extreme_reward_info');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    countToSettlement(this.need('time'), ShowTimeExtremeUtils.myRankInfo?.endTime ?? 0);
    const tabs = [
      { key: Tab.Places, button: 'tab_1' },
      { key: Tab.Stars, button: 'tab_2' },
    ];
    // A change of tab keeps the chosen level.
    new Tabs(root, tabs, Tab.Places, (tab) => this.choose(tab, this.level));
  }

  private choose(tab: Tab, level: number): void {
    this.tab = tab;
    this.level = level;
    // showChosen takes no arguments: it reads tab and level from the fields when it runs, so the
    // latest choice is drawn.
    ITimer.callLater(this, this.showChosen);
  }

  private showChosen(): void {
    const { tab, level, lists } = this;
    const { starNameMap } = CERunStarLevel;
    // The season's end matters only to the rewards for stars.
    fill(this, { get_reward_time_tip: tab === Tab.Stars, reset_time_bg: tab === Tab.Stars });
    const strip = this.need('tab_btn_root');
    copies(NodeUtils.need(strip, 'content'), this.need('tab_btn_prefab'), starNameMap.getKeys(), (cell, one) => {
      // A tap reads this.tab at that moment and changes only the level.
      fill(cell, { '': () => this.choose(this.tab, one), text: starNameMap.get(one), tab_room: one === level });
      updateTabBtn(cell, one === level);
      if (one === level) ScrollViewUtils.scrollChildInVisible(strip, cell);
    });
    const key = `${tab}_${level}`;
    if (!lists.has(key)) lists.set(key, this.initRankList());
    // Lists made earlier stay in the tree, so all but the chosen one have to be switched off.
    for (const [one, list] of lists) list.active = one === key;
  }

  /** The list of the player's own level has a frame of its own. */
  private initRankList(): SceneNode {
    // Reads the same fields as showChosen, which calls it at once; the key there and the list made
    // here must stand for the same choice.
    const { tab, level } = this;
    const frame = level === ShowTimeExtremeUtils.myRankLevel ? 'scroll_view_root' : 'scroll_view_root_extra';
    const list = NodeUtils.instantiate(this.need(`templates/${frame}`));
    const template = this.need('other_prefab');
    this.need('view_list').addChild(list);
    // A level without rows in the table gives an empty list, not an error.
    const places = CERunReward.rewardMap.get(level)?.getValues() ?? [];
    const stars = CERunStarLevel.starRankMap.get(level)?.getValues() ?? [];
    // Places keep the order of the table. Stars are shown reversed, but showStarRow also gets them
    // in the original order, because it looks for the row before.
    if (tab === Tab.Places) ScrollViewUtils.showItems(list, template, places, showPlaceRow, SPACING);
    else ScrollViewUtils.showItems(list, template, stars.toReversed(), (cell, row) => showStarRow(cell, row, stars), SPACING);
    return list;
  }
}

function initRewardList(cell: SceneNode, row: Prize): void {
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsIn(row), { scale: 0.7 });
}

function showPlaceRow(cell: SceneNode, row: CDRunReward): void {
  showPlace(cell, row.rank);
  initRewardList(cell, row);
}

/** In the top level a row pays for all stars above those of the row below it. */
function showStarRow(cell: SceneNode, row: CDRunStarLevel, all: readonly CDRunStarLevel[]): void {
  const isTop = isTopLevel(row.bigLevel);
  // Ranks count from 0, stars from 1: rank 4 stands for 5 stars.
  const to = row.rank + 1;
  // One star more than the row before pays for: after rank 2, which is 3 stars, it begins at 4, so
  // with rank 4 the row reads x4 to x5. The first row has none before it and begins at -1 + 2 = 1.
  const from = (all[all.indexOf(row) - 1]?.rank ?? -1) + 2;
  fill(cell, { medal: false, index_num: false, star_layer_normal: !isTop, star_layer_more: isTop });
  // When both ends are equal, only the end is shown.
  if (isTop) fill(cell, { start: from < to, split: from < to, 'start/word': `x${from}`, 'end/word': `x${to}` });
  else showStars(NodeUtils.need(cell, 'star_layer_normal'), to);
  initRewardList(cell, row);
}
