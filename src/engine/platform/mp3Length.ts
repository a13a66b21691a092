/** The rate of the files, samples in a frame, and those that every decoder begins with. */
const RATE = 24_000;
const FRAME = 576;
const DELAY = 529;
/** Where the first frame tells the lengths, in files of one channel and this rate. */
const CONTENT = 13;
const INFO = 0x49_6e_66_6f;

/**
 * The part of the decoded samples that is meant to be heard; null when the decoder has cut off the rest, or the file doesn't tell.
 * `rate`: that of the decoded ones.
 */
export function mp3Length(file: Uint8Array, decoded: number, rate: number): { start: number; length: number } | null {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  if (file.length < CONTENT + 40 || (file[2] & 0b1100) !== 0b0100 || view.getUint32(CONTENT) !== INFO) return null;
  const all = view.getUint32(CONTENT + 8) * FRAME;
  const silence = view.getUint32(CONTENT + 36) & 0xff_ff_ff;
  const before = silence >> 12;
  const length = all - before - (silence & 0xfff);
  const given = Math.round((decoded * RATE) / rate);
  // A change of the rate adds or takes some samples.
  if (given < length + DELAY) return null;
  // Who doesn't know the first frame at all takes it for sound.
  const start = before + DELAY + (given > all + FRAME / 2 ? FRAME : 0);
  return { start: Math.round((start * rate) / RATE), length: Math.round((length * rate) / RATE) };
}
