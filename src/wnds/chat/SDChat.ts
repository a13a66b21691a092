import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { isDev } from '../../api/net/settings';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_ChatContentType, E_ChatType, E_FriendListType, E_GameFeature, E_ServerActivityType } from '../../shared/enums';
import type { ImMsg } from '../../shared/protocols/serviceProto_imServer';
import { FriendUIUtils } from '../friend/FriendUIUtils';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import type { OtherPlayer } from '../utils/pages';
import { ChatLink } from './ChatLink';
import { isMine, isSame, markOf, readCard } from './messages';
import { WndChatMain } from './WndChatMain';

const { Group, Private } = E_ChatType;
const LOG_TRIES = 4;
/** So many letters may wait for somebody, and come again when his line breaks soon. */
const MOST_LETTERS = 1000;
/** After the sign-in, until the letters have come that had waited. */
const ARRIVAL_MS = 10 * E_Timer.Second;
/** Beside these, whoever the player talks with is a channel of his own, named by his id. */
const GROUPS: readonly string[] = ['world', 'server', 'guild'];
const NAMES: Readonly<Record<string, string>> = { world: '世界', system: '系统', private: '私聊', server: '本服', guild: '俱乐部' };

const isBlocked = ({ playerId }: OtherPlayer): boolean => FriendUIUtils.isIn(E_FriendListType.Block, playerId);
const storageKey = (): string => `private_chat_list_${MyServer.sdPlayer.playerId}`;
const readKey = (): string => `private_chat_read_${MyServer.sdPlayer.playerId}`;
/** On the device: marks of the letters that the player has read. Earlier releases kept, by partner, when the latest was said. */
const readKept = (): Readonly<Record<string, unknown>> | null => readCard(Loader.getLocalStorage(readKey()) ?? '');
const marksIn = (kept: unknown): string[] => (Array.isArray(kept) ? kept : []);
/** Another page of the player may have added some. */
const keepMarks = (marks: readonly string[]): void =>
  Loader.setLocalStorage(readKey(), JSON.stringify([...new Set([...marksIn(readKept()), ...marks])].slice(-MOST_LETTERS)));

/** What is said where the player listens, whom he talks with, and what he has not read yet. */
export class SDChat {
  /** When a channel first shows, older messages are let go. */
  static readonly MAX_MSG_COUNT = 100;
  static readonly MAX_PRIVATE_CHAT_COUNT = 10;
  /** By channel, oldest first. Channels that the player has not looked into since the last login there have none. */
  static readonly msgListMap = new Map<string, ImMsg[]>();
  /** Only channels with something unread are in it. */
  static readonly unReadMsgNumMap = new Map<string, number>();

  /** The main screen asks in every frame. */
  static getUnreadCount(): number {
    let sum = 0;
    for (const count of SDChat.unReadMsgNumMap.values()) sum += count;
    return sum;
  }

  /** Whom the player has talked with, the latest first. */
  static readonly privateChatList: OtherPlayer[] = [];
  private static privateChatPlayerId = '';
  /**
   * Marks of the latest letters, each with its channel, or without one when it was read before this page began. A line that comes back
   * may bring them again, and so may a server that never heard of the reading. Its clock may go back: times tell nothing of the order.
   */
  private static readonly heard = new Map<string, string>();
  /** What an earlier release has kept, until the letters have come that had waited. */
  private static readUntil: ReturnType<typeof readKept> = null;
  /** By channel: the connection on which its history is on the way. */
  private static readonly inReqLogMap = new Map<string, object>();
  private static readonly link = new ChatLink(SDChat.signedIn, SDChat.receive);

  static init(): void {
    for (const map of [SDChat.msgListMap, SDChat.unReadMsgNumMap, SDChat.inReqLogMap]) map.clear();
    const { playerId } = MyServer.sdPlayer;
    if (SDChat.privateChatPlayerId !== playerId) {
      SDChat.privateChatPlayerId = playerId;
      SDChat.readPrivateList();
      SDChat.heard.clear();
    }
    const kept = readKept();
    SDChat.readUntil = Array.isArray(kept) ? null : kept;
    for (const mark of marksIn(kept)) SDChat.heard.set(mark, '');
    SDChat.dropBlocked();
    SDChat.link.restart();
  }

  static destroy(): void {
    SDChat.link.drop();
  }

  // ---- channels ----

  static getChannelName(channel: string): string {
    return NAMES[channel] ?? '神秘';
  }

  static getChannelType(channel: string): E_ChatType {
    return channel === 'private' ? Private : Group;
  }

