// How a player comes to the price of a quest's deed: what he has earned lies ready, or something can earn it for him.
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDConstant, CDDayQuest, CDItemType } from '../../data/excel';
import type { Player } from '../../data/struct';
import {
  E_BIZVenueType,
  E_BuyItemType,
  E_ConstantParam,
  E_GameFeature,
  E_GetWayType,
  E_ResBuyMethod,
  E_ResId,
  E_TaskType,
} from '../../shared/enums';
import { CEBlockProfit, WORK_PAY } from '../../shared/excel_extend/street';
import { type Amounts, merged } from '../../shared/server_data/amounts';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { isOpenTo, type Price, type Terms } from '../../shared/server_data/terms';
import { showChannels } from '../com/getWays';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';

const T = E_TaskType;

/** A kind of quest, and what it is about. */
export type Step = readonly [questType: E_TaskType, ...param: number[]];
/** What the player is told where no hand leads on. */
export type Advice = string;

/** Filled by the business. */
export const earningsHooks = {
  /** Customers have paid them, and nobody has picked them up: in that hall, or in all. */
  coinsOnFloor: (_hall?: E_BIZVenueType): number => 0,
};

/** Null for a price that he can pay, and where the price itself tells best how to get it. */
export function towardsPrice(player: Player, price: Terms): Step | Advice | null {
  if (typeof price === 'number' || isOpenTo(player, price)) return null;
  const [{ id }] = lacksOf(player, price);
  const isForDay = CDDayQuest.dataMap.getValues().some(({ rewardItem }) => rewardItem.includes(id));
  return (
    towardsStore(player, price) ??
    (isEarnedSoon(player, price) ? null : towardsWork(player, id)) ??
    towardsFloor(player, price) ??
    (isForDay ? towardsDay(player, `${CDItemType.getData(id)?.name}不足`) : adviceAbout(player, price))
  );
}

/** To the day's quests. Whoever has done them all hears what they are to bring him. */
export function towardsDay({ taskMgr }: Player, lack: string): Step | Advice {
  const areDone = taskMgr.getDailyTaskValues().every(({ taskId, recvTime }) => recvTime > 0 || !CDDayQuest.getData(taskId));
  return areDone ? `${lack}，今天的任务都完成了，明天再来吧` : [T.RecvDayTaskReward];
}

interface Lack {
  readonly id: number;
  readonly count: number;
}

const lacksOf = (player: Player, { ids, counts }: Price): Lack[] =>
  ids.map((id, i) => ({ id, count: counts[i] - SDRes.getResNum(player, id) })).filter(({ count }) => count > 0);

// ---- what lies ready ----

interface Store {
  readonly step: Step;
  readonly goods: Amounts;
  /** To wait longer brings no more. */
  readonly isFull: boolean;
}

/** The idle battles earn before he can get there. */
const hasChest = (player: Player): boolean => FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.Exploration);

function storesOf(player: Player): Store[] {
  const shops = SDStreet.getOpenedBuildingList(player).filter(({ id }) => SDStreet.isWorkingHero(player, id));
  const idleMs = hasChest(player) ? SDBattleLevel.getAllowRecvAfkTime(player) : 0;
  return [
    {
      step: [T.AfkRewardCount],
      goods: SDBattleLevel.calcAfkReward(player, idleMs),
      isFull: !SDBattleLevel.getAfkNextFullTime(player),
    },
    { step: [T.FastAutoBattle], goods: freeIdleHours(player), isFull: true },
    {
      step: [T.RecvBuildingAccreditIncome],
      goods: merged(shops.map(({ id }) => SDBusiness.calcBuildingAccreditIncome(player, id))),
      isFull: shops.some(({ id }) => SDStreet.isWorkingTimeOut(player, id)),
    },
  ];
}

/** Some hours of the idle battles at once: the day's first cost nothing. */
function freeIdleHours(player: Player): Amounts {
  const { leftCount = 0 } = SDExpendItem.check(player, E_BuyItemType.SpeedUpAfk, E_ResBuyMethod.Free);
  const isFree = leftCount > 0 && FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.HangupQuick);
  const minutes = CDConstant.getData(E_ConstantParam.QuickAfkTime)?.param ?? 0;
  return isFree ? SDBattleLevel.calcAfkReward(player, minutes * E_Timer.Minute) : new HashMap();
}

