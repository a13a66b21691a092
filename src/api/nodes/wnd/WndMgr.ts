// All open windows: one stack for each priority, their order on the base layer, what hides what, the mask under the top
// dialog, the layer that stops touches under it, and the focus.
import { Blocker, Color, Drawing, display, MOUSE_EVENTS, type NodeTouch, SceneNode, TOUCH_EVENTS, Vector2 } from '../../../engine';
import { E_AsyncEvent, E_SyncEvent } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { ApiUtils } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';
import { MyNode } from '../MyNode';
import { NodeUtils } from '../utils/NodeUtils';
import { E_WndPriority } from './E_WndPriority';
import { Wnd, type WndClass } from './Wnd';

/** A window, or all of a class. */
export type WndOrClass = Wnd | WndClass | (abstract new (...args: never[]) => Wnd);

/** Z indexes of a stack: 3 for each window, then the slots of free nodes, which lie above all of them. */
const STACK_Z = 2000;
const FREE_Z = 1000;
const FIRST_FREE_SLOT = 10;
/** Windows that open others while they close come to an end after so many. */
const MAX_ROUNDS = 100;
/** What lies beside the picture on the widest monitor is outside of all windows, too. */
const BEYOND = 5000;
const DEFAULT_MASK_ALPHA = 0.68;

const is = (wnd: Wnd, what: WndOrClass): boolean => (typeof what === 'function' ? wnd instanceof what : wnd === what);

export class WndMgr {
  static stage: SceneNode;
  /** Nodes that are parked here neither draw nor run. */
  static hideLayer: MyNode;
  /** All windows, and free nodes that lie among them (see `getZOrderIndex`). */
  static baseLayer: MyNode;
  /** Above all windows. */
  static topLayer: MyNode;
  /** Owner of what lasts from entering the game until the next login. */
  static gameRunNode: MyNode;
  /** The size that the screens were drawn for. */
  static designWidth = display.design.width;
  static designHeight = display.design.height;
  /** The screen in design units. */
  static sw = display.width;
  static sh = display.height;
  /** Whether `clear` is closing windows. */
  static _inClearProcess = false;

  private static readonly wndStacks: Wnd[][] = [];
  private static swallowTouchEventLayer: MyNode;
  private static wndMaskLayer: MyNode | null = null;
  private static maskDrawing: Drawing;
  private static readonly touchWorldPosition = new Vector2();
  private static focused: Wnd | null = null;
  private static readonly full = new Set<SceneNode>();

  static init(stage: SceneNode): void {
    WndMgr.stage = stage;
    WndMgr.hideLayer = new MyNode();
    WndMgr.hideLayer.visible = false;
    stage.addChild(WndMgr.hideLayer, 1);
    WndMgr.baseLayer = addLayer(10);
    const bars = NodeUtils.getChildByName(stage, 'black_layer');
    if (bars) {
      bars.zIndex = 9999;
      bars.active = true;
    }
    WndMgr.topLayer = addLayer(99);
    WndMgr.addSwallowLayer();
    for (let i = 0; i < E_WndPriority.Count; i++) WndMgr.wndStacks[i] = [];
    WndMgr.rebuildMaskLayer(0);
    WndMgr.autoFitScreen();
    display.onResize.add(WndMgr.autoFitScreen);
    WndMgr.resetGameRunNode(false);
  }

  static get isStageVisible(): boolean {
    return WndMgr.stage.active;
  }

  static getScreenWidth(): number {
    return WndMgr.sw;
  }

  static getScreenHeight(): number {
    return WndMgr.sh;
  }

  // ---- opening and closing ----

  /** Says where windows of this class go; called where the class is defined. */
  static register(wndClass: WndClass, priority: E_WndPriority): void {
    wndClass.wndPriority = priority;
  }

  /** For `Wnd.open`. */
  static push<W extends Wnd>(wndClass: WndClass<W>, ...args: Parameters<W['init']>): W {
    const existing = WndMgr.getWindowsByClass(wndClass);
    if (existing?.isSingle() && !WndMgr.popTo(existing, existing.getWndPriority())) return existing;
    const wnd = new wndClass();
    wnd.setWndPriority(wndClass.wndPriority);
    WndMgr.addWindows(wnd);
    wnd.preInit(...args);
    WndMgr.update(wnd.isResetOtherWndFocus());
    IAsync.dispatch(E_AsyncEvent.WndOpenComplete, wnd);
    return wnd;
  }

