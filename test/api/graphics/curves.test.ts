/*
 * Checks the geometry helpers against values that can be worked out by hand and against properties
 * that any correct result must have. Curves, roots, paths and lines are built from plain number
 * pairs, and results are turned back into pairs for comparison. Most curve tests use the same arch
 * from (0, 0) to (100, 0), so their numbers relate to each other. Degenerate shapes, such as
 * coinciding points, upright lines and parallel segments, appear throughout because the usual
 * formulas divide by zero there.
 */
import { describe, expect, test, vi } from 'vitest';
import { Bezier2, E_B2P_Type } from '../../../src/api/graphics/bezier/Bezier2';
import { CatmullRom } from '../../../src/api/graphics/CatmullRom';
import { Formula } from '../../../src/api/graphics/Formula';
import { Line } from '../../../src/api/graphics/Line';
import { Random } from '../../../src/api/math/Random';
import { Vec2 } from '../../../src/api/math/Vec2';
import { Vec3 } from '../../../src/api/math/Vec3';

type Pair = readonly [number, number];
type Point = { readonly x: number; readonly y: number };
const at = ([x, y]: Pair): Point => ({ x, y });
const pair = ({ x, y }: Point): Pair => [x, y];
/**
 * Builds matchers instead of numbers, so toEqual can compare whole arrays with a tolerance.
 */
const near = (values: readonly number[], digits = 6): unknown[] => values.map((value) => expect.closeTo(value, digits));
const curve = (...points: [Pair, Pair, Pair]): Bezier2 => new Bezier2().setPointList(points.map(at));
/**
 * At parameter t this arch lies at x = 100t, y = 200t(1 - t). Its top is (50, 50), half as high as
 * the control point.
 */
const arch = (): Bezier2 => curve([0, 0], [50, 100], [100, 0]);

