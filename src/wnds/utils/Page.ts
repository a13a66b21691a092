// A window of another feature, known by what it is opened with. The feature brings it when the program starts.

import type { WndClass } from '../../api/nodes/wnd/Wnd';
import { WndMgr, type WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { SuspendTip } from '../com/SuspendTip';
import { GuideMain } from '../new_guide/GuideMain';

export class Page<A extends unknown[]> {
  private wnd: WndClass | null = null;

  bring(wnd: WndClass & (new () => { init(...args: A): void })): void {
    this.wnd = wnd;
  }

  open(...args: A): void {
    if (this.wnd) WndMgr.push(this.wnd, ...(args as unknown[] as never[]));
    else SuspendTip.add('功能暂未解锁');
  }

  get isOpen(): boolean {
    return !!this.wnd && WndMgr.isWindowsInStack(this.wnd);
  }

  /** Whether the player has it before him; windows of the second list don't count. */
  isOnTop(ignored: readonly WndOrClass[] | null = null): boolean {
    return !!this.wnd && GuideMain.isWndInTop(this.wnd, ignored);
  }

  is(wndClass: WndOrClass): boolean {
    return wndClass === this.wnd || (!!this.wnd && wndClass instanceof this.wnd);
  }

  close(): void {
    if (this.wnd) WndMgr.close(this.wnd);
  }
}
