/** States of the heroes' special skills. Lengths are world units, times ms of world time, speeds ways of one step. */
import { battleRecord, layered, num, numMap, own, ownedMap, slot } from '../runtimeRecord';
import { SBDWarnZone } from './zone';

export class SBDNeZha extends battleRecord('SBDNeZha', {
  releaseTime: num, // start of the running release, 0 for none
  tornadoNum: num,
  tornadoWidth: num,
  tornadoHeight: num,
  moveSpeed: layered,
  powerRate: layered,
  burnHeight: num, // breadth of a burning strip
  hitInterval: layered, // between two burns of the same enemy
  burnPowerRate: layered,
  burnExistTime: layered, // how long a strip outlives its tornado
  tornado: ownedMap<SBDNeZhaTornado, number>(),
  burnTarget: numMap<number>(), // last burn, by enemy
  clearBurnTargetTime: num,
}) {}

/** A column that runs in one direction, and the burning strip behind it. */
export class SBDNeZhaTornado extends battleRecord('SBDNeZhaTornado', {
  outScreenTime: num,
  zone: slot<SBDWarnZone>(), // none once it has left the view
  burnZone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  target: numMap<number>(), // those that it has hit, by time
  dx: num,
  dy: num,
  zoneNextCheckTime: num,
  burnNextCheckTime: num,
}) {}
