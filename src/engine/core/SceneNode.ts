import { Color } from './Color';
import type { Component } from './Component';
import { copyComponents } from './copy';
import { Emitter, type EventId, type Listener } from './Emitter';
import { report, warn } from './errors';
import { hooks } from './hooks';
import { Matrix } from './Matrix';
import { type MouseType, type NodeMouse, type NodeTouch, POINTER_EVENTS, type TouchType } from './NodeTouch';
import type { ComponentType } from './settings';
import { bury, markOrder } from './tree';
import { type Point, Vector2 } from './Vector2';

/** Any class, abstract ones too. */
export type Type<T> = abstract new (...args: never[]) => T;

/** The arguments of the engine's own node events. */
export type ListenerOf<E extends EventId> = E extends TouchType
  ? (event: NodeTouch) => unknown
  : E extends MouseType
    ? (event: NodeMouse) => unknown
    : Listener;

/** zIndex of what shall lie above everything. */
export const MAX_Z = 2 ** 20;

let lastId = 0;
const RADIANS = Math.PI / 180;
const scratch = new Vector2();

/** A node of the scene: a place with a size, children and components. Positions are relative to the parent's anchor point. */
export class SceneNode {
  readonly id = ++lastId;
  name: string;
  /** The render group; 0 means the parent's, unless `lockGroupIndex` is set. */
  groupIndex = 0;
  lockGroupIndex = false;
  keepUnGray = false;
  /** Touches also reach the next target beneath. */
  passTouches = false;

  private _parent: SceneNode | null = null;
  private readonly _children: SceneNode[] = [];
  private _components: readonly Component[] = [];
  private _x = 0;
  private _y = 0;
  private _angle = 0;
  private _skewX = 0;
  private _skewY = 0;
  // Drawing reads these in every frame, from nodes of many classes. A field that has only ever held numbers keeps them bare and
  // wraps each fraction that is read that way into a new object; so they begin without a value.
  private _scaleX: number;
  private _scaleY: number;
  private _width: number;
  private _height: number;
  private _anchorX: number;
  private _anchorY: number;
  private _opacity: number;
  private _zIndex = 0;
  private _color = Color.WHITE;
  private _gray = false;
  private _flashingWhite = false;
  private _active = true;
  private _isValid = true;
  private _isEnding = false;
  private _isRoot = false;
  private _activeInHierarchy = false;
  private _hasOwnWidth = false;
  private _hasOwnHeight = false;
  private _listeners: Emitter | null = null;
  /** How many nodes take touches, from this one down; so a search for a target skips silent branches. */
  private _touchers = 0;
  private _isToucher = false;
  private _bag: Record<string, unknown> | null = null;

  // The world matrix is rebuilt when the node moved or its parent's was rebuilt since.
  private readonly _local = new Matrix();
  private readonly _world = new Matrix();
  private _moved = true;
  private _worldVersion = 0;
  private _parentVersion = -1;

  constructor(name = '') {
    this.name = name;
    this._scaleX = this._scaleY = 1;
    this._width = this._height = 0;
    this._anchorX = this._anchorY = 0.5;
    this._opacity = 255;
  }

  get parent(): SceneNode | null {
    return this._parent;
  }

  /** One live list, in draw order. Destroyed children stay in it until the end of the frame's updates. */
  get children(): readonly SceneNode[] {
    return this._children;
  }

  /** In order of adding. The list is replaced, never changed. */
  get components(): readonly Component[] {
    return this._components;
  }

  /** False from the call of `destroy` on. */
  get isValid(): boolean {
    return this._isValid;
  }

  // ---- place and size ----

  get x(): number {
    return this._x;
  }

  set x(value: number) {
    if (!Number.isFinite(value)) return;
    this._x = value;
    this._moved = true;
  }

  get y(): number {
    return this._y;
  }

  set y(value: number) {
    if (!Number.isFinite(value)) return;
    this._y = value;
    this._moved = true;
  }

  get scaleX(): number {
    return this._scaleX;
  }

  set scaleX(value: number) {
    if (!Number.isFinite(value)) return;
    this._scaleX = value;
    this._moved = true;
  }

