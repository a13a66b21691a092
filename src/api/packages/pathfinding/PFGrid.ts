import { ApiUtils } from '../../utils/ApiUtils';
import { E_PFDiagonal } from './E_PFDiagonal';
import { PFNode } from './PFNode';

/** Height and width of a cell, or one number for both. */
export type CellSize = number | readonly [rowSize: number, colSize: number];
type WalkAbleCheck = (row: number, col: number) => boolean;

/**
 * The cells that can be walked on: rows along y, columns along x, both from 0. A function tells it for each cell, or marks
 * do; once a grid has marks they alone count.
 */
export class PFGrid {
  private rowCount = -1;
  private colCount = -1;
  /** Of the marking of shapes; 0 until it is set. */
  private cellSize = 0;
  /** What the present search has touched, row after row. */
  private nodes: (PFNode | null)[] = [];
  private marks: Uint8Array | null = null;

  constructor(
    rowCount: number,
    colCount: number,
    private walkAbleCheckFunc: WalkAbleCheck | null,
    useMarks = false,
  ) {
    this.resetSize(rowCount, colCount, useMarks);
  }

  getRowCount(): number {
    return this.rowCount;
  }

  getColCount(): number {
    return this.colCount;
  }

  getCellSize(): number {
    return this.cellSize;
  }

  setCellSize(size: number): void {
    this.cellSize = size;
  }

  /** A new size begins with marks on which nothing can be walked. */
  resetSize(rowCount: number, colCount: number, useMarks = false): void {
    if (rowCount === this.rowCount && colCount === this.colCount) return;
    this.rowCount = rowCount;
    this.colCount = colCount;
    if (useMarks || this.marks) this.marks = new Uint8Array(rowCount * colCount);
    this.nodes = new Array(rowCount * colCount).fill(null);
  }

  destroy(): void {
    this.destroyNodes();
    this.walkAbleCheckFunc = null;
    this.marks = null;
  }

  /** Begins a search: the nodes of the last one, on whatever grid, are no longer valid. */
  destroyNodes(): void {
    this.nodes.fill(null);
    PFNode.init();
  }

  getNode(row: number, col: number): PFNode {
    if (!this.isInside(row, col)) return PFNode.getNode(row, col);
    const index = row * this.colCount + col;
    return (this.nodes[index] ??= PFNode.getNode(row, col));
  }

  isWalkable(row: number, col: number): boolean {
    if (!this.isInside(row, col)) return false;
    if (this.marks) return this.marks[row * this.colCount + col] === 1;
    return this.walkAbleCheckFunc?.(row, col) ?? false;
  }

  /** Puts 1 for each cell that can be walked on and 0 for the others, row after row, with a border of one cell around them. */
  copyWalkable(out: Uint8Array): void {
    const { marks, walkAbleCheckFunc: check, rowCount, colCount } = this;
    out.fill(0);
    for (let row = 0, at = colCount + 3; row < rowCount; row++, at += 2) {
      for (let col = 0; col < colCount; col++) out[at++] = marks ? marks[row * colCount + col] : check?.(row, col) ? 1 : 0;
    }
  }

  /** Marks every cell as walkable. */
  clearMark(): void {
    this.marks?.fill(1);
  }

  setMark(row: number, col: number, walkable = false): void {
    if (this.marks && this.isInside(row, col)) this.marks[row * this.colCount + col] = walkable ? 1 : 0;
  }

  /** Marks the cells whose corner nearest to the origin lies within a circle. */
  batchSetCircleMark(x: number, y: number, radius: number, walkable = false, widen = true): void {
    this.markRange(x, y, radius, radius, widen, (row, col) => {
      const dx = col * this.cellSize - x;
      const dy = row * this.cellSize - y;
      if (dx * dx + dy * dy < radius * radius) this.setMark(row, col, walkable);
    });
  }

  /** Marks the cells that a rectangle covers: with `widen` those covered in part too, else only those covered for the most. */
  batchSetRectMark(x: number, y: number, halfWidth: number, halfHeight: number, walkable = false, widen = true): void {
    this.markRange(x, y, halfWidth, halfHeight, widen, (row, col) => this.setMark(row, col, walkable));
  }

  /** Appends the cells that can be reached in one step, as pairs of row and column. */
  getNeighbors(row: number, col: number, diagonal: E_PFDiagonal, out: number[] = []): number[] {
    const add = (r: number, c: number): boolean => {
      const isWalkable = this.isWalkable(r, c);
      if (isWalkable) out.push(r, c);
      return isWalkable;
    };
    const left = add(row, col - 1);
    const up = add(row + 1, col);
    const right = add(row, col + 1);
    const down = add(row - 1, col);
    if (diagonal === E_PFDiagonal.Never) return out;
    const isOpen = (a: boolean, b: boolean): boolean => {
      if (diagonal === E_PFDiagonal.OnlyWhenNoObstacles) return a && b;
      return diagonal === E_PFDiagonal.Always || (diagonal === E_PFDiagonal.IfAtMostOneObstacle && (a || b));
    };
    if (!(diagonal >= E_PFDiagonal.Always && diagonal < E_PFDiagonal.Count)) ApiUtils.logError('Incorrect value of diagonalMovement');
    if (isOpen(down, left)) add(row - 1, col - 1);
    if (isOpen(left, up)) add(row + 1, col - 1);
    if (isOpen(up, right)) add(row + 1, col + 1);
    if (isOpen(right, down)) add(row - 1, col + 1);
    return out;
  }

  private isInside(row: number, col: number): boolean {
    return row >= 0 && row < this.rowCount && col >= 0 && col < this.colCount;
  }

  /** Visits the cells around a box given by its centre and half sizes. */
  private markRange(
    x: number,
    y: number,
    halfWidth: number,
    halfHeight: number,
    widen: boolean,
    mark: (row: number, col: number) => void,
  ): void {
    const { cellSize: size, rowCount, colCount } = this;
    if (size === 0) return;
    const low = widen ? Math.floor : Math.round;
    const high = widen ? Math.round : Math.floor;
    const lastRow = Math.min(high((y + halfHeight) / size), rowCount - 1);
    const lastCol = Math.min(high((x + halfWidth) / size), colCount - 1);
    for (let row = Math.max(low((y - halfHeight) / size), 0); row <= lastRow; row++) {
      for (let col = Math.max(low((x - halfWidth) / size), 0); col <= lastCol; col++) mark(row, col);
    }
  }
}
