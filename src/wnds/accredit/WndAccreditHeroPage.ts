// Chooses the heroes who work at one place.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_HeroMgr, HeroMgr } from '../../data/struct';
import { E_TaskType } from '../../shared/enums';
import type { PlaceKind } from '../../shared/server_data/SDHero';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { revealForQuest } from '../kit/reveal';
import { rows } from '../kit/rows';
import { notTwice } from '../kit/unhurried';
import { GuideWeak } from '../new_guide/GuideWeak';
import { unname, weakNode } from '../new_guide/guideNodes';
import { Place, STATIONED } from './Place';
import { levelOf, showSeats, showStationed, showWorkSkill, sortHeroListForMansion, toggleStation, workSkills } from './stationing';

const TASKS = [E_TaskType.VenueAccredit, E_TaskType.BuildingAccredit];

/**
 * The order of heroes and the hinted one are fixed when the page opens; the choice and the seats
 * change, and draw shows them anew.
 */
export class WndAccreditHeroPage extends PrefabUIWnd {
  private place = new Place(1, 0);
  private selectingHeroId = 0;

  override init(id: number, kind: PlaceKind): void {
    this.place = new Place(kind, id);
    this.loadUIPrefab('ui/accredit/accredit_hero_page');
  }

  override initPrefabUI(): void {
    closable(this);
    const { place } = this;
    // The order of the beginning stays, so that nobody jumps away under the finger.
    const order = sortHeroListForMansion(place, [levelOf]);
    // Starts with the first hero at work here, else with the top of the order; 0 means that the
    // player has no heroes.
    this.selectingHeroId = place.heroes[0] ?? order[0] ?? 0;
    // The hero the hints lead to, worked out once. It is undefined if all of them work here
    // already.
    const free = order.find((id) => !place.heroes.includes(id));
    fill(this.need('place_info'), { icon: place.icon, name: place.name });
    const isMeant = notTwice();
    for (const name of ['btn_rest', 'btn_accredit'])
      this.click(name, () => {
        if (!isMeant(this.selectingHeroId)) return;
        GuideWeak.mayBeComplete(this.need(name));
        void toggleStation(place, this.selectingHeroId);
      });
    // This test and the one on his cell are opposites: the hint sits on the cell until he is
    // chosen, then moves to the button.
    weakNode(this.need('btn_accredit'), TASKS, { test: () => this.selectingHeroId === free });
    const list = rows(
      this,
      'scroll_view_root',
      'hero_item',
      () => order,
      (cell, heroId) => {
        unname(cell);
        showStationed(cell, heroId, heroId === this.selectingHeroId);
        // select is declared further down, which works because it is called only on a tap, long
        // after this method has run.
        fill(cell, { '': () => select(heroId) });
        if (heroId === free) weakNode(cell, TASKS, { test: () => this.selectingHeroId !== free });
      },
      { rowColSize: 4, cellDx: 18, cellDy: 34, paddingTop: 24, panel: 'main_box' },
    );
    // Without a free hero this looks for 0, which is no hero's id, and passes -1.
    revealForQuest(this.need('scroll_view_root'), TASKS, order.indexOf(free ?? 0));
    const select = (heroId: number): void => {
      this.selectingHeroId = heroId;
      draw();
    };
    // The chosen id is read once per drawing, so the handler of the seats acts on the hero who was
    // shown with them.
    const draw = (): void => {
      const { selectingHeroId: selected } = this;
      list.show();
      showSeats(this, place, selected, select, () => toggleStation(place, selected));
      this.list('work_skill_box', 'work_skill', workSkills(selected), (cell, skill) => showWorkSkill(cell, skill), { cellDy: 6 });
    };
    // Stationing answers arrive here as well, so the buttons need not redraw anything themselves.
    onChange(this.need('hero_box'), draw, ...STATIONED, [HeroMgr, E_HeroMgr.HERO]);
    draw();
  }
}
