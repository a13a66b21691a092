// Who has climbed highest in the tower. The first three wear a frame for a day.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDRankReward } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_ServerActivityType } from '../../shared/enums';
import { SDTower } from '../../shared/server_data/SDTower';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { loaded } from '../kit/loaded';
import { showPerson } from '../kit/person';
import { type RankEntry, showPlace, UNRANKED } from '../kit/ranks';
import { lookUp } from '../kit/requests';
import { rewardsIn, showRewards } from '../kit/rewards';

/**
 * Used both to ask for the ranking and to pick the matching rows from the prize table.
 */
const { Challenge } = E_ServerActivityType;

export class WndDungeonUniverseRank extends PrefabUIWnd {
  override init(): void {
    const question = () => lookUp('rank/GetRankList', { type: Challenge });
    // The defaults cover an answer without these fields: the player is then shown as unranked
    // above an empty list.
    loaded(this, 'ui/dungeon/dungeon_universe_rank', question, ({ myRank = UNRANKED, rankList = [] }) => this.show(myRank, rankList));
  }

  private show(myRank: RankEntry, rankList: readonly RankEntry[]): void {
    closable(this);
    // The table also holds rows of other rank types, which are passed over. A row of rank 1 looks
    // for prize_1/reward_list, and a rank the prefab has no such node for is left out, so the
    // prefab decides how many prizes appear.
    for (const row of CDRankReward.dataMap.getValues()) {
      const list = row.rankType === Challenge && NodeUtils.getChildByName(this, `prize_${row.rank}/reward_list`);
      if (list) showRewards(list, rewardsIn(row));
    }
    this.list('scroll_view_root', 'board_item', rankList, showClimber, { cellDy: 8 });
    // The player's own line uses the same drawing as the list, so both read alike.
    showClimber(this.need('my_item'), myRank);
  }
}

/**
 * Rank 0 shows the text for having no place, and score 0 shows a dash with no stage count. An
 * entry may come without a player, and then no person is drawn.
 */
function showClimber(cell: SceneNode, { rank, score, player }: RankEntry): void {
  const { floor, stages } = SDTower.scoreToProgress(score);
  showPlace(cell, rank, rank > 0 ? rank : '未上榜');
  if (player) showPerson(cell, player);
  fill(cell, { floor: score > 0 ? `第${floor}层` : '-', stages: score > 0 ? `（${stages}关）` : '' });
}
