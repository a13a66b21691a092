// Guilds are founded, joined and left, and led by their officers.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import { CDGuildLabel, CDGuildProcessReward } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { E_Command, E_GuildFlagType, E_GuildJob, E_GuildLog, E_MsgCode, E_RedPointType, E_ResId } from '../../src/shared/enums';
import { CEGuildFlag } from '../../src/shared/excel_extend';
import type { GameApi } from '../../src/shared/protocols/serviceProto_gameServer';
import { GuildConstant } from '../../src/shared/server_data/SDConstant';
import { SDGuild } from '../../src/shared/server_data/SDGuild';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { each } from '../days';
import { findPlayer, roleOf } from '../friends';
import { attachmentsOf, emptyParcel, pack, spend } from '../goods';
import { allGuilds, dissolve, type Face, found, type Guild, isInvented, note, renewGuild, strangers } from '../guild';
import { Kept } from '../kept';
import type { LocalServer } from '../LocalServer';
import { sendMail } from '../mails';
import { summaryOf } from '../others';
import type { Role } from '../Roles';
import type { Session } from '../Session';
import { answer, serve } from '../serve';

/**
 * Answers the requests to found, find, join, leave and manage a guild. Handlers for members go
 * through inGuild, which renews the guild and hands them a Scene with the caller's job. Whichever
 * way somebody comes in, join does it, and leave does the opposite; these two keep guild.members
 * and the player's own guildMgr in step. Changes to jobs or applicants are followed by
 * askOfficers, which works out the officers' badges anew from the guild as it then stands.
 */
const { President, Member } = E_GuildJob;
const { Success, ParamError, DataNotFound, ConditionNotMet, TimeNotReached, AlreadyDone } = E_MsgCode;
const { CountFull, NoPermission, NameInvalid, NameUsed, PlayerNotFound, TimeOver } = E_MsgCode;
const NAME_LENGTH = 8;
const TAGS = 3;
const REVIEW_MS = 10 * E_Timer.Second;
/** What players did for a guild that they have left counts in the next one until the week ends. */
const contributions = new Kept<{ readonly week: number; readonly contribution: number }>('contribution');
/**
 * Serves as the name of the week: two moments belong to the same week when this value is equal.
 */
const thisWeek = (): number => TimerUtils.getWeekZeroTime(ITimer.getServerTime());

export interface Scene {
  readonly player: Player;
  readonly role: Role;
  readonly server: LocalServer;
  readonly guild: Guild;
  readonly job: E_GuildJob;
}

/** For whoever has a guild. */
export function inGuild<R>(player: Player, { role, server }: Session, act: (scene: Scene) => R): R | E_MsgCode {
  // Renewed before anything is read, so act works on the guild's present state. The player must
  // have an entry in guild.members, or reading the job below would throw.
  const guild = renewGuild(role, server);
  if (!role || !guild) return DataNotFound;
  return act({ player, role, server, guild, job: guild.members[player.playerId].job });
}

/**
 * Ids for which no player is found are dropped, so the result can be shorter than the list of ids.
 */
export const peopleOf = (server: LocalServer, ids: readonly string[]) => ids.flatMap((id) => findPlayer(server, id) ?? []).map(summaryOf);
/**
 * An empty nickname also gets the fallback, which ?? would let through.
 */
const nameOf = (server: LocalServer, id: string): string => findPlayer(server, id)?.playerInfo.nickname || '馆长';
const isFull = ({ exp, members }: Guild): boolean => SDGuild.isFull(exp, Object.keys(members).length);

const faceOf = (guild: Guild) => {
  const { _id, name, exp, iconShape, iconImg, iconColor, isNeedApproval, joinNeedLevel, tagArr, members } = guild;
  const memberCount = Object.keys(members).length;
  return { _id, name, exp, memberCount, iconShape, iconImg, iconColor, isNeedApproval, joinNeedLevel, tagArr };
};

// ---- joining and leaving ----

