// Shown while the game server lets the player wait. It is there from the first moment, but can be seen, dims the screen and
// takes touches only when the answer is late.

import { ITimer } from '../../timer/ITimer';
import { Label } from '../label/Label';
import { MyImage } from '../MyImage';
import { E_WndPriority } from './E_WndPriority';
import { Wnd } from './Wnd';
import { WndMgr } from './WndMgr';

/** Degrees per millisecond, clockwise. */
const SPIN = 0.27;

export class WndNetLoading extends Wnd {
  /** What is being waited for, the longest wait first. */
  static readonly showKeyList: string[] = [];
  private static readonly since: number[] = [];
  static readonly VISIBLE_TIME = 1618;
  /** The frame and what turns in it. */
  static readonly PICTURES = ['images/uis/login/connect_1', 'images/uis/login/connect_2'] as const;
  /** Whether the dialog about the lost connection is open, which then stands alone; asked of whoever opens it. */
  static isOffline = (): boolean => false;

  override wndResetOtherWndFocus = false;
  override wndAutoMask = false;
  override wndSwallowTouchEvent = false;
  private readonly openTime = ITimer.getFrameTime();

  static addShow(key: string): void {
    if (!WndNetLoading.showKeyList.includes(key)) {
      WndNetLoading.showKeyList.push(key);
      WndNetLoading.since.push(ITimer.getFrameTime());
    }
    if (!WndMgr.getWindowsByClass(WndNetLoading)) WndNetLoading.open();
  }

  static removeShow(key: string): void {
    const { showKeyList } = WndNetLoading;
    const at = showKeyList.indexOf(key);
    if (at < 0) return;
    showKeyList.splice(at, 1);
    WndNetLoading.since.splice(at, 1);
    const wnd = WndMgr.getWindowsByClass(WndNetLoading);
    if (!showKeyList.length) wnd?.close();
    else if (!wnd) WndNetLoading.open();
  }

  override init(): void {
    if (WndNetLoading.isOffline()) {
      this.close();
      return;
    }
    const [frame, spinner] = WndNetLoading.PICTURES.map((path) => new MyImage(path));
    frame.visible = false;
    this.addChildAtOrder(frame, 1);
    frame.addChildAtOrder(spinner, 1);
    frame.addChildAtOrder(new Label('网络连接中', 0xffffff, 24).pos(0, -100), 1);
    ITimer.frameLoop(1, this, () => this.turn(frame, spinner));
  }

  private turn(frame: MyImage, spinner: MyImage): void {
    if (WndNetLoading.isOffline()) {
      this.close();
      return;
    }
    // Hasty taps keep it open, however soon each of them is answered.
    const begin = Math.max(this.openTime, WndNetLoading.since[0] ?? 0);
    if (!frame.visible && ITimer.getFrameTime() - begin < WndNetLoading.VISIBLE_TIME) return;
    spinner.angle -= SPIN * ITimer.getDt();
    if (frame.visible) return;
    frame.visible = true;
    this.wndAutoMask = this.wndSwallowTouchEvent = true;
    WndMgr.update(false);
  }

  override close(noUpdate = false): void {
    super.close(noUpdate);
    WndNetLoading.showKeyList.length = WndNetLoading.since.length = 0;
  }
}

WndMgr.register(WndNetLoading, E_WndPriority.LOADING);
