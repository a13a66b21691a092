import { AudioMgr } from '../../../api/audio/AudioMgr';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_TaskType } from '../../../shared/enums';
import { noteLoss } from '../../new_guide/missing';

/** The last mini boss was too strong. Another try costs nothing. */
export class WndQuickFightLose extends PrefabUIWnd {
  private left: (() => unknown) | null = null;

  /** `left` comes when the player goes on from here, not when the window is swept away with others. */
  override init(left: (() => unknown) | null = null): void {
    this.left = left;
    AudioMgr.playEffect('manual_fight_lost');
    noteLoss(E_TaskType.PassBossLevel);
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
