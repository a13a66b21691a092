// The guilds of the server: some of invented players, and those that players found. Each player keeps a copy of his own, from
// which it comes back after a restart.
import type { ValueOf } from '../src/api/net/kinds';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { assign } from '../src/api/utils/assign';
import { CDGuildHelp, CDGuildLabel, CDGuildProcessReward, CDGuildQuest, CDGuildRedPacket, CDHeroBase } from '../src/data/excel';
import { type Player, TaskInfo } from '../src/data/struct';
import { random } from '../src/engine';
import { E_GuildFlagType, E_GuildJob, E_GuildLog, E_UpdateType } from '../src/shared/enums';
import { CEGuildFlag, CEGuildLevel, CEGuildMerchant, CEGuildQuest } from '../src/shared/excel_extend';
import type { Prize } from '../src/shared/Prize';
import type { GuildLogInfo } from '../src/shared/protocols/gameServer/guild';
import type { GameRequest } from '../src/shared/protocols/serviceProto_gameServer';
import { GuildConstant } from '../src/shared/server_data/SDConstant';
import { SDGuild } from '../src/shared/server_data/SDGuild';
import { SDTask } from '../src/shared/server_data/SDTask';
import { openTasks } from './deeds';
import { attachmentsOf } from './goods';
import type { LocalServer } from './LocalServer';
import { sendMail } from './mails';
import { others } from './others';
import { beforeSaving, type Role } from './Roles';

export interface Packet {
  readonly _id: string;
  readonly configId: number;
  readonly pusher: string;
  readonly time: number;
  /** What the next ones get. */
  readonly shares: number[];
  readonly log: { readonly playerId: string; readonly num: number }[];
}

interface Wish {
  readonly playerId: string;
  readonly heroId: number;
  readonly time: number;
  readonly helperList: string[];
}

/** `points`: for the chests. */
interface Week {
  readonly start: number;
  readonly task: number;
  readonly value: number;
  readonly points: number;
}

export type Face = GameRequest<'guild/CreateGuild'>;

export interface Guild extends Face {
  readonly _id: string;
  exp: number;
  readonly members: Record<string, { job: E_GuildJob; contribution: number }>;
  applicants: string[];
  readonly logs: ValueOf<typeof GuildLogInfo>[];
  updateTime: number;
  taskIntegral: number;
  dailyTaskArr: number[];
  /** What all members have done of it together. */
  readonly weekly: { task: number; value: number; start?: number };
  /** What it had come to at the end of the last weeks, for members who have not taken their rewards. */
  past?: Week[];
  goodsUpdateTime: number;
  goodsId: number;
  bargains: number;
  packets: Packet[];
  wishes: Wish[];
}

const { President, VicePresident, Officer, Member } = E_GuildJob;
const KEY = 'guild';
const LOGS_KEPT = 200;
const LAST_DAY = 6;
/** So much of the week's shared task is done by Sunday without the players. */
const INVENTED_PART = 0.9;
const guilds = new Map<string, Guild>();

const pick = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];
const idsOf = (type: E_GuildFlagType): number[] => CEGuildFlag.flagTypeMap.get(type)?.getKeys() ?? [];

/** Name, notice, whether it looks at applications, level for joining at once, experience. */
const INVENTED = [
  ['铁拳联盟', '每天来打卡，一起变强！', false, 0, 1200],
  ['银河武馆', '欢迎勤快的馆长，进来要审核哦', true, 0, 4600],
  ['深夜拳击社', '十点以后才热闹', false, 20, 300],
] as const;
const EACH = 5;

export function found(face: Face, _id: string): Guild {
  const guild: Guild = {
    ...face,
    _id,
    exp: 0,
    members: {},
    applicants: [],
    logs: [],
    updateTime: 0,
    taskIntegral: 0,
    dailyTaskArr: [],
    weekly: { task: 0, value: 0 },
    goodsUpdateTime: 0,
    goodsId: 0,
    bargains: 0,
    packets: [],
    wishes: [],
  };
  guilds.set(_id, guild);
  return guild;
}

