import { ExcelData } from '../../src/data/ExcelData';
import * as excel from '../../src/data/excel';
import type { AnyTable } from '../../src/data/excelFile';
import type { Columns, Row } from '../../src/data/table';
import { CEExcel } from '../../src/shared/excel_extend/CEExcel';
import { fillTables, rows, type TableData } from '../../tools/tables/rows';
import { compiled } from './compiled';

/** Loading the data modules one by one would cost each test file a second. */
const { default: data } = await compiled<{ default: TableData[] }>('assets/tables/index.ts', 'sampleData', [
  'assets/tables',
  'tools/tables',
  'src/data',
  'src/shared',
]);
const tables = new Map(Object.values<AnyTable>(excel).map((table) => [table.table, table]));

/** Their rows alone. */
export const fillSampleTables = (): void =>
  void fillTables(data.map((one) => ({ ...one, table: tables.get(one.table.table) as AnyTable })));

/** The sample world: all tables filled, all indexes built. Further calls in the same test file change nothing. */
export const loadTables = (): void => loadChangedTables(() => {});

/** The same with other rows in some tables: `change` runs before the indexes are built. */
export function loadChangedTables(change: () => void): void {
  if (CEExcel.loadedIndex) return;
  fillSampleTables();
  change();
  CEExcel.init();
  // The loading screen would clear them, and read them anew from a file that isn't there.
  ExcelData.loadedCount = ExcelData.loadMaxCount;
}

/** Gives a table these rows alone; columns that are left out are 0 or empty. Indexes that stand already don't see it. */
export function setRows<C extends Columns>(table: AnyTable & { readonly columns: C }, list: readonly Partial<Row<C>>[]): void {
  table.dataMap.clear();
  fillTables([rows(table, list)]);
}
