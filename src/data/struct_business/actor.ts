/** Whatever lives in the business world: an actor, with one part that tells what it is. Times are ms of world time. */
import type { PFDistance } from '../../api/packages/pathfinding/PFDistance';
import { businessRecord, flag, layered, link, num, numMap, own, ref, slot, text } from '../runtimeRecord';
import type { SBIZCustomer } from './customer';
import type { SBIZDevice } from './device';
import type { SBIZHero } from './hero';
import type { SBIZMansion, SBIZVisitor } from './mansion';
import type { SBIZNpc } from './npc';
import type { SBIZPlotCustomer } from './plot';
import type { SBIZActorSpecialReward } from './reward';
import type { SBIZStreet, SBIZStreetBuilding } from './street';
import type { SBIZVenue } from './venue';
import type { SBIZWorld } from './world';

/** Stands at the bottom middle of its figure; a venue, a door and a street building at their middle. */
export class SBIZActor extends businessRecord('SBIZActor', {
  world: link<SBIZWorld>(),
  currVenue: link<VenueActor>(), // none for a venue, nor for who has left one
  actorMainType: num, // E_BIZActorMainType
  actorSubType: num,
  x: num, // from the venue's middle, y upwards
  y: num,
  z: num,
  width: num, // the figure replaces both when it is loaded
  height: num,
  sizeSetDone: flag,
  createTime: num,
  deadTime: num, // when it was taken out of play; with the end of the step it returns to its pool
  aAName: text,
  moveInfo: own(() => SBIZMove),
  canClick: numMap<number>(), // reasons (E_ActorCanClickType); without any a tap never finds it
  showConfig: own(() => SBIZActorShowConfig),
  venue: slot<SBIZVenue>(),
  device: slot<SBIZDevice>(),
  visitor: slot<SBIZVisitor>(),
  customer: slot<SBIZCustomer>(),
  npc: slot<SBIZNpc>(),
  hero: slot<SBIZHero>(),
  door: slot<SBIZDoor>(),
  building: slot<SBIZStreetBuilding>(),
  plotCustomer: slot<SBIZPlotCustomer>(),
  specialReward: slot<SBIZActorSpecialReward>(), // beside the part of its kind
}) {}
export const E_SBIZActor = SBIZActor.index;

/** Actors of one kind: their part is there. */
export interface VenueActor extends SBIZActor {
  venue: SBIZVenue;
}
export interface MansionActor extends VenueActor {
  venue: SBIZVenue & { mansion: SBIZMansion };
}
export interface StreetActor extends VenueActor {
  venue: SBIZVenue & { street: SBIZStreet };
}
export interface DeviceActor extends SBIZActor {
  device: SBIZDevice;
}
export interface VisitorActor extends SBIZActor {
  visitor: SBIZVisitor;
}
export interface CustomerActor extends SBIZActor {
  customer: SBIZCustomer;
}
export interface NpcActor extends SBIZActor {
  npc: SBIZNpc;
}
export interface HeroActor extends SBIZActor {
  hero: SBIZHero;
}
export interface BuildingActor extends SBIZActor {
  building: SBIZStreetBuilding;
}
export interface PlotCustomerActor extends SBIZActor {
  plotCustomer: SBIZPlotCustomer;
}

/** How the scene loads and shows the figure. */
export class SBIZActorShowConfig extends businessRecord('SBIZActorShowConfig', {
  anchorX: num,
  anchorY: num,
  type: num, // E_BIZActorShowType
  url: text,
  action: text, // with which it starts
  layerZIndex: num, // E_BIZZIndex
  scaleX: num, // 0 stands for 1, like scaleY
  scaleY: num,
  aniSpeed: num,
}) {}
export const E_SBIZActorShowConfig = SBIZActorShowConfig.index;

export class SBIZMove extends businessRecord('SBIZMove', {
  pathId: num, // one more with each new path: whoever waits for an arrival compares it
  moveStatus: num, // E_BIZMoveStatus; whoever does not move keeps his path
  moveSpeed: layered, // units a ms
  lastDirX: num, // E_BIZMoveDirX, like the next
  currDirX: num,
  pfDistance: ref<PFDistance>(),
  arriveTime: num,
  stop: numMap<string>(), // reasons to stand still, with the time since when
}) {}
export const E_SBIZMove = SBIZMove.index;

export class SBIZDoor extends businessRecord('SBIZDoor', { openVenue: link<VenueActor>() }) {}
export const E_SBIZDoor = SBIZDoor.index;