export function allGuilds(): Guild[] {
  for (const [i, [name, notice, isNeedApproval, joinNeedLevel, exp]] of INVENTED.entries()) {
    const id = `guild_${i + 1}`;
    if (guilds.has(id)) continue;
    const tagArr = CDGuildLabel.dataMap.getKeys().slice(i, i + 3);
    const [iconShape, iconImg, iconColor] = [E_GuildFlagType.Shape, E_GuildFlagType.Icon, E_GuildFlagType.Color].map(
      (type) => idsOf(type)[i],
    );
    const guild = found({ name, notice, isNeedApproval, joinNeedLevel, tagArr, iconShape, iconImg, iconColor }, id);
    guild.exp = exp;
    const jobs = [President, VicePresident, Officer, Member, Member];
    const people = others().slice(i * EACH, (i + 1) * EACH);
    for (const [k, { playerId }] of people.entries()) guild.members[playerId] = { job: jobs[k], contribution: 5 * (EACH - k) };
    note(guild, E_GuildLog.Create, people[0].playerInfo.nickname);
  }
  return [...guilds.values()];
}

/** Invented players without a guild. */
export const strangers = (): Player[] => others().slice(INVENTED.length * EACH);

export function note({ logs }: Guild, logType: E_GuildLog, ...param: (string | number)[]): void {
  logs.push({ logType, time: ITimer.getServerTime(), param });
  logs.splice(0, logs.length - LOGS_KEPT);
}

function guildOf({ playerId, guildMgr }: Player): Guild | null {
  const guild = guilds.get(guildMgr.guildId);
  return guild?.members[playerId] ? guild : null;
}

/** Begins the day for the player's guild and for him in it. Who is no member any more learns it here. */
export function renewGuild(role: Role | null, { roles }: LocalServer): Guild | null {
  if (!role?.player.guildMgr.guildId) return null;
  allGuilds();
  recall(role);
  const guild = guildOf(role.player);
  if (!guild) {
    role.player.guildMgr.guildId = '';
    return null;
  }
  const members = roles.all.flatMap(({ player }) => (guildOf(player) === guild ? player : []));
  renew(guild, role.player.playerInfo.serverOpenTime, members);
  renewMember(role, guild);
  return guild;
}

export function keep({ player, storage }: Role): void {
  const guild = guildOf(player);
  if (guild) storage[KEY] = JSON.stringify(guild);
}
beforeSaving.push(keep);

/** After a restart the guild comes back from its players, for everybody who looks for one. */
export function recall({ player, storage }: Role): void {
  const { guildId } = player.guildMgr;
  if (guildId && storage[KEY] && !guildOf(player)) guilds.set(guildId, JSON.parse(storage[KEY]) as Guild);
}

export function dissolve({ _id }: Pick<Guild, '_id'>): void {
  guilds.delete(_id);
}

/** From 0 on Monday to `LAST_DAY` on Sunday. */
const dayOfWeek = (time: number): number => Math.floor((time - TimerUtils.getWeekZeroTime(time)) / E_Timer.Day);

/** What invented members do on so many days, also on those on which no player looks in. */
function addWork(guild: Guild, days: number, shares = days): void {
  const invented = Object.keys(guild.members).filter(isInvented);
  const { target = 0 } = CDGuildQuest.getData(guild.weekly.task) ?? {};
  if (invented.length) guild.weekly.value += Math.floor((target * INVENTED_PART * shares) / LAST_DAY);
  const points = days * guild.dailyTaskArr.reduce((sum, id) => sum + (CDGuildQuest.getData(id)?.addPoint ?? 0), 0);
  for (const playerId of invented) guild.members[playerId].contribution += points;
  guild.taskIntegral += points * invented.length;
}

/** What members have done and not taken opens chests for all of them, whoever of them comes back first. */
function endWeek(guild: Guild, members: readonly Player[]): void {
  addWork(guild, LAST_DAY - dayOfWeek(guild.updateTime));
  const last = { ...guild.weekly, start: TimerUtils.getWeekZeroTime(guild.updateTime), points: guild.taskIntegral };
  const left = members.flatMap((player) => (weekOf(player) === last.start ? questsLeft(player, last) : []));
  const points = left.reduce((sum, { addPoint }) => sum + addPoint, last.points);
  // Each waits for the members who were last here then.
  guild.past = [...(guild.past ?? []), { ...last, points }].filter(({ start }) => members.some((player) => weekOf(player) === start));
  guild.taskIntegral = 0;
  for (const member of Object.values(guild.members)) member.contribution = 0;
}

