// Reads the bytes of remote calls. They come from outside: whatever is damaged ends in an error, never in a wrong value, a
// large allocation or an endless loop.

const decoder = new TextDecoder();
/** Bytes. */
const SHORT_TEXT = 48;
const MAX_DEPTH = 100;
const MOST_TRIES = 65;
/** That can be read in two ways. */
const MOST_PLACES = 1000;
/** Where others have a header. */
const KEY = -1;
/** For the characters of short texts, one list for each length. */
const codeLists = Array.from({ length: SHORT_TEXT + 1 }, (_, length) => Array.from({ length }, () => 0));

/** How a value is written, so that fields nobody knows can be skipped. */
export enum WireKind {
  Length,
  Integer,
  Real,
  Block,
}

/** Tells the values that have this header in a record, or in an unknown value, from all others: a sum, since paths may be long. */
export const placeIn = (outer: number, header: number): number => (Math.imul(outer, 0x9e3779b1) + header) | 0;

export class WireReader {
  private pos = 0;
  private readonly view: DataView;
  private depth = 0;

  /**
   * Some unknown values can be read in two ways. `guesses` says, by their place, whether the less likely one is meant: what stands in
   * one place is of one kind, however often it comes. New places join at the end.
   */
  constructor(
    private readonly bytes: Uint8Array,
    private readonly guesses = new Map<number, boolean>(),
  ) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  }

  get isAtEnd(): boolean {
    return this.pos === this.bytes.length;
  }

  byte(): number {
    return this.bytes[this.take(1)];
  }

  uint(): number {
    const short = this.bytes[this.pos];
    if (short < 128) {
      this.pos++;
      return short;
    }
    let value = 0;
    for (let i = 0, unit = 1; i < 10; i++, unit *= 128) {
      const next = this.byte();
      value += (next & 127) * unit;
      if (next < 128) return value;
    }
    throw new Error('an integer of more than 10 bytes');
  }

  int(): number {
    const first = this.byte();
    const size = ((first & 127) >> 1) + (first < 128 ? 0 : this.uint() * 64);
    return first & 1 ? -size - 1 : size;
  }

  flags(): boolean[] {
    const flags: boolean[] = [];
    for (let next = 128; next >= 128; ) {
      next = this.byte();
      if (flags.length === 70) throw new Error('too many flags');
      for (let bit = 0; bit < 7; bit++) flags.push((next >> bit) % 2 === 1);
    }
    return flags;
  }

  real(): number {
    return this.view.getFloat64(this.take(8));
  }

  /** A count of things of which each takes at least one byte. */
  count(): number {
    const count = this.uint();
    if (count > this.bytes.length - this.pos) throw new Error('more entries than bytes');
    return count;
  }

  /** Bytes behind their count: a copy. */
  block(): Uint8Array<ArrayBuffer> {
    const length = this.uint();
    const start = this.take(length);
    return this.bytes.slice(start, start + length);
  }

  text(): string {
    const length = this.uint();
    const start = this.take(length);
    const end = start + length;
    return (length <= SHORT_TEXT ? this.shortText(start, end) : null) ?? decoder.decode(this.bytes.subarray(start, end));
  }

  /** Quicker than the decoder; null for the characters that it is left with: rare ones and damaged ones. */
  private shortText(start: number, end: number): string | null {
    const { bytes } = this;
    let length = 0;
    for (let i = start; i < end; i++) if (bytes[i] >> 6 !== 2) length++;
    const codes = codeLists[length];
    let count = 0;
    for (let i = start; i < end; ) {
      const first = bytes[i++];
      if (first < 128) codes[count++] = first;
      else {
        const second = bytes[i++];
        const third = bytes[i++];
        const code = ((first & 15) << 12) | ((second & 63) << 6) | (third & 63);
        const isUsual = first >> 4 === 14 && second >> 6 === 2 && third >> 6 === 2 && i <= end;
        if (!isUsual || code < 0x800 || code >> 11 === 27) return null;
        codes[count++] = code;
      }
    }
    return String.fromCharCode.apply(null, codes);
  }

  /** Runs for everything that may lie in itself. */
  nested<T>(read: () => T): T {
    if (++this.depth > MAX_DEPTH) throw new Error('nested too deeply');
    const value = read();
    this.depth--;
    return value;
  }

  private isUnlikely(place: number): boolean {
    const guess = this.guesses.get(place);
    if (guess !== undefined) return guess;
    if (this.guesses.size === MOST_PLACES) throw new Error('too many unclear values');
    this.guesses.set(place, false);
    return false;
  }

  /** Passes over a value that the reader's schema does not know. */
  skip(kind: WireKind, place: number): void {
    if (kind === WireKind.Length) this.take(this.uint());
    else if (kind === WireKind.Real) this.take(8);
    else if (kind === WireKind.Integer) {
      // A flag, or a number that begins like one.
      if (this.bytes[this.pos] === 0xff && !this.isUnlikely(place)) this.take(1);
      else this.uint();
    } else
      this.nested(() => {
        for (let count = this.count(); count > 0; count--) {
          const header = this.uint();
          // A free key and its value, or the first member of a union, which has no key.
          if (header < 4 && !this.isUnlikely(placeIn(place, KEY))) this.skip(WireKind.Length, place);
          this.skip(header % 4, placeIn(place, header));
        }
      });
  }

  private take(size: number): number {
    const start = this.pos;
    if (size > this.bytes.length - start) throw new Error('the data ends too early');
    this.pos = start + size;
    return start;
  }
}

/** Tries the ways in which unclear unknown values can be read until one fits the whole. */
export function readWire<T>(bytes: Uint8Array, read: (input: WireReader) => T): T {
  const guesses = new Map<number, boolean>();
  for (let tries = 1; ; tries++) {
    const input = new WireReader(bytes, guesses);
    try {
      const value = read(input);
      if (!input.isAtEnd) throw new Error('bytes are left over');
      return value;
    } catch (error) {
      // The last guess that can still be another one is; those behind it begin anew.
      const places = [...guesses.keys()];
      let last = places.pop();
      for (; last !== undefined && guesses.get(last); last = places.pop()) guesses.delete(last);
      if (last === undefined || tries === MOST_TRIES) throw error;
      guesses.set(last, true);
    }
  }
}