function offers({ playerId }: Player, server: LocalServer, fits: (guild: Guild) => boolean) {
  const guildList = allGuilds()
    .filter(fits)
    .map((guild) => ({ ...faceOf(guild), isApplying: guild.applicants.includes(playerId) }));
  // Starts the wait for invented officers again, for every guild he has applied to and not just
  // those listed. Looking twice starts two timers, but the first to succeed removes him from the
  // applicants, and the second then stops at that check.
  for (const guild of allGuilds()) if (guild.applicants.includes(playerId)) review(server, guild, playerId);
  return { guildList };
}

serve('guild/GetRecommendGuild', (player, _request, { server }) => offers(player, server, (guild) => !isFull(guild)));
// An empty name matches every guild. Full guilds are listed too, unlike among the recommended
// ones.
serve('guild/SearchGuild', (player, { name }, { server }) => offers(player, server, (guild) => guild.name.includes(name.trim())));

/**
 * Makes somebody a Member without asking whether there is room or whether he may; callers check
 * that first. It also works for players without a Role, who get only the guild's side of the
 * membership.
 */
function join(server: LocalServer, guild: Guild, playerId: string): void {
  // One guild at a time: his applications everywhere end here, also the one to this guild.
  for (const other of allGuilds()) other.applicants = other.applicants.filter((id) => id !== playerId);
  const role = roleOf(server, playerId);
  const kept = role && contributions.get(role.player);
  // Who left a guild this week with 40 starts here with 40; who left in an earlier week, or has no
  // record, starts with 0.
  guild.members[playerId] = { job: Member, contribution: kept?.week === thisWeek() ? kept.contribution : 0 };
  note(guild, E_GuildLog.Join, nameOf(server, playerId));
  if (!role) return;
  const { guildMgr } = role.player;
  // Must be set before renewGuild below, which is given the role and not the guild.
  guildMgr.guildId = guild._id;
  // The quests and chests of earlier days and weeks belong to those who were there.
  if (SDGuild.isNeedUpdateDailyTask(role.player)) guildMgr.clearDailyTaskMap(true);
  if (SDGuild.isNeedUpdateWeeklyTask(role.player)) guildMgr.weeklyTaskUpdateTime = 0;
  renewGuild(role, server);
}

/**
 * Success counts as false throughout this code, so callers can test the result directly or chain
 * it with ||.
 */
const mayJoin = (player: Player): E_MsgCode => {
  if (player.guildMgr.guildId) return AlreadyDone;
  return SDGuild.getRejoinWait(player) ? TimeNotReached : Success;
};

serve('guild/ApplyGuild', (player, { id }, { server }) => {
  const guild = allGuilds().find(({ _id }) => _id === id);
  if (!guild) return DataNotFound;
  if (isFull(guild)) return CountFull;
  const code = mayJoin(player);
  if (code) return code;
  const { playerId } = player;
  if (!guild.isNeedApproval) {
    // Tested only on this path; a guild that needs approval queues the application whatever the
    // level.
    if (SDPlayer.getPlayerLevel(player) < guild.joinNeedLevel) return ConditionNotMet;
    join(server, guild, playerId);
    return Success;
  }
  if (guild.applicants.includes(playerId)) return AlreadyDone;
  guild.applicants.push(playerId);
  // Comes after the push, because the badge depends on the number of applicants.
  askOfficers(server, guild);
  review(server, guild, playerId);
  return Success;
});

/** Invented officers like everybody. A restart makes them forget it, until the applicant looks again. */
function review(server: LocalServer, guild: Guild, playerId: string): void {
  // One real member who can review is enough to leave the decision to people; the timer below is
  // only for guilds without one.
  if (Object.entries(guild.members).some(([id, { job }]) => SDGuild.canReview(job) && !isInvented(id))) return;
  platform.after(REVIEW_MS, () => {
    const player = roleOf(server, playerId)?.player;
    // Everything is asked again after the wait: meanwhile he may have been turned down, have
    // joined another guild, or the last place may be taken.
    if (!player || !guild.applicants.includes(playerId) || mayJoin(player) || isFull(guild)) return;
    join(server, guild, playerId);
    server.sessionOf(playerId)?.pushPlayer();
  });
}

