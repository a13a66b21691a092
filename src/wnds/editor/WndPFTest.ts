// For developers: a grid on which ways can be searched by hand. A tap searches from the lower left cell to the tapped one; while
// editing, taps and strokes put obstacles and take them away.
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { JPFAtMostOneObstacle } from '../../api/packages/pathfinding/JPFAtMostOneObstacle';
import { PFDistance } from '../../api/packages/pathfinding/PFDistance';
import { PFGrid } from '../../api/packages/pathfinding/PFGrid';
import { ITimer } from '../../api/timer/ITimer';
import { Align, Color, Drawing, type NodeTouch, SceneNode, Vector2 } from '../../engine';

/**
 * Side of a square cell, used alike for drawing, for finding the touched cell and for the grid of
 * the search.
 */
const CELL = 32;
const SAVED = 'WndPFTest_LocalStorageName';
const RED = new Color(255, 0, 0);

/**
 * `walkable` is the one record of obstacles: the search grid asks it, editing changes it, and
 * `redraw` paints it. Rows come before columns throughout, so y is always divided before x.
 */
export class WndPFTest extends Wnd {
  override fullScreen = true;
  private readonly finder = new JPFAtMostOneObstacle();
  private readonly way = new PFDistance();
  /**
   * Rounded up so that a partial cell at the edge counts: a height of 1000 gives 32 rows, not 31.
   * These two fields must stay above `walkable`, whose initial value is built from them.
   */
  private readonly rows = Math.ceil(WndMgr.sh / CELL);
  private readonly columns = Math.ceil(WndMgr.sw / CELL);
  /** Row after row from below. */
  private readonly walkable = readSaved(this.rows, this.columns);
  private readonly grid = new PFGrid(this.rows, this.columns, (row, column) => this.walkable[row][column]);
  private readonly board = new SceneNode('grid');
  private readonly drawing = this.board.add(Drawing, { lineWidth: 3, fillColor: RED });
  private isEditing = false;
  /** The cell that the finger touched last. */
  private touched = { row: -1, column: -1 };

  override init(): void {
    const { board } = this;
    this.grid.setCellSize(CELL);
    WndMgr.fillScreen(this);
    WndMgr.fillScreen(board);
    // With its anchor at zero and its position half a screen to the left and down, the board has
    // its origin in the lower left corner. Only so does dividing a position by CELL give the row
    // and column.
    board.anchorX = board.anchorY = 0;
    board.x = -WndMgr.sw / 2;
    board.y = -WndMgr.sh / 2;
    this.addChildAtOrder(board, 1);
    // Presses and moves reach `edit` in both modes, which then checks the mode itself; a tap
    // searches only outside editing.
    Button.addDefaultListener(
      board,
      (touch) => !this.isEditing && this.search(touch),
      'none',
      (touch) => this.edit(touch, true),
      (touch) => this.edit(touch, false),
    );
    this.addEditButton();
    this.redraw();
  }

  private addEditButton(): void {
    const button = new MyImage('images/button/tishi_02.png');
    button.add(Align, { top: 16, right: 16 });
    this.addChildAtOrder(button, 2);
    Button.addDefaultListener(button, () => {
      this.isEditing = !this.isEditing;
      button.color = this.isEditing ? RED : Color.WHITE;
      // Stored when editing ends, not at each cell, so a whole round of changes costs one write.
      if (!this.isEditing) Loader.setLocalStorage(SAVED, JSON.stringify(this.walkable), true);
    });
  }

  private placeOf(touch: NodeTouch): Vector2 {
    return NodeUtils.coverTouchPos(touch, new Vector2(), this.board);
  }

  private search(touch: NodeTouch): void {
    const { x, y } = this.placeOf(touch);
    // The former way is dropped first, so a search that fails does not leave it on the board.
    this.way.clear();
    // A tap at x 100, y 70 asks for row 2, column 3. The way itself ends at the exact point
    // tapped, not at the middle of the cell.
    const path = this.finder.findPath(0, 0, Math.floor(y / CELL), Math.floor(x / CELL), this.grid);
    if (!path || !this.way.resetPath(path, CELL, 0, 0, x, y)) SuspendTip.add('找不到路径');
    ITimer.callLater(this, this.redraw);
  }

  /** Turns the cell under the finger around, once for each time that the finger comes to it. */
  private edit(touch: NodeTouch, isStart: boolean): void {
    const { x, y } = this.placeOf(touch);
    const [row, column] = [Math.floor(y / CELL), Math.floor(x / CELL)];
    // Moves within one cell are ignored, while a new press counts even on the cell touched last.
    const isSame = row === this.touched.row && column === this.touched.column;
    // Noted before any return, so a finger that leaves the grid and comes back to the same cell
    // turns it again.
    this.touched = { row, column };
    // The optional access covers rows beyond the board; a column beyond it is undefined as well.
    if (!this.isEditing || (isSame && !isStart) || this.walkable[row]?.[column] === undefined) return;
    this.walkable[row][column] = !this.walkable[row][column];
    ITimer.callLater(this, this.redraw);
  }

  /**
   * Paints everything anew from the fields: obstacles filled first, then the white grid lines, and
   * the way last so that it stays visible on top.
   */
  private redraw(): void {
    const { drawing, rows, columns, walkable } = this;
    drawing.clear();
    for (let row = 0; row < rows; row++)
      for (let column = 0; column < columns; column++) if (!walkable[row][column]) drawing.rect(column * CELL, row * CELL, CELL, CELL);
    drawing.fill();
    for (let row = 1; row < rows; row++) this.line(0, row * CELL, WndMgr.sw, row * CELL);
    for (let column = 0; column < columns; column++) this.line(column * CELL, 0, column * CELL, WndMgr.sh);
    drawing.strokeColor = Color.WHITE;
    drawing.stroke();
    const path = this.way.getPath() ?? [];
    // The path is a flat list of pairs with y first, so each pair is swapped here: [16, 48]
    // becomes the point x 48, y 16.
    for (let i = 0; i < path.length; i += 2) drawing.lineTo(path[i + 1], path[i]);
    drawing.strokeColor = new Color(0, 255, 0);
    if (path.length) drawing.stroke();
  }

  private line(x0: number, y0: number, x1: number, y1: number): void {
    this.drawing.moveTo(x0, y0);
    this.drawing.lineTo(x1, y1);
  }
}

/** Cells that were not saved, or not by this window, can be walked on. */
function readSaved(rows: number, columns: number): boolean[][] {
  let saved: unknown;
  try {
    // Nothing stored yet reads as an empty list, which makes every cell free.
    saved = JSON.parse(Loader.getLocalStorage(SAVED, true) ?? '[]');
  } catch {
    console.warn(`unreadable: ${SAVED}`);
  }
  const cells = Array.isArray(saved) ? saved : [];
  // Only a stored `false` blocks a cell. The size follows the present screen: with 20 rows stored
  // and 25 needed, the upper five are free, and surplus rows are dropped.
  return Array.from({ length: rows }, (_, row) => Array.from({ length: columns }, (_, column) => cells[row]?.[column] !== false));
}
