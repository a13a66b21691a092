/*
 * Tells the jump-point search where diagonal ways may turn and which cells to go on to; the two
 * must match, since the search goes on only from cells where a jump stopped.
 */
import { E_PFDiagonal } from './E_PFDiagonal';
import { JPFBase } from './JPFBase';

/** Steps diagonally past one obstacle, but not between two. */
export class JPFAtMostOneObstacle extends JPFBase {
  protected readonly diagonal = E_PFDiagonal.IfAtMostOneObstacle;

  /** A diagonal way may turn around the obstacles that it passes. */
  protected override isTurn(cell: number, byRow: number, byCol: number): boolean {
    if (byRow === 0 || byCol === 0) return false;
    // With a width of 10, a way entering 55 by 10 and 1 turns there when 45 is closed and 46 open.
    return (
      (this.isOpen(cell - byRow + byCol) && !this.isOpen(cell - byRow)) || (this.isOpen(cell + byRow - byCol) && !this.isOpen(cell - byCol))
    );
  }

  protected findNeighbors(cell: number, byRow: number, byCol: number, out: number[]): void {
    if (byRow !== 0 && byCol !== 0) {
      const alongRow = this.isOpen(cell + byCol);
      const alongCol = this.isOpen(cell + byRow);
      if (alongRow) out.push(cell + byCol);
      if (alongCol) out.push(cell + byRow);
      if (alongRow || alongCol) out.push(cell + byRow + byCol);
      // This step passes the closed cell behind, so the other cell beside it has to be open.
      if (alongRow && !this.isOpen(cell - byRow)) out.push(cell - byRow + byCol);
      if (alongCol && !this.isOpen(cell - byCol)) out.push(cell + byRow - byCol);
      return;
    }
    const next = cell + byRow + byCol;
    const side = this.sideOf(byRow);
    // With the cell ahead closed too, a diagonal around a closed side would pass between two
    // obstacles.
    if (!this.isOpen(next)) return;
    out.push(next);
    if (!this.isOpen(cell + side)) out.push(next + side);
    if (!this.isOpen(cell - side)) out.push(next - side);
  }
}
