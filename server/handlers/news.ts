// What waits for a player who comes back: the income of his time away, and the street's newspaper.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDNewspaper } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_MsgCode, E_ResBuyMethod, E_ResId } from '../../src/shared/enums';
import { CEBlockBuildingLevel } from '../../src/shared/excel_extend/street';
import { SDAd } from '../../src/shared/server_data/SDAd';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { SDNewspaper } from '../../src/shared/server_data/SDNewspaper';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { grantItems } from '../goods';
import { serve } from '../serve';

const { StarSoul } = E_ResId;

/** At signing in. Through a loss of the line a game keeps earning by itself, but for the time that it has slept. */
export function countTimeAway(player: Player, now: number, slept?: number): void {
  const { online, logoutTime, lastLoginTime } = player.playerInfo;
  // After a plain sign-in the absence runs from the logout. With `slept` the client's own figure
  // counts, but no further back than the previous login time, which each scheduled update also
  // moves on. A claim of 3 hours with that time 2 hours ago yields 2.
  const away = slept === undefined ? now - logoutTime : Math.min(slept, now - lastLoginTime);
  // Too short an absence is dropped whole and not saved up for the next one.
  if (online || logoutTime <= 0 || away < CommonConstant.leastTimeAway) return;
  // Absences add up here uncut until the income is claimed; only the share of the shops is limited
  // to the longest offline time.
  player.business.offlineIncomeTime += away;
  fillShops(player, Math.min(away, SDManagePrivilege.getMaxOfflineIncomeTime(player)));
}

/** Star souls are no part of the offline income: they lie in the shops, as many as these may give in a day. */
function fillShops(player: Player, ms: number): void {
  for (const shop of SDStreet.getOpenedBuildingList(player)) {
    const { starSoul = 0, maxStarSoul = 0 } = CEBlockBuildingLevel.getBuildingLevelConfig(shop.id, player) ?? {};
    // What already lies in the shop is part of the sum. At 3 souls a minute, 90 seconds make
    // floor(4.5) = 4 more.
    const made = shop.getReward(StarSoul) + Math.floor((starSoul * ms) / E_Timer.Minute);
    // The total is cut to what the day still allows: with a maximum of 50, 45 had today and 12
    // made, 5 remain. Once the day's share is used up this becomes 0.
    if (made) shop.putReward(StarSoul, Math.max(0, Math.min(made, maxStarSoul - shop.getDailyResGetted(StarSoul))));
  }
}

function offlineIncome(player: Player): { idArr: number[]; numArr: number[] } {
  // The privilege lengthens the time instead of raising each rate: 120 minutes with a rate of 0.5
  // count as 180.
  const minutes = (SDBusiness.getOfflineIncomeTime(player) / E_Timer.Minute) * (1 + SDManagePrivilege.getOfflineIncomeAddRate(player));
  const income = SDBusiness.getIncomePerMin(player);
  const earned = (id: number): number => Math.floor((income.get(id) ?? 0) * minutes);
  // Resources that do not reach one whole unit are left out, so an empty list means that there is
  // nothing to claim yet.
  const idArr = income.getKeys().filter((id) => earned(id) > 0);
  return { idArr, numArr: idArr.map(earned) };
}

serve('business/SearchOfflineIncome', (player) => ({ reward: { res: offlineIncome(player) } }));

serve('business/RecvOfflineIncome', (player, { buyMethod }) => {
  const { idArr, numArr } = offlineIncome(player);
  // Leaving before the reset keeps a time that is still too short for a whole unit.
  if (!idArr.length) return E_MsgCode.DataNotFound;
  const { business } = player;
  // The amounts are already worked out, so the time can be cleared before the goods are handed
  // over.
  business.offlineIncomeTime = business.robbedFflineIncomeTime = 0;
  business.offlineIncomeRecvCount++;
  const isMore = buyMethod === E_ResBuyMethod.AD || buyMethod === E_ResBuyMethod.Share;
  return grantItems(player, idArr, isMore ? numArr.map((amount) => Math.floor(SDAd.getOfflineIncome(amount))) : numArr);
});

serve('business/LikeNewspaper', (player, { newspaperId }) => {
  const row = CDNewspaper.getData(newspaperId);
  if (!row) return E_MsgCode.ParamError;
  if (!SDNewspaper.canLike(player, row)) return E_MsgCode.ConditionNotMet;
  player.business.putNewspaperLikeLog(newspaperId, ITimer.getServerTime());
  return grantItems(player, row.rewardItem, row.rewardNum);
});
