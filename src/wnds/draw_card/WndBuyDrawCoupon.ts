/*
 * Asks before diamonds are spent on missing draw coupons. The caller gives the pool, the draw size
 * and a callback; the window works out count and price from the pool's row and the coupons held,
 * and buys nothing itself: a yes merely runs the callback.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_CardPoolType, E_LuckDrawCount, E_RewardType } from '../../shared/enums';
import { held } from '../kit/amounts';
import { fill } from '../kit/fill';
import { restBox } from '../kit/restBox';
import { showRewards } from '../kit/rewards';
import { seenMarks } from '../utils/seenMarks';
import { poolRow } from './pools';

export class WndBuyDrawCoupon extends PrefabUIWnd {
  private pool = E_CardPoolType.Normal;
  private size = E_LuckDrawCount.OneDraw;
  private confirmed: (() => unknown) | null = null;

  override init(pool = E_CardPoolType.Normal, size = E_LuckDrawCount.OneDraw, confirmed: (() => unknown) | null = null): void {
    this.pool = pool;
    this.size = size;
    this.confirmed = confirmed;
    this.loadUIPrefab('ui/draw_card/buy_draw_coupon');
  }

  override initPrefabUI(): void {
    const { expendItem, expendDiamond } = poolRow(this.pool);
    // Ten draws with 7 coupons held lack 3, so the price shown is 3 times expendDiamond.
    const count = this.size === E_LuckDrawCount.OneDraw ? 1 : 10 - held(expendItem);
    const word = this.pool === E_CardPoolType.NormalWeapon ? '钥匙' : '信标';
    fill(this, {
      title: `补充${word}`,
      content: `<color=#512811>是否花费<color=#e9653c>${count * expendDiamond}</c>钻石补充${word}？</color>`,
      btn_cancel: () => this.close(),
      btn_buy: () => {
        // Closed first, because the callback may open this window again with a new price.
        this.close();
        this.confirmed?.();
      },
    });
    showRewards(this.need('reward_list'), [[E_RewardType.Res, expendItem, count]], { scale: 1 });
    restBox(this.need('check_layout'), seenMarks.buyDrawCoupon, this.need('btn_buy'));
  }
}
