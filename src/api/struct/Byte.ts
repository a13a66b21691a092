import { Long } from '../math/Long';

export type ByteOrder = 'little' | 'big';

/**
 * A growable byte buffer with one position for reading and writing: the form of all binary data files and of the
 * binary state records. Texts stand as a 16-bit byte length followed by UTF-8.
 */
export class Byte {
  static readonly LITTLE_ENDIAN: ByteOrder = 'little';
  static readonly BIG_ENDIAN: ByteOrder = 'big';

  /** Order of 16- and 32-bit values; 64-bit values always have their most significant byte first. */
  endian: ByteOrder = Byte.LITTLE_ENDIAN;
  pos = 0;

  private bytes: Uint8Array<ArrayBuffer>;
  private view: DataView<ArrayBuffer>;
  private used: number;

  /** Wraps the bytes of a loaded file, or starts empty for writing. */
  constructor(data?: ArrayBuffer | Uint8Array) {
    const buffer = data && ArrayBuffer.isView(data) ? new Uint8Array(data).buffer : (data ?? new ArrayBuffer(64));
    this.bytes = new Uint8Array(buffer);
    this.view = new DataView(buffer);
    this.used = data ? buffer.byteLength : 0;
  }

  get length(): number {
    return this.used;
  }

  get bytesAvailable(): number {
    return this.used - this.pos;
  }

  clear(): void {
    this.pos = 0;
    this.used = 0;
  }

  /** The storage itself; only its first `length` bytes are valid. */
  __getBuffer(): ArrayBuffer {
    return this.bytes.buffer;
  }

  /** Makes room for a write that ends at `end`, and counts the bytes up to there as valid. */
  _ensureWrite(end: number): void {
    this.reserve(end);
    if (end > this.used) this.used = end;
  }

  readInt8(): number {
    return this.view.getInt8(this.take(1));
  }

  readUint8(): number {
    return this.view.getUint8(this.take(1));
  }

  readBool(): boolean {
    return this.readUint8() !== 0;
  }

  readInt16(): number {
    return this.view.getInt16(this.take(2), this.endian === 'little');
  }

  readUint16(): number {
    return this.view.getUint16(this.take(2), this.endian === 'little');
  }

  readInt32(): number {
    return this.view.getInt32(this.take(4), this.endian === 'little');
  }

  readUint32(): number {
    return this.view.getUint32(this.take(4), this.endian === 'little');
  }

  readLong(out?: Long): Long {
    if (this.pos + 8 > this.used) throw new RangeError('readLong error - Out of bounds');
    const at = this.take(8);
    return Long.fromBits(this.view.getInt32(at + 4), this.view.getInt32(at), false, out);
  }

  /** A 64-bit integer as a plain number, exact up to 2^53. */
  readLongNumber(): number {
    const at = this.take(8);
    return this.view.getInt32(at) * 2 ** 32 + this.view.getUint32(at + 4);
  }

  readString(): string {
    const start = this.pos;
    const size = this.readUint16();
    if (size > this.bytesAvailable) {
      this.pos = start;
      throw new RangeError(`Text of ${size} bytes at ${start} runs past the end of the data (${this.used})`);
    }
    const from = this.take(size);
    return decode(this.bytes, from, from + size);
  }

  writeInt8(value: number): void {
    const at = this.give(1);
    this.view.setInt8(at, value);
  }

  writeUint8(value: number): void {
    const at = this.give(1);
    this.view.setUint8(at, value);
  }

  writeBool(value: boolean): void {
    this.writeUint8(value ? 1 : 0);
  }

  writeUint16(value: number): void {
    const at = this.give(2);
    this.view.setUint16(at, value, this.endian === 'little');
  }

  writeInt32(value: number): void {
    const at = this.give(4);
    this.view.setInt32(at, value, this.endian === 'little');
  }

  writeUint32(value: number): void {
    const at = this.give(4);
    this.view.setUint32(at, value, this.endian === 'little');
  }

