/*
 * Checks three path finders against a plain flood fill on small grids, then the grid, the
 * estimates, the path helpers and the walker that they work with. Cells go as flat lists of row
 * and column, so `[0, 0, 1, 2]` is a path from 0,0 to 1,2. `JPFBase.IS_SMOOTHEN_PATH` and the
 * nodes of `PFNode` are shared by all finders: a test that needs unsmoothed paths switches
 * smoothing off and on again, and one that looks at the nodes calls `init` first.
 */
import { describe, expect, test, vi } from 'vitest';
import { Random } from '../../../src/api/math/Random';
import { E_PFDiagonal } from '../../../src/api/packages/pathfinding/E_PFDiagonal';
import { JPFAtMostOneObstacle } from '../../../src/api/packages/pathfinding/JPFAtMostOneObstacle';
import { JPFBase } from '../../../src/api/packages/pathfinding/JPFBase';
import { JPFNeverMoveDiagonally } from '../../../src/api/packages/pathfinding/JPFNeverMoveDiagonally';
import { JPFNoObstacles } from '../../../src/api/packages/pathfinding/JPFNoObstacles';
import { PFDistance } from '../../../src/api/packages/pathfinding/PFDistance';
import { PFGrid } from '../../../src/api/packages/pathfinding/PFGrid';
import { PFHeuristic } from '../../../src/api/packages/pathfinding/PFHeuristic';
import { PFNode } from '../../../src/api/packages/pathfinding/PFNode';
import { PFUtils } from '../../../src/api/packages/pathfinding/PFUtils';

/** One text a row; a dot can be walked on. */
const gridOf = (...rows: string[]): PFGrid => new PFGrid(rows.length, rows[0].length, (row, col) => rows[row][col] === '.');

/** All cells that can be reached from the first one by single steps under the same rule. */
function flood(grid: PFGrid, diagonal: E_PFDiagonal): Set<string> {
  // The start counts as reached whether it can be walked on or not.
  const reached = new Set(['0,0']);
  const open = [[0, 0]];
  for (let cell = open.pop(); cell; cell = open.pop()) {
    const next = grid.getNeighbors(cell[0], cell[1], diagonal);
    for (let i = 0; i < next.length; i += 2) {
      const key = `${next[i]},${next[i + 1]}`;
      // The check has to come before the cell is added, so that each cell is opened once and the
      // loop ends.
      if (!reached.has(key)) open.push([next[i], next[i + 1]]);
      reached.add(key);
    }
  }
  return reached;
}

describe.each([
  ['at most one obstacle', JPFAtMostOneObstacle, E_PFDiagonal.IfAtMostOneObstacle],
  ['no obstacles', JPFNoObstacles, E_PFDiagonal.OnlyWhenNoObstacles],
  ['never diagonally', JPFNeverMoveDiagonally, E_PFDiagonal.Never],
])('a search with %s', (_, Finder, diagonal) => {
  test('finds a way exactly where single steps lead, and only by allowed steps', () => {
    const random = new Random(11);
    const finder = new Finder();
    // A smoothed path may cut across cells that single steps under the rule could not follow, so
    // smoothing is off for this comparison.
    JPFBase.IS_SMOOTHEN_PATH = false;
    for (let round = 0; round < 400; round++) {
      // High and broad by turns: nothing of one grid may be left in the search of the next.
      const height = round % 2 ? 6 : 10;
      // Rows and columns add up to 16, which makes grids of 10 × 6 and 6 × 10; about 35 cells in
      // 100 are closed.
      const rows = Array.from({ length: height }, () =>
        Array.from({ length: 16 - height }, () => '.#'[random.random(0, 99) < 35 ? 1 : 0]).join(''),
      );
      const grid = gridOf(...rows);
      const reached = flood(grid, diagonal);
      // The width is `16 - height`, so `15 - height` is the last column.
      const [row, col] = [random.random(0, height - 1), random.random(0, 15 - height)];
      const path = finder.findPath(0, 0, row, col, grid);
      expect(path !== null, `${rows.join('\n')} to ${row}, ${col}`).toBe(reached.has(`${row},${col}`));
      if (!path) continue;
      expect([...path.slice(0, 2), ...path.slice(-2)]).toEqual([0, 0, row, col]);
      // The path holds just the points where it turns; the cells between them are needed to check
      // each step.
      const cells = PFUtils.expandPath(path);
      for (let i = 2; i < cells.length; i += 2) {
        const next = grid.getNeighbors(cells[i - 2], cells[i - 1], diagonal);
        // Rows stand at even places with their column right after, so a match at an odd place
        // would mix two cells.
        expect(next.some((_r, k) => k % 2 === 0 && next[k] === cells[i] && next[k + 1] === cells[i + 1])).toBe(true);
      }
    }
    JPFBase.IS_SMOOTHEN_PATH = true;
  });

  test('smooths what it finds and creates nothing once it is warm', () => {
    const finder = new Finder();
    const open = gridOf('....', '....', '....', '....');
    // Smoothing gives a straight line here even for the finder that never moves diagonally.
    expect(finder.findPath(0, 0, 3, 3, open)).toEqual([0, 0, 3, 3]);
    expect(finder.findPath(2, 1, 2, 1, open)).toEqual([2, 1, 2, 1]);
    // With a cell size, positions are divided by it and rounded down: 70, 10, 5 and 100 by 32 give
    // 2, 0, 0 and 3.
    expect(finder.findPath(70, 10, 5, 100, open, 32)).toEqual([2, 0, 0, 3]);
    const target = (): PFNode => {
      finder.findPath(0, 0, 3, 3, open);
      return open.getNode(3, 3);
    };
    // The same object after two searches shows that nodes are used again and not created anew.
    expect(target()).toBe(target());
  });
});

