// What the client knows of the player's guild, as the server told last.

import { IAsync } from '../../api/event/IAsync';
import type { ValueOf } from '../../api/net/kinds';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import type * as wire from '../../shared/protocols/gameServer/guild';
import type { GameApi, GameReply, GameRequest } from '../../shared/protocols/serviceProto_gameServer';
import { SuspendTip } from '../com/SuspendTip';
import { ask } from '../kit/requests';
import { RedPointUtils } from '../utils/RedPointUtils';
import { GuildWnd } from './GuildWnd';

export type GuildRecommendInfo = ValueOf<typeof wire.GuildRecommendInfo>;
export type GuildBaseInfo = ValueOf<typeof wire.GuildBaseInfo>;
export type GuildMember = ValueOf<typeof wire.GuildMember>;
export type GuildHelpInfo = ValueOf<typeof wire.GuildHelpInfo>;
export type GuildRedPacketInfo = ValueOf<typeof wire.GuildRedPacketInfo>;
export type GuildLogInfo = ValueOf<typeof wire.GuildLogInfo>;

/** There is something new in `curGuildBaseInfo`. */
export const Event_Update_Guild_Info = 'Event_Update_Guild_Info_WndGuildMain';

declare module '../../api/event/events' {
  interface GameEvents {
    [Event_Update_Guild_Info]: [];
  }
}

export class GuildBase {
  static curGuildBaseInfo: GuildBaseInfo | null = null;
  /** Always the same list: the walkers on the map keep it. */
  static readonly curMemberList: GuildMember[] = [];
  static curHelpInfoList: readonly GuildHelpInfo[] = [];

  static get guildId(): string {
    return MyServer.sdPlayer.guildMgr.guildId;
  }

  /** For each login, and whenever the player comes into a guild: badges need all of it. */
  static init(): void {
    GuildBase.destroy();
    if (!GuildBase.guildId) return;
    GuildBase.reqToGetGuildInfo();
    GuildBase.reqToGetMemberList();
    GuildBase.reqToGetGuildHelpInfo();
  }

  static destroy(): void {
    GuildBase.curGuildBaseInfo = null;
    GuildBase.curMemberList.length = 0;
    GuildBase.curHelpInfoList = [];
  }

  /** He may have left by himself or not. */
  static changeGuild(): void {
    GuildBase.init();
    if (GuildBase.guildId) return;
    RedPointUtils.guildRedMap.clear();
    const open: Wnd[] = [];
    WndMgr.foreachWindows((wnd) => {
      if (wnd instanceof GuildWnd) open.push(wnd);
    });
    for (const wnd of open) WndMgr.close(wnd);
    if (open.length) SuspendTip.add('你已不在俱乐部中');
  }

  static async reqToGetGuildInfo(): Promise<GuildBaseInfo | null> {
    const reply = await askOwn('guild/GetGuildInfo', { id: GuildBase.guildId });
    if (reply) GuildBase.update(reply.info);
    return reply && reply.info;
  }

  static update(info: Partial<GuildBaseInfo>): void {
    GuildBase.curGuildBaseInfo = { ...GuildBase.curGuildBaseInfo, ...info } as GuildBaseInfo;
    IAsync.dispatch(Event_Update_Guild_Info);
  }

  static async reqToGetMemberList(): Promise<readonly GuildMember[] | null> {
    const reply = await askOwn('guild/GetMemberList', { id: GuildBase.guildId });
    if (!reply) return null;
    GuildBase.curMemberList.splice(0, Infinity, ...reply.memberList);
    return GuildBase.curMemberList;
  }

  static async reqToGetGuildHelpInfo(): Promise<readonly GuildHelpInfo[] | null> {
    const reply = await askOwn('guild/GetGuildHelpInfo', { id: GuildBase.guildId });
    if (reply) GuildBase.curHelpInfoList = reply.helpList;
    return reply && reply.helpList;
  }

  static isRedPacketReceived(packet: GuildRedPacketInfo): boolean {
    return !!GuildBase.getRedPacketReceivedNum(packet);
  }

  /** Diamonds that the player took from it. */
  static getRedPacketReceivedNum({ log = [] }: GuildRedPacketInfo): number {
    return log.find(({ playerId }) => playerId === MyServer.sdPlayer.playerId)?.num ?? 0;
  }
}

/** An answer about a guild that the player has left meanwhile is none. */
async function askOwn<K extends GameApi>(name: K, request: GameRequest<K>): Promise<GameReply<K> | null> {
  const { guildId } = GuildBase;
  const reply = await ask(name, request);
  return guildId === GuildBase.guildId ? reply : null;
}
