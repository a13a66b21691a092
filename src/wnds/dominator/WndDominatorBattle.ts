/*
 * Starts a dominator's battle from a battle record and, when it is over, opens the result window,
 * whose closing calls leave() to close the battle behind a transition.
 */
import type { BattleRecordParam } from '../../data/struct';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_BattleType } from '../../shared/enums';
import { ReportedBattle } from '../battle/modes/ReportedBattle';
import { WndTrans } from '../com/WndTrans';
import { WndDominatorResult } from './WndDominatorResult';

export class WndDominatorBattle extends ReportedBattle {
  override init(param: BattleRecordParam, lift?: () => void): void {
    // Set before fight() receives the record, which is then already marked as a dominator's.
    param.playType = E_BattleType.Dominator;
    this.fight(param, { hud: 'ui/dominator/dominator_battle_ui', lift });
  }

  protected showResult(won: boolean): void {
    const { world } = this.battleLayer;
    const { chapterId } = world.bossBattle?.param ?? {};
    WndDominatorResult.open(world, () => this.leave());
    if (SDK_Brisal.inUse && chapterId)
      SDK_Brisal.track('DominatorTest', { dominatortest_config_id: chapterId, dominatortest_success: won });
  }

  private leave(): void {
    // The result may close after this window is gone; no transition is started then.
    if (this.destroyed) return;
    WndTrans.open((lift) => {
      this.close();
      lift();
    });
  }
}
