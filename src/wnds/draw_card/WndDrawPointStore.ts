/*
 * Sells goods for the points of a card pool. The pool's row names both the shop and the kind of
 * points, so the goods and the balance always belong together. The balance follows the player's
 * resources and the rows follow changes of the goods, so a purchase needs no redraw by hand.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_ShopMgr, ShopMgr } from '../../data/struct';
import { E_AsyncEvent, E_CardPoolType } from '../../shared/enums';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { held } from '../kit/amounts';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { showGoods, stockOrder } from '../kit/goods';
import { restBox } from '../kit/restBox';
import { rows } from '../kit/rows';
import { resIcon } from '../utils/GameIconUtils';
import { seenMarks } from '../utils/seenMarks';
import { poolRow } from './pools';

export class WndDrawPointStore extends PrefabUIWnd {
  private pool = E_CardPoolType.Normal;

  override init(pool = E_CardPoolType.Normal): void {
    this.pool = pool;
    this.loadUIPrefab('ui/draw_card/draw_point_store');
  }

  override initPrefabUI(): void {
    const { pool } = this;
    const isParty = pool === E_CardPoolType.FeastHero || pool === E_CardPoolType.FeastWeapon;
    const { pointShopId } = poolRow(pool);
    const order = stockOrder();
    // Copied before sorting, because sort works in place and would reorder the shared table. As a
    // function it can be asked again when the goods change, and an unknown shop gives an empty
    // list.
    const goods = () => [...(CEShopGoods.shopGoods.get(pointShopId)?.getValues() ?? [])].sort(order);
    closable(this);
    follow(this.need('point_box'), () => this.showPoints(), E_AsyncEvent.PlayerResUpdate);
    rows(this, 'scroll_view_root', 'goods_row', goods, (cell, one) => showGoods(cell, one), {
      on: [[ShopMgr, E_ShopMgr.GOODS]],
      cellDy: 10,
      panel: 'main_box',
    });
    // Feast pools and the others keep separate marks, so ticking the box in one store leaves the
    // other alone.
    restBox(this.need('check_layout'), isParty ? seenMarks.drawPartyStore : seenMarks.drawPointStore);
  }

  private showPoints(): void {
    const { pointResId } = poolRow(this.pool);
    fill(this, { point_icon: resIcon(pointResId), point_num: held(pointResId) });
  }
}
