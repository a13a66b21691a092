import { platform } from '../platform/platform';
import type { AudioClip } from './AudioClip';
import { Play } from './Play';

/** Plays one piece of music and any number of effects. Each play has a number of its own; 0 means that nothing plays. */
export class AudioPlayer {
  private readonly plays = new Map<number, Play>();
  private lastId = 0;
  private musicId = 0;
  private level = 1;
  private isMusicPaused = false;

  /** From 0 to 1. */
  get musicVolume(): number {
    return this.level;
  }

  set musicVolume(level: number) {
    if (Number.isNaN(level)) return;
    this.level = Math.min(Math.max(level, 0), 1);
    const music = this.plays.get(this.musicId);
    if (music) music.volume = this.level;
  }

  /** Replaces the music. Before the player's first touch it waits for that. */
  playMusic(clip: AudioClip, loop: boolean): number {
    this.stopMusic();
    this.musicId = this.add(clip, loop, this.level);
    this.runMusic();
    if (!platform.surface.sound.isReady) platform.surface.sound.onReady(() => this.runMusic());
    return this.musicId;
  }

  /** Calls back once something can be heard: in a browser, after the player's first touch. */
  whenReady(fn: () => void): void {
    if (platform.surface.sound.isReady) fn();
    else platform.surface.sound.onReady(fn);
  }

  pauseMusic(): void {
    this.isMusicPaused = true;
    this.plays.get(this.musicId)?.hold();
  }

  resumeMusic(): void {
    this.isMusicPaused = false;
    this.runMusic();
  }

  stopMusic(): void {
    this.stop(this.musicId);
    this.isMusicPaused = false;
  }

  /** Before the player's first touch an effect is over at once. */
  playEffect(clip: AudioClip, loop: boolean): number {
    for (const [id, play] of this.plays) if (play.isOver) this.stop(id);
    const id = this.add(clip, loop, 1);
    if (platform.surface.sound.isReady) this.plays.get(id)?.run();
    else this.stop(id);
    return id;
  }

  stop(id: number): void {
    this.plays.get(id)?.hold();
    this.plays.delete(id);
    if (id === this.musicId) this.musicId = 0;
  }

  /** The music goes on. */
  stopEffects(): void {
    for (const id of this.plays.keys()) if (id !== this.musicId) this.stop(id);
  }

  stopAll(): void {
    for (const id of this.plays.keys()) this.stop(id);
  }

  setVolume(id: number, level: number): void {
    const play = this.plays.get(id);
    if (play) play.volume = level;
  }

  /** Seconds played. For what is over it equals the duration. */
  time(id: number): number {
    return this.plays.get(id)?.time ?? 0;
  }

  duration(id: number): number {
    return this.plays.get(id)?.duration ?? 0;
  }

  /** Ends all plays of a clip that is about to be released. */
  forget(clip: AudioClip): void {
    for (const [id, play] of this.plays) if (play.clip === clip) this.stop(id);
  }

  private add(clip: AudioClip | null, loop: boolean, level: number): number {
    if (!clip?.isValid) return 0;
    this.plays.set(++this.lastId, new Play(clip, loop, level));
    return this.lastId;
  }

  private runMusic(): void {
    if (!this.isMusicPaused && platform.surface.sound.isReady) this.plays.get(this.musicId)?.run();
  }
}

export const audio = new AudioPlayer();
