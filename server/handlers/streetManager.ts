// The guessing game of the street: each day other shops are in demand, and whoever names them earns more there.

import { MathUtils } from '../../src/api/math/MathUtils';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import { SortUtils } from '../../src/api/utils/SortUtils';
import { CDConstant } from '../../src/data/excel';
import type { Player, StreetManage, TipInfo } from '../../src/data/struct';
import { E_ConstantParam, E_MsgCode, E_ResId, E_TaskType } from '../../src/shared/enums';
import { CEStreetMgrTips } from '../../src/shared/excel_extend/talk';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { SDCustomer } from '../../src/shared/server_data/SDCustomer';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grantItems } from '../goods';
import { serve } from '../serve';

const { Success, ParamError, ConditionNotMet } = E_MsgCode;
const MOST_RIGHT = 3;
const BUSIEST = 3;
/** Among the lines that are said. */
const HINTS = 2;
/** Of all that the player earns, for each right shop. */
const BONUS_PERCENT = 10;
const EFFECT_MS = 8 * E_Timer.Hour;
/** Of a right shop: its customers come once in a round, when it is chosen for the first time. */
const [WANTED, FOUND] = [1, 2];

/** Each day, and when the first shop opens. */
export function newRound(player: Player, now: number): void {
  const { streetManage: game } = player.business.streetMgr;
  const shops = SDStreet.getOpenedBuildingList(player).map(({ id }) => id);
  if (!shops.length) return;
  // A choice runs for its hours, also past midnight: the rest is paid at once, and the next one begins to pay after it.
  game.putReward(E_ResId.Coin, earned(player, game.maxEffectiveTime));
  const lastRecvRewardTime = Math.max(game.lastRecvRewardTime, game.maxEffectiveTime);
  for (const map of [game.rightBuilding, game.selectBuilding, game.topFlow]) for (const id of map.getKeys()) map.put(id, 0);
  const busy = SDStreet.getOpenedBuildingList(player).filter(({ todayVisitorCount }) => todayVisitorCount > 0);
  busy.sort((a, b) => b.todayVisitorCount - a.todayVisitorCount);
  for (const { id, todayVisitorCount } of busy.slice(0, BUSIEST)) game.putTopFlow(id, todayVisitorCount);
  for (const id of pickRight(
    shops,
    busy.slice(0, BUSIEST).map(({ id }) => id),
  ))
    game.putRightBuilding(id, WANTED);
  writePaper(game);
  assign(game, { nextUpdateTime: TimerUtils.getDayZeroTime(now) + E_Timer.Day, rightIncome: BONUS_PERCENT });
  assign(game, { settingTime: 0, maxEffectiveTime: 0, lastRecvRewardTime });
}

eachDay(newRound);

/** Luck or news hints at a right shop, and two of the lines that are said at the others, so that all can be found; the rest is noise. */
function writePaper(game: StreetManage): void {
  const right = game.rightBuilding.getKeys().filter((id) => game.getRightBuilding(id) > 0);
  SortUtils.shuffle(right);
  const [printed, ...others] = right;
  const tip = (
    hints: typeof CEStreetMgrTips.relevantLuck,
    noise: readonly number[],
    isWanted: boolean,
  ): Pick<TipInfo, 'isRelated' | 'contentId'> => {
    const known = (isWanted && hints.get(printed)) || [];
    return { isRelated: known.length > 0, contentId: MathUtils.pick(known.length ? known : noise) ?? 0 };
  };
  const { relevantLuck, irrelevantLuck, relevantNews, irrelevantNews, relevantChat, irrelevantChat } = CEStreetMgrTips;
  const isLucky = MathUtils.random(0, 1) > 0;
  assign(game.luckInfo, tip(relevantLuck, irrelevantLuck, isLucky));
  assign(game.newsInfo, tip(relevantNews, irrelevantNews, !isLucky));
  const said = [...others, printed].flatMap((id) => relevantChat.get(id) ?? []).slice(0, HINTS);
  const chats = [...said.map((contentId) => ({ isRelated: true, contentId })), tip(relevantChat, irrelevantChat, false)];
  SortUtils.shuffle(chats);
  game.parse({ chat: Object.fromEntries(chats.map((chat, i) => [i, chat])) }, true);
}

