// The velocity that comes closest to a wanted one among those that all lines allow, and the least bad one when there is none.
import { RVOMath } from './RVOMath';
import { RvoLine } from './RvoLine';
import { RvoVector2 } from './RvoVector2';

const { RVO_EPSILON } = RVOMath;

const projectedLines: RvoLine[] = [];
const away = new RvoVector2();

/**
 * Best velocity on line `index` that the lines before it allow, at most `speed` long; false when there is none. With
 * `directionOnly` the best is the one furthest in the wanted direction.
 */
export function linearProgram1(
  lines: readonly RvoLine[],
  index: number,
  speed: number,
  wanted: RvoVector2,
  directionOnly: boolean,
  result: RvoVector2,
): boolean {
  // Written part by part: what functions are given and give back becomes an object each.
  const { x: px, y: py } = lines[index].point;
  const { x: dx, y: dy } = lines[index].direction;
  const along = px * dx + py * dy;
  const discriminant = along * along + speed * speed - (px * px + py * py);
  if (discriminant < 0) return false;

  const half = Math.sqrt(discriminant);
  let low = -along - half;
  let high = -along + half;
  for (let i = 0; i < index; i++) {
    const { point, direction } = lines[i];
    const denominator = dx * direction.y - dy * direction.x;
    if (denominator === 0) continue;
    const numerator = direction.x * (py - point.y) - direction.y * (px - point.x);
    if (Math.abs(denominator) <= RVO_EPSILON) {
      if (numerator < 0) return false;
      continue;
    }
    const t = numerator / denominator;
    if (denominator > 0) high = Math.min(high, t);
    else low = Math.max(low, t);
    if (low > high) return false;
  }

  const inDirection = dx * wanted.x + dy * wanted.y;
  const t = directionOnly ? (inDirection > 0 ? high : low) : Math.min(high, Math.max(low, inDirection - along));
  result.x = px + t * dx;
  result.y = py + t * dy;
  return true;
}

/** Leaves the best velocity in `result` and returns the number of lines, or the first line that could not be kept. */
export function linearProgram2(
  lines: readonly RvoLine[],
  speed: number,
  wanted: RvoVector2,
  directionOnly: boolean,
  result: RvoVector2,
): number {
  if (directionOnly) RvoVector2.multiply2(speed, wanted, result);
  else if (RVOMath.absSq(wanted.x, wanted.y) <= speed * speed) result.setTo(wanted.x, wanted.y);
  else RvoVector2.multiply2(speed, RVOMath.normalize(wanted, result), result);
  for (let i = 0; i < lines.length; i++) {
    if (lines[i].forbids(result) && !linearProgram1(lines, i, speed, wanted, directionOnly, result)) return i;
  }
  return lines.length;
}

/** Goes on from the line at which program 2 failed and makes the greatest violation as small as it can be. */
export function linearProgram3(lines: readonly RvoLine[], first: number, speed: number, result: RvoVector2): void {
  let worst = 0;
  for (let i = first; i < lines.length; i++) {
    const line = lines[i];
    line.measure(result);
    if (line.violation < worst) continue;
    for (let k = 0; k < i; k++) addEquallyBroken(line, lines[k]);

    const { x, y } = result;
    away.setTo(-line.direction.y, line.direction.x);
    // It can only fail by rounding, and the velocity found before is then as good.
    if (linearProgram2(projectedLines, speed, away, true, result) < projectedLines.length) result.setTo(x, y);
    RvoLine.free(projectedLines);
    line.measure(result);
    worst = line.violation;
  }
}

/** Adds the line on which two lines are broken equally, if they have one. Part by part, too. */
function addEquallyBroken({ point: p, direction: d }: RvoLine, { point, direction }: RvoLine): void {
  const determinant = d.x * direction.y - d.y * direction.x;
  const isParallel = Math.abs(determinant) < RVO_EPSILON;
  if (determinant === 0 || (isParallel && d.x * direction.x + d.y * direction.y > 0)) return;
  const added = RvoLine.addTo(projectedLines);
  if (isParallel) {
    added.point.x = (p.x + point.x) / 2;
    added.point.y = (p.y + point.y) / 2;
  } else {
    const t = (direction.x * (p.y - point.y) - direction.y * (p.x - point.x)) / determinant;
    added.point.x = p.x + t * d.x;
    added.point.y = p.y + t * d.y;
  }
  const dx = direction.x - d.x;
  const dy = direction.y - d.y;
  const length = Math.sqrt(dx * dx + dy * dy) || 1;
  added.direction.x = dx / length;
  added.direction.y = dy / length;
}
