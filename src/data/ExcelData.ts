/**
 * Loads the configuration file into the tables, a slice a frame. A damaged or missing file leaves the tables empty and
 * the count short of complete; the next `loadData` starts again.
 */

import { Loader } from '../api/io/Loader';
import { ITimer } from '../api/timer/ITimer';
import { ApiUtils } from '../api/utils/ApiUtils';
import { platform } from '../engine';
import * as excel from './excel';
import { type AnyTable, readExcel } from './excelFile';

/** Longest time in a frame, and most tables in it, so that the loading bar is seen moving. */
const SLICE_MS = 8;
const SLICE_TABLES = 16;

const tables = new Map(Object.values<AnyTable>(excel).map((table) => [table.table, table]));

export class ExcelData {
  /** Tables read so far; those that the file does not hold count once it is read to its end. */
  static loadedCount = 0;
  static readonly loadMaxCount = tables.size;
  static inLoading = false;
  private static work: Generator<void, void> | null = null;

  static loadData(): void {
    if (ExcelData.inLoading || ExcelData.loadedCount >= ExcelData.loadMaxCount) return;
    ExcelData.inLoading = true;
    Loader.load(
      ApiUtils.ConfigVersion,
      (data, ok) => {
        if (!ok || !(data instanceof ArrayBuffer)) return ExcelData.fail(new Error('the file cannot be fetched'));
        // Read once, and fetched anew if it turns out to be damaged.
        Loader.releaseRes(...Loader.getSimpleResType(ApiUtils.ConfigVersion));
        ExcelData.work = ExcelData.read(data);
        ITimer.frameLoop(1, ExcelData, ExcelData.slice);
      },
      null,
      ExcelData,
    );
  }

  private static slice(): void {
    const until = platform.now() + SLICE_MS;
    const tablesUntil = ExcelData.loadedCount + SLICE_TABLES;
    try {
      let isDone = false;
      while (!isDone && platform.now() < until && ExcelData.loadedCount < tablesUntil) isDone = ExcelData.work?.next().done !== false;
      if (isDone) ExcelData.end();
    } catch (error) {
      ExcelData.fail(error);
    }
  }

  private static *read(data: ArrayBuffer): Generator<void, void> {
    for (const { table: name, from } of readExcel(data)) {
      const table = tables.get(name);
      if (!table) continue;
      try {
        yield* table.loading(from);
        if (from.bytesAvailable) throw new Error(`${from.bytesAvailable} bytes are left: the file was made for other columns`);
      } catch (error) {
        throw new Error(`table ${name} is damaged`, { cause: error });
      }
      ExcelData.loadedCount = Math.min(ExcelData.loadedCount + 1, ExcelData.loadMaxCount - 1);
      yield;
    }
    ExcelData.loadedCount = ExcelData.loadMaxCount;
  }

  private static end(): void {
    ITimer.clear(ExcelData, ExcelData.slice);
    ExcelData.work = null;
    ExcelData.inLoading = false;
  }

  private static fail(error: unknown): void {
    console.error(`${ApiUtils.ConfigVersion} could not be loaded`, error);
    for (const table of tables.values()) table.dataMap.clear();
    ExcelData.loadedCount = 0;
    ExcelData.end();
  }
}
