/*
 * Describes a circle as a single point at the node's anchor plus a `reach`, which the shape tests
 * add to their distances.
 */
import { registerComponent, type SettingKind } from '../core/settings';
import type { Point } from '../core/Vector2';
import { Collider } from './Collider';

const MIDDLE: readonly Point[] = [{ x: 0, y: 0 }];

export class CircleCollider extends Collider {
  static override settings: Readonly<Record<string, SettingKind>> = { radius: 'number' };

  /** 0 for half the node's width. */
  radius = 0;

  override get reach(): number {
    // Only the horizontal scale counts, without its sign: radius 10 at scale -2 reaches 20.
    return (this.radius || this.node.width / 2) * Math.abs(this.node.globalScaleX);
  }

  protected override corners(): readonly Point[] {
    return MIDDLE;
  }
}

registerComponent('CircleCollider', CircleCollider);
