import { Component } from '../core/Component';
import { report } from '../core/errors';
import type { Stance } from '../core/Stance';
import type { SettingKind } from '../core/settings';
import type { Batcher } from './Batcher';
import { Material } from './Material';
import type { Painter } from './Painter';

/** How a drawing meets what lies below: over it, added to its light, or in its place. */
export type Blend = 'normal' | 'add' | 'replace';

/** A component that draws something at its node: pictures, texts, shapes, skeletons. */
export abstract class RenderComponent extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    material: 'material',
    blend: ['normal', 'add', 'replace'],
    inLayers: 'flag',
  };

  material: Material = Material.named('2d-sprite');
  blend: Blend = 'normal';
  /**
   * What lies below the node is drawn in layers: all first children of the rows of a list, then all second ones. Like parts then
   * share their batches. For rows that do not overlap.
   */
  inLayers = false;

  /** Writes this frame's vertices. Not called while nothing of the node can be seen. */
  protected abstract draw(p: Painter): void;

  /**
   * A component that has this method draws around all that its node shows: `draw` comes before the node's other components,
   * this one after its children.
   */
  drawEnd?(p: Painter): void;

  /** For the draw pass. False when it failed. */
  paint(batcher: Batcher, stance: Stance, atEnd = false): boolean {
    batcher.use(this, stance);
    try {
      if (atEnd) this.drawEnd?.(batcher);
      else this.draw(batcher);
      return true;
    } catch (error) {
      report(error);
      return false;
    }
  }
}
