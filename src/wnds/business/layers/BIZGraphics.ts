// For developers: the cells of a venue, those filled where nobody can walk.
import { MyNode } from '../../../api/nodes/MyNode';
import { EPFOrientation } from '../../../api/packages/pathfinding/EPFOrientation';
import { ITimer } from '../../../api/timer/ITimer';
import type { VenueActor } from '../../../data/struct_business';
import { Color, Drawing } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import { BIZPathFind } from '../data/BIZPathFind';
import { businessHooks } from '../data/businessHooks';

const SQUARES = new Color(255, 0, 0, 100);
const DIAMONDS = new Color(0, 0, 255, 100);

export class BIZGraphics extends MyNode {
  private readonly g = this.add(Drawing, { strokeColor: new Color(0, 0, 0), lineWidth: 3 });

  constructor(private readonly venue: VenueActor) {
    super();
    this.width = venue.width;
    this.height = venue.height;
    ITimer.frameLoop(1, this, this.update);
  }

  private update(): void {
    this.g.clear();
    if (!E_BIZConfig.IS_DRAW_GRID && !businessHooks.isEditorMode()) return;
    const { rowCount, colCount, walkAble, orientation } = this.venue.venue.pfInstance;
    this.g.fillColor = orientation === EPFOrientation.Orthogonal ? SQUARES : DIAMONDS;
    for (let row = 0; row < rowCount; row++)
      for (let col = 0; col < colCount; col++)
        if (!walkAble[row][col])
          this.draw([
            [row, col],
            [row, col + 1],
            [row + 1, col + 1],
            [row + 1, col],
          ]).fill();
    for (let row = 0; row <= rowCount; row++)
      this.draw([
        [row, 0],
        [row, colCount],
      ]);
    for (let col = 0; col <= colCount; col++)
      this.draw([
        [0, col],
        [rowCount, col],
      ]);
    this.g.stroke();
  }

  /** A path through corners of cells. */
  private draw(corners: readonly (readonly [row: number, col: number])[]): Drawing {
    const { gridXLen, gridYLen } = this.venue.venue.pfInstance;
    for (const [i, [row, col]] of corners.entries()) {
      const { x, y } = BIZPathFind.convertPosToWorld(this.venue, { x: col * gridXLen, y: row * gridYLen });
      if (i) this.g.lineTo(x, y);
      else this.g.moveTo(x, y);
    }
    return this.g;
  }
}
