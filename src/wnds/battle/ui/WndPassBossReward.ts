// What the main line will bring, with the way there.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { E_BattleConfig } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { WndBattle } from './WndBattle';

export class WndPassBossReward extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/reward/pass_boss_reward');
  }

  override initPrefabUI(): void {
    // The children of pos_flag serve as marks: there is one reward cell for each, and it takes
    // over the mark's position.
    const places = this.need('pos_flag').children;
    copies(this.need('main_box'), this.need('reward_item'), places, (cell, { x, y }, i) => {
      assign(cell, { x, y });
      // Each cell holds the icons for all places and shows the one with its own index: cell 2
      // shows icon 2 and hides the others. Only the first cell is marked as done.
      for (const [at, icon] of NodeUtils.need(cell, 'icon').children.entries()) icon.active = at === i;
      fill(cell, { done_bg: i === 0 });
    });
    // The closing is handed to enterBattle as the thing to do on the way, not done here directly.
    const leave = (): unknown => JumpPageUtils.enterBattle?.(() => this.close(), 'win');
    this.click('btn_get_reward', leave);
    if (E_BattleConfig.DebugBattleBug) ITimer.frameOnce(2, this, leave);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // The battle window, if there is one, goes together with this one. The check above keeps a
    // second call from closing a battle opened since.
    WndMgr.getWindowsByClass(WndBattle)?.close();
    return super.destroy();
  }
}
