/** The link game of the therapy room: equal tiles vanish in pairs when a way with at most two turns leads from one to the other. */
import { MathUtils } from '../../api/math/MathUtils';
import { SortUtils } from '../../api/utils/SortUtils';
import { CDConnectGame } from '../../data/excel';
import { random } from '../../engine';

export enum ItemType {
  Normal = 1,
  Mystery = 2,
}

/** A tile is selected or not. */
export enum State {
  IDLE = 0,
  PRESS = 1,
}

/** What mystery tiles hold besides resources, and what stands for customers. */
export const SECONDS = -2;
export const SURPRISE = -1;
export const CUSTOMERS = -3;

export interface ConnectItem {
  readonly type: ItemType;
  readonly resId: number;
  readonly num: number;
}
export interface Spot {
  readonly row: number;
  readonly col: number;
}
/** With a ring of empty cells around the playing area. */
export type ConnectMap = (ConnectItem | null)[][];

const CHANCES = 10_000;
/** Boards without any link are rare; one that has but few tiles may have none at all. */
const MOST_DEALS = 100;

export class SDConnectGame {
  /** A board with a first link to find; null beyond the last level. */
  static generateMapCanOutLine(levelId: number): ConnectMap | null {
    const level = CDConnectGame.getData(levelId);
    if (!level) return null;
    const tiles = drawPairs(level);
    const [rows, cols] = level.mapsize;
    const cells: (ConnectItem | null)[] = [...tiles, ...Array<null>(Math.max(rows * cols - tiles.length, 0)).fill(null)];
    let map: ConnectMap = [];
    for (let deal = 0; deal < MOST_DEALS; deal++) {
      SortUtils.shuffle(cells);
      map = layOut(cells, rows, cols);
      if (SDConnectGame.canEliminate(map)) break;
    }
    return map;
  }

  /** The corners of the shortest way between two equal tiles, both ends included. */
  static connect(map: ConnectMap, first: Spot, second: Spot): Spot[] | null {
    const [a, b] = [map[first.row]?.[first.col], map[second.row]?.[second.col]];
    if (!a || !b || (first.row === second.row && first.col === second.col)) return null;
    return a.type === b.type && a.resId === b.resId ? findWay(map, first, second) : null;
  }

  static canEliminate(map: ConnectMap): boolean {
    const spots = map.flatMap((line, row) => line.flatMap((item, col) => (item ? [{ row, col }] : [])));
    return spots.some((first, i) => spots.slice(i + 1).some((second) => SDConnectGame.connect(map, first, second)));
  }

  static judgeWin(map: ConnectMap): boolean {
    return map.every((line) => line.every((item) => !item));
  }
}

function drawPairs(level: CDConnectGame): ConnectItem[] {
  const { itemGrids, items, itemNums, itemsWeight, probability, mysteryItems, mysteryItemsCount, mysteryItemsWeight } = level;
  return Array.from({ length: Math.floor(itemGrids / 2) }, (): ConnectItem => {
    const isMystery = mysteryItems.length > 0 && random() * CHANCES < probability;
    const [ids, counts, weights] = isMystery ? [mysteryItems, mysteryItemsCount, mysteryItemsWeight] : [items, itemNums, itemsWeight];
    const resId = MathUtils.getRandomKeyByWeight(ids, weights) ?? ids[0];
    return { type: isMystery ? ItemType.Mystery : ItemType.Normal, resId, num: counts[ids.indexOf(resId)] || 1 };
  }).flatMap((item) => [item, item]);
}

function layOut(cells: readonly (ConnectItem | null)[], rows: number, cols: number): ConnectMap {
  return Array.from({ length: rows + 2 }, (_, row) =>
    Array.from({ length: cols + 2 }, (_, col) =>
      row < 1 || row > rows || col < 1 || col > cols ? null : (cells[(row - 1) * cols + col - 1] ?? null),
    ),
  );
}

/** Every way with two turns or less has a part that runs along one row, or one column, between those of the tiles. */
function findWay(map: ConnectMap, a: Spot, b: Spot): Spot[] | null {
  let [shortest, least]: [Spot[] | null, number] = [null, Number.POSITIVE_INFINITY];
  const consider = (c: Spot, d: Spot): void => {
    const way = [a, c, d, b];
    const length = way.slice(1).reduce((sum, spot, i) => sum + distance(way[i], spot), 0);
    if (length < least && way.slice(1).every((spot, i) => isFree(map, way[i], spot, a, b))) [shortest, least] = [way, length];
  };
  for (let row = 0; row < map.length; row++) consider({ row, col: a.col }, { row, col: b.col });
  for (let col = 0; col < map[0].length; col++) consider({ row: a.row, col }, { row: b.row, col });
  return shortest && (shortest as Spot[]).filter((spot, i, way) => i === 0 || distance(way[i - 1], spot) > 0);
}

const distance = (a: Spot, b: Spot): number => Math.abs(a.row - b.row) + Math.abs(a.col - b.col);

/** Whether nothing but the two tiles lies on a straight line. */
function isFree(map: ConnectMap, from: Spot, to: Spot, ...ends: readonly Spot[]): boolean {
  const steps = distance(from, to);
  const [down, right] = [Math.sign(to.row - from.row), Math.sign(to.col - from.col)];
  for (let i = 0; i <= steps; i++) {
    const spot = { row: from.row + down * i, col: from.col + right * i };
    if (map[spot.row][spot.col] && !ends.some((end) => distance(end, spot) === 0)) return false;
  }
  return true;
}
