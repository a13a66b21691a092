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
import { growFigure } from '../../kit/growStage';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { EquipList } from './EquipList';
import { HeroEquipUtils, PARTS, STRENGTHEN_TASKS } from './HeroEquipUtils';
import { WndHeroEquipOnOff } from './WndHeroEquipOnOff';
import { WndHeroEquipSynthesis } from './WndHeroEquipSynthesis';

/** Asks how many pieces there are to wear; the answer goes into the list. */
const LIST_LENGTH_EVENT = 'new_guide_hero_equip_tab_list_length';
/**
 * The asker passes an array in and the tab writes the count to its first place, so the answer
 * travels back through the argument.
 */
declare module '../../../api/event/events' {
  interface GameEvents {
    [LIST_LENGTH_EVENT]: [answer: number[]];
  }
}

/**
 * Serves both as the length of a fade and as the wait before the incoming one, so the two halves
 * meet without overlapping.
 */
const FADE = 0.25;

/**
 * Camp 0 suits any hero: for a hero of camp 3 the list is [0, 3], so pieces of camp 0 and 3 pass
 * and one of camp 2 does not.
 */
const fits = (hero: Hero, equip: HeroEquip): boolean => [0, hero.basicConfig?.camp].includes(equip.basicConfig?.camp);

/** In colour, or in level, than what the hero wears there. */
function isBetter(hero: Hero, equip: HeroEquip): boolean {
  const { part = 0, color = 0 } = equip.basicConfig ?? {};
  const worn = HeroEquipUtils.getEquip(hero.getEquip(part));
  const wornColour = worn?.basicConfig?.color ?? 0;
  // Colour outweighs level, and a tie is not better. Against a worn piece of colour 3 and level
  // 20, colour 4 at level 1 wins, colour 3 needs level 21, and colour 2 loses at whatever level.
  // In an empty place everything wins.
  return !worn || color > wornColour || (color === wornColour && equip.level > worn.level);
}

/** Something better lies unworn. */
export function hasBetterEquip(hero: Hero): boolean {
  // Unlike `isHeroHaveBattleEquip`, which compares colours alone, this counts levels too: a free
  // piece of the same colour but a higher level lights the mark here and not there.
  const free = MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquipValues().filter((equip) => !equip.heroId && fits(hero, equip));
  return free.some((equip) => isBetter(hero, equip));
}

/**
 * Shows the hero's figure, a hole for each of the `PARTS`, and the list of free pieces that fit
 * him. Every callback reads the hero afresh through `heroId`, so one tab and one list serve
 * whichever hero is current.
 */
export class HeroEquipTab {
  private readonly tabHeroEquipUtils: EquipList;
  /**
   * By part. A cell is made when the part first holds a piece and is kept afterwards; an emptied
   * hole merely fades it out.
   */
  private readonly cells = new Map<number, SceneNode>();
  /**
   * Parts whose hole showed a piece at the last draw. Comparing with it keeps a redraw from
   * replaying the fades.
   */
  private readonly filled = new Set<number>();
  /** What each cell of the list shows. */
  private readonly listed = new WeakMap<SceneNode, number>();
  private shownHero = 0;

  /** The hero may be another one at each `draw`. */
  constructor(
    private readonly page: SceneNode,
    private readonly heroId: () => number,
  ) {
    guideNode('hero_equip_worn', this.need('stage'));
    growFigure(this.need('figure'));
    const told = guideNode('select_hero_equip_to_wear', this.need('first_equip'));
    this.tabHeroEquipUtils = new EquipList(this.need('equip_list'), {
      // Evaluated whenever the list filters, not once here, so a change of hero needs no new list.
      customerFilter: (equip) => !equip.heroId && !!this.hero && fits(this.hero, equip),
      isAdvised: (equip) => !!this.hero && isBetter(this.hero, equip),
      tap: (equip, cell) => {
        this.open(equip.id, cell);
        told();
      },
      customerUpdateCell: (cell, { id }) => this.dress(cell, id),
    });
    ISync.on(LIST_LENGTH_EVENT, page, (answer) => {
      answer[0] = this.tabHeroEquipUtils.selEquipList.length;
    });
    fill(page, { btn_synthesis: () => WndHeroEquipSynthesis.open() });
    weakNode(this.need('btn_synthesis'), [E_TaskType.HeroEquipSynthesisQualityCount]);
    follow(page, this.draw, HeroMgr);
    if (GuideWeak.inGuide) this.tabHeroEquipUtils.scrollTo(this.weakGuideEquipIndex);
  }

