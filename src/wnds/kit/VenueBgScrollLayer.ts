// The backdrop of halls and panels: a colour, and faint pictures that drift across it from corner to corner without end.
import { MathUtils } from '../../api/math/MathUtils';
import type { ColorLike } from '../../api/nodes/label/Label';
import { colorOf } from '../../api/nodes/label/Label';
import { MyImage } from '../../api/nodes/MyImage';
import { MyNode } from '../../api/nodes/MyNode';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { SortUtils } from '../../api/utils/SortUtils';
import { animate, Drawing, display } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';

/** Pictures in use at a time. */
const KINDS = 4;
/** How far beyond the corners marks appear and go. */
const BEYOND = 168;
const UNITS_PER_SECOND = 128;
const [COLUMN_DX, MARK_DY] = [198, 300];
const MARK_MS = (MARK_DY / UNITS_PER_SECOND) * 1000;

export class VenueBgScrollLayer extends MyNode {
  /** The usual pictures, shuffled by each backdrop anew. */
  static readonly imgIndexList: string[] = [];

  private readonly drawing = this.add(Drawing);
  private readonly images: readonly string[];
  private drift = new MyNode();
  private idle: MyImage[][] = [];
  /** Half of the way that marks take. */
  private half = 0;

  constructor(
    fill: ColorLike = 0xd8b689,
    private readonly tint: ColorLike = 0xffffff,
    image: string | null = null,
  ) {
    super();
    this.drawing.fillColor = colorOf(fill);
    const { imgIndexList } = VenueBgScrollLayer;
    if (!image && !imgIndexList.length)
      for (let i = 1; i <= 10; i++) imgIndexList.push(`images/common/bg/venue/mark_${`${i}`.padStart(2, '0')}`);
    const images = image ? Array<string>(KINDS).fill(image) : imgIndexList;
    SortUtils.shuffle(images);
    this.images = images.slice(0, KINDS);

    this.begin();
    this.once(
      E_SyncEvent.NodeDestroy,
      display.onResize.add(() => this.begin()),
    );
  }

  /** Fills the screen as it is now. */
  private begin(): void {
    const { drawing } = this;
    const { sw, sh } = WndMgr;
    this.width = sw;
    this.height = sh;
    drawing.clear();
    drawing.rect(-sw / 2 - 1, -sh / 2 - 1, sw + 2, sh + 2);
    drawing.fill();

    ITimer.clearAll(this);
    this.drift.destroy();
    this.drift = new MyNode();
    // Upwards is now from the lower left to the upper right corner.
    this.drift.rotation2D = 90 - (Math.atan2(sh, sw) * 180) / Math.PI;
    this.addChildAtOrder(this.drift, 1);
    this.idle = Array.from({ length: KINDS }, () => []);
    const diagonal = Math.hypot(sw, sh);
    this.half = diagonal / 2 + BEYOND;
    this.addColumn(0, 0);
    for (let k = 1, x = 0; x < diagonal / 2; k++) {
      x = COLUMN_DX * k;
      this.addColumn(k, x);
      this.addColumn(k, -x);
    }
  }

  /** Every other column runs half a step behind. */
  private addColumn(k: number, x: number): void {
    const isOdd = k % 2 === 1;
    for (let y = this.half + (isOdd ? MARK_DY / 2 : 0); y > -this.half; y -= MARK_DY) this.addMark(x, y);
    // Under another screen the marks stand still.
    const refill = (): void => void (this.activeInHierarchy && this.addMark(x));
    const goOn = (): unknown => ITimer.loop(MARK_MS, this, refill);
    if (!isOdd) goOn();
    else
      ITimer.once(MARK_MS / 2, this, () => {
        refill();
        goOn();
      });
  }

  private addMark(x: number, y = this.half): void {
    const kind = MathUtils.random(0, KINDS - 1);
    const mark = this.idle[kind].pop() ?? this.newMark(kind);
    mark.opacity = 255;
    mark.pos(x, y);
    animate(mark, [
      { to: { y: -this.half }, in: (y + this.half) / UNITS_PER_SECOND },
      () => {
        mark.opacity = 0;
        this.idle[kind].push(mark);
      },
    ]);
  }

  private newMark(kind: number): MyImage {
    const mark = new MyImage(this.images[kind]);
    mark.color = colorOf(this.tint);
    this.drift.addChild(mark);
    return mark;
  }
}
