// The work of one place as one hero sees it: what it earns, which of his skills count here, and who else could come.

import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDJobSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_HeroMgr, HeroMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZJobSkillType, E_HeroConfigId, E_ResId, E_TaskType } from '../../shared/enums';
import { CEStarBusinessSkill } from '../../shared/excel_extend/street';
import { type PlaceKind, SDHero } from '../../shared/server_data/SDHero';
import { businessSkillText } from '../hero/heroSkills';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { revealForLesson } from '../kit/reveal';
import { rows } from '../kit/rows';
import { notTwice } from '../kit/unhurried';
import { GuideMain } from '../new_guide/GuideMain';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from '../new_guide/guideEvents';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';
import { BUILDING, Place, STATIONED, VENUE } from './Place';
import { LOCK, scoreOf, showSeats, showStationed, sortHeroListForMansion, toggleStation } from './stationing';
import { type ActiveSkill, WndAccreditSkillActivate } from './WndAccreditSkillActivate';

const { VenueAddPerMin, BuildingAddPerMin } = E_BIZJobSkillType;
const { Coin, Book } = E_ResId;
const [BROWN, GREEN, GREY] = ['#512811', '#309f28', '#84664a'];

interface SkillLine extends ActiveSkill {
  /** In force as soon as the hero works. */
  readonly isActive: boolean;
}

/**
 * Whatever changes the chosen hero while the page is open goes through select or reveal, which
 * redraw the list, the skills and the seats together. The place stays the same from init to
 * destroy.
 */
export class WndAccreditExtraPage extends PrefabUIWnd {
  /**
   * Stands in until init sets the real place, so that no method has to deal with a missing one.
   */
  private place = new Place(VENUE, 0);
  private selectingHeroId = 0;
  private fromPlayer = false;
  private heroes: ItemCells<number> | null = null;
  /**
   * The ids as the list was last given them. reveal looks up the row to scroll to here, so list
   * and lookup have to share one sequence.
   */
  private order: readonly number[] = [];

  /**
   * A heroId of 0 means that nobody is chosen yet, and initPrefabUI then picks one. The slot is
   * not used, but it holds its position in the arguments before fromPlayer.
   */
  override init(id: number, kind: number, heroId = 0, _slot = 0, fromPlayer = false): void {
    this.place = new Place(kind as PlaceKind, id);
    this.selectingHeroId = heroId;
    this.fromPlayer = fromPlayer;
    const { inGuide, overview } = GuideMain.guideState;
    // In this state of the guide the page closes without loading its prefab, so nothing that needs
    // the nodes may be moved up into init.
    if (inGuide && overview && pages.mansion.isOpen) this.close();
    else this.loadUIPrefab('ui/accredit/accredit_extra_page');
  }

