// Talks with everybody, with the guild, and with other players alone.

import { IAsync } from '../../api/event/IAsync';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { EditBox, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_RedPointType } from '../../shared/enums';
import { ImConstant } from '../../shared/server_data/SDConstant';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { showPerson } from '../kit/person';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { type OtherPlayer, pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { ChatPane } from './ChatPane';
import { SDChat } from './SDChat';

const PRIVATE = 'private';

export class WndChatMain extends PrefabUIWnd {
  /** Where the player was, and what he had not sent yet. */
  private static left: { channel?: string; partner?: OtherPlayer | null; words?: string } = {};
  /** By channel; partners are channels of their own. */
  readonly panes = new Map<string, ChatPane>();
  private channel = '';
  private partner: OtherPlayer | null = null;
  private showPartners = (): unknown => null;

  /** The next login begins with nothing. */
  static forget(): void {
    WndChatMain.left = {};
  }

  override init(channel = WndChatMain.left.channel, partner = WndChatMain.left.partner ?? null): void {
    SDChat.addToPrivateChat(partner);
    SDChat.forgetHidden();
    this.partner = partner;
    this.loadUIPrefab('ui/chat/wnd_chat_main', () => this.show(channel));
  }

  private show(channel?: string): void {
    closable(this);
    const hasGuild = !!MyServer.sdPlayer.guildMgr.guildId;
    const group = (key: string) => ({
      key,
      button: `tab_${key}`,
      page: `page_${key}`,
      build: (page: SceneNode) => this.addPane(key, page),
    });
    const tabs = [
      group('world'),
      ...(hasGuild ? [group('guild')] : []),
      { key: PRIVATE, button: 'tab_private', page: 'page_private', build: (page: SceneNode) => this.buildPrivate(page) },
    ];
    fill(this, { tab_guild: hasGuild, page_guild: false });
    const start = tabs.find(({ key }) => key === channel)?.key;
    const opened = new Tabs(this, tabs, start, (key) => {
      this.channel = key;
      this.showInput();
    });

    const input = this.need('input', EditBox);
    input.maxLength = ImConstant.ContentLengthMax;
    input.text = WndChatMain.left.words ?? '';
    fill(this, { btn_send: () => this.send(input.text.trim()) });
    // A message that gets lost on the way is still there to be sent again.
    IAsync.on(E_AsyncEvent.ChatSendSuccess, this.need('input'), (content) => {
      if (input.text.trim() === content) input.text = '';
    });
    IAsync.on(E_AsyncEvent.GotoTalkToPlayer, this.need('input'), (player) => {
      SDChat.addToPrivateChat(player);
      opened.open(PRIVATE);
      this.choose(player);
    });
  }

  private send(words: string): void {
    const channel = this.channel === PRIVATE ? this.partner?.playerId : this.channel;
    if (words && channel) SDChat.sendMsg(channel, words);
  }

  private showInput(): void {
    fill(this, { enter_layer: this.channel !== PRIVATE || !!this.partner });
  }

  private addPane(channel: string, box: SceneNode): void {
    this.panes.set(channel, new ChatPane(box, this.need('speakers'), channel));
  }

  // ---- partners ----

  private buildPrivate(page: SceneNode): void {
    const list = SDChat.privateChatList;
    const strip = NodeUtils.need(page, 'target_bg');
    const draw = (cell: SceneNode, player: OtherPlayer): void => {
      const isChosen = player.playerId === this.partner?.playerId;
      showPerson(cell, player, '神秘人', false);
      fill(cell, {
        ...{ select_flag: isChosen, chat_close: () => this.remove(player) },
        '': () => (player.playerId === this.partner?.playerId ? pages.player.open(player) : this.choose(player)),
      });
      RedPointUtils.setRedPoint(cell, [[E_RedPointType.ChatUnReadPrivateMsg, player.playerId]]);
    };
    const cells = rows(strip, 'scroll_view_root', 'player_head', () => list, draw, { vertical: false, cellDx: 15, paddingLeft: 10 });
    this.showPartners = () => {
      cells.show(list);
      const place = list.findIndex(({ playerId }) => playerId === this.partner?.playerId);
      if (place >= 0) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(strip, 'scroll_view_root'), place);
      return fill(page, { no_msg_tip: !list.length });
    };
    onChange(strip, () => this.choose(this.partner), E_AsyncEvent.AddChatPrivate);
    this.choose(this.partner);
  }

  /** Without a wish, or when that one is not listed any more: the first. */
  private choose(wish: OtherPlayer | null): void {
    const list = SDChat.privateChatList;
    const partner = list.find(({ playerId }) => playerId === wish?.playerId) ?? list[0] ?? null;
    this.partner = partner;
    const page = this.need('page_private');
    if (partner && !this.panes.has(partner.playerId)) {
      const box = NodeUtils.instantiate(NodeUtils.need(page, 'pane'));
      NodeUtils.need(page, 'msg_content').addChild(box);
      this.addPane(partner.playerId, box);
    }
    for (const [channel, { box }] of this.panes) if (box.parent?.name === 'msg_content') box.active = channel === partner?.playerId;
    this.showPartners();
    this.showInput();
  }

  private remove({ playerId }: OtherPlayer): void {
    const list = SDChat.privateChatList;
    const place = list.findIndex((one) => one.playerId === playerId);
    if (place < 0) return;
    SDChat.removePartner(place);
    this.panes.get(playerId)?.box.destroy();
    this.panes.delete(playerId);
    this.choose(playerId === this.partner?.playerId ? (list[place] ?? list.at(-1) ?? null) : this.partner);
  }

  override destroy(): boolean {
    if (this.prefabUINode && !this.destroyed) {
      WndChatMain.left = { channel: this.channel, partner: this.partner, words: this.need('input', EditBox).text.trim() };
      SDChat.savePrivateList();
    }
    return super.destroy();
  }
}

WndMgr.register(WndChatMain, E_WndPriority.Normal);
