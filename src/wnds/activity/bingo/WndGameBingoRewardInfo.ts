// What hides behind the balloons: the grand prizes of all rounds, and the rest of this one.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CELuckDraw } from '../../../shared/excel_extend/draw';
import { gridWidth } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { listedOdds, showOdds } from '../../kit/odds';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { currentPool, grandPrize, roundPools } from './rounds';

export class WndGameBingoRewardInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/wnd_game_bingo_reward_info');
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    // One prize for each round in the order of the pools; a pool that has none adds no entry,
    // because flatMap() flattens the empty list away.
    const grand = roundPools().flatMap(({ id }) => grandPrize(CELuckDraw.cardPool.get(id) ?? []) ?? []);
    // Rows with a pityType are left out, so the grand prize of this round doesn't turn up in both
    // lists.
    const others = listedOdds(currentPool().filter(({ pityType }) => !pityType));
    // Both boxes have a child of the same name, so the search has to start from the box and not
    // from the window.
    const [special, normal] = ['special_box', 'normal_box'].map((box) => NodeUtils.need(this.need(box), 'show_list'));
    const template = this.need('show_item');
    special.width = gridWidth(template, grand.length, 4);
    normal.width = gridWidth(template, others.length, 4);
    // The name is read inside the callback, cell by cell, because it is one shared field of
    // GameItemUtils; when empty, the rewardId takes its place. Index 0 is labelled as round 1.
    showOdds(special, template, grand, (cell, { rewardId }, i) =>
      fill(cell, {
        name: [GameItemUtils.showAllForRewardTypeItemName || `秘宝${rewardId}`, true],
        round_word: [`第${StringUtils.numberToChinese(i + 1)}轮`, true],
      }),
    );
    // Both lists use the same template, so the labels for name and round are switched off here.
    showOdds(normal, template, others, (cell) => fill(cell, { name: false, round_word: false }));
  }
}
