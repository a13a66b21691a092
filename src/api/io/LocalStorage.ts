// The device's lasting key-value storage. It may be missing, full or forbidden: what it does not take is kept until the game ends.
import { platform } from '../../engine';

const PROBE = '__storage_probe__';
const untaken = new Map<string, string>();
/** A full one can still be read. */
let isForbidden = false;

export class LocalStorage {
  /** From `init` on. */
  static support = false;

  static init(): void {
    LocalStorage.support = true;
    try {
      platform.storage.getItem(PROBE);
      isForbidden = false;
    } catch {
      isForbidden = true;
    }
  }

  static getItem(key: string): string | null {
    return untaken.get(key) ?? attempt(() => platform.storage.getItem(key));
  }

  static setItem(key: string, value: string): void {
    untaken.set(key, value);
    attempt(() => {
      platform.storage.setItem(key, value);
      untaken.delete(key);
    });
  }

  static removeItem(key: string): void {
    untaken.delete(key);
    attempt(() => platform.storage.removeItem(key));
  }
}

function attempt<T>(use: () => T): T | null {
  if (isForbidden) return null;
  try {
    return use();
  } catch (error) {
    console.error(error);
    return null;
  }
}
