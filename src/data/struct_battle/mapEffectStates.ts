/** States of the effects of a map. Times are ms of world time. */
import { battleRecord, num, numMap, own, ownedMap, ref } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

/** Mud. */
export class SBDMapEffect1001 extends battleRecord('SBDMapEffect1001', {
  nextCreateTime: num,
  zone: ownedMap<SBDWarnZone, number>(),
  target: numMap<number>(), // until when each actor is slow
}) {}

/** Thunder. */
export class SBDMapEffect2001 extends battleRecord('SBDMapEffect2001', {
  nextCreateTime: num,
  target: ownedMap<SBDMe2001Target, number>(),
}) {}

/** A lightning that is about to strike. */
export class SBDMe2001Target extends battleRecord('SBDMe2001Target', {
  targetId: num,
  target: ref<SBDActor>(),
  zone: own(() => SBDWarnZone),
}) {}

/** Wind. */
export class SBDMapEffect3001 extends battleRecord('SBDMapEffect3001', {
  nextCreateTime: num,
  unActiveTime: num, // end of the gust, 0 without one
}) {}

/** Lava. */
export class SBDMapEffect5001 extends battleRecord('SBDMapEffect5001', { nextCreateTime: num }) {}

/** Poison gas. */
export class SBDMapEffect6001 extends battleRecord('SBDMapEffect6001', {
  nextCreateTime: num,
  nextZoneTime: num,
  gas: ownedMap<SBDWarnZone, number>(), // puffs, only to be seen
}) {}
