// Rankings: places, and what each band of places earns.
import type { ValueOf } from '../../api/net/kinds';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import type { RankEntry as Entry } from '../../shared/protocols/gameServer/common';
import { fill } from './fill';
import { rewardsOf, showRewards } from './rewards';

export type RankEntry = ValueOf<typeof Entry>;
/** Somebody who is not on the list. */
export const UNRANKED: RankEntry = { rank: 0, score: 0 };

/** The last place of a band, and its rewards. */
export interface Band {
  readonly rank: number;
  readonly rewardType: readonly number[];
  readonly rewardItem: readonly number[];
  readonly rewardNum: readonly number[];
}

/** The first three places have medals ("medal"), all others a text ("index_num"). */
export function showPlace(cell: SceneNode, rank: number, text: string | number = rank): void {
  const hasMedal = rank >= 1 && rank <= 3;
  fill(cell, { medal: hasMedal && [`images/uis/rank/icon_rank_${rank}`, true], index_num: !hasMedal && [text, true] });
}

/** A band with its places and its rewards ("reward_list"). */
export function showBand(cell: SceneNode, bands: readonly Band[], index: number): void {
  const { rank, rewardType, rewardItem, rewardNum } = bands[index];
  const first = (bands[index - 1]?.rank ?? 0) + 1;
  showPlace(cell, rank, first < rank ? `${first}-${rank}` : rank);
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum, rewardType), { scale: 0.7 });
}
