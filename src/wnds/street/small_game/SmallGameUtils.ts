// The steps of a hall's game, as its counters have them.
import { CDGameConfig } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';

export class SmallGameUtils {
  /**
   * Gives 0 for a hall without a game or steps that don't refill; the countdown of VenueGameWnd
   * then stays hidden.
   */
  static getStepResMaxCount(player: Player, venueId: number): number {
    const row = CDGameConfig.getData(venueId);
    return (row && SDGeneralCount.getCountRecoverConfig(player, row.stepResId)?.maxValue) ?? 0;
  }

  /**
   * Without a row the last refill counts as time 0, long past, so no waiting time is left over.
   */
  static getStepUpdateTime(player: Player, venueId: number): number {
    const row = CDGameConfig.getData(venueId);
    return row ? SDGeneralCount.getUpdateTime(player, row.stepResId) : 0;
  }
}
