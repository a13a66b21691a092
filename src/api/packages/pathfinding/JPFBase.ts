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

  /** Whether a shortest way in this direction may turn here. */
  protected abstract isTurn(row: number, col: number, dr: number, dc: number): boolean;

  /** Walks on until a cell at which the way may turn. */
  protected jump(fromRow: number, fromCol: number, dr: number, dc: number): boolean {
    const { grid, toNode } = this;
    for (let row = fromRow, col = fromCol; grid.isWalkable(row, col); row += dr, col += dc) {
      if ((row === toNode?.row && col === toNode.col) || this.isTurn(row, col, dr, dc)) {
        this.jumpRow = row;
        this.jumpCol = col;
        return true;
      }
      if (dr !== 0 && dc !== 0 && !this.canPass(grid.isWalkable(row + dr, col), grid.isWalkable(row, col + dc))) return false;
    }
    return false;
  }

  /** Whether a cell beside a straight way is open, while the one behind it was not. */
  protected opensBeside(row: number, col: number, dr: number, dc: number): boolean {
    const { grid } = this;
    return (
      (grid.isWalkable(row - dc, col - dr) && !grid.isWalkable(row - dr - dc, col - dc - dr)) ||
      (grid.isWalkable(row + dc, col + dr) && !grid.isWalkable(row - dr + dc, col - dc + dr))
    );
  }

  /** Whether a diagonal step is allowed between two cells. */
  private canPass(a: boolean, b: boolean): boolean {
    return this.diagonal === E_PFDiagonal.OnlyWhenNoObstacles ? a && b : a || b;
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
