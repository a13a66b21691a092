// What each band of ranks earns in each division, every day and at the end of the season.

import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { CDConstant, CDWarLevel } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { CECycleReward, CEDayReward } from '../../../shared/excel_extend/arena';
import { closable } from '../../kit/closable';
import { countToNext, nextMorning } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { showBand, showPlace } from '../../kit/ranks';
import { rewardsIn, showRewards } from '../../kit/rewards';
import { updateTabBtn } from '../../utils/screenStates';
import { timeLeftText } from '../modes/ladderViews';
import { seasonEnd } from './arenaViews';
import { ShowArenaUtils } from './ShowArenaUtils';

/** `hour`: the constant that tells when it is paid. */
const CYCLES = [
  { table: CEDayReward, day: '次日', hour: 1202, end: nextMorning },
  { table: CECycleReward, day: '下周一', hour: 1203, end: seasonEnd },
];

/** The name of the open division makes room for its shield. */
const BESIDE_SHIELD = 14;

/**
 * Two choices decide what is shown: the cycle, daily or weekly, and the division. A tap changes
 * them through select, and show redraws everything from them. The player's own division also gets
 * a panel with his present reward.
 */
export class WndArenaRewardInfo extends PrefabUIWnd {
  private cycle = 0;
  /**
   * Divisions count from 1, while the tabs count from 0.
   */
  private place = 1;
  private tabs!: ItemCells<CDWarLevel>;

  override init(): void {
    // The window opens at the player's own division; this must be set before the prefab draws its
    // tabs.
    this.place = ShowArenaUtils.rankLevel;
    this.loadUIPrefab('ui/arena/arena_reward_info');
  }

  override initPrefabUI(): void {
    closable(this);
    // The position of a button is the index into CYCLES, so the buttons in the prefab must stand
    // in the same order: daily, then weekly.
    for (const [cycle, button] of this.need('btn_layer').children.entries()) fill(button, { '': () => this.select(cycle, this.place) });
    const drawTab = (tab: SceneNode, { placeName }: CDWarLevel, index: number): void => {
      // The tab at index 2 stands for division 3. This holds as long as the table lists the
      // divisions in order from 1.
      const isOpen = index + 1 === this.place;
      updateTabBtn(tab, isOpen);
      NodeUtils.need(tab, 'text').x = isOpen ? BESIDE_SHIELD : 0;
      fill(tab, {
        '': () => this.select(this.cycle, index + 1),
        text: placeName,
        tab_room: [isOpen, ShowArenaUtils.getPlaceIcon(index + 1)],
      });
    };
    const places = CDWarLevel.dataMap.getValues();
    this.tabs = this.list('tab_btn_root/scroll_view_root', 'tab_btn_prefab', places, drawTab, { vertical: false, cellDx: 8 });
    this.show();
  }

  private select(cycle: number, place: number): void {
    // A tap on what is already open would only rebuild the same lists.
    if (cycle === this.cycle && place === this.place) return;
    this.cycle = cycle;
    this.place = place;
    // Put off instead of drawn within the tap, as show redraws the very tabs that were tapped.
    ITimer.callLater(this, this.show);
  }

  private show(): void {
    const { cycle, place } = this;
    const { table, end } = CYCLES[cycle];
    const isOwn = place === ShowArenaUtils.rankLevel;
    for (const [i, button] of this.need('btn_layer').children.entries()) updateTabBtn(button, i === cycle);
    // The divisions stay the same; the tabs are redrawn because drawTab reads the open place anew.
    this.tabs.show();
    // Back from a division to the index of its tab: division 3 is item 2.
    ScrollViewUtils.scrollItemInVisible(this.need('tab_btn_root/scroll_view_root'), place - 1);
    // Each cycle ends at its own time, so the countdown is set again with every choice.
    countToNext(this.need('reset_time_bg/time'), end, timeLeftText);
    // Other divisions have the room of the player's own panel, too.
    fill(this.need('scroll_view_bg'), { scroll_view_root: isOwn, scroll_view_root_extra: !isOwn });
    fill(this, { myself_info: isOwn });
    // A division without a table of rewards gives an empty list.
    const bands = table.placeRankReward.get(place)?.getValues() ?? [];
    const view = `scroll_view_bg/${isOwn ? 'scroll_view_root' : 'scroll_view_root_extra'}`;
    // A cell gets all bands and its index, not just its own band, so that showBand can look at the
    // neighbours.
    this.list(view, 'other_prefab', bands, (cell, _band, index) => showBand(cell, bands, index), { cellDy: 8 });
    if (isOwn) this.showOwn(this.need('myself_info'));
  }

  private showOwn(panel: SceneNode): void {
    const { place } = this;
    const { table, day, hour } = CYCLES[this.cycle];
    // The ranks may not be loaded, or the player may have none; 0 stands for both.
    const rank = ShowArenaUtils.myRank?.rank ?? 0;
    const band = table.getReward(place, rank);
    fill(panel, {
      index_name: CDWarLevel.getData(place)?.placeName ?? '神秘场',
      rank_level_icon: ShowArenaUtils.getPlaceIcon(place),
      timeout_label: `${day}${CDConstant.getData(hour)?.param ?? 0}点`,
    });
    // Rank 0 is passed on as a number but written as an empty text, so no zero appears as a place.
    showPlace(panel, rank, rank || '');
    // A rank outside the bands has no reward, and the list is cleared instead of keeping that of
    // the last choice.
    showRewards(NodeUtils.need(panel, 'reward_list'), band ? rewardsIn(band) : [], { scale: 0.7 });
  }
}
