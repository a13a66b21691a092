/*
 * Shows the permanent limited gifts of one shop as rows, free and paid ones in a single list.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../../data/struct';
import { E_ShopId, E_ShopSubType } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { closable } from '../../kit/closable';
import { byStock, showGoods } from '../../kit/goods';
import { rows } from '../../kit/rows';

export class WndPermanentGift extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/permanent_gift');
  }

  override initPrefabUI(): void {
    closable(this);
    const of = (free: boolean): CDShopGoods[] =>
      CEShopGoods.getLimitGiftShop(MyServer.sdPlayer, E_ShopId.GiftLimitShop, E_ShopSubType.PermanentLimitGift, free);
    // The shop is asked twice, with the free flag on and off, and byStock then orders both parts
    // together. The spread makes a new array, so sorting leaves the shop's own lists as they were.
    const goods = (): CDShopGoods[] => [...of(true), ...of(false)].sort(byStock);
    rows(this, 'scroll_view_root', 'goods_row', goods, (cell, one) => showGoods(cell, one), {
      on: [[ShopMgr, E_ShopMgr.GOODS]],
      cellDy: 10,
      panel: 'main_box',
    });
  }
}
