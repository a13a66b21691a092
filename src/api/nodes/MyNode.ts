// The node that windows, pictures and labels derive from.
import { SceneNode } from '../../engine';

let count = 0;

export class MyNode extends SceneNode {
  constructor() {
    super(`my_game_node_${count++}`);
  }

  get destroyed(): boolean {
    return !this.isValid;
  }

  get visible(): boolean {
    return this.active;
  }

  set visible(on: boolean) {
    this.active = on;
  }

  /** The opacity from 0 to 1. */
  get alpha(): number {
    return this.opacity / 255;
  }

  set alpha(value: number) {
    this.opacity = value * 255;
  }

  /** Degrees, clockwise. */
  get rotation2D(): number {
    return -this.angle;
  }

  set rotation2D(value: number) {
    this.angle = -value;
  }

  pos(x: number, y: number): this {
    this.x = x;
    this.y = y;
    return this;
  }

  /** Leaves the parent; listeners, timers and motions stay. */
  removeSelf(): void {
    this.removeFromParent();
  }

  addChildAtOrder(child: SceneNode | null | undefined, z: number): this {
    if (this.destroyed) console.error('parent destroyed before add.');
    else if (child && !child.isValid) console.error('child destroyed before add.');
    else if (child) this.addChild(child, z);
    return this;
  }
}
