import { registerComponent, type SettingKind } from '../core/settings';
import { type Point, Vector2 } from '../core/Vector2';
import { Collider } from './Collider';

/** A line from point to point, without an inside. */
export class ChainCollider extends Collider {
  static override settings: Readonly<Record<string, SettingKind>> = { chain: 'numbers' };

  /** x, y, x, y … in the node's space. */
  chain: number[] = [];
  private readonly line: Vector2[] = [];
  override readonly isClosed = false;

  /** After a change of the chain. */
  apply(): void {
    const { chain, line } = this;
    line.length = chain.length >> 1;
    for (let i = 0; i < line.length; i++) {
      line[i] ??= new Vector2();
      line[i].set(chain[i * 2], chain[i * 2 + 1]);
    }
  }

  override onLoad(): void {
    this.apply();
  }

  protected override corners(): readonly Point[] {
    return this.line;
  }
}

registerComponent('ChainCollider', ChainCollider);
