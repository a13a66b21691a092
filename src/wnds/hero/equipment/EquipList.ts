// The player's equipment to choose from: by part, and in one of four orders.
import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import { type HeroEquip, HeroMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_HeroEquipPart } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { HeroEquipUtils, PARTS } from './HeroEquipUtils';

/** In the order of their buttons. */
enum E_HeroEquipSortType {
  /**
   * The numbers are part of the node names, sort_0 to sort_3, so changing one breaks the link to
   * its button.
   */
  Quality = 0,
  Part = 1,
  Level = 2,
  Camp = 3,
}
const { Quality, Part, Level, Camp } = E_HeroEquipSortType;
const { cmpQuality, cmpPart, cmpLevel, cmpCamp } = HeroEquipUtils;
/**
 * Looked up by the key of the open tab; a new order needs an entry here, in the enum and among the
 * keys below.
 */
const ORDERS = { [Quality]: cmpQuality, [Part]: cmpPart, [Level]: cmpLevel, [Camp]: cmpCamp };
const LAYOUT = { cellDx: 14, cellDy: 14, paddingTop: 8, paddingLeft: 24, paddingDown: 12 };

interface EquipListOptions {
  /** Which pieces there are to choose from. */
  readonly customerFilter: (equip: HeroEquip) => boolean;
  /** Whether a lesson may point to the first one; never, unless said. */
  readonly isAdvised?: (equip: HeroEquip) => boolean;
  /**
   * Called after the common drawing of the cell, so it can change what that has set.
   */
  readonly customerUpdateCell: (cell: SceneNode, equip: HeroEquip) => unknown;
  readonly tap: (equip: HeroEquip, cell: SceneNode) => unknown;
}

/**
 * Keeps no choice of its own: part and order live in the two rows of tabs, and choose reads them
 * whenever the list is made.
 */
export class EquipList {
  /** What is listed, in its order. */
  selEquipList: HeroEquip[] = [];
  private readonly orders: Tabs<E_HeroEquipSortType>;
  private readonly parts: Tabs<E_HeroEquipPart>;
  /**
   * Null until the end of the constructor, so a call of show while the tabs are being made does
   * nothing.
   */
  private cells: ItemCells<HeroEquip> | null = null;

  /** The box is made from the layout "equip_list". */
  constructor(
    private readonly box: SceneNode,
    private readonly options: EquipListOptions,
  ) {
    // Both rows of tabs must exist before rows below, because choose asks them for their keys.
    this.orders = this.initSelect('sort', [Quality, Part, Level, Camp]);
    this.parts = this.initSelect('part', [E_HeroEquipPart.None, ...PARTS]);
    const draw = (cell: SceneNode, equip: HeroEquip): void => {
      HeroEquipUtils.showEquipItem(cell, equip, () => options.tap(equip, cell));
      options.customerUpdateCell(cell, equip);
    };
    // Watches the hero data, so a change there makes the list anew with the present part and
    // order.
    this.cells = rows(box, 'scroll_view_root', 'equipment_item', () => this.choose(), draw, { ...LAYOUT, on: [HeroMgr] });
  }

  /** Another choice is shown from its beginning. */
  private initSelect<K extends number>(name: string, keys: readonly K[]): Tabs<K> {
    const tabs = keys.map((key) => ({ key, button: `${name}_${key}` }));
    return new Tabs(this.box, tabs, keys[0], () => {
      this.show();
      this.scrollTo(0);
    });
  }

  /** `None` lists every part. */
  get selPart(): E_HeroEquipPart {
    return this.parts.key;
  }

  /**
   * Goes through the tab, so its button and the list change together.
   */
  set selPart(part: E_HeroEquipPart) {
    this.parts.open(part);
  }

  show(): void {
    this.cells?.show(this.choose());
  }

  scrollTo(index: number): void {
    // An index outside the list, such as 0 in an empty one, is passed over. The check uses
    // selEquipList, so show has to run first.
    if (this.selEquipList[index]) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(this.box, 'scroll_view_root'), index);
  }

  private getSortFunc(): (a: HeroEquip, b: HeroEquip) => number {
    return ORDERS[this.orders.key];
  }

  private choose(): HeroEquip[] {
    const { selPart } = this;
    // filter makes a new array, so sorting it in place doesn't disturb the one it came from. Part
    // `None` is falsy and lets every piece through to the caller's own filter.
    const list = MyServer.sdPlayer.heroMgr.heroEquipMgr
      .getHeroEquipValues()
      .filter((equip) => (!selPart || equip.basicConfig?.part === selPart) && this.options.customerFilter(equip))
      .sort(this.getSortFunc());
    // The length is tested before list[0] is handed on, so isAdvised is not called for an empty
    // list.
    fill(this.box, { empty_tip: !list.length, first_equip: list.length > 0 && !!this.options.isAdvised?.(list[0]) });
    // Set at every choice, so callers and scrollTo find the same order that the cells show.
    this.selEquipList = list;
    return list;
  }
}
