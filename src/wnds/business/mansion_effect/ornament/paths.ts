// Where ornaments fly and crawl. The map marks it with empty nodes.
import { CatmullRom } from '../../../../api/graphics/CatmullRom';
import { MathUtils } from '../../../../api/math/MathUtils';
import { Vec2 } from '../../../../api/math/Vec2';
import { type Point, type SceneNode, Vector2 } from '../../../../engine';
import { moveTo } from '../MansionEffectUtils';

const found = new Vec2();

export const wholeAround = (middle: number, size: number): number =>
  MathUtils.random(Math.ceil(middle - size / 2), Math.floor(middle + size / 2));

export const pointIn = ({ x, y, width, height }: SceneNode, out = new Vector2()): Vector2 =>
  out.set(wholeAround(x, width), wholeAround(y, height));

/** On the curve from the point of that number to the next one. */
export function putOnCurve(node: SceneNode, points: readonly Point[], segment: number, share: number): void {
  moveTo(node, CatmullRom.getPoint(points, segment, share, found));
}

/** Half of the time goes to each of the two parts of a way through three points. */
export function putOnWay(node: SceneNode, points: readonly Point[], share: number, first = 0): void {
  const half = share < 0.5 ? 0 : 1;
  putOnCurve(node, points, first + half, 2 * share - half);
}
