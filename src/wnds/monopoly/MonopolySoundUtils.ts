/*
 * Plays the board's sound effects through AudioMgr; the Sound type limits callers to the six names
 * listed.
 */
import { AudioMgr } from '../../api/audio/AudioMgr';

type Sound = 'mini_rolling' | 'mini_lossresource' | 'mini_randomevent' | 'mini_starfall' | 'mini_starflying' | 'mini_random';

export class MonopolySoundUtils {
  /** The number stops it. */
  static playSound(name: Sound, loop = false): number {
    return AudioMgr.playEffect(name, loop);
  }
}
