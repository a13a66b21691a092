import { Bezier2, E_B2P_Type } from '../../../../api/graphics/bezier/Bezier2';
import { Vec2 } from '../../../../api/math/Vec2';
import { Vec3 } from '../../../../api/math/Vec3';
import type { SBDBezierMove } from '../../../../data/struct_battle';

/** Without a control point a flight leaves level and bends down after this share of its way. */
const LEVEL_SHARE = 0.382;

type Point3 = { x: number; y: number; z: number };

/** Flights in an arc: along a curve over the ground between two points, at an even speed. */
export class BDBezierMove {
  /** Once, when the points and the speed a second are set. */
  static init(flight: SBDBezierMove): void {
    const { srcPos, dstPos, ctrlPos } = flight;
    if (!srcPos || !dstPos) return;
    const dx = dstPos.x - srcPos.x;
    const dy = dstPos.y - srcPos.y;
    const distance = Math.sqrt(dx * dx + dy * dy);
    const curve = new Bezier2();
    curve.setPoint(E_B2P_Type.Start, 0, srcPos.z);
    curve.setPoint(E_B2P_Type.Ctrl, ctrlPos?.x ?? distance * LEVEL_SHARE, ctrlPos?.y ?? srcPos.z);
    curve.setPoint(E_B2P_Type.End, distance, dstPos.z);
    flight.bezier = curve;
    flight.dx = distance && dx / distance;
    flight.dy = distance && dy / distance;
    flight.moveSpeed /= 1000;
  }

  /** Flies on for so many ms and gives the place; from the end on that is the end. */
  static update(flight: SBDBezierMove, ms: number, out: Point3 = Vec3.create()): Point3 {
    flight.moveDistance += ms * flight.moveSpeed;
    const length = flight.bezier?.getLength(1) ?? 0;
    const share = length > 0 ? Math.min(1, flight.moveDistance / length) : 1;
    if (share === 1) flight.arrive = true;
    return BDBezierMove.getPoint(flight, share, out);
  }

  /** The place at a share of the whole way. */
  static getPoint({ srcPos, bezier, dx, dy }: SBDBezierMove, share: number, out: Point3 = Vec3.create()): Point3 {
    if (!srcPos || !bezier) return out;
    const point = bezier.getUniformPoint(share, Vec2.create());
    out.x = srcPos.x + point.x * dx;
    out.y = srcPos.y + point.x * dy;
    out.z = point.y;
    return out;
  }
}
