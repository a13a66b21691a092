/** Offers and activities: the first charge, pushed gifts, the golden touch, funds, relics, bingo and the new server's carnival. */
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import {
  CDBingoConnect,
  CDConstant,
  CDFistPayActivity,
  CDFistPayActivityBase,
  CDFundBasic,
  type CDLimitRankBasic,
  CDLuckyFishLexicon,
  CDPushGoods,
  CDRelicBasic,
  CDShopGoods,
} from '../../data/excel';
import type { Player, TimeGiftPackage } from '../../data/struct';
import {
  E_BuyItemType,
  E_ConstantParam,
  E_FirstPaySection,
  type E_FundType,
  E_GameFeature,
  E_PushGoodsOperateType,
  E_ServerActivityType,
} from '../enums';
import { CENewHappyMall, CERelicQuestChapter } from '../excel_extend/activity';
import { CEFistPayActivity, CEFundBasic, CEFundReward } from '../excel_extend/shop';
import { CommonConstant } from './SDConstant';
import { SDExpendItem } from './SDExpendItem';
import { SDManagePrivilege } from './SDManagePrivilege';
import { SDServer } from './SDServer';
import { SDShop } from './SDShop';

/** The carnival of a new player and its store last so long, the day of his creation included. */
const CARNIVAL_DAYS = 14;
/** A season of the piggy bank, and how many there are. */
const PIGGY_BANK_DAYS = 7;
const PIGGY_BANK_SEASONS = 4;

export class SDActivity {
  static isValid({ activityMgr }: Player, type: E_ServerActivityType): boolean {
    const activity = activityMgr.getActivityInfo(type);
    return !!activity && isWithin(activity.startTime, activity.endTime);
  }

  /** Results are shown for a while after the end. */
  static isCanShow({ activityMgr }: Player, type: E_ServerActivityType): boolean {
    const activity = activityMgr.getActivityInfo(type);
    return !!activity && isWithin(activity.startTime, activity.endTime && Math.max(activity.endTime, activity.showTime));
  }

  /** Whether a ranking sprint runs, or its result is still shown. */
  static isChallengeActivityOpen({ activityMgr }: Player, season: CDLimitRankBasic | null | undefined): boolean {
    const sprint = season && activityMgr.getLimitRankActivity(season.serverRankType);
    if (!sprint) return false;
    const { showTime = 0 } = activityMgr.getActivityInfo(season.serverRankType) ?? {};
    return isWithin(sprint.startTime, Math.max(sprint.endTime, showTime));
  }

  /** Milliseconds that are left; 0 or less when it is over. */
  static getNewServerHappyTime({ playerInfo }: Player): number {
    return TimerUtils.getDayZeroTime(playerInfo.createTime) + CARNIVAL_DAYS * E_Timer.Day - ITimer.getServerTime();
  }

  /** The carnival's store closes with it. */
  static getNewServerBuyTime(player: Player): number {
    return SDActivity.getNewServerHappyTime(player);
  }

  static getUnBoughtNewHappyGoodsList(player: Player, group: number): CDShopGoods[] {
    const offers = CENewHappyMall.goodsMap.get(group) ?? [];
    return offers.flatMap(({ goodsId }) => (SDShop.hasBuyGoods(player, goodsId) ? [] : (CDShopGoods.getData(goodsId) ?? [])));
  }

  /** Each section of the first charge opens with the first purchase in the one before; 0 while it is closed. */
  static getFirstPayOpenTime(player: Player, section: number): number {
    if (section === E_FirstPaySection.FirstSection) return player.guideMgr.getFeatureUnlockLog(E_GameFeature.FirstRechargePopup);
    const gifts = giftsOf(section - 1);
    if (!gifts.length) return 0;
    const goods = [...gifts.map(({ goodsId }) => goodsId), fastGoodsOf(section - 1)];
    const times = goods.flatMap((id) => player.shopMgr.getGoods(id)?.buyTime ?? []);
    return times.length ? Math.min(...times) : 0;
  }

  static isActiveOfFirstPayActivity({ shopMgr }: Player, giftId: number): boolean {
    return goodsFor(giftId).some((id) => (shopMgr.getGoods(id)?.buyGoodsCount ?? 0) > 0);
  }

  static isActiveOfFirstPayInSection(player: Player, section: number): boolean {
    return giftsOf(section).some(({ id }) => SDActivity.isActiveOfFirstPayActivity(player, id));
  }

  static isFirstChargeSectionAllBought({ shopMgr }: Player, section: number): boolean {
    const gifts = giftsOf(section);
    return gifts.length > 0 && (!!shopMgr.getGoods(fastGoodsOf(section)) || gifts.every(({ goodsId }) => shopMgr.getGoods(goodsId)));
  }

