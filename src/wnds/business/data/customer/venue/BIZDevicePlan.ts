// How a customer in a hall comes by his next device: first the one at the entrance, then a primary one, then those that he
// has not used yet. Some types want another used before or behind them: places at all of them are taken together.
import { assign } from '../../../../../api/utils/assign';
import { SortUtils } from '../../../../../api/utils/SortUtils';
import { type CustomerActor, type DeviceActor, SBIZUseDeviceInfo, type SBIZVisitVenue } from '../../../../../data/struct_business';
import { E_BIZConfig, E_BIZCustomerMainState } from '../../../../../shared/enums';
import { CEVenue } from '../../../../../shared/excel_extend/device';
import { BIZDevice } from '../../BIZDevice';
import { BIZMove } from '../../BIZMove';
import { BIZCustomer } from '../BIZCustomer';
import { BIZCustomer_Venue } from './BIZCustomer_Venue';

const { UseEnterDevice, UsePrimaryDevice, UseNormalDevice } = E_BIZCustomerMainState;
/** So long he looks for a primary device before an ordinary one will do. */
const PRIMARY_PATIENCE = 1680;

export enum Search {
  /** The hall has nothing of the kind for him, or he is done with it. */
  None,
  Found,
  /** All places are taken at the moment. */
  Busy,
}

/** Devices in the order in which they are taken, the last one to be used first, and the types that are being searched. */
const chain: DeviceActor[] = [];
const searched: number[] = [];
/** One list of candidates for each search within a search. */
const spareLists: DeviceActor[][] = [];
const unused: number[] = [];

export class BIZDevicePlan {
  // With `isCheck` these only look: no place is taken, and the customer's state stays.

  static checkGotoEnterDevice(actor: CustomerActor, isCheck = false): Search {
    const { customer, currVenue: hall } = actor;
    const type = hall.venue.config?.enterDevId;
    if (customer.visitDoneEnter || !type) return Search.None;
    if (BIZDevicePlan.checkAndGotoDevice(actor, [type], isCheck, UseEnterDevice)) return Search.Found;
    if (!BIZDevice.isTypeNotHaveUseDevice(hall, type)) return Search.Busy;
    customer.visitDoneEnter = true;
    return Search.None;
  }

  static checkGotoPrimaryDevice(actor: CustomerActor, isCheck = false): Search {
    const { customer, currVenue: hall, world } = actor;
    if (customer.visitDonePrimary) return Search.None;
    const visit = visitOf(actor);
    visit.enterVenueTime ||= world.gameTime;
    const isImpatient = world.gameTime - visit.enterVenueTime >= PRIMARY_PATIENCE;
    if (isImpatient && BIZDevicePlan.checkGotoNormalDevice(actor, true) !== Search.None) {
      customer.visitDonePrimary = true;
      return Search.None;
    }
    return stage(actor, CEVenue.primary.get(hall.venue.venueType) ?? [], isCheck, UsePrimaryDevice);
  }

  static checkGotoNormalDevice(actor: CustomerActor, isCheck = false): Search {
    const { visitDeviceType } = visitOf(actor);
    let count = 0;
    for (const type of CEVenue.canVisit.get(actor.currVenue.venue.venueType) ?? []) if (!visitDeviceType.get(type)) unused[count++] = type;
    unused.length = count;
    return stage(actor, unused, isCheck, UseNormalDevice);
  }

  /** Takes a device of these types, with all that belongs to it, and brings the customer into the state of using it. */
  static checkAndGotoDevice(actor: CustomerActor, types: readonly number[], isCheck: boolean, state: E_BIZCustomerMainState): boolean {
    chain.length = searched.length = 0;
    if (!find(actor, types)) return false;
    if (!isCheck) BIZDevicePlan.createUseDevicePlan(actor, chain, state);
    return true;
  }

  /** The same for one device. */
  static gotoUseDeviceActor(actor: CustomerActor, device: DeviceActor, state: E_BIZCustomerMainState): boolean {
    chain.length = searched.length = 0;
    if (!BIZDevice.isDeviceHaveEmptyPos(device, actor) || !complete(actor, device)) return false;
    BIZDevicePlan.createUseDevicePlan(actor, chain, state);
    return true;
  }

  /** Takes a place at each of the devices, which have one for him. The last is used first. */
  static createUseDevicePlan(actor: CustomerActor, devices: readonly DeviceActor[], state: E_BIZCustomerMainState): void {
    const { useDevice } = actor.customer;
    if (useDevice.size()) console.error('have to free device when replan.');
    BIZCustomer_Venue.clearUseDevice(actor, true);
    BIZMove.stop(actor);
    for (const [key, usingDevice] of devices.entries()) {
      const posIndex = BIZDevice.use(actor, usingDevice);
      useDevice.put(key, assign(SBIZUseDeviceInfo.create(), { usingDevice, posIndex, startUseTime: -1 }));
    }
    BIZCustomer.setMainState(actor, state);
  }
}

const visitOf = ({ customer, currVenue }: CustomerActor): SBIZVisitVenue =>
  customer.getVisitVenue(currVenue.venue.venueType) as SBIZVisitVenue;

function stage(actor: CustomerActor, types: readonly number[], isCheck: boolean, state: E_BIZCustomerMainState): Search {
  if (BIZDevicePlan.checkAndGotoDevice(actor, types, isCheck, state)) return Search.Found;
  for (const type of types) if (!BIZDevice.isTypeNotHaveUseDevice(actor.currVenue, type)) return Search.Busy;
  return Search.None;
}

/** Adds any of the devices to the chain that can be completed, one that the player wants to see in use before the others. */
function find(actor: CustomerActor, types: readonly number[]): boolean {
  const found = spareLists.pop() ?? [];
  BIZDevice.getHaveEmptyPosDeviceList(actor.currVenue, types, actor, found);
  SortUtils.shuffle(found);
  let isFound = false;
  for (let i = 0; i < 2 * found.length && !isFound; i++) {
    const device = found[i % found.length];
    if (isWanted(device) === i < found.length) isFound = complete(actor, device);
  }
  found.length = 0;
  spareLists.push(found);
  return isFound;
}

const isWanted = ({ world, device: { config } }: DeviceActor): boolean =>
  world.getPhotoUseDeviceType(config.deviceType) > 0 || config.id === E_BIZConfig.DebugUseDeviceFirst;

/** Adds the device, between what is used behind it and what is used before it. */
function complete(actor: CustomerActor, device: DeviceActor): boolean {
  const { id, preDevId, nextDevId } = device.device.typeConfig;
  const [devices, types] = [chain.length, searched.length];
  searched.push(id);
  if (findPartner(actor, nextDevId)) {
    chain.push(device);
    if (findPartner(actor, preDevId)) return true;
  }
  chain.length = devices;
  searched.length = types;
  return false;
}

const findPartner = (actor: CustomerActor, type: number): boolean => !type || searched.includes(type) || find(actor, [type]);
