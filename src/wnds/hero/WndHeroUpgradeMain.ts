/*
 * Shows one hero in a full-screen window with two tabs and lets the player leaf through a list of
 * heroes without reopening it. init stores the hero and the list, and once the layout is there
 * initPrefabUI draws the background and builds the tabs. A page, when built, leaves its redraw
 * function in draws. Leafing changes heroId and runs these functions, so a page must read heroId
 * afresh and not keep a copy.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroBase } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_GameFeature, E_HeroCamp } from '../../shared/enums';
import { fill } from '../kit/fill';
import { Tabs } from '../kit/Tabs';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { HeroEquipTab } from './equipment/HeroEquipTab';
import { EQUIP_TASKS, HeroEquipUtils } from './equipment/HeroEquipUtils';
import { InfoPage } from './InfoPage';

export enum E_HeroUpgradeMainPage {
  Info = 1,
  Equipment = 2,
}

/** Behind each camp: the colour and that of the marks. */
const BACKGROUNDS: Partial<Record<E_HeroCamp, readonly [fill: number, marks: number]>> = {
  [E_HeroCamp.Fighter]: [0xda8b8d, 0xcf7b7f],
  [E_HeroCamp.Exorcist]: [0x8dd792, 0x7ccc8b],
  [E_HeroCamp.Magician]: [0x8badda, 0x7fa0d3],
};

export class WndHeroUpgradeMain extends PrefabUIWnd {
  override fullScreen = true;
  heroId = 0;
  /** Only a look. */
  check = false;
  private heroList: readonly number[] = [];
  /**
   * Position of the hero in heroList; -1 means he was opened on his own, and the arrows stay
   * hidden.
   */
  private heroIndex = -1;
  /**
   * Starts at -1, which differs from the 0 used for a hero without a camp, so the first call of
   * showBackground draws.
   */
  private shownCamp = -1;
  private pageIndex = E_HeroUpgradeMainPage.Info;
  private tabs: Tabs<E_HeroUpgradeMainPage> | null = null;
  /** Redraw the pages that were opened. */
  private readonly draws: (() => unknown)[] = [];

  override init(heroId: number, heroList: readonly number[] = [], heroIndex = -1, check = false): void {
    this.heroId = heroId;
    this.heroList = heroList;
    this.heroIndex = heroIndex;
    this.check = check;
    this.loadUIPrefab('ui/hero/hero_upgrade_main');
  }

  /** A tap on a hero in a window above opens one more. */
  override isSingle(): boolean {
    return false;
  }

  /** Also before the layout has loaded. */
  showPage(page: E_HeroUpgradeMainPage): void {
    // Stored first: if the tabs don't exist yet, initPrefabUI hands this value to them as the page
    // to start on.
    this.pageIndex = page;
    this.tabs?.open(page);
  }

  override initPrefabUI(root: SceneNode): void {
    this.click('button_back', () => this.close());
    this.showBackground();
    const tab = this.need('tab_2');
    // The equipment tab is missing when the window is just for looking or the feature is still
    // locked.
    tab.active = !this.check && isUnlocked(E_GameFeature.TimeSpaceRelics);
    const told = guideNode('select_hero_equip_tap', tab);
    // The pointer is of no use once the equipment page is open, so the test turns it off there.
    weakNode(tab, EQUIP_TASKS, { test: () => this.pageIndex !== E_HeroUpgradeMainPage.Equipment });
    this.tabs = new Tabs<E_HeroUpgradeMainPage>(
      root,
      [
        {
          key: E_HeroUpgradeMainPage.Info,
          button: 'tab_1',
          page: 'info_box',
          // The draw function is kept apart from its page and called bare in leaf, so it must work
          // without its object as `this`.
          build: (page) => this.draws.push(new InfoPage(this, page).draw),
        },
        {
          key: E_HeroUpgradeMainPage.Equipment,
          button: 'tab_2',
          page: 'equipment_box',
          build: (page) => {
            this.bindSwitches(page);
            this.draws.push(new HeroEquipTab(page, () => this.heroId).draw);
          },
        },
      ],
      this.pageIndex,
      (page) => {
        this.pageIndex = page;
        if (page === E_HeroUpgradeMainPage.Equipment) told();
      },
    );
    // The mark is worked out inside a function, so it goes by the hero shown at that moment, also
    // after leafing.
    RedPointUtils.setRedPoint(tab, [[() => RedPointUtils.isShow(HeroEquipUtils.marksOf(this.heroId))]]);
  }

  // ---- leafing through ----

  /** The arrows of a page. */
  bindSwitches(page: SceneNode): void {
    // Leafing needs a known position and at least two heroes; a list of one shows no arrows.
    const isShown = !this.check && this.heroIndex >= 0 && this.heroList.length > 1;
    fill(page, {
      button_switch_previous: [isShown, () => this.leaf(-1)],
      button_switch_next: [isShown, () => this.leaf(1)],
    });
  }

  private leaf(by: 1 | -1): void {
    const { length } = this.heroList;
    // Adding the length keeps the index from going below 0. With 5 heroes, going back from 0 gives
    // (0 - 1 + 5) % 5 = 4, and going on from 4 gives 10 % 5 = 0.
    this.heroIndex = (this.heroIndex + by + length) % length;
    const heroId = this.heroList[this.heroIndex];
    if (heroId === this.heroId) return;
    // Must be set before the redraws below, because the background and the pages read it.
    this.heroId = heroId;
    this.showBackground();
    for (const draw of this.draws) draw();
  }

  private showBackground(): void {
    const camp = CDHeroBase.getData(this.heroId)?.camp ?? 0;
    // Neighbours in the list often share a camp; the background is then left as it is.
    if (camp === this.shownCamp) return;
    this.shownCamp = camp;
    const [colour, marks] = BACKGROUNDS[camp as E_HeroCamp] ?? [];
    // The old background is taken out first, or the new one would be laid over it.
    this.need('roll_bg').clearChildren();
    GameItemUtils.initBg(this.need('roll_bg'), null, colour, marks, 255, GameIconUtils.getHeroCamp(this.heroId, 'big'));
  }
}
