/** Venues: the mansion, its halls and the street, with the cells that can be walked on and the queues. */
import type { JPFNoObstacles } from '../../api/packages/pathfinding/JPFNoObstacles';
import type { PFGrid } from '../../api/packages/pathfinding/PFGrid';
import type { SceneNode, Vector2 } from '../../engine';
import type { CDVenue } from '../excel';
import {
  array,
  businessRecord,
  flag,
  layered,
  link,
  num,
  numMap,
  own,
  ownedList,
  ownedMap,
  ref,
  refMap,
  slot,
  text,
} from '../runtimeRecord';
import type { CustomerActor, DeviceActor, HeroActor, NpcActor, PlotCustomerActor, SBIZActor, VisitorActor } from './actor';
import type { SBIZDeviceTypeSubscribe } from './device';
import type { SBIZDeviceProject } from './deviceProject';
import { SBIZVenueHeroSkillInfo } from './hero';
import type { SBIZMansion } from './mansion';
import type { SBIZRewardArea } from './reward';
import type { SBIZStreet } from './street';

/** Actors are kept by their `uniqId`, where nothing else is said. */
export class SBIZVenue extends businessRecord('SBIZVenue', {
  config: ref<CDVenue>(),
  venueType: num, // E_BIZVenueType
  viewSale: num, // current zoom
  node: ref<SceneNode>(), // shows the venue while its screen is open
  zoomStartMidPos: ref<Vector2>(), // the point that a zoom keeps in its place
  zoomStartWorldPos: ref<Vector2>(),
  addCoin: layered, // earned a minute, and by each use of a primary device
  addBook: layered,
  addPop: layered,
  pickUpReward: numMap<number>(), // reward areas to be credited in the next step
  device: refMap<DeviceActor, number>(), // by device, like the next
  configDevice: refMap<DeviceActor, number>(),
  typeDevice: refMap<DeviceActor[], number>(),
  customer: refMap<CustomerActor, number>(),
  npc: refMap<NpcActor, number>(),
  hero: refMap<HeroActor, number>(),
  configHero: refMap<HeroActor, number>(), // by hero
  visitor: refMap<VisitorActor, number>(),
  actor: refMap<SBIZActor, number>(), // everybody who is stepped here
  plotCustomer: refMap<PlotCustomerActor, number>(),
  pfInstance: own(() => SBIZFindPath),
  queue: slot<SBIZQueue>(), // at the entrance
  fightingHall: slot<SBIZFightingHall>(), // of the next seven only that of its kind is there
  gravityChamber: slot<SBIZGravityChamber>(),
  abilityChamber: slot<SBIZAbilityChamber>(),
  bathroom: slot<SBIZBathroom>(),
  therapyRoom: slot<SBIZTherapyRoom>(),
  mansion: slot<SBIZMansion>(),
  street: slot<SBIZStreet>(),
  reward: ownedMap<SBIZRewardArea, number>(), // by area
  heroSkillInfo: own(() => SBIZVenueHeroSkillInfo),
  deviceProject: refMap<SBIZDeviceProject, number>(), // orders of the customers here
  subscribe: ownedMap<SBIZDeviceTypeSubscribe, number>(), // by device type
}) {}
export const E_SBIZVenue = SBIZVenue.index;

export class SBIZFightingHall extends businessRecord('SBIZFightingHall', { isUnlocked: flag }) {}
export const E_SBIZFightingHall = SBIZFightingHall.index;
export class SBIZGravityChamber extends businessRecord('SBIZGravityChamber', { isUnlocked: flag }) {}
export const E_SBIZGravityChamber = SBIZGravityChamber.index;
export class SBIZAbilityChamber extends businessRecord('SBIZAbilityChamber', { isUnlocked: flag }) {}
export const E_SBIZAbilityChamber = SBIZAbilityChamber.index;
export class SBIZBathroom extends businessRecord('SBIZBathroom', { isUnlocked: flag }) {}
export const E_SBIZBathroom = SBIZBathroom.index;
export class SBIZTherapyRoom extends businessRecord('SBIZTherapyRoom', { isUnlocked: flag }) {}
export const E_SBIZTherapyRoom = SBIZTherapyRoom.index;

/**
 * The cells of a venue, rectangles or diamonds. Grid space counts in units along the columns (x) and the rows (y); for
 * diamonds its axes run down to the left and down to the right.
 */
export class SBIZFindPath extends businessRecord('SBIZFindPath', {
  originX: num, // where the grid begins in the venue
  originY: num,
  orientation: num, // EPFOrientation
  width: num,
  height: num,
  rowCount: num,
  colCount: num,
  gridWidth: num, // of a cell; for a diamond from corner to corner
  gridHeight: num,
  gridXLen: num, // of a cell in grid space
  gridYLen: num,
  walkAble: array<boolean[]>(), // by row and column
  pfFinding: link<JPFNoObstacles>(),
  pfGrid: link<PFGrid>(),
  isometricLen: num, // side of a diamond
}) {}
export const E_SBIZFindPath = SBIZFindPath.index;

/** A line of places. Its owner listens to it. */
export class SBIZQueue extends businessRecord('SBIZQueue', {
  name: text,
  siteList: ownedList<SBIZQueueSiteInfo>(), // the head first
  actorCount: num, // places held
  wantIn: numMap<number>(), // places kept free: until when, by the actor who is to come
  nextResetNearTime: num,
}) {}
export const E_SBIZQueue = SBIZQueue.index;

export class SBIZQueueSiteInfo extends businessRecord('SBIZQueueSiteInfo', {
  sort: num,
  actor: ref<SBIZActor>(),
  actorId: num,
  pos: link<{ readonly x: number; readonly y: number }>(),
  arrive: flag, // the holder stands on it
  arriveTime: num,
  pathId: num, // of his way there
}) {}
export const E_SBIZQueueSiteInfo = SBIZQueueSiteInfo.index;
