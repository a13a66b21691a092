// The shops of the street: construction, levels, the heroes' work in them and the tasks that heroes bring.

import { MathUtils } from '../../src/api/math/MathUtils';
import { HashMap } from '../../src/api/struct/HashMap';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDHeroQuest, CDHeroQuestGroup, CDUnlockFeature } from '../../src/data/excel';
import { Building, ExpendItem, type Player, TaskInfo } from '../../src/data/struct';
import { E_BuyItemType, E_GameFeature, E_MsgCode, E_ResBuyMethod, E_ResId, E_TaskCategory, E_TaskType } from '../../src/shared/enums';
import { CEStreetBuilding, WORK_PAY } from '../../src/shared/excel_extend/street';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { SDFeature } from '../../src/shared/server_data/SDFeature';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { SDServer } from '../../src/shared/server_data/SDServer';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { priceOfShopLevel } from '../../src/shared/server_data/terms';
import { claimLeft, eachDay } from '../days';
import { countDeed, openTasks } from '../deeds';
import { grantItems, pay, spend } from '../goods';
import { wholePart } from '../kept';
import { serve } from '../serve';
import { useExpendItem, useNextItem } from './counters';
import { whenOpened } from './features';
import { newRound } from './streetManager';
import { finish, taskClaims } from './tasks';

/**
 * Runs each shop from building to daily upkeep. Construction and level-ups both work in two calls:
 * the first stamps a start time, and the second checks against the level table that enough time
 * has passed. Work income is settled through takeIncome whenever a crew changes or the player
 * collects, so each settlement starts a new period. A hero task lives in the shop's heroTask,
 * where acceptTime and recvTime carry it from offered to accepted to claimed. The daily pass
 * claims what is finished before it offers new tasks.
 */
const { Success, ParamError, DataNotFound, ConditionNotMet } = E_MsgCode;
const HASTE_MS = 2 * E_Timer.Hour;
const shopOf = (player: Player, id: number): Building | null => player.business.streetMgr.getBuilding(id);
/**
 * A start of 0 means not started and is never over. A wait missing from the table counts as 0
 * seconds, so whatever has started is then over at once.
 */
const isOver = (since: number, seconds = 0): boolean => since > 0 && ITimer.getServerTime() >= since + seconds * E_Timer.Second;

serve('business/building/BuildingUnlock', (player, { buildingId }) => {
  const row = CEStreetBuilding.streetBuilding.get(buildingId)?.get(1);
  if (!row || shopOf(player, buildingId)) return ParamError;
  // With too few coins the build check is skipped, so that the answer comes from spend and not
  // from ConditionNotMet.
  const isRich = SDRes.getResNum(player, E_ResId.Coin) >= row.needCoin;
  if (isRich && !SDStreet.isBuildingCanBuild(player, buildingId)) return ConditionNotMet;
  const code = spend(player, [E_ResId.Coin], [row.needCoin]);
  if (code) return code;
  // The shop exists at level 1 from now on, which makes a second unlock a ParamError, but it is
  // not open until unlockTime is set.
  player.business.streetMgr.putBuilding(buildingId, Building.create({ id: buildingId, level: 1, buildingTime: ITimer.getServerTime() }));
  return Success;
});

serve('business/building/BuildingUnlockComplete', (player, { buildingId }) => {
  const shop = shopOf(player, buildingId);
  // A shop that is already open is refused, so its first task and the deed cannot be counted
  // twice.
  if (!shop || shop.unlockTime) return DataNotFound;
  if (!isOver(shop.buildingTime, CEStreetBuilding.streetBuilding.get(buildingId)?.get(shop.level)?.unlockTime)) return ConditionNotMet;
  shop.unlockTime = ITimer.getServerTime();
  // Customers pay nothing in a shop that has no slot for a hero, be it empty.
  shop.accreditMgr.putAccreditHero(0, -1);
  offerTask(player, shop);
  addCounters(player, buildingId);
  // newRound sets nextUpdateTime, so this starts the game with the first shop only; later shops
  // wait for the daily round.
  if (!player.business.streetMgr.streetManage.nextUpdateTime) newRound(player, shop.unlockTime);
  countDeed(player, E_TaskType.UnlockBuilding, 1, [buildingId]);
  return Success;
});

