import type { Color } from './Color';
import type { Component } from './Component';
import { copyComponents } from './copy';
import { Emitter, type EventId, type Listener } from './Emitter';
import { report, warn } from './errors';
import { hooks } from './hooks';
import type { Matrix } from './Matrix';
import { type MouseType, type NodeMouse, type NodeTouch, POINTER_EVENTS, type TouchType } from './NodeTouch';
import { Stance, WORLD } from './Stance';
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

const NO_ARGUMENTS: unknown[] = [];

let lastId = 0;
const scratch = new Vector2();
const NEW = new Stance();

/** A node of the scene: a place with a size, children and components. Positions are relative to the parent's anchor point. */
export class SceneNode {
  readonly id = ++lastId;
  name: string;
  /** For the engine. */
  readonly stance = new Stance();
  keepUnGray = false;
  /** Touches also reach the next target beneath. */
  passTouches = false;

  private _parent: SceneNode | null = null;
  private _gray = false;
  private _flashingWhite = false;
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

  constructor(name = '') {
    this.name = name;
  }

  get parent(): SceneNode | null {
    return this._parent;
  }

  /** One live list, in draw order. Destroyed children stay in it until the end of the frame's updates. */
  get children(): readonly SceneNode[] {
    return this.stance.children;
  }

  /** In order of adding. The list is replaced, never changed. */
  get components(): readonly Component[] {
    return this.stance.components;
  }

  /** False from the call of `destroy` on. */
  get isValid(): boolean {
    return this.stance.isValid;
  }

  // ---- place and size ----

  get x(): number {
    return this.stance.x;
  }

  set x(value: number) {
    const { stance } = this;
    if (value === stance.x || !Number.isFinite(value)) return;
    stance.x = value;
    stance.hasMoved = true;
  }

  get y(): number {
    return this.stance.y;
  }

  set y(value: number) {
    const { stance } = this;
    if (value === stance.y || !Number.isFinite(value)) return;
    stance.y = value;
    stance.hasMoved = true;
  }

  get scaleX(): number {
    return this.stance.scaleX;
  }

  set scaleX(value: number) {
    const { stance } = this;
    if (value === stance.scaleX || !Number.isFinite(value)) return;
    stance.scaleX = value;
    stance.hasMoved = true;
  }

  get scaleY(): number {
    return this.stance.scaleY;
  }

  set scaleY(value: number) {
    const { stance } = this;
    if (value === stance.scaleY || !Number.isFinite(value)) return;
    stance.scaleY = value;
    stance.hasMoved = true;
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
    return this.stance.angle;
  }

  set angle(value: number) {
    const { stance } = this;
    if (value === stance.angle || !Number.isFinite(value)) return;
    stance.angle = value;
    stance.hasMoved = true;
  }

  get skewX(): number {
    return this.stance.skewX;
  }

  set skewX(value: number) {
    const { stance } = this;
    if (value === stance.skewX || !Number.isFinite(value)) return;
    stance.skewX = value;
    stance.hasMoved = true;
  }

  get skewY(): number {
    return this.stance.skewY;
  }

  set skewY(value: number) {
    const { stance } = this;
    if (value === stance.skewY || !Number.isFinite(value)) return;
    stance.skewY = value;
    stance.hasMoved = true;
  }

  get width(): number {
    return this.stance.width;
  }

  set width(value: number) {
    if (!Number.isFinite(value)) return;
    this._hasOwnWidth = value !== 0;
    this.#resize(value, this.stance.height);
  }

  get height(): number {
    return this.stance.height;
  }

  set height(value: number) {
    if (!Number.isFinite(value)) return;
    this._hasOwnHeight = value !== 0;
    this.#resize(this.stance.width, value);
  }

  /** Takes the size of what the node shows. A side that was set before stays as it is, until it is set to 0. */
  fitSize(width: number, height: number): void {
    this.#resize(this._hasOwnWidth ? this.stance.width : width, this._hasOwnHeight ? this.stance.height : height);
  }

  get anchorX(): number {
    return this.stance.anchorX;
  }

  set anchorX(value: number) {
    if (value === this.stance.anchorX || !Number.isFinite(value)) return;
    this.stance.anchorX = value;
    this.#tellBoxChange();
  }

  get anchorY(): number {
    return this.stance.anchorY;
  }

  set anchorY(value: number) {
    if (value === this.stance.anchorY || !Number.isFinite(value)) return;
    this.stance.anchorY = value;
    this.#tellBoxChange();
  }

