// What the street tells the server: the income and the visits of its shops. And what the shops have earned while the player was
// away, which flies to their piles when the world begins.
import { isAnswered } from '../../../../api/net/services';
import { ITimer } from '../../../../api/timer/ITimer';
import type { CDBlockBuilding } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { GameReward } from '../../../../data/struct';
import type { BuildingActor, StreetActor, VenueActor } from '../../../../data/struct_business';
import { ProtoRpcTracker } from '../../../../proto/ProtoRpcTracker';
import { SDKMain } from '../../../../sdk/SDKMain';
import { E_ResId } from '../../../../shared/enums';
import { CEBlockBuildingLevel } from '../../../../shared/excel_extend/street';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { SDStreet } from '../../../../shared/server_data/SDStreet';
import { Attempts } from '../../../utils/Attempts';
import { BIZReward } from '../venue/BIZReward';

const REPORT_MS = 2048;
const VISITS_MS = 60_000;

/** Income that the server doesn't know yet, by shop, the oldest first. */
const buildingReward = new Map<number, GameReward>();

/** One shop at a time, when nothing else is being asked. */
export function beginReports(street: VenueActor): void {
  for (const bag of buildingReward.values()) bag.destroy();
  buildingReward.clear();
  ITimer.loop(REPORT_MS, street, async () => {
    const [next] = buildingReward;
    if (!next || SDKMain.isCheckingOrder() || ProtoRpcTracker.isNetReqDoing()) return;
    const [buildingId, bag] = next;
    buildingReward.delete(buildingId);
    const [resIdArr, resNumArr] = [[...bag.getResKeys()], [...bag.getResValues()]];
    const request = { buildingId, resIdArr, resNumArr };
    const reply = resIdArr.length ? await MyServer.report('business/street_manager/AsyncStreetIncome', request) : null;
    if (reply && !isAnswered(reply) && !street.destroyed) joinBuildingReward(buildingId, bag);
    bag.destroy();
  });
}

export function joinBuildingReward(buildingId: number, reward: GameReward): void {
  const bag = buildingReward.get(buildingId) ?? GameReward.create();
  buildingReward.set(buildingId, bag);
  SDReward.joinReward(reward, bag);
}

/** Once a minute. */
export function reportVisits(actor: StreetActor): void {
  const { street } = actor.venue;
  const { gameTime } = actor.world;
  if (gameTime < street.lastVisitCustomerUpdateTime + VISITS_MS) return;
  street.lastVisitCustomerUpdateTime = gameTime;
  sendVisits(actor);
}

async function sendVisits(actor: StreetActor): Promise<void> {
  const { street } = actor.venue;
  const visits = { buildingIdArr: [...street.getVisitCustomerCountKeys()], customerCountArr: [...street.getVisitCustomerCountValues()] };
  street.clearVisitCustomerCountMap();
  const reply = await MyServer.report('business/street_manager/AsyncStreetVisitorCount', visits);
  if (isAnswered(reply) || actor.destroyed) return;
  for (const [i, id] of visits.buildingIdArr.entries())
    street.putVisitCustomerCount(id, street.getVisitCustomerCount(id) + visits.customerCountArr[i]);
}

/** It flies once the server knows that it was taken: else a login that ends before would find it again in the next one. */
export function takeOfflineRewards(street: StreetActor): void {
  const records = MyServer.sdPlayer.business.streetMgr.getBuildingValues();
  if (MyServer.UnUseServer || !records.length) return;
  const bags = new Map<BuildingActor, GameReward>();
  for (const { id, reward } of records) {
    const building = street.venue.street.getBuilding(id);
    if (!building) {
      console.warn(`街区离线掉落异常，找不到建筑物 ${id}`);
      continue;
    }
    const bag = GameReward.create();
    for (const [i, resId] of reward.getKeys().entries()) SDReward.addResNum(bag, resId, reward.getValues()[i]);
    clampRewardRes(building.building.config, bag);
    bags.set(building, bag);
  }
  const attempts = new Attempts();
  const confirm = (): void => {
    attempts.make(async () => {
      const { isSucc } = await MyServer.report('business/street_manager/ConfirmStreetOfflineReward', {});
      if (!isSucc || street.destroyed) return isSucc;
      ITimer.clear(street, confirm);
      for (const [building, bag] of bags) {
        if (!SDReward.isResEmpty(bag)) BIZReward.addBuildingFlyPay(street, building, null, bag);
        bag.destroy();
      }
      return true;
    });
  };
  confirm();
  ITimer.loop(REPORT_MS, street, confirm);
}

/** A shop yields only so many diamonds and star souls a day. */
export function clampRewardRes(config: CDBlockBuilding, bag: GameReward): void {
  const { sdPlayer } = MyServer;
  const record = sdPlayer.business.streetMgr.getBuilding(config.id);
  const level = CEBlockBuildingLevel.getBuildingLevelConfig(config, sdPlayer);
  if (!record || !level) return;
  const limits = [
    [E_ResId.Diamond, SDStreet.getBuildingMaxDiamondLimit(sdPlayer, config.id)],
    [E_ResId.StarSoul, level.maxStarSoul],
  ];
  for (const [resId, limit] of limits) {
    const left = Math.max(0, limit - record.getDailyResGetted(resId));
    if (bag.getRes(resId) > left) bag.putRes(resId, left);
  }
}
