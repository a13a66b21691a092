/** Mail, messages, friends, rankings, the platform's rewards and the meeting stars. */
import { stateRecord } from '../StateRecord';
import { Bool, Long, map, record, records, Text, Uint8, Uint16, Uint32 } from '../stateFields';
import { Reward } from './reward';

export class MailMgr extends stateRecord('MailMgr', { mail: [0, records(Text, () => Mail)] }) {}

export class Mail extends stateRecord('Mail', {
  id: [0, Text],
  senderId: [1, Text],
  sendType: [2, Uint8], // E_MailSenderType
  title: [3, Text],
  reward: [4, records(Uint32, () => Reward)],
  createTime: [5, Long],
  readTime: [6, Long],
  recvTime: [7, Long],
  expireTime: [8, Long],
}) {}
export const E_Mail = Mail.index;

/** Talks with heroes and customers on the phone, by sender. */
export class MessageMgr extends stateRecord('MessageMgr', {
  heroMessage: [0, records(Uint32, () => Message)],
  customerMessage: [1, records(Uint32, () => Message)],
}) {}
export const E_MessageMgr = MessageMgr.index;

export class Message extends stateRecord('Message', {
  senderId: [0, Uint32],
  senderType: [1, Uint8], // E_MessageSenderType
  updateTime: [2, Long],
  isNeedDeal: [3, Bool],
  messageList: [4, records(Uint32, () => MessageContent)],
}) {}
export const E_Message = Message.index;

/** One talk: a section of lines in the message tables, and the answers that the player gave. */
export class MessageContent extends stateRecord('MessageContent', {
  sectionId: [0, Uint32],
  messageType: [1, Uint16], // E_MessageType
  msgProcess: [2, Uint32], // the last line that was answered
  options: [3, map(Uint32, Uint8)], // 1 or 2 by line
  createTime: [4, Long],
  isComplete: [5, Bool],
  recvRewardTime: [6, Long],
}) {}
export const E_MessageContent = MessageContent.index;

export class FriendMgr extends stateRecord('FriendMgr', { friendCount: [0, Uint32] }) {}
export const E_FriendMgr = FriendMgr.index;

export class RankMgr extends stateRecord('RankMgr', { recvAchieveLog: [0, map(Uint32, Long)] }) {}

export class WechatMgr extends stateRecord('WechatMgr', {
  openId: [0, Text],
  actionRewardLog: [1, map(Uint32, Long)], // by E_RecvWechatActionRewardType
  inviteRewardLog: [2, map(Uint32, Long)],
  inviteLog: [3, map(Uint32, Text)],
  gameCircle: [4, record(() => GameCircle)],
  isRecvSubscribeReward: [5, Bool],
}) {}
export const E_WechatMgr = WechatMgr.index;

export class GameCircle extends stateRecord('GameCircle', {
  dailyTaskRewardLog: [0, map(Uint32, Long)],
  signRewardLog: [1, map(Uint32, Long)],
  signDay: [2, Uint8],
  lastSignTime: [3, Long],
}) {}
export const E_GameCircle = GameCircle.index;

export class MeetingStarMgr extends stateRecord('MeetingStarMgr', {
  joinInfo: [0, records(Text, () => MeetingStarJoin)], // by meeting
  joinCount: [1, Uint32], // of today
  adTime: [2, map(Text, Long)],
}) {}
export const E_MeetingStarMgr = MeetingStarMgr.index;

export class MeetingStarJoin extends stateRecord('MeetingStarJoin', {
  id: [0, Text],
  configId: [1, Uint32],
  startTime: [2, Long], // of the meeting
  joinTime: [3, Long],
  hero: [4, map(Uint8, Uint32)],
  recvTime: [5, Long],
}) {}
export const E_MeetingStarJoin = MeetingStarJoin.index;
