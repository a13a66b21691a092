// The four pages of a ranking sprint: ranking, rewards, gifts, tasks.
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDLimitRankBasic, CDLimitRankTarget, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ActivityMgr, ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_GoodsBuyMethod, E_RedPointType } from '../../../shared/enums';
import { CELimitRankGift, CELimitRankReward, CELimitRankTarget } from '../../../shared/excel_extend/activity';
import { GoodsUtils } from '../../../shared/server_data/GoodsUtils';
import { countOnPodium } from '../../../shared/server_data/SDLuckDraw';
import { SDShop } from '../../../shared/server_data/SDShop';
import { SDTask } from '../../../shared/server_data/SDTask';
import { fill, orHide } from '../../kit/fill';
import { byStock, showGoods } from '../../kit/goods';
import { type RankEntry, showBand, showPlace, showPodium, showRankRow, UNRANKED } from '../../kit/ranks';
import { claim } from '../../kit/requests';
import { rewardsIn, rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { byState, jump, showTask, type Task } from '../../kit/tasks';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { ChallengeTopUtils, Event_LimitRankUpdate } from './ChallengeTopUtils';
import { entryText, figureText, getTankTypeIconUrl } from './sprints';

/**
 * Builds the pages behind the tabs of the ranking sprint window; PAGES pairs each template name
 * with the function that fills a copy of it. A build runs once for a page, so later changes have
 * to arrive through what it sets up: the ranking and reward pages redraw through withRanking, the
 * gift and task lists through the sources given to rows. The task page passes the left callback on
 * to its jumps, and the window supplies its own closing for it.
 */
type Build = (page: SceneNode, sprint: CDLimitRankBasic, left: () => unknown) => unknown;

/** Draws now, if the ranking is known, and with every newer one. */
function withRanking(page: SceneNode, { rankType }: CDLimitRankBasic, draw: (list: readonly RankEntry[], own: RankEntry) => unknown): void {
  // The event is raised for every rank type, so news about another ranking has to be ignored here.
  // A reply without a list draws as an empty one, and a reply without an own entry as UNRANKED.
  const show = (type: number): void => {
    const known = ChallengeTopUtils.rankInfoMap.get(rankType);
    if (type === rankType && known) draw(known.rankList ?? [], known.myRank ?? UNRANKED);
  };
  IAsync.on(Event_LimitRankUpdate, page, show);
  show(rankType);
}

const showRanking: Build = (page, sprint) => {
  const { rankType, propName, top3limit, limitText } = sprint;
  const icon = getTankTypeIconUrl(rankType);
  const text = (figure: number): string => figureText(rankType, figure);
  let others: readonly RankEntry[] = [];
  fill(page, { score_word: propName });
  const list = rows(
    page,
    'scroll_view_root',
    'rank_row',
    () => others,
    (cell, entry) => showRankRow(cell, entry, icon, text),
    { cellDy: 8, panel: 'sheet' },
  );
  withRanking(page, sprint, (ranking, own) => {
    // Splits the list in one place, so that nobody shows twice. If the count is 2, the first two
    // entries go to the podium and the rows begin with the third.
    const onPodium = countOnPodium(ranking, top3limit);
    showPodium(NodeUtils.need(page, 'top_three_box'), ranking.slice(0, onPodium), icon, text);
    // The row source reads this variable through its closure, so it must be replaced before the
    // list is shown again.
    others = ranking.slice(onPodium);
    list.show(others);
    // Rank 0 means not on the list. The row then shows the entry condition in place of the
    // nickname.
    const isRanked = own.rank > 0;
    fill(page, {
      own_place: isRanked ? own.rank : '未上榜',
      limit_word: isRanked ? MyServer.sdPlayer.playerInfo.nickname : limitText,
      own_score: text(own.score),
      own_icon: orHide(icon),
    });
  });
};

const showBands: Build = (page, sprint) => {
  const bands = CELimitRankReward.rewardMap.get(sprint.id)?.getValues() ?? [];
  rows(
    page,
    'scroll_view_root',
    'band_row',
    () => bands,
    (cell, _band, i) => showBand(cell, bands, i),
    { cellDy: 8, panel: 'sheet' },
  );
  const me = NodeUtils.need(page, 'my_info');
  withRanking(page, sprint, (ranking, { rank }) => {
    // Unranked players have no reward to look up, and a rank outside the table may have none
    // either; both end in the layer without rewards.
    const reward = rank > 0 ? CELimitRankReward.getRewardConfig(sprint.id, rank) : null;
    showPlace(me, rank, rank > 0 ? rank : '');
    // The plain number appears from place 4 on; it stays hidden for the first three places and for
    // rank 0.
    fill(me, {
      'index_num?': rank > 3,
      reward_list: !!reward,
      word_off_layer: !reward,
      need_num: entryText(sprint, ranking),
      need_icon: orHide(getTankTypeIconUrl(sprint.rankType)),
    });
    if (reward) showRewards(NodeUtils.need(me, 'reward_list'), rewardsIn(reward), { scale: 0.62 });
  });
};

const showGifts: Build = (page, { id }) => {
  // Gifts whose goods have no row in the shop table drop out here, because an empty array flattens
  // to nothing.
  const goods = (CELimitRankGift.typeMap.get(id) ?? []).flatMap(({ goodsId }) => CDShopGoods.getData(goodsId) ?? []);
  const show = (cell: SceneNode, one: CDShopGoods): void => {
    const button = NodeUtils.need(cell, 'btn_buy');
    const isCash = one.currencyType[0] === E_GoodsBuyMethod.Cash;
    const left = SDShop.getGoodsStock(MyServer.sdPlayer, one.id);
    showGoods(cell, one, { asksAnyway: true });
    // Three cases: goods without a limit in the table get no text, a limit of 5 with 2 left shows
    // 2, and a limit that is used up shows as sold out.
    fill(cell, { stock_text: !one.stock ? '' : left ? `限购${left}次` : '已售罄' });
    if (!isCash || one.buyPrice[0] <= 0) fill(button, { tag_off: false });
    // Cells are drawn again after shop events and the order can change, so the badge of an earlier
    // draw is removed before the present goods may get one.
    RedPointUtils.getBadge(button)?.destroy();
    // Free means a price of 0 in something other than cash; cash goods get no badge even at 0.
    if (!isCash && one.buyPrice[0] <= 0) RedPointUtils.setRedPoint(button, [[E_RedPointType.CanReceiveFreeGift, one.id]]);
  };
  // Sorts a copy, since sort works in place and goods is shared by every redraw.
  rows(page, 'scroll_view_root', 'goods_row', () => [...goods].sort(byStock), show, {
    on: [ShopMgr.TOTAL_EVENT_ID],
    cellDy: 8,
    panel: 'sheet',
  });
};

const showTargets: Build = (page, { id, serverRankType }, left) => {
  const { sdPlayer } = MyServer;
  // Read afresh at each draw, so progress and claims show up. A missing season or task gives a
  // receive time of 0, which counts as not taken.
  const tasks = (): Task[] =>
    (CELimitRankTarget.typeMap.get(id) ?? [])
      .map((row) => ({
        id: row.id,
        progress: SDTask.getLimitRankTaskProcess(sdPlayer, row.id),
        target: row.target,
        isTaken: (sdPlayer.activityMgr.getLimitRankActivity(serverRankType)?.getTask(row.id)?.recvTime ?? 0) > 0,
      }))
      .sort(byState);
  const show = (cell: SceneNode, task: Task): void => {
    const row = CDLimitRankTarget.getData(task.id);
    if (!row) return;
    const big = StringUtils.getBigNumberShow;
    // Progress is capped at the target: 130 of 100 reads as 100/100.
    fill(cell, { task_title: `${row.questText}（${big(Math.min(task.progress, task.target))}/${big(task.target)}）` });
    const { rewardItem, rewardNum, rewardType } = GoodsUtils.resolving(row.rewardType, row.rewardItem, row.rewardNum, sdPlayer);
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum, rewardType), { scale: 0.6 });
    showTask(cell, task, {
      claim: () => claim('activity/RecvLimitRankTaskReward', { taskId: task.id }),
      go: () => jump(row.skip, [], left),
    });
  };
  rows(page, 'scroll_view_root', 'task_row', tasks, show, { on: [ActivityMgr.TOTAL_EVENT_ID], cellDy: 8, panel: 'sheet' });
};

/**
 * Index of page_target in PAGES. The window puts the reward badge on the tab with this number, so
 * moving the entry means changing it too.
 */
export const TARGETS = 3;
/** By the number of the tab. */
export const PAGES: readonly (readonly [template: string, build: Build])[] = [
  ['page_rank', showRanking],
  ['page_reward', showBands],
  ['page_gift', showGifts],
  ['page_target', showTargets],
];
