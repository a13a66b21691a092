/**
 * The tile game of the bathroom. Floors lie upon each other, 0 on top, each shifted by half a tile against its neighbours: even
 * floors have a row and a column less. All places of a board are numbered through.
 */
import { MathUtils } from '../../api/math/MathUtils';
import { HashMap } from '../../api/struct/HashMap';
import { SortUtils } from '../../api/utils/SortUtils';
import { CDHotspringGame } from '../../data/excel';
import { type VenueGame, VenueGameMapItem } from '../../data/struct';
import { E_ItemValueType } from '../enums';

export interface TilePos {
  readonly row: number;
  readonly col: number;
  readonly floor: number;
}

/** What a tile hides. */
export enum E_RewardType {
  Normal = 1,
  Mystery = 2,
}

type Board = HashMap<number, VenueGameMapItem>;

const GROUP = 3;
const MOST_TAKEN = 7;
/** So many tiles above hide what lies beneath. */
export const HIDING = 4;

/** Places of an even floor and of a pair of floors. */
const sizes = (rows: number, cols: number): [even: number, pair: number] => {
  const even = (rows - 1) * (cols - 1);
  return [even, even + rows * cols];
};

export class SDGame3Tiles {
  static getMaxTempCount(): number {
    return MOST_TAKEN;
  }

  static calIndexByPos({ row, col, floor }: TilePos, rows: number, cols: number): number {
    if (floor < 0) return 0;
    const [even, pair] = sizes(rows, cols);
    const start = pair * Math.floor(floor / 2);
    return start + (floor % 2 ? even + row * cols + col : row * (cols - 1) + col);
  }

  static calPosByIndex(index: number, rows: number, cols: number): TilePos {
    const [even, pair] = sizes(rows, cols);
    const floor = Math.floor(index / pair) * 2;
    const place = index % pair;
    if (place < even) return { row: Math.floor(place / (cols - 1)), col: place % (cols - 1), floor };
    return { row: Math.floor((place - even) / cols), col: (place - even) % cols, floor: floor + 1 };
  }

  /** How many tiles lie on a place; `HIDING` or more when nothing of it can be seen. */
  static getCoverCount({ row, col, floor }: TilePos, rows: number, cols: number, isThere: (index: number) => boolean): number {
    let count = 0;
    for (let above = floor - 1; above >= 0; above--) {
      const isEven = above % 2 === 0;
      const has = (r: number, c: number): boolean =>
        r >= 0 &&
        c >= 0 &&
        r < (isEven ? rows - 1 : rows) &&
        c < (isEven ? cols - 1 : cols) &&
        isThere(SDGame3Tiles.calIndexByPos({ row: r, col: c, floor: above }, rows, cols));
      if ((floor - above) % 2 === 0) count += has(row, col) ? HIDING : 0;
      else {
        const [top, left] = isEven ? [row - 1, col - 1] : [row, col];
        for (const r of [top, top + 1]) for (const c of [left, left + 1]) if (has(r, c)) count++;
      }
    }
    return count;
  }

  static isCanTake(index: number, { level, map }: VenueGame): boolean {
    const [rows, cols] = CDHotspringGame.getData(level)?.mapsize ?? [];
    if (!rows || !map.get(index)) return false;
    return SDGame3Tiles.getCoverCount(SDGame3Tiles.calPosByIndex(index, rows, cols), rows, cols, (one) => !!map.get(one)) === 0;
  }

  /** A new board: each three tiles in a row hold the same. */
  static generateMap(levelId: number): Board | null {
    const level = CDHotspringGame.getData(levelId);
    if (!level) return null;
    const { mapsize, itemGrids, items, itemNums, itemsWeight, mysteryNum } = level;
    const [rows, cols] = mapsize;
    const places = itemGrids.flatMap((tiles, floor) => {
      const start = SDGame3Tiles.calIndexByPos({ row: 0, col: 0, floor }, rows, cols);
      const end = SDGame3Tiles.calIndexByPos({ row: 0, col: 0, floor: floor + 1 }, rows, cols);
      return MathUtils.getRandomListByRange(start, end, tiles) ?? [];
    });
    const mysteries = MathUtils.getRandomListByLength(Math.floor(places.length / GROUP), mysteryNum) ?? [];
    const board: Board = new HashMap();
    for (let i = 0; i < places.length; i += GROUP) {
      const isMystery = mysteries.includes(i / GROUP);
      const kind = MathUtils.getRandomKeyByWeight(items, itemsWeight) ?? 0;
      for (const id of places.slice(i, i + GROUP)) {
        const cell = VenueGameMapItem.create({ id });
        cell.putValue(E_ItemValueType.RewardType, isMystery ? E_RewardType.Mystery : E_RewardType.Normal);
        if (!isMystery) {
          cell.putValue(E_ItemValueType.ResId, kind);
          cell.putValue(E_ItemValueType.Num, itemNums[items.indexOf(kind)] || 1);
        }
        board.put(id, cell);
      }
    }
    return board;
  }

  /** The same tiles, dealt anew to the same places. */
  static resetMap(board: Board): Board {
    const cells = [...board.getValues()];
    SortUtils.shuffle(cells);
    const dealt: Board = new HashMap();
    for (const [i, id] of board.getKeys().entries()) {
      cells[i].id = id;
      dealt.put(id, cells[i]);
    }
    return dealt;
  }
}
