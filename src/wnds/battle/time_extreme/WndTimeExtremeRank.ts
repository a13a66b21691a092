/*
 * Adds to the inherited rank window the mode and the look of a score. A row shows the same score
 * twice: as number text in its fight label, and as big level with stars in its progress layout.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';
import type { RankEntry } from '../../kit/ranks';
import { RoyaleRankWindow } from '../royale/RoyaleRankWindow';
import { initShowRankLevelAndStarLevel } from './rankLevels';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/** Who has the highest score in the online royale. */
export class WndTimeExtremeRank extends RoyaleRankWindow {
  protected readonly mode = ShowTimeExtremeUtils;

  protected showScore(row: SceneNode, { score }: RankEntry): void {
    fill(row, { fight: StringUtils.getBigNumberShow(score) });
    initShowRankLevelAndStarLevel(NodeUtils.need(row, 'progress_layout'), score);
  }
}
