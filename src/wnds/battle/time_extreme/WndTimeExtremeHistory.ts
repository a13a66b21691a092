/*
 * Hands the inherited load what this mode adds: the request for the game log, the way to the
 * heroes of an entry, and a drawer that shows the score of a row twice, as level with stars and as
 * score zone.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { lookUp } from '../../kit/requests';
import { RoyaleHistoryWindow } from '../royale/RoyaleHistoryWindow';
import { initScoreZoneWordShow, initShowRankLevelAndStarLevel } from './rankLevels';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** Games of the online royale, with the score after each. */
export class WndTimeExtremeHistory extends RoyaleHistoryWindow {
  override init(): void {
    this.load({
      mode: ShowTimeExtremeUtils,
      ask: () => lookUp('chicken/ChickenGetLog', {}),
      heroes: ({ heroArr }) => heroArr,
      draw(row, { score }) {
        initShowRankLevelAndStarLevel(NodeUtils.need(row, 'info_bg'), score);
        initScoreZoneWordShow(NodeUtils.need(row, 'score_word'), score);
      },
    });
  }
}
