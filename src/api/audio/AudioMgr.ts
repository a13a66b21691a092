// The client's sound: one background track at a time, chosen by a stack of owners, and any number of effects, which their
// callers stop by a logic id. Players switch music and effects off by registering a reason.
import { type AudioClip, audio } from '../../engine';
import { Loader } from '../io/Loader';
import { HashMap } from '../struct/HashMap';
import { ITimer } from '../timer/ITimer';
import { SortUtils } from '../utils/SortUtils';
import type { EffectName, MusicName } from './sounds';

type Effect = EffectName | `effect/new_guide/${string}`;
type OnPlay = (logicId: number, playId: number) => void;

/** Effects are looked at for release only beyond this number, and their records for removal only from it on. */
const KEPT_EFFECTS = 8;
const UNUSED_AFTER = 16;

export class AudioMgr {
  /** Reasons why music stays silent, and why no effect starts. */
  static readonly setStopMusic = new HashMap<string, boolean>();
  static readonly setStopEffect = new HashMap<string, boolean>();

  /** Frame of the last touch that asks for the click sound, and of the last one that has a sound of its own. */
  static playDefClickTime = 0;
  static notPlayDefClickTime = 0;

  private static readonly musicAudioClipMap = new HashMap<string, AudioClip>();
  private static readonly musicStack: { owner: string; name: MusicName }[] = [];
  /** The track last asked for, which may still be loading or silenced, and the one last started. */
  private static musicToPlayUrl = '';
  private static musicInPlayUrl = '';
  private static musicPlayAudioId = 0;
  private static musicPauseInLogic = false;

  private static LOGIC_ID_INC = 0;
  /** Seconds since the first effect, counted: the login sets the clock right, and the player may set it to anything. */
  private static seconds = 0;
  private static readonly effectAudioUseTime = new HashMap<string, number>();
  /** The play of each logic id, and the second before which it is surely not over. */
  private static readonly plays = new Map<number, { playId: number; loop: boolean; destroyTime: number }>();
  /** Logic ids whose clip is on its way; with the path if the effect loops, since one loop of a path is enough. */
  private static readonly inLoadingEffect = new Map<number, string | null>();
  private static cleanLoopStartComplete = false;

  /** Plays the owner's track until it is popped. With `force` a track that plays already begins anew. */
  static pushMusic(owner: string, name: MusicName, force = false): void {
    AudioMgr.removeFromStack(owner);
    AudioMgr.musicStack.push({ owner, name });
    AudioMgr.playMusic(name, force);
  }

  static popMusic(owner: string): void {
    const wasOnTop = AudioMgr.musicStack.at(-1)?.owner === owner;
    AudioMgr.removeFromStack(owner);
    if (!wasOnTop) return;
    const top = AudioMgr.musicStack.at(-1);
    if (top) AudioMgr.playMusic(top.name);
    else AudioMgr.stopMusic();
  }

  /** Gives the play id, 0 while the track is loading or silenced. */
  static playMusic(name: string, force = false, loop = true): number {
    const path = AudioMgr.getFullUrl(name);
    const wasPaused = AudioMgr.musicPauseInLogic;
    AudioMgr.musicPauseInLogic = false;
    AudioMgr.musicToPlayUrl = path;
    if (!force && path === AudioMgr.musicInPlayUrl && AudioMgr.musicPlayAudioId !== 0) {
      if (wasPaused) audio.resumeMusic();
      return AudioMgr.musicPlayAudioId;
    }
    const clip = AudioMgr.getAudio(path);
    if (!clip) {
      // Nobody waits for what can't be heard.
      if (AudioMgr.setStopMusic.size() === 0) audio.whenReady(() => AudioMgr.loadMusic(path, force, loop));
      return 0;
    }
    AudioMgr.wndSetStopMusic();
    AudioMgr.musicInPlayUrl = path;
    if (AudioMgr.setStopMusic.size() === 0) AudioMgr.musicPlayAudioId = audio.playMusic(clip, loop);
    return AudioMgr.musicPlayAudioId;
  }

  /** Ends the track for good, also one that is still loading. */
  static stopMusic(): void {
    AudioMgr.musicToPlayUrl = '';
    AudioMgr.wndSetStopMusic();
  }

  /** Until the track is played again. */
  static pauseMusic(): void {
    AudioMgr.musicPauseInLogic = true;
    audio.pauseMusic();
  }

  static setMusicVolume(volume: number): void {
    audio.musicVolume = volume;
  }

  /** Silences the track, which `wndSetResumeMusic` brings back. */
  static wndSetStopMusic(): void {
    audio.stopMusic();
    AudioMgr.musicPlayAudioId = 0;
  }

  static wndSetResumeMusic(): void {
    if (AudioMgr.setStopMusic.size() === 0 && AudioMgr.musicToPlayUrl) AudioMgr.playMusic(AudioMgr.musicToPlayUrl);
  }

