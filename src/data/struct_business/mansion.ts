/** The mansion: walks between its floors, passers-by, and its queues. Times are ms of world time. */
import type { Vector2 } from '../../engine';
import type { CDPrivilegeLevel, CDVisitor } from '../excel';
import { businessRecord, flag, link, list, num, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { CustomerActor } from './actor';
import type { SBIZQueue } from './venue';

export class SBIZMansion extends businessRecord('SBIZMansion', {
  npcQueue: ownedMap<SBIZQueue, number>(), // one for each place of the special guests, by `uniqId`
  fightingHallQueue: slot<SBIZQueue>(),
  walkCustomer: refMap<CustomerActor, number>(), // by `uniqId`, so in the order in which they came
  visitorUnlock: flag,
  promotion: slot<SBIZPrivilegePromotion>(),
  queueCheckTime: num, // unread
  nextCheckCustomerStopTime: num,
  autoGenerateCustomerTime: num,
}) {}

export class SBIZMansionWalk extends businessRecord('SBIZMansionWalk', {
  stroll: flag,
  leave: flag, // stays set
  venueType: num, // where to
  floor: num,
  startTime: num, // of the strolling
  pathInfo: ownedMap<SBIZMansionTargetPos, number>(), // places to go to, one after the other
}) {}

export class SBIZMansionTargetPos extends businessRecord('SBIZMansionTargetPos', {
  floor: num,
  x: num,
  y: num,
  pathFindId: num,
  arrive: ref<() => void>(), // unread
  reachTime: num,
  transIndexSrc: num, // stairs from this floor, and on the next one; -1 at the end of the way
  transIndexDst: num,
}) {}

/** A stroll along a curve through four points, between the second and the third. */
export class SBIZMansionRandomMove extends businessRecord('SBIZMansionRandomMove', {
  movePath: list<Vector2>(),
  moveDistance: num,
  curMoved: num,
}) {}

/** Customers whom the manager's privilege brings. */
export class SBIZPrivilegePromotion extends businessRecord('SBIZPrivilegePromotion', {
  lastTime: num,
  durationLevel: num, // for which the duration was drawn
  duration: num,
  config: ref<CDPrivilegeLevel>(),
}) {}

/** A passer-by. */
export class SBIZVisitor extends businessRecord('SBIZVisitor', {
  config: link<CDVisitor>(),
  clickTimeInterval: num, // ms since the last tap, while it holds him
  clickCount: num,
  clickDone: flag,
  generateCount: num, // customers made of him
  lastGenerateTime: num,
  zone: list<number>(),
  flyHeight: num,
  banishTime: num, // since when he is driven away, and in which direction
  banishDx: num,
  banishDy: num,
}) {}
