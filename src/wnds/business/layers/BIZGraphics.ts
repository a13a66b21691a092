// For developers: the cells of a venue, those filled where nobody can walk.

import { MyNode } from '../../../api/nodes/MyNode';
import { EPFOrientation } from '../../../api/packages/pathfinding/EPFOrientation';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBIZFindPath, VenueActor } from '../../../data/struct_business';
import { Color, Drawing, Vector2 } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import { toVenue } from '../data/BIZPathFind';
import { businessHooks } from '../data/businessHooks';

/**
 * Draws the cell grid of a venue afresh on each frame, so changes to walkAble show at once. The
 * drawing is cleared before the switches are tested, and so it empties by itself when they are all
 * off. drawGrid works in rows and columns and leaves it to toVenue to place them, which lets the
 * same loops serve squares and diamonds.
 */
const SQUARES = new Color(255, 0, 0, 100);
const DIAMONDS = new Color(0, 0, 255, 100);
/**
 * Shared by all calls of line, which reads x and y out before the next corner is asked for.
 */
const corner = new Vector2();

export class BIZGraphics extends MyNode {
  private readonly g = this.add(Drawing, { strokeColor: new Color(0, 0, 0), lineWidth: 3 });

  constructor(
    private readonly venue: VenueActor,
    private readonly isEditor = false,
  ) {
    super();
    this.width = venue.width;
    this.height = venue.height;
    ITimer.frameLoop(1, this, this.update);
  }

  private update(): void {
    this.g.clear();
    if (E_BIZConfig.IS_DRAW_GRID || this.isEditor || businessHooks.isEditorMode()) drawGrid(this.g, this.venue.venue.pfInstance);
  }
}

export function drawGrid(g: Drawing, grid: SBIZFindPath): void {
  const { rowCount, colCount, walkAble, orientation } = grid;
  const line = (row: number, col: number, isFirst = false): void => {
    const { x, y } = toVenue(grid, row, col, corner);
    if (isFirst) g.moveTo(x, y);
    else g.lineTo(x, y);
  };
  g.fillColor = orientation === EPFOrientation.Orthogonal ? SQUARES : DIAMONDS;
  for (let row = 0; row < rowCount; row++)
    for (let col = 0; col < colCount; col++) {
      // Strictly false: a cell whose value is undefined is not filled.
      if (walkAble[row][col] !== false) continue;
      // Goes round the cell by its four corners. Cell 2, 3 runs through 2, 3, then 2, 4, then 3,
      // 4, then 3, 3.
      line(row, col, true);
      line(row, col + 1);
      line(row + 1, col + 1);
      line(row + 1, col);
      g.fill();
    }
  // One line more than there are rows, for the far edge: 4 rows need 5 lines. The columns below do
  // the same.
  for (let row = 0; row <= rowCount; row++) {
    line(row, 0, true);
    line(row, colCount);
  }
  for (let col = 0; col <= colCount; col++) {
    line(0, col, true);
    line(rowCount, col);
  }
  g.stroke();
}
