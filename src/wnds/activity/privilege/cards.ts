// The privilege cards: what each grants, how long it lasts, what it gives each day. Three of them together give one thing more.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDGiftBag, CDItemType, CDShopGoods, CDVipCard, type CDVipPrivilege } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, ShopMgr, VipMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SDK_UMeng } from '../../../sdk/SDK_UMeng';
import { E_RedPointType, E_ResBuyMethod, E_SpecialGoodsId, E_VipPrivilegeType, E_VipType, E_WeChatShareType } from '../../../shared/enums';
import { CEVipPrivilege } from '../../../shared/excel_extend/vip';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { SDShop } from '../../../shared/server_data/SDShop';
import { claimState, showClaim } from '../../kit/claims';
import { countDown, stopCountDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { contentsOf } from '../../kit/goods';
import { growOver } from '../../kit/growStage';
import { float } from '../../kit/motions';
import { showPrivileges } from '../../kit/privileges';
import { ask, buy, claim } from '../../kit/requests';
import { type Reward, rewardsOf, showRewards } from '../../kit/rewards';
import { Tabs } from '../../kit/Tabs';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { SeenMark } from '../../utils/seenMarks';
import { shareFor } from '../../utils/sharing';
import type { WndPrivilegeActivity } from './WndPrivilegeActivity';

const { WeekVip, MonthVip, LifetimeVip, FreeVip } = E_VipType;
/** Two months for the price of less. */
const DOUBLE_MONTH = -MonthVip;
/**
 * The double month has a tab but no card of its own: its key is the month card's negated. Code
 * that walks this list for real cards keeps only the keys above 0.
 */
const CARDS = [DOUBLE_MONTH, LifetimeVip, MonthVip, WeekVip, FreeVip];
const OFFER_MS = 72 * E_Timer.Hour;
/** What the list of privileges has of the part of a display that is higher than usual. */
const SHARE = 0.3;
/** How far the card makes room for the offer beside it. */
const ASIDE = 132;
/** When the player first saw the offer. */
const firstSight = new SeenMark('double_month_first_sight_');

/**
 * Both month tabs give the same card, so they share its data row and the player's record. Whatever
 * must differ between them has to compare the tab itself.
 */
const cardOf = (tab: number): E_VipType => Math.abs(tab);

/** Begins when the player first sees it. */
const offerEnd = (): number => (firstSight.value || ITimer.getServerTime()) + OFFER_MS;
/**
 * Before the first sight the end lies 72 hours from now, so the offer stands until it is bought.
 * Once the mark is set the end is fixed, and at that very moment the offer is over.
 */
const isDoubleOffered = (): boolean =>
  ITimer.getServerTime() < offerEnd() && !SDShop.hasBuyGoods(MyServer.sdPlayer, E_SpecialGoodsId.DoubleVipMonth);

const dailyGrants = (card: E_VipType): CDVipPrivilege[] =>
  CEVipPrivilege.privilegeType.get(card)?.get(E_VipPrivilegeType.DailyGetRes)?.getValues() ?? [];

/**
 * Each grant holds an item id and then a count. They are split into two lists paired by position:
 * [5, 100] and [7, 20] become ids [5, 7] and counts [100, 20].
 */
function dailyRewards(card: E_VipType): Reward[] {
  const grants = dailyGrants(card);
  return rewardsOf(
    grants.map(({ param }) => param[0]),
    grants.map(({ param }) => param[1]),
  );
}

/** What a card grants besides its daily reward; a card that has nothing else names that. */
function listed(card: E_VipType): CDVipPrivilege[] {
  const others = CEVipPrivilege.getShowPrivilegeList(card);
  return others.length ? others : dailyGrants(card);
}

/**
 * Choosing a tab runs open, which sets the sheet's height for that card's privileges and then
 * draws. Changes to cards or bought goods call draw alone, since they do not alter which
 * privileges are listed. Each draw also sets one timer for the next end, and that timer comes back
 * through runOut.
 */
export function showCards(wnd: WndPrivilegeActivity, page: SceneNode, start: E_VipType): void {
  const [list, sheet, figure, offer] = ['privilege_list', 'card_bg', 'figure', 'double_month_layer'].map((name) =>
    NodeUtils.need(page, name),
  );
  // Measured before open first changes the sheet. What the sheet has besides the list stays
  // constant: with a sheet of 600 and a list of 200 it is 400, so privileges 150 high give a sheet
  // of 550.
  const besideList = sheet.height - list.height;
  // The list may grow by 0.3 of the height beyond the design: 200 more on the screen allow 60 more
  // here. A lower screen takes nothing away.
  const room = list.height + SHARE * Math.max(0, WndMgr.sh - WndMgr.designHeight);
  const growCard = growOver(figure, sheet);
  float(NodeUtils.need(figure, 'card_pic'), 10, 1.6);
  let tab: number = start;
  const draw = (): void => {
    updatePrivilegeView(wnd, page, tab, () => tabs.open(MonthVip));
    // Read after updatePrivilegeView, which has just switched the offer's layer on or off for this
    // tab.
    const isBeside = offer.active;
    figure.x = isBeside ? -ASIDE : 0;
    growCard(isBeside ? 1 : undefined);
    // A card or the offer may run out while the player looks on.
    const ends = [offerEnd(), ...MyServer.sdPlayer.vipMgr.getVipValues().map(({ endTime }) => endTime)];
    // Ends already past are dropped, or the timer would fire again at once. With ends in 5 hours,
    // 30 hours and 2 hours ago, the next is in 5 hours. When none is ahead the minimum is Infinity
    // and no timer is set.
    const next = Math.min(...ends.map((end) => end - ITimer.getServerTime()).filter((left) => left > 0));
    // The former timer goes first, so that repeated draws leave a single one waiting.
    ITimer.clear(page, runOut);
    if (Number.isFinite(next)) ITimer.once(next, page, runOut);
  };
  const runOut = (): void => {
    // The double tab is hidden once its offer ends, so a player on it is moved to the month card.
    // On other tabs the current one is drawn anew, which also sets the next timer.
    if (tab === DOUBLE_MONTH && !isDoubleOffered()) tabs.open(MonthVip);
    else draw();
  };
  const open = (key: number): void => {
    tab = key;
    sheet.height = besideList + Math.min(showPrivileges(list, listed(cardOf(key)), room), room);
    draw();
  };
  const tabs = new Tabs<number>(
    page,
    CARDS.map((card) => ({ key: card, button: `tab_${card}` })),
    start,
    open,
  );
  // Cards change what can be collected and how long it lasts; the goods record tells whether the
  // double month was bought.
  onChange(page, draw, VipMgr, [ShopMgr, E_ShopMgr.GOODS]);
  for (const card of CARDS.filter((one) => one > 0))
    RedPointUtils.setRedPoint(NodeUtils.need(page, `tab_${card}`), [
      [E_RedPointType.PrivilegeCanReceiveDailyCard, card],
      ...(card === FreeVip ? ([[E_RedPointType.FreeVipCanShare, card]] as const) : []),
    ]);
}

function updatePrivilegeView(wnd: WndPrivilegeActivity, page: SceneNode, tab: number, toMonth: () => unknown): void {
  const player = MyServer.sdPlayer;
  const card = cardOf(tab);
  const row = CDVipCard.getData(card);
  const record = player.vipMgr.getVip(card);
  const isValid = SDManagePrivilege.vipIsValid(player, card);
  // One entry above 0 in the log is enough. It counts only together with a valid card, so entries
  // left on an expired card do not show the reward as taken.
  const isTaken = (record?.getRecvRewardValues() ?? []).some((time) => time > 0);
  const isDouble = tab === DOUBLE_MONTH;
  // The double tab is an offer and not a card to collect from. It stays locked even if the month
  // card is valid, so neither the claim button nor the taken mark appears there.
  const state = isDouble ? 'locked' : claimState(isValid, isTaken && isValid);
  const canShare = card === FreeVip && !isValid;
  // Sends the card and not the tab, so the negative key never reaches the server.
  const get = (): unknown => claim('vip/RecvVipReward', { vipType: card });

  showRewards(NodeUtils.need(page, 'daily_list'), dailyRewards(card), { scale: 0.8 });
  fill(page, {
    card_pic: `images/uis/privilege/card_${card}`,
    card_name: isDouble ? '双月卡' : (row?.privilegeType ?? ''),
    card_time: [isValid && !isDouble, card === LifetimeVip ? '永久有效' : daysLeft(record?.endTime ?? 0)],
    btn_receive: [state === 'ready', get],
    received: state === 'taken',
    btn_share: [
      canShare,
      () => shareFor(page, E_WeChatShareType.FreeVipReward, () => ask('vip/RecvFreeVip', { buyMethod: E_ResBuyMethod.Share })),
    ],
    [`tab_${DOUBLE_MONTH}`]: isDoubleOffered(),
  });
  const goodsId = isDouble ? E_SpecialGoodsId.DoubleVipMonth : (row?.goodsId ?? 0);
  // An id of 0 stands for no price. The free card gives 0, as does a card that is still valid; the
  // double month keeps its id even while the single month card runs.
  showPrice(wnd, page, card !== FreeVip && (isDouble || !isValid) ? goodsId : 0, isDouble, toMonth);
  showOffer(wnd, page, tab, toMonth);
  showThreeCards(page);
}

/** The client's clock is a little behind the server's: a card that was just sold for 7 days has no eighth one. */
function daysLeft(endTime: number): string {
  // With 7 days and 20 seconds left, rounding up would give 8. One minute less gives 6 days, 23
  // hours, 59 minutes and 20 seconds, which rounds up to 7. In the last minute the lower bound
  // still shows 1.
  const left = endTime - ITimer.getServerTime() - E_Timer.Minute;
  return `剩余${Math.max(Math.ceil(left / E_Timer.Day), 1)}天`;
}

function showPrice(wnd: WndPrivilegeActivity, page: SceneNode, goodsId: number, isDouble: boolean, toMonth: () => unknown): void {
  const goods = CDShopGoods.getData(goodsId);
  const gains = goods ? contentsOf(goods).map(([, id, count]) => `${count}${CDItemType.getData(id)?.name ?? ''}`) : [];
  fill(page, { btn_buy: !!goods, at_once: [gains.length > 0, `立得${gains.join('、')}`] });
  // The fill above has hidden the button in this case, so nothing is exposed or priced.
  if (!goods) return;
  wnd.expose(goodsId);
  // Beside the double card stands the price of two single ones.
  const former = isDouble ? 2 * (CDVipCard.getData(MonthVip)?.price ?? 0) : goods.originalPrice;
  // A month card priced at 30 puts 60 beside the double one. A former price of 0 is hidden.
  fill(NodeUtils.need(page, 'btn_buy'), {
    price: `￥${goods.buyPrice[0]}`,
    price_original: [`￥${former}`, former > 0],
    '': () => (isDouble ? buyDouble(toMonth) : buy(goods)),
  });
}

function buyDouble(bought: () => unknown): void {
  // Checked again at the tap, because the button may still be on screen when the time runs out or
  // the purchase has gone through.
  if (!isDoubleOffered()) return;
  buy(E_SpecialGoodsId.DoubleVipMonth, {}, () => {
    if (SDK_UMeng.inUse) SDK_UMeng.buryingPay('Monthly_Card', 'monthly_card_double');
    // Leads to the month card, as the double tab is withdrawn once its goods are bought.
    bought();
  });
}

/** The offer lies over the month card as long as it was not taken. */
function showOffer(wnd: WndPrivilegeActivity, page: SceneNode, tab: number, toMonth: () => unknown): void {
  const isOffered = isDoubleOffered();
  const layer = NodeUtils.need(page, 'double_month_layer');
  // The layer belongs to the month tab and the other time to the double tab, so at most one of the
  // two is visible.
  layer.active = isOffered && tab === MonthVip;
  // Each time stands beside the price that it belongs to.
  const times = [NodeUtils.need(page, 'discount_time'), NodeUtils.need(layer, 'offer_time')];
  times[0].active = isOffered && tab === DOUBLE_MONTH;
  // With both hidden, the two count-downs are stopped, so that none goes on running unseen.
  if (!layer.active && !times[0].active) {
    for (const time of times) stopCountDown(time);
    return;
  }
  // Written once, and before offerEnd is used below, so that display and deadline start from the
  // same moment. A player who returns after 10 hours finds 62 of the 72 left.
  if (!firstSight.value) firstSight.value = ITimer.getServerTime();
  const text = (ms: number): string => `${TimerUtils.getTimeDesc(ms, 5)}后恢复原价`;
  for (const time of times) countDown(time, offerEnd(), { text, over: '' });
  if (!layer.active) return;
  // Reached only on the month tab; on the double tab showPrice exposes the same goods, so neither
  // draw reports them twice.
  wnd.expose(E_SpecialGoodsId.DoubleVipMonth);
  const goods = CDShopGoods.getData(E_SpecialGoodsId.DoubleVipMonth);
  fill(layer, {
    double_price: `￥${goods?.buyPrice[0] ?? ''}`,
    double_original: `￥${goods?.originalPrice ?? ''}`,
    btn_buy_double: () => buyDouble(toMonth),
  });
}

/** For whoever has the week card, the month card and the lifetime card at one time. */
function showThreeCards(page: SceneNode): void {
  const player = MyServer.sdPlayer;
  const bag = CDGiftBag.getData(CommonConstant.VipFinalRewardId);
  const cards = [WeekVip, MonthVip, LifetimeVip];
  const hasCard = (card: E_VipType): boolean => SDManagePrivilege.vipIsValid(player, card);
  // Each seal follows its own card, so the player can see which of the three is lacking.
  for (const card of cards) NodeUtils.need(page, `seal_${card}`).gray = !hasCard(card);
  const hasAll = cards.every(hasCard);
  // When one of the cards runs out, the reward no longer shows as taken, even if it was collected
  // before.
  const state = claimState(hasAll, hasAll && player.vipMgr.recvFinalReward > 0);
  // The type 0 asks for the common reward, where the daily one sends a card. Only a ready reward
  // can be tapped.
  const tap = state === 'ready' ? () => claim('vip/RecvVipReward', { vipType: 0 }) : null;
  // Without a gift bag row the list is shown empty.
  const rewards = bag ? rewardsOf(bag.rewardItem, bag.rewardNum, bag.itemType) : [];
  showRewards(NodeUtils.need(page, 'three_card_list'), rewards, { tap, dress: (cell) => showClaim(cell, state) });
}
