// What the members of a guild do for each other: wishes, the merchant's price, red packets and tasks.
import { ITimer } from '../../src/api/timer/ITimer';
import { CDGuildHelp, CDGuildMerchant, CDGuildProcessReward, CDGuildQuest, CDGuildRedPacket, CDHeroBase } from '../../src/data/excel';
import { E_Command, E_MsgCode, E_RedPointType, E_ResId } from '../../src/shared/enums';
import { GuildConstant } from '../../src/shared/server_data/SDConstant';
import { SDGuild } from '../../src/shared/server_data/SDGuild';
import { SDHeroAttribute } from '../../src/shared/server_data/SDHeroAttribute';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { eachDay } from '../days';
import { grant, grantItems, spend } from '../goods';
import { earn, type Guild, grab, helpWishes, isInvented, makeWish, type Packet, renewGuild, sendPacket } from '../guild';
import type { LocalServer } from '../LocalServer';
import { serve } from '../serve';
import { inGuild, peopleOf } from './guild';

/**
 * Serves what guild members do together: helping with wishes, bargaining, sharing red packets and
 * finishing tasks. What all share, such as wishes, bargains, packets and points, lives on the
 * guild, while each player's counters and marks for things already taken live in his guildMgr. A
 * handler goes through its checks first, then sets its mark and gives the reward last, so a
 * refused request takes nothing and a repeated one is not paid twice. The last lines also renew
 * the guild through eachDay.
 */
const { Success, DataNotFound, ConditionNotMet, TimeOver, AlreadyDone, AlreadyReceived, CountFull, ExpendItemLimit } = E_MsgCode;
const HELP_CONTRIBUTION = 5;

// ---- wishes ----

/** A wish brings pieces of its hero, and its helpers something for their stamp. */
const helpRow = (heroId: number): CDGuildHelp | null => CDGuildHelp.getData(CDHeroBase.getData(heroId)?.score);

serve('guild/GetGuildHelpInfo', (player, _request, session) =>
  inGuild(player, session, ({ guild, server }) => {
    // Runs before the wishes are read, so that its changes are already in the answer.
    helpWishes(guild);
    return {
      helpList: guild.wishes.flatMap(({ playerId, heroId, helperList }) =>
        peopleOf(server, [playerId]).map((playerInfo) => ({ playerId, heroId, helperList, playerInfo })),
      ),
    };
  }),
);

serve('guild/PublishHelp', (player, { heroId }, session) =>
  inGuild(player, session, ({ guild }) => {
    const { guildMgr, playerId } = player;
    if (!helpRow(heroId)) return DataNotFound;
    // Above 0 means that a wish is still open. ReceiveHelpReward sets it back to 0, and so does
    // leaving the guild.
    if (guildMgr.pushHelpTime > 0) return AlreadyDone;
    // Taking the reward frees the place for a new wish but does not lower this count, so the limit
    // holds for finished wishes too.
    if (guildMgr.pushHelpCount >= GuildConstant.MaxPushHelpCount) return ExpendItemLimit;
    makeWish(guild, playerId, heroId);
    guildMgr.pushHelpCount++;
    guildMgr.pushHelpTime = ITimer.getServerTime();
    return Success;
  }),
);

serve('guild/HelpMember', (player, { playerId }, session) =>
  inGuild(player, session, ({ guild }) => {
    const wish = guild.wishes.find((one) => one.playerId === playerId);
    const row = wish && helpRow(wish.heroId);
    // One test covers three cases: no wish by that player, a hero without a row, and a player who
    // wants to help himself.
    if (!row || playerId === player.playerId) return DataNotFound;
    if (wish.helperList.includes(player.playerId)) return AlreadyDone;
    if (wish.helperList.length >= GuildConstant.MaxHelperCount) return CountFull;
    // The stamp is spent after all other checks, and the helper is entered only once it is paid.
    // Without a stamp the wish stays as it was.
    const code = spend(player, [E_ResId.GuildHelpStamp], [1]);
    if (code) return code;
    wish.helperList.push(player.playerId);
    guild.members[player.playerId].contribution += HELP_CONTRIBUTION;
    return grantItems(player, row.extraRewardItem, row.extraRewardNum);
  }),
);

