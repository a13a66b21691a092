import { platform } from '../platform/platform';
import type { Voice } from '../platform/types';
import type { AudioClip } from './AudioClip';

/** One clip being played. Its time runs on the sound output's clock, also where nothing can be heard. */
export class Play {
  readonly duration: number;
  private voice: Voice | null = null;
  /** When the clip began, had it never been paused; null while it stands still. */
  private began: number | null = null;
  private heldAt = 0;

  constructor(
    readonly clip: AudioClip,
    private readonly loop: boolean,
    private level: number,
  ) {
    this.duration = clip.duration;
  }

  /** Seconds since the start of the clip; its length at the end. */
  get time(): number {
    const time = this.began === null ? this.heldAt : platform.surface.sound.time - this.began;
    return this.loop && this.duration > 0 ? time % this.duration : Math.min(time, this.duration);
  }

  get isOver(): boolean {
    return !this.loop && this.time >= this.duration;
  }

  /** 1 as recorded; more makes it louder. */
  get volume(): number {
    return this.level;
  }

  set volume(level: number) {
    if (Number.isNaN(level)) return;
    this.level = Math.max(level, 0);
    if (this.voice) this.voice.volume = this.level;
  }

  run(): void {
    if (this.began !== null || this.isOver) return;
    const output = platform.surface.sound;
    this.began = output.time - this.heldAt;
    if (this.clip.sound) this.voice = output.play(this.clip.sound, { loop: this.loop, volume: this.level, from: this.heldAt });
  }

  /** It can run on from here. */
  hold(): void {
    this.heldAt = this.time;
    this.began = null;
    this.voice?.stop();
    this.voice = null;
  }
}