  static getGroupChannelSeverId(channel: string): string {
    const { playerInfo, guildMgr } = MyServer.sdPlayer;
    if (channel === 'server') return `server_${playerInfo.serverId}`;
    return channel === 'guild' ? `guild_${guildMgr.guildId}` : channel;
  }

  static getGroupChannelClientId(chatId: string): string {
    return GROUPS.find((channel) => SDChat.getGroupChannelSeverId(channel) === chatId) ?? chatId;
  }

  /** A private talk is named by both players, whose ids may hold the "_" that joins them. */
  static getMsgChannelClientId({ chatId, chatType }: ImMsg): string {
    if (chatType === Group) return SDChat.getGroupChannelClientId(chatId);
    const { playerId } = MyServer.sdPlayer;
    return chatId.startsWith(`${playerId}_`) ? chatId.slice(playerId.length + 1) : chatId.slice(0, -playerId.length - 1);
  }

  static markRead(channel: string): void {
    if (!SDChat.unReadMsgNumMap.delete(channel)) return;
    const marks = [...SDChat.heard].flatMap(([mark, from]) => (from === channel ? mark : []));
    if (marks.length) keepMarks(marks);
  }

  /** Channels that the player cannot open would keep their badge for ever. */
  static forgetHidden(): void {
    const shown = ['world', ...(MyServer.sdPlayer.guildMgr.guildId ? ['guild'] : []), ...SDChat.privateChatList.map((one) => one.playerId)];
    for (const channel of SDChat.unReadMsgNumMap.keys()) if (!shown.includes(channel)) SDChat.markRead(channel);
  }

  /** What was said in one guild is not shown in the next. */
  static changeGuild(): void {
    SDChat.msgListMap.delete('guild');
    SDChat.markRead('guild');
    WndChatMain.dropGuildDraft();
  }

  // ---- messages ----

  static sendMsg(channel: string, content: string, playerId = ''): void {
    const chatType = SDChat.getChannelType(channel);
    SDChat.link.send({ chatType, toId: chatType === Private ? playerId : SDChat.getGroupChannelSeverId(channel), content });
  }

  static isSending(content: string): boolean {
    return SDChat.link.isSending(content);
  }

  /** Brings what was said before. The chat server's sign-in makes good what was asked for too early. */
  static async reqChatLog(chatType: E_ChatType, channel: string, tries = LOG_TRIES): Promise<void> {
    const { inReqLogMap, link } = SDChat;
    const { client } = link;
    if (!client || inReqLogMap.get(channel) === client) return;
    inReqLogMap.set(channel, client);
    const reply = await client.callApi('ImFindChatLog', { chatType, toId: SDChat.getGroupChannelSeverId(channel) });
    // The line was lost, or the partner was closed meanwhile.
    if (inReqLogMap.get(channel) !== client) return;
    inReqLogMap.delete(channel);
    if (!reply.isSucc) {
      if (tries > 1) SDChat.reqChatLog(chatType, channel, tries - 1);
      else console.warn(`获取聊天记录失败：${chatType}; ${channel}`);
      return;
    }
    SDChat.msgListMap.set(channel, []);
    for (const message of reply.res.chatLog.toReversed()) if (!SDChat.isSkipMsg(message)) SDChat.recvMsg({ ...message, chatType }, false);
    IAsync.dispatch(E_AsyncEvent.ChatLogUpdate, chatType, channel, true);
  }

  /** Invitations to what the player cannot enter yet, and cards that nobody can read, are passed over. */
  static isSkipMsg({ content, contentType }: ImMsg): boolean {
    const isLocked = (feature: E_GameFeature): boolean => !isUnlocked(feature);
    if (contentType === E_ChatContentType.MeetingStar) return isLocked(E_GameFeature.MeetingStar);
    if (contentType !== E_ChatContentType.Card) return false;
    const card = readCard(content);
    return !card || (card['param'] === E_ServerActivityType.PVPChicken && isLocked(E_GameFeature.TimeExtreme));
  }

  private static signedIn(): void {
    if (SDChat.readUntil) ITimer.once(ARRIVAL_MS, SDChat, SDChat.forgetTimes);
    const wnd = WndMgr.getWindowsByClass(WndChatMain);
    if (!wnd) SDChat.msgListMap.clear();
    for (const channel of new Set([...SDChat.msgListMap.keys(), ...(wnd?.panes.keys() ?? [])]))
      SDChat.reqChatLog(GROUPS.includes(channel) ? Group : Private, channel);
  }

  private static forgetTimes(): void {
    SDChat.readUntil = null;
    keepMarks([]);
  }

