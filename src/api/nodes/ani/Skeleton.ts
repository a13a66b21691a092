// Shows a figure on bones - a hero, a customer, a guest - and plays its actions by name.
import { app, BonePlayer, type SkeletonData, type Skin } from '../../../engine';
import { E_GameClientConfig } from '../../../shared/enums';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils, type Callback } from '../../utils/ApiUtils';
import { Handler } from '../../utils/Handler';
import { MyNode } from '../MyNode';
import { componentsBelow } from '../utils/componentsBelow';
import { logRelease, pixelsOf, SharedAssets } from '../utils/SharedAssets';

/** What happens at the end of a pass; it is told whether the pass was played to its end. */
interface AutoHold {
  readonly callback: ((isOver: boolean) => unknown) | null;
  readonly destroyAfter: boolean;
}

const ATTEMPTS = 3;
const NOT_PLAYED = -2;
const measure = ({ textures }: SkeletonData): number => textures.reduce((sum, texture) => sum + pixelsOf(texture), 0);
const skeletons = new SharedAssets<SkeletonData>('skeleton', measure);
const durations = new Map<string, number>();
/** The missing actions that the log has named. */
const missing = new Set<string>();

/** The action of that name, else the last one whose name contains it; −1 for none. */
function findAction(names: readonly string[], name: string, fuzzy = true): number {
  const index = names.lastIndexOf(name);
  return index < 0 && fuzzy ? names.findLastIndex((one) => one.includes(name)) : index;
}

export class Skeleton extends MyNode {
  readonly sysSkeleton = this.add(BonePlayer);
  /** In the data's order. */
  readonly actionNameList: readonly string[];
  /** Below 0 before the first play. */
  playingActionIndex = NOT_PLAYED;
  /** Counts the calls of `play`: who keeps its answer can tell whether anybody has asked for an action since. */
  playSetCount = 0;
  private lastAutoHold: AutoHold | null = null;
  private curDefaultSkinName = '';
  /** A skin of this node alone, put together from others. */
  private curDesignSkinName: string | null = null;
  /** The skins from which it takes slots, by the slots' names. */
  private readonly replaceSkinMap = new Map<string, string>();

  constructor(
    private readonly data: SkeletonData,
    readonly skeletonUrl: string,
  ) {
    super();
    if (!data.isValid) ApiUtils.logError(`导入的skeleton资源有问题: ${this.skeletonName}`);
    this.sysSkeleton.data = data;
    this.actionNameList = this.sysSkeleton.actions;
    this.setSkin(data.skins.has('default') ? 'default' : (data.skins.keys().next().value ?? ''));
    skeletons.use(skeletonUrl, this);
  }

  get url(): string {
    return this.skeletonUrl;
  }

  /** The last part of the path. */
  get skeletonName(): string {
    return this.skeletonUrl.slice(this.skeletonUrl.lastIndexOf('/') + 1);
  }

  // ---- playing ----

  /**
   * Plays an action; a missing one is replaced by the first. What plays already goes on, unless `force` or another `loop` starts
   * it anew. A time scale of 0 freezes the figure for good.
   */
  play(action: string | number, loop = true, timeScale = 1, force = false, advanceMs = 0): number {
    const { sysSkeleton, actionNameList } = this;
    const count = ++this.playSetCount;
    if (!sysSkeleton.isValid || !actionNameList.length) return count;
    const isNew = force || loop !== sysSkeleton.loop;
    sysSkeleton.loop = loop;
    if (sysSkeleton.speed !== 0) sysSkeleton.speed = timeScale;
    let index = this.indexOf(action);
    if (!actionNameList[index]) {
      this.warnOfMissing(action);
      index = 0;
    }
    if (index === this.playingActionIndex && !isNew) return count;
    this.playingActionIndex = index;
    sysSkeleton.play(actionNameList[index], loop);
    this.passiveUpdate(advanceMs);
    return count;
  }

