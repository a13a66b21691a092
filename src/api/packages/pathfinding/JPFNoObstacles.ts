/*
 * Picks the cells to go on to from a jump's landing; the inherited straight jump finds the
 * openings, so no turning rule is added here.
 */
import { E_PFDiagonal } from './E_PFDiagonal';
import { JPFBase } from './JPFBase';

/** Steps diagonally only where both cells beside the step are free. */
export class JPFNoObstacles extends JPFBase {
  protected readonly diagonal = E_PFDiagonal.OnlyWhenNoObstacles;

  protected findNeighbors(cell: number, byRow: number, byCol: number, out: number[]): void {
    if (byRow !== 0 && byCol !== 0) {
      const alongRow = this.isOpen(cell + byCol);
      const alongCol = this.isOpen(cell + byRow);
      if (alongRow) out.push(cell + byCol);
      if (alongCol) out.push(cell + byRow);
      if (alongRow && alongCol) out.push(cell + byRow + byCol);
      return;
    }
    const next = cell + byRow + byCol;
    const side = this.sideOf(byRow);
    // Jumps stop beside an opening here, not in front of it, so the side cells themselves are ways
    // on.
    const left = this.isOpen(cell + side);
    const right = this.isOpen(cell - side);
    if (this.isOpen(next)) {
      out.push(next);
      // The diagonal cell may be closed itself; `jump` then fails at its first cell.
      if (left) out.push(next + side);
      if (right) out.push(next - side);
    }
    if (left) out.push(cell + side);
    if (right) out.push(cell - side);
  }
}