test('a corner between two cells, before and after smoothing', () => {
  const grid = gridOf('.#', '..');
  JPFBase.IS_SMOOTHEN_PATH = false;
  const found = [new JPFAtMostOneObstacle(), new JPFNoObstacles()].map((finder) => finder.findPath(0, 0, 1, 1, grid));
  JPFBase.IS_SMOOTHEN_PATH = true;
  // With 0,1 closed, the first finder passes that corner diagonally, while the second goes round
  // by 1,0. Smoothing then makes its path straight as well.
  expect(found).toEqual([[0, 0, 1, 1], [0, 0, 1, 0, 1, 1]]); // biome-ignore format: paths
  expect(new JPFNoObstacles().findPath(0, 0, 1, 1, grid)).toEqual([0, 0, 1, 1]);
});

test('a target out of reach leaves the way to the cell nearest to it', () => {
  const grid = gridOf('.#.#.', '...#.', '.#.##');
  const finder = new JPFNeverMoveDiagonally();
  // Column 3 is closed in every row, so 0,4 is open but cut off.
  expect(finder.findPath(0, 0, 0, 4, grid)).toBeNull();
  // Works on what the search just before it has left, so no other search may come between.
  expect(finder.getLastClosestPath(0, 4)).toEqual([0, 0, 1, 0, 1, 2]);
  expect(finder.findPath(0, 0, 9, 9, grid)).toBeNull();
  // Here both the start and the target are closed.
  expect(finder.findPath(0, 0, 1, 3, gridOf('#..#', '...#'))).toBeNull();
});

describe('the grid', () => {
  test('marks count more than the function, and begin closed', () => {
    const grid = new PFGrid(3, 4, () => false, true);
    const open = (): string =>
      [0, 1, 2].map((row) => [0, 1, 2, 3].map((col) => (grid.isWalkable(row, col) ? '.' : '#')).join('')).join(' ');
    expect(open()).toBe('#### #### ####');
    // After this every cell is open although the function says no: with marks in use its answer
    // does not count.
    grid.clearMark();
    grid.setMark(1, 1);
    // Row 5 is outside the grid, and the mark is ignored.
    grid.setMark(5, 1);
    expect(open()).toBe('.... .#.. ....');
    // The same size again keeps the marks, whereas the new size further down closes every cell
    // once more.
    grid.resetSize(3, 4);
    expect(open()).toBe('.... .#.. ....');
    grid.batchSetRectMark(64, 32, 30, 30, true); // the cells have no size yet
    grid.setCellSize(32);
    grid.clearMark();
    grid.batchSetRectMark(48, 16, 15, 15);
    // This one lies wholly to the left of the grid and marks nothing.
    grid.batchSetRectMark(-300, 16, 40, 40);
    expect(open()).toBe('.##. .##. ....');
    grid.clearMark();
    // With both flags false, the same y and height close row 0 alone, and not row 1 as before.
    grid.batchSetRectMark(56, 16, 24, 15, false, false);
    expect(open()).toBe('.##. .... ....');
    grid.clearMark();
    // With cells taken at multiples of 32, the middle is 1,2. Its four side neighbours are 32
    // away, within 33; the diagonal ones are about 45 away and stay open.
    grid.batchSetCircleMark(64, 32, 33);
    expect(open()).toBe('..#. .### ..#.');
    grid.resetSize(2, 2);
    expect([grid.isWalkable(0, 0), grid.isWalkable(2, 0)]).toEqual([false, false]);
  });

  test.each([
    [E_PFDiagonal.Never, ''],
    [E_PFDiagonal.OnlyWhenNoObstacles, ' 2,2 0,2'],
    [E_PFDiagonal.IfAtMostOneObstacle, ' 0,0 2,0 2,2 0,2'],
    [E_PFDiagonal.Always, ' 0,0 2,0 2,2 0,2'],
  ])('neighbours in mode %i', (mode, diagonals) => {
    // Only 1,0 is closed. The diagonals 0,0 and 2,0 touch it, so they drop out when no obstacle is
    // allowed. No diagonal has two closed cells beside it, which is why the last two modes agree.
    const cells = gridOf('...', '#..', '...').getNeighbors(1, 1, mode);
    const text = cells.flatMap((row, i) => (i % 2 ? [] : `${row},${cells[i + 1]}`)).join(' ');
    expect(text).toBe(`2,1 1,2 0,1${diagonals}`);
  });

  test('an unknown mode allows no diagonal and says so', () => {
    const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
    expect(gridOf('..', '..').getNeighbors(0, 0, 9 as E_PFDiagonal)).toEqual([1, 0, 0, 1]);
    expect(errors.mock.calls).toEqual([['Incorrect value of diagonalMovement']]);
    errors.mockRestore();
  });
});

