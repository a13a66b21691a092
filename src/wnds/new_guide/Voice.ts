import { AudioMgr } from '../../api/audio/AudioMgr';
import { audio } from '../../engine';

/** Reads lines aloud, one at a time. */
export class Voice {
  private url = '';
  private logicId = 0;

  say(url: string, volume = 1): void {
    this.stop();
    this.url = url;
    this.logicId = AudioMgr.playEffect(url, false, (_, playId) => audio.setVolume(playId, volume));
  }

  stop(): void {
    if (!this.url) return;
    AudioMgr.stopEffect(this.logicId);
    AudioMgr.releaseAudio(this.url);
    this.url = '';
  }
}
