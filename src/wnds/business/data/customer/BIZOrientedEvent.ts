// Wishes of the customers: to see a hall or a shop, or to try the best device of a type. A bubble shows the wish, and then
// whether it came true.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { CDNeedEvent } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { type CustomerActor, type DeviceActor, SBIZCusOrientedEvent, type SBIZWorld } from '../../../../data/struct_business';
import { random } from '../../../../engine';
import { E_BIZConfig, E_BIZNeedEventType, E_BIZWorldEvent } from '../../../../shared/enums';
import { SDDevice } from '../../../../shared/server_data/SDDevice';
import { BIZCustomer } from './BIZCustomer';

const { Bubbles, Device, Venue, Street } = E_BIZNeedEventType;
const CHANCE = 0.1;
const MOST_AT_ONCE = 5;

export class BIZOrientedEvent {
  /** A new customer may have a wish. */
  static trigger(actor: CustomerActor): void {
    const { customer, world } = actor;
    const rows = CDNeedEvent.dataMap.getValues();
    if (!rows.length || random() >= CHANCE || countOpen(world) >= MOST_AT_ONCE) return;
    const config = MathUtils.pick(rows);
    customer.orientedEvent = assign(SBIZCusOrientedEvent.create(), { config, createTime: world.gameTime });
    if (config.eventType === Device) aimAtBest(customer.orientedEvent);
    if (config.eventType === Street) customer.putHaveToVisitBuilding(config.needDeviceId, 1);
    world.dispatch(E_BIZWorldEvent.AddOrientedEvent, customer.orientedEvent, actor);
  }

  /** One step: a thought that asks for nothing passes. */
  static update(actor: CustomerActor): void {
    const { customer, world } = actor;
    const wish = getWish(actor, Bubbles);
    if (!wish || world.gameTime - wish.createTime < E_BIZConfig.OrientedEventBobDuration) return;
    world.dispatch(E_BIZWorldEvent.DelOrientedEvent, wish, actor);
    customer.orientedEvent = null;
    wish.destroy();
  }

  /** The first result counts. */
  static setEventResult(actor: CustomerActor, isFulfilled: boolean): void {
    const { orientedEvent: wish } = actor.customer;
    if (!wish || wish.resultSet) return;
    assign(wish, { resultSet: true, success: isFulfilled ? 1 : -1 });
    actor.world.dispatch(E_BIZWorldEvent.UpdateOrientedEvent, wish, actor);
  }

  /** Whether the wish that is still open leads to that hall. */
  static isNeedGotoVenue(actor: CustomerActor, hall: number): boolean {
    return (getWish(actor, Venue) ?? getWish(actor, Device))?.config.needVenueId === hall;
  }

  /** He has come into his hall. */
  static enterVenue(actor: CustomerActor): void {
    if (getWish(actor, Venue)?.config.needVenueId === actor.currVenue.venue.venueType) BIZOrientedEvent.setEventResult(actor, true);
  }

  /** He has been in a shop. */
  static visitBuilding(actor: CustomerActor, building: number): void {
    if (getWish(actor, Street)?.config.needDeviceId === building) BIZOrientedEvent.setEventResult(actor, true);
  }

  /** The devices of this hall that would fulfil his wish; none when he has no such wish. */
  static getWishedDevices(actor: CustomerActor): readonly DeviceActor[] {
    const { currVenue: hall } = actor;
    const wish = getWish(actor, Device);
    if (wish?.config.needVenueId !== hall.venue.venueType) return [];
    return hall.venue.getTypeDevice(wish.config.needDeviceId)?.filter(isBest) ?? [];
  }

  static useDevice(actor: CustomerActor, device: DeviceActor): void {
    const wish = getWish(actor, Device);
    if (!wish || !BIZOrientedEvent.getWishedDevices(actor).includes(device)) return;
    wish.deviceId = device.device.config.id;
    wish.deviceLevel = device.device.levelConfig.getKeys().at(-1) ?? 0;
    BIZOrientedEvent.setEventResult(actor, true);
  }

  /** He leaves his hall without having used the device. */
  static leaveVenue(actor: CustomerActor): void {
    if (getWish(actor, Device)?.config.needVenueId === actor.currVenue.venue.venueType) BIZOrientedEvent.setEventResult(actor, false);
  }

  /** He goes home. */
  static giveUp(actor: CustomerActor): void {
    if (!getWish(actor, Bubbles)) BIZOrientedEvent.setEventResult(actor, false);
  }
}

function getWish({ customer: { orientedEvent: wish } }: CustomerActor, type: E_BIZNeedEventType): SBIZCusOrientedEvent | null {
  return wish && !wish.resultSet && wish.config.eventType === type ? wish : null;
}

/** His bubble names the best device that the player has, else its first level. */
function aimAtBest(wish: SBIZCusOrientedEvent): void {
  const best = SDDevice.getMaxLevelDevice(MyServer.sdPlayer, wish.config.needDeviceId);
  wish.deviceId = best?.id ?? 0;
  wish.deviceLevel = Math.max(1, best ? SDDevice.getMaxLevel(best) : 0);
}

/** Built, and as high as any of its type. */
function isBest({ device: { config }, currVenue }: DeviceActor): boolean {
  const owned = MyServer.sdPlayer.business.getVenue(currVenue.venue.venueType)?.getDevice(config.id);
  return !!owned && SDDevice.isTypeMaxLevel(MyServer.sdPlayer, owned);
}

function countOpen(world: SBIZWorld): number {
  const isOpen = (id: number): boolean => world.getActor(id)?.customer?.orientedEvent?.resultSet === false;
  return BIZCustomer.customerIdMap.getKeys().filter(isOpen).length;
}
