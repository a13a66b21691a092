/*
 * Checks the bytes that `Byte` writes, that values come back from them, and what happens when the
 * buffer grows or a read or write cannot be done. Writing and reading move one shared `pos`, so a
 * test either sets it back to 0 or to the place of the value, or reads from a second `Byte` made
 * from the same bytes.
 */
import { describe, expect, it } from 'vitest';
import { Long } from '../../../src/api/math/Long';
import { Byte } from '../../../src/api/struct/Byte';

/**
 * Cut at `length`, since the buffer may be larger than what has been written.
 */
const bytesOf = (byte: Byte) => [...new Uint8Array(byte.__getBuffer(), 0, byte.length)];

describe('Byte', () => {
  // Two bytes in front of a text give its length in bytes, not characters: `héllo` has 5
  // characters but 6 bytes. A zero character is written and left out on reading; a lone high
  // surrogate is already left out on writing, while a lone low one survives as three bytes.
  it.each([
    ['héllo', [6, 0, 0x68, 0xc3, 0xa9, 0x6c, 0x6c, 0x6f], 'héllo'],
    ['', [0, 0], ''],
    [12, [2, 0, 0x31, 0x32], '12'],
    ['店😀', [7, 0, 0xe5, 0xba, 0x97, 0xf0, 0x9f, 0x98, 0x80], '店😀'],
    ['a\0b', [3, 0, 0x61, 0, 0x62], 'ab'],
    ['a\ud83db', [2, 0, 0x61, 0x62], 'ab'],
    ['\ude00', [3, 0, 0xed, 0xb8, 0x80], '\ude00'],
  ])('writes %j and reads it back', (text, bytes, read) => {
    const byte = new Byte();
    byte.writeString(text);
    expect(bytesOf(byte)).toEqual(bytes);
    byte.pos = 0;
    expect(byte.readString()).toBe(read);
    expect(byte.bytesAvailable).toBe(0);
  });

  it.each([Byte.LITTLE_ENDIAN, Byte.BIG_ENDIAN])('reads back every kind of value, %s endian', (endian) => {
    const byte = new Byte();
    byte.endian = endian;
    byte.writeInt8(-2);
    byte.writeUint8(254);
    byte.writeUint16(0xfffe);
    // Written twice to be read once unsigned, as 65534, and once signed, as -2.
    byte.writeUint16(0xfffe);
    byte.writeInt32(-3);
    byte.writeUint32(0xfffffffd);
    byte.writeBool(true);
    for (const value of [1700000000123, -1700000000123, -1, 0, 2 ** 53]) byte.writeLongNumber(value);
    // A length of 300 needs both length bytes, so a wrong byte order would show.
    byte.writeString('x'.repeat(300));

    const read = new Byte(byte.__getBuffer().slice(0, byte.length));
    // The byte order is not stored with the data; the reader has to be given that of the writer.
    read.endian = endian;
    expect([read.readInt8(), read.readUint8(), read.readUint16(), read.readInt16()]).toEqual([-2, 254, 0xfffe, -2]);
    expect([read.readInt32(), read.readUint32(), read.readBool()]).toEqual([-3, 0xfffffffd, true]);
    expect([0, 0, 0, 0, 0].map(() => read.readLongNumber())).toEqual([1700000000123, -1700000000123, -1, 0, 2 ** 53]);
    expect(read.readString()).toBe('x'.repeat(300));
    expect(read.bytesAvailable).toBe(0);
  });

  it('stores multi-byte values in its byte order, 64-bit values always with the highest byte first', () => {
    const byte = new Byte();
    byte.writeUint16(0x0102);
    byte.endian = Byte.BIG_ENDIAN;
    byte.writeUint16(0x0102);
    byte.endian = Byte.LITTLE_ENDIAN;
    byte.writeLongNumber(2 ** 32 + 5);
    byte.writeArrayBuffer(new Uint8Array([7, 8]).buffer);
    // Neither the block nor these bytes get a length in front, so a reader has to know their size.
    byte.writeUTFBytes('é');
    expect(bytesOf(byte)).toEqual([2, 1, 1, 2, 0, 0, 0, 1, 0, 0, 0, 5, 7, 8, 0xc3, 0xa9]);
  });

  it.each<[string, (byte: Byte) => void, (byte: Byte) => unknown, unknown]>([
    ['an 8-bit', (byte) => byte.writeInt8(-3), (byte) => byte.readInt8(), -3],
    ['a 16-bit', (byte) => byte.writeUint16(770), (byte) => byte.readUint16(), 770],
    ['a 32-bit', (byte) => byte.writeInt32(-70000), (byte) => byte.readInt32(), -70000],
    ['a 64-bit', (byte) => byte.writeLongNumber(2 ** 40 + 1), (byte) => byte.readLongNumber(), 2 ** 40 + 1],
    ['a text', (byte) => byte.writeString('店长'), (byte) => byte.readString(), '店长'],
    ['a block', (byte) => byte.writeArrayBuffer(new Uint8Array([5, 6])), (byte) => byte.readInt16(), 0x0605],
  ])('keeps all when %s value makes it grow', (_, write, read, value) => {
    // Values of one to eight bytes thus end before, at or after byte 64.
    for (const before of [62, 63, 64]) {
      const byte = new Byte();
      for (let i = 0; i < before; i++) byte.writeUint8(i);
      write(byte);
      expect(bytesOf(byte).slice(0, before)).toEqual(Array.from({ length: before }, (_, i) => i));
      byte.pos = before;
      expect([read(byte), byte.bytesAvailable]).toEqual([value, 0]);
    }
  });

  it('reads 64-bit integers exactly', () => {
    // The highest byte comes first although no byte order was set: the first eight bytes are -2,
    // the next eight are 1 × 2 ** 32.
    const byte = new Byte(new Uint8Array([255, 255, 255, 255, 255, 255, 255, 254, 0, 0, 0, 1, 0, 0, 0, 0]));
    const out = new Long();
    expect(byte.readLong(out)).toBe(out);
    expect(out.toString()).toBe('-2');
    expect(byte.readLong().toString()).toBe('4294967296');
    expect(() => byte.readLong()).toThrow('readLong error - Out of bounds');
  });

  it('refuses to read past its valid bytes and to write a text that is too long', () => {
    const byte = new Byte();
    byte.writeUint16(5);
    byte.writeUint8(65);
    byte.pos = 0;
    // The length says 5, but one byte follows it. The failed read must also take back the two
    // length bytes, as `pos` is still 0 below.
    expect(() => byte.readString()).toThrow(RangeError);
    expect(() => byte.readUint32()).toThrow(RangeError);
    expect(byte.pos).toBe(0);
    // 21846 × 3 = 65538 bytes, more than the 65535 that two length bytes can hold. It is refused
    // before anything is written.
    expect(() => byte.writeString('店'.repeat(21846))).toThrow(RangeError);
    expect([byte.pos, byte.length]).toEqual([0, 3]);
    byte.clear();
    expect([byte.pos, byte.length, byte.bytesAvailable]).toEqual([0, 0, 0]);
    expect(() => byte.readUint8()).toThrow(RangeError);
  });
});
