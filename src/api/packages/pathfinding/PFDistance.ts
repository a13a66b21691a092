import { Vec3 } from '../../math/Vec3';
import type { CellSize } from './PFGrid';

/** Leads something along a path by the distance that it has covered. */
export class PFDistance {
  /** Pairs of y and x. */
  private path: number[] | null = null;
  /** For each point of the path the share of the whole length at which it lies. */
  private weightList: number[] = [0];
  private distance = 0;
  private doneDistance = 0;

  destroy(): void {
    this.path = null;
    this.weightList = [];
  }

  /** Null when nothing is on its way. */
  getPath(): readonly number[] | null {
    return this.path;
  }

  clear(): void {
    this.path = null;
    this.doneDistance = 0;
  }

  resetLinePath(x0: number, y0: number, x1: number, y1: number): void {
    this.begin([y0, x0, y1, x1]);
  }

  /** Takes a cell path over and turns it into places: the given ends, and the middles of the cells between. False for no path. */
  resetPath(path: number[], cellSize: CellSize, startX: number, startY: number, endX: number, endY: number): boolean {
    if (path.length < 4) return false;
    const [rowSize, colSize] = typeof cellSize === 'number' ? [cellSize, cellSize] : cellSize;
    const last = path.length - 2;
    for (let i = 2; i < last; i += 2) {
      path[i] = (path[i] + 0.5) * rowSize;
      path[i + 1] = (path[i + 1] + 0.5) * colSize;
    }
    path[0] = startY;
    path[1] = startX;
    path[last] = endY;
    path[last + 1] = endX;
    this.begin(path);
    return true;
  }

  /** The two factors come apart, since their product would become an object on the way here. */
  addDoneDistance(speed: number, time = 1): void {
    this.doneDistance += speed * time;
  }

  getDoneDistance(): number {
    return this.doneDistance;
  }

  getTotalDistance(): number {
    return this.distance;
  }

  /** The place at a distance from the start, or at the one covered; z is the share of the way, 1 and more at its end. */
  getPosition(out = Vec3.create(false), distance?: number, offsetX = 0, offsetY = 0): Vec3 {
    const { path, weightList } = this;
    if (!path) return out;
    const progress = distance === undefined ? this.progressAt(this.doneDistance) : this.progressAt(distance);
    if (progress >= 1) return out.set(path[path.length - 1] + offsetX, path[path.length - 2] + offsetY, progress);
    const share = Math.max(progress, 0);
    let next = 1;
    while (weightList[next] <= share) next++;
    const ratio = (share - weightList[next - 1]) / (weightList[next] - weightList[next - 1]);
    const y = path[2 * next - 2] + (path[2 * next] - path[2 * next - 2]) * ratio;
    const x = path[2 * next - 1] + (path[2 * next + 1] - path[2 * next - 1]) * ratio;
    return out.set(x + offsetX, y + offsetY, progress);
  }

  /** A path of no length is at its end. */
  private progressAt(distance: number): number {
    return this.distance > 0 ? distance / this.distance : 1;
  }

  private begin(path: number[]): void {
    this.path = path;
    this.doneDistance = 0;
    this.distance = 0;
    this.weightList = [0];
    for (let i = 2; i < path.length; i += 2) {
      this.distance += Math.sqrt((path[i] - path[i - 2]) ** 2 + (path[i + 1] - path[i - 1]) ** 2);
      this.weightList.push(this.distance);
    }
    for (let i = 1; i < this.weightList.length; i++) this.weightList[i] /= this.distance;
  }
}
