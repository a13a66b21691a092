// Triangles for filled and stroked paths. Points are flat lists: x, y, x, y, …

/** Twice the area of the triangle; positive when it turns counter-clockwise. */
function turn(points: readonly number[], a: number, b: number, c: number): number {
  const x = points[a * 2];
  const y = points[a * 2 + 1];
  return (points[b * 2] - x) * (points[c * 2 + 1] - y) - (points[b * 2 + 1] - y) * (points[c * 2] - x);
}

/** Fills a closed path that does not cross itself; adds three point numbers for each triangle. */
export function fillPath(points: readonly number[], triangles: number[]): void {
  const left = Array.from({ length: points.length / 2 }, (_, i) => i);
  const turns = left.map((i) => turn(points, i, (i + 1) % left.length, (i + 2) % left.length));
  const isConvex = turns.every((one) => one >= 0) || turns.every((one) => one <= 0);
  const side = Math.sign(left.reduce((area, i) => area + turn(points, 0, i, (i + 1) % left.length), 0));
  // Cuts off one corner after another that holds none of the other points.
  let at = 0;
  let misses = 0;
  while (left.length > 2 && misses < left.length) {
    const corner = (at + 1) % left.length;
    const [a, b, c] = [left[at], left[corner], left[(at + 2) % left.length]];
    if (isConvex || (turn(points, a, b, c) * side >= 0 && !left.some((p) => isInside(points, a, b, c, p, side)))) {
      triangles.push(a, b, c);
      left.splice(corner, 1);
      misses = 0;
    } else misses++;
    at = (at + (misses ? 1 : 0)) % left.length;
  }
}

function isInside(points: readonly number[], a: number, b: number, c: number, p: number, side: number): boolean {
  if (p === a || p === b || p === c) return false;
  return turn(points, a, b, p) * side > 0 && turn(points, b, c, p) * side > 0 && turn(points, c, a, p) * side > 0;
}

/** Sharper corners than this, as the tip's distance in half line widths, are cut off. */
const LONGEST_TIP = 4;

/** Draws a line along a path. Adds its outline to `out`, points of the left and the right side in turn, and its triangles. */
export function strokePath(path: readonly number[], isClosed: boolean, halfWidth: number, out: number[], triangles: number[]): void {
  const points = withoutRepeats(path, isClosed);
  const count = points.length / 2;
  if (count < 2) return;
  const first = out.length / 2;
  const pair = (x: number, y: number, offsetX: number, offsetY: number): void => {
    out.push(x + offsetX, y + offsetY, x - offsetX, y - offsetY);
  };
  const join = (a: number, b: number): void => {
    triangles.push(a, a + 1, b, a + 1, b + 1, b);
  };
  for (let i = 0; i < count; i++) {
    const x = points[i * 2];
    const y = points[i * 2 + 1];
    const isEnd = !isClosed && (i === 0 || i === count - 1);
    const [inX, inY] = side(points, i === 0 && !isClosed ? 0 : (i + count - 1) % count, count);
    const [outX, outY] = side(points, i === count - 1 && !isClosed ? count - 2 : i, count);
    const here = out.length / 2;
    if (i > 0) join(here - 2, here);
    const spread = 1 + inX * outX + inY * outY;
    if (isEnd || 2 / spread <= LONGEST_TIP ** 2) {
      pair(x, y, ((inX + outX) / spread) * halfWidth, ((inY + outY) / spread) * halfWidth);
      continue;
    }
    pair(x, y, inX * halfWidth, inY * halfWidth);
    pair(x, y, outX * halfWidth, outY * halfWidth);
    triangles.push(here, here + 1, here + 2, here + 1, here + 3, here + 2);
  }
  if (isClosed) join(out.length / 2 - 2, first);
}

/** The unit vector to the left of the edge that starts at a point. */
function side(points: readonly number[], from: number, count: number): [number, number] {
  const to = (from + 1) % count;
  const x = points[to * 2] - points[from * 2];
  const y = points[to * 2 + 1] - points[from * 2 + 1];
  const length = Math.hypot(x, y);
  return [-y / length, x / length];
}

function withoutRepeats(path: readonly number[], isClosed: boolean): number[] {
  const points: number[] = [];
  for (let i = 0; i < path.length; i += 2)
    if (path[i] !== points.at(-2) || path[i + 1] !== points.at(-1)) points.push(path[i], path[i + 1]);
  if (isClosed && points.length > 2 && points[0] === points.at(-2) && points[1] === points.at(-1)) points.length -= 2;
  return points;
}