  #resize(width: number, height: number): void {
    if (width === this.stance.width && height === this.stance.height) return;
    this.stance.width = width;
    this.stance.height = height;
    this.#tellBoxChange();
    this._listeners?.emit('resize', NO_ARGUMENTS);
  }

  #tellBoxChange(): void {
    for (const component of this.stance.components) component.onBoxChange?.();
    for (const child of this.stance.children) for (const component of child.stance.components) component.onBoxChange?.();
    if (this._parent) this._parent.#tellChildrenChange();
  }

  #tellChildrenChange(): void {
    for (const component of this.stance.components) component.onChildrenChange?.();
  }

  // ---- look ----

  /** From 0 to 255. */
  get opacity(): number {
    return this.stance.opacity;
  }

  set opacity(value: number) {
    if (Number.isFinite(value)) this.stance.opacity = Math.min(Math.max(value, 0), 255);
  }

  /** Tints what this node itself draws, not its children. */
  get color(): Color {
    return this.stance.color;
  }

  set color(value: Color) {
    if (value) this.stance.color = value;
  }

  /** Children are drawn by rising zIndex, equal ones by arrival. A change takes effect at the end of the frame. */
  get zIndex(): number {
    return this.stance.zIndex;
  }

  set zIndex(value: number) {
    if (value === this.stance.zIndex || Number.isNaN(value)) return;
    this.stance.zIndex = value;
    if (this._parent) markOrder(this._parent);
  }

  /** The render group; 0 means the parent's, unless `lockGroupIndex` is set. */
  get groupIndex(): number {
    return this.stance.groupIndex;
  }

  set groupIndex(value: number) {
    this.stance.groupIndex = value;
  }

  get lockGroupIndex(): boolean {
    return this.stance.lockGroupIndex;
  }

  set lockGroupIndex(on: boolean) {
    this.stance.lockGroupIndex = on;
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
    let product = this.stance.scaleX;
    for (let node = this._parent; node && product !== 0; node = node._parent) product *= node.stance.scaleX;
    return product;
  }

  get globalScaleY(): number {
    let product = this.stance.scaleY;
    for (let node = this._parent; node && product !== 0; node = node._parent) product *= node.stance.scaleY;
    return product;
  }

  get globalOpacity(): number {
    let product = this.stance.opacity;
    for (let node = this._parent; node && product !== 0; node = node._parent) product *= node.stance.opacity / 255;
    return product;
  }

  /** The node or one above it is grey. */
  get globalGray(): boolean {
    return this._gray || (this._parent?.globalGray ?? false);
  }

  // ---- spaces ----

  /** From the node's own space, its origin at the anchor, to the world. Good until something moves. */
  get worldMatrix(): Matrix {
    const { stance, _parent: parent } = this;
    parent?.worldMatrix;
    stance.follow(parent?.stance ?? WORLD);
    return stance.world;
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
    const left = -this.stance.anchorX * this.stance.width;
    const bottom = -this.stance.anchorY * this.stance.height;
    return x >= left && y >= bottom && x < left + this.stance.width && y < bottom + this.stance.height;
  }

  // ---- tree ----

  /** The number of all nodes below this one. */
  get depthChildrenCount(): number {
    let count = this.stance.children.length;
    for (const child of this.stance.children) count += child.depthChildrenCount;
    return count;
  }

  /** Also moves a child that has a parent. Until the end of the frame a new child stands last. */
  addChild(child: SceneNode, zIndex?: number): void {
    if (!(this.stance.isValid || this._isEnding) || !child?.stance.isValid || child === this || child.#isAbove(this)) {
      warn('addChild of a missing or destroyed node, or of one that lies above');
      return;
    }
    if (zIndex !== undefined) child.zIndex = zIndex;
    if (child._parent === this) return;
    child.#leaveParent();
    child._parent = this;
    child.stance.hasMoved = true;
    this.stance.children.push(child);
    this.#countTouchers(child._touchers);
    markOrder(this);
    this.#tellChildrenChange();
    for (const component of child.stance.components) component.onBoxChange?.();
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
    for (const child of [...this.stance.children]) child.destroy();
    this.dropDead();
  }

  /** The first valid direct child of that name. */
  child(name: string): SceneNode | null {
    for (const child of this.stance.children) if (child.name === name && child.stance.isValid) return child;
    return null;
  }

  #isAbove(node: SceneNode): boolean {
    for (let above = node._parent; above; above = above._parent) if (above === this) return true;
    return false;
  }

  #leaveParent(): void {
    const parent = this._parent;
    if (!parent) return;
    const at = parent.stance.children.lastIndexOf(this);
    if (at >= 0) parent.stance.children.splice(at, 1);
    this._parent = null;
    this.stance.hasMoved = true;
    parent.#countTouchers(-this._touchers);
    parent.#tellChildrenChange();
  }

  /** For the frame: lets go of all destroyed children. */
  dropDead(): void {
    const children = this.stance.children;
    let kept = 0;
    for (let i = 0; i < children.length; i++) {
      const child = children[i];
      if (child.stance.isValid) children[kept++] = child;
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
    const children = this.stance.children;
    let budget = 100 + children.length * 20;
    for (let i = 1; i < children.length && budget > 0; i++) {
      const child = children[i] as SceneNode;
      let at = i;
      for (; at > 0 && (children[at - 1] as SceneNode).stance.zIndex > child.stance.zIndex; at--)
        children[at] = children[at - 1] as SceneNode;
      children[at] = child;
      budget -= i - at;
    }
    if (budget <= 0) children.sort((a, b) => a.stance.zIndex - b.stance.zIndex);
    this._listeners?.emit('child-reorder', NO_ARGUMENTS);
  }

  // ---- activity ----

  get active(): boolean {
    return this.stance.active;
  }

  set active(on: boolean) {
    if (on === this.stance.active) return;
    this.stance.active = on;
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
    const active = this.stance.active && this.stance.isValid && (this._isRoot || (this._parent?._activeInHierarchy ?? false));
    if (active === this._activeInHierarchy) return;
    if (active) {
      this.#load();
      this.#show();
    } else this.#sleep();
  }

  // Components may change the tree while they load, show and hide: nodes are looked at anew each time.

  #load(): void {
    this._activeInHierarchy = true;
    for (const component of this.stance.components) component.load();
    for (let i = 0; i < this.stance.children.length && this._activeInHierarchy; i++) {
      const child = this.stance.children[i] as SceneNode;
      if (child.stance.active && child.stance.isValid && !child._activeInHierarchy) child.#load();
    }
  }

  #show(): void {
    if (!this._activeInHierarchy) return;
    for (const component of this.stance.components) component.settle();
    for (let i = 0; i < this.stance.children.length; i++) (this.stance.children[i] as SceneNode).#show();
  }

  #sleep(): void {
    this._activeInHierarchy = false;
    for (const component of this.stance.components) component.settle();
    for (let i = 0; i < this.stance.children.length && !this._activeInHierarchy; i++) {
      const child = this.stance.children[i] as SceneNode;
      if (child._activeInHierarchy) child.#sleep();
    }
  }

  // ---- components ----

  add<T extends Component>(type: ComponentType<T>, settings?: Partial<T>): T {
    const component = new type();
    (component as { node: SceneNode }).node = this;
    this.stance.components = [...this.stance.components, component];
    if (settings) Object.assign(component, settings);
    if (component.takesTouches) this.#noteTouches();
    if (!this.stance.isValid) warn('a component was added to a destroyed node');
    else if (this._activeInHierarchy) {
      component.load();
      component.settle();
    }
    return component;
  }

  /** The first component of the type, subclasses included; null on a destroyed node. */
  get<T extends Component>(type: Type<T>): T | null {
    if (!this.stance.isValid) return null;
    for (const component of this.stance.components) if (component instanceof type && component.isValid) return component;
    return null;
  }

  /** For components: one was destroyed by itself. */
  forget(component: Component): void {
    if (!this.stance.isValid) return;
    this.stance.components = this.stance.components.filter((one) => one !== component);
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
    if (!this.stance.isValid) return;
    this._listeners ??= new Emitter();
    this._listeners.on(event, fn, owner, once);
    this.#noteTouches();
  }

  /** Whether anything from this node down takes touches or the mouse. */
  get hasTouchers(): boolean {
    return this._touchers > 0;
  }

  #noteTouches(): void {
    const is = POINTER_EVENTS.some((event) => this.hears(event)) || this.stance.components.some((one) => one.takesTouches);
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
    if (!this.stance.isValid) return false;
    this.stance.isValid = false;
    this._isEnding = true;
    // Listeners may add further children meanwhile: they go too.
    for (let i = 0; i < this.stance.children.length; i++) {
      try {
        (this.stance.children[i] as SceneNode).destroy();
      } catch (error) {
        report(error);
      }
    }
    this._isEnding = false;
    this._activeInHierarchy = false;
    for (const component of this.stance.components) component.destroy();
    hooks.nodeEnd.emit(this);
    this._listeners?.clear();
    bury(this);
    return true;
  }

  /**
   * Takes the node back to how it was made: without components, listeners, timers and motions. Parent and children stay. For those who
   * keep nodes to use them again, when nobody else refers to them any more.
   */
  asNew(): void {
    const { stance } = this;
    if (!stance.isValid) return;
    for (const component of stance.components) component.destroy();
    hooks.nodeEnd.emit(this);
    this._listeners?.clear();
    this.#noteTouches();
    this.gray = this.flashingWhite = this.keepUnGray = this.passTouches = false;
    this._hasOwnWidth = this._hasOwnHeight = false;
    this._bag = null;
    this.active = true;
    this.zIndex = 0;
    stance.copy(NEW);
    stance.hasMoved = true;
  }

  /** A deep copy without parent: plain nodes with the same values, whose components refer to nodes inside the copy. */
  clone(): SceneNode {
    const copy = this.#copyTree();
    copyComponents(this, copy, this, copy);
    return copy;
  }

  #copyTree(): SceneNode {
    const copy = new SceneNode(this.name);
    copy.stance.copy(this.stance);
    copy.keepUnGray = this.keepUnGray;
    copy.passTouches = this.passTouches;
    copy._hasOwnWidth = this._hasOwnWidth;
    copy._hasOwnHeight = this._hasOwnHeight;
    for (const child of this.stance.children) {
      if (!child.stance.isValid) continue;
      const below = child.#copyTree();
      below._parent = copy;
      // The original may not have been sorted yet.
      if ((copy.stance.children.at(-1)?.stance.zIndex ?? -Infinity) > below.stance.zIndex) markOrder(copy);
      copy.stance.children.push(below);
    }
    copy.gray = this._gray;
    copy.flashingWhite = this._flashingWhite;
    return copy;
  }
}
