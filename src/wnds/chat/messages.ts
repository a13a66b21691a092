// What is said in the chat: by whom, where, and whether this player can make anything of it.
import { MyServer } from '../../data/MyServer';
import { E_ChatContentType, E_ChatType, E_GameFeature, E_ServerActivityType } from '../../shared/enums';
import type { ImMsg } from '../../shared/protocols/serviceProto_imServer';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';

/** Beside these, whoever the player talks with is a channel of his own, named by his id. */
export const GROUPS: readonly string[] = ['world', 'server', 'guild'];
/** An invitation to the fans of a star. */
export const STAR = '发现了超级强者，快来加入我们，一起为爱豆打CALL吧！';
const NAMES: Readonly<Record<string, string>> = { world: '世界', system: '系统', private: '私聊', server: '本服', guild: '俱乐部' };

export const channelName = (channel: string): string => NAMES[channel] ?? '神秘';
export const typeOf = (channel: string): E_ChatType => (GROUPS.includes(channel) ? E_ChatType.Group : E_ChatType.Private);

export function serverIdOf(channel: string): string {
  const { playerInfo, guildMgr } = MyServer.sdPlayer;
  if (channel === 'server') return `server_${playerInfo.serverId}`;
  return channel === 'guild' ? `guild_${guildMgr.guildId}` : channel;
}

export const isMine = ({ sender }: ImMsg): boolean => sender.playerId === MyServer.sdPlayer.playerId;

export function channelOf({ chatId, chatType }: ImMsg): string {
  if (chatType === E_ChatType.Group) return ['server', 'guild'].find((channel) => serverIdOf(channel) === chatId) ?? chatId;
  const { playerId } = MyServer.sdPlayer;
  return chatId.startsWith(`${playerId}_`) ? chatId.slice(playerId.length + 1) : chatId.slice(0, -playerId.length - 1);
}

/** Cards and invitations hold an object as JSON. They come from outside: null for anything else. */
export function readCard(content: string): Readonly<Record<string, unknown>> | null {
  try {
    const card: unknown = JSON.parse(content);
    return card && typeof card === 'object' ? (card as Record<string, unknown>) : null;
  } catch {
    return null;
  }
}

/** Invitations to what the player cannot enter yet, and cards that nobody can read, are passed over. */
export function isForMe({ content, contentType }: ImMsg): boolean {
  const isOpen = (feature: E_GameFeature): boolean => FeatureUnLockUtils.isFeatureUnlock(MyServer.sdPlayer, feature);
  if (contentType === E_ChatContentType.MeetingStar) return isOpen(E_GameFeature.MeetingStar);
  if (contentType !== E_ChatContentType.Card) return true;
  const card = readCard(content);
  return !!card && (card['param'] !== E_ServerActivityType.PVPChicken || isOpen(E_GameFeature.TimeExtreme));
}
