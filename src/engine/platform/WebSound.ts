import { Mixer, withoutSilence } from './Mixer';
import type { Sound, SoundOutput, Voice } from './types';

/** No file holds more. Output and decoded sounds at the same rate take half the memory, and no sound is converted while it plays. */
const RATE = 24_000;

/** The browser's sound output. It stays silent until the player first touches the page. */
export class WebSound implements SoundOutput {
  private context: AudioContext | null = null;
  private mixer: Mixer | null = null;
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
      return withoutSilence(await this.decoder.decodeAudioData(bytes.slice().buffer), bytes, this.decoder);
    } catch {
      return null;
    }
  }

  play(sound: Sound, options: { loop: boolean; volume: number; from: number }): Voice {
    this.open();
    if (!this.mixer || !(sound instanceof AudioBuffer)) return { volume: options.volume, stop: () => {} };
    return this.mixer.play(sound, options);
  }

  private open(): AudioContext | null {
    if (this.context || typeof AudioContext === 'undefined') return this.context;
    const context = new AudioContext({ sampleRate: RATE });
    context.addEventListener('statechange', () => {
      if (context.state === 'running') for (const tell of this.waiting.splice(0)) tell();
    });
    this.mixer = new Mixer(context);
    this.context = context;
    return context;
  }
}