serve('guild/ReceiveHelpReward', (player, _request, session) =>
  inGuild(player, session, ({ guild }) => {
    // Called here as well, so the reward does not depend on having opened the list of wishes
    // first. The claim made for somebody who leaves the guild relies on this too.
    helpWishes(guild);
    const wish = guild.wishes.find((one) => one.playerId === player.playerId);
    const row = wish && helpRow(wish.heroId);
    if (!row) return DataNotFound;
    if (wish.helperList.length < GuildConstant.MaxHelperCount) return ConditionNotMet;
    // The wish is removed before the pieces are granted; a second request finds no wish and gets
    // DataNotFound.
    guild.wishes = guild.wishes.filter((one) => one !== wish);
    player.guildMgr.pushHelpTime = 0;
    return grantItems(player, [SDHeroAttribute.getHeroPieceId(wish.heroId)], [row.rewardNum]);
  }),
);

// ---- the merchant ----

const storeOf = ({ goodsId, bargains }: Guild) => ({ store: { goodsId, bargains } });

serve('guild/GetGuildStoreInfo', (player, _request, session) =>
  inGuild(player, session, ({ guild }) => (SDGuild.isMerchantThere(guild.goodsUpdateTime) ? storeOf(guild) : TimeOver)),
);

serve('guild/BargainGoods', (player, _request, session) =>
  inGuild(player, session, ({ guild }) => {
    if (!SDGuild.isMerchantThere(guild.goodsUpdateTime)) return TimeOver;
    if (player.guildMgr.isBargain) return AlreadyDone;
    player.guildMgr.isBargain = true;
    // The count belongs to the guild: each member can add to it once, and the price is worked out
    // from it for everybody.
    guild.bargains++;
    return storeOf(guild);
  }),
);

serve('guild/BuyGoods', (player, _request, session) =>
  inGuild(player, session, ({ guild }) => {
    const goods = CDGuildMerchant.getData(guild.goodsId);
    if (!goods || !SDGuild.isMerchantThere(guild.goodsUpdateTime)) return TimeOver;
    if (player.guildMgr.isBuyGoods) return AlreadyDone;
    // The price is that of this moment. Bargains that follow change it for later buyers, and
    // nothing is paid back.
    const code = spend(player, [E_ResId.GuildCoin], [SDGuild.getMerchantPrice(goods, guild.bargains)]);
    if (code) return code;
    // Set only after the payment has succeeded, so a player short of coins can come back and try
    // again.
    player.guildMgr.isBuyGoods = true;
    return grant(player, goods.rewardType, goods.rewardItem, goods.rewardNum);
  }),
);

// ---- red packets ----

const packetOf = (server: LocalServer, { _id, configId, pusher, log }: Packet) => ({
  _id,
  configId,
  pusherPlayerInfo: peopleOf(server, [pusher])[0] ?? { playerId: pusher },
  log: log.flatMap(({ playerId, num }) => peopleOf(server, [playerId]).map((playerInfo) => ({ playerId, num, playerInfo }))),
});

// In packetOf, log entries of players who cannot be found are left out, while a sender who cannot
// be found is still shown by his bare id.
serve('guild/GetGuildRedPacket', (player, _request, session) =>
  inGuild(player, session, ({ guild, server }) => ({ packetList: guild.packets.map((packet) => packetOf(server, packet)) })),
);

serve('guild/GetGuildRedPacketInfo', (player, { id }, session) =>
  inGuild(player, session, ({ guild, server }) => {
    const packet = guild.packets.find(({ _id }) => _id === id);
    return packet ? { packet: packetOf(server, packet) } : DataNotFound;
  }),
);

serve('guild/RecvGuildRedPacket', (player, { id }, session) =>
  inGuild(player, session, ({ guild }) => {
    const packet = guild.packets.find(({ _id }) => _id === id);
    const { guildMgr } = player;
    if (!packet) return DataNotFound;
    // Asked before grab, because grab already takes a share out of the packet.
    if (guildMgr.recvRedPacketCount >= GuildConstant.RecvPacketMaxNum) return ExpendItemLimit;
    const num = grab(packet, player.playerId);
    // Nothing grabbed has two reasons. If shares are left, he has had his; if none are, he is told
    // TimeOver, even when one of them was his.
    if (!num) return packet.shares.length ? AlreadyReceived : TimeOver;
    guildMgr.recvRedPacketCount++;
    guildMgr.recvDiamondCount += num;
    // The amount is not part of the answer: the client gets Success, and the number is found in
    // the packet's log.
    grantItems(player, [E_ResId.Diamond], [num]);
    return Success;
  }),
);

