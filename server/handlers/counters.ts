// What refills with time, and what can be bought so many times a day.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import type { CDGeneralCount } from '../../src/data/excel';
import { GeneralCount, type Player } from '../../src/data/struct';
import { type E_BuyItemType, E_MsgCode, E_ResBuyMethod, E_ResId } from '../../src/shared/enums';
import { type ExpendCheck, SDExpendItem } from '../../src/shared/server_data/SDExpendItem';
import { SDGeneralCount } from '../../src/shared/server_data/SDGeneralCount';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { spend } from '../goods';
import { serve } from '../serve';

/** What has come back since the last time. */
function recover(player: Player, resId: number): E_MsgCode {
  const count = SDGeneralCount.getGeneralCount(player, resId);
  const config = SDGeneralCount.getCountRecoverConfig(player, resId);
  // Some are only bought, or are full again each morning.
  if (!count || !config?.period) return E_MsgCode.DataNotFound;
  const periods = Math.floor((ITimer.getServerTime() - count.updateTime) / config.period);
  if (periods < 1) return E_MsgCode.TimeNotReached;
  const held = SDRes.getResNum(player, resId);
  count.updateTime += periods * config.period;
  player.putRes(resId, Math.max(held, Math.min(held + periods * config.addValuePer, config.maxValue)));
  return E_MsgCode.Success;
}

serve('general_count/RecoverCount', (player, { resId }) => recover(player, resId));
serve('battle/energy/EnergyRecover', (player) => recover(player, E_ResId.Energy));

/** What a way to buy counts in, and how much it brings. */
const WAYS: Partial<Record<E_ResBuyMethod, readonly ['buyCountByDiamond' | 'buyCountByAd' | 'buyCountByShare', keyof CDGeneralCount]>> = {
  [E_ResBuyMethod.Diamond]: ['buyCountByDiamond', 'diamondRecover'],
  [E_ResBuyMethod.AD]: ['buyCountByAd', 'advertisingRecover'],
  [E_ResBuyMethod.Share]: ['buyCountByShare', 'shareRecover'],
};

/** A player without a counter has bought nothing yet: it begins with his first purchase. */
function counterOf({ generalCountMgr }: Player, resId: number): GeneralCount {
  const now = ITimer.getServerTime();
  const count =
    generalCountMgr.getGeneralCount(resId) ??
    GeneralCount.create({ updateTime: now, buyCountNextUpdateTime: TimerUtils.getDayZeroTime(now) + E_Timer.Day });
  generalCountMgr.putGeneralCount(resId, count);
  return count;
}

serve('general_count/BuyCount', (player, { resId, buyMethod }) => {
  const config = SDGeneralCount.getGeneralConfig(resId);
  const way = WAYS[buyMethod as E_ResBuyMethod];
  if (!config || !way) return E_MsgCode.ParamError;
  if ((SDGeneralCount.getLeftBuyCount(player, resId, buyMethod) ?? 0) <= 0) return E_MsgCode.ExpendItemLimit;
  const price = buyMethod === E_ResBuyMethod.Diamond ? SDGeneralCount.getDiamondPrice(player, resId) : 0;
  const code = spend(player, [E_ResId.Diamond], [price]);
  if (code) return code;
  counterOf(player, resId)[way[0]]++;
  player.putRes(resId, SDRes.getResNum(player, resId) + Number(config[way[1]]));
  return E_MsgCode.Success;
});

const COUNTERS = {
  [E_ResBuyMethod.OtherRes]: 'buyCountByRes',
  [E_ResBuyMethod.Free]: 'buyCountByFree',
  [E_ResBuyMethod.AD]: 'buyCountByAd',
  [E_ResBuyMethod.Share]: 'buyCountByShared',
} as const;

/** Takes the price of something that can be had so often a day, and counts it; or says why not. */
export function useExpendItem(player: Player, type: E_BuyItemType, method: E_ResBuyMethod, subId = 0): E_MsgCode {
  const { code, resId = 0, resNum = 0 } = SDExpendItem.check(player, type, method, subId);
  const item = SDExpendItem.getExpendItem(player, type, subId);
  const counter = COUNTERS[method as keyof typeof COUNTERS];
  if (code || !item || !counter) return code || E_MsgCode.ParamError;
  const refusal = spend(player, resNum ? [resId] : [], [resNum]);
  if (!refusal) item[counter]++;
  return refusal;
}

/** Takes back a use that came to nothing, and tells its price. */
export function returnExpendItem(player: Player, type: E_BuyItemType, method: E_ResBuyMethod): Pick<ExpendCheck, 'resId' | 'resNum'> {
  const item = SDExpendItem.getExpendItem(player, type);
  const counter = COUNTERS[method as keyof typeof COUNTERS];
  if (item?.[counter]) item[counter]--;
  return SDExpendItem.check(player, type, method);
}

/** For nothing as long as the player can, then for the price. */
export const useNextItem = (player: Player, type: E_BuyItemType, subId = 0): E_MsgCode =>
  useExpendItem(player, type, SDExpendItem.next(player, type, subId).method, subId);

/** Limits whose time has come begin anew. */
export function renewCounters({ expendItemMgr, generalCountMgr }: Player, now: number): void {
  const next = TimerUtils.getDayZeroTime(now) + E_Timer.Day;
  for (const item of expendItemMgr.getExpendItemMapValues().flatMap((group) => group.getExpendItemValues()))
    if (item.nextUpdateTime <= now)
      assign(item, { nextUpdateTime: next, buyCountByRes: 0, buyCountByAd: 0, buyCountByFree: 0, buyCountByShared: 0 });
  for (const count of generalCountMgr.getGeneralCountValues())
    if (count.buyCountNextUpdateTime <= now)
      assign(count, { buyCountNextUpdateTime: next, buyCountByDiamond: 0, buyCountByAd: 0, buyCountByShare: 0 });
}
