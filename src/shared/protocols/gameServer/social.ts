// Mail, messages, friends, ranks, and what the mini-game platform has of these.
import { flag, int, json, list, optional, secret, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, PlayerSummary, ranks } from './common';

/**
 * Spread into `ReplyMessage`, which adds the chosen `option`, and passed as it stands to
 * `RecvMessageReward`: a field changed here changes both requests.
 */
const section = { senderType: uint, senderId: uint, sectionId: uint };
/**
 * Reply of both `FindFriend` and `GetFriendRecommend`. The list itself is optional, so a reader
 * must take a missing one as well as an empty one.
 */
const players = { playerList: optional(list(PlayerSummary)) };

/**
 * Optional fields ask for care on both sides. `DeleteMail` may name a mail, set `isDeleteRead`, or
 * by its declaration carry neither. The lists of `GetRankAchieve` and `GetRankFirst` may be
 * missing, while the three of `GetFriendList` are required. Tokens, login codes and the encrypted
 * data with its signature are wrapped in `secret`, and a new field of that sort belongs in the
 * same wrapper.
 */
export const social = {
  'mail/AsyncMail': call({}, {}),
  'mail/GetMailDetail': call({ mailId: text }, { content: text }),
  'mail/RecvMailReward': claim({ mailId: text, isRecvAll: flag }),
  'mail/DeleteMail': call({ mailId: optional(text), isDeleteRead: optional(flag) }, {}),
  'message/RecvMessageReward': claim(section),
  'message/ReplyMessage': call({ ...section, option: uint }, {}),
  'friend/GetFriendList': call(
    {},
    { friendList: list(PlayerSummary), inviteList: list(PlayerSummary), blockList: list(PlayerSummary), sendGiftCount: uint },
  ),
  'friend/FindFriend': call({ query: text }, players),
  'friend/GetFriendRecommend': call({}, players),
  'friend/FriendAction': claim({ playerId: text, action: uint }),
  'rank/GetRankList': call(
    { type: uint, hideRankList: optional(flag), minRank: optional(uint), maxRank: optional(uint), seq: optional(int) },
    ranks,
  ),
  'rank/GetRankAchieve': call({}, { achieveIdArr: optional(list(uint)) }),
  'rank/RecvRankAchieveReward': claim({ achieveId: uint }),
  'rank/GetRankFirst': call({}, { rankFirstArr: optional(list(record({ type: uint, player: PlayerSummary }))) }),
  'im/SearchImServer': call({}, { serverUrl: text, token: secret(text) }),

  'wechat/WechatLoginByCode': call({ code: secret(text) }, {}),
  'wechat/WechatDecodeEncryptedData': call({ signature: secret(text), encryptedData: secret(text), iv: secret(text) }, { data: json }),
  'wechat/WechatGameCircleSign': call({}, {}),
  'wechat/RecvGameCircleSignReward': claim({ taskId: uint }),
  'wechat/RecvGameCircleTaskReward': claim({ taskId: uint }),
  'wechat/RecvWechatActionReward': claim({ rewardId: uint }),
  'wechat/RecvInviteReward': claim({ rewardId: uint }),
  'wechat/RecvSubscribeReward': claim({}),
  WechatSubscribeMessage: call({ templateIdArr: list(text) }, {}),
};
