import { art } from '../assets/Art';
import { Asset } from '../assets/Asset';
import { registerReader } from '../assets/readers';
import { platform } from '../platform/platform';
import type { Sound } from '../platform/types';

/** The length of a sound that neither tells its own nor is declared. */
const UNKNOWN_SECONDS = 0.5;

/** A sound or a piece of music. */
export class AudioClip extends Asset {
  /** Null without a sound output: the clip then plays in silence for its declared length. */
  sound: Sound | null = null;

  get duration(): number {
    return this.sound?.duration ?? (art.get(this.path)?.lengthMs ?? UNKNOWN_SECONDS * 1000) / 1000;
  }

  override free(): void {
    super.free();
    this.sound = null;
  }
}

registerReader('audio', (reading) => {
  const clip = new AudioClip();
  reading.bytes((bytes) => {
    const done = platform.surface.canvas ? reading.wait() : null;
    platform.surface.sound.decode(bytes).then((sound) => {
      clip.sound = sound;
      done?.();
    });
  });
  return clip;
});
