import type { HashMap } from '../../src/api/struct/HashMap';

/** A map as a plain object, for comparing. */
export const plain = (map: HashMap<number, number> | null | undefined) =>
  map && Object.fromEntries(map.getKeys().map((key) => [key, map.get(key)]));
