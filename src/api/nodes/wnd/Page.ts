// A window of another feature, known by what it is opened with. The feature brings it when the program starts.

import type { SceneNode } from '../../../engine';
import { SuspendTip } from './SuspendTip';
import type { WndClass } from './Wnd';
import { WndMgr, type WndOrClass } from './WndMgr';

export class Page<A extends unknown[]> {
  /** The tutorial knows better: its hand lies over the screens. */
  static isWndInTop = (wnd: WndClass, ignored: readonly WndOrClass[] | null): boolean => WndMgr.isInTop(wnd, null, ignored);

  /** Null until the feature brings it. */
  wnd: WndClass | null = null;

  bring(wnd: WndClass & (new () => { init(...args: A): void })): void {
    this.wnd = wnd;
  }

  open(...args: A): void {
    if (this.wnd) WndMgr.push(this.wnd, ...(args as unknown[] as never[]));
    else SuspendTip.add('功能暂未解锁');
  }

  /** For a tap on a node. A window of a higher stack would lie over this one: whoever goes on from there leaves it behind. */
  openFrom(node: SceneNode, ...args: A): void {
    const from = WndMgr.getNodeWnd(node);
    if (from && this.wnd && from.getWndPriority() > this.wnd.wndPriority) from.close();
    this.open(...args);
  }

  get isOpen(): boolean {
    return !!this.wnd && WndMgr.isWindowsInStack(this.wnd);
  }

  /** Whether the player has it before him; windows of the list don't cover it. */
  isOnTop(ignored: readonly WndOrClass[] | null = null): boolean {
    return !!this.wnd && Page.isWndInTop(this.wnd, ignored);
  }

  /** Closes whatever lies over it. */
  returnTo(): void {
    const open = this.wnd && WndMgr.getWindowsByClass(this.wnd);
    if (open) WndMgr.popTo(open);
  }

  close(): void {
    if (this.wnd) WndMgr.close(this.wnd);
  }
}
