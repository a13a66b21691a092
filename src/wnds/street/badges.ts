// Badges of the street.

import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import type { Building, Player } from '../../data/struct';
import { E_RedPointType as K } from '../../shared/enums';
import { CEBlockBuildingLevel, CEBlockProfit } from '../../shared/excel_extend/street';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { isOpenTo, priceOfShopLevel } from '../../shared/server_data/terms';
import { Attempts } from '../utils/Attempts';
import { addRedPointRules, heroIds, oneOrAny } from '../utils/red_point/rules';

/**
 * Decides when the street's badges light up, and registers three of the rules under their red
 * point types. The other two checks, for an upgrade and for a free work place, are exported for
 * callers to use directly. Nearly all answers come straight from the player's data. The manager's
 * reward is the exception: its rule may have to ask the server, says no in the meantime and keeps
 * the answer in `managerReward`.
 */
const buildingIds = (player: Player): readonly number[] => player.business.streetMgr.getBuildingKeys();

/**
 * Income alone is not enough: the shop must be unlocked, have a table row for its level, and its
 * working time must have run out. The cheap checks come first, so income is calculated only for
 * shops that pass them.
 */
function canReceiveIncome(player: Player, buildingId: number): boolean {
  const building = player.business.streetMgr.getBuilding(buildingId);
  const level = building && CEBlockBuildingLevel.buildLevel.get(buildingId)?.get(building.level);
  if (!level || building.unlockTime <= 0 || !SDStreet.isWorkingTimeOut(player, buildingId)) return false;
  const income = SDBusiness.calcBuildingAccreditIncome(player, buildingId);
  // Only the first profit row is used, and only for the kinds of resource it names. One of them
  // above 0 lights the badge; without a row there is none.
  const [lowest] = CEBlockProfit.buildLevel.get(buildingId) ?? [];
  return !!lowest?.reward.some((resId) => (income.get(resId) ?? 0) > 0);
}

/** What the street's manager has earned beyond his term. Only the server knows: it is asked once for each term. */
const managerReward = { player: null as Player | null, since: 0, isThere: false, attempts: new Attempts() };

function askForManagerReward(player: Player, since: number): void {
  // Has to come before the player is stored in the next step, or the change could not be noticed.
  // A new player starts with fresh attempts.
  if (managerReward.player !== player) managerReward.attempts = new Attempts();
  managerReward.player = player;
  managerReward.attempts.make(async () => {
    const reply = await MyServer.report('business/street_manager/SearchStreetMgrReward', {});
    // The term is stored together with its answer and only on success. After a failed report
    // `since` stays as it was, so `isManagerDone` does not take the old answer for the new term.
    if (reply.isSucc) assign(managerReward, { since, isThere: !!reply.res.reward?.res?.idArr?.length });
    return reply.isSucc;
  });
}

function isManagerDone(player: Player): boolean {
  const { settingTime, lastRecvRewardTime, maxEffectiveTime, reward } = player.business.streetMgr.streetManage;
  // A reward already in the player's data settles the matter without a request.
  if (reward.getValues().some((amount) => amount > 0)) return true;
  // Counts from the later of setting and last collecting. If set at 100 with a term until 500, at
  // time 600 `since` is 100 and the server is asked. After collecting at 650 `since` is 650, past
  // the term, so the badge is off until the manager is set again.
  const since = Math.max(settingTime, lastRecvRewardTime);
  if (since <= 0 || since > maxEffectiveTime || ITimer.getClientTime() <= maxEffectiveTime) return false;
  // The kept answer counts only for the same player and the same start. Otherwise a request goes
  // out, and this call returns false without waiting for it.
  if (managerReward.player === player && managerReward.since === since) return managerReward.isThere;
  askForManagerReward(player, since);
  return false;
}

addRedPointRules({
  [K.streetBusinessAfter30min]: isManagerDone,
  // Lit while at least one shop has a value above 0 in `rightBuilding` and none has one in
  // `selectBuilding`, so choosing a single shop puts it out.
  [K.streetBusinessCanSet]({ business }) {
    const { rightBuilding, selectBuilding } = business.streetMgr.streetManage;
    const isAny = (shops: typeof rightBuilding): boolean => shops.getValues().some((value) => value > 0);
    return isAny(rightBuilding) && !isAny(selectBuilding);
  },
  [K.BuildingCanReceiveProfit]: oneOrAny(buildingIds, canReceiveIncome),
});

export const isBuildingCanUpgrade = (player: Player, buildingId: number): boolean => isOpenTo(player, priceOfShopLevel(player, buildingId));

/** A shop has a free place, and somebody who does not work there yet. */
export const isCanSendHeroWorkOnBuilding = oneOrAny(buildingIds, (player, buildingId) => {
  const building: Building | null = player.business.streetMgr.getBuilding(buildingId);
  if (!building || building.unlockTime <= 0) return false;
  // A full shop fails here, before the heroes are gone through one by one.
  if (SDStreet.getWorkingHeroes(player, buildingId).length >= SDStreet.getWorkPlaces(player, buildingId)) return false;
  return heroIds(player).some((heroId) => !SDHero.isWorking(player, heroId, buildingId));
});
