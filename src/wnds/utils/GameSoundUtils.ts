import { AudioMgr } from '../../api/audio/AudioMgr';

export class GameSoundUtils {
  static playCustomerSound(name: string): void {
    AudioMgr.playEffect(name);
  }
}
