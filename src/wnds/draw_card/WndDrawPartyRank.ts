// Who has drawn most at a feast. The first three stand on a podium, if they have drawn enough.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { E_CardPoolType } from '../../shared/enums';
import { CEDrawRank } from '../../shared/excel_extend/draw';
import { SDLuckDraw } from '../../shared/server_data/SDLuckDraw';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { fill } from '../kit/fill';
import { nameOf } from '../kit/person';
import { type RankEntry, showPodium, showRankRow, UNRANKED } from '../kit/ranks';
import { lookUp } from '../kit/requests';
import { rows } from '../kit/rows';
import { GameItemUtils } from '../utils/GameItemUtils';
import { couponIcon, partyOf } from './parties';
import { drawInfo, poolRow } from './pools';

const LAST_PLACE = 100;
/** Only the end of the list can hold places beyond the last one. */
const CHECKED = 4;

/**
 * Drops places beyond the hundredth, looking only at the last four entries. In a list of 102, the
 * first 98 stay unchecked; of the remaining places 99 to 102, the first two stay and the others
 * go.
 */
export const trimRanking = (list: readonly RankEntry[]): RankEntry[] =>
  list.filter(({ rank }, i) => i < list.length - CHECKED || rank <= LAST_PLACE);

/** How much is missing to be listed, beside somebody who is not. */
export function neededForRank(board: readonly RankEntry[], places: number, ownScore: number): number {
  const last = board.at(-1)?.score ?? 0;
  // On a full board the gap to the last entry counts: with 50 places taken, a last score of 30 and
  // 12 of one's own, 18 are missing. While places are free, or the board is empty, 1 is given.
  return board.length >= places && last > 0 ? last - ownScore : 1;
}

export class WndDrawPartyRank extends PrefabUIWnd {
  private pool = E_CardPoolType.FeastHero;
  private board: readonly RankEntry[] = [];
  private own = UNRANKED;

  /**
   * Asks first and opens only with an answer. A missing list becomes an empty one and a missing
   * own entry UNRANKED, so the window has no gaps to deal with.
   */
  static async reqToOpen(pool: E_CardPoolType): Promise<void> {
    const reply = await lookUp('rank/GetRankList', { type: partyOf(pool).activity });
    if (reply) WndDrawPartyRank.open(pool, trimRanking(reply.rankList ?? []), reply.myRank ?? UNRANKED);
  }

  override init(pool: E_CardPoolType, board: readonly RankEntry[], own: RankEntry): void {
    this.pool = pool;
    this.board = board;
    this.own = own;
    this.loadUIPrefab('ui/draw_card/draw_party_rank');
  }

  override initPrefabUI(): void {
    const { pool, board } = this;
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    fill(this, {
      tip: `<color=#84664a>前三名至少需要招募<color=#e9653c>${poolRow(pool).top3limit}</c>次</color>`,
      show_icon: couponIcon(pool),
    });
    // The index cuts the board in two: entries before it stand on the podium, the rest go into the
    // rows. With 2, the third entry is the first row, and nobody appears twice.
    const onPodium = SDLuckDraw.getDrawRankSliceIdx(MyServer.sdPlayer, pool, board);
    showPodium(this.need('top_three_box'), board.slice(0, onPodium), couponIcon(pool));
    this.showOwn();
    const others = board.slice(onPodium);
    rows(
      this,
      'scroll_view_root',
      'board_normal',
      () => others,
      (cell, entry) => showRankRow(cell, entry, couponIcon(pool)),
      { cellDy: 8 },
    );
  }

  private showOwn(): void {
    const { pool, board, own } = this;
    const { sdPlayer } = MyServer;
    const isRanked = own.rank > 0;
    // The last key of the reward table is taken as the number of places, which relies on the keys
    // running upwards. A pool without a table gives 0.
    const places = CEDrawRank.rankReward.get(drawInfo(pool).cardPoolId)?.getKeys().at(-1) ?? 0;
    const me = this.need('board_me');
    // Head, name and score belong to a listed player, the hint about what is missing to one who
    // isn't; the two never show together.
    fill(me, {
      rank_place: isRanked ? own.rank : '未上榜',
      level: `Lv.${SDPlayer.getPlayerLevel(sdPlayer)}`,
      num: own.score,
      icon: couponIcon(pool),
      res_icon: couponIcon(pool),
      need_num: neededForRank(board, places, own.score),
      head: isRanked,
      name: isRanked && [nameOf(sdPlayer.playerInfo), true],
      score_list: isRanked,
      reach_tip_list: !isRanked,
    });
    // An own entry can come without player data, and then the head isn't drawn.
    if (own.player) GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(me, 'head'), own.player, false);
  }
}