/** Their badges show that somebody waits. */
function askOfficers(server: LocalServer, { members, applicants }: Guild): void {
  // Goes through all members and not just the officers, so that somebody who has lost his post
  // loses the badge too.
  for (const [id, { job }] of Object.entries(members)) {
    const isAsked = SDGuild.canReview(job) && applicants.length > 0;
    // The badge is stored with the player even when he is not connected; the push below reaches
    // only those with a session.
    roleOf(server, id)?.player.putRedPoint(E_RedPointType.GuildNeedCheckApply, Number(isAsked));
    if (isAsked) server.sessionOf(id)?.push(E_Command.AsyncRedPoint, E_RedPointType.GuildNeedCheckApply);
  }
}

/** What is wrong with how a guild wants to look. */
function checkLook({ notice, tagArr, joinNeedLevel, iconShape, iconImg, iconColor }: Omit<Face, 'name'>): E_MsgCode {
  const { Shape, Icon, Color } = E_GuildFlagType;
  const isPart = (type: E_GuildFlagType, id: number): boolean => !!CEGuildFlag.flagTypeMap.get(type)?.get(id);
  // Everybody who looks for a guild sees them.
  const isFlag = isPart(Shape, iconShape) && isPart(Icon, iconImg) && isPart(Color, iconColor);
  // Ids must exist in the tables before they are stored, since faceOf sends them to other players.
  if (!isFlag || !tagArr.every((id) => CDGuildLabel.getData(id))) return ParamError;
  // The Set finds repeated tags: 3, 3 has length 2 but size 1 and is refused.
  const isFine = notice.length <= GuildConstant.NoticeLength && tagArr.length <= TAGS && new Set(tagArr).size === tagArr.length;
  // A level of 0 means no demand; any other must be one of the levels offered.
  return isFine && (!joinNeedLevel || GuildConstant.GuildApplyLevelArr.includes(joinNeedLevel)) ? Success : ParamError;
}

serve('guild/CreateGuild', (player, request, { role, server }) => {
  const name = request.name.trim();
  if (!role) return ParamError;
  // Measured after trimming, so blanks around the name neither count nor make a name of their own.
  if (!name || name.length > NAME_LENGTH) return NameInvalid;
  if (allGuilds().some((guild) => guild.name === name)) return NameUsed;
  if (SDPlayer.getPlayerLevel(player) < GuildConstant.CreateGuildLevel) return ConditionNotMet;
  // The order matters: || stops at the first error, so the diamonds are spent only when the look
  // is right and the player may join.
  const code = checkLook(request) || mayJoin(player) || spend(player, [E_ResId.Diamond], [GuildConstant.CreateGuildCost]);
  if (code) return code;
  // The trimmed name replaces the one in the request, as the test for used names compared that
  // one.
  const guild = found({ ...request, name }, `guild_${player.playerId}_${ITimer.getServerTime()}`);
  note(guild, E_GuildLog.Create, nameOf(server, player.playerId));
  join(server, guild, player.playerId);
  // join makes everybody a Member, so the founder is raised afterwards.
  guild.members[player.playerId].job = President;
  // Strangers who are in no guild yet come along: as applicants if the guild asks for approval,
  // otherwise as members at once.
  for (const { playerId } of strangers().filter((one) => !allGuilds().some(({ members }) => members[one.playerId])))
    if (guild.isNeedApproval) guild.applicants.push(playerId);
    else join(server, guild, playerId);
  // Has to wait until the founder is President and the applicants are in, or his badge would stay
  // off.
  askOfficers(server, guild);
  // The day begins once more, with those who have just come.
  guild.updateTime = 0;
  return Success;
});

/** What he has earned and not taken follows him by mail. */
function payOff({ guild, server }: Scene, role: Role): void {
  const parcel = emptyParcel();
  // The task process rewards come last, because they depend on guild.taskIntegral and should see
  // the guild after earn has run for the daily and weekly tasks.
  const claims: [name: GameApi, requests: object[]][] = [
    ['guild/ReceiveHelpReward', [{}]],
    ['guild/ReceiveGuildDailyTaskReward', each('taskId', guild.dailyTaskArr)],
    ['guild/ReceiveGuildWeeklyTaskReward', each('taskId', [guild.weekly.task])],
    ['guild/ReceiveGuildTaskProcessReward', each('rewardId', CDGuildProcessReward.dataMap.getKeys())],
  ];
  pack(parcel, () => {
    // Each claim runs as an ordinary request, so the handler's own checks decide whether it is
    // due. Refusals are expected here, and their codes are ignored.
    for (const [name, requests] of claims) for (const request of requests) answer(name, role.player, request, { role, server });
  });
  if (parcel.rewardItem.length)
    sendMail(role, '未领取的俱乐部奖励', '你离开俱乐部时还有奖励没来得及领取，现在补发给你。', attachmentsOf(parcel));
}

