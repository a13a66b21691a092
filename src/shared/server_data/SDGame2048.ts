/** The game of doubling chips on tile levels: 0 is an empty cell, 1 a 2, 2 a 4 and so on. */
import { MathUtils } from '../../api/math/MathUtils';
import { random } from '../../engine';

export enum MoveDirection {
  Up = 1,
  Down = 2,
  Left = 3,
  Right = 4,
}

export interface Cell {
  readonly row: number;
  readonly col: number;
}
export interface Tile {
  readonly pos: Cell;
  readonly level: number;
}
/**
 * The tile that another one merges into has no entry of its own, since it stays where it is.
 */
export interface MoveRecord {
  /** The tiles that moved, before and after, side by side. */
  readonly from: Tile[];
  readonly to: Tile[];
  /**
   * Set by `move` alone; the record of `push` comes without it.
   */
  newItem?: Tile | null;
}
type Levels = number[][];

const SIZE = 4;
const SMALL_TILE_CHANCE = 0.9;
const RULE = '-'.repeat(25);

/** The cell at a distance from the side that tiles move to, in a row or column. */
export function cellFrom(direction: MoveDirection, line: number, distance: number, size = SIZE): Cell {
  // Distance 0 is the side itself: for Down on a board of 4 it gives row 3, and distance 3 gives
  // row 0.
  const place = direction === MoveDirection.Down || direction === MoveDirection.Right ? size - 1 - distance : distance;
  return direction === MoveDirection.Left || direction === MoveDirection.Right ? { row: line, col: place } : { row: place, col: line };
}

/** Whether a cell is empty, or two neighbours are alike. */
export const canMove = (map: readonly (readonly number[])[]): boolean =>
  map.some((line, row) => line.some((one, col) => !one || one === line[col + 1] || one === map[row + 1]?.[col]));

export class SDGame2048 {
  map: Levels = [];

  constructor() {
    this.generateMap();
  }

  generateMap(): void {
    // Each row gets an array of its own, because tiles are written in place and a shared row would
    // change all four.
    this.map = Array.from({ length: SIZE }, () => Array<number>(SIZE).fill(0));
    this.generateNewTile();
    this.generateNewTile();
  }

  generateNewTile(): Tile | null {
    // Lists the empty cells first, so one draw is enough and a full board gives null.
    const free = this.map.flatMap((line, row) => line.flatMap((level, col) => (level ? [] : [{ row, col }])));
    if (!free.length) return null;
    const pos = MathUtils.pick(free);
    const level = this.generateRandomLevel();
    this.map[pos.row][pos.col] = level;
    return { pos, level };
  }

  generateRandomLevel(): number {
    return random() <= SMALL_TILE_CHANCE ? 1 : 2;
  }

  canMove(): boolean {
    return canMove(this.map);
  }

  /** Null when nothing moves. */
  move(direction: MoveDirection): MoveRecord | null {
    const record = push(this.map, direction);
    // The new tile comes only after a push that changed something, so a move against a blocked
    // side costs nothing.
    if (record) record.newItem = this.generateNewTile();
    return record;
  }

  /**
   * Changes the map it is given and adds no new tile, unlike `move`.
   */
  moveUp(map: Levels): MoveRecord | null {
    return push(map, MoveDirection.Up);
  }

  moveDown(map: Levels): MoveRecord | null {
    return push(map, MoveDirection.Down);
  }

  moveLeft(map: Levels): MoveRecord | null {
    return push(map, MoveDirection.Left);
  }

  moveRight(map: Levels): MoveRecord | null {
    return push(map, MoveDirection.Right);
  }

  printBoard(): void {
    const rows = this.map.map((line) => `|${line.map((level) => ` ${(level ? String(level) : '').padStart(4)} |`).join('')}`);
    console.debug([RULE, ...rows.flatMap((row) => [row, RULE])].join('\n'));
  }
}

/** A merged tile may merge again in the same move. */
function push(map: Levels, direction: MoveDirection): MoveRecord | null {
  const record: MoveRecord = { from: [], to: [] };
  for (let line = 0; line < SIZE; line++) {
    const cell = (distance: number): Cell => cellFrom(direction, line, distance);
    const levelAt = (distance: number): number => map[cell(distance).row][cell(distance).col];
    const put = (distance: number, level: number): void => {
      map[cell(distance).row][cell(distance).col] = level;
    };
    // Goes outward from the side, so the tiles nearer to it have settled before the next one
    // slides. The tile at distance 0 has nowhere to go.
    for (let start = 1; start < SIZE; start++) {
      const level = levelAt(start);
      if (!level) continue;
      let end = start;
      while (end > 0 && !levelAt(end - 1)) end--;
      // From the side, 1 1 2 0 becomes 2 0 2 0, then the second 2 slides up to the first and makes
      // 3 0 0 0.
      const merges = end > 0 && levelAt(end - 1) === level;
      if (merges) end--;
      // A tile that stays leaves no entry, which is how an unchanged board ends in null.
      if (end === start) continue;
      put(start, 0);
      put(end, merges ? level + 1 : level);
      record.from.push({ pos: cell(start), level });
      // Read after the write, so a merged tile is recorded with its raised level.
      record.to.push({ pos: cell(end), level: levelAt(end) });
    }
  }
  return record.from.length ? record : null;
}