  private static addWindows(wnd: Wnd): void {
    WndMgr.wndStacks[wnd.getWndPriority()].push(wnd);
    WndMgr.baseLayer.addChild(wnd);
  }

  /** Closes this window, or the upper-most of the class. */
  static close(wndOrClass: WndOrClass, noUpdate = false): void {
    const wnd = WndMgr.find(wndOrClass);
    if (!wnd) return;
    const stack = WndMgr.wndStacks[wnd.getWndPriority()];
    stack.splice(stack.lastIndexOf(wnd), 1);
    if (WndMgr.focused === wnd) WndMgr.focused = null;
    wnd.destroy();
    if (!noUpdate) WndMgr.update(wnd.isResetOtherWndFocus());
  }

  /**
   * Closes the windows above this one: in its own stack, and in the stacks from `priority` down to it. True when the window
   * asked to be made anew and was closed itself.
   */
  static popTo(wnd: Wnd, priority?: E_WndPriority, keepClasses: readonly WndOrClass[] = []): boolean {
    const { wndStacks } = WndMgr;
    const own = wndStacks.findIndex((stack) => stack.includes(wnd));
    if (own < 0) return false;
    for (let i = priority ?? own; i > own; i--) WndMgr.closeAbove(wndStacks[i], null, true, keepClasses);
    WndMgr.closeAbove(wndStacks[own], wnd, true, keepClasses);
    if (wndStacks[own].includes(wnd) && wnd.pushNeedReload()) {
      wnd.close();
      return true;
    }
    WndMgr.update(true);
    return false;
  }

  /** Closes all windows of these stacks (of all, without any; of the others, with `invert`) but those of the excepted classes. */
  static clear(
    priorities?: E_WndPriority | readonly E_WndPriority[] | null,
    invert = false,
    exceptClasses: readonly WndOrClass[] = [],
  ): void {
    const all = WndMgr.wndStacks.map((_, i): E_WndPriority => i);
    const named = typeof priorities === 'number' ? [priorities] : priorities;
    const order = !named ? all : invert ? all.filter((one) => !named.includes(one)) : [...named].reverse();
    WndMgr._inClearProcess = true;
    try {
      for (const one of order) WndMgr.closeAbove(WndMgr.wndStacks[one], null, false, exceptClasses);
    } finally {
      WndMgr._inClearProcess = false;
    }
  }

  /** From the top down. Closing a window may open and close others, so the stack is looked at anew each time. */
  private static closeAbove(stack: Wnd[], wnd: Wnd | null, noUpdate: boolean, keep: readonly WndOrClass[]): void {
    for (let round = 0; ; round++) {
      const from = wnd ? stack.indexOf(wnd) : -1;
      if (wnd && from < 0) return;
      const next = stack.findLast((one, i) => i > from && !WndMgr.isWndIgnore(one, keep));
      if (!next) return;
      if (round === MAX_ROUNDS) {
        ApiUtils.logError('windows go on opening others while they are closed');
        return;
      }
      next.close(noUpdate);
      // Whatever its own `close` did: it goes.
      if (stack.includes(next)) WndMgr.close(next, noUpdate);
    }
  }

  // ---- asking ----

  /** Walks all windows from the top until `fn` returns true. */
  static foreachWindows(fn: (wnd: Wnd, priority: E_WndPriority, position: number) => unknown): void {
    for (let priority = WndMgr.wndStacks.length - 1; priority >= 0; priority--) {
      const stack = WndMgr.wndStacks[priority];
      for (let i = stack.length - 1; i >= 0; i--) if (stack[i] && fn(stack[i], priority, i) === true) return;
    }
  }

  /** The upper-most window that passes the test. */
  private static highest(test: (wnd: Wnd) => boolean): Wnd | null {
    for (let priority = WndMgr.wndStacks.length - 1; priority >= 0; priority--) {
      const found = WndMgr.wndStacks[priority].findLast(test);
      if (found) return found;
    }
    return null;
  }

  /** Asked in every frame, so without a function that is made for the question. */
  private static find(wndOrClass: WndOrClass): Wnd | null {
    for (let priority = WndMgr.wndStacks.length - 1; priority >= 0; priority--) {
      const stack = WndMgr.wndStacks[priority];
      for (let i = stack.length - 1; i >= 0; i--) if (is(stack[i], wndOrClass)) return stack[i];
    }
    return null;
  }

  /** The upper-most open window of the class. */
  static getWindowsByClass<W extends Wnd>(wndClass: abstract new (...args: never[]) => W): W | null {
    return WndMgr.find(wndClass) as W | null;
  }

