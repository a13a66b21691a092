/*
 * Tells the shared rank window which mode to list and fills in the two numbers of a row, power and
 * cups, in the same big number format.
 */
import { StringUtils } from '../../../api/utils/StringUtils';
import type { SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';
import type { RankEntry } from '../../kit/ranks';
import { RoyaleRankWindow } from '../royale/RoyaleRankWindow';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

/** Who has the most cups. */
export class WndBattleKingRank extends RoyaleRankWindow {
  protected readonly mode = ShowBattleKingUtils;

  /**
   * An entry may come without its player, whose power then reads 0.
   */
  protected showScore(row: SceneNode, { score, player }: RankEntry): void {
    fill(row, { fight: StringUtils.getBigNumberShow(player?.power ?? 0), score_word: StringUtils.getBigNumberShow(score) });
  }
}
