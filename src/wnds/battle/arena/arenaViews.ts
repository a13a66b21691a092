// What several windows of the arena show.

import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDShopGoods } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { E_ResId, E_SpecialGoodsId } from '../../../shared/enums';
import { countRes } from '../../kit/resCounter';
import { WndDiamondBuy } from '../../store/WndDiamondBuy';

/**
 * Holds the end of the weekly season, the ticket counter and the way to buy tickets, shared by the
 * arena's windows so that they agree.
 */
export const seasonEnd = (now: number): number => TimerUtils.getNextWeekTime(now, 1);

export const showTickets = (label: SceneNode): void =>
  countRes(label, E_ResId.PVPChallenge, { text: StringUtils.getBigNumberShow, gainSize: 0, shake: 'never' });

export function buyTickets(): void {
  // Without an entry for the ticket in the shop's table, a tap does nothing.
  const goods = CDShopGoods.getData(E_SpecialGoodsId.ArenaTicket);
  if (goods) WndDiamondBuy.open(goods);
}
