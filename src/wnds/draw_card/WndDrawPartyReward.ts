// What the places of a feast's ranking earn when it is over.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_CardPoolType } from '../../shared/enums';
import { CEDrawRank } from '../../shared/excel_extend/draw';
import { fill } from '../kit/fill';
import { type RankEntry, showBand, showPlace, UNRANKED } from '../kit/ranks';
import { lookUp } from '../kit/requests';
import { rewardsIn, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { partyOf } from './parties';
import { drawInfo } from './pools';

export class WndDrawPartyReward extends PrefabUIWnd {
  private pool = E_CardPoolType.FeastHero;
  private own = UNRANKED;

  /**
   * Of the answer only the player's own entry is used, because the rewards themselves come from
   * the local tables. Without an answer the window doesn't open.
   */
  static async reqToOpen(pool: E_CardPoolType): Promise<void> {
    const reply = await lookUp('rank/GetRankList', { type: partyOf(pool).activity });
    if (reply) WndDrawPartyReward.open(pool, reply.myRank ?? UNRANKED);
  }

  override init(pool: E_CardPoolType, own: RankEntry): void {
    this.pool = pool;
    this.own = own;
    this.loadUIPrefab('ui/draw_card/draw_party_reward');
  }

  override initPrefabUI(): void {
    const { cardPoolId } = drawInfo(this.pool);
    const { rank } = this.own;
    // A pool without a reward table gives an empty list, so the window still opens, just without
    // rows.
    const bands = CEDrawRank.rankReward.get(cardPoolId)?.getValues() ?? [];
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    // Each cell gets the whole list and its index, not just its own band, so showBand can look at
    // the neighbours too.
    rows(
      this,
      'scroll_view_root',
      'item_other',
      () => bands,
      (cell, _band, i) => showBand(cell, bands, i),
      { cellDy: 8 },
    );
    const me = this.need('item_me');
    // Looked up only for a real place. Both an unlisted player and a place without a reward end up
    // as a falsy value here, and the list of rewards is then hidden.
    const reward = rank > 0 ? CEDrawRank.getReward(cardPoolId, rank) : null;
    showPlace(me, rank, rank > 0 ? rank : '未上榜');
    fill(me, { reward_list: !!reward });
    if (reward) showRewards(NodeUtils.need(me, 'reward_list'), rewardsIn(reward), { scale: 0.7 });
  }
}
