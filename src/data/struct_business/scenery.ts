/** When the ornaments of the mansion move: they go on where they were when its screen opens again. Times are ms of world time. */
import type { Vector2 } from '../../engine';
import { businessRecord, num, own, ownedMap, ref, slot } from '../runtimeRecord';

export class SBIZMansionEffect extends businessRecord('SBIZMansionEffect', {
  houseLizard: slot<SBIZHouseLizard>(),
  nextCreateFlyCarTime: num,
  flyCar: ownedMap<SBIZFlyCar, number>(), // by `uniqId`
  meteorite: own(() => SBIZMeteorite),
  plane: own(() => SBIZPlane),
  robotMove: own(() => SBIZRobotMove),
}) {}

export class SBIZHouseLizard extends businessRecord('SBIZHouseLizard', {
  nextCreateTime: num,
  state: num, // 0 away, then the two parts of its way
  prePos: ref<Vector2>(),
  startPos: ref<Vector2>(),
  ctrlPos: ref<Vector2>(),
  endPos: ref<Vector2>(),
  stateStartTime: num,
  stateEndTime: num,
}) {}

export class SBIZFlyCar extends businessRecord('SBIZFlyCar', { createTime: num }) {}
export const E_SBIZFlyCar = SBIZFlyCar.index;
export class SBIZMeteorite extends businessRecord('SBIZMeteorite', { createTime: num, nextCreateTime: num }) {}
export class SBIZPlane extends businessRecord('SBIZPlane', { createTime: num, nextCreateTime: num }) {}
export class SBIZRobotMove extends businessRecord('SBIZRobotMove', { createTime: num, nextCreateTime: num }) {}
