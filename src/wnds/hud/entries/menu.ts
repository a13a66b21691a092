// The folded menu at the upper right.
import { CDItemType } from '../../../data/excel';
import { E_GameFeature, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { WndOnlineReward } from '../../game_main/reward/WndOnlineReward';
import { pages } from '../../utils/pages';
import type { Entry } from '../entry';
import { showNextTier } from './onlineReward';
import { showPreview } from './preview';

const F = E_GameFeature;
const R = E_RedPointType;
const T = E_TaskType;

const isUsable = (itemId: number): boolean => {
  const kind = CDItemType.getData(itemId);
  // An id without data counts as not usable, and `!!` makes that a plain false. Otherwise both
  // conditions are needed: an item with `canUse` but a `backpackLabel` of 0 is refused.
  return !!kind?.canUse && kind.backpackLabel > 0;
};

const MansionUIBtn_Preview: Entry = {
  node: 'btn_preview',
  feature: F.FunctionPreview,
  // The arrow delays the look into `pages` until the tap, so nothing is needed from it while the
  // module loads.
  open: () => pages.functionPreview.open(),
  more: showPreview,
};

const MansionUIBtn_Mail: Entry = { node: 'mail', feature: F.Mail, open: () => pages.mail.open(), badge: [[R.mailCanReceiveReward]] };

const MansionUIBtn_Friend: Entry = {
  node: 'friend',
  feature: F.Friend,
  open: () => pages.friends.open(),
  isBadgeGated: true,
  badge: [[R.FriendInvite], [R.FriendCanSendGift], [R.FriendCanRecvGift], [R.FriendHaveChat]],
  quests: [T.FriendGiftVitality, T.FriendInvite],
};

/**
 * This quest type is shared with the battle button in main.ts, which takes the chests. The first
 * parameter is the id that decides; a resource that is not usable does not lead here.
 */
const MansionUIBtn_BackPack: Entry = {
  node: 'backpack',
  feature: F.BackPack,
  open: () => pages.backpack.open(),
  questsIf: [[T.UseResCount, ({ param }) => isUsable(param[0])]],
};

const MansionUIBtn_Sms: Entry = {
  node: 'message',
  feature: F.Sms,
  open: () => pages.messages.open(),
  badge: [[R.messageNotRead]],
  isBadgeGated: true,
  quests: [T.RecvCustomerMsgReward, T.RecvHeroMsgReward, T.RecvMsgRewardCount],
};

const MansionUIBtn_Sign: Entry = {
  node: 'sign',
  feature: F.Sign,
  open: () => pages.dailySign.open(true),
  badge: [[R.DailySignCanReceiveReward]],
  isBadgeGated: true,
};

const MansionUIBtn_Rank: Entry = { node: 'rank', feature: F.Rank, open: () => pages.ranking.open(), badge: [[R.RankRewardCanReceive]] };

const MansionUIBtn_OnlineReward: Entry = {
  node: 'btn_zaixian',
  feature: F.OnlineRewards,
  open: () => WndOnlineReward.open(),
  badge: [[R.OnlineRewardCanReceive]],
  more: showNextTier,
};

/**
 * The list must stay below the entries: a `const` named before its declaration has run would throw
 * while the module loads.
 */
export const menuEntries: readonly Entry[] = [
  MansionUIBtn_Preview,
  MansionUIBtn_Mail,
  MansionUIBtn_Friend,
  MansionUIBtn_BackPack,
  MansionUIBtn_Sms,
  MansionUIBtn_Sign,
  MansionUIBtn_Rank,
  MansionUIBtn_OnlineReward,
];
