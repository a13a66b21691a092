// Shows a value from 0 to 1 by how much of a picture there is to see.
import { FillBar, Sprite } from '../../engine';
import { Loader } from '../io/Loader';
import { MathUtils } from '../math/MathUtils';
import { MyNode } from './MyNode';

const FILLS = { horizontal: 'horizontal', vertical: 'vertical', filled: 'radial' } as const;

export class ProgressBar extends MyNode {
  readonly sysBar: FillBar;

  /** `bar` is the path of a picture, or a sprite of another node. The mode 'filled' turns around the picture's middle. */
  constructor(
    bar: Sprite | string,
    width = 0,
    height = 0,
    totalLength = 0,
    mode: FillBar['mode'] = 'horizontal',
    progress = 1,
    reverse = false,
  ) {
    super();
    const sprite = bar instanceof Sprite ? bar : this.add(Sprite, { fill: FILLS[mode], fillStart: Number(reverse && mode !== 'filled') });
    if (typeof bar === 'string') {
      sprite.frame = Loader.getTextureAsset(bar, true);
      if (!sprite.frame) Loader.loadDynamicSprite(this, bar);
    }
    if (width || !this.width) this.width = width || sprite.node.width;
    if (height || !this.height) this.height = height || sprite.node.height;
    const total = totalLength || { horizontal: this.width, vertical: this.height, filled: 1 }[mode];
    this.sysBar = this.add(FillBar, { sprite: sprite.node, mode: 'filled', total, value: progress, reverse });
  }

  get value(): number {
    return this.sysBar.value;
  }

  set value(value: number) {
    this.sysBar.value = MathUtils.clamp(value);
  }
}
