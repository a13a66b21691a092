// Badges of friends.
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDConstant } from '../../data/excel';
import { E_ConstantParam, E_FriendListType, E_RedPointType as K } from '../../shared/enums';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';
import { FriendUIUtils } from './FriendUIUtils';

/** Gifts of friends that can be taken in a day, where the tables don't say. */
const GIFT_LIMIT = 20;

/**
 * Asked anew at each use, because loading replaces the list and a new login clears it.
 */
const friends = () => FriendUIUtils.list(E_FriendListType.Friend);
const friendIds = (): string[] => friends().map(({ playerId }) => playerId);
const friendOf = (playerId: string) => friends().find((friend) => friend.playerId === playerId);
/**
 * A time that is missing or 0 means never, and so not today.
 */
const isToday = (time: number | undefined): boolean => !!time && TimerUtils.isSameDay(time);

/**
 * The limit matters only to those with more friends than it allows. With 20, somebody with 20
 * friends never reaches it, and somebody with 21 does after taking 20 gifts today.
 */
function isGiftLimitReached(): boolean {
  const limit = CDConstant.getData(E_ConstantParam.FriendGiftMan)?.param || GIFT_LIMIT;
  return friends().length > limit && friends().filter(({ recvGiftTime }) => isToday(recvGiftTime)).length >= limit;
}

addRedPointRules({
  [K.FriendCanSendGift]: (player, playerId) =>
    FriendUIUtils.giftSendCount < FriendUIUtils.GIFT_SEND_MAX_COUNT &&
    oneOrAny(friendIds, (_, id) => !isToday(friendOf(id)?.sendGiftTime))(player, playerId),
  // The same condition as for `btn_take` in the list of friends, but silent once the day's limit
  // is reached.
  [K.FriendCanRecvGift]: (player, playerId) =>
    !isGiftLimitReached() && oneOrAny(friendIds, (_, id) => !!friendOf(id)?.getGiftTime && !friendOf(id)?.recvGiftTime)(player, playerId),
  [K.FriendInvite]: () => FriendUIUtils.list(E_FriendListType.Invite).length > 0,
});