  override initPrefabUI(): void {
    closable(this);
    const { place } = this;
    fill(this.need('place'), { name: place.name });
    follow(this.need('income_list'), () => this.drawIncome(), ...STATIONED);
    // A function and not a list, because rates and stationed heroes can change while the page is
    // open.
    const sorted = (): number[] => sortHeroListForMansion(place, [(id) => place.rateOf(id), scoreOf]);
    // A hero handed to init stays chosen. Otherwise it is the first in the order who does not work
    // here yet, and 0 if there is none.
    this.selectingHeroId ||= sorted().find((id) => !place.heroes.includes(id)) ?? 0;
    const draw = (cell: SceneNode, heroId: number): void => {
      unname(cell);
      const told = guideNode('accredit_hero_select', cell, undefined, heroId);
      showStationed(cell, heroId, heroId === this.selectingHeroId);
      // The tag is the rate in whole percent: 0.256 becomes "+26%".
      fill(cell, {
        tag_skill: `+${Math.round(place.rateOf(heroId) * 100)}%`,
        '': () => {
          this.select(heroId);
          // Told after select, so the page already shows the hero when the guide goes on.
          told(heroId);
        },
      });
    };
    // The function that supplies the rows also stores them in order, which keeps the index used by
    // reveal in step with the list.
    this.heroes = rows(this.need('hero_box'), 'scroll_view_root', 'hero_item', () => (this.order = sorted()), draw, {
      rowColSize: 4,
      cellDx: 18,
      cellDy: 56,
      paddingTop: 24,
      paddingDown: 30,
      on: [[HeroMgr, E_HeroMgr.HERO]],
    });
    // The heroes owned when the page opens. Without this set every update of an old hero would
    // look like an arrival and take the choice away from the player.
    const known = new Set(MyServer.sdPlayer.heroMgr.getHeroKeys());
    IAsync.on(HeroMgr.EVENT_ID, this, (_id: unknown, field: number, heroId: number) => {
      // Other fields are of no concern here, and an id without a hero behind it must not become
      // the chosen one.
      if (field !== E_HeroMgr.HERO || !MyServer.sdPlayer.heroMgr.getHero(heroId)) return;
      // Who has just come is shown; of the others the server may tell at any time.
      this.select(known.has(heroId) ? this.selectingHeroId : heroId);
      // From now on he counts as known: his next update redraws the page but leaves the choice
      // alone.
      known.add(heroId);
    });
    this.serveLesson(sorted);
    const tellConfirmed = guideNode('accredit_hero_confirm', this.need('btn_accredit'));
    // The hint is meant for an empty place: its test fails as soon as one hero works here.
    weakNode(this.need('btn_accredit'), [E_TaskType.VenueAccredit, E_TaskType.BuildingAccredit], { test: () => !place.heroes.length });
    const isMeant = notTwice();
    // The guide is told only after the reply and gets the result with it, false if the change
    // failed. Resting goes straight to toggleStation, since it has no activated skills to show.
    this.click('btn_accredit', async () => isMeant(this.selectingHeroId) && tellConfirmed(await this.station()));
    this.click('btn_rest', () => isMeant(this.selectingHeroId) && toggleStation(place, this.selectingHeroId));
    onChange(this.need('hero_box'), () => this.select(this.selectingHeroId), ...STATIONED);
    // Has to come after the list is set up: with an empty order there would be no row to scroll
    // to.
    this.reveal(this.selectingHeroId);
  }

  /** The lesson asks for a tap on its hero, unless he is chosen or at work already. */
  private serveLesson(sorted: () => readonly number[]): void {
    const { LiBai } = E_HeroConfigId;
    const name = 'accredit_hero_select';
    revealForLesson(this.need('scroll_view_root'), name, () => sorted().indexOf(LiBai));
    ISync.on(NEW_GUIDE_FIND_NODE_EVENT, this, (asked) => {
      const isChosen = asked === name && (this.selectingHeroId === LiBai || this.place.heroes.includes(LiBai));
      // The tap is put off, so that the one who asked has the answer below before the click
      // arrives.
      if (isChosen) ITimer.callLater(this, () => ISync.dispatch(NEW_GUIDE_CLICK_EVENT, name, LiBai));
      return isChosen;
    });
  }

  private select(heroId: number): void {
    this.selectingHeroId = heroId;
    this.heroes?.show();
    this.list('work_skill_box', 'work_skill', this.skills(), (cell, { work_icon, skill_desc }) => fill(cell, { work_icon, skill_desc }), {
      cellDy: 6,
    });
    // A tap on a seat calls reveal instead of select, because the row of that hero may be scrolled
    // out of sight.
    showSeats(
      this,
      this.place,
      heroId,
      (one) => this.reveal(one),
      () => this.station(),
    );
  }

  /**
   * Selects first, since that redraws the list. A hero who is not in the order, such as 0, gives
   * -1 and the list stays where it is.
   */
  private reveal(heroId: number): void {
    this.select(heroId);
    const at = this.order.indexOf(heroId);
    if (at >= 0) ScrollViewUtils.scrollItemInVisible(this.need('scroll_view_root'), at, 600, 1000, true);
  }

  private coins(): number {
    return Math.floor(this.place.income().get(Coin) ?? 0);
  }