function renew(guild: Guild, openTime: number, members: readonly Player[]): void {
  const now = ITimer.getServerTime();
  if (TimerUtils.getWeekZeroTime(now) > TimerUtils.getWeekZeroTime(guild.updateTime)) {
    if (guild.updateTime) endWeek(guild, members);
    assign(guild.weekly, { task: CEGuildQuest.randomWeeklyQuest(openTime), value: 0, start: TimerUtils.getWeekZeroTime(now) });
  }
  if (!CDGuildQuest.getData(guild.weekly.task)) {
    // A release has removed it. Of the one in its place the invented members have done as much.
    assign(guild.weekly, { task: CEGuildQuest.randomWeeklyQuest(openTime), value: 0 });
    addWork(guild, 0, dayOfWeek(guild.updateTime));
  }
  if (TimerUtils.getDayZeroTime(now) <= TimerUtils.getDayZeroTime(guild.updateTime)) return;
  const invented = Object.keys(guild.members).filter(isInvented);
  // The last day of this week whose work is counted; -1 for none.
  const counted = guild.updateTime < (guild.weekly.start ?? 0) ? -1 : dayOfWeek(guild.updateTime);
  const days = guild.updateTime ? dayOfWeek(now) - counted : 1;
  guild.updateTime = now;
  guild.dailyTaskArr = CEGuildQuest.randomDailyQuest(openTime);
  addWork(guild, days, dayOfWeek(now) - Math.max(counted, 0));
  const goods = CEGuildMerchant.levelGoodsMap.get(CEGuildLevel.getConfig(guild.exp)?.level ?? 0)?.getKeys() ?? [];
  assign(guild, { goodsUpdateTime: GuildConstant.GoodsUpdateTime, goodsId: pick(goods) ?? 0 });
  guild.packets = guild.packets.filter(({ time }) => now - time < E_Timer.Day);
  // Invented members send red packets and wish for something, too.
  guild.wishes = guild.wishes.filter(({ playerId }) => !isInvented(playerId));
  for (const [i, playerId] of invented.slice(0, 2).entries()) {
    const packet = sendPacket(guild, playerId, CDGuildRedPacket.dataMap.getKeys()[i * 3]);
    for (const one of invented.slice(1 + i)) grab(packet, one);
    makeWish(guild, playerId, pick(CDHeroBase.dataMap.getValues().filter(({ score }) => CDGuildHelp.getData(score))).id);
  }
  guild.bargains = Math.min(invented.length, 1);
}

export const isInvented = (playerId: string): boolean => others().some((one) => one.playerId === playerId);

/** What a member's quest brings all of them. `isOver`: its week has counted the points when it ended. */
export function earn(guild: Guild, { playerId }: Player, { addPoint, addGuildExp }: CDGuildQuest, isOver = false): void {
  const before = CEGuildLevel.getConfig(guild.exp)?.level ?? 0;
  guild.exp += addGuildExp;
  if (!isOver) {
    guild.taskIntegral += addPoint;
    guild.members[playerId].contribution += addPoint;
  }
  const { level = 0 } = CEGuildLevel.getConfig(guild.exp) ?? {};
  if (level > before) note(guild, E_GuildLog.LevelUp, level);
}

/** Quests of the member's last day that he has done and not taken, and the shared one of a week that is over. */
function questsLeft(player: Player, week?: Week): CDGuildQuest[] {
  const { guildMgr } = player;
  const isDone = ({ taskId, recvTime }: TaskInfo): boolean =>
    recvTime <= 0 && SDTask.getGuildDailyTaskProcess(player, taskId) >= (CDGuildQuest.getData(taskId)?.target ?? Infinity);
  const quests = guildMgr.getDailyTaskValues().filter(isDone);
  const tasks = quests.flatMap(({ taskId }) => CDGuildQuest.getData(taskId) ?? []);
  const shared = CDGuildQuest.getData(guildMgr.isRecvWeeklyTaskReward ? 0 : week?.task);
  return week && shared && week.value >= shared.target ? [...tasks, shared] : tasks;
}

const weekOf = ({ guildMgr }: Player): number => TimerUtils.getWeekZeroTime(guildMgr.weeklyTaskUpdateTime);

/** Rewards of the member's last day and week that he has earned and not taken. His quests count for the guild as if he had. */
function owed(player: Player, guild: Guild, isNewWeek: boolean): Prize[] {
  const start = weekOf(player);
  const week = isNewWeek ? guild.past?.find((one) => one.start === start) : undefined;
  const tasks = questsLeft(player, week);
  for (const quest of tasks) earn(guild, player, quest, isNewWeek);
  if (!week) return tasks;
  const isOpen = ({ id, needPoint }: CDGuildProcessReward): boolean =>
    week.points >= needPoint && !player.guildMgr.getRecvprocessRewardLog(id);
  return [...tasks, ...CDGuildProcessReward.dataMap.getValues().filter(isOpen)];
}