  get scaleY(): number {
    return this._scaleY;
  }

  set scaleY(value: number) {
    if (!Number.isFinite(value)) return;
    this._scaleY = value;
    this._moved = true;
  }

  /** Writes both axes, reads the horizontal one. */
  get scale(): number {
    return this.scaleX;
  }

  set scale(value: number) {
    this.scaleX = value;
    this.scaleY = value;
  }

  /** Degrees, counter-clockwise. */
  get angle(): number {
    return this._angle;
  }

  set angle(value: number) {
    if (!Number.isFinite(value)) return;
    this._angle = value;
    this._moved = true;
  }

  get skewX(): number {
    return this._skewX;
  }

  set skewX(value: number) {
    if (!Number.isFinite(value)) return;
    this._skewX = value;
    this._moved = true;
  }

  get skewY(): number {
    return this._skewY;
  }

  set skewY(value: number) {
    if (!Number.isFinite(value)) return;
    this._skewY = value;
    this._moved = true;
  }

  get width(): number {
    return this._width;
  }

  set width(value: number) {
    if (!Number.isFinite(value)) return;
    this._hasOwnWidth = value !== 0;
    this.#resize(value, this._height);
  }

  get height(): number {
    return this._height;
  }

  set height(value: number) {
    if (!Number.isFinite(value)) return;
    this._hasOwnHeight = value !== 0;
    this.#resize(this._width, value);
  }

  /** Takes the size of what the node shows. A side that was set before stays as it is, until it is set to 0. */
  fitSize(width: number, height: number): void {
    this.#resize(this._hasOwnWidth ? this._width : width, this._hasOwnHeight ? this._height : height);
  }

  get anchorX(): number {
    return this._anchorX;
  }

  set anchorX(value: number) {
    if (value === this._anchorX || !Number.isFinite(value)) return;
    this._anchorX = value;
    this.#tellBoxChange();
  }

  get anchorY(): number {
    return this._anchorY;
  }

  set anchorY(value: number) {
    if (value === this._anchorY || !Number.isFinite(value)) return;
    this._anchorY = value;
    this.#tellBoxChange();
  }

