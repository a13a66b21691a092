// Pictures drift along the screen's diagonal behind the street's board.

import { MathUtils } from '../../api/math/MathUtils';
import { MyImage } from '../../api/nodes/MyImage';
import { MyNode } from '../../api/nodes/MyNode';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { animate } from '../../engine';

const PICTURES = [1, 2, 3, 4].map((n) => `images/uis/monopoly/deco/street_deco_${n}`);
const SPEED = 68;
const GAP = { x: 396, y: 300 };
const MARGIN = 168;

export class MonopolyScrollBgLayer extends MyNode {
  private readonly strips = new MyNode();
  private readonly end: number;

  constructor() {
    super();
    const { sw, sh } = WndMgr;
    this.width = sw;
    this.height = sh;
    this.strips.angle = MathUtils.atan2Angle(sh, sw) - 90;
    this.addChildAtOrder(this.strips, 1);
    const diagonal = Math.hypot(sw, sh);
    // Half the diagonal plus the margin, so pictures come and go outside the screen. At 750 by
    // 1334 that is 765 + 168 = 933.
    this.end = diagonal / 2 + MARGIN;
    this.addColumn(0, 0);
    // The last pair of columns lies at or beyond half the diagonal: here at 396 and 792 on either
    // side.
    for (let i = 1; (i - 1) * GAP.x < diagonal / 2; i++) for (const side of [-1, 1]) this.addColumn(side * i * GAP.x, i);
  }

  /** Neighbours are shifted by half a gap. */
  private addColumn(x: number, index: number): void {
    const shift = index % 2 ? GAP.y / 2 : 0;
    for (let y = this.end + shift; y > -this.end; y -= GAP.y) this.spawn(x, y);
    // The time a picture needs for one gap, 300 / 68 s or about 4.4 s, so newcomers keep the
    // spacing of the first filling.
    const period = (1000 * GAP.y) / SPEED;
    const begin = (): unknown => ITimer.loop(period, this, () => this.activeInHierarchy && this.spawn(x, this.end), null, undefined, false);
    // Odd columns were filled from 150 further out, which is half a period of drifting, so their
    // clock starts that much later.
    if (shift) ITimer.once(period / 2, this, begin, null, undefined, false);
    else begin();
  }

  private spawn(x: number, y: number): void {
    const picture = new MyImage(MathUtils.pick(PICTURES)).pos(x, y);
    this.strips.addChild(picture);
    // The time grows with the distance, which gives all pictures the same speed.
    animate(picture, [{ to: { y: -this.end }, in: (y + this.end) / SPEED }, () => picture.destroy()]);
  }
}