/** To the store that holds most of what is missing, when all together suffice or it is full. */
export function towardsStore(player: Player, price: Price): Step | null {
  const stores = storesOf(player);
  const all = merged(stores.map(({ goods }) => goods));
  const lacks = lacksOf(player, price);
  const isEnough = lacks.every(({ id, count }) => (all.get(id) ?? 0) >= count);
  const held = ({ goods }: Store): number => goods.get(lacks[0].id) ?? 0;
  const [best] = stores.filter((store) => held(store) > 0 && (isEnough || store.isFull)).toSorted((a, b) => held(b) - held(a));
  return best?.step ?? null;
}

/** Whether nothing is missing but coins, and not more than so many. */
const lacksOnly = (player: Player, price: Price, coins: number): boolean =>
  lacksOf(player, price).every(({ id, count }) => id === E_ResId.Coin && count <= coins);

export const isOnFloor = (player: Player, price: Price, hall: E_BIZVenueType): boolean =>
  lacksOnly(player, price, earningsHooks.coinsOnFloor(hall));

// ---- what takes its time ----

/** For so long it pays to stay. */
const MINUTES_TO_STAY = 5;

/** A newcomer has nothing but his customers, who pay more than his halls earn by themselves. */
function isEarnedSoon(player: Player, price: Price): boolean {
  const soon = earningsHooks.coinsOnFloor() + MINUTES_TO_STAY * player.business.getEarnSpeed(E_ResId.Coin);
  return lacksOnly(player, price, hasChest(player) ? soon : Infinity);
}

/** To coins on the floor: of the hall that he is in, or of the one with most when the price is near. */
function towardsFloor(player: Player, price: Price): Step | null {
  const { coinsOnFloor } = earningsHooks;
  const { curVenue } = JumpPageUtils;
  const isHere = curVenue > 0 && coinsOnFloor(curVenue) > 0 && lacksOnly(player, price, Infinity);
  const halls = isEarnedSoon(player, price) ? SDVenue.getOpenedVenueIdList(player).filter((id) => id !== E_BIZVenueType.Mansion) : [];
  const [hall = 0] = isHere ? [curVenue] : halls.toSorted((a, b) => coinsOnFloor(b) - coinsOnFloor(a));
  return hall && coinsOnFloor(hall) ? [T.GetResCount, E_ResId.Coin, hall] : null;
}

/** To a shop that pays it and where nobody works yet, while somebody is free. */
function towardsWork(player: Player, wanted: number): Step | null {
  const [column] = WORK_PAY.get(wanted) ?? [];
  if (!column || player.heroMgr.getHeroKeys().every((id) => SDHero.isWorking(player, id))) return null;
  const pays = (shop: number): boolean => !!CEBlockProfit.buildLevel.get(shop)?.[0]?.[column];
  const shop = SDStreet.getOpenedBuildingList(player).find(({ id }) => pays(id) && !SDStreet.isWorkingHero(player, id));
  return shop ? [T.BuildingWork, shop.id] : null;
}

/** About what takes longest; null where something doesn't come by itself. */
function adviceAbout(player: Player, price: Price): Advice | null {
  const idle = SDBattleLevel.calcAfkRewardForLevel(player.chapter, E_Timer.Minute);
  const minutesFor = ({ id, count }: Lack): number => count / (player.business.getEarnSpeed(id) + (idle.get(id) ?? 0));
  const [slowest] = lacksOf(player, price).toSorted((a, b) => minutesFor(b) - minutesFor(a));
  const minutes = minutesFor(slowest);
  if (minutes === Infinity) return null;
  const { id, count } = slowest;
  return `${CDItemType.getData(id)?.name}还差${StringUtils.getBigNumberShow(count)}，${quickestWay(player, price, id, minutes)}`;
}

function quickestWay(player: Player, price: Price, id: number, minutes: number): string {
  if (isEarnedSoon(player, price)) return '去场馆里收一收吧';
  if (isTouchFree(player, id)) return '点主楼上方的金币能免费领';
  if (showChannels(id, [E_GetWayType.useItem]).length) return '用背包里的道具能换';
  return minutes > MINUTES_TO_STAY ? '晚些再来吧' : '稍等片刻就够了';
}

/** The golden touch costs nothing once a day for each resource. */
function isTouchFree(player: Player, id: number): boolean {
  const { resNum, leftCount = 0 } = SDExpendItem.check(player, E_BuyItemType.GoldClick, E_ResBuyMethod.OtherRes, id);
  return resNum === 0 && leftCount > 0 && FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.ClickGold);
}
