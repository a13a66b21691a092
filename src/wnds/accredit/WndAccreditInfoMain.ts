// All places where heroes can work, and what the heroes can learn for it.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { E_Hero, Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_RedPointType, E_TaskType } from '../../shared/enums';
import { CEJobSkillLevel } from '../../shared/excel_extend/street';
import { SDRes } from '../../shared/server_data/SDRes';
import { copies } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, EACH_TAP } from '../kit/requests';
import { revealForQuest } from '../kit/reveal';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { GuideWeak } from '../new_guide/GuideWeak';
import { unname, weakNode } from '../new_guide/guideNodes';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { BUILDING, Place, STATIONED, VENUE } from './Place';
import { showWorkSkill, workSkills } from './stationing';
import { WndAccreditHeroPage } from './WndAccreditHeroPage';

/**
 * Places has to stay the lowest value, because init uses it as the lower bound for the page it is
 * given.
 */
export enum E_AccreditPage {
  Places,
  Skills,
}

const { venueCanAccreditHero, buildingCanAccreditHero, HeroCanUpgradeWorkSkill } = E_RedPointType;
/**
 * Quest types that put hints on the skills tab, on the wanted hero's cell and on the upgrade
 * button.
 */
const LEVEL_TASKS = [E_TaskType.HeroWorkLevel, E_TaskType.HeroWorkLevelUpCount];

export class WndAccreditInfoMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  /**
   * Only the page to start with. It does not follow later taps on the tabs; tabs.key tells which
   * one is open.
   */
  private pageIndex: E_AccreditPage = E_AccreditPage.Places;
  /**
   * Config id of the hero whose skills are shown, or 0 while the player has none. The cells, the
   * skill box and the upgrade request all read it.
   */
  private selected = 0;

  override init(page: E_AccreditPage = E_AccreditPage.Places): void {
    // A page below Places falls back to Places, so -1 becomes 0. It is stored before the prefab is
    // loaded, because initPrefabUI hands it to Tabs.
    this.pageIndex = Math.max(page, E_AccreditPage.Places);
    this.loadUIPrefab('ui/accredit/accredit_info_main');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    const { Places, Skills } = E_AccreditPage;
    const tabs = new Tabs(
      this,
      [
        { key: Places, button: 'tab_1', page: 'accredit_place_box', build: (page) => initAccreditPlaceBox(page) },
        { key: Skills, button: 'tab_2', page: 'accredit_skill_box', build: (page) => this.initAccreditSkillBox(page) },
      ],
      this.pageIndex,
    );
    RedPointUtils.setRedPoint(this.need('tab_1'), [[venueCanAccreditHero], [buildingCanAccreditHero]]);
    RedPointUtils.setRedPoint(this.need('tab_2'), [[HeroCanUpgradeWorkSkill]]);
    // Each test reads tabs.key when it runs, so the hint on a tab holds only while another page is
    // open.
    weakNode(this.need('tab_1'), [E_TaskType.VenueAccredit, E_TaskType.BuildingAccredit], { test: () => tabs.key !== Places });
    weakNode(this.need('tab_2'), LEVEL_TASKS, { test: () => tabs.key !== Skills });
  }

  private initAccreditSkillBox(page: SceneNode): void {
    const { heroMgr } = MyServer.sdPlayer;
    // Stars, work level and level run from high to low, and the config id breaks ties from low to
    // high. With equal stars and work levels 5 and 7, the result is 7 - 5 = 2, so the second hero
    // goes first.
    const sortHeroList = (a: Hero, b: Hero): number =>
      b.starLevel - a.starLevel || b.workLevel - a.workLevel || b.level - a.level || a.configId - b.configId;
    // Whoever learns keeps his place.
    const heroes = [...heroMgr.getHeroValues()].sort(sortHeroList).map(({ configId }) => configId);
    // Set before the list is made, since draw compares each hero with it to mark the selected
    // cell.
    this.selected = heroes[0] ?? 0;
    // 0 means that no hero is wanted: nothing is scrolled to, no cell gets a hint, and the test of
    // the upgrade button passes for whichever hero is selected.
    const wanted = GuideWeak.taskConfig?.param[0] ?? 0;
    const draw = (cell: SceneNode, heroId: number): void => {
      unname(cell);
      GameItemUtils.showHero(cell, heroId);
      fill(cell, {
        skill_level: `Lv.${heroMgr.getHero(heroId)?.workLevel ?? 0}`,
        selected: heroId === this.selected,
        '': () => {
          this.selected = heroId;
          // Drawn again so that the mark leaves the old cell. The list constant is assigned
          // further down, which works because this runs on a tap, after rows has returned.
          list.show();
          this.updateSkillBox();
        },
      });
      RedPointUtils.setRedPoint(cell, [[HeroCanUpgradeWorkSkill, heroId]]);
      // Second step of the path for a quest: the tab, then this cell until its hero is selected,
      // then the upgrade button.
      if (heroId === wanted) weakNode(cell, LEVEL_TASKS, { test: () => this.selected !== heroId });
    };
    const list = rows(page, 'hero_box', 'hero_item', () => heroes, draw, {
      rowColSize: 4,
      cellDx: 18,
      cellDy: 34,
      paddingTop: 10,
      on: [[Hero, E_Hero.WORK_LEVEL]],
      panel: 'hero_bg',
    });
    if (wanted) revealForQuest(NodeUtils.need(page, 'hero_box'), LEVEL_TASKS, heroes.indexOf(wanted));
    this.click('btn_upgrade', () => this.levelUp());
    weakNode(this.need('btn_upgrade'), LEVEL_TASKS, { test: () => !wanted || this.selected === wanted });
    // A new work level changes the level, the price and the skills; a change of resources alters
    // the owned half of the price.
    follow(this.need('skill_box'), () => this.updateSkillBox(), [Hero, E_Hero.WORK_LEVEL], E_AsyncEvent.PlayerResUpdate);
  }

  /**
   * Row of the level after the present one, worked out anew at each reading. A hero at work level
   * 3 gets row 4; if the table ends at 3 the result is null, which the other methods take as fully
   * learnt.
   */
  private get next() {
    const level = MyServer.sdPlayer.heroMgr.getHero(this.selected)?.workLevel ?? 0;
    return CEJobSkillLevel.heroLevelMap.get(this.selected)?.get(level + 1) ?? null;
  }

  /**
   * Changes no text itself: the new level reaches the list and the skill box through their
   * subscriptions to WORK_LEVEL.
   */
  private async levelUp(): Promise<void> {
    GuideWeak.mayBeComplete(this.need('btn_upgrade'));
    if (!this.next) SuspendTip.add('派驻技能已满级');
    else if (await ask('hero/HeroWorkLevelUp', { heroId: this.selected }, EACH_TAP)) {
      AudioMgr.playEffect('business_skill_upgrade');
      // The window may have been closed while the request was under way, and then there is no
      // level node to shake.
      if (!this.destroyed) CommonEffectUtils.shake(this.need('skill_box/level'));
    }
  }

  private updateSkillBox(): void {
    const { selected, next } = this;
    const { sdPlayer } = MyServer;
    const amount = (count: number): string => StringUtils.getBigNumberShow(count);
    // Owned amount before the slash, price after it: 50 owned for a price of 80 reads 50/80. With
    // no next level it stays null, and the text for a full level takes its place.
    const cost = next && `${amount(SDRes.getResNum(sdPlayer, next.expendItem[0]))}/${amount(next.itemNum[0])}`;
    fill(this.need('skill_box'), { level: `Lv.${sdPlayer.heroMgr.getHero(selected)?.workLevel ?? 0}`, consume_num: cost ?? '已满级' });
    fill(this, { consume_icon: orHide(next && resIcon(next.expendItem[0])) });
    // Gray stands for the last level only; too few resources leave the button coloured.
    this.need('btn_upgrade').gray = !next;
    // The badge is bound to one hero's id, so it has to be set again whenever another hero is
    // selected.
    RedPointUtils.setRedPoint(this.need('btn_upgrade'), [[HeroCanUpgradeWorkSkill, selected]]);
    this.list('content', 'work_skill', workSkills(selected), (cell, skill) => showWorkSkill(cell, skill), { cellDy: 6 });
  }
}

