// The work of one place as one hero sees it: what it earns, which of his skills count here, and who else could come.
import { IAsync } from '../../api/event/IAsync';
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDJobSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_HeroMgr, HeroMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZJobSkillType, E_HeroConfigId, E_ResId, E_RewardType } from '../../shared/enums';
import { CEStarBusinessSkill } from '../../shared/excel_extend/street';
import { type PlaceKind, SDHero } from '../../shared/server_data/SDHero';
import { businessSkillText } from '../hero/heroSkills';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { rows } from '../kit/rows';
import { GuideMain } from '../new_guide/GuideMain';
import { guideNode } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { pages } from '../utils/pages';
import { BUILDING, Place, STATIONED, VENUE } from './Place';
import { heroesFor, LOCK, scoreOf, showStationed, toggleStation } from './stationing';
import { type ActiveSkill, WndAccreditSkillActivate } from './WndAccreditSkillActivate';

const { VenueAddPerMin, BuildingAddPerMin } = E_BIZJobSkillType;
const { Coin, Book } = E_ResId;
const [BROWN, GREEN, GREY] = ['#512811', '#309f28', '#84664a'];

interface SkillLine extends ActiveSkill {
  /** In force as soon as the hero works here. */
  readonly isActive: boolean;
}

export class WndAccreditExtraPage extends PrefabUIWnd {
  private place = new Place(VENUE, 0);
  private selected = 0;
  private fromPlayer = false;
  private heroes: ItemCells<number> | null = null;

  override init(id: number, kind: number, heroId = 0, _slot = 0, fromPlayer = false): void {
    this.place = new Place(kind as PlaceKind, id);
    this.selected = heroId;
    this.fromPlayer = fromPlayer;
    const { inGuide, overview } = GuideMain.guideState;
    if (inGuide && overview && pages.mansion.isOpen) this.close();
    else this.loadUIPrefab('ui/accredit/accredit_extra_page');
  }

  override initPrefabUI(): void {
    closable(this);
    const { place } = this;
    fill(this, { name: place.name });
    follow(this.need('income_list'), () => this.drawIncome(), ...STATIONED);
    const sorted = (): number[] => heroesFor(place, [(id) => place.rateOf(id), scoreOf]);
    this.selected ||= sorted().find((id) => !place.heroes.includes(id)) ?? 0;
    const told = guideNode('accredit_hero_select', this.need('first_card'), undefined, E_HeroConfigId.LiBai);
    const draw = (cell: SceneNode, heroId: number): void => {
      showStationed(cell, heroId, heroId === this.selected);
      fill(cell, {
        tag_skill: `+${Math.round(place.rateOf(heroId) * 100)}%`,
        '': () => {
          this.select(heroId);
          told(heroId);
        },
      });
    };
    const list = rows(this.need('hero_box'), 'scroll_view_root', 'hero_item', sorted, draw, {
      ...{ rowColSize: 4, cellDx: 18, cellDy: 34, paddingTop: 24 },
      on: [[HeroMgr, E_HeroMgr.HERO]],
    });
    this.heroes = list;
    this.click('btn_station', () => this.toggle());
    onChange(this.need('hero_box'), () => this.select(this.selected), ...STATIONED);
    this.select(this.selected);
  }

  private select(heroId: number): void {
    this.selected = heroId;
    this.heroes?.show();
    const { place } = this;
    const isHere = place.heroes.includes(heroId);
    this.list('work_skill_box', 'work_skill', this.skills(), (cell, { work_icon, skill_desc }) => fill(cell, { work_icon, skill_desc }), {
      cellDy: 6,
    });
    const isElsewhere = !isHere && place.isElsewhere(heroId);
    fill(this, { btn_station: heroId > 0 && !isElsewhere, 'btn_station/text': isHere ? '休 息' : '派 驻', elsewhere: isElsewhere });
  }

  private coins(): number {
    return Math.floor(this.place.income().get(Coin) ?? 0);
  }

  private async toggle(): Promise<void> {
    const { place, selected } = this;
    const before = this.coins();
    const wasHere = place.heroes.includes(selected);
    if (!(await toggleStation(place, selected)) || wasHere) return;
    const active = this.skills().filter(({ isActive }) => isActive);
    if (active.length) WndAccreditSkillActivate.open(selected, active, before, this.coins());
  }

  private drawIncome(): void {
    const { place } = this;
    const income = place.income();
    const other = income.getKeys().find((id) => id !== Coin && (income.get(id) ?? 0) > 0);
    const lines = [Coin, place.kind === VENUE ? Book : (other ?? 0)];
    for (const [i, resId] of lines.entries()) {
      const row = this.need(`income_${i + 1}`);
      row.active = resId > 0;
      const amount = StringUtils.getBigNumberShow(Math.floor(income.get(resId) ?? 0));
      if (resId) fill(row, { res_icon: GameIconUtils.getResIcon(E_RewardType.Res, resId), res_num: `${amount}/m` });
    }
  }

  /** All that the hero can learn; what his stars have not brought yet stands there with a lock. */
  private skills(): SkillLine[] {
    const { place, selected } = this;
    const owned = SDHero.getHeroJobSkill(MyServer.sdPlayer, selected);
    const stars = CEStarBusinessSkill.starBusinessSkill.get(selected)?.getValues() ?? [];
    return (CEStarBusinessSkill.businessSkill.get(selected) ?? []).flatMap((id) => {
      const skill = CDJobSkill.getData(id);
      const first = stars.find(({ businessSkill }) => businessSkill === id) ?? null;
      if (!skill || !first) return [];
      const level = owned.get(id) ?? 0;
      const text = businessSkillText(selected, first, level || first.skillLevel);
      const line = (colour: string, words = text): string => `<color=${colour}>${words}</color>`;
      if (!level) return { work_icon: LOCK, skill_desc: line(GREY), isActive: false };
      const work_icon = GameIconUtils.getHeroJobSkillIcon(skill.skillIcon);
      const { validVenue, effectType } = skill;
      if (!validVenue.length) return { work_icon, skill_desc: line(GREEN), isActive: true };
      if (effectType !== VenueAddPerMin && effectType !== BuildingAddPerMin) return { work_icon, skill_desc: line(BROWN), isActive: false };
      const isActive = effectType === (place.kind === VENUE ? VenueAddPerMin : BuildingAddPerMin) && validVenue.includes(place.id);
      const [clause, ...rest] = text.split('，');
      const words = [`<color=${GREEN}>${clause}</c>`, ...rest].join('，');
      return { work_icon, skill_desc: line(isActive ? GREEN : BROWN, words), isActive };
    });
  }

  override destroy(): boolean {
    if (this.place.kind === BUILDING && !this.fromPlayer) IAsync.dispatch(E_AsyncEvent.BuildingUpdateAccreditInfo, this.place.id);
    return super.destroy();
  }
}

WndMgr.register(WndAccreditExtraPage, E_WndPriority.Normal);
