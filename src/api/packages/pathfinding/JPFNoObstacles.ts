import { E_PFDiagonal } from './E_PFDiagonal';
import { JPFBase } from './JPFBase';

/** Steps diagonally only where both cells beside the step are free. */
export class JPFNoObstacles extends JPFBase {
  protected readonly diagonal = E_PFDiagonal.OnlyWhenNoObstacles;

  protected findNeighbors(row: number, col: number, dr: number, dc: number, out: number[]): void {
    const { grid } = this;
    if (dr !== 0 && dc !== 0) {
      const alongCol = grid.isWalkable(row, col + dc);
      const alongRow = grid.isWalkable(row + dr, col);
      if (alongCol) out.push(row, col + dc);
      if (alongRow) out.push(row + dr, col);
      if (alongCol && alongRow) out.push(row + dr, col + dc);
      return;
    }
    const sideRow = Math.abs(dc);
    const sideCol = Math.abs(dr);
    const upper = grid.isWalkable(row + sideRow, col + sideCol);
    const lower = grid.isWalkable(row - sideRow, col - sideCol);
    if (grid.isWalkable(row + dr, col + dc)) {
      out.push(row + dr, col + dc);
      if (upper) out.push(row + dr + sideRow, col + dc + sideCol);
      if (lower) out.push(row + dr - sideRow, col + dc - sideCol);
    }
    if (upper) out.push(row + sideRow, col + sideCol);
    if (lower) out.push(row - sideRow, col - sideCol);
  }
}
