// The ranking of a royale, under the player's own place.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../../engine';
import { closable } from '../../kit/closable';
import { fill, orHide } from '../../kit/fill';
import { loaded } from '../../kit/loaded';
import { nameOf } from '../../kit/person';
import { medalOf, type RankEntry, UNRANKED } from '../../kit/ranks';
import { GameItemUtils } from '../../utils/GameItemUtils';
import type { Ladder } from './Ladder';

/**
 * Subclasses name the mode and draw the score; the loading, the list and the common part of a row
 * are shared.
 */
export abstract class RoyaleRankWindow extends PrefabUIWnd {
  protected abstract readonly mode: Ladder;

  /** Fills "fight" and "progress_layout". */
  protected abstract showScore(row: SceneNode, entry: RankEntry): void;

  override init(): void {
    const { mode } = this;
    loaded(this, `${mode.layouts}_rank`, mode.reqRank(), () => this.initRankBox(), '载入排行榜数据失败，请稍后重试！');
  }

  private initRankBox(): void {
    const { myRank, rankList } = this.mode;
    closable(this, 'rank_box');
    // The player's own row goes through the same showRow as the list, with UNRANKED when the mode
    // holds no place for him.
    this.showRow(this.need('my_item'), myRank ?? UNRANKED);
    // A missing list shows as an empty one.
    this.list('scroll_view_root', 'board_item', rankList ?? [], (row, entry) => this.showRow(row, entry), { cellDy: 8 });
  }

  private showRow(row: SceneNode, entry: RankEntry): void {
    const { rank, player } = entry;
    const medal = medalOf(rank);
    // Medal and number exclude each other: a rank with a medal hides the number, and a rank of 0
    // without one reads "未上榜".
    fill(row, {
      name: nameOf(player ?? {}),
      icon_rank: orHide(medal),
      num_rank: !medal && [true, rank > 0 ? rank : '未上榜'],
    });
    GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(row, 'head'), player ?? { playerId: '' }, false, !!player);
    // Comes last, for the nodes that differ between the modes.
    this.showScore(row, entry);
  }
}
