/** What stands in front of what in a venue. */
import type { Point, SceneNode } from '../../engine';
import { businessRecord, flag, list, num, numMap, ownedMap, ref, refMap } from '../runtimeRecord';
import type { SBIZActor } from './actor';

/** A part of a footprint. */
export type Diamond = readonly [bottom: Point, right: Point, top: Point, left: Point];

/** A big thing, or a cell of the floor. */
export class SBIZRenderSortTarget extends businessRecord('SBIZRenderSortTarget', {
  node: ref<SceneNode>(), // unread
  zone: list<Diamond>(), // where it stands
  lineAbc: list<{ readonly x: number; readonly y: number; readonly z: number }>(), // unread
  minX: num,
  maxX: num,
  x: num,
  y: num,
  halfWidth: num,
  halfHeight: num,
  crossX: num, // unread
  crossY: num,
  maxCrossY: num,
  prev: refMap<SBIZRenderSortTarget, number>(), // behind it, by `uniqId`
  next: refMap<SBIZRenderSortTarget, number>(), // in front of it
  confirm: numMap<number>(), // settled in this pass
  actor: ref<SBIZActor>(),
  actorId: num,
  smallThing: flag, // unread
  staticThing: flag,
  rowColSetVt: num,
  row: num,
  col: num,
  mapCell: flag,
  renderIndex: num, // its place in the order, the higher the nearer; 0 for none
  renderTarget: list<SBIZRenderSortTarget>(), // unread
}) {}

/** Nobody makes one of these two. */
export class SBIZZIndexCellInfo extends businessRecord('SBIZZIndexCellInfo', {
  id: num,
  x: num,
  y: num,
  row: num,
  col: num,
  nodeIndex: num,
  belongNode: refMap<SBIZZIndexNodeInfo>(),
  confirm: flag,
}) {}

export class SBIZZIndexNodeInfo extends businessRecord('SBIZZIndexNodeInfo', {
  minX: num,
  minY: num,
  maxX: num,
  maxY: num,
  doneCell: ownedMap<SBIZZIndexCellInfo>(),
  doingCell: ownedMap<SBIZZIndexCellInfo>(),
  parentNodeIndex: num,
  isOnFloor: flag,
}) {}