  private need(name: string): SceneNode {
    return NodeUtils.need(this.page, name);
  }

  private get hero(): Hero | null {
    return MyServer.sdPlayer.heroMgr.getHero(this.heroId());
  }

  /** The hand turns to the list when nothing that the hero wears serves the quest; -1 when it does not. */
  private get weakGuideEquipIndex(): number {
    // Safe to pass without its class, since it does not use `this`. A quest for level 10 with a
    // worn weapon at level 5 gives -1: that weapon can still be levelled.
    const { checkEquipCanWeakGuide } = HeroEquipUtils;
    if (PARTS.some((part) => checkEquipCanWeakGuide(this.wornAt(part)))) return -1;
    return this.tabHeroEquipUtils.selEquipList.findIndex(checkEquipCanWeakGuide);
  }

  private get weakGuideEquipId(): number {
    // With index -1 the lookup yields undefined and the id becomes 0, which keeps the hand off the
    // cells of the list.
    return this.tabHeroEquipUtils.selEquipList[this.weakGuideEquipIndex]?.id ?? 0;
  }

  private dress(cell: SceneNode, equipId: number): void {
    // A cell may be dressed again for another piece, so the hand is hooked to it once and its test
    // looks up the piece shown at that moment. Capturing `equipId` instead would tie the cell to
    // its first piece.
    if (!this.listed.has(cell)) weakNode(cell, STRENGTHEN_TASKS, { test: () => this.listed.get(cell) === this.weakGuideEquipId });
    this.listed.set(cell, equipId);
    fill(cell, { mark_new: HeroEquipUtils.equipmentClickTime.get(equipId) === null });
  }

  readonly draw = (): void => {
    const { hero } = this;
    const heroId = this.heroId();
    // The figure and the list are renewed here for another hero; for the same one a redraw touches
    // just the name, the mark and the holes.
    if (heroId !== this.shownHero) {
      showFigure(this.need('hero_show'), GameIconUtils.getHeroSkeletonUrl(heroId), { speed: 0.5 });
      this.shownHero = heroId;
      this.tabHeroEquipUtils.show();
    }
    fill(this.page, { equip_hero_name: hero?.basicConfig?.name, better_mark: !!hero && hasBetterEquip(hero) });
    for (const part of PARTS) this.drawHole(part, this.wornAt(part));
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
      // Asks for the worn piece at test time, because the cell outlives the piece it was made for.
      const isSuited = (): boolean => HeroEquipUtils.checkEquipCanWeakGuide(this.wornAt(part));
      weakNode(cell, STRENGTHEN_TASKS, { test: isSuited });
    }
    // Nothing was worn here yet, so there is no cell to hide and the default icon stays.
    if (!cell) return;
    if (equip) {
      // A constant, so that the tap handler below keeps a cell that is known to exist.
      const filled = cell;
      HeroEquipUtils.showEquipItem(filled, equip, () => this.open(equip.id, filled));
      fill(filled, { mark_new: false });
      RedPointUtils.setRedPoint(filled, [[E_RedPointType.HeroEquip_EquipCanStrengthen, equip.id]]);
    }
    // Swapping one weapon for another ends here: the cell has its new content already, and the
    // hole was and stays full.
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
    // An empty part turns into an empty array, which `flatMap` drops. With 11 and 13 worn and 21
    // and 22 listed, the strengthening screen can leaf through 11, 13, 21, 22.
    const worn = PARTS.flatMap((part) => this.hero?.getEquip(part) || []);
    WndHeroEquipOnOff.open(this.heroId(), equipId, cell, [...worn, ...this.tabHeroEquipUtils.selEquipList.map(({ id }) => id)]);
    // Noted before the list is shown again, so that the cell is dressed without its mark of a new
    // piece.
    HeroEquipUtils.equipmentClickTime.put(equipId, ITimer.getServerTime());
    HeroEquipUtils.saveEquipmentClickTime();
    this.tabHeroEquipUtils.show();
  }
}

/** What comes waits for what goes. */
function fade(node: SceneNode, isComing: boolean): void {
  // Otherwise an unfinished fade-out could reach its last step and switch off a node that is
  // coming back.
  stopMotions(node);
  if (isComing) {
    node.active = true;
    animate(node, [{ set: { opacity: 0 } }, FADE, { to: { opacity: 255 }, in: FADE }]);
  } else animate(node, [{ to: { opacity: 0 }, in: FADE }, () => (node.active = false)]);
}