describe('a quadratic curve', () => {
  // Several rows lie on a straight line or collapse to a point, where the general length formula
  // breaks down. In the row of length 125, x = 300t - 200t² runs to 112.5 at t = 0.75 and then
  // back to 100, so the way is 112.5 + 12.5.
  test.each<[...[Pair, Pair, Pair], number]>([
    [[0, 0], [50, 100], [100, 0], 147.8942857544598],
    [[0, 0], [30, 0], [100, 0], 100], // nearly as if it were a line
    [[0, 0], [50, 0], [100, 0], 100], // evenly run
    [[0, 0], [0, 0], [0, 100], 100], // its control point on the start
    [[0, 0], [0, 100], [0, 100], 100],
    [[0, 0], [150, 0], [100, 0], 125], // there and back
    [[7, 7], [7, 7], [7, 7], 0],
    [[0, 0], [50, 1e-7], [100, 0], 100],
  ])('%j, %j, %j is %d long', (p0, p1, p2, length) => {
    const line = curve(p0, p1, p2);
    expect(line.getLength(1)).toBeCloseTo(length, 6);
    // Things that move along it cover the same way in each step.
    let way = 0;
    let last = line.getCurvePoint(0, new Vec2());
    for (let i = 1; i <= 1000; i++) {
      const next = line.getUniformPoint(i / 1000, new Vec2());
      const step = next.distance(last);
      // A chord is never longer than the piece of curve it spans, so a larger step would mean
      // uneven speed. The small addition absorbs rounding.
      expect(step).toBeLessThan(length / 1000 + 1e-6);
      way += step;
      last = next;
    }
    // The step across the turning point is shorter than the way really covered, so the curve that
    // runs back gets a wider tolerance.
    expect(way).toBeCloseTo(length, length === 125 ? 0 : 2);
    // The ends are compared without tolerance: fractions 0 and 1 must give the very end points.
    expect([pair(line.getUniformPoint(0)), pair(line.getUniformPoint(1))]).toEqual([p0, p2]);
  });

  test('forgets its length when a point changes', () => {
    const line = arch();
    // Asked for first so that a length is already known when the control point moves. A remembered
    // value would then show up as 147.9 instead of 100.
    line.getLength(1);
    line.setPoint(E_B2P_Type.Ctrl, 50, 0);
    expect([line.getLength(1), line.getLength(0.5)]).toEqual(near([100, 50]));
  });

  test('knows the parameters of its points and no others', () => {
    const line = arch();
    const points = [0, 0.3, 0.5, 1].map((t) => line.getCurvePoint(t));
    expect(points.map(({ x, y }) => line.getT(x, y))).toEqual(near([0, 0.3, 0.5, 1]));
    // One point below the arch, one above its start and one far outside: -1 means that the point
    // is not on the curve.
    expect([line.getT(50, 20), line.getT(0, 100), line.getT(500, 0)]).toEqual([-1, -1, -1]);
    // All x are equal here, so x says nothing about the parameter and it has to come from y. The x
    // must still be checked, as (6, 40) shows.
    const upright = curve([5, 0], [5, 10], [5, 40]);
    expect([upright.getT(5, 40), upright.getT(6, 40)]).toEqual([expect.closeTo(1), -1]);
  });

  test('meets lines', () => {
    const line = arch();
    // Without onSegment the two points merely define an endless line, which is why hits far
    // outside them count.
    const hits = (from: Pair, to: Pair, onSegment = false): Pair[] =>
      line.lineIntersections(new Line(at(from), at(to)), onSegment).map(pair);
    // y = 37.5 requires t(1 - t) = 0.1875, so t is 0.25 or 0.75 and x is 25 or 75. The larger one
    // is expected first.
    expect(hits([0, 37.5], [10, 37.5])).toEqual([near([75, 37.5]), near([25, 37.5])]);
    // The segment ends at x = 30 and keeps one hit. A line touching the top at y = 50 gives the
    // same point twice, and one at y = 60 gives none.
    expect([hits([0, 37.5], [30, 37.5], true), hits([0, 50], [9, 50]), hits([0, 60], [9, 60])]).toEqual([[near([25, 37.5])], [[50, 50], [50, 50]], []]); // biome-ignore format: hits
    expect(hits([50, 0], [50, 9])).toEqual([[50, 50]]);
  });

  test('meets other curves, also after it was moved', () => {
    const [one, two] = [arch(), curve([0, 50], [50, -50], [100, 50])];
    const meet = (): Pair[] =>
      one
        .bezier2Intersections(two)
        .map(pair)
        .sort(([a], [b]) => a - b);
    // Setting 200t(1 - t) equal to 50 - 200t(1 - t) gives a height of 25 and t = 0.5 ± √0.125, so
    // x is 50 ± √1250.
    const offset = Math.sqrt(1250);
    expect(meet()).toEqual([near([50 - offset, 25]), near([50 + offset, 25])]);
    // Moves the whole curve up by 10. The crossings must then lie at 30, halfway between the old
    // 25 and 35, which fails if anything computed from the old points is kept.
    for (const kind of [0, 1, 2]) one.setPoint(kind, one.points[kind as 0].x, one.points[kind as 0].y + 10);
    expect(meet().map(([, y]) => y)).toEqual(near([30, 30]));
    expect(one.bezier2Intersections(curve([0, 500], [50, 600], [100, 500]))).toEqual([]);
  });

  test('is cut in two', () => {
    const line = arch();
    // With a second argument both parts are returned, without it just the first. Each part has its
    // own parameter from 0 to 1: the middle of the second is 0.25 + 0.75 × 0.5 = 0.625 on the
    // whole curve.
    const [before, after] = line.subdividing(0.25, 0);
    expect(pair(before.getCurvePoint(0.5))).toEqual(near(pair(line.getCurvePoint(0.125))));
    expect(pair(after.getCurvePoint(0.5))).toEqual(near(pair(line.getCurvePoint(0.625))));
    expect(before.getLength(1) + after.getLength(1)).toBeCloseTo(line.getLength(1));
    expect(line.subdividing(0.25).getLength(1)).toBeCloseTo(line.getLength(0.25));
  });

  test('becomes a polyline that keeps close to it', () => {
    const line = arch();
    const fine = line.getLineSegments();
    // z holds the length of the piece that ends at a point, so the first point has 0 and the sum
    // is the length of the polyline. It stays slightly below the curve's 147.89.
    const length = fine.reduce((sum, { z }) => sum + z, 0);
    expect([fine.length > 4 && fine.length < 60, length > 147, pair(fine[fine.length - 1])]).toEqual([true, true, [100, 0]]);
    expect(curve([0, 0], [20, 0], [100, 0]).getLineSegments().map(({ x, z }) => [x, z])).toEqual([[0, 0], [100, 100]]); // biome-ignore format: points
    expect(line.getLineSegmentsSimple(50).length).toBe(4);
    // With 0 as first argument the second one sets the number of pieces. 2.9 counts as two, giving
    // the points at t = 0, 0.5 and 1.
    expect(line.getLineSegmentsSimple(0, 2.9).map(pair)).toEqual([[0, 0], [50, 50], [100, 0]]); // biome-ignore format: points
  });

  test('has curves beside it', () => {
    const line = arch();
    // A positive offset lies outside the arch and a negative one inside: 10 away from the top (50,
    // 50) gives y = 60 and y = 40.
    expect([pair(line.getParallelPoint(0.5, 10)), pair(line.getParallelPoint(0.5, -10))]).toEqual([near([50, 60]), near([50, 40])]);
    // As y = 2x - x²/50, the second derivative is -1/25, so the tightest radius is 25. An inner
    // parallel further away would fold over itself.
    const limit = line.getParalleMaxOffset();
    expect(limit).toBeCloseTo(25); // the radius at its top
    // The outer side has no such limit. Inside, 20 is still possible, while 26 exceeds 25 and must
    // give an empty list.
    const [outer, inner, none] = [40, -20, -26].map((offset) => line.getParalleSegmentPoints(10, offset));
    // Measures to the nearest of 501 sampled points rather than to the true curve, hence the
    // coarse tolerance of one digit.
    const distance = (point: Vec2): number =>
      Math.min(...Array.from({ length: 501 }, (_, i) => point.distance(line.getCurvePoint(i / 500))));
    for (const point of outer) expect(distance(point)).toBeCloseTo(40, 1);
    for (const point of inner) expect(distance(point)).toBeCloseTo(20, 1);
    expect(none).toEqual([]);
    expect([line.isParalleHaveCorner(200), line.isParalleHaveCorner(10, -5)]).toEqual([false, false]);
  });

  test('a quarter of a circle', () => {
    const [first, second] = [new Vec3(), new Vec3()];
    const point = (x: number, y: number): Vec3 => Vec3.create(true, x, y, 0);
    Bezier2.getQuarteCircleCtrlPoints(point(0, 0), point(10, 0), point(0, 10), first, second);
    expect([...pair(first), ...pair(second)]).toEqual([10, expect.closeTo(5.5, 1), expect.closeTo(5.5, 1), 10]);
    // A cubic curve at t = 0.5 is (start + 3 × first + 3 × second + end) / 8, here for x with
    // start 10 and end 0. By symmetry y is equal, so √2 times this value is the distance from the
    // centre and must be the radius 10.
    const middle = (10 + 3 * first.x + 3 * second.x + 0) / 8;
    expect(middle * Math.SQRT2).toBeCloseTo(10, 2);
  });
});

