// Writes samples as MP3, the one format that all browsers and phones decode.
import { createMp3Encoder } from 'wasm-media-encoders';
import { RATE, type Samples } from './synth';

/** Samples in a frame at this rate, and those of nothing that every encoder begins with. */
const FRAME = 576;
const DELAY = 576;
/** Where a frame of one channel keeps its content at this rate. */
const CONTENT = 13;
/** So much of its other end surrounds a loop: where it begins anew the encoder and careless decoders find no edge. */
const OVERLAP = 1200;

const encoder = await createMp3Encoder();

export function mp3(samples: Samples, kilobits: 40 | 48, isLoop = false): Uint8Array {
  const before = isLoop ? OVERLAP : 0;
  const all = isLoop ? new Float32Array([...samples.slice(-OVERLAP), ...samples, ...samples.slice(0, OVERLAP)]) : samples;
  encoder.configure({ sampleRate: RATE, channels: 1, bitrate: kilobits });
  // The encoder gives out its own memory, which the next call overwrites.
  const frames = Buffer.concat([Buffer.from(encoder.encode([all])), Buffer.from(encoder.finalize())]);
  return Buffer.concat([lengths(frames, (kilobits * 1000 * FRAME) / 8 / RATE, DELAY + before, samples.length), frames]);
}

/**
 * A silent first frame that tells players what to cut off. Without it each sound would come 46 ms late, and a loop would have a
 * gap.
 */
function lengths(frames: Buffer, size: number, before: number, samples: number): Buffer {
  const frame = Buffer.alloc(size);
  frames.copy(frame, 0, 0, 4);
  const count = frames.length / size;
  frame.write('Info', CONTENT);
  frame.writeUInt32BE(3, CONTENT + 4);
  frame.writeUInt32BE(count, CONTENT + 8);
  frame.writeUInt32BE(frames.length + size, CONTENT + 12);
  frame.write('LAME3.100', CONTENT + 16);
  frame.writeUIntBE(before * 4096 + (count * FRAME - before - samples), CONTENT + 37, 3);
  return frame;
}
