// What the guild's screens ask of the server, and what they know of the player's guild, as it told last.
// Refusals are shown by the connection: questions then give null, acts false.

import { IAsync } from '../../api/event/IAsync';
import type { ValueOf } from '../../api/net/kinds';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { MyServer } from '../../data/MyServer';
import type { E_GuildJob } from '../../shared/enums';
import type * as wire from '../../shared/protocols/gameServer/guild';
import type { GameApi, GameReply, GameRequest } from '../../shared/protocols/serviceProto_gameServer';
import { ask, claim, lookUp, lookUpQuietly } from '../kit/requests';
import type { OtherPlayer } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { GuildWnd } from './GuildWnd';

export type GuildRecommendInfo = ValueOf<typeof wire.GuildRecommendInfo>;
export type GuildBaseInfo = ValueOf<typeof wire.GuildBaseInfo>;
export type GuildMember = ValueOf<typeof wire.GuildMember>;
export type GuildHelpInfo = ValueOf<typeof wire.GuildHelpInfo>;
export type GuildRedPacketInfo = ValueOf<typeof wire.GuildRedPacketInfo>;
export type GuildLogInfo = ValueOf<typeof wire.GuildLogInfo>;
export type GuildStoreInfo = ValueOf<typeof wire.GuildStoreInfo>;
/**
 * What can be set about a guild's appearance and rules by an edit. Creating a guild takes the same
 * fields plus a name.
 */
export type GuildLook = Omit<GameRequest<'guild/EditGuild'>, 'id'>;

/** Of what the other members change nobody tells: open windows ask again. */
export const LOOK_AGAIN_MS = 5 * E_Timer.Second;

/** There is something new in `curGuildBaseInfo`. */
export const Event_Update_Guild_Info = 'Event_Update_Guild_Info_WndGuildMain';

/**
 * Adds the event to the shared map of events, with an empty list of arguments: listeners read the
 * new state from `GuildBase`.
 */
declare module '../../api/event/events' {
  interface GameEvents {
    [Event_Update_Guild_Info]: [];
  }
}

/**
 * Static state shared by the guild's screens. Requests about the guild go through `load`, which
 * drops late answers, and the three kept values change when an answer arrives, when an edit
 * succeeds or when `destroy` clears them.
 */
export class GuildBase {
  /**
   * Null until the first answer has come, and again after `destroy`.
   */
  static curGuildBaseInfo: GuildBaseInfo | null = null;
  /** Always the same list: the walkers on the map keep it. */
  static readonly curMemberList: GuildMember[] = [];
  /**
   * Unlike the member list this one is replaced as a whole, so a reference kept elsewhere goes
   * stale.
   */
  static curHelpInfoList: readonly GuildHelpInfo[] = [];

  static get guildId(): string {
    return MyServer.sdPlayer.guildMgr.guildId;
  }

  /** For each login, and whenever the player comes into a guild. */
  static init(): void {
    // Clearing comes first, so that nothing of the former guild remains while the new answers are
    // on their way, or if they fail.
    GuildBase.destroy();
    GuildBase.loadAll();
  }

  /** What badges need. */
  static loadAll(): void {
    // Without a guild there is nothing to ask, and the values stay as `destroy` left them.
    if (!GuildBase.guildId) return;
    // The three questions are sent without waiting for one another, so their answers may come in
    // any order.
    GuildBase.reqToGetGuildInfo(lookUpQuietly);
    GuildBase.reqToGetMemberList(lookUpQuietly);
    GuildBase.reqToGetGuildHelpInfo(lookUpQuietly);
  }

  static destroy(): void {
    GuildBase.curGuildBaseInfo = null;
    // Emptied in place, because others hold on to this very array.
    GuildBase.curMemberList.length = 0;
    GuildBase.curHelpInfoList = [];
  }