  #resize(width: number, height: number): void {
    if (width === this._width && height === this._height) return;
    this._width = width;
    this._height = height;
    this.#tellBoxChange();
    this.emit('resize');
  }

  #tellBoxChange(): void {
    for (const component of this._components) component.onBoxChange?.();
    for (const child of this._children) for (const component of child._components) component.onBoxChange?.();
    if (this._parent) this._parent.#tellChildrenChange();
  }

  #tellChildrenChange(): void {
    for (const component of this._components) component.onChildrenChange?.();
  }

  // ---- look ----

  /** From 0 to 255. */
  get opacity(): number {
    return this._opacity;
  }

  set opacity(value: number) {
    if (Number.isFinite(value)) this._opacity = Math.min(Math.max(value, 0), 255);
  }

  /** Tints what this node itself draws, not its children. */
  get color(): Color {
    return this._color;
  }

  set color(value: Color) {
    if (value) this._color = value;
  }

  /** Children are drawn by rising zIndex, equal ones by arrival. A change takes effect at the end of the frame. */
  get zIndex(): number {
    return this._zIndex;
  }

  set zIndex(value: number) {
    if (value === this._zIndex || Number.isNaN(value)) return;
    this._zIndex = value;
    if (this._parent) markOrder(this._parent);
  }

  get gray(): boolean {
    return this._gray;
  }

  set gray(on: boolean) {
    if (on === this._gray) return;
    this._gray = on;
    hooks.look.emit(this);
  }

  get flashingWhite(): boolean {
    return this._flashingWhite;
  }

  set flashingWhite(on: boolean) {
    if (on === this._flashingWhite) return;
    this._flashingWhite = on;
    hooks.look.emit(this);
  }

  get globalScaleX(): number {
    let product = this._scaleX;
    for (let node = this._parent; node && product !== 0; node = node._parent) product *= node._scaleX;
    return product;
  }

  get globalScaleY(): number {
    let product = this._scaleY;
    for (let node = this._parent; node && product !== 0; node = node._parent) product *= node._scaleY;
    return product;
  }

  get globalOpacity(): number {
    let product = this._opacity;
    for (let node = this._parent; node && product !== 0; node = node._parent) product *= node._opacity / 255;
    return product;
  }

  /** The node or one above it is grey. */
  get globalGray(): boolean {
    return this._gray || (this._parent?.globalGray ?? false);
  }

  // ---- spaces ----

  /** From the node's own space, its origin at the anchor, to the world. Good until something moves. */
  get worldMatrix(): Matrix {
    const parent = this._parent;
    if (parent) parent.worldMatrix;
    return this.refreshWorld();
  }

  /** Counts up whenever the world matrix is rebuilt. */
  get worldVersion(): number {
    return this._worldVersion;
  }

  /** The world matrix, when the parent's is known to be up to date: for walks from the top down. */
  refreshWorld(): Matrix {
    const parent = this._parent;
    const parentVersion = parent ? parent._worldVersion : 0;
    if (!this._moved && parentVersion === this._parentVersion) return this._world;
    if (this._moved) this.#updateLocal();
    if (parent) this._world.combine(parent._world, this._local);
    else this._world.copy(this._local);
    this._moved = false;
    this._parentVersion = parentVersion;
    this._worldVersion++;
    return this._world;
  }

  #updateLocal(): void {
    const { _scaleX: sx, _scaleY: sy, _angle: angle } = this;
    const cos = angle === 0 ? 1 : Math.cos(angle * RADIANS);
    const sin = angle === 0 ? 0 : Math.sin(angle * RADIANS);
    const local = this._local.set(cos * sx, sin * sx, -sin * sy, cos * sy, this._x, this._y);
    if (this._skewX === 0 && this._skewY === 0) return;
    const { a, b, c, d } = local;
    const tanX = Math.tan(this._skewX * RADIANS);
    const tanY = Math.tan(this._skewY * RADIANS);
    local.set(a + c * tanY, b + d * tanY, c + a * tanX, d + b * tanX, this._x, this._y);
  }

  toWorld(p: Point, out: Vector2 = new Vector2()): Vector2 {
    return this.worldMatrix.apply(p, out);
  }

  toLocal(worldPoint: Point, out: Vector2 = new Vector2()): Vector2 {
    return this.worldMatrix.applyInverse(worldPoint, out);
  }

  /** Whether the point lies inside the node's box. One that is scaled to nothing has no inside. */
  holds(worldPoint: Point): boolean {
    const { a, b, c, d } = this.worldMatrix;
    if (a * d === b * c) return false;
    const { x, y } = this.toLocal(worldPoint, scratch);
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    return x >= left && y >= bottom && x < left + this._width && y < bottom + this._height;
  }

  // ---- tree ----

  /** The number of all nodes below this one. */
  get depthChildrenCount(): number {
    let count = this._children.length;
    for (const child of this._children) count += child.depthChildrenCount;
    return count;
  }

  /** Also moves a child that has a parent. Until the end of the frame a new child stands last. */
  addChild(child: SceneNode, zIndex?: number): void {
    if (!(this._isValid || this._isEnding) || !child?._isValid || child === this || child.#isAbove(this)) {
      warn('addChild of a missing or destroyed node, or of one that lies above');
      return;
    }
    if (zIndex !== undefined) child.zIndex = zIndex;
    if (child._parent === this) return;
    child.#leaveParent();
    child._parent = this;
    child._moved = true;
    this._children.push(child);
    this.#countTouchers(child._touchers);
    markOrder(this);
    this.#tellChildrenChange();
    for (const component of child._components) component.onBoxChange?.();
    hooks.parentChange.emit(child, this);
    child.#settle();
  }

  /** Keeps listeners, timers and motions, so the node can come back. */
  removeFromParent(): void {
    this.#leaveParent();
    this.#settle();
  }

  /** Destroys all children and empties the list at once. */
  clearChildren(): void {
    for (const child of [...this._children]) child.destroy();
    this.dropDead();
  }

  /** The first valid direct child of that name. */
  child(name: string): SceneNode | null {
    for (const child of this._children) if (child.name === name && child._isValid) return child;
    return null;
  }

  #isAbove(node: SceneNode): boolean {
    for (let above = node._parent; above; above = above._parent) if (above === this) return true;
    return false;
  }

  #leaveParent(): void {
    const parent = this._parent;
    if (!parent) return;
    const at = parent._children.lastIndexOf(this);
    if (at >= 0) parent._children.splice(at, 1);
    this._parent = null;
    this._moved = true;
    parent.#countTouchers(-this._touchers);
    parent.#tellChildrenChange();
  }

  /** For the frame: lets go of all destroyed children. */
  dropDead(): void {
    const children = this._children;
    let kept = 0;
    for (const child of children) {
      if (child._isValid) children[kept++] = child;
      else {
        child._parent = null;
        this.#countTouchers(-child._touchers);
      }
    }
    if (kept === children.length) return;
    children.length = kept;
    this.#tellChildrenChange();
  }

  /** For the frame: sorts the children. Few of them move from one frame to the next, which sorting by insertion makes cheap. */
  sortChildren(): void {
    const children = this._children;
    let budget = 100 + children.length * 20;
    for (let i = 1; i < children.length && budget > 0; i++) {
      const child = children[i] as SceneNode;
      let at = i;
      for (; at > 0 && (children[at - 1] as SceneNode)._zIndex > child._zIndex; at--) children[at] = children[at - 1] as SceneNode;
      children[at] = child;
      budget -= i - at;
    }
    if (budget <= 0) children.sort((a, b) => a._zIndex - b._zIndex);
    this.emit('child-reorder');
  }

  // ---- activity ----

  get active(): boolean {
    return this._active;
  }

  set active(on: boolean) {
    if (on === this._active) return;
    this._active = on;
    if (this._parent) this._parent.#tellChildrenChange();
    this.#settle();
  }

  /** The node and all above it are active, in the running scene. */
  get activeInHierarchy(): boolean {
    return this._activeInHierarchy;
  }

  /** For scenes: makes this node the top of the running scene, or no longer. */
  setRoot(on: boolean): void {
    this._isRoot = on;
    this.#settle();
  }

  /** Brings `activeInHierarchy` up to date here and below: first everything loads, from the top down, then it shows. */
  #settle(): void {
    const active = this._active && this._isValid && (this._isRoot || (this._parent?._activeInHierarchy ?? false));
    if (active === this._activeInHierarchy) return;
    if (active) {
      this.#load();
      this.#show();
    } else this.#sleep();
  }

  // Components may change the tree while they load, show and hide: nodes are looked at anew each time.

  #load(): void {
    this._activeInHierarchy = true;
    for (const component of this._components) component.load();
    for (let i = 0; i < this._children.length && this._activeInHierarchy; i++) {
      const child = this._children[i] as SceneNode;
      if (child._active && child._isValid && !child._activeInHierarchy) child.#load();
    }
  }

  #show(): void {
    if (!this._activeInHierarchy) return;
    for (const component of this._components) component.settle();
    for (let i = 0; i < this._children.length; i++) (this._children[i] as SceneNode).#show();
  }

  #sleep(): void {
    this._activeInHierarchy = false;
    for (const component of this._components) component.settle();
    for (let i = 0; i < this._children.length && !this._activeInHierarchy; i++) {
      const child = this._children[i] as SceneNode;
      if (child._activeInHierarchy) child.#sleep();
    }
  }

  // ---- components ----

  add<T extends Component>(type: ComponentType<T>, settings?: Partial<T>): T {
    const component = new type();
    (component as { node: SceneNode }).node = this;
    this._components = [...this._components, component];
    if (settings) Object.assign(component, settings);
    if (component.takesTouches) this.#noteTouches();
    if (!this._isValid) warn('a component was added to a destroyed node');
    else if (this._activeInHierarchy) {
      component.load();
      component.settle();
    }
    return component;
  }

  /** The first component of the type, subclasses included; null on a destroyed node. */
  get<T extends Component>(type: Type<T>): T | null {
    if (!this._isValid) return null;
    for (const component of this._components) if (component instanceof type && component.isValid) return component;
    return null;
  }

  /** For components: one was destroyed by itself. */
  forget(component: Component): void {
    if (!this._isValid) return;
    this._components = this._components.filter((one) => one !== component);
    this.#noteTouches();
  }

  // ---- events ----

  on<E extends EventId>(event: E, fn: ListenerOf<E>, owner?: object): void {
    this.#listen(event, fn, owner, false);
  }

  once<E extends EventId>(event: E, fn: ListenerOf<E>, owner?: object): void {
    this.#listen(event, fn, owner, true);
  }

  /** Without a function, all listeners of the event go, or all of the owner when one is given. */
  off(event: EventId, fn?: Listener, owner?: object): void {
    this._listeners?.off(event, fn, owner);
    this.#noteTouches();
  }

  emit(event: EventId, ...args: unknown[]): void {
    this._listeners?.emit(event, args);
  }

  hears(event: EventId): boolean {
    return this._listeners?.has(event) ?? false;
  }

  #listen(event: EventId, fn: Listener, owner: object | undefined, once: boolean): void {
    if (!this._isValid) return;
    this._listeners ??= new Emitter();
    this._listeners.on(event, fn, owner, once);
    this.#noteTouches();
  }

  /** Whether anything from this node down takes touches or the mouse. */
  get hasTouchers(): boolean {
    return this._touchers > 0;
  }

  #noteTouches(): void {
    const is = POINTER_EVENTS.some((event) => this.hears(event)) || this._components.some((one) => one.takesTouches);
    if (is === this._isToucher) return;
    this._isToucher = is;
    this.#countTouchers(is ? 1 : -1);
  }

  #countTouchers(change: number): void {
    if (change) for (let node: SceneNode | null = this; node; node = node._parent) node._touchers += change;
  }

  // ---- life ----

  /** Free marks of game code, never copied. */
  get bag(): Record<string, unknown> {
    this._bag ??= {};
    return this._bag;
  }

  /** Ends the node with all below it, at once; it leaves its parent after the frame's updates. False on a destroyed node. */
  destroy(): boolean {
    if (!this._isValid) return false;
    this._isValid = false;
    this._isEnding = true;
    // Listeners may add further children meanwhile: they go too.
    for (let i = 0; i < this._children.length; i++) {
      try {
        (this._children[i] as SceneNode).destroy();
      } catch (error) {
        report(error);
      }
    }
    this._isEnding = false;
    this._activeInHierarchy = false;
    for (const component of this._components) component.destroy();
    hooks.nodeEnd.emit(this);
    this._listeners?.clear();
    bury(this);
    return true;
  }

  /** A deep copy without parent: plain nodes with the same values, whose components refer to nodes inside the copy. */
  clone(): SceneNode {
    const copy = this.#copyTree();
    copyComponents(this, copy, this, copy);
    return copy;
  }

  #copyTree(): SceneNode {
    const copy = new SceneNode(this.name);
    copy.groupIndex = this.groupIndex;
    copy.lockGroupIndex = this.lockGroupIndex;
    copy.keepUnGray = this.keepUnGray;
    copy.passTouches = this.passTouches;
    copy._x = this._x;
    copy._y = this._y;
    copy._scaleX = this._scaleX;
    copy._scaleY = this._scaleY;
    copy._angle = this._angle;
    copy._skewX = this._skewX;
    copy._skewY = this._skewY;
    copy._width = this._width;
    copy._height = this._height;
    copy._hasOwnWidth = this._hasOwnWidth;
    copy._hasOwnHeight = this._hasOwnHeight;
    copy._anchorX = this._anchorX;
    copy._anchorY = this._anchorY;
    copy._opacity = this._opacity;
    copy._zIndex = this._zIndex;
    copy._color = this._color;
    copy._active = this._active;
    for (const child of this._children) {
      if (!child._isValid) continue;
      const below = child.#copyTree();
      below._parent = copy;
      // The original may not have been sorted yet.
      if ((copy._children.at(-1)?._zIndex ?? -Infinity) > below._zIndex) markOrder(copy);
      copy._children.push(below);
    }
    copy.gray = this._gray;
    copy.flashingWhite = this._flashingWhite;
    return copy;
  }
}
