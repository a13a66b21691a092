// The player's equipment to choose from: by part, and in one of four orders.

import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { MyServer } from '../../../data/MyServer';
import type { HeroEquip } from '../../../data/struct';
import { HeroMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { HeroEquipUtils, PARTS } from './HeroEquipUtils';

/** In the order of their buttons. */
const ORDERS = [HeroEquipUtils.cmpQuality, HeroEquipUtils.cmpPart, HeroEquipUtils.cmpLevel, HeroEquipUtils.cmpCamp];

interface EquipListOptions {
  /** Which pieces there are to choose from. */
  readonly filter: (equip: HeroEquip) => boolean;
  readonly tap: (equip: HeroEquip, cell: SceneNode) => unknown;
  readonly dress?: (cell: SceneNode, equip: HeroEquip) => unknown;
}

export class EquipList {
  /** What is listed, in its order. */
  equips: HeroEquip[] = [];
  private readonly orders: Tabs<number>;
  private readonly parts: Tabs<number>;
  private cells: ItemCells<HeroEquip> | null = null;

  /** The box is made from the layout "equip_list". */
  constructor(
    private readonly box: SceneNode,
    private readonly options: EquipListOptions,
  ) {
    const show = (): unknown => this.show();
    this.orders = new Tabs(
      box,
      [...ORDERS.keys()].map((key) => ({ key, button: `sort_${key}` })),
      0,
      show,
    );
    this.parts = new Tabs(
      box,
      [0, ...PARTS].map((key) => ({ key, button: `part_${key}` })),
      0,
      show,
    );
    const draw = (cell: SceneNode, equip: HeroEquip): void => {
      HeroEquipUtils.showEquipItem(cell, equip, () => options.tap(equip, cell));
      options.dress?.(cell, equip);
    };
    const layout = { cellDx: 14, cellDy: 14, paddingTop: 8, paddingLeft: 24, paddingDown: 12 };
    this.cells = rows(box, 'scroll_view_root', 'equipment_item', () => this.choose(), draw, { ...layout, on: [HeroMgr] });
  }

  /** 0 lists every part. */
  get part(): number {
    return this.parts.key;
  }

  set part(part: number) {
    this.parts.open(part);
  }

  show(): void {
    this.cells?.show(this.choose());
  }

  private choose(): HeroEquip[] {
    const { filter } = this.options;
    const { part } = this;
    this.equips = MyServer.sdPlayer.heroMgr.heroEquipMgr
      .getHeroEquipValues()
      .filter((equip) => (!part || equip.basicConfig?.part === part) && filter(equip))
      .sort(ORDERS[this.orders.key]);
    fill(this.box, { empty_tip: !this.equips.length, first_equip: this.equips.length > 0 });
    return this.equips;
  }
}
