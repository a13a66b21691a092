import { Component } from '../core/Component';
import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { RigidBody } from './RigidBody';

/** All that are in the scene. */
export const joints = new Set<DistanceJoint>();

/** How much of a swing dies away: 1 for all of it. */
const DAMPING = 0.5;

/** Keeps the bodies of two nodes at a distance, like a spring. */
export class DistanceJoint extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { other: 'node', length: 'number', frequency: 'number' };

  other: SceneNode | null = null;
  length = 0;
  /** Swings per second; 0 for a rod. */
  frequency = 0;

  override onShow(): void {
    joints.add(this);
  }

  override onHide(): void {
    joints.delete(this);
  }

  /** Changes the speeds for a step of `h` seconds. */
  pull(h: number): void {
    const [a, b] = [this.node.get(RigidBody), this.other?.get(RigidBody)];
    const inverse = a && b ? a.inverseMass + b.inverseMass : 0;
    if (!a || !b || !inverse) return;
    const [dx, dy] = [b.place.x - a.place.x, b.place.y - a.place.y];
    const distance = Math.sqrt(dx * dx + dy * dy) || 1;
    const [x, y] = [dx / distance, dy / distance];
    const stretch = distance - this.length;
    // A spring that stays calm however stiff it is; a rod makes up for all of the error at once.
    const omega = 2 * Math.PI * this.frequency;
    const stiffness = (omega * omega) / inverse;
    const softness = omega && 1 / (h * ((2 * DAMPING * omega) / inverse + h * stiffness));
    const back = omega ? stretch * h * stiffness * softness : stretch / h;
    const apart = (b.velocity.x - a.velocity.x) * x + (b.velocity.y - a.velocity.y) * y;
    const impulse = -(apart + back) / (inverse + softness);
    a.hit(-x * impulse, -y * impulse);
    b.hit(x * impulse, y * impulse);
  }
}

registerComponent('DistanceJoint', DistanceJoint);
