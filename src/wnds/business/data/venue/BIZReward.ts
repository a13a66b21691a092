// Income on its way: each payment flies to a pile, and a pile that was picked up goes into the income that the server has
// yet to confirm.
import { Loader } from '../../../../api/io/Loader';
import { assign } from '../../../../api/utils/assign';
import { CDCoinArea } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import type { GameReward } from '../../../../data/struct';
import {
  type BuildingActor,
  type DeviceActor,
  type SBIZActor,
  SBIZRewardArea,
  SBIZRewardFly,
  type VenueActor,
} from '../../../../data/struct_business';
import { type Point, Vector2 } from '../../../../engine';
import { E_BIZActorEvent, E_BIZConfig } from '../../../../shared/enums';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { BIZPathFind } from '../BIZPathFind';
import { BIZWorld } from '../BIZWorld';
import { isCount, needUpdateAreaRewardMgr, parse } from '../saves';

const { WORLD_DT, RewardFlyTime, PickUpResSameResInAreaShowMaxCount: MOST_DROPS } = E_BIZConfig;
/** From where on its figure somebody pays. */
const HAND_HEIGHT = 0.618;

export class BIZReward {
  /** A customer pays for the use of a device. The screen may let the payment start where it shows him. */
  static addDeviceFlyPay(venue: VenueActor, device: DeviceActor, payer: SBIZActor, reward: GameReward): void {
    const fly = send(getDeviceArea(venue, device), handOf(payer), reward);
    venue.world.dispatch(E_BIZActorEvent.Device_Use_Pos_Update, fly, payer);
    venue.dispatch(E_BIZActorEvent.FlyPay_Create, fly);
  }

  /** A shop's customer pays, or the shop itself. */
  static addBuildingFlyPay(street: VenueActor, building: BuildingActor, payer: SBIZActor | null, reward: GameReward): void {
    const area = getBuildingArea(street, building);
    const fly = send(area, payer ? handOf(payer) : area, reward);
    street.world.dispatch(E_BIZActorEvent.Building_Visit_Pos_Update, fly, payer);
    street.dispatch(E_BIZActorEvent.FlyPay_Create, fly);
  }

  /** Somebody pays where he stands, into the pile of the nearest device. A hall without devices takes nothing. */
  static addActorPay(venue: VenueActor, actor: SBIZActor, reward: GameReward): void {
    const nearest = getCloseDevice(venue, actor);
    if (nearest) venue.dispatch(E_BIZActorEvent.FlyPay_Create, send(getDeviceArea(venue, nearest), handOf(actor), reward));
  }

  /** One step: what is in the air comes nearer or lands, and what was picked up is credited. */
  static update(venue: VenueActor): void {
    for (const area of venue.venue.reward.getValues()) if (area.fly.size()) updateFlyPay(venue, area);
    const { pickUpReward } = venue.venue;
    for (let i = pickUpReward.size() - 1; i >= 0; i--) {
      const area = venue.venue.getReward(pickUpReward.getKeys()[i]);
      if (area) updatePickUpReward(venue, area);
    }
    pickUpReward.clear();
  }

  static landAll(venue: VenueActor): void {
    for (const area of venue.venue.reward.getValues()) {
      if (area.fly.size()) updateSaveAreaReward(area);
      for (let i = area.fly.size() - 1; i >= 0; i--) land(venue, area, area.fly.getValues()[i]);
    }
  }

  /** The pile was collected: the next step credits it. */
  static pickUpReward(venue: VenueActor, areaId: number): void {
    venue.venue.putPickUpReward(areaId, 1);
  }

  /** Brings back the piles of the last login: of a hall by its devices, of the street by its shops. */
  static recoverAllAreaReward(venue: VenueActor): void {
    for (const device of venue.venue.getDeviceValues()) {
      const { coinAreaId } = device.device.config;
      if (!venue.venue.getReward(coinAreaId)) recoverAreaReward(venue, coinAreaId, () => getDeviceArea(venue, device));
    }
    for (const building of venue.venue.street?.getBuildingValues() ?? [])
      recoverAreaReward(venue, building.building.config.id, () => getBuildingArea(venue, building));
  }
}

const handOf = ({ x, y, height }: SBIZActor): Point => ({ x, y: y + HAND_HEIGHT * height });
const distance = (a: Point, b: Point): number => (a.x - b.x) ** 2 + (a.y - b.y) ** 2;
const getAreaRewardSaveKey = ({ venue }: VenueActor, areaId: number): string =>
  `pile_${MyServer.sdPlayer.playerId}_${venue.venueType}_${areaId}`;

function getOrCreateNewArea(venue: VenueActor, areaId: number, { x, y }: Point): SBIZRewardArea {
  let area = venue.venue.getReward(areaId);
  if (area) return area;
  area = SBIZRewardArea.create();
  assign(area, { areaId, arenaKey: getAreaRewardSaveKey(venue, areaId), venue, x, y });
  venue.venue.putReward(areaId, area);
  venue.dispatch(E_BIZActorEvent.RewardZone_Create, area);
  return area;
}

