import { hooks } from '../core/hooks';
import type { NodeTouch, TouchType } from '../core/NodeTouch';
import type { SceneNode } from '../core/SceneNode';

/** One finger on one target. The same object carries all events from start to end. */
export class TargetTouch implements NodeTouch {
  type: TouchType = 'touch-start';
  currentTarget: SceneNode;
  x: number;
  y: number;
  dx = 0;
  dy = 0;
  isClick = false;
  /** A scroll view follows the finger. */
  isDrag = false;
  private isStopped = false;

  constructor(
    readonly id: number,
    public target: SceneNode,
    readonly startX: number,
    readonly startY: number,
    private readonly held: () => readonly TargetTouch[],
  ) {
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

  /** Brings the event to the target, then outwards to all above it. A destroyed target gets nothing more. */
  deliver(type: TouchType): void {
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
  move(x: number, y: number): void {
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
        if (node !== this.target) this.deliver('touch-cancel');
        this.target = node;
        return;
      }
    }
  }
}
