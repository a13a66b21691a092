// Writes the bytes of remote calls: integers as groups of 7 bits, texts and blocks behind their length.

const encoder = new TextEncoder();
/** Characters. */
const SHORT_TEXT = 48;

export class WireWriter {
  private bytes = new Uint8Array(256);
  private view = new DataView(this.bytes.buffer);
  private pos = 0;

  /** A copy of what was written; the writer starts afresh. */
  take(): Uint8Array<ArrayBuffer> {
    const done = this.bytes.slice(0, this.pos);
    this.pos = 0;
    return done;
  }

  clear(): void {
    this.pos = 0;
  }

  byte(value: number): void {
    this.room(1);
    this.bytes[this.pos++] = value;
  }

  /** An unsigned integer, exact up to 2^53. */
  uint(value: number): void {
    if (value < 128 && this.pos < this.bytes.length) {
      this.bytes[this.pos++] = value;
      return;
    }
    this.room(10);
    let rest = value;
    for (; rest >= 2 ** 31; rest = Math.floor(rest / 128)) this.bytes[this.pos++] = (rest % 128) + 128;
    for (; rest >= 128; rest >>= 7) this.bytes[this.pos++] = (rest & 127) + 128;
    this.bytes[this.pos++] = rest;
  }

  /** A signed integer: 0, -1, 1, -2 become 0, 1, 2, 3. Split so that nothing exceeds 2^53 on the way. */
  int(value: number): void {
    const size = value < 0 ? -(value + 1) : value;
    const first = (size % 64) * 2 + (value < 0 ? 1 : 0);
    if (size < 64) this.byte(first);
    else {
      this.byte(first + 128);
      this.uint(Math.floor(size / 64));
    }
  }

  /** One unsigned integer, of which the first flag is the lowest bit. */
  flags(given: readonly boolean[]): void {
    const last = Math.floor(Math.max(given.lastIndexOf(true), 0) / 7);
    for (let i = 0; i <= last; i++) {
      const bits = given.slice(i * 7, i * 7 + 7).reduce((sum, one, bit) => sum + (one ? 1 << bit : 0), 0);
      this.byte(bits + (i < last ? 128 : 0));
    }
  }

  real(value: number): void {
    this.room(8);
    this.view.setFloat64(this.pos, value);
    this.pos += 8;
  }

  /** Bytes behind their count. */
  block(value: Uint8Array): void {
    this.uint(value.length);
    this.room(value.length);
    this.bytes.set(value, this.pos);
    this.pos += value.length;
  }

  text(value: string): void {
    this.room(value.length * 3 + 1);
    const start = this.open();
    if (value.length > SHORT_TEXT || !this.shortText(value)) this.pos += encoder.encodeInto(value, this.bytes.subarray(this.pos)).written;
    this.closeLength(start);
  }

  /** Quicker than the encoder, which is left with the rare characters. */
  private shortText(value: string): boolean {
    const { bytes } = this;
    let at = this.pos;
    for (let i = 0; i < value.length; i++) {
      const code = value.charCodeAt(i);
      if (code < 0x80) bytes[at++] = code;
      else {
        if (code < 0x800 || code >> 11 === 27) return false;
        bytes[at++] = 0xe0 | (code >> 12);
        bytes[at++] = 0x80 | ((code >> 6) & 63);
        bytes[at++] = 0x80 | (code & 63);
      }
    }
    this.pos = at;
    return true;
  }

  /** Keeps a place for a number that is known only after what follows it. */
  open(): number {
    this.room(1);
    return this.pos++;
  }

  /** Takes back all from the place that was kept: nothing is written. */
  back(start: number): false {
    this.pos = start;
    return false;
  }

  /** Writes the number in the place that was kept. */
  close(start: number, value: number): void {
    if (value < 128) {
      this.bytes[start] = value;
      return;
    }
    const shift = groups(value) - 1;
    this.room(shift);
    this.bytes.copyWithin(start + 1 + shift, start + 1, this.pos);
    const end = this.pos + shift;
    this.pos = start;
    this.uint(value);
    this.pos = end;
  }

  /** Writes the length in bytes of all that follows the place that was kept. */
  closeLength(start: number): void {
    this.close(start, this.pos - start - 1);
  }

  private room(size: number): void {
    if (this.pos + size <= this.bytes.length) return;
    const larger = new Uint8Array(Math.max(this.bytes.length * 2, this.pos + size));
    larger.set(this.bytes);
    this.bytes = larger;
    this.view = new DataView(larger.buffer);
  }
}

/** How many bytes an unsigned integer takes. */
function groups(value: number): number {
  let count = 1;
  for (let rest = value; rest >= 128; rest /= 128) count++;
  return count;
}
