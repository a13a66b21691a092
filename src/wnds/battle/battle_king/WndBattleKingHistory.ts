/*
 * Supplies the shared history window with what is particular to this mode: the request for the
 * log, the heroes of a game and the words of its row.
 */
import { fill } from '../../kit/fill';
import { lookUp } from '../../kit/requests';
import { RoyaleHistoryWindow } from '../royale/RoyaleHistoryWindow';
import { signed } from '../royale/scores';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

/** Games of the battle king, with their kills and cups. */
export class WndBattleKingHistory extends RoyaleHistoryWindow {
  override init(): void {
    this.load({
      mode: ShowBattleKingUtils,
      ask: () => lookUp('pvp_battle_king/BattleKingGetLog', {}),
      heroes: ({ lineup }) => lineup,
      // The two conditions exclude each other, so a row has either a gain or a loss; a change of 0
      // counts as a gain.
      draw: (row, { killCount, scoreChange }) =>
        fill(row, {
          kill_word: `击败${killCount}人`,
          score_update_word_add: [scoreChange >= 0, signed(scoreChange)],
          score_update_word_del: [scoreChange < 0, signed(scoreChange)],
        }),
    });
  }
}
