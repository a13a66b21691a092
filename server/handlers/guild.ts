import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import {
  CDGuildHelp,
  CDGuildMerchant,
  CDGuildProcessReward,
  CDGuildQuest,
  CDGuildRedPacket,
  CDHeroBase,
  type CDHeroBase as Hero,
} from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { E_Command, E_GuildJob, E_GuildLog, E_MsgCode, E_RedPointType, E_ResId } from '../../src/shared/enums';
import { CEGuildLevel } from '../../src/shared/excel_extend';
import { GuildConstant } from '../../src/shared/server_data/SDConstant';
import { SDGuild } from '../../src/shared/server_data/SDGuild';
import { SDHeroAttribute } from '../../src/shared/server_data/SDHeroAttribute';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { findPlayer, roleOf } from '../friends';
import { grant, grantItems, spend } from '../goods';
import {
  allGuilds,
  dissolve,
  type Face,
  found,
  type Guild,
  grab,
  guildOf,
  helpWishes,
  isInvented,
  keep,
  makeWish,
  note,
  type Packet,
  sendPacket,
  strangers,
} from '../guild';
import type { LocalServer } from '../LocalServer';
import { summaryOf } from '../others';
import type { Role } from '../Roles';
import type { Session } from '../Session';
import { serve } from '../serve';

const { President, Member } = E_GuildJob;
const { Success, ParamError, DataNotFound, ConditionNotMet, TimeNotReached, TimeOver, AlreadyDone, AlreadyReceived } = E_MsgCode;
const { CountFull, NoPermission, NameInvalid, NameUsed, PlayerNotFound, ExpendItemLimit } = E_MsgCode;
const NAME_LENGTH = 8;
const TAGS = 3;
const HELP_CONTRIBUTION = 5;
const REVIEW_MS = 10 * E_Timer.Second;

interface Scene {
  readonly player: Player;
  readonly role: Role;
  readonly server: LocalServer;
  readonly guild: Guild;
  readonly job: E_GuildJob;
}

/** For whoever has a guild. What he changes in it is kept. */
function inGuild<R>(player: Player, { role, server }: Session, act: (scene: Scene) => R): R | E_MsgCode {
  const guild = guildOf(role);
  if (!role || !guild) return DataNotFound;
  const outcome = act({ player, role, server, guild, job: guild.members[player.playerId].job });
  for (const id of Object.keys(guild.members)) {
    const member = roleOf(server, id);
    if (member) keep(member, guild);
  }
  return outcome;
}

const peopleOf = (server: LocalServer, ids: readonly string[]) => ids.flatMap((id) => findPlayer(server, id) ?? []).map(summaryOf);
const nameOf = (server: LocalServer, id: string): string => findPlayer(server, id)?.playerInfo.nickname || '馆长';
const capOf = ({ exp }: Guild): number => CEGuildLevel.getConfig(exp)?.maxPlayer ?? 0;
const isFull = (guild: Guild): boolean => Object.keys(guild.members).length >= capOf(guild);

const faceOf = (guild: Guild) => {
  const { _id, name, exp, iconShape, iconImg, iconColor, isNeedApproval, joinNeedLevel, tagArr, members } = guild;
  const memberCount = Object.keys(members).length;
  return { _id, name, exp, memberCount, iconShape, iconImg, iconColor, isNeedApproval, joinNeedLevel, tagArr };
};

// ---- joining and leaving ----

const offers = (player: Player, fits: (guild: Guild) => boolean) => ({
  guildList: allGuilds()
    .filter(fits)
    .map((guild) => ({ ...faceOf(guild), isApplying: guild.applicants.includes(player.playerId) })),
});

serve('guild/GetRecommendGuild', (player) => offers(player, (guild) => !isFull(guild)));
serve('guild/SearchGuild', (player, { name }) => offers(player, (guild) => guild.name.includes(name.trim())));

function join(server: LocalServer, guild: Guild, playerId: string): void {
  for (const other of allGuilds()) other.applicants = other.applicants.filter((id) => id !== playerId);
  guild.members[playerId] = { job: Member, contribution: 0 };
  note(guild, E_GuildLog.Join, nameOf(server, playerId));
  const role = roleOf(server, playerId);
  if (!role) return;
  role.player.guildMgr.guildId = guild._id;
  keep(role, guild);
  guildOf(role);
}

const mayJoin = ({ guildMgr }: Player): E_MsgCode => {
  if (guildMgr.guildId) return AlreadyDone;
  return ITimer.getServerTime() < guildMgr.exitTime + GuildConstant.ReJoinTimeLimit && guildMgr.exitTime ? TimeNotReached : Success;
};

