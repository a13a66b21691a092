import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDPermitBasic, CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_PassportType, E_SpecialGoodsId } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { showGoodsPrice } from '../kit/goods';
import { buy } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { paidRewardsAfter, totalPaidRewards } from './passRewards';

export class WndTokenPurchase extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/store/token_purchase');
  }

  override initPrefabUI(): void {
    const { id, type } = MyServer.sdPlayer.passportMgr;
    const { addLevel = 0 } = CDPermitBasic.getData(id) ?? {};
    closable(this);
    showRewards(this.need('normal/reward_list'), totalPaidRewards(), { scale: 0.76 });
    showRewards(this.need('advance/reward_list'), paidRewardsAfter(addLevel), { scale: 0.76 });
    fill(this, { level_gift: `+${addLevel}级令牌经验` });
    this.offer('normal', E_SpecialGoodsId.PassPortNormal, type === E_PassportType.Free);
    this.offer('advance', E_SpecialGoodsId.PassPortAdvance, type !== E_PassportType.Advance);
  }

  private offer(box: string, goodsId: E_SpecialGoodsId, isOffered: boolean): void {
    const button = this.need(`${box}/btn_buy`);
    const goods = CDShopGoods.getData(goodsId);
    const bought = (): void => {
      if (SDK_UMeng.inUse) SDK_UMeng.buryingPay('Passport', box);
      this.close();
    };
    if (goods) showGoodsPrice(button, goods);
    if (isOffered) SDK_Brisal.trackGoods(goodsId);
    else fill(button, { price: '已解锁' });
    button.gray = !isOffered;
    fill(button, { '': () => isOffered && buy(goodsId, {}, bought) });
  }
}
