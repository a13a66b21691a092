// Chooses the heroes who work at one place.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { E_HeroMgr, HeroMgr } from '../../data/struct';
import { E_TaskType } from '../../shared/enums';
import { type PlaceKind, SDHero } from '../../shared/server_data/SDHero';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { rows } from '../kit/rows';
import { unname, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { Place, STATIONED } from './Place';
import { heroesFor, LOCK, levelOf, showStationed, showWorkSkill, toggleStation, workSkills } from './stationing';

const TASKS = [E_TaskType.VenueAccredit, E_TaskType.BuildingAccredit];
const PLUS = 'images/common/btn/plus';

export class WndAccreditHeroPage extends PrefabUIWnd {
  private place = new Place(1, 0);
  private selected = 0;

  override init(id: number, kind: PlaceKind): void {
    this.place = new Place(kind, id);
    this.loadUIPrefab('ui/accredit/accredit_hero_page');
  }

  override initPrefabUI(): void {
    closable(this);
    const { place } = this;
    // The order of the beginning stays, so that nobody jumps away under the finger.
    const order = heroesFor(place, [levelOf]);
    this.selected = place.heroes[0] ?? order[0] ?? 0;
    const free = order.find((id) => !place.heroes.includes(id));
    fill(this.need('place_info'), { icon: place.icon, name: place.name });
    for (const name of ['btn_rest', 'btn_accredit']) this.click(name, () => toggleStation(place, this.selected));
    weakNode(this.need('btn_accredit'), TASKS, { test: () => this.selected === free });
    const list = rows(
      this.prefabUINode ?? this,
      'scroll_view_root',
      'hero_item',
      () => order,
      (cell, heroId) => {
        unname(cell);
        showStationed(cell, heroId, heroId === this.selected);
        fill(cell, { '': () => select(heroId) });
        if (heroId === free) weakNode(cell, TASKS, { test: () => this.selected !== free });
      },
      { rowColSize: 4, cellDx: 18, cellDy: 34, paddingTop: 24 },
    );
    const select = (heroId: number): void => {
      this.selected = heroId;
      draw();
    };
    const draw = (): void => {
      list.show();
      this.draw();
    };
    onChange(this.need('hero_box'), draw, ...STATIONED, [HeroMgr, E_HeroMgr.HERO]);
    this.draw();
  }

  private draw(): void {
    const { place, selected } = this;
    const { sdPlayer } = MyServer;
    copies(this.need('hero_select_box'), this.need('slot'), place.seats, (cell, heroId, slot) => {
      const isTaken = heroId > 0;
      fill(cell, {
        quality_bg: isTaken ? [GameIconUtils.getHeroQuality(sdPlayer, heroId, 1), true] : null,
        hero: isTaken ? GameIconUtils.getHeroIcon(heroId) : place.isLocked(slot) ? LOCK : PLUS,
      });
      NodeUtils.need(cell, 'hero').scale = isTaken ? 1 : 0.5;
    });
    const isHere = place.heroes.includes(selected);
    const isElsewhere = !isHere && place.isElsewhere(selected);
    const isNobodyLeft = SDHero.getAccreditOtherHero(sdPlayer, place.kind, place.id) >= sdPlayer.heroMgr.getHeroKeys().length;
    fill(this, {
      btn_rest: isHere,
      btn_accredit: !isHere && !isElsewhere,
      tips: isElsewhere && isNobodyLeft,
      elsewhere: isElsewhere && !isNobodyLeft,
    });
    this.list('work_skill_box', 'work_skill', workSkills(selected), (cell, skill) => showWorkSkill(cell, selected, skill), { cellDy: 6 });
  }
}

WndMgr.register(WndAccreditHeroPage, E_WndPriority.Normal);