  /** He may have left by himself or not. */
  static changeGuild(): void {
    // Has to be read before `init`, which sets the information to null.
    const wasMember = !!GuildBase.curGuildBaseInfo;
    GuildBase.init();
    // The player is in a guild, so the new data is already being loaded and the windows may stay.
    // What follows is for a player without one.
    if (GuildBase.guildId) return;
    RedPointUtils.guildRedMap.clear();
    const open: Wnd[] = [];
    // The windows are gathered first and closed afterwards, so that closing doesn't change the
    // collection during the walk.
    WndMgr.foreachWindows((wnd) => {
      if (wnd instanceof GuildWnd) open.push(wnd);
    });
    for (const wnd of open) WndMgr.close(wnd);
    // Said just to those whose guild information had been loaded; a player who had none gets no
    // message.
    if (wasMember) SuspendTip.add('你已不在俱乐部中');
  }

  // ---- joining and leaving ----

  static async reqToGetRecommendGuild(): Promise<GuildRecommendInfo[] | null> {
    // Null means that no answer came; an empty list is an answer with no guilds in it.
    return (await lookUp('guild/GetRecommendGuild', {}))?.guildList ?? null;
  }

  static async reqToSearchGuild(name: string): Promise<GuildRecommendInfo[] | null> {
    return (await lookUp('guild/SearchGuild', { name }))?.guildList ?? null;
  }

  static async reqToApplyGuild(id: string): Promise<boolean> {
    return !!(await ask('guild/ApplyGuild', { id }));
  }

  static async reqToCreateGuild(name: string, look: GuildLook): Promise<boolean> {
    // `name` comes last, so it wins over a field of that name in `look`.
    return !!(await ask('guild/CreateGuild', { ...look, name }));
  }

  static async reqToQuitGuild(): Promise<boolean> {
    return !!(await ask('guild/QuitGuild', own()));
  }

  // ---- the guild and its members ----

  static async reqToGetGuildInfo(question = lookUp): Promise<GuildBaseInfo | null> {
    const reply = await load('guild/GetGuildInfo', own(), question);
    // A null reply leaves the last known information in place, and no event is sent.
    if (reply) GuildBase.update(reply.info);
    return reply?.info ?? null;
  }

  static async reqToEditGuild(look: GuildLook): Promise<boolean> {
    const isDone = !!(await ask('guild/EditGuild', { ...own(), ...look }));
    // The accepted look is merged into a new object instead of asking the server again. If nothing
    // has been loaded yet there is nothing to merge into, and the edit still counts as done.
    if (isDone && GuildBase.curGuildBaseInfo) GuildBase.update({ ...GuildBase.curGuildBaseInfo, ...look });
    return isDone;
  }

  private static update(info: GuildBaseInfo): void {
    // Stored before the event goes out, so that listeners find the new value.
    GuildBase.curGuildBaseInfo = info;
    IAsync.dispatch(Event_Update_Guild_Info);
  }

  static async reqToGetMemberList(question = lookUp): Promise<readonly GuildMember[] | null> {
    const reply = await load('guild/GetMemberList', own(), question);
    if (!reply) return null;
    // Removes all old members and puts the new ones into the same array, so that those who keep it
    // see the change.
    GuildBase.curMemberList.splice(0, Infinity, ...reply.memberList);
    return GuildBase.curMemberList;
  }

  static reqToGuildAppoint(playerId: string, job: E_GuildJob): Promise<boolean> {
    return GuildBase.changeMembers(ask('guild/GuildAppoint', { ...own(), playerId, job }));
  }

  static reqToGuildRemoveMember(playerId: string): Promise<boolean> {
    return GuildBase.changeMembers(ask('guild/GuildRemoveMember', { ...own(), playerId }));
  }

  /** How many they are, and the player's own job, stand in the guild's information. A refusal tells that somebody else was there first. */
  private static async changeMembers(request: Promise<unknown>): Promise<boolean> {
    // The information is asked for after a refusal too, as the known state may be out of date.
    // That question isn't awaited: the result returns at once and `Event_Update_Guild_Info`
    // reports the news later. The member list is not loaded again here.
    const isDone = !!(await request);
    GuildBase.reqToGetGuildInfo();
    return isDone;
  }

