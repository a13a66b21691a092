// The guild: its public face, its members, and what they do for each other.
import { flag, json, list, optional, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, PlayerSummary } from './common';

const LOOK = {
  iconShape: uint,
  iconImg: uint,
  iconColor: uint, // pieces of the flag
  isNeedApproval: flag, // applications wait for the guild's officers
  joinNeedLevel: uint, // otherwise whoever has this level joins at once
  tagArr: list(uint),
};
/** What everybody may see. */
const FACE = { _id: text, name: text, exp: uint, memberCount: uint, ...LOOK };
const look = { notice: text, ...LOOK };

export const GuildRecommendInfo = record({ ...FACE, isApplying: flag });

export const GuildBaseInfo = record({
  ...FACE,
  notice: text,
  myJob: uint, // E_GuildJob
  goodsUpdateTime: uint, // arrival of the merchant
  taskIntegral: uint,
  dailyTaskArr: list(uint),
  weeklyTask: uint,
  weeklyTaskValue: uint, // of all members together
});

export const GuildMember = record({
  playerId: text,
  playerInfo: PlayerSummary,
  memberInfo: record({ job: uint, contribution: uint }), // of this week
});

export const GuildLogInfo = record({ logType: uint, time: uint, param: json }); // E_GuildLog

export const GuildRedPacketInfo = record({
  _id: text,
  configId: uint,
  pusherPlayerInfo: PlayerSummary,
  log: optional(list(record({ playerId: text, num: uint, playerInfo: PlayerSummary }))),
});

/** A member's wish for pieces of a hero. */
export const GuildHelpInfo = record({ playerId: text, heroId: uint, helperList: list(text), playerInfo: PlayerSummary });

/** What the merchant offers, and how many members have beaten down his price. */
export const GuildStoreInfo = record({ goodsId: uint, bargains: uint });

const id = { id: text };
const found = { guildList: list(GuildRecommendInfo) };
const info = { info: GuildBaseInfo };
const member = { id: text, playerId: text };

export const guild = {
  'guild/GetRecommendGuild': call({}, found),
  'guild/SearchGuild': call({ name: text }, found),
  'guild/CreateGuild': call({ name: text, ...look }, {}),
  'guild/ApplyGuild': call(id, {}),
  'guild/GetGuildInfo': call(id, info),
  'guild/GetMemberList': call(id, { memberList: list(GuildMember) }),
  'guild/EditGuild': call({ id: text, ...look }, {}),
  'guild/GuildAppoint': call({ ...member, job: uint }, {}),
  'guild/GuildRemoveMember': call(member, {}),
  'guild/QuitGuild': call(id, {}),
  'guild/GetGuildApply': call(id, { applyList: list(PlayerSummary) }),
  'guild/CheckGuildApply': call({ ...member, agree: flag }, {}),
  'guild/GetGuildLog': call(id, { logList: list(GuildLogInfo) }),
  'guild/GetGuildHelpInfo': call(id, { helpList: list(GuildHelpInfo) }),
  'guild/PublishHelp': call({ heroId: uint }, {}),
  'guild/HelpMember': claim({ playerId: text }),
  'guild/ReceiveHelpReward': claim({}),
  'guild/GetGuildStoreInfo': call(id, { store: GuildStoreInfo }),
  'guild/BargainGoods': call({}, { store: GuildStoreInfo }),
  'guild/BuyGoods': claim({}),
  'guild/GetGuildRedPacket': call({}, { packetList: list(GuildRedPacketInfo) }),
  'guild/GetGuildRedPacketInfo': call(id, { packet: GuildRedPacketInfo }),
  'guild/RecvGuildRedPacket': call(id, {}),
  'guild/SendGuildRedPacket': call({ packetId: uint }, {}),
  'guild/ReceiveGuildDailyTaskReward': claim({ taskId: uint }),
  'guild/ReceiveGuildWeeklyTaskReward': claim({ taskId: uint }),
  'guild/ReceiveGuildTaskProcessReward': claim({ rewardId: uint }),
};
