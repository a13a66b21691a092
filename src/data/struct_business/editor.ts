/** A venue's map in the editor. */
import type { JPFNoObstacles } from '../../api/packages/pathfinding/JPFNoObstacles';
import type { PFGrid } from '../../api/packages/pathfinding/PFGrid';
import type { SceneNode } from '../../engine';
import { array, businessRecord, num, own, ref } from '../runtimeRecord';

/**
 * Ties a map's cell measures to the finder and grid of the pathfinding package, which it only
 * refers to; `walkAble` nests booleans two deep, so one cell takes two indices.
 */
export class SEDFindPath extends businessRecord('SEDFindPath', {
  originX: num,
  originY: num,
  orientation: num, // EPFOrientation
  width: num,
  height: num,
  rowCount: num,
  colCount: num,
  gridWidth: num,
  gridHeight: num,
  walkAble: array<boolean[]>(),
  pfFinding: ref<JPFNoObstacles>(),
  pfGrid: ref<PFGrid>(),
}) {}

/**
 * Keeps the map's extent and the chosen editing operation together; `pfInstance` belongs to this
 * record, while the scene node is only referred to.
 */
export class SEDWorld extends businessRecord('SEDWorld', {
  centerX: num,
  centerY: num,
  width: num,
  height: num,
  operateMainType: num, // E_EDOperateMainType
  operateSubType: num,
  worldType: num, // E_BIZVenueType
  node: ref<SceneNode>(),
  pfInstance: own(() => SEDFindPath),
}) {}
