// When gifts for the moment and hints about shortages come up: at once if nothing else is, otherwise in their turns.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDItemType, CDPlayerProperty, CDPushGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { TimeGiftPackage } from '../../../data/struct';
import { E_AsyncEvent, E_GameFeature, E_MutualExclusionWnd, E_PushGoodsOperateType, E_ResId, E_SyncEvent } from '../../../shared/enums';
import { buyWays } from '../../com/buyWays';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { WndPlayerLevelLess } from '../../com/WndPlayerLevelLess';
import { WndResLessTip } from '../../com/WndResLessTip';
import { maySell, onSale, onTurn, openSale } from '../../kit/Poster';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { seenMarks } from '../../utils/seenMarks';
import { WndUtils } from '../../utils/WndUtils';
import { LimitGiftNodeBase } from './LimitGiftNodeBase';
import { GIFT_KINDS, giftsOf } from './pushedGifts';
import { WndLimitGiftPermanent } from './WndLimitGiftPermanent';
import { WndLimitGiftRes } from './WndLimitGiftRes';

const { ResNotEnough, PlayerLevelUp, PassChapter } = E_PushGoodsOperateType;

/** What was missing: an item, or an attribute of the player. */
enum Source {
  Item = 1,
  Property = 2,
}

export class LimitGiftNodeUtils {
  /** First in, first out. */
  static readonly waitToOpenGiftIdList: number[] = [];
  /** Held back until the player has seen what his new level brings. */
  static readonly waitPlayerLevelUpGiftIdList: number[] = [];
  private static readonly shortages: [source: Source, id: number][] = [];

  /** Once a login, before the turns begin. */
  static init(): void {
    const { waitToOpenGiftIdList: waiting, waitPlayerLevelUpGiftIdList: held, shortages } = LimitGiftNodeUtils;
    waiting.length = held.length = shortages.length = 0;
    const { gameRunNode } = WndMgr;
    onTurn(E_MutualExclusionWnd.LimitGift_NoRes, () => shortages.length > 0, LimitGiftNodeUtils.tellShortage);
    IAsync.on(E_AsyncEvent.ServerResNotEnough, gameRunNode, (itemId, propertyId) => {
      if (WndMgr.isWindowsInStack(LimitGiftNodeBase)) return;
      // Hasty taps are refused several times, and told once.
      const note = (source: Source, id: number): void => {
        if (id > 0 && !shortages.some((one) => one[0] === source && one[1] === id)) shortages.push([source, id]);
      };
      note(Source.Item, itemId);
      note(Source.Property, propertyId);
      WndUtils.giveNextTurn(E_MutualExclusionWnd.LimitGift_NoRes);
    });
    onSale(
      E_MutualExclusionWnd.LimitGift,
      () => waiting.some(isOffered),
      () => LimitGiftNodeUtils.tryOpen(waiting.find(isOffered) ?? 0),
    );
    IAsync.on(E_AsyncEvent.OpenLimitGiftWnd, gameRunNode, LimitGiftNodeUtils.offer);
  }

  /** Gifts that the player has not asked for wait for their moment. What helps with a shortage comes at once where it can. */
  private static offer(giftId: number, isUnasked: boolean): void {
    if (GameParamUtils.isAuditingVersion) return;
    const { waitToOpenGiftIdList: waiting, waitPlayerLevelUpGiftIdList: held } = LimitGiftNodeUtils;
    const kind = CDPushGoods.getData(giftId)?.operateType;
    const isFree = (): boolean => !WndUtils.isHaveWndOrNodeInStack() && !seenMarks.sale.isResting && maySell();
    if (!isUnasked) LimitGiftNodeUtils.tryOpen(giftId);
    else if (kind === ResNotEnough && isFree()) openSale(() => LimitGiftNodeUtils.tryOpen(giftId));
    else if (kind && kind !== PassChapter) {
      const list = kind === PlayerLevelUp ? held : waiting;
      if (!list.includes(giftId)) list.push(giftId);
    }
  }

  static tryOpen(giftId: number): void {
    const { waitToOpenGiftIdList: waiting } = LimitGiftNodeUtils;
    const { operateType = 0, type = 0 } = CDPushGoods.getData(giftId) ?? {};
    // The window shows all gifts of its kind.
    waiting.splice(0, waiting.length, ...waiting.filter((id) => CDPushGoods.getData(id)?.operateType !== operateType));
    const tab = GIFT_KINDS[operateType as E_PushGoodsOperateType]?.tab;
    if (operateType === ResNotEnough) WndLimitGiftRes.open(giftId);
    else if (tab) WndLimitGiftPermanent.open(tab, giftId);
    else if (DEVELOPMENT) console.log(operateType ? `未处理限时礼包弹窗类型：${operateType}` : `未知的限时礼包：${giftId}.`);
    if (MyServer.sdPlayer.shopMgr.getTimeGiftPackage(type)) IAsync.dispatch(TimeGiftPackage.TOTAL_EVENT_ID);
  }

  /** When the window about the new level has closed. */
  static offerLevelGifts(): void {
    const { waitToOpenGiftIdList: waiting, waitPlayerLevelUpGiftIdList: held } = LimitGiftNodeUtils;
    waiting.push(...held.splice(0));
  }

  /** Toasts don't end the turn, windows do. */
  private static tellShortage(): void {
    for (let next = LimitGiftNodeUtils.shortages.shift(); next; next = LimitGiftNodeUtils.shortages.shift()) {
      const help = tell(...next);
      if (!help) continue;
      // Until it closes nothing else opens by itself, such as the gift for the same shortage.
      WndUtils.existWndList.push(help);
      return;
    }
  }
}

/** It still runs, and is not sold out. */
const isOffered = (giftId: number): boolean => {
  const gift = CDPushGoods.getData(giftId);
  return !!gift && giftsOf(gift.operateType).includes(gift);
};

/** The window that has opened, if any. */
function tell(source: Source, id: number): Wnd | null {
  if (id === E_ResId.Experience) return WndPlayerLevelLess.open();
  const row = source === Source.Item ? CDItemType.getData(id) : CDPlayerProperty.getData(id);
  const ways = row?.getWay ?? [];
  const canHelp = !GameParamUtils.isAuditingVersion && isUnlocked(E_GameFeature.PopResLessWnd);
  if (ways.length && canHelp) return WndResLessTip.open(id, ways, source);
  // What comes back with time can be bought at once.
  if (source === Source.Item && canHelp && buyWays(id).length) return WndBuyResDialog.open(id);
  const answer = [false];
  ISync.dispatch(E_SyncEvent.ResLessCustomerProgress, source, id, answer);
  // Without words of its own, the refusal has told all that there is to tell.
  if (!answer[0] && row?.lackMsg && row.lackMsg !== '-1') SuspendTip.add(row.lackMsg);
  return null;
}
