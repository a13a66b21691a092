// A window: a node that the window manager stacks, orders, masks and focuses. It ends with all that it or its nodes own.
import { E_SyncEvent } from '../../../shared/enums';
import { ISync } from '../../event/ISync';
import { MyNode } from '../MyNode';
import { cleanAfterScreen } from '../utils/imageCleaning';
import { E_WndPriority } from './E_WndPriority';
import { WndMgr } from './WndMgr';

/** Second taps of hasty pairs come within this time. */
export const UNSEEN_MS = 400;

/** A window's class. */
export interface WndClass<W extends Wnd = Wnd> {
  new (): W;
  wndPriority: E_WndPriority;
}

export class Wnd extends MyNode {
  /** The stack that windows of this class go to; set by `WndMgr.register`. */
  static wndPriority = E_WndPriority.Normal;

  /** Covers the screen: nothing beneath is drawn. */
  fullScreen = false;
  /** Dims what lies beneath while this is the top window. */
  wndAutoMask = true;
  wndAutoMaskColor = 0;
  wndAutoMaskAlpha = 0.68;
  /** Touches that its own nodes don't take stop under it. */
  wndSwallowTouchEvent = true;
  /** Opening and closing it moves the focus. */
  wndResetOtherWndFocus = true;
  /** Its arguments name a page: opened again it is made anew, and shows that. */
  wndNeedReload = false;
  /** Has just come into view: taps may still be meant for what it has covered. */
  isUnseen = false;
  /** A tap has just opened or uncovered it: the player expects it, and may leave it at once. */
  isExpected = false;
  private priority = E_WndPriority.Normal;

  /**
   * Opens the window with the arguments of its `init`. If one of the class is open already, that one comes back to the top as
   * it is, and these arguments are dropped, unless it says `wndNeedReload`.
   */
  static open<W extends Wnd>(this: WndClass<W>, ...args: Parameters<W['init']>): W {
    return WndMgr.push(this, ...args);
  }

  setWndPriority(priority: E_WndPriority): void {
    this.priority = priority;
  }

  getWndPriority(): E_WndPriority {
    return this.priority;
  }

  preInit(...args: Parameters<this['init']>): void {
    this.init(...args);
  }

  /** Builds the content. */
  init(..._args: never[]): void {}

  /** It is the top window now, again or for the first time. */
  takeFocus(): void {}

  /** Whether there is at most one window of this class. */
  isSingle(): boolean {
    return true;
  }

  /** Whether it shall be made anew instead of coming back to the top. */
  pushNeedReload(): boolean {
    return this.wndNeedReload;
  }

  isResetOtherWndFocus(): boolean {
    return this.wndResetOtherWndFocus;
  }

  isFullScreen(): boolean {
    return this.fullScreen;
  }

  isAutoMask(): boolean {
    return this.wndAutoMask;
  }

  getAutoMaskColor(): number {
    return this.wndAutoMaskColor;
  }

  getAutoMaskAlpha(): number {
    return this.wndAutoMaskAlpha;
  }

  close(noUpdate = false): void {
    WndMgr.close(this, noUpdate);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    ISync.dispatch(E_SyncEvent.WndCloseBefore, this);
    const done = super.destroy();
    if (this.fullScreen) cleanAfterScreen();
    ISync.dispatch(E_SyncEvent.WndCloseComplete, this);
    return done;
  }
}
