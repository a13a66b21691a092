import type { Component } from '../core/Component';
import { hooks } from '../core/hooks';
import type { NodeTouch, TouchType } from '../core/NodeTouch';
import type { SceneNode } from '../core/SceneNode';
import { isReached } from './targets';

/** One finger on one target. The same object carries all events from start to end. */
export class TargetTouch implements NodeTouch {
  type: TouchType = 'touch-start';
  currentTarget: SceneNode;
  x: number;
  y: number;
  dx = 0;
  dy = 0;
  ms = 0;
  time: number;
  isClick = false;
  /** A scroll view follows the finger. */
  isDrag = false;
  button: Component | null = null;
  mayTap = true;
  private isStopped = false;

  constructor(
    readonly id: number,
    public target: SceneNode,
    readonly startX: number,
    readonly startY: number,
    private readonly held: () => readonly TargetTouch[],
    readonly startTime = 0,
  ) {
    this.time = startTime;
    this.currentTarget = target;
    this.x = startX;
    this.y = startY;
  }

  getID(): number {
    return this.id;
  }

  get touches(): readonly NodeTouch[] {
    return this.held().filter((one) => one.target === this.target);
  }

  stop(): void {
    this.isStopped = true;
  }

  onlyDrag(): void {
    this.mayTap = false;
    this.button?.endPress?.();
  }

  start(): void {
    this.button = this.findButton();
    this.button?.startPress?.();
    this.deliver('touch-start');
  }

  /** The finger does something at this time. */
  private clock(time: number): void {
    this.ms = time - this.time;
    this.time = time;
  }

  /** `isLifted`: by the player, not by an interruption. */
  end(isLifted: boolean, time: number): void {
    this.clock(time);
    const { button } = this;
    const isTap = isLifted && this.mayTap && !this.isDrag;
    this.isClick = isTap && this.target.isValid && this.target.holds(this);
    const isPressed = !!button?.endPress?.() && isTap && isReached(button.node, this);
    this.deliver('touch-end');
    if (isPressed && button?.isShown) button.click?.(this);
  }

  get isOnScreen(): boolean {
    this.keepTarget();
    return this.target.activeInHierarchy;
  }

  /** The rest of a button stands in for a part that was destroyed. */
  private keepTarget(): void {
    if (!this.target.isValid && this.button?.isShown) this.target = this.button.node;
  }

  /** From the target outwards. A button that another finger holds takes no second one, and no other gets it instead. */
  private findButton(): Component | null {
    for (let node: SceneNode | null = this.target; node; node = node.parent)
      for (const one of node.components) if (one.takesPress?.(this)) return this.held().some(({ button }) => button === one) ? null : one;
    return null;
  }

  /** Brings the event to the target, then outwards to all above it. A destroyed target gets nothing more. */
  deliver(type: TouchType): void {
    this.keepTarget();
    if (!this.target.isValid) return;
    this.type = type;
    this.isStopped = false;
    this.currentTarget = this.target;
    hooks.touch.emit(this);
    for (let node: SceneNode | null = this.target; node && !this.isStopped; node = node.parent) {
      this.currentTarget = node;
      node.emit(type, this);
    }
  }

  /** The move alone tells how far: a target that loses the touch to a scroll view has no part in it. */
  move(x: number, y: number, time: number): void {
    this.clock(time);
    const dx = x - this.x;
    const dy = y - this.y;
    this.x = x;
    this.y = y;
    if (!this.isDrag) this.offerDrag();
    this.dx = dx;
    this.dy = dy;
    this.deliver('touch-move');
    this.dx = 0;
    this.dy = 0;
  }

  /** The innermost scroll view around the target that wants this drag takes the touch over. */
  private offerDrag(): void {
    for (let node: SceneNode | null = this.target; node; node = node.parent) {
      for (const one of node.components) {
        if (!one.isShown || !one.takesDrag?.(this.x - this.startX, this.y - this.startY)) continue;
        this.isDrag = true;
        this.button?.endPress?.();
        if (node !== this.target) this.deliver('touch-cancel');
        this.button = null;
        this.target = node;
        return;
      }
    }
  }
}