  private static receive(message: ImMsg): void {
    if (isDev()) console.log(`ImMsg msg:${JSON.stringify(message)}`);
    if (SDChat.isSkipMsg(message) || (message.chatType === Private && SDChat.wasHeard(message))) return;
    const channel = SDChat.getMsgChannelClientId(message);
    SDChat.recvMsg(message, true);
    if (!isMine(message)) SDChat.unReadMsgNumMap.set(channel, (SDChat.unReadMsgNumMap.get(channel) ?? 0) + 1);
    IAsync.dispatch(E_AsyncEvent.AddChatMsg, message.chatType === Private ? 'private' : channel, message);
  }

  /** Whether the player has heard the letter since the page began, or had read it before. From now on he has. */
  private static wasHeard(message: ImMsg): boolean {
    const { heard, readUntil } = SDChat;
    const mark = markOf(message);
    if (heard.has(mark)) return true;
    const channel = SDChat.getMsgChannelClientId(message);
    heard.set(mark, channel);
    for (const old of [...heard.keys()].slice(0, -MOST_LETTERS)) heard.delete(old);
    const wasRead = message.createTime <= Number(readUntil?.[channel]);
    if (wasRead) keepMarks([mark]);
    return wasRead;
  }

  /** Live messages are those that were pushed; the others come with a history. */
  private static recvMsg(message: ImMsg, isLive: boolean): void {
    const channel = SDChat.getMsgChannelClientId(message);
    const { msgListMap } = SDChat;
    if (message.chatType === Private && !isMine(message)) {
      const isFirst = !msgListMap.has(channel);
      if (isFirst) msgListMap.set(channel, []);
      SDChat.addToPrivateChat(message.sender);
      // The history brings this message, too.
      if (isFirst && isLive) {
        SDChat.reqChatLog(Private, channel);
        return;
      }
    }
    const list = msgListMap.get(channel);
    if (isLive && list?.some((one) => isSame(one, message))) return;
    list?.push(message);
    if (isLive) IAsync.dispatch(E_AsyncEvent.ChatLogUpdate, message.chatType, channel, false);
  }

  // ---- partners ----

  static getPrivateChatIndex(playerId: string | undefined): number {
    return SDChat.privateChatList.findIndex((one) => one.playerId === playerId);
  }

  static addToPrivateChat(player: OtherPlayer | null): void {
    if (!player || isBlocked(player)) return;
    const place = SDChat.getPrivateChatIndex(player.playerId);
    if (place >= 0) {
      SDChat.privateChatList[place] = player;
      return;
    }
    SDChat.privateChatList.unshift(player);
    SDChat.savePrivateList();
    IAsync.dispatch(E_AsyncEvent.AddChatPrivate, player);
  }

  /** Nobody could find what was not read from a partner who is not listed any more, and his history would bring him back. */
  static removePartner(place: number): void {
    for (const { playerId } of SDChat.privateChatList.splice(place, 1)) {
      SDChat.markRead(playerId);
      SDChat.msgListMap.delete(playerId);
      SDChat.inReqLogMap.delete(playerId);
    }
  }

  /** Nobody talks with whom he has blocked. Until `init` the list is that of the account before. */
  static dropBlocked(): void {
    const { privateChatList: list, privateChatPlayerId } = SDChat;
    if (privateChatPlayerId !== MyServer.sdPlayer.playerId || !list.some(isBlocked)) return;
    for (let place = list.length - 1; place >= 0; place--) if (isBlocked(list[place])) SDChat.removePartner(place);
    SDChat.savePrivateList();
  }

  /** Whom the player talks with never makes room for others. */
  static savePrivateList(): void {
    const { privateChatList: list } = SDChat;
    while (list.length > SDChat.MAX_PRIVATE_CHAT_COUNT) SDChat.removePartner(list.findLastIndex((one) => !WndChatMain.isChosen(one)));
    Loader.setLocalStorage(storageKey(), JSON.stringify(SDChat.privateChatList));
  }

  /** What cannot be read counts as nobody. */
  private static readPrivateList(): void {
    const stored = readCard(Loader.getLocalStorage(storageKey()) ?? '');
    const isPartner = (one: unknown): one is OtherPlayer => typeof (one as OtherPlayer | null)?.playerId === 'string';
    const partners = Array.isArray(stored) ? stored.filter(isPartner) : [];
    SDChat.privateChatList.splice(0, Infinity, ...partners.slice(0, SDChat.MAX_PRIVATE_CHAT_COUNT));
  }
}
