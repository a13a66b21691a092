import { expect, test, vi } from 'vitest';
import data from '../../assets/tables';
import { CEExcel } from '../../src/shared/excel_extend/CEExcel';
import { faultsIn } from '../../tools/tables/rows';
import { loadTables } from '../support/tables';

test('references and assumptions of the sample data hold', () => {
  expect(faultsIn(data)).toEqual([]);
});

test('every index is there and builds over the sample data without a complaint', () => {
  const complaints = vi.spyOn(console, 'error');
  const start = performance.now();
  loadTables();
  console.log(performance.now() - start);
  expect(complaints.mock.calls).toEqual([]);
  expect(CEExcel.failed).toEqual([]);
  expect(CEExcel.EXTEND_EXCEL.flatMap((index, i) => (index ? [] : [i + 1]))).toEqual([]);
});