serve('business/building/BuildingLevelUp', (player, { buildingId }) => {
  const shop = shopOf(player, buildingId);
  const code = pay(player, priceOfShopLevel(player, buildingId));
  // Only the start is noted here. The level itself rises in BuildingLevelUpComplete.
  if (shop && !code) shop.levelUpTime = ITimer.getServerTime();
  return code;
});

serve('business/building/BuildingLevelUpComplete', (player, { buildingId }) => {
  const shop = shopOf(player, buildingId);
  // The wait stands in the row of the level to be reached: going from 3 to 4 reads row 4. At the
  // top level there is no such row, and the call is refused.
  const next = CEStreetBuilding.streetBuilding.get(buildingId)?.get((shop?.level ?? 0) + 1);
  if (!shop || !next || !isOver(shop.levelUpTime, next.unlockTime)) return ConditionNotMet;
  shop.level++;
  // Back to 0, which isOver treats as not started; otherwise a repeated call could raise the level
  // again without payment.
  shop.levelUpTime = 0;
  return Success;
});

// ---- work ----

/** What the crew has earned since it began, not rounded; the client adds what the heroes' skills bring. */
function worked(player: Player, { id }: Building): [resId: number, amount: number][] {
  const row = SDStreet.getBuildingProfitConfig(player, id, false);
  const ms = SDBusiness.getWorkTime(player, id);
  // Pay is the row's figure per unit of time: a figure of 10 and work lasting 2.5 units give 25.
  // Resources without a figure are left out.
  return [...WORK_PAY].flatMap(([resId, [column, time]]) => (row?.[column] ? [[resId, (row[column] * ms) / time]] : []));
}

/**
 * Stores the whole amount since the period began in place of the earlier figure, so calling it
 * repeatedly does not add the same work twice.
 */
export function countWork(player: Player, shop: Building): void {
  for (const [resId, amount] of worked(player, shop)) shop.workMgr.putConfirmCalcIncome(resId, Math.floor(amount));
}

/** What the work has brought up to now is the player's, and less than a whole one waits for the next time; it goes on from here. */
function takeIncome(player: Player, shop: Building): [ids: number[], counts: number[]] {
  // Both sources must be read before the lines below start a new period, or the work done so far
  // would be lost.
  const income = SDHero.calcStreetHeroJobIncome(player, shop.id);
  for (const [resId, amount] of worked(player, shop)) HashMap.addV(income, resId, amount);
  for (const id of shop.workMgr.getConfirmCalcIncomeKeys()) shop.workMgr.putConfirmCalcIncome(id, 0);
  assign(shop.workMgr, { scheduleTime: ITimer.getServerTime(), jobTime: 0 });
  // The remainder is kept per shop and resource: 2.6 pays 2, and if 1.7 follows, the kept 0.6
  // makes it 2.3, which pays 2 again.
  const whole = income.getKeys().map((id, i) => [id, wholePart(player, `shop_${shop.id}_${id}`, income.getValues()[i])]);
  // Resources without a whole unit are dropped, so an empty list tells the caller that nothing was
  // paid.
  const paid = whole.filter(([, count]) => count > 0);
  return [paid.map(([id]) => id), paid.map(([, count]) => count)];
}

function takeIncomes(player: Player, shops: readonly Building[]): [ids: number[], counts: number[]] {
  const earned = shops.map((shop) => takeIncome(player, shop));
  // Ids and counts stay parallel. A resource earned in two shops appears twice and is not summed
  // here.
  return [earned.flatMap(([ids]) => ids), earned.flatMap(([, counts]) => counts)];
}

serve('business/building/ScheduleHeroWork', (player, { buildingId, heroIdList }) => {
  const shop = shopOf(player, buildingId);
  // An empty list passes and takes the whole crew off. A hero named twice would fill two slots,
  // hence the comparison with the set.
  if (!shop?.unlockTime || heroIdList.length > SDStreet.getWorkPlaces(player, buildingId) || new Set(heroIdList).size < heroIdList.length)
    return ParamError;
  if (heroIdList.some((id) => !player.heroMgr.getHero(id))) return DataNotFound;
  if (SDServer.getServerOpenDays(player) < (CDUnlockFeature.getData(E_GameFeature.StreetWork)?.parameters2 ?? 0)) return ConditionNotMet;
  // Whoever comes from another shop has worked there until now, so that one pays, too.
  const left = SDStreet.getOpenedBuildingList(player).filter(
    (one) => one === shop || one.workMgr.getWorkHeroValues().some((id) => heroIdList.includes(id)),
  );
  // Settled while the old crews are still in their slots, since the income is worked out from who
  // has been working.
  const earned = takeIncomes(player, left);
  // The chosen shop is emptied completely, so slots beyond a shorter new list stay at -1. Other
  // shops lose only the heroes who move.
  for (const { id, workMgr } of left)
    for (const slot of workMgr.getWorkHeroKeys())
      if (id === buildingId || heroIdList.includes(workMgr.getWorkHero(slot))) workMgr.putWorkHero(slot, -1);
  for (const [slot, heroId] of heroIdList.entries()) shop.workMgr.putWorkHero(slot, heroId);
  if (heroIdList.length) countDeed(player, E_TaskType.BuildingWork, 1, [buildingId]);
  return grantItems(player, ...earned);
});

