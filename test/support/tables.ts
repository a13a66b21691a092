import { existsSync, readdirSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { threadId } from 'node:worker_threads';
import * as excel from '../../src/data/excel';
import type { AnyTable } from '../../src/data/excelFile';
import type { Columns, Row } from '../../src/data/table';
import { CEExcel } from '../../src/shared/excel_extend/CEExcel';
import { fillTables, rows, type TableData } from '../../tools/tables/rows';

/** All data modules in one file, made anew when one has changed: loading them one by one costs each test file a second. */
async function sampleData(): Promise<TableData[]> {
  const file = resolve('.build/sampleData.mjs');
  const sources = ['assets/tables', 'tools/tables', 'src/data', 'src/shared'].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => statSync(`${folder}/${name}`).mtimeMs),
  );
  if (!existsSync(file) || statSync(file).mtimeMs < Math.max(...sources)) {
    const { rolldown } = await import('rolldown');
    const build = await rolldown({
      input: 'assets/tables/index.ts',
      platform: 'node',
      transform: { define: { DEVELOPMENT: 'true' } },
      onLog: (level, log, next) => level === 'warn' || next(level, log),
    });
    const { output } = await build.generate({ codeSplitting: false });
    await build.close();
    // Others may be reading the file, or making it as well.
    const mine = `${file}.${process.pid}.${threadId}`;
    writeFileSync(mine, output[0].code);
    renameSync(mine, file);
  }
  return (await import(file)).default;
}

const data = await sampleData();
const tables = new Map(Object.values<AnyTable>(excel).map((table) => [table.table, table]));

/** The sample world: all tables filled, all indexes built. Further calls in the same test file change nothing. */
export function loadTables(): void {
  if (CEExcel.loadedIndex) return;
  fillTables(data.map((one) => ({ ...one, table: tables.get(one.table.table) as AnyTable })));
  CEExcel.init();
}

/** Gives a table these rows alone; columns that are left out are 0 or empty. Indexes that stand already don't see it. */
export function setRows<C extends Columns>(table: AnyTable & { readonly columns: C }, list: readonly Partial<Row<C>>[]): void {
  table.dataMap.clear();
  fillTables([rows(table, list)]);
}