  /** Gives the logic id, 0 while effects are switched off. `onPlay` tells when the sound begins. */
  static playEffect(name: Effect, loop = false, onPlay?: OnPlay): number {
    if (AudioMgr.setStopEffect.size() > 0) return 0;
    const path = AudioMgr.getFullUrl(/^(?:music\/)?effect\//.test(name) ? name : `effect/${name}`);
    const logicId = ++AudioMgr.LOGIC_ID_INC;
    const clip = AudioMgr.getAudio(path);
    if (clip) {
      AudioMgr._playEffect(path, clip, logicId, loop, onPlay);
      return logicId;
    }
    if (loop && [...AudioMgr.inLoadingEffect.values()].includes(path)) return logicId;
    AudioMgr.inLoadingEffect.set(logicId, loop ? path : null);
    AudioMgr.loadAudio(path, (loaded) => {
      const isWanted = AudioMgr.inLoadingEffect.delete(logicId);
      if (loaded && isWanted) AudioMgr._playEffect(path, loaded, logicId, loop, onPlay);
      else if (loaded) AudioMgr.effectAudioUseTime.put(path, AudioMgr.seconds);
    });
    return logicId;
  }

  /** Loads effects that must not come late when they are asked for. */
  static prepareEffects(names: readonly EffectName[]): void {
    if (AudioMgr.setStopEffect.size() > 0) return;
    for (const name of names) if (!AudioMgr.getAudio(`music/effect/${name}`)) AudioMgr.loadAudio(`effect/${name}`, () => {});
  }

  /** Also keeps an effect that is still loading from starting. With `keep` its record stays. */
  static stopEffect(logicId: number, keep = false): void {
    AudioMgr.inLoadingEffect.delete(logicId);
    const play = AudioMgr.plays.get(logicId);
    if (!play) return;
    audio.stop(play.playId);
    if (!keep) AudioMgr.plays.delete(logicId);
  }

  static stopAllEffects(): void {
    AudioMgr.inLoadingEffect.clear();
    AudioMgr.plays.clear();
    audio.stopEffects();
  }

  /** Forgets a clip that was freed. One that is still good is freed only with `force`. */
  static releaseAudio(name: string, force = false): void {
    const path = AudioMgr.getFullUrl(name);
    const clip = AudioMgr.musicAudioClipMap.get(path);
    if (!clip || (clip.isValid && !force)) return;
    if (clip.isValid) {
      audio.forget(clip);
      Loader.releaseRes(clip);
    }
    AudioMgr.effectAudioUseTime.remove(path);
    AudioMgr.musicAudioClipMap.remove(path);
    if (DEVELOPMENT) console.log(`${ITimer.getFrameTime()} release audio: ${path}`);
  }

  /** Called by a click that has a sound of its own. */
  static doNotPlayDefClickEffect(): void {
    AudioMgr.notPlayDefClickTime = ITimer.getFrame();
  }

  static loadAudio(name: string, done: (clip: AudioClip | null) => void): void {
    const path = AudioMgr.getFullUrl(name);
    Loader.loadRes(path, 'audio', (error, asset) => {
      const clip = asset?.isValid ? (asset as AudioClip) : null;
      // Nothing in the scene refers to a sound, so a clean-up would free it while it plays.
      if (clip && clip !== AudioMgr.getAudio(path)) clip.retain();
      if (clip) AudioMgr.musicAudioClipMap.put(path, clip);
      else console.error(`播放《${path}》失败：${error?.message ?? 'audio clip invalid.'}`);
      done(clip);
    });
  }

  /** All sounds lie under "music/"; a full path stays as it is. */
  static getFullUrl(name: string): string {
    return name.startsWith('music/') ? name : `music/${name}`;
  }

  static getAudio(path: string): AudioClip | null {
    const clip = AudioMgr.musicAudioClipMap.get(path);
    return clip?.isValid ? clip : null;
  }

  static getAudioClipUrl(clip: AudioClip): string | null {
    const { musicAudioClipMap: clips } = AudioMgr;
    return clips.getKeys()[clips.getValues().indexOf(clip)] ?? null;
  }

  /** The player may have gone on to another track meanwhile. */
  private static loadMusic(path: string, force: boolean, loop: boolean): void {
    if (AudioMgr.musicToPlayUrl !== path) return;
    AudioMgr.loadAudio(path, (loaded) => {
      if (!loaded || AudioMgr.musicToPlayUrl !== path) return;
      const pause = AudioMgr.musicPauseInLogic;
      AudioMgr.playMusic(path, force, loop);
      if (pause) AudioMgr.pauseMusic();
    });
  }

  private static removeFromStack(owner: string): void {
    const index = AudioMgr.musicStack.findIndex((entry) => entry.owner === owner);
    if (index >= 0) AudioMgr.musicStack.splice(index, 1);
  }

  private static _playEffect(path: string, clip: AudioClip, logicId: number, loop: boolean, onPlay?: OnPlay): void {
    const playId = audio.playEffect(clip, loop);
    AudioMgr.effectAudioUseTime.put(path, AudioMgr.seconds);
    AudioMgr.plays.set(logicId, { playId, loop, destroyTime: AudioMgr.seconds + (loop ? 36 : 5) });
    onPlay?.(logicId, playId);
    if (AudioMgr.cleanLoopStartComplete) return;
    AudioMgr.cleanLoopStartComplete = true;
    ITimer.loop(1000, AudioMgr, AudioMgr.cleanEffect);
  }

  /** Every second: forgets clips that were freed, and the records of effects that are over. */
  private static cleanEffect(): void {
    AudioMgr.seconds++;
    AudioMgr.releaseEffectAudioClip();
    if (AudioMgr.plays.size < KEPT_EFFECTS) return;
    for (const [logicId, { playId, loop, destroyTime }] of AudioMgr.plays) {
      // A loop comes near its end in every round, and reaches it only when it is over.
      const isOver = audio.time(playId) + (loop ? 0 : 0.01) >= audio.duration(playId);
      if (destroyTime <= AudioMgr.seconds && isOver) AudioMgr.stopEffect(logicId);
    }
  }

  private static releaseEffectAudioClip(): void {
    const { effectAudioUseTime: used } = AudioMgr;
    if (used.size() <= KEPT_EFFECTS) return;
    const before = AudioMgr.seconds - UNUSED_AFTER;
    const newest = SortUtils.getIndexList(used.getValues(), [], used.size() - KEPT_EFFECTS);
    const paths = newest.filter((i) => used.getValues()[i] < before).map((i) => used.getKeys()[i]);
    for (const path of paths.reverse()) AudioMgr.releaseAudio(path);
  }
}
