/**
 * The file that holds all configuration tables: a version, the number of tables, and for each its name, the length of
 * its section and the section itself. Names let a client skip tables that it does not know and miss some that it does.
 */
import { Byte } from '../api/struct/Byte';
import type { Columns } from './table';

const VERSION = 1;

/** What loaders and tools need of a table, whatever its columns. */
export interface AnyTable {
  readonly table: string;
  readonly columns: Columns;
  readonly dataMap: { clear(): void };
  readonly prototype: object;
  loading(from: Byte): Generator<void, void>;
}

export type TableRows = readonly Readonly<Record<string, unknown>>[];

export interface Section {
  readonly table: string;
  readonly from: Byte;
}

export function writeExcel(tables: readonly { table: AnyTable; rows: TableRows }[]): Uint8Array {
  const file = new Byte();
  file.writeUint32(VERSION);
  file.writeUint16(tables.length);
  for (const { table, rows } of tables) {
    file.writeString(table.table);
    const lengthAt = file.pos;
    file.writeUint32(0);
    const start = file.pos;
    file.writeInt32(rows.length);
    for (const [name, column] of Object.entries(table.columns)) for (const row of rows) column.write(file, row[name] ?? column.empty());
    const end = file.pos;
    file.pos = lengthAt;
    file.writeUint32(end - start);
    file.pos = end;
  }
  return new Uint8Array(file.__getBuffer().slice(0, file.length));
}

/** The sections in their order, each with a reader of its own, so that a damaged one cannot shift the next. */
export function* readExcel(data: ArrayBuffer): Generator<Section, void> {
  const file = new Byte(data);
  const version = file.readUint32();
  if (version !== VERSION) throw new Error(`the file has version ${version}, not ${VERSION}`);
  for (let left = file.readUint16(); left > 0; left--) {
    const table = file.readString();
    const length = file.readUint32();
    if (length > file.bytesAvailable) throw new Error(`the file ends inside the table ${table}`);
    yield { table, from: new Byte(data.slice(file.pos, file.pos + length)) };
    file.pos += length;
  }
}
