/**
 * Configuration tables. A table is declared once, as its columns in the order of the file; its class, the types of its
 * rows, the column numbers and the reader follow from that:
 *
 *     export class CDChiefPower extends table('ChiefPower', {
 *       leavel: u8,                // key
 *       expendId: list(u32),       // what a level costs, beside consumeNum
 *       consumeNum: list(u32),
 *     }) {}
 *
 * The first column is the key. Rows are shared by everybody who reads them: nobody writes to them.
 */
import type { Byte } from '../api/struct/Byte';
import { HashMap } from '../api/struct/HashMap';

export interface Column<V> {
  /** A new value for each row, since lists are not shared. */
  readonly empty: () => V;
  readonly read: (from: Byte) => V;
  write(to: Byte, value: V): void;
  /** Fewest bytes that a value takes in the file. */
  readonly bytes: number;
  /** What stands in the data, for tools that check it. */
  readonly kind: string;
}

function numbers(kind: string, bytes: number, read: (from: Byte) => number, write: (to: Byte, value: number) => void): Column<number> {
  return { kind, bytes, read, write, empty: () => 0 };
}

export const u8 = numbers(
  'u8',
  1,
  (b) => b.readUint8(),
  (b, v) => b.writeUint8(v),
);
export const i8 = numbers(
  'i8',
  1,
  (b) => b.readInt8(),
  (b, v) => b.writeInt8(v),
);
export const u16 = numbers(
  'u16',
  2,
  (b) => b.readUint16(),
  (b, v) => b.writeUint16(v),
);
/** Two's complement: the writer has no signed form of its own. */
export const i16 = numbers(
  'i16',
  2,
  (b) => b.readInt16(),
  (b, v) => b.writeUint16(v & 0xffff),
);
export const u32 = numbers(
  'u32',
  4,
  (b) => b.readUint32(),
  (b, v) => b.writeUint32(v),
);
export const i32 = numbers(
  'i32',
  4,
  (b) => b.readInt32(),
  (b, v) => b.writeInt32(v),
);
export const long = numbers(
  'long',
  8,
  (b) => b.readLongNumber(),
  (b, v) => b.writeLongNumber(v),
);
export const string: Column<string> = {
  kind: 'string',
  bytes: 2,
  read: (b) => b.readString(),
  write: (b, v) => b.writeString(v),
  empty: () => '',
};

export function list<V>(of: Column<V>): Column<V[]> {
  return {
    kind: `list of ${of.kind}`,
    bytes: 4,
    empty: () => [],
    read(from) {
      const count = countOf(from, of.bytes);
      // Pushing to an empty list would reserve room for 17 values.
      const values = new Array<V>(count);
      for (let i = 0; i < count; i++) values[i] = of.read(from);
      return values;
    },
    write(to, values) {
      to.writeInt32(values.length);
      for (const value of values) of.write(to, value);
    },
  };
}

/** Reads a count and refuses one that the rest of the file cannot hold, before anything is made for it. */
function countOf(from: Byte, bytesEach: number): number {
  const count = Math.max(0, from.readInt32());
  if (count * bytesEach > from.bytesAvailable) throw new Error(`${count} entries do not fit in the ${from.bytesAvailable} bytes left`);
  return count;
}

export type Columns = Readonly<Record<string, Column<unknown>>>;
export type Row<C extends Columns> = { -readonly [K in keyof C]: C[K] extends Column<infer V> ? V : never };
type ColumnNumbers<C extends Columns> = { readonly [K in keyof C | 'EnumCount']: number };

interface TableRow {
  /** Column by number; undefined beyond the columns. */
  getAttr(column: number): unknown;
  setAttr(column: number, value: unknown): void;
}

export interface Table<Key extends number | string, C extends Columns> {
  new (): Row<C> & TableRow;
  /** Name of the table in the configuration file. */
  readonly table: string;
  readonly columns: C;
  /** Columns by name, in order: `CDHeroAdvance.index.expendMyself + 2`. */
  readonly index: ColumnNumbers<C>;
  readonly dataMap: HashMap<Key, Row<C> & TableRow>;
  getData<T>(this: new () => T, key: Key | null | undefined): T | null;
  load(from: Byte): void;
  /** Loads in small steps, so that a caller can spread a table over frames. */
  loading(from: Byte): Generator<void, void>;
}

/** Values read between two steps of `loading`: far below a millisecond. */
const STEP = 4000;

function declare<Key extends number | string, C extends Columns>(name: string, columns: C): Table<Key, C> {
  const names = Object.keys(columns);
  const index: Record<string, number> = {};
  for (const [i, column] of names.entries()) index[column] = i;
  index.EnumCount = names.length;
  const smallest = names.reduce((sum, column) => sum + columns[column].bytes, 0);

  class TableClass {
    static readonly table = name;
    static readonly columns = columns;
    static readonly index = index;
    static readonly dataMap = new HashMap<Key, TableClass>();

    constructor() {
      // Fields set through a computed name would put the object into the engine's slow form.
      for (const column of names)
        Reflect.defineProperty(this, column, { value: columns[column].empty(), writable: true, enumerable: true, configurable: true });
    }

    getAttr(column: number): unknown {
      return (this as unknown as Record<string, unknown>)[names[column]];
    }

    setAttr(column: number, value: unknown): void {
      if (column in names) (this as unknown as Record<string, unknown>)[names[column]] = value;
    }

    static getData(key: Key | null | undefined): TableClass | null {
      return TableClass.dataMap.get(key);
    }

    static load(from: Byte): void {
      for (const _ of TableClass.loading.call(this, from));
    }

    static *loading(this: typeof TableClass, from: Byte): Generator<void, void> {
      const count = countOf(from, smallest);
      // Copies of plain data are made at a fraction of the constructor's price, and smaller than what it makes.
      const first: object = JSON.parse(JSON.stringify(new this()));
      const rows: Record<string, unknown>[] = [];
      for (let i = 0; i < count; i++) {
        rows.push(Object.setPrototypeOf({ ...first }, this.prototype));
        if (i % STEP === STEP - 1) yield;
      }
      let read = 0;
      for (const column of names) {
        const { read: next } = columns[column];
        const isKey = column === names[0];
        for (const row of rows) {
          row[column] = next(from);
          if (isKey) this.dataMap.put(row[column] as Key, row as unknown as TableClass);
          if (++read % STEP === 0) yield;
        }
      }
    }
  }
  return TableClass as unknown as Table<Key, C>;
}

export function table<const C extends Columns>(name: string, columns: C): Table<number, C> {
  return declare(name, columns);
}

/** A table whose first column is a text. */
export function textTable<const C extends Columns>(name: string, columns: C): Table<string, C> {
  return declare(name, columns);
}
