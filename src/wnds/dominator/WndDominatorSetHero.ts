// Up to three heroes for the dominators or for the relics. Nothing counts until the player saves.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BattleFormations } from '../../shared/enums';
import { BattleFormationsUtils } from '../battle/formation/BattleFormationsUtils';
import { heroesByStars, showSeats } from '../battle/modes/boxes';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { notTwice } from '../kit/unhurried';
import { GameItemUtils } from '../utils/GameItemUtils';

/**
 * A fourth pick is refused, and the seats stay as they were.
 */
const SEATS = 3;

export class WndDominatorSetHero extends PrefabUIWnd {
  /**
   * The working copy of the choice, in seat order. It is edited in place, because the draw and
   * save callbacks hold on to this same array.
   */
  private heroList: number[] = [];
  private battleType = E_BattleFormations.Dominator;

  override init(heroList: readonly number[], battleType: E_BattleFormations): void {
    // Drops empty seats and copies the rest, so that the caller's array stays untouched by the
    // player's clicks: [7, -1, 9] becomes [7, 9].
    this.heroList = heroList.filter((id) => id > 0);
    this.battleType = battleType;
    this.loadUIPrefab('ui/dominator/dominator_set_hero');
  }

  override initPrefabUI(): void {
    closable(this);
    const { heroList } = this;
    const isMeant = notTwice();
    const draw = (cell: SceneNode, { configId }: Hero): void => {
      const toggle = (): void => {
        if (!isMeant(configId)) return;
        this.toggle(configId);
        // Asks the list again instead of flipping the mark, as toggle may have refused the hero
        // and the mark must then stay off.
        fill(cell, { battle_in: heroList.includes(configId) });
      };
      GameItemUtils.showHero(cell, configId);
      fill(cell, { '': toggle, battle_in: heroList.includes(configId) });
    };
    const heroes = heroesByStars((id) => heroList.includes(id));
    this.list('scroll_view_root', 'hero_item', heroes, draw, { cellDx: 10, cellDy: 10, paddingTop: 10 });
    fitPanel(this.need('main_box'), this.need('scroll_view_root'));
    showSeats(this.need('hero_list'), heroList, 'hero_head');
    // Sends a copy of the choice as it stands at the click; the tip appears only if the save
    // reports success.
    this.click('btn_save', async () => {
      if (await BattleFormationsUtils.saveFormations(this.battleType, [...heroList])) SuspendTip.add('队伍设置成功！');
    });
  }

  private toggle(heroId: number): void {
    const { heroList } = this;
    // Taking a hero out closes the gap: [7, 8, 9] without 7 becomes [8, 9], and the next pick
    // lands in the last seat.
    if (heroList.includes(heroId)) heroList.splice(heroList.indexOf(heroId), 1);
    else if (heroList.length < SEATS) heroList.push(heroId);
    else SuspendTip.add(`最多上阵${SEATS}个格斗家`);
    showSeats(this.need('hero_list'), heroList, 'hero_head');
  }
}