  /** The daily packs and the special box. */
  static isFirstChargeAllReceiveInSection({ activityMgr: { firstPayActivity } }: Player, section: number): boolean {
    if (firstPayActivity.getPayTotalRewardRecvLog(section) <= 0) return false;
    return giftsOf(section).every(({ giftIdArr }) => giftIdArr.every((bag) => firstPayActivity.getRecvLog(bag) > 0));
  }

  /** The special boxes for the money paid in all. */
  static isFirstChargeExtraRewardAllReceived({ activityMgr: { firstPayActivity } }: Player): boolean {
    // The main screen asks in every frame.
    for (const section of CDFistPayActivityBase.dataMap.getKeys())
      if (!(firstPayActivity.getPayTotalRewardRecvLog(section) > 0)) return false;
    return true;
  }

  /** The day of the purchase is 1; 0 without one. */
  static getFirstPayActivityPastDay({ shopMgr }: Player, giftId: number): number {
    const [own = 0, fast = 0] = goodsFor(giftId);
    const purchase = own && fast ? (shopMgr.getGoods(own) ?? shopMgr.getGoods(fast)) : null;
    if (!purchase) return 0;
    const today = TimerUtils.getDayZeroTime(ITimer.getServerTime());
    return Math.floor((today - TimerUtils.getDayZeroTime(purchase.buyTime)) / E_Timer.Day) + 1;
  }

  /** The first day whose gift waits for the player, from 1 on; 0 for none. */
  static getFirstPayDayToTake(player: Player, { id, giftIdArr }: CDFistPayActivity): number {
    const days = SDActivity.getFirstPayActivityPastDay(player, id);
    return giftIdArr.findIndex((bag, i) => i < days && player.activityMgr.firstPayActivity.getRecvLog(bag) <= 0) + 1;
  }

  /** A section's cheap pack costs less until then. */
  static getCheapStoreDiscountEnd(player: Player, section: number): number {
    const hours = CDFistPayActivityBase.getData(section)?.discountDuration ?? 0;
    return SDActivity.getFirstPayOpenTime(player, section) + hours * E_Timer.Hour;
  }

  /** Whether the sale of a section's cheap pack is over. */
  static isCheapStoreOutTime(player: Player, section: number): boolean {
    const hours = CDFistPayActivityBase.getData(section)?.duration ?? 0;
    return ITimer.getServerTime() >= SDActivity.getFirstPayOpenTime(player, section) + hours * E_Timer.Hour;
  }

  /** Packages with gifts that run and are not all bought, those that end first in front; notes in each what it offers. */
  static getLimitGiftCanShow(player: Player, operateType = E_PushGoodsOperateType.None): TimeGiftPackage[] {
    const { shopMgr } = player;
    const now = ITimer.getServerTime();
    const isOffered = (pushId: number): boolean => {
      const push = CDPushGoods.getData(pushId);
      if (!push || (operateType && push.operateType !== operateType)) return false;
      return push.goodsId.some((goodsId) => !shopMgr.getGoods(goodsId) && !SDShop.isOwned(player, goodsId));
    };
    const offered = shopMgr.getTimeGiftPackageValues().filter((gifts) => {
      gifts.clearActiveLogMap();
      gifts.minFinishTime = gifts.minFinishId = Number.MAX_SAFE_INTEGER;
      const [ids, ends] = [gifts.getPushLogKeys(), gifts.getPushLogValues()];
      for (let i = ids.length - 1; i >= 0; i--) {
        if (ends[i] <= now || !isOffered(ids[i])) continue;
        gifts.putActiveLog(ids[i], ends[i]);
        if (ends[i] < gifts.minFinishTime) [gifts.minFinishTime, gifts.minFinishId] = [ends[i], ids[i]];
      }
      return gifts.activeLog.size() > 0;
    });
    return offered.sort((a, b) => a.minFinishTime - b.minFinishTime || a.id - b.id);
  }

  /** What the next golden touch pays: some minutes of the income and a fixed amount, raised by privileges. Not rounded. */
  static getGoldClickResNum(player: Player, resId: number): number {
    const done = SDExpendItem.getExpendItem(player, E_BuyItemType.GoldClick, resId)?.buyCountByRes ?? 0;
    const stored = CDConstant.getData(E_ConstantParam.GoldClickMinute)?.paramArr;
    const minutes = stored?.length ? stored : [20];
    const extra = CDConstant.getData(E_ConstantParam.GoldClickExtra)?.param || 2000;
    const income = player.business.getEarnSpeed(resId) * minutes[Math.min(done, minutes.length - 1)];
    return (income + extra) * (1 + SDManagePrivilege.getGoldClickIncomeAddRate(player));
  }

