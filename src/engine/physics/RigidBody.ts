import { Component } from '../core/Component';
import { registerComponent, type SettingKind } from '../core/settings';
import { Vector2 } from '../core/Vector2';

/** All that are in the scene. */
export const bodies = new Set<RigidBody>();

/** Lets its node fall and bounce. Bodies never turn. Whoever moves the node moves the body, and its speed stays. */
export class RigidBody extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { type: ['dynamic', 'static'], damping: 'number', mass: 'number' };

  type: 'dynamic' | 'static' = 'dynamic';
  /** Units per second. */
  velocity = new Vector2();
  /** How fast it slows down in the air. */
  damping = 0;
  mass = 1;
  /** In the world, during a step. */
  readonly place = new Vector2();

  /** 0 for what nothing moves. */
  get inverseMass(): number {
    return this.type === 'static' ? 0 : 1 / this.mass;
  }

  override onShow(): void {
    bodies.add(this);
  }

  override onHide(): void {
    bodies.delete(this);
  }

  /** Changes the speed by an impulse. */
  hit(x: number, y: number): void {
    const { velocity, inverseMass } = this;
    if (inverseMass) velocity.set(velocity.x + x * inverseMass, velocity.y + y * inverseMass);
  }

  /** Moves it at once, the less the heavier it is. */
  shift(x: number, y: number): void {
    const { place, inverseMass } = this;
    if (!inverseMass) return;
    place.set(place.x + x * inverseMass, place.y + y * inverseMass);
    this.write();
  }

  read(): void {
    this.node.toWorld(this.place.set(0, 0), this.place);
  }

  write(): void {
    const { node, place } = this;
    const { x, y } = node.parent?.toLocal(place) ?? place;
    node.x = x;
    node.y = y;
  }
}

registerComponent('RigidBody', RigidBody);
