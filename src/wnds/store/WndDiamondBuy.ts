// Asks how many of some goods the player wants for his diamonds, or for another resource.

import { MathUtils } from '../../api/math/MathUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Slider } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDShop } from '../../shared/server_data/SDShop';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { contentsOf } from '../kit/goods';
import { buy } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { resIcon } from '../utils/GameIconUtils';

/**
 * The most for one purchase. It also stands in where price or stock sets no limit.
 */
const MOST = 99;

export class WndDiamondBuy extends PrefabUIWnd {
  /**
   * Kept between 1 and "most" by show(), through which the buttons and the slider change it.
   */
  private count = 1;
  private goods!: CDShopGoods;

  override init(goods: CDShopGoods): void {
    this.goods = goods;
    this.loadUIPrefab('ui/store/diamond_buy');
  }

  /** What he can pay for, and what is left. */
  private get most(): number {
    const { goods } = this;
    const player = MyServer.sdPlayer;
    const [price] = goods.buyPrice;
    // A price of 0 would make this a division by zero, so free goods are limited by MOST and the
    // stock alone.
    const affordable = price > 0 ? Math.floor(SDRes.getResNum(player, goods.currencyType[0]) / price) : MOST;
    // With 250 of the currency, a price of 30 and a stock of 5 the result is min(99, 8, 5) = 5.
    // With only 20 it would be 0 and is raised to 1, so the window still shows what one costs.
    return Math.max(1, Math.min(MOST, affordable, goods.stock ? SDShop.getGoodsStock(player, goods.id) : MOST));
  }

  override initPrefabUI(): void {
    const { goods } = this;
    closable(this);
    fill(this, {
      title: goods.name,
      cost_icon: resIcon(goods.currencyType[0]),
      // May ask for 0, and the next for one too many: show() brings the number back into range.
      btn_minus: () => this.show(this.count - 1),
      btn_plus: () => this.show(this.count + 1),
      btn_max: () => this.show(this.most),
      btn_cancel: () => this.close(),
      btn_confirm: () => buy(goods, { count: this.count }, () => this.close()),
    });
    showRewards(this.need('reward_list'), contentsOf(goods), { scale: 1 });
    // Maps the slider's 0 to 1 onto 1 to "most". With most = 11, a value of 0.34 gives 1 +
    // round(3.4) = 4, and show() then puts the slider at 0.3, the exact place of 4.
    this.need('slider', Slider).changes.push(() => this.show(1 + Math.round(this.need('slider', Slider).value * (this.most - 1))));
    // Other changes to his resources alter what he can afford, so the count is clamped and the
    // cost drawn again.
    follow(this.need('cost'), () => this.show(this.count), E_AsyncEvent.PlayerResUpdate);
  }

  private show(count: number): void {
    const { most, goods } = this;
    this.count = MathUtils.clamp(count, 1, most);
    // With only one to buy, the division would be 0 by 0; the slider is then shown full.
    this.need('slider', Slider).value = most > 1 ? (this.count - 1) / (most - 1) : 1;
    fill(this, { count: this.count });
    // Uses the clamped count and not the parameter, so that the cost belongs to the number shown
    // and bought.
    const cost = goods.buyPrice[0] * this.count;
    showNeed(this.need('cost'), SDRes.getResNum(MyServer.sdPlayer, goods.currencyType[0]), cost, `${cost}`);
  }
}
