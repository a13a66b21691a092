import { ArrayUtils } from '../../utils/ArrayUtils';
import { E_PFDiagonal } from './E_PFDiagonal';
import { PFBase } from './PFBase';
import type { CellSize, PFGrid } from './PFGrid';
import type { PFNode } from './PFNode';
import { PFUtils } from './PFUtils';

/**
 * Jump-point search: instead of every cell, only those are kept at which a shortest way may have to turn. Subclasses say
 * which these are under their rule for diagonal steps.
 */
export abstract class JPFBase extends PFBase {
  /** Whether found paths are reduced to their turns, and then to what cannot be cut short. */
  static IS_COMPRESS_PATH = false;
  static IS_SMOOTHEN_PATH = true;

  protected abstract readonly diagonal: E_PFDiagonal;
  protected grid!: PFGrid;
  private jumpRow = -1;
  private jumpCol = -1;
  private readonly neighborsBuf: number[] = [];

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
    this.grid = grid;
    grid.destroyNodes();
    this.toNode = grid.getNode(Math.floor(targetRow / rowSize), Math.floor(targetCol / colSize));
    this.fromNode = grid.getNode(Math.floor(startRow / rowSize), Math.floor(startCol / colSize));
    this.fromNode.isOpened = true;
    this.openList.push(this.fromNode);
    const path = this.search();
    ArrayUtils.clear(this.openList);
    this.fromNode = this.toNode = null;
    return path;
  }

  /** Appends the cells to go on to from a cell that was entered in this direction. */
  protected abstract findNeighbors(row: number, col: number, dr: number, dc: number, out: number[]): void;

  /** Whether a way may turn here for other reasons than an opening beside it or something that a diagonal way leads past. */
  protected isTurn(_row: number, _col: number, _dr: number, _dc: number): boolean {
    return false;
  }

  /** Walks on until a cell at which the way may turn. */
  protected jump(row: number, col: number, dr: number, dc: number): boolean {
    return dr === 0 || dc === 0 ? this.jumpStraight(row, col, dr, dc) : this.jumpDiagonally(row, col, dr, dc);
  }

  private jumpStraight(fromRow: number, fromCol: number, dr: number, dc: number): boolean {
    const { grid } = this;
    // Where diagonal steps pass an obstacle the way turns in front of an opening, else beside it.
    const ahead = this.diagonal === E_PFDiagonal.IfAtMostOneObstacle ? 1 : 0;
    let sideRow = fromRow + (ahead - 1) * dr;
    let sideCol = fromCol + (ahead - 1) * dc;
    let left = grid.isWalkable(sideRow + dc, sideCol + dr);
    let right = grid.isWalkable(sideRow - dc, sideCol - dr);
    for (let row = fromRow, col = fromCol; grid.isWalkable(row, col); row += dr, col += dc) {
      const wasLeft = left;
      const wasRight = right;
      sideRow += dr;
      sideCol += dc;
      left = grid.isWalkable(sideRow + dc, sideCol + dr);
      right = grid.isWalkable(sideRow - dc, sideCol - dr);
      const isOpening = (left && !wasLeft) || (right && !wasRight);
      if (isOpening || this.isTarget(row, col) || this.isTurn(row, col, dr, dc)) return this.land(row, col);
    }
    return false;
  }

  private jumpDiagonally(fromRow: number, fromCol: number, dr: number, dc: number): boolean {
    const { grid } = this;
    const needsBoth = this.diagonal === E_PFDiagonal.OnlyWhenNoObstacles;
    for (let row = fromRow, col = fromCol; grid.isWalkable(row, col); row += dr, col += dc) {
      const isReached = this.isTarget(row, col) || this.isTurn(row, col, dr, dc);
      if (isReached || this.jumpStraight(row + dr, col, dr, 0) || this.jumpStraight(row, col + dc, 0, dc)) return this.land(row, col);
      const alongRow = grid.isWalkable(row + dr, col);
      const alongCol = grid.isWalkable(row, col + dc);
      if (needsBoth ? !alongRow || !alongCol : !alongRow && !alongCol) return false;
    }
    return false;
  }

  private land(row: number, col: number): true {
    this.jumpRow = row;
    this.jumpCol = col;
    return true;
  }

  private isTarget(row: number, col: number): boolean {
    return row === this.toNode?.row && col === this.toNode.col;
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
    let path = PFUtils.backtrace(node);
    if (JPFBase.IS_COMPRESS_PATH) path = PFUtils.compressPath(path);
    return JPFBase.IS_SMOOTHEN_PATH ? PFUtils.smoothenPath(path, this.grid) : path;
  }

  private identifySuccessors(node: PFNode): void {
    const { row, col, parent } = node;
    const cells = this.neighborsBuf;
    ArrayUtils.clear(cells);
    if (parent) this.findNeighbors(row, col, Math.sign(row - parent.row), Math.sign(col - parent.col), cells);
    else this.grid.getNeighbors(row, col, this.diagonal, cells);
    for (let i = 0; i < cells.length; i += 2) {
      if (this.jump(cells[i], cells[i + 1], cells[i] - row, cells[i + 1] - col))
        this.reach(this.grid.getNode(this.jumpRow, this.jumpCol), node);
    }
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