test('estimates', () => {
  const { manhattan, euclidean, octile, chebyshev } = PFHeuristic;
  // `euclidean` gives a whole number, 3 for the root of 13. `octile` is two diagonal steps and a
  // straight one, 2 × 1.414214 + 1.
  expect([manhattan(2, 3), euclidean(2, 3), octile(2, 3), chebyshev(2, 3)]).toEqual([5, 3, expect.closeTo(3.828427, 6), 3]);
});

test('paths are compressed, expanded and followed', () => {
  const straight = Array.from({ length: 10 }, (_, i) => [i, i]).flat();
  expect(PFUtils.compressPath(straight)).toEqual([0, 0, 9, 9]);
  expect(PFUtils.expandPath([0, 0, 9, 9])).toEqual(straight);
  // The turn at 0,1 stays, and 1,1 goes because it lies on the straight line from there to 2,1.
  expect(PFUtils.compressPath([0, 0, 0, 1, 1, 1, 2, 1])).toEqual([0, 0, 0, 1, 2, 1]);
  const short = [0, 0, 1, 1];
  // A path of two points comes back as the same array, not as a copy.
  expect(PFUtils.compressPath(short)).toBe(short);
  expect([PFUtils.expandPath([]), PFUtils.interpolate(0, 0, 1, 3, [], true)]).toEqual([[], [0, 0, 0, 1, 1, 2, 1, 3]]);

  const way = PFUtils.extendToXYPath(0, 0, 48, 64, [0, 0, 1, 1, 2, 1], 32, 32);
  // Each point is x, y and the length of the stretch that leads to it. Cell 1,1 becomes its
  // middle, 1.5 × 32 = 48, while the first and last cells give way to the exact start and end.
  expect(way).toEqual([0, 0, 0, 48, 48, expect.closeTo(67.8823), 48, 64, 16]);
  expect(PFUtils.countDistance(way)).toBeCloseTo(83.8823);
  const at = (distance: number): object => ({ ...PFUtils.getPathPosition(way, distance) });
  expect(at(way[5] / 2)).toEqual({ x: 24, y: 24, z: 0 });
  expect(at(way[5] + 8)).toEqual({ x: 48, y: expect.closeTo(56), z: 0 });
  // Beyond the end the last point is given, and z turns from 0 to 1.
  expect(at(500)).toEqual({ x: 48, y: 64, z: 1 });
});

test('a walker goes along its path', () => {
  const walker = new PFDistance();
  const place = (distance?: number): number[] => {
    const { x, y, z } = walker.getPosition(undefined, distance);
    return [x, y, z];
  };
  expect([walker.getPath(), walker.resetPath([1, 1], 32, 0, 0, 9, 9)]).toEqual([null, false]);
  expect(walker.resetPath([2, 2, 2, 3, 2, 4], 32, 64, 80, 144, 80)).toBe(true);
  // The walker keeps y before x. The ends are the exact positions, and the cell 2,3 between them
  // lies at y 80, x 112.
  expect([walker.getPath(), walker.getTotalDistance()]).toEqual([[80, 64, 80, 112, 80, 144], 80]);
  walker.addDoneDistance(24);
  // z is the share of the way, 24 / 80 = 0.3. The position stays within the path, but z does not:
  // -8 gives -0.1 and 100 gives 1.25.
  expect([place(), place(64), place(-8), place(100)]).toEqual([[88, 80, 0.3], [128, 80, 0.8], [64, 80, -0.1], [144, 80, 1.25]]); // biome-ignore format: places
  walker.resetLinePath(10, 0, 20, 40);
  expect([walker.getDoneDistance(), place(walker.getTotalDistance() / 2)]).toEqual([0, [15, 20, 0.5]]);
  // Who is there already has arrived.
  walker.resetLinePath(7, 7, 7, 7);
  // A way of length 0 has no share to divide, so z has to be 1 and not NaN.
  expect(place()).toEqual([7, 7, 1]);
  walker.clear();
  expect(walker.getPath()).toBeNull();
});

test('the last touched of equally near cells wins', () => {
  // Drops the nodes of earlier searches, which could otherwise be nearer.
  PFNode.init();
  PFNode.getNode(0, 1);
  const last = PFNode.getNode(1, 0);
  expect(PFNode.getNearestNode(0, 0)).toBe(last);
});