serve('guild/ApplyGuild', (player, { id }, { server }) => {
  const guild = allGuilds().find(({ _id }) => _id === id);
  if (!guild) return DataNotFound;
  if (isFull(guild)) return CountFull;
  const code = mayJoin(player);
  if (code) return code;
  const { playerId } = player;
  if (!guild.isNeedApproval) {
    if (SDPlayer.getPlayerLevel(player) < guild.joinNeedLevel) return ConditionNotMet;
    join(server, guild, playerId);
    return Success;
  }
  if (guild.applicants.includes(playerId)) return AlreadyDone;
  guild.applicants.push(playerId);
  askOfficers(server, guild);
  // Invented officers like everybody.
  if (Object.keys(guild.members).every(isInvented))
    platform.after(REVIEW_MS, () => {
      if (!guild.applicants.includes(playerId) || mayJoin(player) || isFull(guild)) return;
      join(server, guild, playerId);
      server.sessionOf(playerId)?.pushPlayer();
    });
  return Success;
});

/** Their badges show that somebody waits. */
function askOfficers(server: LocalServer, { members, applicants }: Guild): void {
  for (const [id, { job }] of Object.entries(members)) {
    const isAsked = SDGuild.canReview(job) && applicants.length > 0;
    roleOf(server, id)?.player.putRedPoint(E_RedPointType.GuildNeedCheckApply, Number(isAsked));
    if (isAsked) server.sessionOf(id)?.push(E_Command.AsyncRedPoint, E_RedPointType.GuildNeedCheckApply);
  }
}

/** What is wrong with how a guild wants to look. */
function checkLook({ notice, tagArr, joinNeedLevel }: Omit<Face, 'name'>): E_MsgCode {
  const isFine = notice.length <= GuildConstant.NoticeLength && tagArr.length <= TAGS && new Set(tagArr).size === tagArr.length;
  return isFine && (!joinNeedLevel || GuildConstant.GuildApplyLevelArr.includes(joinNeedLevel)) ? Success : ParamError;
}

serve('guild/CreateGuild', (player, request, { role, server }) => {
  const name = request.name.trim();
  if (!role) return ParamError;
  if (!name || name.length > NAME_LENGTH) return NameInvalid;
  if (allGuilds().some((guild) => guild.name === name)) return NameUsed;
  if (SDPlayer.getPlayerLevel(player) < GuildConstant.CreateGuildLevel) return ConditionNotMet;
  const code = checkLook(request) || mayJoin(player) || spend(player, [E_ResId.Diamond], [GuildConstant.CreateGuildCost]);
  if (code) return code;
  const guild = found({ ...request, name }, `guild_${player.playerId}_${ITimer.getServerTime()}`);
  note(guild, E_GuildLog.Create, nameOf(server, player.playerId));
  join(server, guild, player.playerId);
  guild.members[player.playerId].job = President;
  for (const { playerId } of strangers().filter((one) => !allGuilds().some(({ members }) => members[one.playerId])))
    if (guild.isNeedApproval) guild.applicants.push(playerId);
    else join(server, guild, playerId);
  askOfficers(server, guild);
  // The day begins once more, with those who have just come.
  guild.updateTime = 0;
  keep(role, guild);
  return Success;
});

function leave({ guild, server }: Scene, playerId: string): void {
  const { job } = guild.members[playerId];
  delete guild.members[playerId];
  guild.wishes = guild.wishes.filter((wish) => wish.playerId !== playerId);
  const [heir] = Object.values(guild.members).sort((a, b) => a.job - b.job || b.contribution - a.contribution);
  if (!heir) dissolve(guild);
  else if (job === President) heir.job = President;
  const player = roleOf(server, playerId)?.player;
  if (!player) return;
  Object.assign(player.guildMgr, { guildId: '', exitTime: ITimer.getServerTime(), pushHelpTime: 0 });
  player.putRedPoint(E_RedPointType.GuildNeedCheckApply, 0);
}

serve('guild/QuitGuild', (player, _request, session) =>
  inGuild(player, session, (scene) => {
    note(scene.guild, E_GuildLog.Exit, nameOf(scene.server, player.playerId));
    leave(scene, player.playerId);
    return Success;
  }),
);

// ---- the guild and its members ----

serve('guild/GetGuildInfo', (player, _request, session) =>
  inGuild(player, session, ({ guild, job }) => {
    if (guild.packets.some(({ shares, log }) => shares.length && !log.some(({ playerId }) => playerId === player.playerId)))
      session.push(E_Command.AsyncRedPoint, E_RedPointType.GuildRedPacketCanReceive);
    const { notice, goodsUpdateTime, taskIntegral, dailyTaskArr, weekly } = guild;
    const tasks = { taskIntegral, dailyTaskArr, weeklyTask: weekly.task, weeklyTaskValue: weekly.value };
    return { info: { ...faceOf(guild), notice, myJob: job, goodsUpdateTime, ...tasks } };
  }),
);

