// What becomes of a found path. Cell paths are pairs of row and column; XY paths are triples of x, y and the length of the
// segment that ends there.
import { ArrayUtils } from '../../utils/ArrayUtils';
import type { PFGrid } from './PFGrid';
import type { PFNode } from './PFNode';

const line: number[] = [];

export class PFUtils {
  /** Result of `getPathPosition`, overwritten by each call. z is 1 at the end of the path, else 0. */
  private static readonly pathDistancePoint = { x: 0, y: 0, z: 0 };

  /** The way by which the search came to a node. */
  static backtrace(node: PFNode, out: number[] = []): number[] {
    ArrayUtils.clear(out);
    for (let one: PFNode | null = node; one; one = one.parent) out.push(one.col, one.row);
    return out.reverse();
  }

  /** All cells along a path of which only some are given. */
  static expandPath(path: readonly number[], out: number[] = []): number[] {
    for (let i = 2; i < path.length; i += 2) PFUtils.interpolate(path[i - 2], path[i - 1], path[i], path[i + 1], out);
    if (path.length > 0) out.push(path[path.length - 2], path[path.length - 1]);
    return out;
  }

  /** Leaves out the points that a straight walk can pass by. Corners that it only touches are not looked at. */
  static smoothenPath(path: readonly number[], grid: PFGrid): number[] {
    let [row, col] = path;
    const result = [row, col];
    for (let i = 2; i < path.length; i += 2) {
      if (isOpenLine(row, col, path[i], path[i + 1], grid)) continue;
      row = path[i - 2];
      col = path[i - 1];
      result.push(row, col);
    }
    result.push(path[path.length - 2], path[path.length - 1]);
    return result;
  }

  /** Keeps the ends and the points at which the path turns. */
  static compressPath(path: number[]): number[] {
    if (path.length < 6) return path;
    const result = [path[0], path[1]];
    let [lastX, lastY] = direction(path, 2);
    for (let i = 4; i < path.length; i += 2) {
      const [x, y] = direction(path, i);
      if (Math.abs(x - lastX) >= 0.001 || Math.abs(y - lastY) >= 0.001) result.push(path[i - 2], path[i - 1]);
      lastX = x;
      lastY = y;
    }
    result.push(path[path.length - 2], path[path.length - 1]);
    return result;
  }

  /** Appends the cells of the digital line between two cells, the last one only with `includeEnd`. */
  static interpolate(x0: number, y0: number, x1: number, y1: number, out: number[] = [], includeEnd = false): number[] {
    const dx = Math.abs(x1 - x0);
    const dy = Math.abs(y1 - y0);
    const stepX = x0 < x1 ? 1 : -1;
    const stepY = y0 < y1 ? 1 : -1;
    let error = dx - dy;
    let x = x0;
    let y = y0;
    while (x !== x1 || y !== y1) {
      out.push(x, y);
      const twice = 2 * error;
      if (twice > -dy) {
        error -= dy;
        x += stepX;
      }
      if (twice < dx) {
        error += dx;
        y += stepY;
      }
    }
    if (includeEnd) out.push(x, y);
    return out;
  }

  /** Turns a cell path into an XY path that begins and ends at given places and passes the middles of the cells between. */
  static extendToXYPath(
    startX: number,
    startY: number,
    endX: number,
    endY: number,
    path: readonly number[],
    colSize: number,
    rowSize: number,
  ): number[] {
    if (path.length === 2) return [endX, endY, Math.hypot(endX - startX, endY - startY)];
    const result = [startX, startY, 0];
    const add = (x: number, y: number): void => {
      const [lastX, lastY] = result.slice(-3);
      result.push(x, y, Math.sqrt((x - lastX) ** 2 + (y - lastY) ** 2));
    };
    for (let i = 2; i < path.length - 2; i += 2) add((path[i + 1] + 0.5) * colSize, (path[i] + 0.5) * rowSize);
    add(endX, endY);
    return result;
  }

  static countDistance(path: readonly number[]): number {
    let distance = 0;
    for (let i = 2; i < path.length; i += 3) distance += path[i];
    return distance;
  }

  /** The place so far along an XY path. */
  static getPathPosition(path: readonly number[], distance: number): Readonly<typeof PFUtils.pathDistancePoint> {
    const point = PFUtils.pathDistancePoint;
    let left = distance;
    for (let i = 3; i < path.length; i += 3) {
      const length = path[i + 2];
      if (length > left && length !== 0) {
        const ratio = left / length;
        point.x = path[i - 3] + (path[i] - path[i - 3]) * ratio;
        point.y = path[i - 2] + (path[i + 1] - path[i - 2]) * ratio;
        point.z = 0;
        return point;
      }
      left -= length;
    }
    point.x = path[path.length - 3];
    point.y = path[path.length - 2];
    point.z = 1;
    return point;
  }
}

/** Whether all cells of the digital line but the first can be walked on. */
function isOpenLine(row: number, col: number, toRow: number, toCol: number, grid: PFGrid): boolean {
  ArrayUtils.clear(line);
  PFUtils.interpolate(row, col, toRow, toCol, line, true);
  for (let i = 2; i < line.length; i += 2) if (!grid.isWalkable(line[i], line[i + 1])) return false;
  return true;
}

/** From the point before `index`, of length 1. */
function direction(path: readonly number[], index: number): [number, number] {
  const x = path[index] - path[index - 2];
  const y = path[index + 1] - path[index - 1];
  const length = Math.sqrt(x * x + y * y) || 1;
  return [x / length, y / length];
}