function leave(scene: Scene, playerId: string): void {
  const { guild, server } = scene;
  const role = roleOf(server, playerId);
  // Must run while he is still a member: the claims go through inGuild, which reads his entry in
  // guild.members.
  if (role) payOff(scene, role);
  // Read after payOff, so that contribution includes whatever the claims have added, and before
  // the entry is deleted.
  const { job, contribution } = guild.members[playerId];
  delete guild.members[playerId];
  // A finished wish has been paid out by payOff already; an unfinished one is given up.
  guild.wishes = guild.wishes.filter((wish) => wish.playerId !== playerId);
  // Nobody could ask anything of an invented president.
  const [[, heir] = []] = Object.entries(guild.members).sort(
    ([id, a], [other, b]) => Number(isInvented(id)) - Number(isInvented(other)) || a.job - b.job || b.contribution - a.contribution,
  );
  // The sort puts real players before invented ones, then the lower job number, then the higher
  // contribution: of two real members with the same job and 30 and 80, the one with 80 inherits.
  // No heir means that the last member has left.
  if (!heir) dissolve(guild);
  else if (job === President) {
    heir.job = President;
    // The heir may not have been able to review before, so his badge is worked out anew.
    askOfficers(server, guild);
  }
  if (!role) return;
  const { player } = role;
  // join reads this again if he enters another guild within the same week.
  contributions.set(player, { week: thisWeek(), contribution });
  // PublishHelp refuses while pushHelpTime is above 0. His wish is gone with the guild, so the
  // time has to go as well, or he could not wish in the next one.
  assign(player.guildMgr, { guildId: '', exitTime: ITimer.getServerTime(), pushHelpTime: 0 });
  // askOfficers reaches members only, so nobody else would clear this badge for him.
  player.putRedPoint(E_RedPointType.GuildNeedCheckApply, 0);
}

serve('guild/QuitGuild', (player, _request, session) =>
  inGuild(player, session, (scene) => {
    // Noted before leave, which dissolves the guild when its last member goes.
    note(scene.guild, E_GuildLog.Exit, nameOf(scene.server, player.playerId));
    leave(scene, player.playerId);
    return Success;
  }),
);

// ---- the guild and its members ----

serve('guild/GetGuildInfo', (player, _request, session) =>
  inGuild(player, session, ({ guild, job }) => {
    // A packet counts as waiting when shares are left and the player is not in its log yet. One
    // such packet is enough for the push.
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
      playerId: playerInfo.playerId,
      playerInfo,
      memberInfo: guild.members[playerInfo.playerId],
    })),
  })),
);

serve('guild/GetGuildLog', (player, _request, session) => inGuild(player, session, ({ guild }) => ({ logList: guild.logs })));

// The id is split off so that Object.assign below does not write it into the guild.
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
    // Asked before any job changes, so a refusal leaves both members as they were.
    if (SDGuild.isPostFull(guild.exp, wanted, Object.values(guild.members))) return CountFull;
    // Who hands on the presidency becomes an ordinary Member, so there are not two presidents.
    if (wanted === President) guild.members[player.playerId].job = Member;
    target.job = wanted;
    // Both jobs have changed by now, so one call turns badges on for the new officer and off for
    // the old.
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
    // Another officer was faster.
    if (!guild.applicants.includes(playerId)) return agree === !!guild.members[playerId] ? Success : TimeOver;
    // Only an acceptance needs room; a refusal goes through in a full guild too.
    if (agree && isFull(guild)) return CountFull;
    guild.applicants = guild.applicants.filter((id) => id !== playerId);
    if (agree) {
      join(server, guild, playerId);
      server.sessionOf(playerId)?.pushPlayer();
    }
    // With the last applicant gone, this sets the badge of every member to 0.
    askOfficers(server, guild);
    return Success;
  }),
);
