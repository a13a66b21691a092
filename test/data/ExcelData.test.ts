/*
 * Loads table files through ExcelData, frame by frame, with a clock that the test controls. Broken
 * files come first and must leave the loader and its tables empty; then the whole file has to load
 * in small portions. The asset source hands out whatever the variable file holds and counts the
 * reads.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Timer } from '../../src/api/timer/Timer';
import { ExcelData } from '../../src/data/ExcelData';
import { CDApi, CDRandName } from '../../src/data/excel';
import { type AnyTable, type TableRows, writeExcel } from '../../src/data/excelFile';
import { assets } from '../../src/engine';
import { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../src/engine/platform/platform';

/** Time passes with each look at the clock, as if a step of the loader took a millisecond. */
const device = new HeadlessPlatform();
let now = 0;
device.now = () => ++now;
usePlatform(device);

/**
 * Keeps the expected errors out of the output; the reason of a failure is read from the second
 * argument of the last call.
 */
const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
let file: Uint8Array | null;
let reads = 0;

beforeEach(() => {
  assets.source = {
    kindOf: () => null,
    read: (_path, _kind, done) => {
      reads++;
      // Hands out a copy, so that nothing done to the bytes can change the file for the next load.
      done(file && new Uint8Array(file));
    },
    url: (path) => path,
  };
});

const excel = (...tables: [AnyTable, TableRows][]): Uint8Array => writeExcel(tables.map(([table, rows]) => ({ table, rows })));
const names = Array.from({ length: 20_000 }, (_, i) => ({ id: i + 1, surname: '王', name: `第${i + 1}号` }));

/** Milliseconds that the loader took in one frame. */
function frame(): number {
  assets.deliver();
  // Read after the delivery, so only the looks at the clock during the timer update count.
  const start = now;
  Timer.sysTimer.update(now);
  return now - start;
}

/**
 * Notes the count before each frame, not after it. The loop ends only when inLoading is false, so
 * a failed load has to clear that as well.
 */
function load(): { longest: number; progress: number[] } {
  ExcelData.loadData();
  let longest = 0;
  const progress: number[] = [];
  while (ExcelData.inLoading) {
    progress.push(ExcelData.loadedCount);
    longest = Math.max(longest, frame());
  }
  return { longest, progress };
}

test('a file that is missing, damaged or cut off leaves nothing behind and can be loaded again', () => {
  const whole = excel([CDApi, [{ api: 'a/B', apiName: 'b' }]], [CDRandName, names]);
  const damaged = whole.slice();
  damaged.fill(255, whole.length - 200_000);
  for (const [content, message] of [
    [null, 'cannot be fetched'],
    [new Uint8Array(8), 'version 0'],
    [whole.slice(0, -1), 'ends inside the table RandName'],
    [damaged, 'table RandName is damaged'],
  ] as const) {
    file = content;
    load();
    expect(String(errors.mock.lastCall?.[1])).toContain(message);
    // CDApi stands before the broken table, and yet its row must not stay either.
    expect([ExcelData.inLoading, ExcelData.loadedCount, CDApi.dataMap.size(), CDRandName.dataMap.size()]).toEqual([false, 0, 0, 0]);
  }

  file = whole;
  const { longest, progress } = load();
  expect(CDRandName.getData(20_000)?.name).toBe('第20000号');
  expect(ExcelData.loadedCount).toBe(ExcelData.loadMaxCount);
  expect(longest).toBeLessThanOrEqual(10);
  expect(progress.length).toBeGreaterThan(2);
  // The full count may only appear once loading has ended; no frame may begin with it.
  expect(Math.max(...progress)).toBeLessThan(ExcelData.loadMaxCount);

  reads = 0;
  load();
  // A finished load is not repeated, whereas each failed one above could be followed by another.
  expect(reads).toBe(0);
});
