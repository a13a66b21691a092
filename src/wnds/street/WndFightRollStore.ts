/*
 * Shows the shop of fight goods as a grid under two purses. The purses follow resource updates and
 * the grid follows goods changes, so neither has to redraw the other. Everything is set up once,
 * when the prefab is ready.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../data/struct';
import { E_AsyncEvent, E_ResId, E_ShopId } from '../../shared/enums';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { SDRes } from '../../shared/server_data/SDRes';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { showGoods, stockOrder } from '../kit/goods';
import { rows } from '../kit/rows';
import { resIcon } from '../utils/GameIconUtils';

export class WndFightRollStore extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/street/fight_roll_store');
  }

  override initPrefabUI(): void {
    closable(this);
    for (const [name, id] of [
      ['purse_rolls', E_ResId.FightRoll],
      ['purse_souls', E_ResId.StarSoul],
    ] as const) {
      const purse = this.need(name);
      // The icon never changes and is set once; just the number is filled again on updates.
      fill(purse, { icon: resIcon(id) });
      follow(purse, () => fill(purse, { num: SDRes.getResNum(MyServer.sdPlayer, id) }), E_AsyncEvent.PlayerResUpdate);
    }
    const order = stockOrder();
    // Copied before sorting, because sort works in place and would otherwise reorder the list that
    // getValues returned. A shop without goods gives an empty grid.
    const goods = () => [...(CEShopGoods.shopGoods.get(E_ShopId.FightStore)?.getValues() ?? [])].sort(order);
    rows(this.need('goods_page'), 'scroll_view_root', 'goods_card', goods, (cell, one) => showGoods(cell, one, { scale: 0.75 }), {
      on: [[ShopMgr, E_ShopMgr.GOODS]],
      cellDx: 12,
      cellDy: 14,
    });
  }
}
