/*
 * Gives a rectangle's four corners in the node's own space; the inherited `place` adds the offset
 * and carries them into the world.
 */
import { registerComponent, type SettingKind } from '../core/settings';
import { type Point, Vector2 } from '../core/Vector2';
import { Collider } from './Collider';

/** Turns with its node. */
export class BoxCollider extends Collider {
  static override settings: Readonly<Record<string, SettingKind>> = { width: 'number', height: 'number' };

  /** 0 for the node's own size. */
  width = 0;
  height = 0;
  private readonly box = [new Vector2(), new Vector2(), new Vector2(), new Vector2()];

  protected override corners(): readonly Point[] {
    const { node, box } = this;
    const [w, h] = [(this.width || node.width) / 2, (this.height || node.height) / 2];
    // The middle of the node's area, whatever the anchor: width 100 and `anchorX` 0 give x = 50,
    // and a narrower box stays centred there.
    const [x, y] = [(0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height];
    box[0].set(x - w, y - h);
    box[1].set(x + w, y - h);
    box[2].set(x + w, y + h);
    box[3].set(x - w, y + h);
    return box;
  }
}

registerComponent('BoxCollider', BoxCollider);
