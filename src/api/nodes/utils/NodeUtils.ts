// What screens do with nodes: find them by name, copy them, measure and align them.

import { Align, type Component, hooks, Layout, type Point, Prefab, Rect, SceneNode, ScrollView, type Type, Vector2 } from '../../../engine';
import { E_SyncEvent } from '../../../shared/enums';
import { ISync } from '../../event/ISync';
import { Api } from '../../system/Api';
import { ApiUtils } from '../../utils/ApiUtils';
import { ArrayUtils } from '../../utils/ArrayUtils';
import { assign } from '../../utils/assign';
import { TouchEventCtrl } from '../button/TouchEventCtrl';
import { LabelUtils } from '../label/LabelUtils';
import { watchPlayerScrolling } from '../list/playerScrolling';
import { SimpleShader } from '../shader/SimpleShader';
import type { WndOrClass } from '../wnd/WndMgr';
import { holdHastyTaps } from './blockTaps';
import { DynamicSprite } from './DynamicSprite';
import { calculateUseImageSize, cleanImageRes, garbageCollectionTextureRes, wantToCleanImageRes } from './imageCleaning';
import { ResCleaner } from './ResCleaner';
import { addTouchOutsideIgnoreWnd, touchNodesOutside } from './touchOutside';
import '../prefabComponents';

type Named = SceneNode | null | undefined;

/** Which nodes `getBorderRect` counts. */
export enum E_BorderNodes {
  OnlyActive = 1,
  OnlyOpaque = 2,
}

const ORIGIN: Point = { x: 0, y: 0 };
const queue: SceneNode[] = [];
const corner = new Vector2();

export class NodeUtils {
  private static readonly processes: ((node: SceneNode) => void)[] = [];

  /** Starts what serves all nodes. Called once, before timers and windows. */
  static init(): void {
    SimpleShader.init();
    TouchEventCtrl.init();
    holdHastyTaps();
    LabelUtils.init();
    watchPlayerScrolling();
    DynamicSprite.init();
    hooks.parentChange.add((node, parent) => ISync.dispatch(E_SyncEvent.NodeChangeParent, node, parent));
    hooks.componentEnd.add(Api.offAll);
    hooks.nodeEnd.add((node) => {
      Api.offAll(node);
      node.emit(E_SyncEvent.NodeDestroy);
      ISync.dispatch(E_SyncEvent.NodeDestroy, node);
    });
    ISync.on(E_SyncEvent.AddImageRes, NodeUtils, () => wantToCleanImageRes());
    // For the browser's console.
    Object.assign(globalThis, { ResCleaner });
  }

  /** Each frame, when everything that was put off has run. */
  static update(): void {
    SimpleShader.update();
    garbageCollectionTextureRes();
  }

  // What follows is described where it comes from.

  static wantToCleanImageRes(force = false): void {
    wantToCleanImageRes(force);
  }

  static cleanImageRes(limit: number): void {
    cleanImageRes(limit);
  }

  static calculateUseImageSize(): number {
    return calculateUseImageSize();
  }

  static touchNodesOutside<C extends object>(...args: Parameters<typeof touchNodesOutside<C>>): boolean {
    return touchNodesOutside(...args);
  }

  static addTouchOutsideIgnoreWnd(wndOrClass: WndOrClass): void {
    addTouchOutsideIgnoreWnd(wndOrClass);
  }

  // ---- finding and making ----

  /** The nearest node of this name below the root, level by level; "a/b" looks for b below the nearest a. */
  static getChildByName(root: Named, name: string): SceneNode | null {
    let found: SceneNode | null = root?.isValid ? root : null;
    if (found && name && !name.includes('/')) return nearest(found, name);
    for (const part of name.split('/')) found = found && part ? nearest(found, part) : null;
    return found;
  }

  /**
   * The same for a node that must be there, or for its component of the given type. When it is missing the log says so, and an
   * empty one comes instead, so that the rest of the screen works.
   */
  static need(root: SceneNode, name: string): SceneNode;
  static need<T extends Component>(root: SceneNode, name: string, type: new () => T, where?: string): T;
  static need<T extends Component>(root: SceneNode, name: string, type?: new () => T, where = root.name): SceneNode | T {
    const node = NodeUtils.getChildByName(root, name);
    const found = type ? node?.get(type) : node;
    if (found) return found;
    ApiUtils.logError(`${where}: no ${node ? 'component of the right kind on ' : ''}"${name}"`);
    const empty = new SceneNode();
    empty.active = false;
    root.addChild(empty);
    return type ? empty.add(type) : empty;
  }

  /**
   * A copy of a prefab or a node, after everything registered for new nodes has run on it. The prefab stays loaded as long as the
   * copy lives: parts of it may wait outside of the scene for their use.
   */
  static instantiate(source: Prefab | SceneNode): SceneNode {
    const node = source instanceof Prefab ? source.create() : source.clone();
    if (source instanceof Prefab) {
      source.retain();
      node.once(E_SyncEvent.NodeDestroy, () => source.drop(false));
    }
    for (const process of NodeUtils.processes) process(node);
    return node;
  }

  static addInstantiateProcessCallback(process: (node: SceneNode) => void): void {
    NodeUtils.processes.push(process);
  }

  /** The enabled components of a type: the node's own, its children's, then branch by branch what lies below them. */
  static getComponentBFS<T extends Component>(node: SceneNode, type: Type<T>, out: T[] = [], activeOnly = false): T[] {
    if (!activeOnly || node.activeInHierarchy) collect(node, type, out);
    collectBelow(node, type, out, activeOnly);
    return out;
  }