  static isWindowsInStack(wndOrClass: WndOrClass): boolean {
    return !!WndMgr.find(wndOrClass);
  }

  /** The window that the node belongs to. */
  static getNodeWnd(node: SceneNode | null | undefined): Wnd | null {
    for (let one = node; one; one = one.parent) if (one instanceof Wnd) return one;
    return null;
  }

  /**
   * Whether this is the upper-most window that shows, ignored ones left out: of the given stack, or of the highest one that
   * shows any.
   */
  static isInTop(
    wndOrClass: WndOrClass,
    priority?: E_WndPriority | null,
    ignoreA?: readonly WndOrClass[] | null,
    ignoreB?: readonly WndOrClass[] | null,
  ): boolean {
    const { wndStacks } = WndMgr;
    const hasStack = priority !== null && priority !== undefined && priority >= 0;
    // Screens ask in every frame, so it is done without a list or a function that is made for the question.
    for (let place = hasStack ? priority : wndStacks.length - 1; place >= 0; place--) {
      const stack = wndStacks[place] ?? [];
      for (let i = stack.length - 1; i >= 0; i--) {
        const wnd = stack[i];
        if (!wnd.activeInHierarchy) continue;
        if (is(wnd, wndOrClass)) return true;
        if (!WndMgr.isWndIgnore(wnd, ignoreA) && !WndMgr.isWndIgnore(wnd, ignoreB)) return false;
      }
      if (hasStack) return false;
    }
    return false;
  }

  /** Whether the list names the window or its class. */
  static isWndIgnore(wnd: Wnd, list: readonly WndOrClass[] | null | undefined): boolean {
    return !!list?.some((one) => is(wnd, one));
  }

  /** Where a node lies that shall be as high as the window at this place of its stack. Places from 10 on are above all windows. */
  static getZOrderIndex(priority: E_WndPriority, position: number): number {
    return windowZ(priority, position) + (position < FIRST_FREE_SLOT ? 0 : FREE_Z);
  }

  // ---- order, visibility, mask, touches, focus ----

  /** After every change of windows or of their flags. */
  static update(resetFocus: boolean): void {
    WndMgr.updateVisible();
    WndMgr.updateMask();
    WndMgr.updateSwallowLayer();
    if (resetFocus) WndMgr.updateFocus();
  }

  /** Hides what lies beneath the upper-most full-screen window. */
  static updateVisible(): void {
    let covered = false;
    WndMgr.foreachWindows((wnd) => {
      wnd.visible = !covered;
      covered ||= wnd.isFullScreen();
    });
  }

  static updateWindowsOrder(): void {
    WndMgr.foreachWindows((wnd, priority, position) => {
      wnd.zIndex = windowZ(priority, position);
    });
  }

  static updateMask(): void {
    WndMgr.updateWindowsOrder();
    if (WndMgr.wndMaskLayer?.isValid) WndMgr.wndMaskLayer.visible = false;
    if (!WndMgr.isStageVisible) return;
    WndMgr.foreachWindows((wnd, priority, position) => {
      if (wnd.isFullScreen()) return true;
      if (!wnd.visible || !wnd.isAutoMask()) return false;
      if (position > 0 || WndMgr.wndStacks.some((stack, i) => i < priority && stack.length > 0)) {
        const mask = WndMgr.rebuildMaskLayer(wnd.getAutoMaskColor(), wnd.getAutoMaskAlpha());
        mask.zIndex = wnd.zIndex - 2;
        mask.visible = true;
      }
      return true;
    });
  }

  /** The upper-most window has darkened what is around it. */
  static get isMasked(): boolean {
    return !!WndMgr.wndMaskLayer?.isValid && WndMgr.wndMaskLayer.visible;
  }

  /** Draws the mask, half a screen larger than the screen on every side. */
  private static rebuildMaskLayer(color: number, alpha = DEFAULT_MASK_ALPHA): MyNode {
    if (!WndMgr.wndMaskLayer?.isValid) {
      const layer = new MyNode();
      layer.anchorX = layer.anchorY = 0;
      layer.visible = false;
      WndMgr.baseLayer.addChild(layer);
      NodeUtils.addDefaultWidget(layer);
      WndMgr.maskDrawing = layer.add(Drawing);
      WndMgr.wndMaskLayer = layer;
    }
    const { sw, sh } = WndMgr;
    const drawing = WndMgr.maskDrawing;
    drawing.clear();
    const { r, g, b } = ApiUtils.rgba(color);
    drawing.fillColor = new Color(r, g, b, 255 * alpha);
    drawing.rect(-sw / 2, -sh / 2, sw * 2, sh * 2);
    drawing.fill();
    return WndMgr.wndMaskLayer;
  }

