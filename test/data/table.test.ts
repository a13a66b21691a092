/*
 * Declares two small tables, writes their rows into bytes by hand and loads them back. section
 * puts the row count first and then column after column, the layout that load expects. Both tables
 * share one buffer, so the second is read correctly only if the first stops exactly at its own
 * end.
 */
import { expect, test } from 'vitest';
import { Byte } from '../../src/api/struct/Byte';
import { i16, list, string, table, textTable, u8, u32 } from '../../src/data/table';

class CDThing extends table('Thing', { id: u32, shift: i16, counts: list(u8), name: string }) {}
class CDWord extends textTable('Word', { word: string, amount: u8 }) {}

/** Column after column, as the exporter writes them. */
function section(columns: { write(to: Byte, value: never): void }[], rows: unknown[][]): Byte {
  const bytes = new Byte();
  bytes.writeInt32(rows.length);
  for (const [i, column] of columns.entries()) for (const row of rows) column.write(bytes, row[i] as never);
  return bytes;
}

test('tables that follow each other are read column by column and found by key', () => {
  const bytes = section(Object.values(CDThing.columns), [
    [5, -7, [], 'five'],
    [1, 300, [1, 2], '一'],
    [7, 0, [9], 'first'],
    [7, 0, [], 'later'],
  ]);
  const second = section(Object.values(CDWord.columns), [
    ['b', 2],
    ['a', 1],
  ]);
  // Only the written part is appended, since the buffer behind it may be longer.
  bytes.writeArrayBuffer(second.__getBuffer().slice(0, second.length));
  bytes.pos = 0;
  CDThing.load(bytes);
  CDWord.load(bytes);

  expect(CDThing.dataMap.getKeys()).toEqual([1, 5, 7]);
  expect(CDThing.getData(5)).toMatchObject({ id: 5, shift: -7, counts: [], name: 'five' });
  // Two rows have the key 7, and the later one wins.
  expect(CDThing.getData(7)?.name).toBe('later');
  expect(CDThing.getData(6)).toBeNull();
  expect(CDWord.getData('a')?.amount).toBe(1);
  expect(CDWord.getData('A')).toBeNull();

  const row = CDThing.getData(1);
  // The place after shift is counts.
  expect(row?.getAttr(CDThing.index.shift + 1)).toEqual([1, 2]);
  // EnumCount lies one past the last column, so nothing is stored there.
  row?.setAttr(CDThing.index.EnumCount, 1);
  expect(row?.getAttr(CDThing.index.EnumCount)).toBeUndefined();
  expect(row).toBeInstanceOf(CDThing);
});

test('a count that the file cannot hold is refused before rows are made', () => {
  const wild = new Byte();
  wild.writeInt32(2_000_000_000);
  wild.writeInt32(0);
  wild.pos = 0;
  // Two billion rows are announced, but only four bytes follow.
  expect(() => CDThing.load(wild)).toThrow('do not fit');

  const negative = new Byte();
  negative.writeInt32(-1);
  negative.pos = 0;
  CDThing.load(negative);
  // A count of -1 reads as no rows, with just its own four bytes used up.
  expect(negative.bytesAvailable).toBe(0);
});
