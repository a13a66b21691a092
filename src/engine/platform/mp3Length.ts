/** Samples in a frame, and those that every decoder begins with. */
const FRAME = 576;
const DELAY = 529;
/** Where the first frame tells the lengths, in files of one channel and 24,000 samples a second. */
const CONTENT = 13;
const INFO = 0x49_6e_66_6f;

/** The part of the decoded samples that is meant to be heard; null when the decoder has cut off the rest, or the file doesn't tell. */
export function mp3Length(file: Uint8Array, decoded: number): { start: number; length: number } | null {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  if (file.length < CONTENT + 40 || (file[2] & 0b1100) !== 0b0100 || view.getUint32(CONTENT) !== INFO) return null;
  const all = view.getUint32(CONTENT + 8) * FRAME;
  const silence = view.getUint32(CONTENT + 36) & 0xff_ff_ff;
  const before = silence >> 12;
  const length = all - before - (silence & 0xfff);
  if (decoded <= length) return null;
  // Who doesn't know the first frame at all takes it for sound.
  return { start: before + DELAY + Math.max(decoded - all, 0), length };
}
