import { mp3Length } from './mp3Length';
import type { Sound, SoundOutput, Voice } from './types';

/** No file holds more. Output and decoded sounds at the same rate take half the memory, and no sound is converted while it plays. */
const RATE = 24_000;
/** What sounds together may add up to so many times the full level. */
const MOST = 8;

/** The browser's sound output. It stays silent until the player first touches the page. */
export class WebSound implements SoundOutput {
  private context: AudioContext | null = null;
  /** Where all sounds meet. */
  private mixer: AudioNode | null = null;
  private decoder: OfflineAudioContext | null = null;
  private isHidden = false;
  private readonly waiting: (() => void)[] = [];

  constructor() {
    const wake = (): void => {
      if (!this.isHidden) this.open()?.resume();
    };
    for (const type of ['pointerup', 'touchend', 'keydown']) window.addEventListener(type, wake, { capture: true });
  }

  get time(): number {
    return this.context?.currentTime ?? 0;
  }

  get isReady(): boolean {
    return this.context !== null && (this.context.state === 'running' || this.isHidden);
  }

  onReady(fn: () => void): void {
    if (this.isReady) queueMicrotask(fn);
    else this.waiting.push(fn);
  }

  pause(on: boolean): void {
    this.isHidden = on;
    if (on) this.context?.suspend();
    else this.context?.resume();
  }

  async decode(bytes: Uint8Array<ArrayBuffer>): Promise<Sound | null> {
    try {
      // Unlike the real output this one may exist before the first touch.
      this.decoder ??= new OfflineAudioContext(1, 1, RATE);
      // Decoding takes the bytes away from their owner, hence the copy.
      return exact(await this.decoder.decodeAudioData(bytes.slice().buffer), bytes);
    } catch {
      return null;
    }
  }

  play(sound: Sound, { loop, volume, from }: { loop: boolean; volume: number; from: number }): Voice {
    const context = this.open();
    if (!context || !this.mixer || !(sound instanceof AudioBuffer)) return { volume, stop: () => {} };
    const source = new AudioBufferSourceNode(context, { buffer: sound, loop });
    const gain = new GainNode(context, { gain: volume });
    source.connect(gain).connect(this.mixer);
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

  private open(): AudioContext | null {
    if (this.context || typeof AudioContext === 'undefined') return this.context;
    const context = new AudioContext({ sampleRate: RATE });
    context.addEventListener('statechange', () => {
      if (context.state === 'running') for (const tell of this.waiting.splice(0)) tell();
    });
    this.mixer = new GainNode(context, { gain: 1 / MOST });
    this.mixer.connect(new WaveShaperNode(context, { curve: rounded() })).connect(context.destination);
    this.context = context;
    return context;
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
function exact(decoded: AudioBuffer, bytes: Uint8Array): AudioBuffer {
  const part = mp3Length(bytes, decoded.length);
  if (!part) return decoded;
  const sound = new AudioBuffer({ length: part.length, sampleRate: RATE });
  sound.copyToChannel(decoded.getChannelData(0).subarray(part.start), 0);
  return sound;
}