function getDeviceArea(venue: VenueActor, { device: { config } }: DeviceActor): SBIZRewardArea {
  return getOrCreateNewArea(venue, config.coinAreaId, getDevicePos(venue, config.coinAreaId, config.id));
}

function getDevicePos(venue: VenueActor, coinAreaId: number, deviceId: number): Point {
  const [row, col] = CDCoinArea.getData(coinAreaId)?.coinPos ?? [];
  if (coinAreaId <= 0) BIZWorld.addOnceTip(`coin area id === ${coinAreaId}. device id = ${deviceId}`);
  return col === undefined ? new Vector2() : BIZPathFind.getPosByRowCol(venue, row, col);
}

function getBuildingArea(street: VenueActor, building: BuildingActor): SBIZRewardArea {
  return getOrCreateNewArea(street, building.building.config.id, getBuildingPos(street, building));
}

function getBuildingPos(street: VenueActor, building: BuildingActor): Point {
  const [row, col] = building.building.config.rewardPos;
  return col === undefined ? { x: building.x, y: building.y + building.height } : BIZPathFind.getPosByRowCol(street, row, col);
}

/** Built ones first: the pile of another may lie where the hall is still full of trash. */
function getCloseDevice({ venue }: VenueActor, place: Point): DeviceActor | null {
  const all = venue.getDeviceValues();
  const built = all.filter(({ device }) => device.levelConfig.size() > 0);
  let nearest: DeviceActor | null = null;
  for (const device of built.length ? built : all) if (!nearest || distance(place, device) < distance(place, nearest)) nearest = device;
  return nearest;
}

/** Whole amounts only: the server takes no others. */
function send(area: SBIZRewardArea, from: Point, reward: GameReward): SBIZRewardFly {
  const one = SBIZRewardFly.create();
  assign(one, { areaId: area.areaId, x: from.x, y: from.y, maxFlyTime: RewardFlyTime });
  for (const [i, resId] of reward.getResKeys().entries()) {
    const amount = Math.floor(reward.getResValues()[i]);
    if (amount > 0) one.reward.putRes(resId, amount);
  }
  area.putFly(one.uniqId, one);
  return one;
}

function updateFlyPay(venue: VenueActor, area: SBIZRewardArea): void {
  let hasLanded = false;
  for (let i = area.fly.size() - 1; i >= 0; i--) {
    const one = area.fly.getValues()[i];
    if (one.flyTime < one.maxFlyTime) one.flyTime += WORLD_DT;
    else {
      hasLanded = true;
      land(venue, area, one);
    }
  }
  if (hasLanded) updateSaveAreaReward(area);
}

function land(venue: VenueActor, area: SBIZRewardArea, one: SBIZRewardFly): void {
  SDReward.joinReward(one.reward, area.reward);
  for (const resId of one.reward.getResKeys()) area.putDropCount(resId, Math.min(area.getDropCount(resId) + 1, MOST_DROPS));
  venue.dispatch(E_BIZActorEvent.RewardZone_Update, area);
  venue.dispatch(E_BIZActorEvent.FlyPay_Destroy, one);
  area.removeFly(one.uniqId, true);
}

function updatePickUpReward(venue: VenueActor, area: SBIZRewardArea): void {
  venue.dispatch(E_BIZActorEvent.RewardZone_PickUp, area);
  SDReward.joinReward(area.reward, MyServer.sdPlayer.business.income.unConfirm);
  area.pickupTime = 0;
  area.clearDropCountMap();
  SDReward.clear(area.reward);
  venue.dispatch(E_BIZActorEvent.RewardZone_Update, area);
  updateSaveAreaReward(area);
}

function updateSaveAreaReward(area: SBIZRewardArea): void {
  needUpdateAreaRewardMgr.getItem(area.arenaKey, true).value = area;
}

/** What is damaged counts as not stored. */
function recoverAreaReward(venue: VenueActor, areaId: number, create: () => SBIZRewardArea): void {
  const stored = parse(Loader.getLocalStorage(getAreaRewardSaveKey(venue, areaId)));
  if (!Array.isArray(stored) || stored.length < 3 || typeof stored[0] === 'string') return;
  const [reward, ids, counts] = stored as [{ res?: object } | null, unknown, unknown];
  const area = create();
  for (const [resId, count] of Object.entries(reward?.res ?? {}))
    if (isCount(count) && Number(resId) > 0) SDReward.addResNum(area.reward, Number(resId), count);
  if (!Array.isArray(ids) || !Array.isArray(counts)) return;
  for (const [i, resId] of ids.entries())
    if (isCount(resId) && isCount(counts[i])) area.putDropCount(resId, Math.min(counts[i], MOST_DROPS));
}
