import { Component } from '../core/Component';
import type { SettingKind } from '../core/settings';
import { type Point, Vector2 } from '../core/Vector2';
import { RigidBody } from './RigidBody';

/** All that are in the scene. */
export const colliders = new Set<Collider>();

/** What components on a colliding node may have. */
export interface Touching {
  /** Two bodies no longer touch. */
  onContactEnd?(other: Collider): void;
  /** Two colliders without bodies begin to touch. */
  onOverlap?(other: Collider): void;
}

/** The outline of a node for physics. With a `RigidBody` beside it the node meets others; without one it only notices them. */
export abstract class Collider extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    offsetX: 'number',
    offsetY: 'number',
    friction: 'number',
    bounce: 'number',
  };

  /** From the node's anchor. */
  offsetX = 0;
  offsetY = 0;
  friction = 0.2;
  /** Part of the speed that is left after an impact. */
  bounce = 0;
  /** Corners in the world since the last `place`; a circle has its middle there. */
  readonly points: Vector2[] = [];
  readonly isClosed: boolean = true;
  /** What this one touched in the last step. */
  touching = new Set<Collider>();
  /** Filled by the running step. */
  touched = new Set<Collider>();

  /** The radius of a circle; 0 for anything else. */
  get reach(): number {
    return 0;
  }

  get body(): RigidBody | null {
    return this.node.get(RigidBody);
  }

  override onShow(): void {
    colliders.add(this);
  }

  override onHide(): void {
    colliders.delete(this);
  }

  /** Corners in the node's own space, without the offset. */
  protected abstract corners(): readonly Point[];

  /** Follows the node. */
  place(): void {
    const corners = this.corners();
    this.points.length = Math.min(this.points.length, corners.length);
    for (const [i, { x, y }] of corners.entries()) {
      this.points[i] ??= new Vector2();
      this.node.toWorld(this.points[i].set(x + this.offsetX, y + this.offsetY), this.points[i]);
    }
  }

  tell(event: keyof Touching, other: Collider): void {
    if (!this.isValid) return;
    for (const component of this.node.components) (component as Touching)[event]?.(other);
  }
}
