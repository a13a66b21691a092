// Badges of the arena.

import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { MyServer } from '../../../data/MyServer';
import { E_BattleFormations, E_BattleType, E_ShopId, E_RedPointType as K } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { SDShop } from '../../../shared/server_data/SDShop';
import { isSeatReached } from '../../../shared/server_data/terms';
import { addRedPointRules, affordable } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';
import { modes } from '../formation/BattleFormationsUtils';
import { ShowArenaUtils } from './ShowArenaUtils';

/** Who defends the player, by seat that he has; nothing before the server has told. */
function defence(): readonly number[] | null {
  const { defensePlayerId, battleHeroList } = ShowArenaUtils;
  const seats = [...Array(modes[E_BattleFormations.Arena]?.seats).keys()].filter((seat) => isSeatReached(MyServer.sdPlayer, seat));
  // Each seat gets its hero or 0: heroes 11 and 12 on three reached seats give 11, 12, 0. Null
  // means not loaded, which differs from a line-up with empty seats.
  return defensePlayerId ? seats.map((seat) => battleHeroList[seat] ?? 0) : null;
}

addRedPointRules({
  [K.ArenaCanPutOnHero]({ heroMgr }) {
    const seats = defence();
    // An empty seat alone is no news; there must also be a hero who is not yet seated. Before the
    // line-up is loaded the badge stays off.
    return !!seats?.some((heroId) => heroId <= 0) && heroMgr.getHeroKeys().some((heroId) => !seats.includes(heroId));
  },
  [K.ArenaStoreCanExchange](player) {
    const goods = CEShopGoods.shopGoods.get(E_ShopId.ArenaStore)?.getValues() ?? [];
    // Only the first currency of a price is checked, and sold-out goods do not count.
    const canBuy = ({ id, currencyType, buyPrice }: (typeof goods)[number]): boolean =>
      SDShop.getGoodsStock(player, id) > 0 && affordable(player, currencyType.slice(0, 1), buyPrice);
    // While the player lets this badge rest, the goods are not looked through.
    return !seenMarks.arenaStore.isResting && goods.some(canBuy);
  },
  // Lit when the week has a buff and the mark is older than the start of this week, so a mark set
  // on Wednesday holds until the next week begins.
  [K.ArenaWeeklyBuff]: ({ battleMgr }) =>
    !!battleMgr.getBattleBuff(E_BattleType.Arena) && seenMarks.arenaBuff.value < TimerUtils.getWeekZeroTime(ITimer.getServerTime()),
  // The record window stores the same time when it shows the log, and equal times put the badge
  // out.
  [K.PVPHasNewLog]: ({ pvpMgr }) => pvpMgr.challengeTime > seenMarks.arenaLog.value,
});
