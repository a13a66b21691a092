// Loading the configuration as the loading screen does: a slice of tables a frame, then three indexes a frame.
import sample from '../assets/tables';
import { Timer } from '../src/api/timer/Timer';
import { ExcelData } from '../src/data/ExcelData';
import * as excel from '../src/data/excel';
import { type AnyTable, readExcel, type TableRows, writeExcel } from '../src/data/excelFile';
import { list, string, table, u8, u16, u32 } from '../src/data/table';
import { assets } from '../src/engine';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { bench, benchFrames } from './bench';

const numbers = { a: u32, b: u32, c: u32, d: u32, e: u16, f: u16, g: u16, h: u8, i: u8, j: u8 };
const lists = { costId: list(u32), costNum: list(u32), gainId: list(u32), gainNum: list(u32), kinds: list(u8) };
class CDWide extends table('Wide', { id: u32, name: string, text: string, label: string, order: u32, ...numbers, ...lists }) {}

/** Rows as they are in the game: short texts, lists of up to three numbers, keys in order. */
function generated({ columns }: AnyTable, count: number): TableRows {
  // The first declared column is taken as the key, so the order of a table's columns matters here.
  const [key, ...names] = Object.keys(columns);
  // Row 7 gets 7 in a number column and, as 7 % 4 = 3, [7, 7, 7] in a list; row 4 gets an empty
  // list. Numbers stay below 50, which fits even a u8.
  const value = (name: string, i: number): unknown => {
    const { kind } = columns[name];
    const one = kind.endsWith('string') ? `第${i % 200}号` : i % 50;
    return kind.startsWith('list') ? Array.from({ length: i % 4 }, () => one) : one;
  };
  // A u8 key starts again after 256 rows, so row 256 has the key 0 of row 0. Other numeric keys
  // count from 1.
  return Array.from({ length: count }, (_, i) => ({
    [key]: columns[key].kind === 'string' ? `key${i}` : columns[key].kind === 'u8' ? i % 256 : i + 1,
    ...Object.fromEntries(names.map((name) => [name, value(name, i)])),
  }));
}

/**
 * Passes on the whole underlying buffer, which is right only while the written array starts at the
 * beginning of it.
 */
const wide = writeExcel([{ table: CDWide, rows: generated(CDWide, 100_000) }]).buffer as ArrayBuffer;
bench(
  '100,000 rows of 20 columns',
  () => {
    // Each run has to fill an empty map, not replace the rows of the run before.
    CDWide.dataMap.clear();
    for (const { from } of readExcel(wide)) CDWide.load(from);
  },
  { limitMs: 600 },
);
CDWide.dataMap.clear();

function start(file: Uint8Array): () => boolean {
  // Every read hands out a copy, so nothing done to the delivered bytes can change the file.
  assets.source = { kindOf: () => null, read: (_path, _kind, done) => done(new Uint8Array(file)), url: (path) => path };
  // Both counters go back to zero because start is called twice, and the second load must not go
  // on where the first ended.
  ExcelData.loadedCount = 0;
  CEExcel.loadedIndex = 0;
  CEExcel.readExtendLength();
  ExcelData.loadData();
  return () => {
    assets.deliver();
    Timer.sysTimer.update(performance.now());
    if (ExcelData.inLoading) return false;
    // Up to three calls a frame; the first that returns true skips the rest and ends the
    // benchmark.
    return CEExcel.init(true) || CEExcel.init(true) || CEExcel.init(true);
  };
}

benchFrames('the sample data', start(writeExcel(sample)), { limitMs: 30 });
// Generated rows often stand in the place of others, which some indexes complain about.
console.error = () => {};
const tables = Object.values<AnyTable>(excel);
/**
 * Rounded up, so that all tables together have at least 150,000 rows.
 */
const each = Math.ceil(150_000 / tables.length);
benchFrames(
  `150,000 rows in ${tables.length} tables`,
  start(writeExcel(tables.map((one) => ({ table: one, rows: generated(one, each) })))),
  {
    limitMs: 30,
  },
);