serve('business/building/RecvWorkIncome', (player, { buildingId }) => {
  // A buildingId of 0 stands for all opened shops.
  const shops = SDStreet.getOpenedBuildingList(player).filter(({ id }) => !buildingId || id === buildingId);
  const [ids, counts] = takeIncomes(player, shops);
  // One deed per call, however many shops have paid, and none if nothing whole came in.
  if (ids.length) countDeed(player, E_TaskType.RecvBuildingAccreditIncome);
  return grantItems(player, ids, counts);
});

serve('business/building/WorkSpeedUp', (player, { buildingId }) => {
  const shop = shopOf(player, buildingId);
  // Checked before the counter is used up, so haste is not spent on a shop without workers or one
  // whose working time has run out.
  if (!shop || !SDStreet.isWorkingHero(player, buildingId) || SDStreet.isWorkingTimeOut(player, buildingId)) return ConditionNotMet;
  const code = useExpendItem(player, E_BuyItemType.SpeedUpJob, E_ResBuyMethod.AD, buildingId);
  if (code) return code;
  shop.workMgr.jobTime += HASTE_MS;
  // Has to follow the change of jobTime, so that the stored income is worked out with the haste
  // included.
  countWork(player, shop);
  return Success;
});

/** Haste and new tasks are counted for each shop. */
function addCounters({ expendItemMgr }: Player, buildingId: number): void {
  // Counters that exist are left alone, which lets the daily pass call this again. A new one takes
  // over the refresh time of the entry whose id is the type itself, or 0 without one.
  for (const type of [E_BuyItemType.SpeedUpJob, E_BuyItemType.RefreshHeroTask]) {
    const group = expendItemMgr.getExpendItemMap(type);
    if (group && !group.getExpendItem(buildingId))
      group.putExpendItem(buildingId, ExpendItem.create({ nextUpdateTime: group.getExpendItem(type)?.nextUpdateTime ?? 0 }));
  }
}

// ---- the heroes' tasks ----

/** Nobody can find a customer who does not come yet. */
const canBeDone = ({ business }: Player, { questArr }: CDHeroQuestGroup): boolean =>
  questArr
    .map((id) => CDHeroQuest.getData(id))
    .filter((quest) => quest?.questType === E_TaskType.FindSpecialCustomer)
    .every((quest) => quest?.param.every((id) => business.customerMgr.getTypeInfo(id)));

/** Another one than before, if there is any, and one that no other shop has, from a hero who asks for nothing else. */
function offerTask(player: Player, shop: Building): void {
  // Shops opened before the feature get no task here; the whenOpened hook below makes up for it.
  if (!SDFeature.isOpen(player, E_GameFeature.HeroTask)) return;
  const { heroTask: task } = shop;
  const others = SDStreet.getOpenedBuildingList(player).flatMap((one) => (one === shop ? [] : one.heroTask));
  const all = CDHeroQuestGroup.dataMap
    .getValues()
    .filter((group) => (!group.shopId || group.shopId === shop.id) && canBeDone(player, group));
  // The wishes are applied in order of importance, and each gives way if it would leave nothing.
  // With groups 1, 2 and 3, own task 1 and 2 in another shop, only 3 remains; if 3 is taken too,
  // both 2 and 3 are allowed.
  const changed = unless(all, ({ id }) => id === task.taskGroupId);
  const rows = unless(changed, ({ id }) => others.some(({ taskGroupId }) => taskGroupId === id));
  const id = MathUtils.getRandomKeyByWeight(
    rows.map((row) => row.id),
    rows.map(({ weight }) => weight),
  );
  const group = rows.find((row) => row.id === id);
  // With no suitable group the old task stays untouched.
  if (!group) return;
  // Heroes the player owns are preferred, but if he owns none of the group's heroes, one of the
  // others asks.
  const known = unless(group.hero, (heroId) => !player.heroMgr.getHero(heroId));
  const from = unless(known, (heroId) => others.some((one) => one.heroId === heroId));
  // Clearing both times makes the task open to being accepted and claimed again.
  assign(task, { heroId: MathUtils.pick(from), taskGroupId: group.id, acceptTime: 0, recvTime: 0 });
  task.clearTaskInfoMap(true);
  for (const taskId of group.questArr) task.putTaskInfo(taskId, TaskInfo.create({ taskId }));
}

