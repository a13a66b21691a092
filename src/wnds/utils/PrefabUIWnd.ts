// A window whose layout is a prefab. It shows nothing, hides nothing and dims nothing until the layout is there.

import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { addDefaultListener, type OnButton } from '../../api/nodes/button/ButtonListener';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { type Asset, animate, type Component, Prefab, type SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { SuspendTip } from '../com/SuspendTip';

export class PrefabUIWnd extends Wnd {
  /** The layout, once it has loaded. */
  prefabUINode: SceneNode | null = null;
  private path = '';
  private _openSuccessCloseCb: { close(): void } | null = null;
  private _wndUiNodeAsset: Asset | null = null;

  get prefabUINodeLoaded(): boolean {
    return !!this.prefabUINode;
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
      this.width = WndMgr.sw;
      this.height = WndMgr.sh;
    }
    this.path = `prefabs/${path}`;
    Loader.loadRes(this.path, 'prefab', (_error, prefab) => {
      if (this.destroyed) return;
      if (!(prefab instanceof Prefab)) {
        this.failToLoad();
        return;
      }
      const node = NodeUtils.instantiate(prefab);
      this.prefabUINode = node;
      this.addChildAtOrder(node, 1);
      NodeUtils.updateAlignment(node);
      this.fullScreen = fullScreen;
      this.wndAutoMask = autoMask;
      prefab.retain();
      this._wndUiNodeAsset = prefab;
      this.initPrefabUI(node);
      WndMgr.update(false);
      IAsync.dispatch(E_AsyncEvent.PrefabUIOpenComplete, this, true);
      this._openSuccessCloseCb?.close();
      loaded?.(node);
      if (popIn && !fullScreen) popUp(node);
    });
  }

  /** Fills the layout and binds its buttons. */
  initPrefabUI(_node: SceneNode): void {}

  loadPrefabFail(): void {}

  private failToLoad(): void {
    this.close();
    this.loadPrefabFail();
    IAsync.dispatch(E_AsyncEvent.PrefabUIOpenComplete, this, false);
    SuspendTip.add(`载入窗体资源${this.path}失败！`);
    ApiUtils.logError(`can not load ui prefab:${this.path}`);
  }

  /**
   * The layout's node of this name (or "a/b"), or its component of the given type. When it is missing the log says so and an
   * empty one comes instead, so that the rest of the screen works.
   */
  need(name: string): SceneNode;
  need<T extends Component>(name: string, type: new () => T): T;
  need<T extends Component>(name: string, type?: new () => T): SceneNode | T {
    const node = NodeUtils.getChildByName(this.prefabUINode, name);
    const found = type ? node?.get(type) : node;
    if (found) return found;
    ApiUtils.logError(`${this.path}: no ${node ? 'component of the right kind on ' : ''}"${name}"`);
    const empty = new MyNode();
    empty.active = false;
    this.addChildAtOrder(empty, 0);
    return type ? empty.add(type) : empty;
  }

  /** Makes the named node a button. */
  click(name: string, onClick: OnButton, transition?: 'none' | 'color' | 'sprite' | 'scale'): SceneNode {
    const node = this.need(name);
    addDefaultListener(node, onClick, transition);
    return node;
  }

  override destroy(): boolean {
    const done = super.destroy();
    this._wndUiNodeAsset?.drop(false);
    this._wndUiNodeAsset = null;
    return done;
  }
}

function popUp(node: SceneNode): void {
  animate(node, [
    { set: { scale: 0 } },
    { to: { scale: 1.05 }, in: 0.1, ease: 'expoOut' },
    { to: { scale: 1 }, in: 0.06 },
    () => node.emit('active-in-hierarchy-changed', node),
  ]);
}
