import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_ChatType } from '../../shared/enums';
import type { ImMsg } from '../../shared/protocols/serviceProto_imServer';
import type { OtherPlayer } from '../utils/pages';
import { ChatLink } from './ChatLink';
import { channelOf, isForMe, isMine, serverIdOf, typeOf } from './messages';
import { WndChatMain } from './WndChatMain';

const LOG_TRIES = 4;

/** What is said where the player listens, whom he talks with, and what he has not read yet. */
export class SDChat {
  static readonly MAX_PRIVATE_CHAT_COUNT = 10;
  /** By channel, oldest first. Channels that the player has not looked into since the last login there have none. */
  static readonly msgListMap = new Map<string, ImMsg[]>();
  static readonly unReadMsgNumMap = new Map<string, number>();
  /** Whom the player has talked with, the latest first. */
  static readonly privateChatList: OtherPlayer[] = [];
  private static privateChatPlayerId = '';
  private static readonly loading = new Map<string, object>();
  private static readonly link = new ChatLink(SDChat.signedIn, SDChat.receive);

  static init(): void {
    for (const map of [SDChat.msgListMap, SDChat.unReadMsgNumMap, SDChat.loading]) map.clear();
    const { playerId } = MyServer.sdPlayer;
    if (SDChat.privateChatPlayerId !== playerId) {
      SDChat.privateChatPlayerId = playerId;
      SDChat.privateChatList.splice(0, Infinity, ...readPartners());
    }
    SDChat.link.restart();
  }

  static destroy(): void {
    SDChat.link.drop();
  }

  static sendMsg(channel: string, content: string): void {
    SDChat.link.send({ chatType: typeOf(channel), toId: serverIdOf(channel), content });
  }

  static markRead(channel: string): void {
    SDChat.unReadMsgNumMap.delete(channel);
  }

  /** Brings what was said before. The chat server's sign-in makes good what was asked for too early. */
  static async reqChatLog(channel: string, tries = LOG_TRIES): Promise<void> {
    const { client } = SDChat.link;
    if (!client || SDChat.loading.get(channel) === client) return;
    SDChat.loading.set(channel, client);
    const chatType = typeOf(channel);
    const reply = await client.callApi('ImFindChatLog', { chatType, toId: serverIdOf(channel) });
    if (SDChat.loading.get(channel) === client) SDChat.loading.delete(channel);
    if (!reply.isSucc) {
      if (tries > 1) SDChat.reqChatLog(channel, tries - 1);
      else console.warn(`no history of ${channel}`);
      return;
    }
    SDChat.msgListMap.set(channel, []);
    for (const message of reply.res.chatLog.reverse()) if (isForMe(message)) SDChat.keep({ ...message, chatType });
    IAsync.dispatch(E_AsyncEvent.ChatLogUpdate, chatType, channel, true);
  }

  static addToPrivateChat(player: OtherPlayer | null): void {
    if (!player) return;
    const list = SDChat.privateChatList;
    const place = list.findIndex(({ playerId }) => playerId === player.playerId);
    if (place >= 0) {
      list[place] = player;
      return;
    }
    list.unshift(player);
    SDChat.savePrivateList();
    IAsync.dispatch(E_AsyncEvent.AddChatPrivate, player);
  }

  /** Nobody could find what was not read from a partner who is not listed any more. */
  static removePartner(place: number): void {
    for (const { playerId } of SDChat.privateChatList.splice(place, 1)) SDChat.markRead(playerId);
  }

  static savePrivateList(): void {
    while (SDChat.privateChatList.length > SDChat.MAX_PRIVATE_CHAT_COUNT) SDChat.removePartner(SDChat.MAX_PRIVATE_CHAT_COUNT);
    Loader.setLocalStorage(storageKey(), JSON.stringify(SDChat.privateChatList));
  }

  /** Nothing is sent with a number of its own. */
  static isSame(a: ImMsg, b: ImMsg): boolean {
    return a.createTime === b.createTime && a.content === b.content && a.sender.playerId === b.sender.playerId;
  }

  /** Channels that the player cannot open would keep their badge for ever. */
  static forgetHidden(): void {
    const shown = ['world', ...(MyServer.sdPlayer.guildMgr.guildId ? ['guild'] : []), ...SDChat.privateChatList.map((one) => one.playerId)];
    for (const channel of SDChat.unReadMsgNumMap.keys()) if (!shown.includes(channel)) SDChat.markRead(channel);
  }

  private static signedIn(): void {
    const wnd = WndMgr.getWindowsByClass(WndChatMain);
    if (wnd) for (const channel of new Set([...SDChat.msgListMap.keys(), ...wnd.panes.keys()])) SDChat.reqChatLog(channel);
    else SDChat.msgListMap.clear();
  }

  private static receive(message: ImMsg): void {
    if (!isForMe(message)) return;
    const channel = channelOf(message);
    const isNew = SDChat.keep(message, true);
    if (!isMine(message)) SDChat.unReadMsgNumMap.set(channel, (SDChat.unReadMsgNumMap.get(channel) ?? 0) + 1);
    if (isNew) IAsync.dispatch(E_AsyncEvent.ChatLogUpdate, message.chatType, channel, false);
    IAsync.dispatch(E_AsyncEvent.AddChatMsg, message.chatType === E_ChatType.Private ? 'private' : channel, message);
  }

  /** Tells whether those who show the channel have to look. */
  private static keep(message: ImMsg, isLive = false): boolean {
    const channel = channelOf(message);
    const { msgListMap } = SDChat;
    if (message.chatType === E_ChatType.Private && !isMine(message)) {
      const isFirst = !msgListMap.has(channel);
      if (isFirst) msgListMap.set(channel, []);
      SDChat.addToPrivateChat(message.sender);
      // The history brings this message, too.
      if (isFirst && isLive) {
        SDChat.reqChatLog(channel);
        return false;
      }
    }
    const list = msgListMap.get(channel);
    if (isLive && list?.some((one) => SDChat.isSame(one, message))) return false;
    list?.push(message);
    return true;
  }
}

const storageKey = (): string => `private_chat_list_${MyServer.sdPlayer.playerId}`;

/** What cannot be read counts as nobody. */
function readPartners(): OtherPlayer[] {
  try {
    const stored: unknown = JSON.parse(Loader.getLocalStorage(storageKey()) || '[]');
    const isPartner = (one: unknown): one is OtherPlayer => typeof (one as OtherPlayer | null)?.playerId === 'string';
    return Array.isArray(stored) ? stored.filter(isPartner).slice(0, SDChat.MAX_PRIVATE_CHAT_COUNT) : [];
  } catch {
    return [];
  }
}
