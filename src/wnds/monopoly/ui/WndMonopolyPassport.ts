// The passport of the limited activity: tiers with a free and a paid reward each.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDMiniWorldLimitAct } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { MiniWorldLimitActivity, ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { type PassTrack, showTrack } from '../../kit/passes';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { activityOf, isCycleOver, showCycleCells, showCycleTime, tiersOf } from './cycle';
import { WndMonopolyPassportBuy } from './WndMonopolyPassportBuy';

const freeRewards = ({ rewardItem, rewardNum, rewardType }: CDMiniWorldLimitAct) => rewardsOf(rewardItem, rewardNum, rewardType);
const paidRewards = ({ advanceReward, advanceRewardNum, advanceRewardType }: CDMiniWorldLimitAct) =>
  rewardsOf(advanceReward, advanceRewardNum, advanceRewardType);

/** The first tier that the player has not reached, or whose reward on his track he has not taken; 0 when there is none. */
export function tierToShow(tiers: readonly CDMiniWorldLimitAct[]): number {
  const activity = activityOf();
  const isPaid = SDMiniWorld.isActivityPassport(MyServer.sdPlayer);
  // Only the track that matches the player's passport counts. With the paid one, a free reward
  // that still waits does not hold the list back.
  const isTaken = (id: number): boolean => !!(isPaid ? activity.getPassportAdvanceRewardLog(id) : activity.getPassportFreeRewardLog(id));
  // With tiers at 100, 200 and 300 and 250 points, a taken first tier gives index 1; once the
  // second is taken too, 250 < 300 gives index 2. If all are reached and taken, findIndex gives
  // -1, which becomes 0.
  return Math.max(
    tiers.findIndex(({ id, point }) => activity.activityIntegral < point || !isTaken(id)),
    0,
  );
}

/**
 * The tiers are read once when the window is built, while points, passport and taken rewards are
 * read again at each drawing. Claims and purchases therefore show up without opening the window
 * anew.
 */
export class WndMonopolyPassport extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab(
      'ui/monopoly/monopoly_passport',
      (root) => {
        this.click('btn_back', () => this.close());
        this.click('btn_buy', () => WndMonopolyPassportBuy.open());
        this.click('btn_privilege', () => WndMonopolyPassportBuy.open());
        showCycleCells(this.need('top_box'));
        showCycleTime(this.need('left_time'), true);
        const tiers = tiersOf();
        // The rows depend on the activity for points and taken rewards, and on the passport for
        // the paid track, so the list listens to both sources.
        const list = rows(root, 'scroll_view_root', 'tier_item', () => tiers, showTier, {
          on: [MiniWorldLimitActivity, ShopMgr],
          cellDy: 10,
        });
        // The new list gets two frames before it is scrolled. The tier is worked out at that
        // moment, from the state of the activity then.
        ITimer.frameOnce(2, list, () => ScrollViewUtils.scrollItemInVisible(this.need('scroll_view_root'), tierToShow(tiers)));
        const showState = (): void => {
          const isPaid = SDMiniWorld.isActivityPassport(MyServer.sdPlayer);
          // The button goes as soon as the passport is bought or the cycle is over.
          fill(root, { point_num: activityOf().activityIntegral, btn_buy: !isPaid && !isCycleOver() });
          const last = tiers.at(-1);
          // Without tiers there is no final prize to show.
          if (last) this.showFinalPrize(last);
        };
        follow(root, showState, MiniWorldLimitActivity, ShopMgr);
      },
      false,
    );
  }

  /**
   * Shows both rewards of the last tier apart from the list, so the player sees the goal wherever
   * he has scrolled.
   */
  private showFinalPrize(last: CDMiniWorldLimitAct): void {
    showRewards(this.need('normal_list'), freeRewards(last), { scale: 0.8 });
    showRewards(this.need('special_list'), paidRewards(last), { scale: 0.8 });
    fill(this.need('board_task'), { complete: activityOf().activityIntegral >= last.point, num: last.point });
  }
}

function showTier(cell: SceneNode, tier: CDMiniWorldLimitAct): void {
  const activity = activityOf();
  const { id, point } = tier;
  const isReached = activity.activityIntegral >= point;
  // Both tracks send the same request, which names the tier but not the track.
  const take = (): unknown => claim('mini_world/MWRecvPassportReward', { id });
  // Builds what both tracks have in common. After the end of the cycle there is no unlock, so a
  // closed track no longer leads to the purchase.
  const track = (rewards: PassTrack['rewards'], isTaken: unknown, isOpen: boolean): PassTrack => ({
    rewards,
    isTaken: !!isTaken,
    isOpen,
    claim: take,
    unlock: isCycleOver() ? undefined : () => WndMonopolyPassportBuy.open(),
  });
  const isPaid = SDMiniWorld.isActivityPassport(MyServer.sdPlayer);
  fill(cell, { point, reached: isReached, ahead: !isReached });
  // The free track is open to everybody, the paid one only with the passport. At 250 points a tier
  // of 200 is reached on both, yet without the passport its paid side stays closed.
  showTrack(NodeUtils.need(cell, 'free_list'), isReached, track(freeRewards(tier), activity.getPassportFreeRewardLog(id), true));
  showTrack(NodeUtils.need(cell, 'paid_list'), isReached, track(paidRewards(tier), activity.getPassportAdvanceRewardLog(id), isPaid));
}
