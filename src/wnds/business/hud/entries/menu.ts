// The folded menu at the upper right.
import { CDItemType } from '../../../../data/excel';
import { E_GameFeature, E_RedPointType, E_TaskType } from '../../../../shared/enums';
import { WndOnlineReward } from '../../../game_main/reward/WndOnlineReward';
import { pages } from '../../../utils/pages';
import type { Entry } from '../entry';
import { showNextTier } from './onlineReward';
import { showPreview } from './preview';

const F = E_GameFeature;
const R = E_RedPointType;
const T = E_TaskType;

/**
 * Tells whether a quest to use an item can be done from the backpack: the item's kind must be
 * usable and also have a label there above 0. An unknown id gives false.
 */
const isUsable = (itemId: number): boolean => {
  const kind = CDItemType.getData(itemId);
  return !!kind?.canUse && kind.backpackLabel > 0;
};

/**
 * Plain data for the menu. Each open is a function, so its page is looked up at the tap and not
 * while this table is built. In questsIf a quest type comes with a test on the quest itself:
 * UseResCount belongs to the backpack only if isUsable accepts the item in param[0].
 */
export const menuEntries: readonly Entry[] = [
  { node: 'btn_preview', feature: F.FunctionPreview, open: () => pages.functionPreview.open(), more: showPreview },
  { node: 'mail', feature: F.Mail, open: () => pages.mail.open(), badge: [[R.mailCanReceiveReward]] },
  {
    ...{ node: 'friend', feature: F.Friend, open: () => pages.friends.open(), isBadgeGated: true },
    badge: [[R.FriendInvite], [R.FriendCanSendGift], [R.FriendCanRecvGift], [R.FriendHaveChat]],
    quests: [T.FriendGiftVitality, T.FriendInvite],
  },
  {
    ...{ node: 'backpack', feature: F.BackPack, open: () => pages.backpack.open() },
    questsIf: [[T.UseResCount, ({ param }) => isUsable(param[0])]],
  },
  {
    ...{ node: 'message', feature: F.Sms, open: () => pages.messages.open(), badge: [[R.messageNotRead]], isBadgeGated: true },
    quests: [T.RecvCustomerMsgReward, T.RecvHeroMsgReward, T.RecvMsgRewardCount],
  },
  { node: 'sign', feature: F.Sign, open: () => pages.dailySign.open(true), badge: [[R.DailySignCanReceiveReward]], isBadgeGated: true },
  { node: 'rank', feature: F.Rank, open: () => pages.ranking.open(), badge: [[R.RankRewardCanReceive]] },
  {
    node: 'btn_zaixian',
    feature: F.OnlineRewards,
    // Opens its window class directly, where the other entries go through pages.
    open: () => WndOnlineReward.open(),
    badge: [[R.OnlineRewardCanReceive]],
    more: showNextTier,
  },
];
