import type { Sound, SoundOutput, Voice } from './types';

/** The browser's sound output. It stays silent until the player first touches the page. */
export class WebSound implements SoundOutput {
  private context: AudioContext | null = null;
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
      this.decoder ??= new OfflineAudioContext(1, 1, 44100);
      // Decoding takes the bytes away from their owner, hence the copy.
      return await this.decoder.decodeAudioData(bytes.slice().buffer);
    } catch {
      return null;
    }
  }

  play(sound: Sound, { loop, volume, from }: { loop: boolean; volume: number; from: number }): Voice {
    const context = this.open();
    if (!context || !(sound instanceof AudioBuffer)) return { volume, stop: () => {} };
    const source = new AudioBufferSourceNode(context, { buffer: sound, loop });
    const gain = new GainNode(context, { gain: volume });
    source.connect(gain).connect(context.destination);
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
    const context = new AudioContext();
    context.addEventListener('statechange', () => {
      if (context.state === 'running') for (const tell of this.waiting.splice(0)) tell();
    });
    this.context = context;
    return context;
  }
}