  /**
   * Plays what is playing to the end of one pass and calls back, a while later if told so; then the node goes. Another call before
   * that ends the first one at once.
   */
  onceAutoHold(callback: AutoHold['callback'] = null, extraDelayMs = 0, destroyAfter = true): void {
    const { sysSkeleton } = this;
    if (!sysSkeleton.isValid) return;
    if (sysSkeleton.loop) this.play(Math.max(this.playingActionIndex, 0), false, sysSkeleton.speed);
    this.endAutoHold(false);
    if (this.destroyed) return;
    this.lastAutoHold = { callback, destroyAfter };
    const delay = this.getPlayOverTime() / (sysSkeleton.speed || 1) + extraDelayMs;
    ITimer.once(delay > 0 ? delay : E_GameClientConfig.DT, this, this.endAutoHold, [true]);
  }

  private endAutoHold(isOver: boolean): void {
    const hold = this.lastAutoHold;
    this.lastAutoHold = null;
    hold?.callback?.(isOver);
    if (hold?.destroyAfter) this.destroy();
  }

  /** From now on only its owner moves it. */
  setPassiveUpdate(on = true): void {
    this.sysSkeleton.automatic = !on;
  }

  passiveUpdate(ms: number): void {
    this.sysSkeleton.advance(ms / 1000);
  }

  // ---- actions and times ----

  getActionName(index: number): string | null {
    return this.actionNameList[index] ?? null;
  }

  getActionIndex(name: string, fuzzy = true): number {
    return findAction(this.actionNameList, name, fuzzy);
  }

  getPlayingActionIndex(): number {
    return this.playingActionIndex;
  }

  getPlayingActionName(): string | null {
    return this.getActionName(this.playingActionIndex);
  }

  /** Milliseconds of one pass at normal speed; of the playing action when none is named. Actions always play whole. */
  getPlayDuration(action: string | number = this.playingActionIndex, _wholeAnimation = false, logError = true): number {
    const index = this.indexOf(action);
    const ms = this.sysSkeleton.seconds(this.actionNameList[index]) * 1000;
    if (ms > 0) return ms;
    if (index >= 0 && index === this.playingActionIndex) return E_GameClientConfig.SkeletonDt;
    if (logError) ApiUtils.logError(`can not get animation duration ${this.url}`);
    return 0;
  }

  /** Milliseconds that are left of the running pass at normal speed. */
  getPlayOverTime(): number {
    const { loop, time } = this.sysSkeleton;
    const duration = this.getPlayDuration(this.playingActionIndex, false, false);
    if (!duration) ApiUtils.logError(`can not find AnimationState  ${this.url}`);
    const played = time * 1000;
    const left = duration - (loop ? played % duration : played);
    return left >= 1 ? left : 0;
  }

  private indexOf(action: string | number): number {
    return typeof action === 'number' ? action : this.getActionIndex(action);
  }

  private warnOfMissing(action: string | number): void {
    const text = `${this.url} 找不到动作 ${action}`;
    if (!missing.has(text)) console.warn(text);
    missing.add(text);
  }

  // ---- skins ----

  /** Wears one of the figure's skins, as it is. */
  setSkin(name: string): void {
    if (!this.getSkinByName(name)) return;
    this.curDefaultSkinName = name;
    this.destroySkin();
  }

  getSkinByName(name: string): Skin | null {
    return this.data.skins.get(name) ?? null;
  }

  /** −1 for an unknown one. */
  getSkinIndex(name: string): number {
    return [...this.data.skins.keys()].indexOf(name);
  }

  /** Skins belong to all who share the figure, and nodes may have equal names. */
  getSelfDesignSkinPrefix(): string {
    return `design_skin_${this.id}_`;
  }

  /** Shows one slot as another skin has it, beside those that were replaced before. */
  replaceAttachmentBySkin(slotName: string, skinName: string): void {
    const { data, replaceSkinMap, sysSkeleton } = this;
    if (!sysSkeleton.isValid || !this.getSkinByName(skinName) || !data.slots.some(({ name }) => name === slotName)) return;
    if (skinName === this.curDefaultSkinName) replaceSkinMap.delete(slotName);
    else replaceSkinMap.set(slotName, skinName);
    const replaced = [...replaceSkinMap].map(([slot, skin]) => [slot, this.getSkinByName(skin)?.[slot]]);
    this.curDesignSkinName ??= this.getSelfDesignSkinPrefix() + this.name;
    data.skins.set(this.curDesignSkinName, { ...this.getSkinByName(this.curDefaultSkinName), ...Object.fromEntries(replaced) });
    sysSkeleton.skin = this.curDesignSkinName;
  }

