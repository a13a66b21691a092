import { ArrayUtils } from '../../utils/ArrayUtils';
import { E_PFDiagonal } from './E_PFDiagonal';
import { PFBase } from './PFBase';
import type { CellSize, PFGrid } from './PFGrid';
import type { PFNode } from './PFNode';
import { PFUtils } from './PFUtils';

/**
 * Jump-point search: instead of every cell, only those are kept at which a shortest way may have to turn. Subclasses say
 * which these are under their rule for diagonal steps.
 *
 * While it searches, a cell is a single number, counted row after row in a grid with a border of one cell. A way is given by
 * its steps along the column and along the row, one of them 0 when it is straight.
 */
export abstract class JPFBase extends PFBase {
  /** Whether found paths are reduced to their turns, and then to what cannot be cut short. */
  static IS_COMPRESS_PATH = false;
  static IS_SMOOTHEN_PATH = true;

  protected abstract readonly diagonal: E_PFDiagonal;
  /** From a cell to the one in the next row. */
  protected width = 0;
  private grid!: PFGrid;
  /** 1 for each cell that can be walked on. */
  private cells = new Uint8Array(0);
  private target = 0;
  private landing = 0;
  private readonly neighborsBuf: number[] = [];
  private readonly placesBuf: number[] = [];
  private readonly pathBuf: number[] = [];

  /** The path as pairs of row and column, null when there is none. With a cell size the places are given as y and x. */
  findPath(
    startRow: number,
    startCol: number,
    targetRow: number,
    targetCol: number,
    grid: PFGrid,
    cellSize: CellSize = 0,
  ): number[] | null {
    const [rowSize, colSize] = typeof cellSize === 'number' ? [cellSize || 1, cellSize || 1] : cellSize;
    this.open(grid);
    this.toNode = grid.getNode(Math.floor(targetRow / rowSize), Math.floor(targetCol / colSize));
    this.fromNode = grid.getNode(Math.floor(startRow / rowSize), Math.floor(startCol / colSize));
    const { row, col } = this.toNode;
    this.target = grid.isWalkable(row, col) ? this.cellOf(row, col) : -1;
    this.fromNode.isOpened = true;
    this.openList.push(this.fromNode);
    const path = this.search();
    ArrayUtils.clear(this.openList);
    this.fromNode = this.toNode = null;
    return path;
  }

  /** Appends the cells to go on to from a cell that was entered in this direction. */
  protected abstract findNeighbors(cell: number, byRow: number, byCol: number, out: number[]): void;

  /** Whether a way may turn here for other reasons than an opening beside it or something that a diagonal way leads past. */
  protected isTurn(_cell: number, _byRow: number, _byCol: number): boolean {
    return false;
  }

  protected isOpen(cell: number): boolean {
    return this.cells[cell] === 1;
  }

  /** Walks on until a cell at which the way may turn. */
  protected jump(from: number, byRow: number, byCol: number): boolean {
    return byRow === 0 || byCol === 0 ? this.jumpStraight(from, byRow, byCol) : this.jumpDiagonally(from, byRow, byCol);
  }

  /** The step from a cell of a straight way to the one at its side. */
  protected sideOf(byRow: number): number {
    return byRow === 0 ? this.width : 1;
  }

  private jumpStraight(from: number, byRow: number, byCol: number): boolean {
    const step = byRow + byCol;
    const side = this.sideOf(byRow);
    // Where diagonal steps pass an obstacle the way turns in front of an opening, else beside it.
    const ahead = this.diagonal === E_PFDiagonal.IfAtMostOneObstacle ? step : 0;
    let left = this.isOpen(from + ahead - step + side);
    let right = this.isOpen(from + ahead - step - side);
    for (let cell = from; this.isOpen(cell); cell += step) {
      const wasLeft = left;
      const wasRight = right;
      left = this.isOpen(cell + ahead + side);
      right = this.isOpen(cell + ahead - side);
      const isOpening = (left && !wasLeft) || (right && !wasRight);
      if (isOpening || cell === this.target || this.isTurn(cell, byRow, byCol)) return this.land(cell);
    }
    return false;
  }

  private jumpDiagonally(from: number, byRow: number, byCol: number): boolean {
    const needsBoth = this.diagonal === E_PFDiagonal.OnlyWhenNoObstacles;
    for (let cell = from; this.isOpen(cell); cell += byRow + byCol) {
      const isReached = cell === this.target || this.isTurn(cell, byRow, byCol);
      if (isReached || this.jumpStraight(cell + byRow, byRow, 0) || this.jumpStraight(cell + byCol, 0, byCol)) return this.land(cell);
      const alongRow = this.isOpen(cell + byCol);
      const alongCol = this.isOpen(cell + byRow);
      if (needsBoth ? !alongRow || !alongCol : !alongRow && !alongCol) return false;
    }
    return false;
  }

  private land(cell: number): true {
    this.landing = cell;
    return true;
  }

  private open(grid: PFGrid): void {
    grid.destroyNodes();
    this.grid = grid;
    this.width = grid.getColCount() + 2;
    const size = this.width * (grid.getRowCount() + 2);
    if (this.cells.length !== size) this.cells = new Uint8Array(size);
    grid.copyWalkable(this.cells);
  }

  private cellOf(row: number, col: number): number {
    return (row + 1) * this.width + col + 1;
  }

  private rowOf(cell: number): number {
    return Math.floor(cell / this.width) - 1;
  }

  private colOf(cell: number): number {
    return (cell % this.width) - 1;
  }

  private search(): number[] | null {
    for (let node = this.openList.pop(); node; node = this.openList.pop()) {
      node.isClosed = true;
      if (node === this.toNode) return this.finish(node);
      this.identifySuccessors(node);
    }
    return null;
  }

  private finish(node: PFNode): number[] {
    let path = PFUtils.backtrace(node, this.pathBuf);
    if (JPFBase.IS_COMPRESS_PATH) path = PFUtils.compressPath(path);
    return JPFBase.IS_SMOOTHEN_PATH ? PFUtils.smoothenPath(path, this.grid) : [...path];
  }

  private identifySuccessors(node: PFNode): void {
    const { grid, width, neighborsBuf: next } = this;
    const from = this.cellOf(node.row, node.col);
    ArrayUtils.clear(next);
    if (node.parent) this.findNeighbors(from, Math.sign(node.row - node.parent.row) * width, Math.sign(node.col - node.parent.col), next);
    else this.addAllNeighbors(node, next);
    for (const cell of next) {
      const byRow = Math.round((cell - from) / width) * width;
      if (this.jump(cell, byRow, cell - from - byRow)) this.reach(grid.getNode(this.rowOf(this.landing), this.colOf(this.landing)), node);
    }
  }

  private addAllNeighbors(node: PFNode, out: number[]): void {
    const pairs = this.placesBuf;
    ArrayUtils.clear(pairs);
    this.grid.getNeighbors(node.row, node.col, this.diagonal, pairs);
    for (let i = 0; i < pairs.length; i += 2) out.push(this.cellOf(pairs[i], pairs[i + 1]));
  }

  private reach(node: PFNode, from: PFNode): void {
    const target = this.toNode as PFNode;
    const g = from.g + this.heuristic(Math.abs(node.row - from.row), Math.abs(node.col - from.col));
    if (node.isClosed || (node.isOpened && g >= node.g)) return;
    node.g = g;
    node.h ||= this.heuristic(Math.abs(node.row - target.row), Math.abs(node.col - target.col));
    node.f = node.g + node.h;
    node.parent = from;
    if (node.isOpened) this.updateNode(node);
    else this.addNode(node);
    node.isOpened = true;
  }
}
