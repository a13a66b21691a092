// Actions that are free some times a day and cost something afterwards.
import { CDExpendNum } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { type E_BuyItemType, E_ResBuyMethod, E_RewardType } from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * Works out how the next use of a limited action is paid for and writes that into a box.
 * `nextPrice` prefers the free uses and turns to the resource when none are left; `showPrice` only
 * draws what it is given, so it has to be called again with a new price after each use.
 */
const { Free, OtherRes } = E_ResBuyMethod;

export interface NextPrice {
  readonly buyMethod: E_ResBuyMethod;
  /** In this way of paying. */
  readonly leftCount: number;
  readonly freeMax: number;
  readonly resId: number;
  readonly resNum: number;
}

export function nextPrice(type: E_BuyItemType): NextPrice {
  const free = SDExpendItem.check(MyServer.sdPlayer, type, Free);
  const buyMethod = free.leftCount ? Free : OtherRes;
  // Asked again for the chosen way, so `leftCount` counts free uses or paid ones, never both
  // together.
  const { leftCount = 0, resNum = 0 } = SDExpendItem.check(MyServer.sdPlayer, type, buyMethod);
  // A type without a row in the table gets zeros.
  const { freeMax = 0, resId = 0 } = CDExpendNum.getData(type) ?? {};
  return { buyMethod, leftCount, freeMax, resId, resNum };
}

/** "免费(2/5)", or what is paid ("icon") and how much of it. */
export function showPrice(box: SceneNode, price: NextPrice, label = 'res_num', freeWord = '免费'): void {
  const { buyMethod, leftCount, freeMax, resId, resNum } = price;
  const isFree = buyMethod === Free;
  // Paid with 3 left at 50 each: the icon and "x50". With 0 left there is no icon, only "已用完".
  fill(box, {
    icon: !isFree && leftCount > 0 && [GameIconUtils.getResIcon(E_RewardType.Res, resId), true],
    [label]: isFree ? `${freeWord}(${leftCount}/${freeMax})` : leftCount ? `x${resNum}` : '已用完',
  });
}