  /** Takes a skin out of the figure, its own mixed one when none is named. With `resetSkin` it wears the one it had before. */
  destroySkin(name = this.curDesignSkinName, resetSkin = true): void {
    if (resetSkin) this.sysSkeleton.skin = this.curDefaultSkinName;
    if (name) this.data.skins.delete(name);
    if (name !== this.curDesignSkinName) return;
    this.curDesignSkinName = null;
    this.replaceSkinMap.clear();
  }

  override destroy(): boolean {
    this.destroySkin(this.curDesignSkinName, false);
    super.destroy();
    return true;
  }

  // ---- all skeletons ----

  /**
   * Loads the figure and hands it over with `extra`, or null when that failed or the parent is gone. `done` puts it into the scene,
   * or it is destroyed.
   */
  static createAsync<Extra extends unknown[] = []>(
    path: string | null | undefined,
    done: (skeleton: Skeleton | null, ...extra: Extra) => unknown,
    parent: object | null | undefined,
    ...extra: Extra
  ): void {
    const answer = (skeleton: Skeleton | null): void => {
      done(skeleton, ...extra);
      if (skeleton && !skeleton.parent) skeleton.destroy();
    };
    if (!path) {
      ITimer.frameOnce(1, Skeleton, answer, [null]);
      return;
    }
    if (!parent) ApiUtils.logError(`no parent for skeleton ${path}`);
    load(path, (data) => {
      if (!data) ApiUtils.logError(`load skeleton res error. url = ${path}`);
      answer(ApiUtils.isDestroyed(parent) ? null : Skeleton.createSync(path));
    });
  }

  /** Null unless the figure is loaded. */
  static createSync(path: string): Skeleton | null {
    const data = skeletons.get(path);
    return data && new Skeleton(data, path);
  }

  /** Tells the method whether the figure has loaded. */
  static preload(path: string, caller: object | null = null, method: Callback | null = null, args: unknown = null): void {
    const handler = Handler.create(caller, method, args);
    load(path, (data) => handler.runWith(!!data));
  }

  static isLoaded(path: string): boolean {
    return !!skeletons.get(path);
  }

  /** Skeletons lie where they are asked for. */
  static getSkeletonFullUrl(path: string): string {
    return path;
  }

  /** As `getActionIndex`, for a loaded figure. */
  static getSkeletonActionIndex(path: string, name: string, fuzzy = true): number {
    return findAction([...(skeletons.get(path)?.actions.keys() ?? [])], name, fuzzy);
  }

  /** Milliseconds of an action of a loaded figure, less so many, times a factor; 0 when one of them is missing. */
  static getSkeletonPlayDuration(path: string, action: string | number, minusMs = 0, factor = 1): number {
    const index = typeof action === 'number' ? action : Skeleton.getSkeletonActionIndex(path, action);
    const found = [...(skeletons.get(path)?.actions ?? [])][index];
    return found ? (found[1].seconds * 1000 - minusMs) * factor : 0;
  }

  /** The time that somebody measured and set for this action; 0 when nobody has. */
  static getActionDuration(path: string, action: string): number {
    return durations.get(`${path}/${action}`) ?? 0;
  }

  static setActionDuration(path: string, action: string, ms: number): void {
    durations.set(`${path}/${action}`, ms);
  }

  /** Pixels of all skeletons. */
  static get allSkeletonImageSize(): number {
    return skeletons.pixels;
  }

  /** Lets go of what nobody shows and nobody has shown since that time; 0 for any time. */
  static clearUnUseSkeleton(beforeTime: number): void {
    const shown = componentsBelow(app.scene?.root, BonePlayer).map(({ data }) => data);
    const released = skeletons.releaseUnused(beforeTime, shown);
    logRelease(E_GameClientConfig.LogSkeletonMemorySize, 'skeleton', released, 'skeleton', skeletons.pixels);
  }
}

function load(path: string, done: (data: SkeletonData | null) => unknown, attempts = ATTEMPTS): void {
  skeletons.load(path, (data) => {
    if (data || attempts === 1) done(data);
    else load(path, done, attempts - 1);
  });
}
