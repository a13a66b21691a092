/** Rules that only some battles have. Times are ms of world time. */
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, num, own, ownedMap, refMap, slot } from '../runtimeRecord';
import { SBDWarnZone } from './zone';

export class SBDPlayType extends battleRecord('SBDPlayType', {
  lightFormation: slot<SBDPtLightFormation>(),
  poisonZone: slot<SBDBase>(),
  defense: slot<SBDPtDefense>(),
}) {}

/** Circles of light in which the player has to stand, each for a while, before time is up. */
export class SBDPtLightFormation extends battleRecord('SBDPtLightFormation', {
  startTime: num,
  endTime: num,
  completeCount: num,
  allDoneProcess: flag,
  standInCircle: flag,
  circle: ownedMap<SBDPtLightFormationCircle, number>(),
}) {}

export class SBDPtLightFormationCircle extends battleRecord('SBDPtLightFormationCircle', {
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  standTime: num,
  maxTime: num,
  complete: flag,
}) {}

/** Actors whose place in the formation was set. */
export class SBDPtDefense extends battleRecord('SBDPtDefense', { posSetDone: refMap<boolean, number>() }) {}
