/*
 * Offers the pass in a normal and an advanced form, side by side. How many levels the advanced one
 * would really add is worked out first, since that number decides its reward list, the gift text
 * and whether it can be sold. Both boxes are then set up by the same method, and a purchase closes
 * the window.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDPermitBasic, CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_PassportType, E_SpecialGoodsId } from '../../shared/enums';
import { CEPermitLevel } from '../../shared/excel_extend/pass';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { showGoodsPrice } from '../kit/goods';
import { buy } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { currentLevel, paidRewardsAfter, totalPaidRewards } from './passRewards';

export class WndTokenPurchase extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/store/token_purchase');
  }

  override initPrefabUI(): void {
    const { id, type } = MyServer.sdPlayer.passportMgr;
    const levelsLeft = (CEPermitLevel.getShowValues(id).at(-1)?.level ?? 0) - currentLevel();
    // The bonus is cut off at the last level: with 50 levels, a player at 47 and an addLevel of
    // 10, `added` is 3. At level 50 it is 0.
    const added = Math.min(CDPermitBasic.getData(id)?.addLevel ?? 0, levelsLeft);
    closable(this);
    showRewards(this.need('normal/reward_list'), totalPaidRewards(), { scale: 0.76 });
    // The normal box lists the whole paid track, this one just what could be taken right after the
    // purchase.
    showRewards(this.need('advance/reward_list'), paidRewardsAfter(added), { scale: 0.76 });
    fill(this, { level_gift: added ? `+${added}级令牌经验` : '已满级' });
    this.offer('normal', E_SpecialGoodsId.PassPortNormal, type === E_PassportType.Free ? '' : '已解锁');
    // Ownership is tested before the level, so an owner at the last level reads "unlocked" and not
    // "full level".
    this.offer('advance', E_SpecialGoodsId.PassPortAdvance, type === E_PassportType.Advance ? '已解锁' : added ? '' : '已满级');
  }

  /** `refusal`: why it is not for sale, empty when it is. */
  private offer(box: string, goodsId: E_SpecialGoodsId, refusal: string): void {
    const button = this.need(`${box}/btn_buy`);
    const goods = CDShopGoods.getData(goodsId);
    const bought = (): void => {
      if (SDK_UMeng.inUse) SDK_UMeng.buryingPay('Passport', box);
      this.close();
    };
    if (goods) showGoodsPrice(button, goods);
    // Has to follow showGoodsPrice, as it writes the reason over the price.
    if (refusal) fill(button, { price: refusal });
    else SDK_Brisal.trackGoods(goodsId);
    button.gray = !!refusal;
    // The tap tests `refusal` itself, so a refused offer never reaches `buy`, however the gray
    // button behaves.
    fill(button, { '': () => refusal || buy(goodsId, {}, bought) });
  }
}
