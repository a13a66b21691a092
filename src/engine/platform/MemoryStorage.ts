import type { KeyValueStorage } from './types';

/** Storage that lasts as long as the program. */
export class MemoryStorage implements KeyValueStorage {
  private readonly values = new Map<string, string>();
  /** Makes every call throw, as a full or forbidden storage does. */
  isBroken = false;

  getItem(key: string): string | null {
    return this.open().get(key) ?? null;
  }

  setItem(key: string, value: string): void {
    this.open().set(key, value);
  }

  removeItem(key: string): void {
    this.open().delete(key);
  }

  private open(): Map<string, string> {
    if (this.isBroken) throw new Error('storage is not available');
    return this.values;
  }
}