serve('guild/GetMemberList', (player, _request, session) =>
  inGuild(player, session, ({ guild, server }) => ({
    memberList: peopleOf(server, Object.keys(guild.members)).map((playerInfo) => ({
      ...{ playerId: playerInfo.playerId, playerInfo },
      memberInfo: guild.members[playerInfo.playerId],
    })),
  })),
);

serve('guild/GetGuildLog', (player, _request, session) => inGuild(player, session, ({ guild }) => ({ logList: guild.logs })));

serve('guild/EditGuild', (player, { id: _id, ...look }, session) =>
  inGuild(player, session, ({ guild, job }) => {
    if (!SDGuild.canManage(job)) return NoPermission;
    const code = checkLook(look);
    if (!code) Object.assign(guild, look);
    return code;
  }),
);

serve('guild/GuildAppoint', (player, { playerId, job: wanted }, session) =>
  inGuild(player, session, ({ guild, job, server }) => {
    const target = guild.members[playerId];
    if (!target) return PlayerNotFound;
    if (!SDGuild.canAppoint(job, target.job, wanted)) return NoPermission;
    if (SDGuild.isPostFull(guild.exp, wanted, Object.values(guild.members))) return CountFull;
    if (wanted === President) guild.members[player.playerId].job = Member;
    target.job = wanted;
    askOfficers(server, guild);
    note(guild, E_GuildLog.AppointJob, nameOf(server, player.playerId), nameOf(server, playerId), wanted);
    return Success;
  }),
);

serve('guild/GuildRemoveMember', (player, { playerId }, session) =>
  inGuild(player, session, (scene) => {
    const { guild, job, server } = scene;
    const target = guild.members[playerId];
    if (!target) return PlayerNotFound;
    if (!SDGuild.canRemove(job, target.job)) return NoPermission;
    note(guild, E_GuildLog.Remove, nameOf(server, player.playerId), nameOf(server, playerId));
    leave(scene, playerId);
    server.sessionOf(playerId)?.pushPlayer();
    return Success;
  }),
);

serve('guild/GetGuildApply', (player, _request, session) =>
  inGuild(player, session, ({ guild, job, server }) =>
    SDGuild.canReview(job) ? { applyList: peopleOf(server, guild.applicants) } : NoPermission,
  ),
);

serve('guild/CheckGuildApply', (player, { playerId, agree }, session) =>
  inGuild(player, session, ({ guild, job, server }) => {
    if (!SDGuild.canReview(job)) return NoPermission;
    if (!guild.applicants.includes(playerId)) return DataNotFound;
    if (agree && isFull(guild)) return CountFull;
    guild.applicants = guild.applicants.filter((id) => id !== playerId);
    if (agree) {
      join(server, guild, playerId);
      server.sessionOf(playerId)?.pushPlayer();
    }
    askOfficers(server, guild);
    return Success;
  }),
);

// ---- wishes ----

/** A wish brings pieces of its hero, and its helpers something for their stamp. */
const helpRow = (heroId: number): CDGuildHelp | null => {
  const hero: Hero | null = CDHeroBase.getData(heroId);
  return hero && CDGuildHelp.getData(hero.score);
};

serve('guild/GetGuildHelpInfo', (player, _request, session) =>
  inGuild(player, session, ({ guild, server }) => {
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
    if (guildMgr.pushHelpTime > 0) return AlreadyDone;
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
    if (!row || playerId === player.playerId) return DataNotFound;
    if (wish.helperList.includes(player.playerId)) return AlreadyDone;
    if (wish.helperList.length >= GuildConstant.MaxHelperCount) return CountFull;
    const code = spend(player, [E_ResId.GuildHelpStamp], [1]);
    if (code) return code;
    wish.helperList.push(player.playerId);
    guild.members[player.playerId].contribution += HELP_CONTRIBUTION;
    return grantItems(player, row.extraRewardItem, row.extraRewardNum);
  }),
);

serve('guild/ReceiveHelpReward', (player, _request, session) =>
  inGuild(player, session, ({ guild }) => {
    const wish = guild.wishes.find((one) => one.playerId === player.playerId);
    const row = wish && helpRow(wish.heroId);
    if (!row) return DataNotFound;
    if (wish.helperList.length < GuildConstant.MaxHelperCount) return ConditionNotMet;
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
    guild.bargains++;
    return storeOf(guild);
  }),
);

