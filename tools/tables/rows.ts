/**
 * The form of the configuration data: `assets/tables/` holds one module a theme, whose default export is a list of
 *
 *     rows(CDChiefPower, gapless(60, (level) => ({ leavel: level, expendId: [1001], consumeNum: [level * 100] })), {
 *       refers: { expendId: CDItemType },             // each id (0 and -1 mean none) names a row of that table
 *       parallel: [['expendId', 'consumeNum']],       // lists of one length
 *       gapless: ['leavel'],                          // 1, 2, 3 … in the order of the keys; behind a colon a column to group by
 *     })
 *
 * Columns that are left out are 0 or empty. What code takes for granted stands beside the data and is checked with it.
 * Several modules may hold rows of one table, so that each feature brings its own items, gift bags and constants.
 */
import type { HashMap } from '../../src/api/struct/HashMap';
import * as excel from '../../src/data/excel';
import type { AnyTable } from '../../src/data/excelFile';
import type { Columns, Row } from '../../src/data/table';
import { E_JumpType, E_RewardType, type RewardKind } from '../../src/shared/enums';
import { type AnyRow, type Named, questFault, type Tables } from './quests';

interface Rules<C extends Columns> {
  readonly refers?: { readonly [K in keyof C]?: Named };
  readonly parallel?: readonly (readonly (keyof C & string)[])[];
  /** Columns of kinds, ids and counts, in lists or single; each id names a row of its kind's table. Without kinds: resources. */
  readonly rewards?: readonly (readonly [kind: (keyof C & string) | null, id: keyof C & string, count: keyof C & string])[];
  /** Lists of one entry or more, up to so many as their window has places for. */
  readonly places?: { readonly [K in keyof C]?: number };
  readonly gapless?: readonly ((keyof C & string) | `${keyof C & string}:${keyof C & string}`)[];
  /** Other tables in which something belongs to each row: by its columns, and what they are called there. */
  readonly owns?: readonly (readonly [Named, { readonly [K in keyof C]?: string }])[];
  /** Keys that code names. */
  readonly needs?: readonly (number | string)[];
  /** The enumeration of what code has something for: there can be no other keys. */
  readonly known?: Readonly<Record<string, string | number>>;
  /** Anything else: the fault of a row, or nothing. */
  readonly check?: (row: Row<C>, all: readonly Row<C>[]) => string | null | undefined | false;
}

export interface TableData {
  readonly table: AnyTable;
  readonly rows: readonly Readonly<Record<string, unknown>>[];
  readonly rules: Rules<Columns>;
}

export function rows<C extends Columns>(
  table: AnyTable & { readonly columns: C },
  list: readonly Partial<Row<C>>[],
  rules: Rules<C> = {},
): TableData {
  const empty = Object.fromEntries(Object.entries(table.columns).map(([name, column]) => [name, column.empty()]));
  const whole = list.map((row) => ({ ...empty, ...row }));
  return { table, rows: whole, rules: rules as unknown as Rules<Columns> };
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

/** The fault of a constant that is 0: the program would go on with the value that it has for missing rows. */
export const countsAsMissing = ({ param, paramArr }: { param: number; paramArr: readonly number[] }): string | false =>
  !param && !paramArr.length && 'a 0 counts as missing, the program would take a value of its own';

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
} satisfies Record<RewardKind, Named>;

/** What the number that goes with a jump may name; 0 leaves the choice to the jump. */
const JUMPS: Readonly<Record<number, readonly Named[]>> = {
  [E_JumpType.DeviceUnlock]: [excel.CDDevice],
  [E_JumpType.CharityChamberDevice]: [excel.CDDeviceLevel],
  [E_JumpType.SpecialTraining]: [excel.CDVenue, excel.CDDevice],
  [E_JumpType.VenueGame]: [excel.CDVenue],
  [E_JumpType.DeviceProject]: [excel.CDDeviceProject],
  [E_JumpType.Chest]: [excel.CDItemType],
};

/** Columns of jumps, and where their numbers stand: the first one of a list. */
const JUMP_COLUMNS = [
  ['skip', 'param'],
  ['skip', 'windowParam'],
  ['skipWindow', 'skipParam'],
] as const;

const LIMITS: Record<string, [number, number]> = {
  u8: [0, 2 ** 8 - 1],
  i8: [-(2 ** 7), 2 ** 7 - 1],
  u16: [0, 2 ** 16 - 1],
  i16: [-(2 ** 15), 2 ** 15 - 1],
  u32: [0, 2 ** 32 - 1],
  i32: [-(2 ** 31), 2 ** 31 - 1],
  long: [-(2 ** 53), 2 ** 53],
};

type Fault = readonly [column: string, what: string];

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value]);

/** By its key and by its words, which stand in the source: many keys are computed. */
function nameOf(row: AnyRow, key: string): string {
  const words = Object.entries(row).find(([column, value]) => column !== key && typeof value === 'string' && value)?.[1];
  return `row ${row[key]}${words ? ` (${words})` : ''}`;
}

