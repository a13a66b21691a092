// Looks that can be bought while their activity runs.

import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { E_ServerActivityType } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { closable } from '../../kit/closable';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { buy } from '../../kit/requests';
import { type Skin, showBonuses } from './skinCards';

/**
 * Gives no ids while the activity isn't valid. Otherwise a look needs a goods row and must not be
 * owned: of looks 1, 2 and 3, with 2 owned and 3 without goods, only 1 is left. The table's order
 * is kept.
 */
export const skinsForSale = (activity: E_ServerActivityType, skins: readonly Skin[], isOwned: (id: number) => boolean): number[] =>
  SDActivity.isValid(MyServer.sdPlayer, activity)
    ? skins.filter(({ id, goodsId }) => CDShopGoods.getData(goodsId) && !isOwned(id)).map(({ id }) => id)
    : [];

/** Fills a sale's window with all but the picture. */
export function showSale(wnd: PrefabUIWnd, skin: Skin, activity: E_ServerActivityType): void {
  closable(wnd);
  const { name, text, goodsId } = skin;
  fill(wnd, {
    skin_name: name,
    skin_text: text,
    price: `￥${CDShopGoods.getData(goodsId)?.buyPrice[0] ?? ''}`,
    // The close is handed to buy as a callback instead of being called right after it, so the tap
    // alone doesn't shut the window.
    btn_buy: () => buy(goodsId, {}, () => wnd.close()),
  });
  showBonuses(wnd.need('bonuses'), skin);
  // Without activity info the end time is 0, a moment long past, not an undefined value in the
  // countdown.
  const { endTime = 0 } = MyServer.sdPlayer.activityMgr.getActivityInfo(activity) ?? {};
  countDown(wnd.need('left_time'), endTime, {
    text: (ms) => `剩余时间：${TimerUtils.getTimeDesc(ms, 6)}`,
    over: '已结束',
    done: () => wnd.close(),
  });
}
