import { registerComponent, type SettingKind } from '../core/settings';
import type { Point } from '../core/Vector2';
import { Collider } from './Collider';

/** A line from point to point, without an inside. */
export class ChainCollider extends Collider {
  static override settings: Readonly<Record<string, SettingKind>> = { chain: 'numbers' };

  /** x, y, x, y … in the node's space. */
  chain: number[] = [];
  private line: Point[] = [];
  override readonly isClosed = false;

  /** After a change of the chain. */
  apply(): void {
    this.line = Array.from({ length: this.chain.length >> 1 }, (_, i) => ({ x: this.chain[i * 2], y: this.chain[i * 2 + 1] }));
  }

  override onLoad(): void {
    this.apply();
  }

  protected override corners(): readonly Point[] {
    return this.line;
  }
}

registerComponent('ChainCollider', ChainCollider);