  writeLongNumber(value: number): void {
    const whole = Math.trunc(value);
    const at = this.give(8);
    this.view.setInt32(at, Math.floor(whole / 2 ** 32));
    this.view.setInt32(at + 4, whole);
  }

  writeString(value: string | number): void {
    const start = this.pos;
    const end = this.encode(String(value), start + 2);
    const size = end - start - 2;
    if (size > 0xffff) throw new RangeError(`A text of ${size} bytes is too long to be written, 65535 are possible`);
    this.writeUint16(size);
    this._ensureWrite(end);
    this.pos = end;
  }

  /** The UTF-8 bytes of a text, without a length. */
  writeUTFBytes(text: string): void {
    const end = this.encode(text, this.pos);
    this._ensureWrite(end);
    this.pos = end;
  }

  writeArrayBuffer(data: ArrayBuffer | Uint8Array): void {
    const source = ArrayBuffer.isView(data) ? data : new Uint8Array(data);
    const at = this.give(source.length);
    this.bytes.set(source, at);
  }

  /** Steps over `size` bytes to be read and returns where they start. */
  private take(size: number): number {
    const at = this.pos;
    if (at + size > this.used) throw new RangeError(`Reading ${size} bytes at ${at} runs past the end of the data (${this.used})`);
    this.pos = at + size;
    return at;
  }

  /** Steps over `size` bytes to be written and returns where they start. Call it first: it may replace the storage. */
  private give(size: number): number {
    const at = this.pos;
    this._ensureWrite(at + size);
    this.pos = at + size;
    return at;
  }

  private reserve(end: number): void {
    if (end <= this.bytes.length) return;
    const grown = new Uint8Array(Math.max(end, this.bytes.length * 2));
    grown.set(this.bytes);
    this.bytes = grown;
    this.view = new DataView(grown.buffer);
  }

  /** Puts the UTF-8 bytes of a text at a place and returns their end. Half a surrogate pair without its low half is dropped. */
  private encode(text: string, at: number): number {
    this.reserve(at + text.length * 3);
    const bytes = this.bytes;
    for (let i = 0; i < text.length; i++) {
      const unit = text.charCodeAt(i);
      if (unit <= 0x7f) {
        bytes[at++] = unit;
      } else if (unit <= 0x7ff) {
        bytes[at++] = 0xc0 | (unit >> 6);
        bytes[at++] = 0x80 | (unit & 0x3f);
      } else if (unit < 0xd800 || unit > 0xdbff) {
        bytes[at++] = 0xe0 | (unit >> 12);
        bytes[at++] = 0x80 | ((unit >> 6) & 0x3f);
        bytes[at++] = 0x80 | (unit & 0x3f);
      } else {
        const point = text.codePointAt(i) as number;
        if (point <= 0xffff) continue;
        i++;
        bytes[at++] = 0xf0 | (point >> 18);
        bytes[at++] = 0x80 | ((point >> 12) & 0x3f);
        bytes[at++] = 0x80 | ((point >> 6) & 0x3f);
        bytes[at++] = 0x80 | (point & 0x3f);
      }
    }
    return at;
  }
}

/** Zero bytes are padding of some files and are skipped. */
function decode(bytes: Uint8Array, from: number, end: number): string {
  let text = '';
  for (let i = from; i < end; ) {
    const byte = bytes[i++];
    if (byte < 0x80) {
      if (byte !== 0) text += String.fromCharCode(byte);
    } else if (byte < 0xe0) {
      text += String.fromCharCode(((byte & 0x3f) << 6) | (bytes[i++] & 0x7f));
    } else if (byte < 0xf0) {
      text += String.fromCharCode(((byte & 0x1f) << 12) | ((bytes[i++] & 0x7f) << 6) | (bytes[i++] & 0x7f));
    } else {
      const high = ((byte & 0x0f) << 18) | ((bytes[i++] & 0x7f) << 12);
      text += String.fromCodePoint(high | ((bytes[i++] & 0x7f) << 6) | (bytes[i++] & 0x7f));
    }
  }
  return text;
}
