/**
 * The form of the configuration data: `assets/tables/` holds one module a theme, whose default export is a list of
 *
 *     rows(CDChiefPower, gapless(60, (level) => ({ leavel: level, expendId: [1001], consumeNum: [level * 100] })), {
 *       refers: { expendId: CDItemType },             // each id (0 and -1 mean none) names a row of that table
 *       parallel: [['expendId', 'consumeNum']],       // lists of one length
 *       gapless: ['leavel'],                          // values from 1 without gaps; behind a colon a column to group by
 *     })
 *
 * Columns that are left out are 0 or empty. What code takes for granted stands beside the data and is checked with it.
 * Several modules may hold rows of one table, so that each feature brings its own items, gift bags and constants.
 */
import type { HashMap } from '../../src/api/struct/HashMap';
import * as excel from '../../src/data/excel';
import type { AnyTable } from '../../src/data/excelFile';
import type { Columns, Row, Table } from '../../src/data/table';
import { E_RewardType } from '../../src/shared/enums';

interface Named {
  readonly table: string;
}

interface Rules<C extends Columns> {
  readonly refers?: { readonly [K in keyof C]?: Named };
  readonly parallel?: readonly (readonly (keyof C & string)[])[];
  /** Columns of kinds, ids and counts, in lists or single; each id names a row of its kind's table. Without kinds: resources. */
  readonly rewards?: readonly (readonly [kind: (keyof C & string) | null, id: keyof C & string, count: keyof C & string])[];
  readonly gapless?: readonly ((keyof C & string) | `${keyof C & string}:${keyof C & string}`)[];
  /** Keys that code names. */
  readonly needs?: readonly (number | string)[];
  /** Anything else: the fault of a row, or nothing. */
  readonly check?: (row: Row<C>, all: readonly Row<C>[]) => string | null | undefined | false;
}

export interface TableData {
  readonly table: AnyTable;
  readonly rows: readonly Readonly<Record<string, unknown>>[];
  readonly rules: Rules<Columns>;
}

export function rows<C extends Columns>(
  table: { readonly table: string; readonly columns: C },
  list: readonly Partial<Row<C>>[],
  rules: Rules<C> = {},
): TableData {
  const columns = Object.entries(table.columns);
  const whole = list.map((row) => Object.fromEntries(columns.map(([name, column]) => [name, row[name] ?? column.empty()])));
  return { table: table as unknown as Table<number, Columns>, rows: whole, rules: rules as unknown as Rules<Columns> };
}

/** Puts the data into its tables without the way over a file. The rows become the tables' own. */
export function fillTables(data: readonly TableData[]): void {
  for (const { table, rows } of data) {
    const key = Object.keys(table.columns)[0];
    const map = table.dataMap as unknown as HashMap<number | string, object>;
    for (const row of rows) map.put(row[key] as number | string, Object.setPrototypeOf(row, table.prototype as object));
  }
}

/** Rows from 1 to `count`, each made from its number. */
export const gapless = <R>(count: number, row: (number: number) => R): R[] => Array.from({ length: count }, (_, i) => row(i + 1));

/** Where the id of a reward is looked up, by its kind (`E_RewardType`). */
const REWARDS: Readonly<Record<number, Named>> = {
  [E_RewardType.Res]: excel.CDItemType,
  [E_RewardType.Hero]: excel.CDHeroBase,
  [E_RewardType.Weapon]: excel.CDPlayerWeapon,
  [E_RewardType.UnlockCustomer]: excel.CDCustomer,
  [E_RewardType.Gift]: excel.CDGiftBag,
  [E_RewardType.RecruitmentCustomer]: excel.CDCustomer,
  [E_RewardType.SelectGiftPackage]: excel.CDFreeSelect,
  [E_RewardType.AvatarFrame]: excel.CDHeadFrameUnlock,
  [E_RewardType.Title]: excel.CDTitleUnlock,
  [E_RewardType.HeroEquipment]: excel.CDEquipBasic,
  [E_RewardType.PlayerSkin]: excel.CDPlayerSkin,
  [E_RewardType.MansionSkin]: excel.CDMansionSkin,
};