/** Without those, or all where nothing else is left. */
function unless<T>(list: readonly T[], isUnwanted: (one: T) => boolean): readonly T[] {
  const left = list.filter((one) => !isUnwanted(one));
  return left.length ? left : list;
}

whenOpened[E_GameFeature.HeroTask] = (player) => {
  for (const shop of SDStreet.getOpenedBuildingList(player)) if (!shop.heroTask.taskGroupId) offerTask(player, shop);
};

eachDay((player) => {
  for (const shop of SDStreet.getOpenedBuildingList(player)) {
    addCounters(player, shop.id);
    const done = { taskCategory: E_TaskCategory.HeroTask, taskId: shop.heroTask.taskGroupId, param: shop.id };
    // Must come before offerTask, which overwrites the task and with it a finished reward that
    // nobody has claimed. The param arrives in the claim below as buildingId.
    claimLeft(player, 'task/RecvTaskReward', [done]);
    offerTask(player, shop);
  }
  // The new round of the guessing game has read them.
  for (const shop of player.business.streetMgr.getBuildingValues()) {
    // newRound ranks the shops by todayVisitorCount, so the figure may be moved and cleared only
    // after that.
    shop.yesterdayVisitorCount = shop.todayVisitorCount;
    shop.todayVisitorCount = 0;
    shop.clearDailyResGettedMap();
  }
});

/** They count from the moment at which the player has accepted them. */
openTasks.push((player) =>
  SDStreet.getOpenedBuildingList(player)
    .filter(({ heroTask }) => heroTask.acceptTime > 0 && heroTask.recvTime <= 0)
    .flatMap(({ heroTask }) => heroTask.getTaskInfoValues().map((task) => [task, CDHeroQuest.getData(task.taskId)] as const)),
);

serve('business/building/AcceptHeroTask', (player, { buildingId }) => {
  const task = shopOf(player, buildingId)?.heroTask;
  // Accepting twice is refused, so acceptTime keeps its first value.
  if (!task?.taskGroupId || task.acceptTime) return ConditionNotMet;
  task.acceptTime = ITimer.getServerTime();
  return Success;
});

serve('business/building/RefreshHeroTask', (player, { buildingId }) => {
  const shop = shopOf(player, buildingId);
  // A claimed task cannot be swapped for a new one; the next comes with the daily pass. An
  // accepted one can, but its progress goes with it.
  if (!shop?.unlockTime || shop.heroTask.recvTime) return ConditionNotMet;
  const code = useNextItem(player, E_BuyItemType.RefreshHeroTask, buildingId);
  if (!code) offerTask(player, shop);
  return code;
});

taskClaims[E_TaskCategory.HeroTask] = (player, groupId, buildingId = 0) => {
  const task = shopOf(player, buildingId)?.heroTask;
  const group = CDHeroQuestGroup.getData(groupId);
  // Only the shop's current group counts, and recvTime keeps the reward from being paid twice.
  if (!task || !group || task.taskGroupId !== groupId || !task.acceptTime || task.recvTime) return DataNotFound;
  // Every quest is checked before anything is changed, so a refused claim leaves the task as it
  // was.
  for (const id of group.questArr) {
    const quest = CDHeroQuest.getData(id);
    if (!quest || SDTask.getHeroTaskProcess(player, buildingId, id) < quest.target) return ConditionNotMet;
  }
  for (const info of task.getTaskInfoValues()) finish(info, 1);
  task.recvTime = ITimer.getServerTime();
  return grantItems(player, group.rewardItem, group.rewardNum);
};