/**
 * Fills both blocks of the page in the same way, one for halls and one for shops; a row of the
 * table holds all that differs between them.
 */
function initAccreditPlaceBox(page: SceneNode): void {
  for (const [layout, kind, badge, task] of [
    ['mansion_layout', VENUE, venueCanAccreditHero, E_TaskType.VenueAccredit],
    ['street_layout', BUILDING, buildingCanAccreditHero, E_TaskType.BuildingAccredit],
  ] as const) {
    const box = NodeUtils.need(page, layout);
    // Asks for the places at every drawing, so the counts and locks follow the current data.
    const draw = (): void =>
      copies(box, NodeUtils.need(page, 'place_item'), Place.all(kind), (cell, place) => {
        const { isOwned, icon, name, heroes, capacity, id } = place;
        // An owned place with 2 heroes and room for 3 shows 2/3 and opens the hero page on a tap.
        // One that is not owned gets the lock, no count and no tap.
        fill(cell, {
          place_icon: icon,
          place_name: name,
          icon_lock: !isOwned,
          locked: !isOwned,
          num: isOwned ? [`${heroes.length}/${capacity}`, true] : null,
          '': isOwned ? () => WndAccreditHeroPage.open(id, kind) : undefined,
        });
        NodeUtils.need(cell, 'place_icon').gray = !isOwned;
      });
    follow(box, draw, ...STATIONED);
    // Has to come after the first drawing, as it picks up the cells made there. Inactive children
    // are skipped so that cell i belongs to place i of the same list.
    const cells = box.children.filter((cell) => cell.active);
    for (const [i, { id, isOwned }] of Place.all(kind).entries()) {
      RedPointUtils.setRedPoint(cells[i], [[badge, id]]);
      if (isOwned) weakNode(cells[i], [task], { param: id });
    }
  }
}
