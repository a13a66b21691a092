// Shows how the app is brought up to date, and goes on to the login.
import { MathUtils } from '../../api/math/MathUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { platform, RichText, type SceneNode, TextLabel } from '../../engine';
import { GameMain } from '../../game/GameMain';
import { HotUpdate } from '../../game/HotUpdate';
import { E_ConfirmWndType, E_HotUpdateStatus } from '../../shared/enums';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { LoginTip } from './LoginTip';

/** A quick check leaves no flash. */
const SHOWN_AFTER = 618;

/**
 * Starts the update once its layout is there, and follows it through `onStatus`: progress moves
 * the bar, completion leads to the login, and a status it doesn't know counts as a failure.
 */
export class WndHotUpdate extends PrefabUIWnd {
  override wndAutoMask = false;
  private fullWidth = 0;
  /**
   * Set by the first progress that is shown. Without it `complete` adds no tip.
   */
  private hasDownloaded = false;

  override init(): void {
    this.loadUIPrefab('ui/com/hotUpdateWnd');
  }

  override initPrefabUI(layout: SceneNode): void {
    layout.active = false;
    ITimer.once(SHOWN_AFTER, layout, () => {
      layout.active = true;
    });
    LoginTip.init(this.need('tip_words', RichText));
    // Read before the update starts, since `fill` overwrites this width and reckons each part from
    // the full one.
    this.fullWidth = this.need('progress_gengxin').width;
    this.need('progress', TextLabel).text = '';
    HotUpdate.init((status, message) => this.onStatus(status, message));
  }

  private onStatus(status: E_HotUpdateStatus, message?: string): void {
    // Reports may still come when the window has ended; they must not touch its nodes or enter the
    // login.
    if (this.destroyed) return;
    switch (status) {
      case E_HotUpdateStatus.Check:
        console.log('正在检测热更新');
        break;
      case E_HotUpdateStatus.Start:
        console.log('开始热更新');
        break;
      case E_HotUpdateStatus.Doing:
        if (message) this.showProgress(message);
        break;
      case E_HotUpdateStatus.Complete:
        this.complete(message);
        break;
      default:
        console.log(`热更失败:${message ?? status}`);
        WndConfirmDialog.open('更新失败', message ?? `错误编码：${status}`, () => platform.exit(), E_ConfirmWndType.Notify);
    }
  }

  private showProgress(message: string): void {
    SuspendTip.clearAll();
    this.need('progress', TextLabel).text = `(${message})`;
    // A download is worth seeing at once, so this doesn't wait for the timer in `initPrefabUI`.
    if (this.prefabUINode) this.prefabUINode.active = true;
    this.hasDownloaded = true;
    // 30 of 120 bytes fill a quarter. At least a twentieth shows, and an unknown total of 0 counts
    // as 1, which avoids dividing by zero.
    this.fill(MathUtils.clamp(HotUpdate.downloadedBytes / (HotUpdate.totalBytes || 1), 0.05, 1));
  }

  private complete(message?: string): void {
    console.log('热更新完毕...');
    this.fill(1);
    if (message) SuspendTip.clearAll();
    if (this.hasDownloaded) SuspendTip.add(message);
    HotUpdate.onFinish();
    this.close();
    GameMain.enterLogin();
  }

  /**
   * `part` runs from 0 to 1.
   */
  private fill(part: number): void {
    this.need('progress_gengxin').width = this.fullWidth * part;
  }
}
