// Maps that the device keeps for a player, as JSON of two lists that run side by side: keys and values.
import { Loader } from '../../api/io/Loader';
import type { HashMap } from '../../api/struct/HashMap';
import { GameDescUtils } from './GameDescUtils';

/** What cannot be read counts as nothing. */
export function readPairs(prefix: string): [key: unknown, value: unknown][] {
  const text = Loader.getLocalStorage(GameDescUtils.getLocalStorageKey(prefix));
  try {
    const [keys, values] = [0, 1].map((part) => JSON.parse(text || '[]')[part]);
    return Array.isArray(keys) && Array.isArray(values) && keys.length === values.length ? keys.map((key, i) => [key, values[i]]) : [];
  } catch {
    return [];
  }
}

export function writePairs(prefix: string, map: HashMap<number | string, unknown>, asObject = false): void {
  const pairs = [map.getKeys(), map.getValues()];
  Loader.setLocalStorage(GameDescUtils.getLocalStorageKey(prefix), JSON.stringify(asObject ? { ...pairs } : pairs));
}
