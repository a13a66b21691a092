// Plays a frame animation: the numbered frames of an action, which lie in the atlas of a group.
import { SceneNode, Sprite, type SpriteFrame } from '../../../engine';
import { E_GameClientConfig } from '../../../shared/enums';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils, type Callback } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';
import { Handler } from '../../utils/Handler';
import { MyNode } from '../MyNode';
import { logRelease } from '../utils/SharedAssets';
import { type AniFrameInfo, getAniInfo } from './AniFrameInfo';
import { atlases, atlasPath } from './atlases';
import { E_AniPlayType } from './E_AniPlayType';

/** Frames that are left out in some passes. Numbers are included and count from 0; a negative end means all that follow. */
interface UnPlayRange {
  readonly frameStart: number;
  readonly frameEnd: number;
  readonly loopStart: number;
  readonly loopEnd: number;
}

/** What happens so many milliseconds after the end: the callback is called, and the node destroyed unless it was set up anew. */
export interface AniAutoHold {
  readonly holdTime: number;
  /** Without it the node stays, and the callback comes once. */
  readonly autoDestroy: boolean;
  readonly callback: (() => unknown) | null;
}

const isWithin = (value: number, start: number, end: number): boolean => value >= start && (end < 0 || value <= end);
const durations = new Map<string, number>();
/** What plays once is seen from its beginning, however long the frame was that made it. */
const LONGEST_STEP_MS = 100;

export class Ani extends MyNode {
  static readonly DEFAULT_INTERVAL = 25;

  /** The path of the atlas. */
  readonly group: string;
  readonly info: AniFrameInfo | null;
  /** The child that shows the frames, and its sprite. */
  readonly showNode = new SceneNode('frame');
  readonly sysImage = this.showNode.add(Sprite);
  /** Passes to play; 0 or less for ever. */
  loop = -1;
  /** Milliseconds for each frame. */
  interval: number;
  /** Multiplies the time of each update. */
  playSpeed = 1;
  /** Milliseconds that an update plays when it is given none. Owners of many set it: an argument would become an object each time. */
  stepMs: number = E_GameClientConfig.DT;
  inPause = false;
  autoHold: AniAutoHold | null = null;
  /** Why it was destroyed: 2 ended by itself, 3 ended by itself with a callback; else what `destroy` was told. */
  destroyType = -1;
  /** Milliseconds since `play`, at normal speed. */
  playTime = 0;
  private playStartTime = 0;
  /** The first and the last frame that are played. */
  private frameStartIndex = 0;
  private frameEndIndex = -1;
  private unPlayList: UnPlayRange[] = [];
  /** What each pass shows, the last one standing for all that follow. Null after a change. */
  private passes: (readonly SpriteFrame[])[] | null = null;

  constructor(
    readonly aniGroupName: string,
    readonly action = aniGroupName,
    loop = 0,
    interval = 0,
    private yoyo = false,
    private readonly realTime = false,
  ) {
    super();
    this.group = atlasPath(aniGroupName);
    this.interval = interval || Ani.DEFAULT_INTERVAL;
    this.info = getAniInfo(this.group, action);
    this.addChildAtOrder(this.showNode, 1);
    if (!this.info) return;
    atlases.use(this.group, this);
    this.width = this.info.width;
    this.height = this.info.height;
    this.setPassiveUpdate(false);
    this.play(loop);
  }

  // ---- playing ----

  /**
   * Plays frames from `frameStart` to `frameEnd`, below 0 to the last one, from now on. With `reuseHold` what was to happen at the
   * end is put off until this play has ended, even when its own callback asks for that.
   */
  play(loop = -1, frameStart = 0, frameEnd = -1, reuseHold = false): void {
    const last = (this.info?.frames.length ?? 0) - 1;
    if (reuseHold) this.autoHold &&= { ...this.autoHold };
    this.loop = loop || -1;
    this.frameStartIndex = frameStart;
    this.frameEndIndex = frameEnd < 0 ? last : Math.min(frameEnd, last);
    this.passes = null;
    this.playTime = 0;
    this.playStartTime = ITimer.getFrameTime();
    this.update(0, true);
  }

