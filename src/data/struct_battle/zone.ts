/**
 * Where something acts, and the ways that moving effects take. Lengths are world units, times ms of world time, the zone's
 * own direction is in radians, the openings of its shapes in degrees.
 */
import type { Bezier2 } from '../../api/graphics/bezier/Bezier2';
import { battleRecord, flag, list, num, ref, slot } from '../runtimeRecord';

type Point = { readonly x: number; readonly y: number };

/**
 * The area of a skill, attack, bullet, prop or map effect: a place with exactly one shape. Whoever moves, turns or resizes it
 * stamps that with the world time; views redraw when a stamp differs from its `Done`.
 */
export class SBDWarnZone extends battleRecord('SBDWarnZone', {
  radianUpdate: num,
  radianUpdateDone: num,
  zoneUpdate: num,
  zoneUpdateDone: num,
  posUpdate: num,
  posUpdateDone: num,
  x: num,
  y: num,
  z: num,
  radian: num,
  rect: slot<SBDRect>(),
  circle: slot<SBDCircle>(),
  arc: slot<SBDArc>(),
  sizeConfirm: flag, // has its final size from the start
  color: num, // 0xAARRGGBB of the development drawing, 0 for red
  createTime: num,
  showRadian: num, // a further turn of the picture alone
}) {}

/** From the zone's place along its direction, or around it when `middle`. */
export class SBDRect extends battleRecord('SBDRect', { x: num, y: num, w: num, h: num, middle: flag }) {}

export class SBDCircle extends battleRecord('SBDCircle', { x: num, y: num, r: num }) {}

export class SBDArc extends battleRecord('SBDArc', {
  x: num,
  y: num,
  r: num,
  angle: num, // 360 and more is a full circle
  minR: num, // above 0 a piece of a ring
  startDistance: num, // how far the tip lies behind the zone's place
}) {}

/** A flight along a curve with height. */
export class SBDBezierMove extends battleRecord('SBDBezierMove', {
  srcPos: ref<Point & { readonly z: number }>(),
  dstPos: ref<Point & { readonly z: number }>(),
  ctrlPos: ref<Point>(), // ground distance from the start, and height
  moveSpeed: num, // a second; from `BDBezierMove.init` on a ms
  bezier: slot<Bezier2>(),
  dx: num,
  dy: num,
  moveDistance: num,
  arrive: flag,
}) {}

/** An endless walk along a spline through random points; it is between the second and the third of four. */
export class SBDRandomMove extends battleRecord('SBDRandomMove', {
  movePath: list<{ x: number; y: number }>(),
  moveDistance: num,
  moveDone: num,
}) {}
