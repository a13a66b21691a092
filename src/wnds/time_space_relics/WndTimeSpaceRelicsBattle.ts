/*
 * Runs one relic battle from start to result. init looks up the configuration row and then starts
 * the fight; showResult later opens the win or the lose window, whose callback closes this one,
 * and tracks the outcome when the Brisal SDK is in use.
 */
import { CDTimeSpaceBasic } from '../../data/excel';
import type { BattleRecordParam } from '../../data/struct';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { ReportedBattle } from '../battle/modes/ReportedBattle';
import { WndBattleLose } from '../battle/ui/WndBattleLose';
import { WndBattleWin } from '../battle/ui/WndBattleWin';

export class WndTimeSpaceRelicsBattle extends ReportedBattle {
  private config: CDTimeSpaceBasic | null = null;

  override init(param: BattleRecordParam, lift?: () => void): void {
    // Kept before the fight starts, because showResult takes the id and the level from it.
    this.config = CDTimeSpaceBasic.getData(param.battleConfigId);
    this.fight(param, { lift });
  }

  protected showResult(won: boolean, reply: object | null): void {
    const { config } = this;
    const { world } = this.battleLayer;
    const close = (): void => this.close();
    // Without a row the win window still opens, with id 0.
    if (won) WndBattleWin.open(config?.id ?? 0, 0, 0, world, true, false, close, reply);
    else WndBattleLose.open(world, close, true);
    if (config && SDK_Brisal.inUse)
      SDK_Brisal.track('TimeSpaceRelics', { time_space_relics_level: config.level, time_space_relics_success: won });
  }
}
