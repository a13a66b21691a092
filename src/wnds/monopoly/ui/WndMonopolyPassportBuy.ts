/*
 * Sells the paid track of the running activity: the window lists what the goods contain, the
 * summed rewards of the whole track, two bonus rates and the price. The goods are looked up
 * through the activity's id, and when none are found the window opens with nothing filled in but
 * its way to close. Bought and over share one grey button, and the label tells which of them
 * holds.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDMiniWorldLimitActBasic, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_BIZConfig } from '../../../shared/enums';
import { MiniWorldConstant } from '../../../shared/server_data/SDConstant';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { contentsOf } from '../../kit/goods';
import { buy } from '../../kit/requests';
import { type Reward, showRewards } from '../../kit/rewards';
import { activityOf, isCycleOver, tiersOf } from './cycle';

/** All that the paid track gives, equal things together. */
function allRewards(): Reward[] {
  const sums = new Map<string, Reward>();
  for (const { advanceRewardType, advanceReward, advanceRewardNum } of tiersOf())
    for (const [i, id] of advanceReward.entries()) {
      // Type and id form the key together, so equal ids of different types stay apart. Two tiers
      // with 5 and 10 of one thing end as a single entry of 15.
      const key = `${advanceRewardType[i]}_${id}`;
      sums.set(key, [advanceRewardType[i], id, (sums.get(key)?.[2] ?? 0) + advanceRewardNum[i]]);
    }
  return [...sums.values()];
}

export class WndMonopolyPassportBuy extends PrefabUIWnd {
  override init(): void {
    const goods = CDShopGoods.getData(CDMiniWorldLimitActBasic.getData(activityOf().activityId)?.goodsId ?? 0);
    this.loadUIPrefab('ui/monopoly/monopoly_passport_buy', (root) => {
      closable(this);
      if (!goods) return;
      const isBought = SDMiniWorld.isActivityPassport(MyServer.sdPlayer);
      const isOver = isCycleOver();
      // A rate of PERCENT_BASE reads as +100%, half of it as +50%.
      const percent = (rate: number): string => `+${(100 * rate) / E_BIZConfig.PERCENT_BASE}%`;
      showRewards(this.need('gift_list'), contentsOf(goods), { scale: 0.7 });
      showRewards(this.need('reward_list'), allRewards(), { scale: 0.7 });
      fill(root, {
        add_income: percent(MiniWorldConstant.addIncomeByPassport),
        add_start: percent(MiniWorldConstant.addPassStartRateByPassport),
        price: isBought ? '已解锁' : isOver ? '已结束' : `￥${goods.buyPrice[0]} 解锁`,
        // Either flag stops the chain before a purchase is asked for; the label above tests them
        // in the same order.
        btn_buy: () => isBought || isOver || buy(goods, {}, () => this.close()),
      });
      this.need('btn_buy').gray = isBought || isOver;
    });
  }
}