  /** Without a time it advances by `stepMs`. Runs by itself until the owner takes over. */
  update(dtMs: number | null = null, noAdvance = false): void {
    if (this.realTime) this.playTime = ITimer.getFrameTime() - this.playStartTime;
    else if (this.inPause) return;
    else if (dtMs !== null && !noAdvance) this.playTime += dtMs * this.playSpeed;
    else if (!noAdvance) this.playTime += this.stepMs * this.playSpeed;
    const duration = this.getPlayDuration(false, false);
    const hasEnded = this.playFrameCount === 0 || (this.loop > 0 && this.playTime >= duration);
    if (hasEnded) this.endAfter((this.playTime - duration) / this.playSpeed);
    // The callback may have begun another play.
    const frame = hasEnded && this.playTime > 0 ? this.lastFrame() : this.frameAt(Math.floor(this.playTime / this.interval));
    if (frame && !this.destroyed) this.sysImage.frame = frame;
  }

  private endAfter(overMs: number): void {
    const hold = this.autoHold;
    if (!hold || !(overMs >= hold.holdTime)) return;
    hold.callback?.();
    if (this.autoHold !== hold) return;
    if (hold.autoDestroy) this.destroy(hold.callback ? 3 : 2);
    else this.autoHold = null;
  }

  /** From now on only its owner updates it. */
  setPassiveUpdate(on = true): void {
    if (on) ITimer.clear(this, this.runOn);
    else ITimer.frameLoop(1, this, this.runOn);
  }

  private runOn(): void {
    this.stepMs = Math.min(ITimer.frameDt, LONGEST_STEP_MS);
    this.update();
  }

  /** Milliseconds for each frame; 0 for the usual time. */
  setInterval(ms: number): void {
    this.interval = ms || Ani.DEFAULT_INTERVAL;
  }

  get speed(): number {
    return this.playSpeed;
  }

  set speed(speed: number) {
    this.playSpeed = speed;
  }

  /** There and back again. */
  setYoYo(on: boolean): void {
    this.yoyo = on;
    this.passes = null;
  }

  /** Leaves these frames out in the passes from `loopStart` to `loopEnd`. All count from 0, and an end below 0 means for ever. */
  setUnPlay(frameEnd: number, frameStart = 0, loopStart = 0, loopEnd = 0): void {
    const range = { frameStart, frameEnd, loopStart, loopEnd };
    if (this.unPlayList.some((one) => Object.values(one).join() === Object.values(range).join())) return;
    this.unPlayList.push(range);
    this.passes = null;
  }

  /** Calls back when the play has ended, and destroys the node. */
  onceAutoHold(callback: () => unknown): void {
    this.autoHold = { holdTime: 0, autoDestroy: true, callback };
  }

  /** Makes an animation that was kept in reserve as good as new, its look too unless that shall stay. */
  resetPlayInfoForReuse(keepLook: boolean): void {
    this.autoHold = null;
    this.stepMs = E_GameClientConfig.DT;
    this.unPlayList = [];
    this.passes = null;
    if (keepLook) return;
    assign<Ani>(this, { opacity: 255, active: true, scale: 1, flashingWhite: false, gray: false, keepUnGray: false });
  }

  override destroy(type = 0): boolean {
    if (!this.destroyed) this.destroyType = type;
    return super.destroy();
  }

  // ---- frames and times ----

  get atlas(): AniFrameInfo['atlas'] | null {
    return this.info?.atlas ?? null;
  }

  get playFrameCount(): number {
    return Math.max(this.frameEndIndex - this.frameStartIndex + 1, 0);
  }

  /** How many actions the group has. */
  get actionCount(): number {
    return this.atlas?.runs.length || 1;
  }

  /** Milliseconds of the whole play; of an endless one 0, or those of one pass. */
  getPlayDuration(evenIfEndless = false, scaled = true): number {
    const loops = this.loop > 0 ? this.loop : Number(evenIfEndless);
    return (this.countFrames(loops) * this.interval) / (scaled ? this.playSpeed : 1);
  }

  private get isYoyo(): boolean {
    return this.yoyo && !this.unPlayList.length;
  }

  private countFrames(loops: number): number {
    const passes = (this.passes ??= this.listPasses());
    const last = passes.length - 1;
    // On the way back a single pass also shows the first frame again.
    let count = this.isYoyo && passes[last].length > 1 ? loops : 0;
    for (let pass = 0; pass < Math.min(loops, last); pass++) count += passes[pass].length;
    return count + Math.max(loops - last, 0) * passes[last].length;
  }