  private static addSwallowLayer(): void {
    const layer = new MyNode();
    WndMgr.baseLayer.addChild(layer, 0);
    layer.add(Blocker);
    assign(NodeUtils.addDefaultWidget(layer), { left: -BEYOND, right: -BEYOND, top: -BEYOND, bottom: -BEYOND }).apply();
    for (const type of TOUCH_EVENTS) layer.on(type, WndMgr.mouseEventListener, WndMgr);
    // Mouse events stop here, and that is all.
    for (const type of MOUSE_EVENTS) layer.on(type, ApiUtils.emptyFunc, WndMgr);
    WndMgr.swallowTouchEventLayer = layer;
  }

  /** Holds the touches of all that lies beneath it, beside the picture too, wherever on the screen it stands. */
  static makeBlocker(name: string): SceneNode {
    const blocker = new SceneNode(name);
    blocker.width = blocker.height = 4 * BEYOND;
    blocker.add(Blocker);
    return blocker;
  }

  /** The layer lies under the upper-most window that lets no touches through; without one, under all windows. */
  private static updateSwallowLayer(): void {
    const above = WndMgr.highest(stopsTouches);
    WndMgr.swallowTouchEventLayer.zIndex = above ? above.zIndex - 1 : 0;
  }

  /** The window that a touch on this layer has missed all buttons of; null for any other node. */
  static getMissedWnd(node: SceneNode): Wnd | null {
    return node === WndMgr.swallowTouchEventLayer ? WndMgr.highest(stopsTouches) : null;
  }

  /** Tells everybody of touches that no window took. The point is used again: who keeps it copies it. */
  private static mouseEventListener({ type, x, y }: NodeTouch): void {
    const event = type === 'touch-start' ? E_AsyncEvent.MouseDown : type === 'touch-move' ? E_AsyncEvent.MouseMove : E_AsyncEvent.MouseUp;
    IAsync.dispatch(event, WndMgr.touchWorldPosition.set(x, y));
  }

  /** Windows that leave the focus alone, such as the network indicator, never get it. */
  private static updateFocus(): void {
    const top = WndMgr.highest((wnd) => wnd.visible && wnd.isResetOtherWndFocus());
    if (top === WndMgr.focused) return;
    WndMgr.focused = top;
    top?.takeFocus();
  }

  // ---- screen and login ----

  /** Widens or heightens the design to the shape of the screen. Nothing of it is ever cut off. */
  static autoFitScreen(): void {
    const { pixelWidth: w, pixelHeight: h } = display;
    let [dw, dh] = [WndMgr.designWidth, WndMgr.designHeight];
    if (dw < dh ? w > h : w < h) [dw, dh] = [dh, dw];
    if (w * dh !== h * dw) {
      if (w / h >= dw / dh) dw = w * (dh / h);
      else dh = h * (dw / w);
    }
    WndMgr.sw = Math.floor(dw);
    WndMgr.sh = Math.floor(dh);
    display.setDesign(WndMgr.sw, WndMgr.sh);
    console.log('screen size:', WndMgr.sw, WndMgr.sh);
    for (const node of WndMgr.full) coverScreen(node);
  }

  /** The node is as large as the screen from now on, also after a turn of the device. */
  static fillScreen(node: SceneNode): void {
    coverScreen(node);
    if (WndMgr.full.has(node)) return;
    WndMgr.full.add(node);
    node.once(E_SyncEvent.NodeDestroy, () => WndMgr.full.delete(node));
  }

  /** Ends everything that lasted since the last login. */
  static resetGameRunNode(_enteringGame: boolean): void {
    WndMgr.gameRunNode?.destroy();
    WndMgr.gameRunNode = new MyNode();
    WndMgr.stage.addChild(WndMgr.gameRunNode);
  }
}

const stopsTouches = (wnd: Wnd): boolean => wnd.visible && wnd.wndSwallowTouchEvent;

const windowZ = (priority: E_WndPriority, position: number): number => priority * STACK_Z + (position + 1) * 3;

function coverScreen(node: SceneNode): void {
  node.width = WndMgr.sw;
  node.height = WndMgr.sh;
}

function addLayer(z: number): MyNode {
  const layer = new MyNode();
  WndMgr.stage.addChild(layer, z);
  NodeUtils.addDefaultWidget(layer).apply();
  return layer;
}
