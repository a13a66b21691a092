// What the main line will bring, with the way there.
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
import { WndBattle } from './WndBattle';

export class WndPassBossReward extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/reward/pass_boss_reward');
  }

  override initPrefabUI(): void {
    this.click('btn_get_reward', () => JumpPageUtils.enterBattle?.(() => this.close()));
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    WndMgr.getWindowsByClass(WndBattle)?.close();
    return super.destroy();
  }
}
