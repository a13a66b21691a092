// The pooled rectangle, all 0 when created.
import { Rect } from '../../engine';
import { pooled, takePooled } from './pooled';

type Box = { readonly x: number; readonly y: number; readonly width: number; readonly height: number };

export class MyRect extends pooled(Rect) {
  static create(autoRecover = true): MyRect {
    return takePooled(MyRect, autoRecover);
  }

  /**
   * Taking a rectangle from the pool runs this, so a used one loses its old numbers before anyone
   * sees it.
   */
  override reset(): this {
    super.reset();
    return this.setTo(0);
  }

  /**
   * With a rectangle as first argument the others are ignored; `setTo(5)` gives x 5 and sets the
   * rest to 0.
   */
  setTo(xOrRect: number | Box, y = 0, width = 0, height = 0): this {
    const isNumber = typeof xOrRect === 'number';
    this.x = isNumber ? xOrRect : xOrRect.x;
    this.y = isNumber ? y : xOrRect.y;
    this.width = isNumber ? width : xOrRect.width;
    this.height = isNumber ? height : xOrRect.height;
    return this;
  }
}
