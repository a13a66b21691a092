import { mp3Length } from './mp3Length';
import type { Sound, Voice } from './types';

/** What sounds together may add up to so many times the full level. */
const MOST = 8;

/** Where all sounds meet before they reach the loudspeaker. */
export class Mixer {
  private readonly input: AudioNode;

  constructor(private readonly context: AudioContext) {
    this.input = context.destination;
    // Old versions of the mini-game platform lack it: many sounds at once crackle there.
    if (typeof context.createWaveShaper !== 'function') return;
    const quiet = context.createGain();
    quiet.gain.value = 1 / MOST;
    const limit = context.createWaveShaper();
    limit.curve = rounded();
    quiet.connect(limit);
    limit.connect(context.destination);
    this.input = quiet;
  }

  play(sound: Sound, { loop, volume, from }: { loop: boolean; volume: number; from: number }): Voice {
    const source = this.context.createBufferSource();
    const gain = this.context.createGain();
    source.buffer = sound as AudioBuffer;
    source.loop = loop;
    gain.gain.value = volume;
    source.connect(gain);
    gain.connect(this.input);
    source.start(0, from);
    return {
      get volume() {
        return gain.gain.value;
      },
      set volume(value) {
        gain.gain.value = value;
      },
      stop() {
        source.stop();
        gain.disconnect();
      },
    };
  }
}

/** Leaves a level below 0.7 as it is, and bends what is louder so that it never reaches the full one: many sounds at once don't crackle. */
function rounded(): Float32Array<ArrayBuffer> {
  const half = 128 * MOST;
  return Float32Array.from({ length: 2 * half + 1 }, (_, i) => {
    const level = (MOST * (i - half)) / half;
    const over = Math.max(Math.abs(level) - 0.7, 0);
    return Math.sign(level) * (Math.min(Math.abs(level), 0.7) + 0.25 * Math.tanh(over / 0.25));
  });
}

/** Not every decoder cuts off the silence around an MP3: effects would come late, and loops would have a gap. */
export function withoutSilence(decoded: AudioBuffer, file: Uint8Array, context: BaseAudioContext): AudioBuffer {
  const { length, sampleRate } = decoded;
  const part = mp3Length(file, length, sampleRate);
  if (!part) return decoded;
  const sound = context.createBuffer(1, part.length, sampleRate);
  sound.getChannelData(0).set(decoded.getChannelData(0).subarray(part.start, part.start + part.length));
  return sound;
}
