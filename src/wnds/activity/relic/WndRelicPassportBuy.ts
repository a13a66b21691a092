/*
 * Shows what the paid track brings at once and what its levels add up to, with the price on the
 * button. One goods row, found by the period's passportGoodsId, feeds the first list, the price
 * and the purchase alike, while the second list is summed up from passLevels.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDShopGoods } from '../../../data/excel';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { contentsOf, showGoodsPrice } from '../../kit/goods';
import { buy } from '../../kit/requests';
import { type Reward, rewardsOf, showRewards } from '../../kit/rewards';
import { passLevels } from './RelicPassport';
import { periodRow } from './relics';

/** All that the paid track holds, equal things added up. */
function paidRewards(): Reward[] {
  // Kind and id make the key together, so one id under two kinds stays apart. Counts of 100 and 50
  // under the same key end as a single entry of 150, at the place where the key first came up.
  const sums = new Map<string, Reward>();
  for (const { advanceReward, advanceRewardNum, advanceRewardType } of passLevels())
    for (const [kind, id, count] of rewardsOf(advanceReward, advanceRewardNum, advanceRewardType))
      sums.set(`${kind}:${id}`, [kind, id, count + (sums.get(`${kind}:${id}`)?.[2] ?? 0)]);
  return [...sums.values()];
}

/** Sells the paid track of the relics' pass. */
export class WndRelicPassportBuy extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/relic_goods/relic_passport_buy');
  }

  override initPrefabUI(): void {
    closable(this);
    const goods = CDShopGoods.getData(periodRow().passportGoodsId);
    // Without a season periodRow gives a blank row, so there may be no goods to show.
    if (!goods) return;
    showRewards(this.need('now_list'), contentsOf(goods));
    showRewards(this.need('level_list'), paidRewards());
    showGoodsPrice(this.need('btn_buy'), goods);
    fill(this, { btn_buy: () => buy(goods, {}, () => this.close()) });
  }
}
