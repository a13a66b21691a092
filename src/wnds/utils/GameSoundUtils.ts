/*
 * Passes the name of a sound effect straight on to AudioMgr.
 */
import { AudioMgr } from '../../api/audio/AudioMgr';
import type { EffectName } from '../../api/audio/sounds';

export class GameSoundUtils {
  static playCustomerSound(name: EffectName): void {
    AudioMgr.playEffect(name);
  }
}
