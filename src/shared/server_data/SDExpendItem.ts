/** Actions that players buy: how often they still can, and at what price. Each way of paying has a limit of its own. */
import { HashMap } from '../../api/struct/HashMap';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDExpendNum, CDItemType } from '../../data/excel';
import type { ExpendItem, Player } from '../../data/struct';
import { E_BuyItemType, E_MsgCode, E_ResBuyMethod } from '../enums';
import { SDManagePrivilege } from './SDManagePrivilege';

export interface ExpendCheck {
  code: E_MsgCode;
  leftCount?: number;
  /** Price of the next purchase. */
  resId?: number;
  resNum?: number;
}

/** How often it was done, and how often it can be. */
type Uses = readonly [done: number, limit: number];

export class SDExpendItem {
  static check(player: Player, type: E_BuyItemType, method: E_ResBuyMethod, subId = 0): ExpendCheck {
    const item = SDExpendItem.getExpendItem(player, type, subId);
    const uses = USES[method];
    if (!type || !uses || !item) return { code: E_MsgCode.ParamError };
    const row = CDExpendNum.getData(type);
    if (!row) return { code: E_MsgCode.ExpendNumConfigNotFound };

    const [done, limit] = uses(player, row, item);
    const paid = method === E_ResBuyMethod.OtherRes;
    const unlimited = paid && limit <= 0;
    if (!unlimited && done >= limit) return { leftCount: 0, code: E_MsgCode.ExpendItemLimit };
    const leftCount = unlimited ? 1 : limit - done;
    if (!paid) return { code: E_MsgCode.Success, leftCount };
    return { code: E_MsgCode.Success, leftCount, resId: row.resId, resNum: row.resNum[Math.min(done, row.resNum.length - 1)] ?? 0 };
  }

  /** How the player gets it next: for nothing as long as he can, then for its price. */
  static next(player: Player, type: E_BuyItemType, subId = 0): ExpendCheck & { method: E_ResBuyMethod } {
    const { Free, OtherRes } = E_ResBuyMethod;
    const method = SDExpendItem.check(player, type, Free, subId).leftCount ? Free : OtherRes;
    return { method, ...SDExpendItem.check(player, type, method, subId) };
  }

  static getExpendItem({ expendItemMgr }: Player, type: E_BuyItemType, subId = 0): ExpendItem | null {
    return expendItemMgr.getExpendItemMap(type)?.getExpendItem(subId || type) ?? null;
  }

  /** What an advertisement for a resource pays: some minutes of its income. */
  static getResMapByExpendItem({ business }: Player, type: E_BuyItemType, resId: number): HashMap<number, number> {
    const reward = new HashMap<number, number>();
    const amount = business.getEarnSpeed(resId) * (CDItemType.getData(resId)?.param[0] ?? 0);
    if (type === E_BuyItemType.ADGetRes && amount) reward.put(resId, amount);
    return reward;
  }
}

const USES: Partial<Record<E_ResBuyMethod, (player: Player, row: CDExpendNum, item: ExpendItem) => Uses>> = {
  [E_ResBuyMethod.OtherRes]: (player, row, item) => [item.buyCountByRes, paidLimit(player, row)],
  [E_ResBuyMethod.AD]: (_, row, item) => [item.buyCountByAd, row.adMax],
  [E_ResBuyMethod.Free]: (player, row, item) => [item.buyCountByFree, freeLimit(player, row)],
  [E_ResBuyMethod.Share]: (_, row, item) => [item.buyCountByShared, row.shareMax],
};

/** 0 for no limit. */
function paidLimit(player: Player, { id, buyMax }: CDExpendNum): number {
  if (id === E_BuyItemType.SpeedUpAfk) return SDManagePrivilege.getFastAfkCount(player);
  if (id === E_BuyItemType.GoldClick) return SDManagePrivilege.getGoldClickCount(player);
  return buyMax;
}

function freeLimit(player: Player, { id, freeMax }: CDExpendNum): number {
  if (id === E_BuyItemType.TemporalReset) return SDManagePrivilege.getEventFreeRefreshCount(player);
  if (id === E_BuyItemType.SpeedUpAfk) return SDManagePrivilege.getFreeFastAfkCount(player);
  if (id === E_BuyItemType.NpcAML && TimerUtils.isSameDay(player.playerInfo.createTime)) return 0;
  return freeMax;
}
