// What a hero wears, and what he could wear instead.
import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { type Hero, type HeroEquip, HeroMgr } from '../../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../../engine';
import { E_RedPointType, E_TaskType } from '../../../shared/enums';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { EquipList } from './EquipList';
import { EQUIP_TASKS, HeroEquipUtils, PARTS } from './HeroEquipUtils';
import { WndHeroEquipOnOff } from './WndHeroEquipOnOff';
import { WndHeroEquipSynthesis } from './WndHeroEquipSynthesis';

/** Asks how many pieces there are to wear; the answer goes into the list. */
export const LIST_LENGTH_EVENT = 'new_guide_hero_equip_tab_list_length';
declare module '../../../api/event/events' {
  interface GameEvents {
    [LIST_LENGTH_EVENT]: [answer: number[]];
  }
}

const FADE = 0.25;

const fits = (hero: Hero, equip: HeroEquip): boolean => [0, hero.basicConfig?.camp].includes(equip.basicConfig?.camp);

/** Something better lies unworn: in colour, or in level. */
export function hasBetterEquip(hero: Hero): boolean {
  const free = MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquipValues().filter((equip) => !equip.heroId && fits(hero, equip));
  return free.some((equip) => {
    const { part = 0, color = 0 } = equip.basicConfig ?? {};
    const worn = HeroEquipUtils.getEquip(hero.getEquip(part));
    const wornColour = worn?.basicConfig?.color ?? 0;
    return !worn || color > wornColour || (color === wornColour && equip.level > worn.level);
  });
}

export class HeroEquipTab {
  private readonly list: EquipList;
  private readonly cells = new Map<number, SceneNode>();
  private readonly filled = new Set<number>();
  private shownHero = 0;

  /** The hero may be another one at each `draw`. */
  constructor(
    private readonly page: SceneNode,
    private readonly heroId: () => number,
  ) {
    const told = guideNode('select_hero_equip_to_wear', this.need('first_equip'));
    this.list = new EquipList(this.need('equip_list'), {
      filter: (equip) => !equip.heroId && !!this.hero && fits(this.hero, equip),
      tap: (equip, cell) => {
        this.open(equip.id, cell);
        told();
      },
      dress: (cell, { id }) => fill(cell, { mark_new: HeroEquipUtils.equipmentClickTime.get(id) === null }),
    });
    ISync.on(LIST_LENGTH_EVENT, page, (answer) => {
      answer[0] = this.list.equips.length;
    });
    fill(page, { btn_synthesis: () => WndHeroEquipSynthesis.open() });
    weakNode(this.need('btn_synthesis'), [E_TaskType.HeroEquipSynthesisQualityCount]);
    follow(page, this.draw, HeroMgr);
  }

  private need(name: string): SceneNode {
    return NodeUtils.need(this.page, name);
  }

  private get hero(): Hero | null {
    return MyServer.sdPlayer.heroMgr.getHero(this.heroId());
  }

  readonly draw = (): void => {
    const { hero } = this;
    const heroId = this.heroId();
    if (heroId !== this.shownHero) {
      showFigure(this.need('hero_show'), GameIconUtils.getHeroSkeletonUrl(heroId), { speed: 0.5 });
      this.shownHero = heroId;
      this.list.show();
    }
    fill(this.page, { better_mark: !!hero && hasBetterEquip(hero) });
    for (const part of PARTS) this.drawHole(part, HeroEquipUtils.getEquip(hero?.getEquip(part) ?? 0));
  };

  private drawHole(part: number, equip: HeroEquip | null): void {
    const hole = this.need(`hole_${part}`);
    const icon = NodeUtils.need(hole, 'def_icon');
    let cell = this.cells.get(part);
    if (equip && !cell) {
      cell = NodeUtils.instantiate(this.need('equipment_item'));
      cell.active = false;
      hole.addChild(cell);
      this.cells.set(part, cell);
      const isSuited = (): boolean => HeroEquipUtils.checkEquipCanWeakGuide(this.wornAt(part));
      weakNode(
        cell,
        EQUIP_TASKS.filter((task) => task !== E_TaskType.HeroEquipSynthesisQualityCount),
        { test: isSuited },
      );
    }
    if (!cell) return;
    if (equip) {
      const filled = cell;
      HeroEquipUtils.showEquipItem(filled, equip, () => this.open(equip.id, filled));
      fill(filled, { mark_new: false });
      RedPointUtils.setRedPoint(filled, [[E_RedPointType.HeroEquip_EquipCanStrengthen, equip.id]]);
    }
    if (!!equip === this.filled.has(part)) return;
    if (equip) this.filled.add(part);
    else this.filled.delete(part);
    fade(cell, !!equip);
    fade(icon, !equip);
  }

  private wornAt(part: number): HeroEquip | null {
    return HeroEquipUtils.getEquip(this.hero?.getEquip(part) ?? 0);
  }

  private open(equipId: number, cell: SceneNode): void {
    const worn = PARTS.flatMap((part) => this.hero?.getEquip(part) || []);
    WndHeroEquipOnOff.open(this.heroId(), equipId, cell, [...worn, ...this.list.equips.map(({ id }) => id)]);
    HeroEquipUtils.equipmentClickTime.put(equipId, ITimer.getServerTime());
    HeroEquipUtils.saveEquipmentClickTime();
    this.list.show();
  }
}

/** What comes waits for what goes. */
function fade(node: SceneNode, isComing: boolean): void {
  stopMotions(node);
  if (isComing) {
    node.active = true;
    animate(node, [{ set: { opacity: 0 } }, FADE, { to: { opacity: 255 }, in: FADE }]);
  } else animate(node, [{ to: { opacity: 0 }, in: FADE }, () => (node.active = false)]);
}
