import { Component } from '../core/Component';
import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { Sprite } from '../render/Sprite';
import { watched } from './watched';

/** Shows a share by the length of a picture, or by how much of it is filled. */
export class FillBar extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    sprite: 'node',
    mode: ['horizontal', 'vertical', 'filled'],
    total: 'number',
    value: 'number',
    reverse: 'flag',
  };

  /** The node of the picture. */
  declare sprite: SceneNode | null;
  declare mode: 'horizontal' | 'vertical' | 'filled';
  /** Length of the full bar; 0 takes it from the picture. */
  declare total: number;
  /** From 0 to 1. */
  declare value: number;
  /** The right or upper end stays in place. */
  declare reverse: boolean;

  override onLoad(): void {
    this.showValue();
  }

  showValue(): void {
    const node = this.sprite;
    if (!node?.isValid) return;
    const value = Math.min(Math.max(this.value, 0), 1);
    if (this.mode === 'filled') {
      const sprite = node.get(Sprite);
      if (!sprite) return;
      sprite.mode = 'filled';
      sprite.fillRange = this.reverse ? -value : value;
      return;
    }
    const isAcross = this.mode === 'horizontal';
    const length = isAcross ? node.width : node.height;
    const anchor = isAcross ? node.anchorX : node.anchorY;
    const total = this.total || length;
    // The end that stays is as far from the anchor as before.
    const shift = (total * value - length) * (this.reverse ? anchor - 1 : anchor);
    if (isAcross) {
      node.width = total * value;
      node.x += shift * node.scaleX;
    } else {
      node.height = total * value;
      node.y += shift * node.scaleY;
    }
    // Set last: this runs the method again, which then finds the bar in place.
    this.total = total;
  }
}

/** The nearest node below that shows a picture, else the given one itself. */
function firstSprite(node: SceneNode): SceneNode | null {
  for (let level = [...node.children]; level.length; level = level.flatMap((one) => one.children))
    for (const one of level) if (one.get(Sprite)) return one;
  return node.get(Sprite) && node;
}

watched(FillBar, { sprite: null, mode: 'horizontal', total: 0, value: 1, reverse: false }, (bar) => bar.showValue());
registerComponent('FillBar', FillBar, {
  word: 'bar',
  built: (bar: FillBar) => {
    bar.sprite ??= firstSprite(bar.node);
  },
});
