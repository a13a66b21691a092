// The relics' pass: tasks whose rewards were taken open its levels.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { type CDRelicPassportReward, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, RelicActivity, ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ServerActivityType } from '../../../shared/enums';
import { CERelicPassportReward } from '../../../shared/excel_extend/activity';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { claimState, showClaim } from '../../kit/claims';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { type PassTrack, showTrack } from '../../kit/passes';
import { claim } from '../../kit/requests';
import { rewardsIn, rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { showPriceDiscount } from '../../utils/itemPrices';
import { periodRow, relicLog, takenTasks } from './relics';
import { WndRelicPassportBuy } from './WndRelicPassportBuy';

/**
 * Two sources change this page: the relic record, through tasks and rewards taken, and the shop's
 * goods, through buying the pass. It is a list of events, so users spread it or pass it as the
 * whole of `on`.
 */
const CHANGES = [RelicActivity, [ShopMgr, E_ShopMgr.GOODS]] as const;

/**
 * The levels of the present period, or an empty list where the table has none for it.
 */
export const passLevels = (): CDRelicPassportReward[] => CERelicPassportReward.levelReward.get(periodRow().id) ?? [];
/**
 * Progress is the count from `takenTasks`, so taking a task's reward may open a level.
 */
const isReached = ({ needCompleteTaskCount }: CDRelicPassportReward): boolean => takenTasks() >= needCompleteTaskCount;

/** Results are shown for a day after the end. */
const isOnSale = (): boolean => SDActivity.isValid(MyServer.sdPlayer, E_ServerActivityType.Relic);

/**
 * Returns the free track first and the paid one second. `showLevel` takes them apart by position
 * and `getScrollToConfigIdx` searches from the end, so both rely on this order.
 */
function tracksOf(row: CDRelicPassportReward): PassTrack[] {
  const { id, advanceReward, advanceRewardNum, advanceRewardType } = row;
  // One request serves both tracks: it names the level and not the track.
  const take = (): unknown => claim('activity/relic/RelicRecvPassportLevelReward', { levelId: id });
  // Once the sale is over there is no unlock action, though the tracks are still shown.
  const unlock = isOnSale() ? (): unknown => WndRelicPassportBuy.open() : undefined;
  const isBought = SDActivity.isRelicPassportValid(MyServer.sdPlayer);
  const paid = rewardsOf(advanceReward, advanceRewardNum, advanceRewardType);
  return [
    {
      rewards: rewardsIn(row),
      isTaken: relicLog().getPassportFreeRewardLog(id) > 0,
      isOpen: true,
      claim: take,
    },
    { rewards: paid, isTaken: relicLog().getPassportAdvanceRewardLog(id) > 0, isOpen: isBought, claim: take, unlock },
  ];
}

/** The first level that is not reached, or has a reward left on the best track that the player has. */
function getScrollToConfigIdx(levels: readonly CDRelicPassportReward[]): number {
  // Searching from the end finds the paid track if the pass is bought, else the free one, which is
  // always open. With levels at 5, 10 and 15 tasks, 10 tasks taken and both reached levels
  // emptied, the result is index 2. If nothing is left, or there are no levels, it is -1.
  return levels.findIndex((row) => !isReached(row) || !tracksOf(row).findLast(({ isOpen }) => isOpen)?.isTaken);
}

export class RelicPassport {
  static init(page: SceneNode): void {
    follow(NodeUtils.need(page, 'title_box'), () => showHead(page), ...CHANGES);
    // The list and the scroll target use this same array, so the index found below fits the rows.
    // Changes redraw the cells, not the choice of levels.
    const levels = passLevels();
    rows(page, 'list', 'reward_box', () => levels, showLevel, { on: CHANGES, panel: 'main_box' });
    const target = getScrollToConfigIdx(levels);
    // Has to follow `rows`, which fills the list that is scrolled. Index 0 needs no scrolling, and
    // -1 means that there is no target. This happens once, when the page is set up, so later
    // claims don't move the list.
    if (target > 0) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(page, 'list'), target, 600, 1000, true);
  }
}

/** The last prize is for whoever has done so many tasks, whether he has bought the pass or not. */
function showHead(page: SceneNode): void {
  const { passportFinalNumber, passportFinalRewardItem, passportFinalRewardNum, passportFinalRewardType, passportGoodsId } = periodRow();
  const isBought = SDActivity.isRelicPassportValid(MyServer.sdPlayer);
  // Combines the number of tasks with the received mark; the reward can be tapped in the state
  // 'ready' and in no other.
  const state = claimState(takenTasks() >= passportFinalNumber, relicLog().isRecvPassportFinalReward);
  const take = (): unknown => claim('activity/relic/RelicRecvPassportFinalReward', {});
  fill(page, {
    activated: isBought,
    'title_box/btn_buy': [!isBought && isOnSale(), () => WndRelicPassportBuy.open()],
    'progress_layout/progress': `${takenTasks()}/${passportFinalNumber}`,
  });
  // If the pass has no row among the goods, the buy button is left without a new price.
  const goods = CDShopGoods.getData(passportGoodsId);
  if (goods) showPriceDiscount(NodeUtils.need(page, 'title_box/btn_buy'), goods);
  showRewards(NodeUtils.need(page, 'item_all'), [[passportFinalRewardType, passportFinalRewardItem, passportFinalRewardNum]], {
    tap: state === 'ready' ? take : undefined,
    // The claim mark is put on through `dress`, on the reward cells themselves.
    dress: (cell) => showClaim(cell, state),
  });
}

function showLevel(cell: SceneNode, row: CDRelicPassportReward): void {
  // Being reached is the same for both tracks; whether the paid one can be used depends on its own
  // `isOpen`.
  const canReach = isReached(row);
  const [free, paid] = tracksOf(row);
  fill(cell, { desc_2: row.needCompleteTaskCount, 'board_task/complete': canReach, progress: canReach });
  showTrack(NodeUtils.need(cell, 'normal_list'), canReach, free);
  showTrack(NodeUtils.need(cell, 'special_list'), canReach, paid);
}
