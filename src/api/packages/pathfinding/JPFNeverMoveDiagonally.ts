import { E_PFDiagonal } from './E_PFDiagonal';
import { JPFBase } from './JPFBase';

export class JPFNeverMoveDiagonally extends JPFBase {
  protected readonly diagonal = E_PFDiagonal.Never;

  /** A way along a row may turn wherever one of the columns leads somewhere. */
  protected override isTurn(cell: number, byRow: number): boolean {
    return byRow === 0 && (this.jump(cell + this.width, this.width, 0) || this.jump(cell - this.width, -this.width, 0));
  }

  protected findNeighbors(cell: number, byRow: number, byCol: number, out: number[]): void {
    const side = this.sideOf(byRow);
    for (const next of [cell + side, cell - side, cell + byRow + byCol]) if (this.isOpen(next)) out.push(next);
  }
}