  static isChildOf(node: Named, ancestor: SceneNode): boolean {
    for (let one = node; one; one = one.parent) if (one === ancestor) return true;
    return false;
  }

  // ---- spaces ----

  /** A point of one node's space in another's. Both count from their anchors. */
  static coverNodePos(from: SceneNode, to: SceneNode, point: Point = ORIGIN, out: Vector2 = new Vector2()): Vector2 {
    return to.toLocal(from.toWorld(point, out), out);
  }

  /** Where a touch is in the node's space. */
  static coverTouchPos(touch: Point, out: Vector2, node: SceneNode): Vector2 {
    return node.toLocal(touch, out);
  }

  /**
   * The box around all these nodes in the target's space; x and y are its MIDDLE. Without any it is 200 × 200 around the
   * origin. With `minSize` it is at least 64 wide and 128 high, growing upwards.
   */
  static getBorderRect(target: SceneNode, nodes: readonly Named[], flags = 0, out: Rect = new Rect(), minSize = false): Rect {
    let [left, bottom, right, top] = [Infinity, Infinity, -Infinity, -Infinity];
    for (const node of nodes) {
      if (!node?.isValid) continue;
      if (flags & E_BorderNodes.OnlyActive && !node.active) continue;
      if (flags & E_BorderNodes.OnlyOpaque && node.opacity === 0) continue;
      for (const across of [0, 1])
        for (const up of [0, 1]) {
          corner.set((across - node.anchorX) * node.width, (up - node.anchorY) * node.height);
          const { x, y } = NodeUtils.coverNodePos(node, target, corner, corner);
          left = Math.min(left, x);
          right = Math.max(right, x);
          bottom = Math.min(bottom, y);
          top = Math.max(top, y);
        }
    }
    if (left === Infinity) [left, bottom, right, top] = [-100, -100, 100, 100];
    if (minSize) {
      const missing = Math.max(64 - (right - left), 0) / 2;
      [left, right, top] = [left - missing, right + missing, Math.max(top, bottom + 128)];
    }
    return assign(out, { x: (left + right) / 2, y: (bottom + top) / 2, width: right - left, height: top - bottom });
  }

  /** Moves the anchor onto a point of the node, or onto another node, and leaves the picture where it is. */
  static resetAnchorKeepInPos(node: SceneNode, place: Point | SceneNode): void {
    const { x, y } = 'isValid' in place ? NodeUtils.coverNodePos(place, node) : place;
    if (node.width) {
      node.anchorX += x / node.width;
      node.x += x;
    }
    if (node.height) {
      node.anchorY += y / node.height;
      node.y += y;
    }
  }

  /** From now on the node's anchor moves its only child instead, as if the child were a sprite of its own. */
  static resetGetSetLikeSprite(node: SceneNode): void {
    if (node.children.length !== 1) console.warn('resetGetSetLikeSprite just process one children node.');
    const anchor = { x: node.anchorX, y: node.anchorY };
    const follow = (axis: 'x' | 'y', size: 'width' | 'height'): PropertyDescriptor => ({
      configurable: true,
      get: () => anchor[axis],
      set(value: number) {
        anchor[axis] = value;
        const child = node.children[0];
        if (child) child[axis] = (0.5 - value) * node[size];
      },
    });
    Object.defineProperties(node, { anchorX: follow('x', 'width'), anchorY: follow('y', 'height') });
  }

  // ---- alignment and layout ----

  /** Makes the node fill its parent; sides and margins may be changed afterwards. */
  static addDefaultWidget(node: SceneNode): Align {
    return assign(node.get(Align) ?? node.add(Align), { left: 0, right: 0, top: 0, bottom: 0 });
  }

  /** Aligns the node and all active nodes below it now, from the top down. */
  static updateAlignment(node: Named): void {
    if (!node?.isValid) return;
    node.get(Align)?.apply();
    for (const child of node.children) if (child.active) NodeUtils.updateAlignment(child);
  }

  /** Aligns the unbroken chain of aligned nodes from this one upwards, the top-most first. What scrolls is left where it is. */
  static updateAlignment2(node: SceneNode, stopAtScrollContent = true): void {
    const chain: SceneNode[] = [];
    for (let one: SceneNode | null = node; one?.parent && one.get(Align)?.enabled; one = one.parent) {
      const content = stopAtScrollContent ? one.get(ScrollView)?.content : null;
      if (content && chain.includes(content)) {
        chain.length = chain.indexOf(content);
        break;
      }
      chain.push(one);
    }
    for (const one of chain.reverse()) one.get(Align)?.apply();
  }

  /** Lets the node's layout arrange its children now. */
  static updateLayout(node: Named): void {
    node?.get(Layout)?.apply();
  }
}

function nearest(root: SceneNode, name: string): SceneNode | null {
  queue.push(root);
  let found: SceneNode | null = null;
  for (let i = 0; i < queue.length && !found; i++) {
    const node = queue[i];
    found = node.child(name);
    if (!found) for (const child of node.children) if (child.isValid) queue.push(child);
  }
  ArrayUtils.clear(queue);
  return found;
}

function collect<T extends Component>(node: SceneNode, type: Type<T>, out: T[]): void {
  for (const one of node.components) if (one instanceof type && one.enabled) out.push(one);
}

function collectBelow<T extends Component>(node: SceneNode, type: Type<T>, out: T[], activeOnly: boolean): void {
  // Panels ask in every frame: no list is made for it.
  const isMeant = (child: SceneNode): boolean => child.isValid && (!activeOnly || child.active);
  for (const child of node.children) if (isMeant(child)) collect(child, type, out);
  for (const child of node.children) if (isMeant(child)) collectBelow(child, type, out, activeOnly);
}