  static isActiveOfFund(player: Player, tierId: number): boolean {
    return SDShop.hasBuyGoods(player, CDFundBasic.getData(tierId)?.goodsId ?? 0);
  }

  /** Rank of the first tier that still has something for its buyers; 0 when none has. */
  static getFundRewardRank({ taskMgr }: Player, type: E_FundType): number {
    const tiers = CEFundBasic.basicMap.get(type)?.getValues() ?? [];
    const isOpen = ({ id }: CDFundBasic): boolean =>
      (CEFundReward.fundRewardMap.get(id) ?? []).some((reward) => taskMgr.getFundTaskRewardLog(reward.id) <= 0);
    return tiers.find(isOpen)?.rank ?? 0;
  }

  /** The first chapter whose reward waits; 0 without one, and while there are no relics. */
  static getRelicCurrentChapter(player: Player): number {
    if (!SDActivity.isCanShow(player, E_ServerActivityType.Relic)) return 0;
    const { relicActivity } = player.activityMgr;
    const chapters = CERelicQuestChapter.chapter.get(periodOf(player, E_ServerActivityType.Relic)) ?? [];
    return chapters.find(({ id }) => relicActivity.getTaskChapterRewardRecvLog(id) <= 0)?.id ?? 0;
  }

  /** One that was paid after the end is for the next period. */
  static isRelicPassportValid(player: Player): boolean {
    const period = CDRelicBasic.getData(periodOf(player, E_ServerActivityType.Relic));
    const { endTime = 0 } = player.activityMgr.getActivityInfo(E_ServerActivityType.Relic) ?? {};
    return SDShop.hasBuyGoods(player, period?.passportGoodsId ?? 0, endTime);
  }

  static isCanRecvBingoLineReward({ activityMgr: { bingoActivity } }: Player, lineId: number): boolean {
    const line = CDBingoConnect.getData(lineId);
    return !!line && cellsOf(line).every((cell) => bingoActivity.getCell(cell));
  }

  static getBingoLineCount(player: Player): number {
    return CDBingoConnect.dataMap.getKeys().filter((line) => SDActivity.isCanRecvBingoLineReward(player, line)).length;
  }

  /** From 0 on. */
  static getPiggyBankSeason({ playerInfo }: Player): number {
    const days = SDServer.getServerOpenDaysByOpenTime(playerInfo.createTime) - 1;
    return Math.min(Math.floor(days / PIGGY_BANK_DAYS), PIGGY_BANK_SEASONS - 1);
  }

  /** Poem → the lines of it that these lucky numbers are. */
  static getLotteryPoemMap(luckyNumbers: readonly number[], poems = new HashMap<string, number[]>()): HashMap<string, number[]> {
    poems.clear();
    for (const id of luckyNumbers) {
      const poem = CDLuckyFishLexicon.getData(id)?.name;
      if (poem !== undefined) poems.put(poem, [...(poems.get(poem) ?? []), id]);
    }
    return poems;
  }
}

const isWithin = (startTime: number, endTime: number): boolean => {
  const now = ITimer.getServerTime();
  return startTime <= now && (!endTime || now < endTime);
};

/** The row of the running season; 0 without one. */
export const periodOf = ({ activityMgr }: Player, type: E_ServerActivityType): number => activityMgr.getActivityInfo(type)?.id ?? 0;

const giftsOf = (section: number): CDFistPayActivity[] => CEFistPayActivity.firstPayActivity.get(section)?.getValues() ?? [];
/** Buys all gifts of a section. */
const fastGoodsOf = (section: number): number => CDFistPayActivityBase.getData(section)?.fastGoodsId ?? 0;

/** The goods that bring a gift of the first charge: its own, and those of its whole section. */
function goodsFor(giftId: number): number[] {
  const gift = CDFistPayActivity.getData(giftId);
  const section = CDFistPayActivityBase.getData(gift?.section);
  return gift && section ? [gift.goodsId, section.fastGoodsId] : [];
}

/** Numbers of a line's cells: the card counts them from 1 on, row by row. */
function cellsOf({ siteType, siteId }: CDBingoConnect): number[] {
  const size = CommonConstant.BingoRowColumCount;
  return Array.from({ length: size }, (_, k) => {
    if (siteType === 1) return k + 1 + (siteId - 1) * size;
    if (siteType === 2) return siteId + k * size;
    return k + 1 + (siteId === 1 ? k : size - 1 - k) * size;
  });
}
