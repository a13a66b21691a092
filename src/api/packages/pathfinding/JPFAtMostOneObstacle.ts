import { E_PFDiagonal } from './E_PFDiagonal';
import { JPFBase } from './JPFBase';

/** Steps diagonally past one obstacle, but not between two. */
export class JPFAtMostOneObstacle extends JPFBase {
  protected readonly diagonal = E_PFDiagonal.IfAtMostOneObstacle;

  /** A diagonal way may turn around the obstacles that it passes. */
  protected override isTurn(row: number, col: number, dr: number, dc: number): boolean {
    if (dr === 0 || dc === 0) return false;
    const { grid } = this;
    return (
      (grid.isWalkable(row - dr, col + dc) && !grid.isWalkable(row - dr, col)) ||
      (grid.isWalkable(row + dr, col - dc) && !grid.isWalkable(row, col - dc))
    );
  }

  protected findNeighbors(row: number, col: number, dr: number, dc: number, out: number[]): void {
    const { grid } = this;
    if (dr !== 0 && dc !== 0) {
      const alongCol = grid.isWalkable(row, col + dc);
      const alongRow = grid.isWalkable(row + dr, col);
      if (alongCol) out.push(row, col + dc);
      if (alongRow) out.push(row + dr, col);
      if (alongCol || alongRow) out.push(row + dr, col + dc);
      if (alongCol && !grid.isWalkable(row - dr, col)) out.push(row - dr, col + dc);
      if (alongRow && !grid.isWalkable(row, col - dc)) out.push(row + dr, col - dc);
      return;
    }
    if (!grid.isWalkable(row + dr, col + dc)) return;
    // The cells at the sides of the way, first the one with the greater row or column.
    const sideRow = Math.abs(dc);
    const sideCol = Math.abs(dr);
    out.push(row + dr, col + dc);
    if (!grid.isWalkable(row + sideRow, col + sideCol)) out.push(row + dr + sideRow, col + dc + sideCol);
    if (!grid.isWalkable(row - sideRow, col - sideCol)) out.push(row + dr - sideRow, col + dc - sideCol);
  }
}
