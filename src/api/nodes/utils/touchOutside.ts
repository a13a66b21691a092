// A touch outside a window's box closes that window, if it is the top one.
import { type Point, type SceneNode, TextLabel } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { ITimer } from '../../timer/ITimer';
import { Wnd } from '../wnd/Wnd';
import { WndMgr, type WndOrClass } from '../wnd/WndMgr';
import { isTappingBehind } from './blockTaps';
import { NodeUtils } from './NodeUtils';

/** Touches that follow each other faster close one window only. */
const SCAN_MS = 360;

const wnds = new Set<Wnd>();
const ignored: WndOrClass[] = [];
let selected: Wnd | null = null;
/** When a touch was last outside of the top window. One that has met nothing, or a bubble, holds no other back. */
let lastMeant = -Infinity;
let isListening = false;

/** The window, or every window of the class, is never the one that a touch is meant for. */
export function addTouchOutsideIgnoreWnd(wndOrClass: WndOrClass): void {
  if (!ignored.includes(wndOrClass)) ignored.push(wndOrClass);
}

/**
 * Without a callback a touch outside the nodes closes the window; else it calls the callback. A text that asks for a tap to
 * close counts as outside. False when there is nothing to watch.
 */
export function touchNodesOutside<C extends object>(
  nodes: readonly (SceneNode | null | undefined)[] | null,
  wndOrCaller: C,
  callback?: (this: C) => unknown,
): boolean {
  const wnd = wndOrCaller instanceof Wnd ? wndOrCaller : null;
  if (!callback && !wnd) return false;
  if (!nodes?.length) {
    console.warn('touchNodesOutside 添加了无效节点！！！');
    return false;
  }
  const owner = wnd ?? ('isValid' in wndOrCaller ? wndOrCaller : nodes.find((node) => node?.isValid));
  if (!owner) {
    console.warn('touchNodesOutside 没有有效节点！！！');
    return false;
  }
  if (wnd) wnds.add(wnd);
  // It has to hear of each touch before the listeners of the rules do.
  if (!isListening) IAsync.on(E_AsyncEvent.MouseDown, wnds, selectWnd);
  isListening = true;
  IAsync.on(E_AsyncEvent.MouseDown, owner, (point: Point) => {
    if (wnd && (wnd.destroyed || !wnds.has(wnd))) return true;
    if (wnd && (wnd !== selected || !wnd.activeInHierarchy)) return false;
    if (!isOutside(nodes, point)) return false;
    if (wnd) lastMeant = ITimer.getFrameTime();
    if (callback) callback.call(wndOrCaller);
    else wnd?.close();
    return false;
  });
  return true;
}

function isOutside(nodes: readonly (SceneNode | null | undefined)[], point: Point): boolean {
  const active = nodes.filter((node) => node?.activeInHierarchy);
  const touched = active.findLast((node) => node?.holds(point));
  const hint = NodeUtils.getChildByName(touched, 'close_tip') ?? touched;
  const text = (hint?.holds(point) && hint.get(TextLabel)?.text) || '';
  return active.length > 0 && (!touched || (text.includes('点击') && text.includes('关闭')));
}

/** The rule of the top window counts, and no other. One that lets touches through, as an answer that is waited for does, is none. */
function selectWnd(): void {
  for (const wnd of wnds) if (wnd.destroyed) wnds.delete(wnd);
  selected = null;
  // The login may set the clock back.
  if (Math.abs(ITimer.getFrameTime() - lastMeant) < SCAN_MS || isTappingBehind()) return;
  WndMgr.foreachWindows((wnd) => {
    if (!wnd.activeInHierarchy || !wnd.wndSwallowTouchEvent || WndMgr.isWndIgnore(wnd, ignored)) return false;
    if (wnd.isUnseen) return true;
    if (wnds.has(wnd)) selected = wnd;
    return true;
  });
}
