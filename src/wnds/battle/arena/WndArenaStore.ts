// What the coins of the arena buy.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { CDShopGoods } from '../../../data/excel';
import { ShopMgr } from '../../../data/struct';
import { E_ResId, E_ShopId } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { closable } from '../../kit/closable';
import { showGoods, stockOrder } from '../../kit/goods';
import { countRes } from '../../kit/resCounter';
import { restBox } from '../../kit/restBox';
import { rows } from '../../kit/rows';
import { seenMarks } from '../../utils/seenMarks';

/**
 * Sells the goods of the arena's shop for arena coins. The goods are read through a function, so
 * that the rows can be made anew when the shop's data change. The box below the list is tied to
 * the same mark that silences the store's badge.
 */
export class WndArenaStore extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/arena/arena_store');
  }

  override initPrefabUI(): void {
    const order = stockOrder();
    // toSorted gives a new array, so the order of the shared table stays as it is. A shop without
    // goods gives an empty list.
    const goods = (): CDShopGoods[] => CEShopGoods.shopGoods.get(E_ShopId.ArenaStore)?.getValues().toSorted(order) ?? [];
    closable(this);
    countRes(this.need('point_num'), E_ResId.ArenaCoin, { text: StringUtils.getBigNumberShow });
    rows(this, 'scroll_view_root', 'goods_card', goods, (cell, one) => showGoods(cell, one), { on: [ShopMgr], cellDx: 10, cellDy: 12 });
    restBox(this.need('check_layout'), seenMarks.arenaStore);
  }
}