describe('polynomials', () => {
  // Coefficients run from the fourth power down to the constant. Sorting makes the comparison
  // independent of the order in which solutions are found.
  const roots = (...k: [number, number, number, number, number]): number[] =>
    Formula.getRealSolutions(Formula.calcFourFormulaZero(...k)).sort((a, b) => a - b);

  // Leading zeros lower the degree, down to a mere constant without roots. A double root is listed
  // twice, as for x²(x - 1)², and (x² + 1)² has no real root at all.
  test.each<[[number, number, number, number, number], number[]]>([
    [
      [1, -10, 35, -50, 24],
      [1, 2, 3, 4],
    ],
    [
      [1, 0, 0, 0, -16],
      [-2, 2],
    ],
    [[1, 0, 2, 0, 1], []],
    [
      [1, -2, 1, 0, 0],
      [0, 0, 1, 1],
    ],
    [
      [0, 1, -6, 11, -6],
      [1, 2, 3],
    ],
    [
      [0, 0, 2, -4, -6],
      [-1, 3],
    ],
    [[0, 0, 0, 2, -4], [2]],
    [[0, 0, 0, 0, 5], []],
  ])('%j has the roots %j', (coefficients, expected) => {
    // Double roots react strongly to rounding, so five digits are compared here instead of six.
    expect(roots(...coefficients)).toEqual(near(expected, 5));
  });
});

