import type { Asset } from './Asset';
import type { Kind } from './FileIndex';

/** What a reader works with. It gives its asset at once and fills it while the answers come in. */
export interface Reading {
  readonly path: string;
  /** The file's content; without a file the asset is missing. */
  bytes(take: (bytes: Uint8Array<ArrayBuffer>) => void): void;
  text(take: (text: string) => void): void;
  /**
   * Another asset that this one names, kept as long as this one. When it is missing, a layout gets null, a figure too, and the asset
   * as soon as it can be read; anything else fails. With `isOwn`, nobody else has it.
   */
  need(path: string, kind: Kind, take: (asset: Asset | null) => void, isOwn?: boolean): void;
  /** For work that takes time: the asset is finished when the given function has been called. */
  wait(): () => void;
  /** Ends the load without an asset. */
  fail(reason?: string): void;
}

export type Reader = (reading: Reading) => Asset;

const readers = new Map<Kind, Reader>();

/** The folder that owns a kind of asset says how it is read. */
export function registerReader(kind: Kind, reader: Reader): void {
  readers.set(kind, reader);
}

export function readerOf(kind: Kind): Reader | undefined {
  return readers.get(kind);
}
