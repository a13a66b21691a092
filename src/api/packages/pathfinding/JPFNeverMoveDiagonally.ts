import { E_PFDiagonal } from './E_PFDiagonal';
import { JPFBase } from './JPFBase';

export class JPFNeverMoveDiagonally extends JPFBase {
  protected readonly diagonal = E_PFDiagonal.Never;

  /** A way along a row may turn wherever one of the columns leads somewhere. */
  protected override isTurn(row: number, col: number, dr: number): boolean {
    return dr === 0 && (this.jump(row + 1, col, 1, 0) || this.jump(row - 1, col, -1, 0));
  }

  protected findNeighbors(row: number, col: number, dr: number, dc: number, out: number[]): void {
    const sideRow = Math.abs(dc);
    const sideCol = Math.abs(dr);
    this.addOpen(row + sideRow, col + sideCol, out);
    this.addOpen(row - sideRow, col - sideCol, out);
    this.addOpen(row + dr, col + dc, out);
  }

  private addOpen(row: number, col: number, out: number[]): void {
    if (this.grid.isWalkable(row, col)) out.push(row, col);
  }
}