describe('a path through points', () => {
  const points = [[0, 0], [10, 20], [30, 10], [50, 40]].map(([x, y]) => at([x, y])); // biome-ignore format: points

  test('passes them smoothly at constant speed', () => {
    const path = new CatmullRom(points);
    expect([pair(path.lerp(0)), pair(path.lerp(1)), pair(new CatmullRom(points.slice(0, 2)).lerp(0.5))]).toEqual([[0, 0], [50, 40], near([5, 10])]); // biome-ignore format: ends
    const steps = Array.from({ length: 200 }, (_, i) => path.lerp(i / 200).distance(path.lerp((i + 1) / 200)));
    // Equal fractions must cover nearly equal distances. The steps are chords, so a bend makes
    // them a little shorter, which the 5 percent allow for.
    expect(Math.max(...steps) / Math.min(...steps)).toBeLessThan(1.05);
    expect(steps.reduce((sum, step) => sum + step)).toBeCloseTo(path.myDistance, 0);
    // Two equal points make a path of length 0. It must answer with that point and not with NaN
    // from a division by the length.
    expect(pair(new CatmullRom([points[0], points[0]]).lerp(0.5))).toEqual([0, 0]);
    // With 1 as second argument the distance is measured along x alone, here from 0 to 50. The
    // straight way between the ends would be about 64.
    expect(new CatmullRom(points, 1).myDistance).toBeCloseTo(50, 6);
    for (const i of [0, 1, 2]) {
      // Piece i runs from point i to point i + 1. The first and last pieces lack a neighbour on
      // one side and must reach their ends all the same.
      expect([pair(CatmullRom.getPoint(points, i, 0)), pair(CatmullRom.getPoint(points, i, 1))]).toEqual([
        pair(points[i]),
        near(pair(points[i + 1])),
      ]);
    }
  });

  test('closes without a corner', () => {
    // Repeating the first point at the end is what marks the path as closed.
    const path = new CatmullRom([...points, points[0]]);
    const [before, seam, after] = [0.9999, 0, 0.0001].map((fraction) => path.lerp(fraction));
    // The cross product of the directions before and after the seam. Divided by both lengths it is
    // the sine of the turning angle, so about 0 means no corner.
    const turn = (seam.x - before.x) * (after.y - seam.y) - (seam.y - before.y) * (after.x - seam.x);
    expect(turn / (before.distance(seam) * after.distance(seam))).toBeCloseTo(0, 1);
  });

  test('tells the length of its middle part', () => {
    const row = [0, 1, 2, 3].map((x) => at([x, 0]));
    const warnings = vi.spyOn(console, 'warn').mockImplementation(() => {});
    // Of four points the piece between the second and third is measured, here 1. With three points
    // the answer is 0, along with one warning.
    expect([CatmullRom.get12DistanceFor4Point(row), CatmullRom.get12DistanceFor4Point(row.slice(1))]).toEqual([expect.closeTo(1), 0]);
    expect(warnings.mock.calls).toEqual([['catmull rom getDistance with point size = 3.']]);
    warnings.mockRestore();
  });
});