  /**
   * Income, hero and active skills are taken before the wait, because the choice may change until
   * the reply is there. The second call of coins then reads the income with the change in it.
   */
  private async station(): Promise<boolean> {
    const { place, selectingHeroId: selected } = this;
    const before = this.coins();
    const active = this.skills().filter(({ isActive }) => isActive);
    if (!(await toggleStation(place, selected))) return false;
    if (active.length) WndAccreditSkillActivate.open(selected, active, before, this.coins());
    return true;
  }

  private drawIncome(): void {
    const { place } = this;
    const income = place.income();
    const other = income.getKeys().find((id) => id !== Coin && (income.get(id) ?? 0) > 0);
    // A hall has books in its second line even at an income of 0. A shop shows its first resource
    // besides coins that brings in more than 0; without one the 0 hides the line.
    const lines = [Coin, place.kind === VENUE ? Book : (other ?? 0)];
    for (const [i, resId] of lines.entries()) {
      const row = this.need(`income_${i + 1}`);
      row.active = resId > 0;
      const amount = StringUtils.getBigNumberShow(Math.floor(income.get(resId) ?? 0));
      if (resId) fill(row, { res_icon: resIcon(resId), res_num: `${amount}/m` });
    }
  }

  /** All that the hero can learn; what his stars have not brought yet stands there with a lock. */
  private skills(): SkillLine[] {
    const { place, selectingHeroId: selected } = this;
    const owned = SDHero.getHeroJobSkill(MyServer.sdPlayer, selected);
    const stars = CEStarBusinessSkill.starBusinessSkill.get(selected)?.getValues() ?? [];
    const star = MyServer.sdPlayer.heroMgr.getHero(selected)?.starLevel ?? 0;
    return (CEStarBusinessSkill.businessSkill.get(selected) ?? []).flatMap((id) => {
      const skill = CDJobSkill.getData(id);
      // The first row that names the skill tells the star which brings it. A skill without such a
      // row or without its own data is left out.
      const first = stars.find(({ businessSkill }) => businessSkill === id) ?? null;
      if (!skill || !first) return [];
      const level = owned.get(id) ?? 0;
      // Where the star is the level, stars without a row of the skill count, too.
      const isByStar = first.skillLevel === first.star;
      // If the skill comes at star 3 with level 3, a hero of star 5 gets the text for 5 and one of
      // star 1 the text for 3. Otherwise the learnt level counts, or the first one as long as it
      // is 0.
      const text = businessSkillText(selected, first, isByStar ? Math.max(star, first.star) : level || first.skillLevel);
      const line = (colour: string, words = text): string => `<color=${colour}>${words}</color>`;
      if (!level) return { work_icon: LOCK, skill_desc: line(GREY), isActive: false };
      const work_icon = GameIconUtils.getHeroJobSkillIcon(skill.skillIcon);
      const { validVenue, effectType } = skill;
      // An empty list of places sets no limit, so the skill counts wherever he works.
      if (!validVenue.length) return { work_icon, skill_desc: line(GREEN), isActive: true };
      if (effectType !== VenueAddPerMin && effectType !== BuildingAddPerMin) return { work_icon, skill_desc: line(BROWN), isActive: false };
      // The id alone does not decide, since a hall and a shop can have the same number: the effect
      // has to fit the kind of place, too.
      const isHere = effectType === (place.kind === VENUE ? VenueAddPerMin : BuildingAddPerMin) && validVenue.includes(place.id);
      const [clause, ...rest] = text.split('，');
      const words = [`<color=${GREEN}>${clause}</c>`, ...rest].join('，');
      return { work_icon, skill_desc: line(isHere ? GREEN : BROWN, words), isActive: true };
    });
  }

  /**
   * Tells of a shop whenever the page goes, even if nobody was moved. Halls, and pages opened from
   * the player's side, send nothing.
   */
  override destroy(): boolean {
    if (this.place.kind === BUILDING && !this.fromPlayer) IAsync.dispatch(E_AsyncEvent.BuildingUpdateAccreditInfo, this.place.id);
    return super.destroy();
  }
}