  private listPasses(): (readonly SpriteFrame[])[] {
    const { frameStartIndex: frameStart, frameEndIndex, unPlayList } = this;
    const all = this.info?.frames ?? [];
    const frames = this.playFrameCount === all.length ? all : all.slice(frameStart, frameEndIndex + 1);
    if (this.isYoyo) return [[...frames, ...frames.slice(1, -1).reverse()]];
    if (!unPlayList.length) return [frames];
    if (this.yoyo) console.warn('not process yoyo in un play mode.');
    const changes = unPlayList.map(({ loopStart, loopEnd }) => Math.max(loopStart, loopEnd + 1));
    return Array.from({ length: Math.max(0, ...changes) + 1 }, (_, pass) => {
      const skipped = unPlayList.filter(({ loopStart, loopEnd }) => isWithin(pass, loopStart, loopEnd));
      return frames.filter((_, i) => !skipped.some((one) => isWithin(frameStart + i, one.frameStart, one.frameEnd)));
    });
  }

  /** The frame that comes after so many others. */
  private frameAt(count: number): SpriteFrame | undefined {
    const passes = (this.passes ??= this.listPasses());
    let pass = 0;
    let left = count;
    for (; pass < passes.length - 1 && left >= passes[pass].length; pass++) left -= passes[pass].length;
    return passes[pass][left % passes[pass].length];
  }

  private lastFrame(): SpriteFrame | undefined {
    const passes = (this.passes ??= this.listPasses());
    return this.isYoyo ? passes[0][0] : passes[Math.min(this.loop, passes.length) - 1]?.at(-1);
  }

  // ---- all animations ----

  /**
   * Loads the group and hands over an animation of the action, or null when that failed or the parent is gone. `done` puts it into
   * the scene, or it is destroyed.
   */
  static createAsync(
    group: string,
    action: string,
    done: (ani: Ani | null) => unknown,
    parent: object | null | undefined,
    playType = E_AniPlayType.Loop,
    interval = 0,
    yoyo = false,
  ): void {
    Ani.load(group, (isLoaded) => {
      if (!isLoaded || ApiUtils.isDestroyed(parent)) {
        done(null);
        return;
      }
      const isOnce = playType !== E_AniPlayType.Loop;
      const ani = new Ani(group, action, Number(isOnce), interval, yoyo);
      if (isOnce) ani.autoHold = { holdTime: 0, autoDestroy: true, callback: null };
      done(ani);
      if (!ani.parent) ani.destroy();
    });
  }

  /** Calls the method when the group has loaded, or when that has failed. */
  static preload(group: string, caller: object | null = null, method: Callback | null = null, args: unknown = null): void {
    const handler = Handler.create(caller, method, args);
    Ani.load(group, () => handler.run());
  }

  private static load(group: string, done: (isLoaded: boolean) => unknown): void {
    const path = atlasPath(group);
    atlases.load(path, (atlas) => {
      if (!atlas) ApiUtils.logError(`load ani failed:${path}`);
      done(!!atlas);
    });
  }

  static isLoaded(group: string): boolean {
    return !!atlases.get(atlasPath(group));
  }

  static getAniFullUrl(group: string): string {
    return atlasPath(group);
  }

  /** The frames of an action; the group has to be loaded. */
  static getAniInfo(group: string, action: string): AniFrameInfo | null {
    return getAniInfo(atlasPath(group), action);
  }

  /** Of the largest frame; the group has to be loaded. */
  static getAniWidth(group: string, action: string): number {
    return Ani.getAniInfo(group, action)?.width ?? 0;
  }

  static getAniHeight(group: string, action: string): number {
    return Ani.getAniInfo(group, action)?.height ?? 0;
  }

  /** The time that somebody measured and set for this action; 0 when nobody has. */
  static getActionDuration(group: string, action: string): number {
    return durations.get(`${group}/${action}`) ?? 0;
  }

  static setActionDuration(group: string, action: string, ms: number): void {
    durations.set(`${group}/${action}`, ms);
  }

  /** Pixels of all atlases. */
  static get allAniImageSize(): number {
    return atlases.pixels;
  }

  /** Lets go of the atlases that no animation uses and none has used since that time; 0 for any time. */
  static cleanUnUseAni(beforeTime: number): void {
    logRelease(E_GameClientConfig.LogAniMemorySize, 'ani', atlases.releaseUnused(beforeTime), 'ani', atlases.pixels);
  }
}
