// A nine-slice picture as long as its value says.
import { MathUtils } from '../math/MathUtils';
import { Image9 } from './Image9';

export class Bar extends Image9 {
  /** The full size. */
  readonly barInitWidth = this.width;
  readonly barInitHeight = this.height;
  private barValue = 0;

  /** It grows from the left, a portrait one from the bottom; with `reverse` from the other end. */
  constructor(
    path: string,
    width = 0,
    height = 0,
    readonly portrait = false,
    readonly reverse = false,
  ) {
    super(path, width, height);
    this[portrait ? 'anchorY' : 'anchorX'] = Number(reverse);
  }

  /** From 0 to 1. A new bar shows its full length until a value is set. */
  get value(): number {
    return this.barValue;
  }

  set value(value: number) {
    this.barValue = MathUtils.clamp(value, 0, 1);
    if (this.portrait) this.height = this.barValue * this.barInitHeight;
    else this.width = this.barValue * this.barInitWidth;
  }
}