serve('guild/BuyGoods', (player, _request, session) =>
  inGuild(player, session, ({ guild }) => {
    const goods = CDGuildMerchant.getData(guild.goodsId);
    if (!goods || !SDGuild.isMerchantThere(guild.goodsUpdateTime)) return TimeOver;
    if (player.guildMgr.isBuyGoods) return AlreadyDone;
    const code = spend(player, [E_ResId.GuildCoin], [SDGuild.getMerchantPrice(goods, guild.bargains)]);
    if (code) return code;
    player.guildMgr.isBuyGoods = true;
    return grant(player, goods.rewardType, goods.rewardItem, goods.rewardNum);
  }),
);

// ---- red packets ----

const packetOf = (server: LocalServer, { _id, configId, pusher, log }: Packet) => ({
  ...{ _id, configId, pusherPlayerInfo: peopleOf(server, [pusher])[0] ?? { playerId: pusher } },
  log: log.flatMap(({ playerId, num }) => peopleOf(server, [playerId]).map((playerInfo) => ({ playerId, num, playerInfo }))),
});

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
    if (guildMgr.recvRedPacketCount >= GuildConstant.RecvPacketMaxNum) return ExpendItemLimit;
    const num = grab(packet, player.playerId);
    if (!num) return packet.shares.length ? AlreadyReceived : TimeOver;
    guildMgr.recvRedPacketCount++;
    guildMgr.recvDiamondCount += num;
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
    if (task.recvTime > 0) return AlreadyDone;
    if (SDTask.getGuildRedPacketTaskProcess(player, packetId) < row.target) return ConditionNotMet;
    if (guildMgr.sendRedPacketCount >= GuildConstant.SendPacketMaxNum) return ExpendItemLimit;
    task.recvTime = ITimer.getServerTime();
    guildMgr.sendRedPacketCount++;
    const packet = sendPacket(guild, playerId, packetId);
    for (const id of Object.keys(guild.members).filter(isInvented)) grab(packet, id);
    for (const id of Object.keys(guild.members))
      server.sessionOf(id)?.push(E_Command.AsyncRedPoint, E_RedPointType.GuildRedPacketCanReceive);
    return Success;
  }),
);

// ---- tasks ----

function earn({ guild, player }: Scene, { addPoint, addGuildExp }: CDGuildQuest): void {
  const before = CEGuildLevel.getConfig(guild.exp)?.level ?? 0;
  guild.taskIntegral += addPoint;
  guild.exp += addGuildExp;
  guild.members[player.playerId].contribution += addPoint;
  const { level = 0 } = CEGuildLevel.getConfig(guild.exp) ?? {};
  if (level > before) note(guild, E_GuildLog.LevelUp, level);
}

serve('guild/ReceiveGuildDailyTaskReward', (player, { taskId }, session) =>
  inGuild(player, session, (scene) => {
    const quest = CDGuildQuest.getData(taskId);
    const task = player.guildMgr.getDailyTask(taskId);
    if (!quest || !task || !scene.guild.dailyTaskArr.includes(taskId)) return DataNotFound;
    if (task.recvTime > 0) return AlreadyReceived;
    if (SDTask.getGuildDailyTaskProcess(player, taskId) < quest.target) return ConditionNotMet;
    task.recvTime = ITimer.getServerTime();
    earn(scene, quest);
    return grant(player, quest.rewardType, quest.rewardItem, quest.rewardNum);
  }),
);

serve('guild/ReceiveGuildWeeklyTaskReward', (player, { taskId }, session) =>
  inGuild(player, session, (scene) => {
    const { weekly } = scene.guild;
    const quest = CDGuildQuest.getData(taskId);
    if (!quest || taskId !== weekly.task) return DataNotFound;
    if (player.guildMgr.isRecvWeeklyTaskReward) return AlreadyReceived;
    if (weekly.value < quest.target) return ConditionNotMet;
    player.guildMgr.isRecvWeeklyTaskReward = true;
    earn(scene, quest);
    return grant(player, quest.rewardType, quest.rewardItem, quest.rewardNum);
  }),
);

serve('guild/ReceiveGuildTaskProcessReward', (player, { rewardId }, session) =>
  inGuild(player, session, ({ guild }) => {
    const row = CDGuildProcessReward.getData(rewardId);
    if (!row) return DataNotFound;
    if (player.guildMgr.getRecvprocessRewardLog(rewardId)) return AlreadyReceived;
    if (guild.taskIntegral < row.needPoint) return ConditionNotMet;
    player.guildMgr.putRecvprocessRewardLog(rewardId, true);
    return grant(player, row.rewardType, row.rewardItem, row.rewardNum);
  }),
);