const LIMITS: Record<string, [number, number]> = {
  u8: [0, 2 ** 8 - 1],
  i8: [-(2 ** 7), 2 ** 7 - 1],
  u16: [0, 2 ** 16 - 1],
  i16: [-(2 ** 15), 2 ** 15 - 1],
  u32: [0, 2 ** 32 - 1],
  i32: [-(2 ** 31), 2 ** 31 - 1],
  long: [-(2 ** 53), 2 ** 53],
};

/** What is wrong with the data, a line a fault, naming table, row and column. */
export function faultsIn(data: readonly TableData[]): string[] {
  const faults: string[] = [];
  const keysOf = new Map<string, Set<unknown>>();
  for (const { table, rows } of data) {
    const key = Object.keys(table.columns)[0];
    const keys = keysOf.get(table.table) ?? new Set<unknown>();
    for (const row of rows) {
      if (keys.has(row[key])) faults.push(`${table.table}, row ${row[key]}: the key stands twice`);
      keys.add(row[key]);
    }
    keysOf.set(table.table, keys);
  }
  for (const { table, rows, rules } of data) {
    const names = Object.keys(table.columns);
    const say = (row: Readonly<Record<string, unknown>>, column: string, fault: string) =>
      faults.push(`${table.table}, row ${row[names[0]]}, ${column}: ${fault}`);
    for (const row of rows) {
      for (const name of names) {
        const { kind } = table.columns[name];
        const limits = LIMITS[kind.replace('list of ', '')];
        const values = [row[name]].flat();
        if (limits)
          for (const v of values)
            if (!Number.isInteger(v) || (v as number) < limits[0] || (v as number) > limits[1]) say(row, name, `${v} is no ${kind}`);
        const target = rules.refers?.[name];
        if (!target) continue;
        const known = keysOf.get(target.table);
        for (const v of values) if (v !== 0 && v !== -1 && v !== '' && !known?.has(v)) say(row, name, `${target.table} has no row ${v}`);
      }
      for (const group of rules.parallel ?? []) {
        const lengths = group.map((name) => (row[name] as unknown[]).length);
        if (new Set(lengths).size > 1) say(row, group.join(', '), `lists of ${lengths.join(', ')} entries`);
      }
      for (const [kind, id, count] of rules.rewards ?? []) {
        const ids = [row[id]].flat() as number[];
        const kinds = kind ? ([row[kind]].flat() as number[]) : ids.map(() => E_RewardType.Res);
        if (kinds.length !== ids.length || [row[count]].flat().length !== ids.length) say(row, id, 'kinds, ids and counts are not as many');
        for (const [i, one] of ids.entries()) {
          const target = REWARDS[kinds[i]] as Named | undefined;
          if (one && !(target && keysOf.get(target.table)?.has(one)))
            say(row, id, `${target?.table ?? `kind ${kinds[i]}`} has no row ${one}`);
        }
      }
      const fault = rules.check?.(row as Row<Columns>, rows as Row<Columns>[]);
      if (fault) say(row, 'check', fault);
    }
    for (const needed of rules.needs ?? [])
      if (!keysOf.get(table.table)?.has(needed)) faults.push(`${table.table}: row ${needed} is missing, code names it`);
    for (const rule of rules.gapless ?? []) {
      const [column, group] = rule.split(':');
      const numbers = new Map<unknown, Set<unknown>>();
      for (const row of rows) {
        const of = group ? row[group] : '';
        numbers.set(of, (numbers.get(of) ?? new Set()).add(row[column]));
      }
      for (const [of, found] of numbers) {
        for (let i = 1; i <= found.size; i++)
          if (!found.has(i)) faults.push(`${table.table}${group ? `, ${group} ${of}` : ''}, ${column}: ${i} is missing`);
      }
    }
  }
  return faults;
}
