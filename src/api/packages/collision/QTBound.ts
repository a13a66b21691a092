/** An axis-aligned box given by its centre and half sizes: what the quad tree's items and queries have in common. */
export interface QTBox {
  readonly x: number;
  readonly y: number;
  readonly halfWidth: number;
  readonly halfHeight: number;
}

/** A pooled box for queries and tree nodes. */
export class QTBound implements QTBox {
  private static readonly pool: QTBound[] = [];
  private static boundUniqIdInc = 0;

  readonly uniqId = ++QTBound.boundUniqIdInc;
  x = 0;
  y = 0;
  halfWidth = 0;
  halfHeight = 0;
  private inPool = false;

  static create(x = 0, y = 0, halfWidth = 0, halfHeight = 0): QTBound {
    const bound = QTBound.pool.pop() ?? new QTBound();
    bound.inPool = false;
    return bound.setTo(x, y, halfWidth, halfHeight);
  }

  setTo(x: number, y: number, halfWidth: number, halfHeight: number): this {
    this.x = x;
    this.y = y;
    this.halfWidth = halfWidth;
    this.halfHeight = halfHeight;
    return this;
  }

  /** Whether the box lies inside this one; it may touch the edges. */
  includes(box: QTBox): boolean {
    return Math.abs(box.x - this.x) + box.halfWidth <= this.halfWidth && Math.abs(box.y - this.y) + box.halfHeight <= this.halfHeight;
  }

  destroy(): void {
    if (this.inPool) return;
    this.inPool = true;
    QTBound.pool.push(this);
  }
}
