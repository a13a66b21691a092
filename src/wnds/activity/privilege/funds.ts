// Funds pay out as the player advances, more to those who have bought them. Each comes in tiers, one after the other.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { type CDFundBasic, type CDFundReward, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Player } from '../../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../../engine';
import { type E_FundType, E_RedPointType } from '../../../shared/enums';
import { CEFundBasic, CEFundReward } from '../../../shared/excel_extend/shop';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { claimState, showClaim } from '../../kit/claims';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { showGoodsPrice } from '../../kit/goods';
import { buy, claim } from '../../kit/requests';
import { type Reward, rewardsIn, rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { progressText } from '../../kit/tasks';
import { FUND_FEATURES, FUNDS } from '../../utils/ButtonActiveUtils';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import type { WndPrivilegeActivity } from './WndPrivilegeActivity';

const rankOf = (fund: E_FundType): number => SDActivity.getFundRewardRank(MyServer.sdPlayer, fund);
/**
 * A rank of 0 hides a fund even when its feature is unlocked.
 */
const isShown = (fund: E_FundType): boolean => isUnlocked(FUND_FEATURES[fund]) && rankOf(fund) > 0;
const tierOf = (fund: E_FundType): CDFundBasic | null => CEFundBasic.basicMap.get(fund)?.get(rankOf(fund)) ?? null;
/**
 * Without a tier the lookup uses 0, and a missing entry gives an empty list, so callers need no
 * test for null.
 */
const rewardsOfTier = (tier: CDFundBasic | null): readonly CDFundReward[] => CEFundReward.fundRewardMap.get(tier?.id ?? 0) ?? [];

/** The reward to bring into view: the first that was not taken. */
export function getNearestConfig(rewards: readonly CDFundReward[], tierId: number): CDFundReward | undefined {
  const { taskMgr } = MyServer.sdPlayer;
  // A bought tier is judged by its paid log, any other by its free log, and a logged time of 0
  // means not taken. Times 5, 5, 0, 0 give the third reward. When all are taken there is none, and
  // the list is not scrolled.
  const isBought = SDActivity.isActiveOfFund(MyServer.sdPlayer, tierId);
  return rewards.find(({ id }) => (isBought ? taskMgr.getFundTaskRewardLog(id) : taskMgr.getFreeFundTaskRewardLog(id)) <= 0);
}

/**
 * Choosing a tab draws its fund at once. Changes to the player go through update, which decides
 * between closing, switching funds, a plain redraw and a fade to the next tier.
 */
export function initFundMain(wnd: WndPrivilegeActivity, page: SceneNode, start: E_FundType): void {
  const shown = FUNDS.filter(isShown);
  // Falls back to the first fund on show when the wanted one is hidden. If none is shown the
  // wanted one is kept, and update then closes the window.
  const first = shown.includes(start) ? start : (shown[0] ?? start);
  const banner = NodeUtils.need(page, 'fund_banner');
  const view = NodeUtils.need(page, 'scroll_view_root');
  const list = rows(page, 'scroll_view_root', 'fund_item', () => [], showReward, { cellDy: 10, panel: 'fund_main' });
  // A tierId of 0 means that no tier of this fund was drawn yet.
  let [fund, tierId] = [first, 0];

  const draw = (): void => {
    const tier = tierOf(fund);
    const rewards = rewardsOfTier(tier);
    // Comes before the test for a tier, so that a fund without one shows no rewards left over from
    // another.
    list.show(rewards);
    if (!tier) return;
    wnd.expose(tier.goodsId);
    showBanner(banner, fund, tier);
    // The list is scrolled only when the tier changes. After a claim within the same tier it stays
    // where the player left it.
    if (tier.id === tierId) return;
    tierId = tier.id;
    const nearest = getNearestConfig(rewards, tierId);
    if (nearest) ScrollViewUtils.scrollItemInVisible(view, rewards.indexOf(nearest));
  };
  const update = (): void => {
    for (const one of FUNDS) showTab(NodeUtils.need(page, `tab_${one}`), one);
    // The order of FUNDS decides which fund takes over when the current one disappears.
    const next = FUNDS.find(isShown);
    if (!next) wnd.close();
    else if (!isShown(fund)) tabs.open(next);
    else if (!tierId || tierOf(fund)?.id === tierId) draw();
    else {
      list.show();
      // Ends a fade that is still running. tierId keeps the old tier until draw has run, so
      // another update in the meantime comes here again and starts over.
      stopMotions(banner);
      // The fade-out takes time in proportion to what is left: 0.5 at full opacity, 0.2 at 102.
      // The new tier is drawn while the banner is invisible, so the change itself is not seen.
      animate(banner, [{ to: { opacity: 0 }, in: (0.5 * banner.opacity) / 255 }, draw, 0.1, { to: { opacity: 255 }, in: 1 }]);
    }
  };
  const open = (key: E_FundType): void => {
    // Resetting tierId makes draw scroll to the nearest reward even when the player returns to a
    // fund shown before.
    [fund, tierId] = [key, 0];
    draw();
  };
  const tabs = new Tabs<E_FundType>(
    page,
    FUNDS.map((one) => ({ key: one, button: `tab_${one}` })),
    first,
    open,
  );
  follow(page, update, Player);
}

/** The badge watches the tier that pays out now. */
function showTab(tab: SceneNode, fund: E_FundType): void {
  tab.active = isShown(fund);
  // The rank is passed along as it is now, so this must run again when a fund moves to its next
  // tier; update does so for every tab.
  RedPointUtils.setRedPoint(tab, [[E_RedPointType.FundCanReceiveReward, { index: fund, rank: rankOf(fund) }]]);
}

function showBanner(banner: SceneNode, fund: E_FundType, { id, rank, goodsId }: CDFundBasic): void {
  // Decides between the two ends of the banner: a bought tier shows its mark, any other its button
  // for buying.
  const isBought = SDActivity.isActiveOfFund(MyServer.sdPlayer, id);
  const goods = CDShopGoods.getData(goodsId);
  fill(banner, {
    '': `images/uis/privilege/pic_jijin_0${fund}`,
    fund_name: goods?.name ?? '',
    bg_rank_2: rank === 2,
    mark_get: isBought,
    btn_buy: [!isBought, () => buy(goodsId)],
  });
  if (goods) showGoodsPrice(NodeUtils.need(banner, 'btn_buy'), goods);
}

function showReward(cell: SceneNode, row: CDFundReward): void {
  const player = MyServer.sdPlayer;
  const { taskMgr } = player;
  const progress = SDTask.getFundTaskProcess(player, row.id);
  // One progress value opens both halves of the row; reaching the target exactly is enough.
  const isReached = progress >= row.target;
  fill(cell, { quest_text: row.questText, quest_progress: progressText({ id: row.id, progress, target: row.target, isTaken: false }) });
  const show = (name: string, rewards: Reward[], isOpen: boolean, time: number): void => {
    // A list can be claimed when the target is reached, its half is open and no time is logged.
    // With the target reached in a fund not bought, the free list can be ready while the paid one
    // stays closed.
    const state = claimState(isReached && isOpen, time > 0);
    // Either list sends the same reward id, and the request does not say which half was tapped.
    const tap = state === 'ready' ? () => claim('task/RecvFundReward', { rewardId: row.id }) : null;
    showRewards(NodeUtils.need(cell, name), rewards, { tap, dress: (one) => showClaim(one, state) });
  };
  const free = rewardsOf(row.freeRewardItem, row.freeRewardNum, row.freeRewardType);
  const paid = rewardsIn(row);
  show('free_list', free, true, taskMgr.getFreeFundTaskRewardLog(row.id));
  // The paid half depends on the fund of this row, not on the tab chosen at the moment.
  show('paid_list', paid, SDActivity.isActiveOfFund(player, row.fundId), taskMgr.getFundTaskRewardLog(row.id));
}
