import { call } from './errors';
import { hooks } from './hooks';
import type { NodeTouch } from './NodeTouch';
import type { SceneNode } from './SceneNode';
import type { SettingKind } from './settings';
import { schedule, unschedule } from './updates';
import type { Point } from './Vector2';

/** Something that a node can do or show. The optional methods are called by the engine. */
export abstract class Component {
  /** What prefabs may set and copies take over, beside what the class above it declares. The default is the field's first value. */
  static settings: Readonly<Record<string, SettingKind>> = {};

  declare readonly node: SceneNode;
  /** False from the call of `destroy` on. */
  isValid = true;
  /** Enabled on a node that is active in the scene. */
  isShown = false;
  /** Whether `start` has run. */
  isStarted = false;
  /** Its place among the updates; −1 without one. */
  updateSlot = -1;
  private isLoaded = false;
  private isEnabled = true;

  /** Once, when the node is first active in the scene. */
  onLoad?(): void;
  /** Enabled and active in the scene, or no longer. */
  onShow?(): void;
  onHide?(): void;
  /** Once, before the first update. */
  start?(): void;
  update?(dt: number): void;
  /** At the end of a component that was loaded. */
  onEnd?(): void;

  /** The node's size or anchor changed, its parent's did, or it came to another parent. Called often: only take note. */
  onBoxChange?(): void;
  /** A child came or left, or was resized, shown or hidden. Called often: only take note. */
  onChildrenChange?(): void;

  /** Makes the node's box take touches without any listener. */
  takesTouches?: boolean;
  /** A touch on this node or below it has moved so far from its start: true takes it over from its target. */
  takesDrag?(dx: number, dy: number): boolean;
  /** Whether a finger that goes down on this node or below it presses this component. The innermost one has it for itself. */
  takesPress?(touch: NodeTouch): boolean;
  startPress?(): void;
  /** That finger lifted or was taken away: whether it still pressed the component. */
  endPress?(): boolean;
  /** It lifted inside the node's box. */
  click?(touch: NodeTouch): void;
  /** Whether touches at this place of the world reach the node's children; a mask says no outside its shape. */
  letsTouchIn?(worldPoint: Point): boolean;

  get enabled(): boolean {
    return this.isEnabled;
  }

  set enabled(on: boolean) {
    if (on === this.isEnabled) return;
    this.isEnabled = on;
    this.settle();
  }

  destroy(): boolean {
    if (!this.isValid) return false;
    this.isValid = false;
    this.settle();
    if (this.isLoaded) call(this, this.onEnd);
    hooks.componentEnd.emit(this);
    this.node?.forget(this);
    return true;
  }

  /** For nodes: `onLoad`, when it is due. */
  load(): void {
    if (this.isLoaded || !this.isValid) return;
    this.isLoaded = true;
    call(this, this.onLoad);
  }

  /** For nodes: shows or hides the component as its node and its own switch say. */
  settle(): void {
    const shown = this.isEnabled && this.isValid && this.isLoaded && this.node.activeInHierarchy;
    if (shown === this.isShown) return;
    this.isShown = shown;
    if (shown) schedule(this);
    else unschedule(this);
    call(this, shown ? this.onShow : this.onHide);
  }
}
