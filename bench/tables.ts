import { readExcel, writeExcel } from '../src/data/excelFile';
import { list, string, table, u16, u32 } from '../src/data/table';
import { bench } from './bench';

/** 20 columns of the usual kinds. */
const columns = {
  id: u32, name: string, kind: u16, level: u16, text: string, costId: list(u32), costNum: list(u32), gainId: list(u32), gainNum: list(u32),
  a: u32, b: u32, c: u32, d: u32, e: u32, f: u32, g: u16, h: u16, i: u16, j: u16, k: u16,
} as const;
class CDBig extends table('Big', columns) {}
const rows = Array.from({ length: 100_000 }, (_, id) => ({
  ...new CDBig(), id, name: `第${id}行`, kind: id % 7, level: id % 100, text: '说明', costId: [1001], costNum: [id], gainId: [1, 2], gainNum: [3, 4],
}));
const file = writeExcel([{ table: CDBig, rows }]);
console.log(file.length);
bench('100,000 rows of 20 columns', () => {
  CDBig.dataMap.clear();
  for (const s of readExcel(file.buffer as ArrayBuffer)) CDBig.load(s.from);
}, { limitMs: 400 });