/** One or two of the busiest, which the paper names, and others. One has to stay wrong, where there are several. */
function pickRight(shops: readonly number[], busiest: readonly number[]): number[] {
  const count = Math.min(MOST_RIGHT, Math.max(shops.length - 1, 1));
  const some = (list: readonly number[], most: number): number[] => MathUtils.getRandomList(list, Math.min(most, list.length)) ?? [];
  const named = some(busiest, Math.min(MathUtils.random(1, 2), count));
  const others = some(
    shops.filter((id) => !busiest.includes(id)),
    count - named.length,
  );
  const left = busiest.filter((id) => !named.includes(id));
  return [...named, ...others, ...some(left, count - named.length - others.length)];
}

/** What the right shops bring beyond the usual from the last collection on, in earlier rounds too. */
function earned(player: Player, until = ITimer.getServerTime()): number {
  const { streetManage: game } = player.business.streetMgr;
  const start = Math.max(game.settingTime, game.lastRecvRewardTime);
  const minutes = Math.max(Math.min(until, game.maxEffectiveTime) - start, 0) / E_Timer.Minute;
  const right = game.selectBuilding.getKeys().filter((id) => game.getSelectBuilding(id) > 0 && game.getRightBuilding(id) > 0);
  const perMinute = SDBusiness.getIncomePerMin(player).get(E_ResId.Coin) ?? 0;
  return game.getReward(E_ResId.Coin) + (start ? Math.floor((perMinute * minutes * right.length * game.rightIncome) / 100) : 0);
}

/** Only looks. */
serve('business/street_manager/SearchStreetMgrReward', (player) => {
  const coins = earned(player);
  return { reward: coins ? { res: { idArr: [E_ResId.Coin], numArr: [coins] } } : {} };
});

function collect(player: Player): ReturnType<typeof grantItems> {
  const coins = earned(player);
  const { streetManage: game } = player.business.streetMgr;
  game.lastRecvRewardTime = Math.max(game.lastRecvRewardTime, ITimer.getServerTime());
  game.putReward(E_ResId.Coin, 0);
  return grantItems(player, coins ? [E_ResId.Coin] : [], coins ? [coins] : []);
}

serve('business/street_manager/RecvStreetMgrReward', (player) => collect(player));

serve('business/street_manager/SetMgrStrategy', (player, { buildingIdList }) => {
  const { streetManage: game } = player.business.streetMgr;
  const wanted = game.rightBuilding.getKeys().filter((id) => game.getRightBuilding(id) > 0).length;
  if (!wanted) return ConditionNotMet;
  if (new Set(buildingIdList).size !== wanted || buildingIdList.some((id) => !SDStreet.isBuildingOpen(player, id))) return ParamError;
  collect(player);
  for (const id of game.selectBuilding.getKeys()) game.putSelectBuilding(id, 0);
  for (const id of buildingIdList) game.putSelectBuilding(id, 1);
  const now = ITimer.getServerTime();
  assign(game, { settingTime: now, maxEffectiveTime: game.lastRecvRewardTime + EFFECT_MS });
  for (const id of buildingIdList) {
    if (game.getRightBuilding(id) !== WANTED) continue;
    game.putRightBuilding(id, FOUND);
    sendCustomers(player, id, now);
  }
  countDeed(player, E_TaskType.StreetStrategy);
  return Success;
});

/** They visit this shop only, and come with the next minutes. */
function sendCustomers(player: Player, buildingId: number, now: number): void {
  const shop = player.business.streetMgr.getBuilding(buildingId);
  if (!shop) return;
  shop.clearUnRecruitCustomerMap();
  for (let left = CDConstant.getData(E_ConstantParam.StreetManagerPushCustomerCount)?.param ?? 0; left > 0; left--) {
    const id = SDCustomer.randomCustomer(player);
    if (id) shop.putUnRecruitCustomer(id, shop.getUnRecruitCustomer(id) + 1);
  }
  shop.recruitTime = now;
}
