/**
 * Computes MD5 over whole 64-byte blocks: `md5` pads the input, and `mix` folds one block after
 * another into a four-word state whose bytes become the text. The tables give each of the 64 steps
 * its rotation, constant and word.
 */
const SHIFTS = [
  [7, 12, 17, 22],
  [5, 9, 14, 20],
  [4, 11, 16, 23],
  [6, 10, 15, 21],
];
const SINES = Int32Array.from({ length: 64 }, (_, i) => Math.floor(Math.abs(Math.sin(i + 1)) * 2 ** 32));
/** The word of a block that each step takes. */
const WORDS = Array.from({ length: 64 }, (_, i) => [i, 5 * i + 1, 3 * i + 5, 7 * i][i >> 4] & 15);

/** The MD5 digest of the bytes in lower-case hexadecimal. It tells damaged files, not forged ones. */
export function md5(bytes: Uint8Array): string {
  // Leaves room for the 0x80 byte and the 8-byte bit length: 55 bytes still fit one block of 64,
  // 56 already need two, so 128.
  const length = (((bytes.length + 8) >> 6) + 1) * 64;
  const padded = new DataView(new ArrayBuffer(length));
  new Uint8Array(padded.buffer).set(bytes);
  padded.setUint8(bytes.length, 0x80);
  padded.setUint32(length - 8, bytes.length * 8, true);
  padded.setUint32(length - 4, bytes.length / 2 ** 29, true);
  const state = Int32Array.of(0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476);
  for (let at = 0; at < length; at += 64) mix(state, padded, at);
  return [...new Uint8Array(state.buffer)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}

function mix(state: Int32Array, padded: DataView, at: number): void {
  let [a, b, c, d] = state;
  for (let i = 0; i < 64; i++) {
    const round = i >> 4;
    const f = round === 0 ? (b & c) | (~b & d) : round === 1 ? (d & b) | (~d & c) : round === 2 ? b ^ c ^ d : c ^ (b | ~d);
    const sum = (a + f + SINES[i] + padded.getInt32(at + WORDS[i] * 4, true)) | 0;
    const shift = SHIFTS[round][i & 3];
    // The right side is built from the old values before any is overwritten.
    [a, d, c, b] = [d, c, b, (b + ((sum << shift) | (sum >>> (32 - shift)))) | 0];
  }
  state[0] += a;
  state[1] += b;
  state[2] += c;
  state[3] += d;
}