describe('lines and segments', () => {
  // Touching ends count as meeting. In the fourth row the endless lines would cross at x = 5.625,
  // but the second segment starts at x = 6. The last two rows are parallel, level and upright.
  test.each<[Pair, Pair, Pair, Pair, boolean, Pair | null]>([
    [[0, 0], [10, 10], [0, 10], [10, 0], true, [5, 5]],
    [[0, 0], [10, 0], [5, 0], [5, 9], true, [5, 0]], // touches
    [[0, 0], [0, 10], [0, 10], [9, 10], true, [0, 10]],
    [[0, 0], [10, 10], [6, 5], [9, 0], false, null],
    [[0, 0], [10, 0], [0, 1], [10, 1], false, null],
    [[0, 0], [0, 9], [4, 0], [4, 9], false, null],
  ])('%j-%j and %j-%j meet: %s', (a1, a2, b1, b2, meets, point) => {
    const ends = [a1, a2, b1, b2].map(at) as [Point, Point, Point, Point];
    // Starting values that no row produces, so the comparison shows that the points stay untouched
    // when nothing meets.
    const [exact, tolerant] = [Vec2.create(true, -1, -1), Vec2.create(true, -1, -1)];
    expect([Line.isSegmentCross(...ends), Line.getSegmentCross(...ends, exact), Line.getSegmentPointIntersection(...ends, tolerant)]).toEqual([meets, meets, meets]); // biome-ignore format: answers
    const crossing = new Line(ends[0], ends[1]).intersection(new Line(ends[2], ends[3]));
    expect([pair(exact), pair(tolerant), crossing && pair(crossing)]).toEqual(point ? [near(point), near(point), near(point)] : [[-1, -1], [-1, -1], null]); // biome-ignore format: points
  });

  test('segments that lie on each other meet, though no single point tells where', () => {
    // Both lie on the diagonal and share the part from 5 to 10. The exact method reports the start
    // of that part, the other one refuses because parallel lines have no single crossing.
    const [a, b, c, d] = [0, 10, 5, 15].map((x) => at([x, x]));
    const point = new Vec2();
    expect([Line.isSegmentCross(a, b, c, d), Line.getSegmentCross(a, b, c, d, point), pair(point)]).toEqual([true, true, [5, 5]]);
    expect(Line.getSegmentPointIntersection(a, b, c, d, point)).toBe(false);
  });

  test('crossings lie on both lines', () => {
    const random = new Random(2);
    const point = (): Point => at([random.random(-9, 9), random.random(-9, 9)]);
    for (let i = 0; i < 500; i++) {
      const [one, two] = [Line.getLineABC(point(), point()), Line.getLineABC(point(), point())];
      const { x, y } = Line.getLineABCIntersection(one, two);
      // Parallel lines have no crossing to check, and their result may be infinite or NaN.
      if (!Number.isFinite(x + y) || one.x * two.y === one.y * two.x) continue;
      for (const line of [one, two]) expect(line.x * x + line.y * y + line.z).toBeCloseTo(0, 6);
    }
    // With false as last argument the coefficients are not scaled: 5x + 0y - 5 = 0 is the line x =
    // 1. Crossed with itself it yields NaN, not an exception.
    const upright = Line.getLineABC(at([1, 0]), at([1, 5]), null, false);
    expect([upright.x, upright.y, upright.z, Line.getLineABCIntersection(upright, upright).x]).toEqual([5, 0, -5, Number.NaN]);
  });

  test('a line that changes is measured anew', () => {
    const line = new Line(at([0, 0]), at([3, 4]));
    expect(line.reCalculation().segmentLength).toBe(5);
    // The line is now upright from (3, 0) to (3, 4). Its x range has shrunk to 3 alone, so 2 is
    // outside, and reCalculation has to run before the values are read.
    line.setPoint(0, 3, 0);
    expect([line.reCalculation().segmentLength, line.isInSegment(3, 2), line.isXInSegment(2)]).toEqual([4, true, false]);
  });

  // The place lies 3 away from the centre, at a right angle to the direction. The direction's own
  // length does not matter, as the row with -9 shows.
  test.each<[Pair, number, Pair]>([
    [[1, 0], -1, [5, 2]],
    [[1, 0], 1, [5, 8]],
    [[0, 1], -1, [2, 5]],
    [[0, -9], 1, [8, 5]],
  ])('beside a way in direction %j, side %i: %j', (direction, side, place) => {
    const centre = at([5, 5]);
    expect(pair(Line.getLineLengthPoint(3, centre, at(direction), side) as Vec2)).toEqual(near(place));
    expect(Line.getLineLengthPoint(3, centre, at(direction))).toHaveLength(2);
  });

  test('loops of a polyline are found, also when they are cut out on the way', () => {
    const points = [[0, 0], [10, 0], [10, 10], [5, 10], [5, -5], [20, -5], [20, 5], [15, 5], [15, -9]].map(([x, y]) => Vec2.create(true, x, y)); // biome-ignore format: points
    const found: unknown[] = [];
    Line.getSegmentsIntersections(points, (i, j, point) => {
      found.push([i, j, ...pair(point)]);
      // Cuts the loop out while the search is running: the end of segment i moves to the crossing
      // and the points up to segment j go. For i = 0, j = 3 this removes (10, 10) and (5, 10). The
      // search must go on with the shortened list, so the second crossing is reported with the new
      // indices 2 and 5.
      points[i + 1].setTo(point);
      points.splice(i + 2, j - i - 1);
    });
    expect(found).toEqual([[0, 3, 5, 0], [2, 5, 15, -5]]); // biome-ignore format: crossings
    expect(points.map(pair)).toEqual([[0, 0], [5, 0], [5, -5], [15, -5], [15, -9]]); // biome-ignore format: points
  });
});
