/** What props do after they were picked up. Times are ms of world time. */
import { battleRecord, num, numMap, own, ref } from '../runtimeRecord';
import type { MonsterActor } from './actor';
import { SBDWarnZone } from './zone';

/** A tornado on its way. */
export class SBDMapProp1001 extends battleRecord('SBDMapProp1001', {
  moveTime: num,
  allTime: num,
  target: numMap<number>(), // when each was hit
  zone: own(() => SBDWarnZone),
}) {}

/** A beam before the player. */
export class SBDMapProp2001 extends battleRecord('SBDMapProp2001', {
  destroyTime: num,
  target: numMap<number>(),
  zone: own(() => SBDWarnZone),
}) {}

/** A rod that pushes monsters away. */
export class SBDMapProp6001 extends battleRecord('SBDMapProp6001', {
  unReleaseTime: num, // gathered for the next push
  destroyTime: num,
  zone: own(() => SBDWarnZone),
}) {}

/** A monster that is being pushed. */
export class SBDMapProp6001Target extends battleRecord('SBDMapProp6001Target', {
  sx: num,
  sy: num,
  tx: num,
  ty: num,
  pushTime: num,
  actorId: num,
  actor: ref<MonsterActor>(),
}) {}

/** Shackles. */
export class SBDMapProp11001 extends battleRecord('SBDMapProp11001', { destroyTime: num }) {}

/** A transformation. */
export class SBDMapProp12001 extends battleRecord('SBDMapProp12001', { destroyTime: num }) {}

/** A thunderbolt that follows the player until it strikes. */
export class SBDMapProp13001 extends battleRecord('SBDMapProp13001', {
  destroyTime: num,
  zone: own(() => SBDWarnZone),
}) {}

/** A gust that sweeps the player away. */
export class SBDMapProp14001 extends battleRecord('SBDMapProp14001', {
  dx: num, // in each step
  dy: num,
  destroyTime: num,
}) {}
