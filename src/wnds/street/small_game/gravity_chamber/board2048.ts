// The board that the player sees: rows of values from 2 on, 0 for an empty cell. A chip merges once in a move.
import { MathUtils } from '../../../../api/math/MathUtils';
import { random } from '../../../../engine';
import { type Cell, cellFrom, type MoveDirection } from '../../../../shared/server_data/SDGame2048';

export interface Step {
  readonly from: Cell;
  readonly to: Cell;
  /** It meets its like there. */
  readonly isMerge: boolean;
}
export type Values = number[][];

const SIZE = 4;
/** The rest are fours. */
const level1Generate = 0.9;
export const TOP_VALUE = 2048;

export const emptyBoard = (): Values => Array.from({ length: SIZE }, () => Array<number>(SIZE).fill(0));

/** Moves everything to one side and tells what went where: first all merges, then all that only slid. */
export function move(values: Values, direction: MoveDirection): Step[] {
  const steps: Step[] = [];
  const at = ({ row, col }: Cell): number => values[row][col];
  for (const isMerge of [true, false])
    for (let line = 0; line < SIZE; line++) {
      const cells = Array.from({ length: SIZE }, (_, distance) => cellFrom(direction, line, distance));
      for (const [i, to] of cells.entries()) {
        const from = cells.slice(i + 1).find((cell) => at(cell) > 0);
        if (!from || (isMerge ? at(to) !== at(from) : at(to) > 0)) continue;
        values[to.row][to.col] = at(from) * (isMerge ? 2 : 1);
        values[from.row][from.col] = 0;
        steps.push({ from, to, isMerge });
      }
    }
  return steps;
}

/** Null on a full board. */
export function addChip(values: Values): Cell | null {
  const free = values.flatMap((line, row) => line.flatMap((value, col) => (value ? [] : [{ row, col }])));
  if (!free.length) return null;
  const cell = MathUtils.pick(free);
  values[cell.row][cell.col] = random() <= level1Generate ? 2 : 4;
  return cell;
}

export const toText = (values: Values): string => JSON.stringify(values.map((line, row) => line.map((n, col) => ({ row, col, n }))));

/** Null for what is no board. */
export function fromText(text: string | null): Values | null {
  try {
    const cells = (JSON.parse(text ?? '') as { n?: unknown }[][]).map((line) => line.map(({ n }) => Number(n)));
    const isChip = (n: number): boolean => n === 0 || (n >= 2 && n <= TOP_VALUE && Number.isInteger(Math.log2(n)));
    return cells.length === SIZE && cells.every((line) => line.length === SIZE && line.every(isChip)) ? cells : null;
  } catch {
    return null;
  }
}
