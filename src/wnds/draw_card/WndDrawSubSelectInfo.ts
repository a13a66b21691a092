// Whom a camp can send, and how likely each of them is.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDHeroBase, CDHeroDrawReward } from '../../data/excel';
import { copies } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';

const CAMPS: Readonly<Record<number, string>> = { 1: '斗阵营', 2: '异阵营', 3: '法阵营' };

export class WndDrawSubSelectInfo extends PrefabUIWnd {
  private campId = 0;

  override init(campId: number): void {
    this.campId = campId;
    this.loadUIPrefab('ui/draw_card/draw_sub_select_info');
  }

  override initPrefabUI(): void {
    // An unknown camp gives two empty lists, so no cells are made and the division by the total
    // below never runs.
    const { hero = [], weight = [] } = CDHeroDrawReward.getData(this.campId) ?? {};
    // The weights are relative and needn't add up to 100: weights of 1 and 3 make a total of 4 and
    // show as 25% and 75%. Each weight belongs to the hero at the same index, so the two lists
    // must keep the same order.
    const total = weight.reduce((sum, one) => sum + one, 0);
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    fill(this, { title: CAMPS[this.campId] });
    copies(this.need('hero_list'), this.need('hero_item'), hero, (cell, heroId, i) =>
      fill(cell, {
        '': () => pages.hero.open(heroId, [], 0, true),
        icon: GameIconUtils.getHeroIcon(heroId),
        score: orHide(GameIconUtils.getHeroScoreSpr(heroId)),
        name: CDHeroBase.getData(heroId)?.name ?? '',
        rate: `${StringUtils.toFixedWithoutEndZero((weight[i] / total) * 100)}%`,
      }),
    );
  }
}
