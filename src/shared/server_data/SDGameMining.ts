/**
 * The mine of the ability chamber: a window of 8 rows into the ground. What has been dug away is missing from the board. The level of the
 * game is the depth of the upper-most row.
 */
import { MathUtils } from '../../api/math/MathUtils';
import type { HashMap } from '../../api/struct/HashMap';
import { type VenueGame, VenueGameMapItem } from '../../data/struct';
import { random } from '../../engine';
import { E_ItemValueType, E_ResId } from '../enums';
import { CEMiningGame } from '../excel_extend/smallGame';
import { CUSTOMERS } from './SDConnectGame';

export enum GridType {
  Soil = 1,
  /** Takes two digs: the first one leaves soil. */
  Stone = 2,
}

export interface Find {
  readonly resId: number;
  readonly num: number;
}

const CHANCES = 10_000;
/** A dig that opens the lowest row brings up so many new ones. */
const NEW_ROWS = 4;

/** In the order of the table's weights. */
const FINDS: readonly ((crystals: readonly number[]) => Find)[] = [
  (crystals) => ({ resId: E_ResId.SuperCrystal, num: MathUtils.pick(crystals) }),
  () => ({ resId: E_ResId.CoinMin5, num: 1 }),
  () => ({ resId: E_ResId.Pickaxe, num: MathUtils.random(1, 3) }),
  () => ({ resId: E_ResId.Diamond, num: 5 }),
  () => ({ resId: CUSTOMERS, num: MathUtils.random(1, 3) }),
];

export class SDGameMining {
  static readonly ROWS = 8;
  static readonly COLS = 6;

  /** Whether nothing but air lies above the cell or beside it. */
  static isOpen(index: number, map: HashMap<number, VenueGameMapItem>): boolean {
    const { ROWS, COLS } = SDGameMining;
    const [row, col] = [Math.floor(index / COLS), index % COLS];
    if (row === 0) return true;
    const neighbours = [index - COLS, row < ROWS - 1 ? index + COLS : -1, col > 0 ? index - 1 : -1, col < COLS - 1 ? index + 1 : -1];
    return neighbours.some((one) => one >= 0 && !map.get(one));
  }

  static isCanDig(index: number, { map }: VenueGame): boolean {
    return !!map.get(index) && SDGameMining.isOpen(index, map);
  }

  static generateMap(game: VenueGame): void {
    game.clearMapMap(true);
    addRows(game, 0);
  }

  /** What came to light, if anything did. */
  static dig(game: VenueGame, index: number): Find | null {
    const { ROWS, COLS } = SDGameMining;
    const cell = game.getMap(index);
    if (!cell) return null;
    if (cell.getValue(E_ItemValueType.GridType) === GridType.Stone) {
      cell.putValue(E_ItemValueType.GridType, GridType.Soil);
      return null;
    }
    const [resId, num] = [cell.getValue(E_ItemValueType.ResId), cell.getValue(E_ItemValueType.Num)];
    game.removeMap(index, true);
    if (index >= (ROWS - 1) * COLS) rise(game);
    return resId ? { resId, num } : null;
  }
}

function rise(game: VenueGame): void {
  const { ROWS, COLS } = SDGameMining;
  const moved = NEW_ROWS * COLS;
  const kept = game.getMapValues().filter(({ id }) => id >= moved);
  const gone = game.getMapValues().filter(({ id }) => id < moved);
  game.map.clear();
  for (const cell of gone) cell.destroy();
  for (const cell of kept) {
    cell.id -= moved;
    game.putMap(cell.id, cell);
  }
  game.level += NEW_ROWS;
  addRows(game, ROWS - NEW_ROWS);
}

function addRows(game: VenueGame, from: number): void {
  const { ROWS, COLS } = SDGameMining;
  for (let id = from * COLS; id < ROWS * COLS; id++) {
    const depth = game.level + Math.floor(id / COLS);
    const row = CEMiningGame.getConfigByDepthNum(depth);
    if (!row) continue;
    const cell = VenueGameMapItem.create({ id });
    cell.putValue(
      E_ItemValueType.GridType,
      MathUtils.getRandomKeyByWeight([GridType.Soil, GridType.Stone], row.elementalRatio) ?? GridType.Soil,
    );
    if (random() * CHANCES < row.overallResourceRatio) {
      const { resId, num } = (MathUtils.getRandomKeyByWeight(FINDS, row.resourceDistributionWeights) ?? FINDS[0])(row.crystalsCount);
      cell.putValue(E_ItemValueType.ResId, resId);
      cell.putValue(E_ItemValueType.Num, num);
    }
    game.putMap(id, cell);
  }
}
