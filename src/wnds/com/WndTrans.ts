// The curtain between two screens: it closes, the next screen opens behind it, and it opens again when that one is ready.
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { animate, type SceneNode, Signal, TextLabel } from '../../engine';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';

/** Opens the next screen, which calls `lift` when it can be seen. */
type OpenNext = (lift: () => void) => unknown;

/** The halves lie over each other by twice as much when they are closed, and stay as far outside the screen when open. */
const MARGIN = 25;
const TIP_AFTER_MS = 200;
const COVERED_AFTER_MS = 368;
const PATIENCE_MS = 3680;
const SHORT_PATIENCE_MS = 618;
const GONE_AFTER_MS = 568;

export class WndTrans extends PrefabUIWnd {
  /** Raised when a curtain is gone, whatever ended it. */
  static readonly ended = new Signal();

  override wndAutoMask = false;
  private nextOpenWndCb: OpenNext | null = null;
  private targetName = '';
  private isLifting = false;

  override init(nextOpenWndCb: OpenNext | null = null, targetName = ''): void {
    this.nextOpenWndCb = nextOpenWndCb;
    this.targetName = targetName;
    WndMgr.fillScreen(this);
    this.loadUIPrefab('login/wnd_trans', null, false);
  }

  /** A second one has a screen of its own to open. */
  override isSingle(): boolean {
    return false;
  }

  override initPrefabUI(): void {
    for (const [half, side] of this.halves) {
      half.y = side * this.outside;
      half.scale = Math.max(1, this.width / half.width, (this.height + 3 * MARGIN) / 2 / half.height);
    }
    this.moveHalves(-MARGIN, 0.2);
    if (this.targetName) ITimer.once(TIP_AFTER_MS, this, this.showTip);
    // The next screen opens in any case, even if somebody closes the curtain before.
    ITimer.once(COVERED_AFTER_MS, WndMgr.gameRunNode, () => this.openNext());
  }

  /** The next screen opens without a curtain. */
  override loadPrefabFail(): void {
    this.nextOpenWndCb?.(() => {});
  }

  private get outside(): number {
    return this.height / 2 + MARGIN;
  }

  /** With the side of the screen's middle on which each belongs. */
  private get halves(): readonly [half: SceneNode, side: 1 | -1][] {
    return [
      [this.need('trans_up'), 1],
      [this.need('trans_down'), -1],
    ];
  }

  private moveHalves(y: number, seconds: number): void {
    for (const [half, side] of this.halves) animate(half, [{ to: { y: side * y }, in: seconds }]);
  }

  private showTip(): void {
    this.need('tip').active = !this.isLifting;
    this.need('tip', TextLabel).text = `正在前往${this.targetName}`;
  }

  private openNext(): void {
    const { nextOpenWndCb } = this;
    const deadline = ITimer.getFrameTime() + (nextOpenWndCb ? PATIENCE_MS : SHORT_PATIENCE_MS);
    const look = (): void => {
      if (ITimer.getFrameTime() >= deadline) this.lift();
    };
    if (!this.destroyed) ITimer.frameLoop(10, this, look);
    nextOpenWndCb?.(() => this.lift());
    WeChatUtils.triggerGC();
  }

  private lift(): void {
    if (this.isLifting || this.destroyed) return;
    this.isLifting = true;
    this.need('tip').active = false;
    this.moveHalves(this.outside, 0.4);
    ITimer.once(GONE_AFTER_MS, this, () => this.close());
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (done) WndTrans.ended.emit();
    return done;
  }
}

WndMgr.register(WndTrans, E_WndPriority.TransWnd);
