// A battle against a boss whose end the server hears of, won or lost, before the player sees the result.

import { IAsync } from '../../../api/event/IAsync';
import type { BattleRecordParam } from '../../../data/struct';
import { E_AsyncEvent, E_BDWorldEvent } from '../../../shared/enums';
import { BattleFightBossResult } from '../ui/BattleFightBossResult';
import { BattleUIUtils } from '../ui/BattleUIUtils';
import { type BattleOptions, BattleWindow } from '../ui/BattleWindow';

/**
 * Runs a boss battle and shows its result only after the server has answered. `fight` begins the
 * battle and sets up the listeners once it has; the end of the fight sends the request, and the
 * answer comes back as an event that leads to the subclass's `showResult`, or closes the window if
 * the upload failed.
 */
export abstract class ReportedBattle extends BattleWindow {
  protected abstract showResult(won: boolean, reply: object | null): void;

  protected fight(param: BattleRecordParam, options: BattleOptions): void {
    this.begin(param, options, () => this.initListener());
  }

  private initListener(): void {
    const { world } = this.battleLayer;
    // Kept for the comparison below.
    const { uniqId } = world;
    BattleUIUtils.listenPlayerDead(this.battleLayer);
    world.on(E_BDWorldEvent.BossFightComplete, this, (won) => {
      BattleFightBossResult.reqFightBossResult(world, null, won, false);
      return true;
    });
    IAsync.on(E_AsyncEvent.BossBattleUpLoadResult, this, (ok, reply, _skipped, won, worldId) => {
      // The event is shared, so answers for other worlds are passed over.
      if (worldId !== uniqId) return;
      if (ok) this.showResult(won, reply);
      else this.close();
    });
  }
}
