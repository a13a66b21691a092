import { AudioMgr } from '../../api/audio/AudioMgr';
import { assets, audio } from '../../engine';

/** Reads lines aloud, one at a time; those that nobody has recorded stay silent. */
export class Voice {
  private url = '';
  private logicId = 0;

  say(url: `effect/new_guide/${string}`, volume = 1): void {
    this.stop();
    if (!assets.source.kindOf(AudioMgr.getFullUrl(url))) return;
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
