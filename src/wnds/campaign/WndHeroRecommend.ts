// Whom to train: the best heroes of each school, and who of them the player has.
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { HeroMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { HERO_GRID } from '../battle/formation/heroChoice';
import { campTabs } from '../hero/campTabs';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { rows } from '../kit/rows';
import { GameItemUtils } from '../utils/GameItemUtils';
import { pages } from '../utils/pages';

const BEST = 9;

export class WndHeroRecommend extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/hero/hero_recommend');
  }

  override initPrefabUI(): void {
    closable(this);
    // Reads the chosen school afresh on each call, so the same function serves a change of tab and
    // a change of the heroes. No key means all schools.
    const best = (): number[] => {
      const heroes = CDHeroBase.dataMap.getValues().filter(({ camp }) => !camps.key || camp === camps.key);
      // Best score first, and the lower id where scores are equal, so the order is always the
      // same: ids 5 and 3 with 80 points each come as 3, 5.
      return heroes
        .toSorted((a, b) => b.score - a.score || a.id - b.id)
        .slice(0, BEST)
        .map(({ id }) => id);
    };
    // The tabs are made before the list. Should they report a choice while being built, there is
    // nothing to refresh yet, and `?.` passes over it.
    let cards: ItemCells<number> | null = null;
    const camps = campTabs(this.need('main_box'), () => cards?.show(best()));
    cards = rows(this.need('main_box'), 'scroll_view_root', 'hero_item', best, showCard, {
      on: [HeroMgr],
      panel: 'main_box',
      ...HERO_GRID,
    });
  }
}

function showCard(cell: SceneNode, id: number): void {
  const isOwned = !!MyServer.sdPlayer.heroMgr.getHero(id);
  GameItemUtils.showHero(cell, id);
  // Heroes that the player lacks can be opened too; the last argument tells the page so.
  fill(cell, { owned: isOwned, '': () => pages.hero.open(id, [], 0, !isOwned) });
}