/** What is wrong with the data, a line a fault, naming table, row and column. */
export function faultsIn(data: readonly TableData[]): string[] {
  const faults: string[] = [];
  const tables = new Map<string, Map<unknown, AnyRow>>();
  for (const { table, rows } of data) {
    const [key] = Object.keys(table.columns);
    const known = tables.get(table.table) ?? new Map<unknown, AnyRow>();
    tables.set(table.table, known);
    for (const row of rows) {
      if (known.has(row[key])) faults.push(`${table.table}, ${nameOf(row, key)}: the key stands twice`);
      known.set(row[key], row);
    }
  }
  for (const one of data) {
    const [key] = Object.keys(one.table.columns);
    for (const row of one.rows)
      for (const [column, what] of [...valueFaults(one, row), ...ruleFaults(one, row, tables)])
        faults.push(`${one.table.table}, ${nameOf(row, key)}, ${column}: ${what}`);
    for (const fault of tableFaults(one, tables)) faults.push(`${one.table.table}${fault}`);
  }
  return faults;
}

function* valueFaults({ table }: TableData, row: AnyRow): Generator<Fault> {
  for (const [name, value] of Object.entries(row)) {
    const kind = table.columns[name]?.kind;
    if (!kind) {
      yield [name, 'there is no such column'];
      continue;
    }
    const [low, high] = LIMITS[kind.replace('list of ', '')] ?? [];
    if (low === undefined) continue;
    for (const one of listOf(value) as number[])
      if (!Number.isInteger(one) || one < low || one > high) yield [name, `${one} is no whole number from ${low} to ${high}`];
  }
}

function* ruleFaults({ rows, rules }: TableData, row: AnyRow, tables: Tables): Generator<Fault> {
  for (const [column, target] of Object.entries(rules.refers ?? {}) as [string, Named][])
    for (const one of listOf(row[column]))
      if (one !== 0 && one !== -1 && one !== '' && !tables.get(target.table)?.has(one)) yield [column, `${target.table} has no row ${one}`];
  for (const columns of rules.parallel ?? []) {
    const lengths = columns.map((column) => (row[column] as unknown[]).length);
    if (new Set(lengths).size > 1) yield [columns.join(', '), `lists of ${lengths.join(', ')} entries`];
  }
  for (const [column, most] of Object.entries(rules.places ?? {}) as [string, number][]) {
    const { length } = row[column] as unknown[];
    if (!length || length > most) yield [column, `${length} entries, the window shows ${most > 1 ? `1 to ${most}` : 1}`];
  }
  for (const [kind, id, count] of rules.rewards ?? []) {
    const ids = listOf(row[id]);
    const kinds = kind ? listOf(row[kind]) : ids.map(() => E_RewardType.Res);
    if (kinds.length !== ids.length || listOf(row[count]).length !== ids.length) yield [id, 'kinds, ids and counts are not as many'];
    for (const [i, one] of ids.entries()) {
      const target = REWARDS[kinds[i] as number]?.table ?? `kind ${kinds[i]}`;
      if (one && !tables.get(target)?.has(one)) yield [id, `${target} has no row ${one}`];
    }
  }
  for (const [jump, about] of JUMP_COLUMNS) {
    const targets = JUMPS[row[jump] as number];
    const one = listOf(row[about])[0];
    if (one && targets && !targets.some(({ table }) => tables.get(table)?.has(one)))
      yield [about, `${E_JumpType[row[jump] as number]} wants a row of ${targets.map(({ table }) => table).join(' or ')}, not ${one}`];
  }
  for (const [{ table }, columns] of rules.owns ?? []) {
    const isOwn = (other: AnyRow): boolean =>
      Object.entries(columns).every(([here, there]) => listOf(row[here]).includes(other[there as string]));
    if (![...(tables.get(table)?.values() ?? [])].some(isOwn)) yield [Object.keys(columns).join(', '), `nothing in ${table} belongs to it`];
  }
  const quest = questFault(row, tables);
  if (quest) yield ['questType', quest];
  const fault = rules.check?.(row as Row<Columns>, rows as Row<Columns>[]);
  if (fault) yield ['check', fault];
}

function* tableFaults({ table, rows, rules }: TableData, tables: Tables): Generator<string> {
  const [key] = Object.keys(table.columns);
  for (const needed of rules.needs ?? []) if (!tables.get(table.table)?.has(needed)) yield `: row ${needed} is missing, code names it`;
  for (const row of rules.known ? rows : []) if (!rules.known?.[String(row[key])]) yield `: row ${row[key]} is nothing that code knows`;
  for (const rule of rules.gapless ?? []) {
    const [column, group] = rule.split(':');
    const groupOf = (row: AnyRow): string => (group ? `, ${group} ${row[group]}` : '');
    for (const of of new Set(rows.map(groupOf))) {
      // Running totals follow the keys, so the numbers have to rise with them.
      const members = rows.filter((row) => groupOf(row) === of).sort((a, b) => ((a[key] as number) < (b[key] as number) ? -1 : 1));
      const wrong = [...new Set(members.map((row) => row[column]))].findIndex((number, i) => number !== i + 1);
      if (wrong >= 0) yield `${of}, ${column}: ${wrong + 1} is missing or out of order`;
    }
  }
}