serve('guild/SendGuildRedPacket', (player, { packetId }, session) =>
  inGuild(player, session, ({ guild, server }) => {
    const { guildMgr, playerId } = player;
    const row = CDGuildRedPacket.getData(packetId);
    const task = guildMgr.getRedPacket(packetId);
    if (!row || !task) return DataNotFound;
    // For a packet task, recvTime marks that the packet has been sent, so each task gives one
    // packet.
    if (task.recvTime > 0) return AlreadyDone;
    if (SDTask.getGuildRedPacketTaskProcess(player, packetId) < row.target) return ConditionNotMet;
    if (guildMgr.sendRedPacketCount >= GuildConstant.SendPacketMaxNum) return ExpendItemLimit;
    task.recvTime = ITimer.getServerTime();
    guildMgr.sendRedPacketCount++;
    const packet = sendPacket(guild, playerId, packetId);
    // Invented members grab before anybody is told, so real players find the packet with those
    // shares already gone.
    for (const id of Object.keys(guild.members).filter(isInvented)) grab(packet, id);
    // The sender is told too, as he may take a share of his own packet.
    for (const id of Object.keys(guild.members))
      server.sessionOf(id)?.push(E_Command.AsyncRedPoint, E_RedPointType.GuildRedPacketCanReceive);
    return Success;
  }),
);

// ---- tasks ----

serve('guild/ReceiveGuildDailyTaskReward', (player, { taskId }, session) =>
  inGuild(player, session, ({ guild }) => {
    const quest = CDGuildQuest.getData(taskId);
    const task = player.guildMgr.getDailyTask(taskId);
    // The task must be in the player's own record and also among the guild's tasks of the day; a
    // task left over from another list is refused.
    if (!quest || !task || !guild.dailyTaskArr.includes(taskId)) return DataNotFound;
    if (task.recvTime > 0) return AlreadyReceived;
    if (SDTask.getGuildDailyTaskProcess(player, taskId) < quest.target) return ConditionNotMet;
    // Marked before earn and grant, so the same task cannot count for the guild a second time.
    task.recvTime = ITimer.getServerTime();
    earn(guild, player, quest);
    return grant(player, quest.rewardType, quest.rewardItem, quest.rewardNum);
  }),
);

serve('guild/ReceiveGuildWeeklyTaskReward', (player, { taskId }, session) =>
  inGuild(player, session, ({ guild }) => {
    // The progress is the guild's, but the mark for the reward is the player's: once the target is
    // reached, each member can take it once.
    const { weekly } = guild;
    const quest = CDGuildQuest.getData(taskId);
    if (!quest || taskId !== weekly.task) return DataNotFound;
    if (player.guildMgr.isRecvWeeklyTaskReward) return AlreadyReceived;
    if (weekly.value < quest.target) return ConditionNotMet;
    player.guildMgr.isRecvWeeklyTaskReward = true;
    earn(guild, player, quest);
    return grant(player, quest.rewardType, quest.rewardItem, quest.rewardNum);
  }),
);

serve('guild/ReceiveGuildTaskProcessReward', (player, { rewardId }, session) =>
  inGuild(player, session, ({ guild }) => {
    const row = CDGuildProcessReward.getData(rewardId);
    if (!row) return DataNotFound;
    if (player.guildMgr.getRecvprocessRewardLog(rewardId)) return AlreadyReceived;
    // The points are compared and not spent. With 50 points, rewards that need 20 and 50 are both
    // open, in either order, and one that needs 60 is not.
    if (guild.taskIntegral < row.needPoint) return ConditionNotMet;
    // One mark for each reward id, so taking one reward does not close the others.
    player.guildMgr.putRecvprocessRewardLog(rewardId, true);
    return grant(player, row.rewardType, row.rewardItem, row.rewardNum);
  }),
);

// What he does in the morning counts for today's tasks, also before he looks at them.
eachDay((_player, _now, _since, role, { server }) => renewGuild(role, server));
