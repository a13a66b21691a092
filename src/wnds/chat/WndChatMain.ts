// Talks with everybody, with the guild, and with other players alone.

import { IAsync } from '../../api/event/IAsync';
import { isDev } from '../../api/net/settings';
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SensitiveWord } from '../../api/utils/SensitiveWord';
import { MyServer } from '../../data/MyServer';
import { E_GuildMgr, GuildMgr } from '../../data/struct/guild';
import { EditBox, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_ChatType, E_RedPointType } from '../../shared/enums';
import { ImConstant } from '../../shared/server_data/SDConstant';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { showPerson } from '../kit/person';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { singly } from '../kit/unhurried';
import { type OtherPlayer, pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { ChatPane } from './ChatPane';
import { SDChat } from './SDChat';

const PRIVATE = 'private';

export class WndChatMain extends PrefabUIWnd {
  // Where the player was, and what he had not sent yet.
  private static lastSelectChannel = 'world';
  private static lastSelectPlayer: OtherPlayer | null = null;
  private static lastEditWord = '';
  /** By channel; partners are channels of their own. */
  readonly panes = new Map<string, ChatPane>();
  private tabs: Tabs<string> | null = null;
  /** There once the private page was built. */
  private partners: ItemCells<OtherPlayer> | null = null;

  /** The next login begins with nothing. */
  static forget(): void {
    WndChatMain.lastSelectChannel = 'world';
    WndChatMain.lastSelectPlayer = null;
    WndChatMain.lastEditWord = '';
  }

  /** The window may have closed before the words were out. */
  static dropDraft(sent: string): void {
    if (SensitiveWord.filterText(WndChatMain.lastEditWord) === sent) WndChatMain.lastEditWord = '';
  }

  /** What was meant for the club is neither for everybody nor for the next one. */
  static dropGuildDraft(): void {
    if (WndChatMain.lastSelectChannel === 'guild') WndChatMain.lastEditWord = '';
  }

  static isChosen({ playerId }: OtherPlayer): boolean {
    return playerId === WndChatMain.lastSelectPlayer?.playerId;
  }

  override init(channel = WndChatMain.lastSelectChannel, partner = WndChatMain.lastSelectPlayer): void {
    this.goTo(channel, partner);
    SDChat.forgetHidden();
    IAsync.on(E_AsyncEvent.GotoTalkToPlayer, this, (player) => this.talkTo(player));
    this.loadUIPrefab('ui/chat/wnd_chat_main');
  }

  /** Under another screen nobody would see it. */
  private talkTo(player: OtherPlayer): void {
    if (pages.chat.isOnTop()) this.goTo(PRIVATE, player);
    else {
      this.close();
      WndChatMain.open(PRIVATE, player);
    }
  }

  /** What is not built yet begins there when it is. */
  private goTo(channel: string, partner: OtherPlayer | null): void {
    // Of the one who was chosen last the list may have heard since.
    if (partner !== WndChatMain.lastSelectPlayer || SDChat.getPrivateChatIndex(partner?.playerId) < 0) SDChat.addToPrivateChat(partner);
    WndChatMain.lastSelectChannel = channel;
    this.tabs?.open(channel);
    if (this.partners) this.choose(partner);
    else WndChatMain.lastSelectPlayer = partner;
  }

  override initPrefabUI(): void {
    closable(this);
    const input = this.need('input', EditBox);
    input.maxLength = ImConstant.ContentLengthMax;
    input.text = WndChatMain.lastEditWord;
    const hasGuild = (): boolean => !!MyServer.sdPlayer.guildMgr.guildId;
    if (WndChatMain.lastSelectChannel === 'guild' && !hasGuild()) WndChatMain.lastSelectChannel = 'world';
    const tabs = ['world', 'guild', PRIVATE].map((key) => ({
      key,
      button: `tab_${key}`,
      page: `page_${key}`,
      build: (page: SceneNode) => (key === PRIVATE ? this.initPrivateModeChat(page) : this.initWorldModeChat(key, page)),
    }));
    RedPointUtils.setRedPoint(this.need('tab_private'), [[E_RedPointType.ChatUnReadPrivateMsg]]);
    this.tabs = new Tabs(this, tabs, tabs.find(({ key }) => key === WndChatMain.lastSelectChannel)?.key, (key) => {
      WndChatMain.lastSelectChannel = key;
      this.showInput();
    });
    // He may come into a guild, or be removed from it, while he talks.
    const showGuild = (): void => {
      fill(this, { tab_guild: hasGuild() });
      if (hasGuild() || this.tabs?.key !== 'guild') return;
      // What was meant for the club is not for everybody.
      input.text = '';
      this.tabs.open('world');
    };
    follow(this, showGuild, [GuildMgr, E_GuildMgr.GUILD_ID]);

    const words = (): string => SensitiveWord.filterText(input.text.trim());
    fill(this, { btn_send: () => this.send(words()) });
    input.onEnter(() => {
      if (!words()) return;
      this.send(words());
      // Whoever talks by keyboard goes on talking.
      input.focus();
    });
    input.isDone = () => SDChat.isSending(words());
    // A message that gets lost on the way is still there to be sent again.
    IAsync.on(E_AsyncEvent.ChatSendSuccess, this, (content) => {
      if (words() === content) input.text = '';
    });
  }

  private send(words: string): void {
    if (words) SDChat.sendMsg(WndChatMain.lastSelectChannel, words, WndChatMain.lastSelectPlayer?.playerId);
  }

  private showInput(): void {
    fill(this, { enter_layer: WndChatMain.lastSelectChannel !== PRIVATE || !!WndChatMain.lastSelectPlayer });
  }

  private initWorldModeChat(channel: string, page: SceneNode): void {
    if (isDev()) console.log(`初始化群聊频道类型：${channel}`);
    this.createChannelMsg(E_ChatType.Group, channel, page);
  }

  private createChannelMsg(chatType: E_ChatType, channel: string, box: SceneNode): void {
    this.panes.set(channel, new ChatPane(box, this.need('speakers'), chatType, channel));
  }

  // ---- partners ----

  private initPrivateModeChat(page: SceneNode): void {
    if (isDev()) console.log(`初始化私聊频道类型：${PRIVATE}`);
    const strip = NodeUtils.need(page, 'target_bg');
    const { isChosen } = WndChatMain;
    const isSingle = singly();
    const draw = (cell: SceneNode, player: OtherPlayer): void => {
      showPerson(cell, player, '神秘人', false);
      fill(cell, {
        select_flag: isChosen(player),
        chat_close: () => isSingle() && this.remove(player),
        '': () => (isChosen(player) ? pages.player.open(player) : this.choose(player)),
      });
      // The usual corner has the closing button.
      RedPointUtils.setRedPoint(cell, [[E_RedPointType.ChatUnReadPrivateMsg, player.playerId]], 0, 5, -40, 54);
    };
    const options = { vertical: false, cellDx: 8, paddingLeft: 10 };
    this.partners = rows(strip, 'scroll_view_root', 'player_head', () => SDChat.privateChatList, draw, options);
    follow(strip, () => this.choose(WndChatMain.lastSelectPlayer), E_AsyncEvent.AddChatPrivate);
    onChange(strip, () => this.choose(WndChatMain.lastSelectPlayer, false), E_AsyncEvent.FriendListUpdate);
    // He may have another name by now.
    IAsync.on(E_AsyncEvent.AddChatMsg, strip, (channel) => channel === PRIVATE && this.partners?.show(SDChat.privateChatList));
  }

  /** Without a wish, or when that one is not listed any more: the first. The strip moves to him, unless he stays and `isMoving` is false. */
  private choose(wish: OtherPlayer | null, isMoving = true): void {
    const list = SDChat.privateChatList;
    const former = WndChatMain.lastSelectPlayer;
    const place = Math.max(SDChat.getPrivateChatIndex(wish?.playerId), 0);
    const partner = list.at(place) ?? null;
    const page = this.need('page_private');
    const talks = NodeUtils.need(page, 'msg_content');
    WndChatMain.lastSelectPlayer = partner;
    // What was meant for somebody who is gone is not for the next one.
    const isGone = !!former && SDChat.getPrivateChatIndex(former.playerId) < 0;
    if (isGone && WndChatMain.lastSelectChannel === PRIVATE) this.need('input', EditBox).text = '';
    if (partner && !this.panes.has(partner.playerId)) {
      const box = NodeUtils.instantiate(NodeUtils.need(talks, 'pane'));
      talks.addChild(box);
      this.createChannelMsg(E_ChatType.Private, partner.playerId, box);
    }
    for (const [channel, { box }] of this.panes) {
      if (box.parent !== talks) continue;
      box.active = channel === partner?.playerId;
      if (SDChat.getPrivateChatIndex(channel) >= 0) continue;
      box.destroy();
      this.panes.delete(channel);
    }
    this.partners?.show(list);
    if (partner && (isMoving || isGone)) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(page, 'scroll_view_root'), place);
    fill(page, { no_msg_tip: !partner });
    this.showInput();
  }

  /** The one who takes his place in the strip is chosen, or else the one before him. */
  private remove({ playerId }: OtherPlayer): void {
    const list = SDChat.privateChatList;
    const place = SDChat.getPrivateChatIndex(playerId);
    if (place < 0) return;
    SDChat.removePartner(place);
    this.choose(list[place] ?? list.at(-1) ?? null);
  }

  override destroy(): boolean {
    if (this.prefabUINode && !this.destroyed) {
      WndChatMain.lastEditWord = this.need('input', EditBox).text.trim();
      SDChat.savePrivateList();
    }
    return super.destroy();
  }
}
