// Rewards for everybody, as soon as the first player of the server has got so far.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDRankSuccessReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { RankMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import type { E_ServerActivityType } from '../../shared/enums';
import { CERankSuccessReward } from '../../shared/excel_extend/arena';
import { claimState, showClaim } from '../kit/claims';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { GameDescUtils } from '../utils/GameDescUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { rankings } from './rankings';

/**
 * The rows are built from two sources: the reward table gives the steps, the player's rankMgr and
 * RedPointUtils give the state of each.
 */
export class WndRankRewardInfo extends PrefabUIWnd {
  override init(kind: E_ServerActivityType): void {
    this.loadUIPrefab('ui/rank/rank_reward_info', () => {
      closable(this);
      fill(this, { title: GameDescUtils.getRankTypeName(kind) });
      // A kind that is not in the list has its numbers written plainly.
      const text = rankings.find((one) => one.kind === kind)?.text ?? String;
      const draw = (cell: SceneNode, { id, text: what, needNum, rewardItem, rewardNum }: CDRankSuccessReward): void => {
        // A log value above 0 means the reward has been taken; badges.ts draws the line at the
        // same place.
        const isTaken = MyServer.sdPlayer.rankMgr.getRecvAchieveLog(id) > 0;
        // An id in this array has been reached. Together with isTaken it gives the state, and the
        // button shows only for 'ready'.
        const state = claimState(RedPointUtils.unAchieveRankIdArr.includes(id), isTaken);
        showClaim(cell, state);
        // The needed score follows the table's text in the ranking's own wording, so an earning
        // speed ends in /分.
        fill(cell, {
          what: `${what}${text(needNum)}`,
          btn_receive: [state === 'ready', () => claim('rank/RecvRankAchieveReward', { achieveId: id })],
        });
        showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum), { scale: 0.6 });
      };
      // A function, so the steps can be read again at a redraw; an unknown kind gives no rows.
      const steps = (): CDRankSuccessReward[] => CERankSuccessReward.rankSuccessMap.get(kind)?.getValues() ?? [];
      // Tied to RankMgr, which holds the log that isTaken reads.
      rows(this, 'scroll_view_root', 'step_item', steps, draw, { on: [RankMgr], cellDy: 10, panel: 'main_box' });
    });
  }
}
