/*
 * Looks up the kind of one gift, loads that kind's layout and hands the page to a LimitGiftNode,
 * which closes the window when no gift of the kind is left.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDPushGoods } from '../../../data/excel';
import type { E_PushGoodsOperateType } from '../../../shared/enums';
import { WndUtils } from '../../utils/WndUtils';
import { LimitGiftNode } from './LimitGiftNode';
import { GIFT_KINDS } from './pushedGifts';

/** A window for the gifts of one kind. While it is open nothing else opens by itself. */
export abstract class LimitGiftNodeBase extends PrefabUIWnd {
  private giftId = 0;

  private get kind(): E_PushGoodsOperateType {
    // An unknown id gives 0, and init then finds no layout and closes.
    return CDPushGoods.getData(this.giftId)?.operateType ?? 0;
  }

  override init(giftId: number): void {
    this.giftId = giftId;
    WndUtils.existWndList.push(this);
    const look = GIFT_KINDS[this.kind];
    if (look) this.loadUIPrefab(look.layout);
    else this.close();
  }

  override initPrefabUI(): void {
    this.click('btn_close', () => this.close());
    // No tabs stand beside it here, so a single gift hides its strip.
    new LimitGiftNode(
      this,
      this.kind,
      this.giftId,
      () => false,
      () => this.close(),
    );
  }
}
