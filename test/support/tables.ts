import data from '../../assets/tables';
import type { Columns, Row } from '../../src/data/table';
import { CEExcel } from '../../src/shared/excel_extend/CEExcel';
import { fillTables, rows } from '../../tools/tables/rows';

/** The sample world: all tables filled, all indexes built. Further calls in the same test file change nothing. */
export function loadTables(): void {
  if (CEExcel.loadedIndex) return;
  fillTables(data);
  CEExcel.init();
}

/** Gives a table these rows alone; columns that are left out are 0 or empty. Indexes that stand already don't see it. */
export function setRows<C extends Columns>(
  table: { readonly table: string; readonly columns: C; readonly dataMap: { clear(): void } },
  list: readonly Partial<Row<C>>[],
): void {
  table.dataMap.clear();
  fillTables([rows(table, list)]);
}
