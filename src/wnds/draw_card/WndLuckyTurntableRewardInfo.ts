// What the wheel can give, and how likely.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDLuckyDraw } from '../../data/excel';
import { E_CardPoolType } from '../../shared/enums';
import { gridWidth } from '../kit/copies';
import { fill } from '../kit/fill';
import { listedOdds, showOdds } from '../kit/odds';
import { entriesOf } from './pools';

export class WndLuckyTurntableRewardInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/draw_card/lucky_turntable_reward_info');
  }

  override initPrefabUI(): void {
    const prizes = entriesOf(E_CardPoolType.LuckyWheel);
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    // The two filters split the pool without overlap: a pityType above 0 comes here, a pityType of
    // 0 or none goes to the normal box. Only the normal prizes pass through listedOdds first.
    this.show(
      'special_box',
      prizes.filter(({ pityType }) => pityType > 0),
    );
    this.show('normal_box', listedOdds(prizes.filter(({ pityType }) => !pityType)));
  }

  private show(box: string, prizes: readonly CDLuckyDraw[]): void {
    const list = NodeUtils.need(this.need(box), 'show_list');
    // Both boxes copy the same template, which is looked up in the window and not in the box.
    const template = this.need('show_item');
    // Depends on the number of prizes, so each box gets its own width.
    list.width = gridWidth(template, prizes.length, 4);
    showOdds(list, template, prizes, (cell) => fill(cell, { name: false }));
  }
}
