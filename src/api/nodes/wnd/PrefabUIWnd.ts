// A window whose layout is a prefab. It shows nothing, hides nothing and dims nothing until the layout is there.

import { Align, animate, type Component, Prefab, platform, type SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { Loader } from '../../io/Loader';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils } from '../../utils/ApiUtils';
import { Button, type OnButton } from '../button/Button';
import type { DrawItem, ItemCells, ItemOptions } from '../list/ItemCells';
import { ScrollViewUtils } from '../list/ScrollViewUtils';
import { isTapped } from '../utils/blockTaps';
import { clearOfNotch, lowerBelowNotch } from '../utils/clearOfNotch';
import { NodeUtils } from '../utils/NodeUtils';
import { SuspendTip } from './SuspendTip';
import { Wnd } from './Wnd';
import { WndMgr } from './WndMgr';
import { whenSeen } from './whenSeen';

/** On a slow line the player is told that his tap was heard. */
const SLOW_MS = 2000;
const PATIENCE_MS = 15_000;

export class PrefabUIWnd extends Wnd {
  /** The layout, once it has loaded. */
  prefabUINode: SceneNode | null = null;
  private path = '';
  private askedAt = -Infinity;
  private sight: ReturnType<typeof whenSeen> = null;
  private _openSuccessCloseCb: { close(): void } | null = null;

  get prefabUINodeLoaded(): boolean {
    return !!this.prefabUINode;
  }

  /** The layout is on its way. After a while nobody counts on it any more. */
  get isLoading(): boolean {
    return !this.prefabUINode && ITimer.getFrameTime() - this.askedAt < PATIENCE_MS;
  }

  /** The window that opened this one, to be closed once this one can be seen. */
  set openSuccessCloseCb(opener: { close(): void } | null) {
    this._openSuccessCloseCb = opener;
  }

  /** Called by `init` with the path below "prefabs/". */
  loadUIPrefab(path: string, loaded?: ((node: SceneNode) => void) | null, popIn = true): void {
    const { fullScreen } = this;
    const autoMask = this.wndAutoMask && !fullScreen;
    this.fullScreen = this.wndAutoMask = false;
    if (fullScreen) {
      WndMgr.fillScreen(this);
    }
    this.path = `prefabs/${path}`;
    this.askedAt = ITimer.getFrameTime();
    this.isExpected = isTapped();
    const tellSlow = (): void => SuspendTip.add('正在载入，请稍候…');
    ITimer.once(SLOW_MS, this, tellSlow);
    Loader.loadRes(this.path, 'prefab', (_error, prefab) => {
      if (this.destroyed) return;
      ITimer.clear(this, tellSlow);
      if (!(prefab instanceof Prefab)) {
        this.failToLoad();
        return;
      }
      const node = NodeUtils.instantiate(prefab);
      this.prefabUINode = node;
      // The layout keeps to the window's edges: one without a size of its own is as large as the screen.
      if (node.get(Align) && !this.width) WndMgr.fillScreen(this);
      this.addChildAtOrder(node, 1);
      if (fullScreen) clearOfNotch(node);
      NodeUtils.updateAlignment(node);
      if (!fullScreen && !node.get(Align)) lowerBelowNotch(node);
      this.fullScreen = fullScreen;
      this.wndAutoMask = autoMask;
      this.awaitSight();
      this.initPrefabUI(node);
      WndMgr.update(false);
      IAsync.dispatch(E_AsyncEvent.PrefabUIOpenComplete, this, true);
      this._openSuccessCloseCb?.close();
      loaded?.(node);
      if (popIn && !fullScreen) popUp(node);
    });
  }

  /** What comes into view again is as new to the player as what opens. */
  override takeFocus(): void {
    if (!this.prefabUINode) return;
    this.isExpected = isTapped();
    this.awaitSight();
  }

  private awaitSight(): void {
    this.isUnseen = true;
    this.sight?.destroy();
    this.sight = whenSeen(this, () => (this.isUnseen = false));
  }

  /** Fills the layout and binds its buttons. */
  initPrefabUI(_node: SceneNode): void {}

  loadPrefabFail(): void {}

  private async failToLoad(): Promise<void> {
    this.close();
    this.loadPrefabFail();
    IAsync.dispatch(E_AsyncEvent.PrefabUIOpenComplete, this, false);
    ApiUtils.logError(`can not load ui prefab:${this.path}`);
    const advice = (await isPageOutdated()) ? '请刷新页面' : '';
    SuspendTip.add(`载入窗体资源${this.path}失败！${advice}`);
  }

  /** The layout's node of this name (or "a/b"), or its component of the given type; never null. */
  need(name: string): SceneNode;
  need<T extends Component>(name: string, type: new () => T): T;
  need<T extends Component>(name: string, type?: new () => T): SceneNode | T {
    return NodeUtils.need(this.prefabUINode ?? this, name, type as new () => T, this.path);
  }

  /** Makes the named node a button. */
  click(name: string, onClick: OnButton, transition?: 'none' | 'color' | 'sprite' | 'scale'): SceneNode {
    const node = this.need(name);
    Button.addDefaultListener(node, onClick, transition);
    return node;
  }

  /** Fills the named scroll view with a copy of the named template for each item. `show` of what comes back shows others. */
  list<T>(name: string, template: string, items: readonly T[], draw: DrawItem<T>, options?: ItemOptions): ItemCells<T> {
    return ScrollViewUtils.showItems(this.need(name), this.need(template), items, draw, options);
  }
}

/** Whether the page's release has gone from the server, and its list of files with it. A broken line tells nothing. */
async function isPageOutdated(): Promise<boolean> {
  const { fileList } = platform.page;
  if (!fileList) return false;
  // Browsers keep what they had from the plain address.
  const request = { url: `${fileList}?${platform.now()}`, method: 'HEAD', answer: 'text', timeoutMs: SLOW_MS } as const;
  const { status } = await platform.request(request).catch(() => ({ status: 0 }));
  return status === 404;
}

function popUp(node: SceneNode): void {
  animate(node, [
    { set: { scale: 0 } },
    { to: { scale: 1.05 }, in: 0.1, ease: 'expoOut' },
    { to: { scale: 1 }, in: 0.06 },
    () => node.emit('active-in-hierarchy-changed', node),
  ]);
}