function renewMember(role: Role, guild: Guild): void {
  const { player } = role;
  const { guildMgr } = player;
  const now = ITimer.getServerTime();
  const isNewWeek = SDGuild.isNeedUpdateWeeklyTask(player);
  const left = isNewWeek || SDGuild.isNeedUpdateDailyTask(player) ? owed(player, guild, isNewWeek) : [];
  if (left.length) sendMail(role, '未领取的俱乐部奖励', '你有俱乐部任务的奖励没来得及领取，现在补发给你。', left.flatMap(attachmentsOf));
  if (isNewWeek) {
    assign(guildMgr, { weeklyTask: guild.weekly.task, weeklyTaskUpdateTime: now, isRecvWeeklyTaskReward: false });
    for (const id of guildMgr.getRecvprocessRewardLogKeys()) guildMgr.putRecvprocessRewardLog(id, false);
  }
  if (SDGuild.isNeedUpdateDailyTask(player)) {
    guildMgr.clearDailyTaskMap(true);
    assign(guildMgr, { dailyTaskUpdateTime: now, recvRedPacketCount: 0, recvDiamondCount: 0, sendRedPacketCount: 0 });
    assign(guildMgr, { pushHelpCount: 0, isBargain: false, isBuyGoods: false });
    for (const { id, cycle } of CDGuildRedPacket.dataMap.getValues())
      if (cycle === E_UpdateType.Day || isNewWeek || !guildMgr.getRedPacket(id)) guildMgr.putRedPacket(id, TaskInfo.create({ taskId: id }));
  }
  for (const id of guild.dailyTaskArr) if (!guildMgr.getDailyTask(id)) guildMgr.putDailyTask(id, TaskInfo.create({ taskId: id }));
  // A new guild draws its tasks twice, and another one has others: what no page shows pays nothing.
  const isHidden = ({ taskId, recvTime }: TaskInfo): boolean => recvTime <= 0 && !guild.dailyTaskArr.includes(taskId);
  for (const { taskId } of guildMgr.getDailyTaskValues().filter(isHidden)) guildMgr.removeDailyTask(taskId);
}

openTasks.push((player) => {
  const { guildMgr } = player;
  const guild = guildOf(player);
  if (!guild) return [];
  return [
    ...guildMgr.getDailyTaskValues().map((task) => [task, CDGuildQuest.getData(task.taskId)] as const),
    ...guildMgr.getRedPacketValues().map((task) => [task, CDGuildRedPacket.getData(task.taskId)] as const),
    [guild.weekly, CDGuildQuest.getData(guild.weekly.task)],
  ];
});

/** The diamonds are shared out at once, each share at least one. */
export function sendPacket(guild: Guild, pusher: string, configId: number): Packet {
  const time = ITimer.getServerTime();
  let left = CDGuildRedPacket.getData(configId)?.rewardDiamond ?? 0;
  const shares: number[] = [];
  for (let people = GuildConstant.PacketRecvLimitCount; people > 0; people--) {
    const share = people === 1 ? left : 1 + Math.floor(random() * ((2 * left) / people - 1));
    shares.push(share);
    left -= share;
  }
  const packet = { _id: `${guild._id}_${time}_${pusher}_${configId}`, configId, pusher, time, shares, log: [] };
  guild.packets.push(packet);
  return packet;
}

/** What the player got, 0 when he came too late. */
export function grab({ shares, log }: Packet, playerId: string): number {
  if (log.some((one) => one.playerId === playerId)) return 0;
  const num = shares.shift() ?? 0;
  if (num) log.push({ playerId, num });
  return num;
}

export const makeWish = (guild: Guild, playerId: string, heroId: number): number =>
  guild.wishes.push({ playerId, heroId, time: ITimer.getServerTime(), helperList: [] });

/** Invented members help a wish, one each minute. */
export function helpWishes({ wishes, members }: Guild): void {
  const invented = Object.keys(members).filter(isInvented);
  for (const { time, helperList } of wishes.filter((wish) => !isInvented(wish.playerId))) {
    const minutes = Math.floor((ITimer.getServerTime() - time) / E_Timer.Minute);
    const due = Math.min(minutes - helperList.filter(isInvented).length, GuildConstant.MaxHelperCount - helperList.length);
    helperList.push(...invented.filter((id) => !helperList.includes(id)).slice(0, Math.max(due, 0)));
  }
}
