// The battle stands while the player looks at what he has picked. He may give up here.
import { IAsync } from '../../../api/event/IAsync';
import type { SBDWorld } from '../../../data/struct_battle';
import { E_AsyncEvent } from '../../../shared/enums';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { fill } from '../../kit/fill';
import { HeldWorld } from './HeldWorld';
import { HoldingWindow } from './HoldingWindow';
import { showTakenSkills } from './takenSkills';

/**
 * Only giving up has to be confirmed. The close button and the continue button do the same thing,
 * and neither tells the battle anything beyond this window's closing.
 */
export class WndBattlePause extends HoldingWindow {
  override init(world: SBDWorld): void {
    this.held = new HeldWorld(world, 'battle_pause_wnd');
    this.loadUIPrefab('ui/battle/battle_pause');
  }

  override initPrefabUI(): void {
    // Some modes offer none.
    const hasPicks = !!this.held.world.bossBattle?.param.fms.selectSkillWnd;
    // A mode without a skill pick window hides the list and changes the title to a few words of
    // encouragement, which then move to y 60.
    fill(this, { skills: hasPicks, words: hasPicks ? '已选择的战斗技能' : '休息一下，准备好了就继续吧' });
    if (hasPicks) showTakenSkills(this, this.held.world);
    else this.need('words').y = 60;
    const goOn = (): void => this.close();
    fill(this, { btn_close: goOn, btn_continue: goOn, btn_give_up: () => this.giveUp() });
  }

  private giveUp(): void {
    WndConfirmDialog.open('放弃战斗', '现在离开将视为战斗失败，确定要放弃吗？', (yes) => {
      // The answer comes later, when this window may already be gone. A late yes must not give up
      // a battle from a window that was closed.
      if (!yes || this.destroyed) return;
      this.close();
      IAsync.dispatch(E_AsyncEvent.BossBattleGiveUp);
    });
  }
}
