// The device's lasting key-value storage. It may be missing, full or forbidden: then nothing is stored and nothing fails.
import { platform } from '../../engine';

const PROBE = '__storage_probe__';

export class LocalStorage {
  /** Whether the storage can be read, known once `init` has tried it: a full one still holds what it holds. */
  static support = false;

  static init(): void {
    try {
      platform.storage.getItem(PROBE);
      LocalStorage.support = true;
    } catch {
      LocalStorage.support = false;
    }
  }

  static getItem(key: string): string | null {
    return attempt(() => platform.storage.getItem(key));
  }

  static setItem(key: string, value: string): void {
    attempt(() => platform.storage.setItem(key, value));
  }

  static removeItem(key: string): void {
    attempt(() => platform.storage.removeItem(key));
  }
}

function attempt<T>(use: () => T): T | null {
  try {
    return use();
  } catch (error) {
    console.error(error);
    return null;
  }
}