  static async reqToGetGuildApply(): Promise<OtherPlayer[] | null> {
    return (await load('guild/GetGuildApply', own()))?.applyList ?? null;
  }

  static reqToCheckGuildApply(playerId: string, agree: boolean): Promise<boolean> {
    return GuildBase.changeMembers(ask('guild/CheckGuildApply', { ...own(), playerId, agree }));
  }

  static async reqToGetGuildLog(): Promise<GuildLogInfo[] | null> {
    return (await load('guild/GetGuildLog', own()))?.logList ?? null;
  }

  // ---- wishes and the merchant ----

  static async reqToGetGuildHelpInfo(question = lookUp): Promise<readonly GuildHelpInfo[] | null> {
    const reply = await load('guild/GetGuildHelpInfo', own(), question);
    // After a failed question the old list stays, while the caller gets null.
    if (reply) GuildBase.curHelpInfoList = reply.helpList;
    return reply?.helpList ?? null;
  }

  static async reqToGetGuildStoreInfo(question = lookUp): Promise<GuildStoreInfo | null> {
    return (await load('guild/GetGuildStoreInfo', own(), question))?.store ?? null;
  }

  // ---- red packets ----

  static async reqToGetGuildRedPacket(): Promise<GuildRedPacketInfo[] | null> {
    // Carries no guild id, yet still goes through `load`, so the answer is dropped if the guild
    // changes meanwhile.
    return (await load('guild/GetGuildRedPacket', {}))?.packetList ?? null;
  }

  static async reqToGetGuildRedPacketInfo(id: string): Promise<GuildRedPacketInfo | null> {
    return (await load('guild/GetGuildRedPacketInfo', { id }))?.packet ?? null;
  }

  static async reqToRecvGuildRedPacket(id: string): Promise<boolean> {
    return !!(await ask('guild/RecvGuildRedPacket', { id }));
  }

  static async reqToSendGuildRedPacket(packetId: number): Promise<boolean> {
    return !!(await ask('guild/SendGuildRedPacket', { packetId }));
  }

  static isRedPacketReceived(packet: GuildRedPacketInfo): boolean {
    // Taken if the packet's log has an entry with the player's id, whatever the amount.
    return !!myGrab(packet);
  }

  /** Diamonds that the player took from it. */
  static getRedPacketReceivedNum(packet: GuildRedPacketInfo): number {
    // 0 if the player has no entry in the log.
    return myGrab(packet)?.num ?? 0;
  }

  // ---- tasks ----

  static async reqToReceiveGuildDailyTaskReward(taskId: number): Promise<boolean> {
    return !!(await claim('guild/ReceiveGuildDailyTaskReward', { taskId }));
  }

  static async reqToReceiveGuildWeeklyTaskReward(taskId: number): Promise<boolean> {
    return !!(await claim('guild/ReceiveGuildWeeklyTaskReward', { taskId }));
  }

  static async reqToReceiveGuildTaskProcessReward(rewardId: number): Promise<boolean> {
    return !!(await claim('guild/ReceiveGuildTaskProcessReward', { rewardId }));
  }
}

/**
 * Reads the id at each call, so a request carries the guild of the moment it is made.
 */
const own = (): { id: string } => ({ id: GuildBase.guildId });
/**
 * A packet without a `log` is treated as one from which nobody has taken anything.
 */
const myGrab = ({ log = [] }: GuildRedPacketInfo) => log.find(({ playerId }) => playerId === MyServer.sdPlayer.playerId);

/** An answer about a guild that the player has left is none. */
async function load<K extends GameApi>(name: K, request: GameRequest<K>, question = lookUp): Promise<GameReply<K> | null> {
  // Noted before the wait. If the player asks in guild A and is in guild B when the answer comes,
  // the ids differ and the result is null, so the data of A can't overwrite that of B. An empty
  // reply also becomes null.
  const { guildId } = GuildBase;
  const reply = await question(name, request);
  return (guildId === GuildBase.guildId && reply) || null;
}
