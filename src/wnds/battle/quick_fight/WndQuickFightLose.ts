import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
/** The last mini boss was too strong. Another try costs nothing. */
export class WndQuickFightLose extends PrefabUIWnd {
  private left: (() => unknown) | null = null;

  /** `left` comes when the player goes on from here, not when the window is swept away with others. */
  override init(left: (() => unknown) | null = null): void {
    this.left = left;
    this.loadUIPrefab('ui/battle/wnd_quick_battle_lose', () => this.click('btn_back', () => this.leave()));
  }

  override loadPrefabFail(): void {
    this.left?.();
  }

  private leave(): void {
    this.close();
    this.left?.();
  }
}

WndMgr.register(WndQuickFightLose, E_WndPriority.Normal);
