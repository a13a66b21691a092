/*
 * Shows the fighters and the roster as two tabs of one full-screen window. The chosen page lives
 * in pageIndex, so it can be picked before the layout exists: initPrefabUI hands it to the new
 * Tabs, whose callback writes later switches back. The tab buttons carry the red points of what
 * waits behind them.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import { Tabs } from '../kit/Tabs';
import { weakNode } from '../new_guide/guideNodes';
import { RedPointUtils } from '../utils/RedPointUtils';
import { HeroEquipUtils } from './equipment/HeroEquipUtils';
import { FighterPage } from './FighterPage';
import { RosterPage } from './RosterPage';
import { CHOICE_TASKS } from './weakGuideHero';

export enum E_HeroSharePage {
  Fighter = 1,
  Roster = 2,
}

const K = E_RedPointType;

export class WndHeroShareMain extends PrefabUIWnd {
  override fullScreen = true;
  private pageIndex = E_HeroSharePage.Fighter;
  private tabs: Tabs<E_HeroSharePage> | null = null;

  override init(): void {
    this.loadUIPrefab('ui/hero/hero_share_main');
  }

  /** Also before the layout has loaded. */
  updatePage(page: E_HeroSharePage): void {
    this.pageIndex = page;
    // Until initPrefabUI has run there are no tabs, and the stored index alone decides which page
    // they start with.
    this.tabs?.open(page);
  }

  override initPrefabUI(root: SceneNode): void {
    this.click('button_back', () => this.close());
    const pages = [
      {
        key: E_HeroSharePage.Fighter,
        button: 'button_fighter',
        page: 'fighter_box',
        build: (page: SceneNode) => new FighterPage(root, page),
      },
      { key: E_HeroSharePage.Roster, button: 'button_roster', page: 'roster_box', build: (page: SceneNode) => new RosterPage(page) },
    ];
    const tabs = new Tabs(root, pages, this.pageIndex, (page) => {
      this.pageIndex = page;
    });
    this.tabs = tabs;
    const fighters = this.need('button_fighter');
    RedPointUtils.setRedPoint(fighters, [
      [K.heroCanUpgrade],
      [K.startingHeroCanActivate],
      [K.heroCanIncreaseStar],
      [K.StartingTeamCanUpgrade],
      [K.HeroEquip_WearEquipCanStrengthen],
      [HeroEquipUtils.canTeamWearBetter],
    ]);
    // Either reason is enough to send the player there: points to claim from a hero, or a chest to
    // open.
    RedPointUtils.setRedPoint(this.need('button_roster'), [[K.heroRosterPoint], [K.heroRosterCanReceiveChest]]);
    // The test reads the key when it is called, so it holds only while a page other than the
    // fighters is open.
    weakNode(fighters, CHOICE_TASKS, { test: () => tabs.key !== E_HeroSharePage.Fighter });
  }
}
