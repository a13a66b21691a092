// The cells of a venue. Rectangles count from the lower left, diamonds from the top: rows down to the right, columns down
// to the left. Grid space has its axes along both; where it is measured in cells, a whole number is the corner of one.
import { MathUtils } from '../../../api/math/MathUtils';
import { EPFOrientation } from '../../../api/packages/pathfinding/EPFOrientation';
import { JPFNoObstacles } from '../../../api/packages/pathfinding/JPFNoObstacles';
import { PFGrid } from '../../../api/packages/pathfinding/PFGrid';
import { assign } from '../../../api/utils/assign';
import type { SBIZFindPath, VenueActor } from '../../../data/struct_business';
import { type Point, Vector2 } from '../../../engine';

type Spot = readonly [x: number, y: number];

/** Where people go in the mansion, by E_BIZVenueType of the hall that they come from or go to; -1 is the way out. */
export interface MansionPlaces {
  /** Before the doors, with the width and the height over which people spread. */
  readonly enter: Readonly<Record<string, readonly [x: number, y: number, width: number, height: number]>>;
  /** Lines before the halls above the ground, where customers stroll. */
  readonly walk: Readonly<Record<string, readonly [x: number, y: number, width: number]>>;
  /** Stairs, by floor. */
  readonly trans: Readonly<Record<string, readonly Spot[]>>;
  /** Where the special guests stand. */
  readonly npc: readonly Spot[];
  /** Where tips are handed over. */
  readonly tips: readonly [x: number, y: number, width: number, height: number];
  readonly hero: Spot;
  /** Passers-by keep below this height. */
  readonly line: number;
  readonly stroll: readonly [x: number, y: number, width: number, height: number];
}

export interface WalkFile {
  readonly orientation: EPFOrientation;
  readonly originX: number;
  readonly originY: number;
  readonly gridWidth: number;
  readonly gridHeight: number;
  /** A text for each row, row 0 first, with 1 for each cell that can be walked on. */
  readonly rows: readonly string[];
  readonly places?: MansionPlaces;
}

export interface Cell {
  row: number;
  col: number;
}

const inCells = new Vector2();
const cell: Cell = { row: 0, col: 0 };

export class BIZPathFind {
  /** Without a file nothing can be walked on. */
  static init(grid: SBIZFindPath, file: WalkFile | null): void {
    if (file) assign(grid, { originX: file.originX, originY: file.originY, orientation: file.orientation });
    grid.gridWidth = file?.gridWidth ?? 1;
    grid.gridHeight = file?.gridHeight ?? 1;
    grid.walkAble = (file?.rows ?? []).map((row) => Array.from(row, (one) => one === '1'));
    grid.rowCount = grid.walkAble.length;
    grid.colCount = grid.walkAble[0]?.length ?? 0;
    grid.isometricLen = Math.hypot(grid.gridWidth, grid.gridHeight) / 2;
    grid.gridXLen = isDiamond(grid) ? grid.isometricLen : grid.gridWidth;
    grid.gridYLen = isDiamond(grid) ? grid.isometricLen : grid.gridHeight;
    grid.width = grid.colCount * grid.gridXLen;
    grid.height = grid.rowCount * grid.gridYLen;
    const { walkAble } = grid;
    grid.pfGrid = new PFGrid(grid.rowCount, grid.colCount, (row, col) => walkAble[row][col]);
    grid.pfFinding = new JPFNoObstacles();
  }

  /** The file that belongs to the present cells, for the editor. */
  static toFile(venue: VenueActor, file: WalkFile): WalkFile {
    return { ...file, rows: venue.venue.pfInstance.walkAble.map((row) => row.map(Number).join('')) };
  }

  /** The middle of a cell. */
  static getPosByRowCol<P extends Point = Vector2>({ venue }: VenueActor, row: number, col: number, out = new Vector2() as Point as P): P {
    return toVenue(venue.pfInstance, row + 0.5, col + 0.5, out);
  }

  /** The middle of any of the cells, given as pairs of row and column; null without one. */
  static drawPos<P extends Point = Vector2>(venue: VenueActor, cells: readonly number[], out?: P): P | null {
    if (cells.length < 2) return null;
    const at = 2 * MathUtils.random(0, (cells.length >> 1) - 1);
    return BIZPathFind.getPosByRowCol(venue, cells[at], cells[at + 1], out);
  }

  /** Row and column are -1 outside of the grid. Without `out` the result holds until the next call. */
  static getRowCol(venue: VenueActor, point: Point, out: Cell = cell): Cell {
    return BIZPathFind.getRowColAt(venue, point.x, point.y, out);
  }

  /** For those who ask often. A fraction that is read from things of many classes becomes an object. */
  static getRowColAt({ venue }: VenueActor, atX: number, atY: number, out: Cell = cell): Cell {
    const { x, y } = toCells(venue.pfInstance, atX, atY);
    const isInside = isInGrid(venue.pfInstance, y, x);
    out.row = isInside ? Math.floor(y) : -1;
    out.col = isInside ? Math.floor(x) : -1;
    return out;
  }

  static isWalkable(venue: VenueActor, point: Point): boolean {
    const { row, col } = BIZPathFind.getRowCol(venue, point);
    return row >= 0 && venue.venue.pfInstance.walkAble[row][col];
  }

  /** Into grid space; null outside of the grid. */
  static convertPosToPF({ venue }: VenueActor, point: Point): Vector2 | null {
    const grid = venue.pfInstance;
    const { x, y } = toCells(grid, point.x, point.y);
    return isInGrid(grid, y, x) ? new Vector2(x * grid.gridXLen, y * grid.gridYLen) : null;
  }

  static convertPosToWorld({ venue }: VenueActor, { x, y }: Point): Vector2 {
    const grid = venue.pfInstance;
    return toVenue(grid, y / grid.gridYLen, x / grid.gridXLen, new Vector2());
  }

  /** The cells from one place to another, as pairs of row and column; null when there is no way. */
  static findPath(venue: VenueActor, from: Point, to: Point): number[] | null {
    const { pfFinding, pfGrid } = venue.venue.pfInstance;
    const { row, col } = BIZPathFind.getRowCol(venue, from);
    const target = BIZPathFind.getRowCol(venue, to);
    if (row < 0 || target.row < 0) return null;
    return pfFinding.findPath(row, col, target.row, target.col, pfGrid);
  }
}

const isDiamond = ({ orientation }: SBIZFindPath): boolean => orientation !== EPFOrientation.Orthogonal;
const isInGrid = ({ rowCount, colCount }: SBIZFindPath, row: number, col: number): boolean =>
  row >= 0 && row < rowCount && col >= 0 && col < colCount;

export function toVenue<P extends Point>(grid: SBIZFindPath, row: number, col: number, out: P): P {
  const { originX, originY, gridWidth, gridHeight } = grid;
  out.x = originX + (isDiamond(grid) ? ((row - col) * gridWidth) / 2 : col * gridWidth);
  out.y = originY + (isDiamond(grid) ? (-(row + col) * gridHeight) / 2 : row * gridHeight);
  return out;
}

/** Columns as x and rows as y, with fractions. */
function toCells(grid: SBIZFindPath, x: number, y: number): Vector2 {
  const right = (x - grid.originX) / grid.gridWidth;
  const up = (y - grid.originY) / grid.gridHeight;
  return isDiamond(grid) ? inCells.set(-up - right, right - up) : inCells.set(right, up);
}
