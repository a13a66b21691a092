// The player's friends, with the gifts that they send each other, and those who would like to be friends.

import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDConstant } from '../../data/excel';
import type { SceneNode } from '../../engine';
import {
  E_AsyncEvent,
  E_ConstantParam,
  E_FriendAction,
  E_FriendListType,
  E_GameFeature,
  E_RedPointType,
  E_TaskType,
} from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { singly } from '../kit/unhurried';
import { weakNode } from '../new_guide/guideNodes';
import type { OtherPlayer } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { FRIEND_ROWS, FriendUIUtils } from './FriendUIUtils';
import { WndFriendAddPlayer } from './WndFriendAddPlayer';
import { WndFriendBlack } from './WndFriendBlack';

const { Friend, Invite } = E_FriendListType;
const { AddPass, AddReject, SendGift, RecvGift, OnClickRecvAndSend } = E_FriendAction;
const { FriendCanRecvGift, FriendCanSendGift, FriendHaveChat, FriendInvite, ChatUnReadPrivateMsg } = E_RedPointType;
/**
 * Stands in for the limit of friends when the table has no such constant or has 0 there.
 */
const USUAL_LIMIT = 100;

export class WndFriendMain extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/friend/wnd_friend_main');
  }

  override initPrefabUI(): void {
    closable(this);
    // Nobody waits for this: the window first draws the lists of the last answer, and the new ones
    // arrive through FriendListUpdate.
    FriendUIUtils.load();
    const pages = [
      { key: Friend, button: 'tab_friend', page: 'page_friend', build: initGame },
      { key: Invite, button: 'tab_apply', page: 'page_apply', build: initApply },
    ];
    const tabs = new Tabs<E_FriendListType>(this, pages, Friend, (type) => this.show(type));
    // The key is read when the event comes, not now, so the number and the empty sign are those of
    // the tab open at that moment.
    onChange(this.need('page_bg'), () => this.show(tabs.key), E_AsyncEvent.FriendListUpdate);
    const [friends, applications, add] = ['tab_friend', 'tab_apply', 'btn_add_friend'].map((name) => this.need(name));
    RedPointUtils.setRedPoint(friends, [[FriendCanRecvGift], [FriendHaveChat]], E_GameFeature.Friend);
    RedPointUtils.setRedPoint(applications, [[FriendInvite]], E_GameFeature.Friend);
    fill(add, { '': () => WndFriendAddPlayer.open() });
    weakNode(add, [E_TaskType.FriendInvite], { outside: true });
    // The way to the gifts leads over the friends' tab first.
    let isTapped = false;
    // The hint on the tab goes away after the first tap, since its test then fails. The flag lives
    // as long as this window; the next one starts with the hint again.
    this.click('tab_friend', () => (isTapped = true));
    weakNode(friends, [E_TaskType.FriendGiftVitality], { outside: true, test: () => !isTapped });
  }

  private show(type: E_FriendListType): void {
    const { friendListMap } = FriendUIUtils;
    const limit = CDConstant.getData(E_ConstantParam.FriendNum)?.param || USUAL_LIMIT;
    // Reads the map itself because `list` turns a missing list into an empty one. Before the first
    // answer this shows "-/100" with the usual limit, and with no friends "0/100".
    fill(this, {
      friend_num: `${friendListMap.get(Friend)?.length ?? '-'}/${limit}`,
      btn_add_friend: type === Friend,
    });
    // Here `list` is right: applicants who have just been answered no longer count, so the sign
    // appears as soon as the last one is dealt with. It also shows while the list hasn't arrived.
    fill(this.need(type === Friend ? 'page_friend' : 'page_apply'), { empty_flag: !FriendUIUtils.list(type).length });
  }
}

function initGame(page: SceneNode): void {
  const draw = (row: SceneNode, friend: OtherPlayer): void => {
    const { playerId, sendGiftTime = 0, getGiftTime = 0, recvGiftTime = 0 } = friend;
    // A gift waits if it has been given and not yet taken; a missing time counts as 0.
    const canTake = getGiftTime > 0 && !recvGiftTime;
    const isSent = TimerUtils.isSameDay(sendGiftTime);
    FriendUIUtils.showPlayerInfo(row, friend);
    // Exactly one of `btn_take`, `btn_send` and `sent` shows, and taking comes first: with a gift
    // waiting, a friend who was sent one today still has `btn_take`, and `sent` appears once it is
    // taken. Neither button needs a guard, because `act` drops the same action for the same friend
    // until the lists have been loaded again.
    fill(row, {
      btn_take: [canTake, () => FriendUIUtils.act(playerId, RecvGift)],
      btn_send: [!canTake && !isSent, () => FriendUIUtils.act(playerId, SendGift)],
      sent: !canTake && isSent,
      btn_chat: () => IAsync.dispatch(E_AsyncEvent.GotoTalkToPlayer, friend),
    });
    RedPointUtils.setRedPoint(NodeUtils.need(row, 'btn_chat'), [[ChatUnReadPrivateMsg, playerId]]);
  };
  rows(page, 'scroll_view_root', 'item_prefab', () => FriendUIUtils.list(Friend), draw, FRIEND_ROWS);
  const all = NodeUtils.need(page, 'btn_all');
  // The answer to all friends at once goes through the same `act`, so a second tap is dropped
  // while the first is pending.
  fill(page, { btn_all: () => FriendUIUtils.act('', OnClickRecvAndSend), btn_black: () => WndFriendBlack.open() });
  RedPointUtils.setRedPoint(all, [[FriendCanRecvGift], [FriendCanSendGift]]);
  weakNode(all, [E_TaskType.FriendGiftVitality], { outside: true });
}

function initApply(page: SceneNode): void {
  // Agreeing and refusing share this guard across all rows. The row itself vanishes at once,
  // because `act` marks the applicant before it asks the server and `list` leaves out whoever is
  // marked.
  const isSingle = singly();
  const draw = (row: SceneNode, player: OtherPlayer): void => {
    FriendUIUtils.showPlayerInfo(row, player);
    fill(row, {
      btn_agree: () => isSingle() && FriendUIUtils.act(player.playerId, AddPass),
      btn_refuse: () => isSingle() && FriendUIUtils.act(player.playerId, AddReject),
    });
  };
  rows(page, 'scroll_view_root', 'item_prefab', () => FriendUIUtils.list(Invite), draw, FRIEND_ROWS);
}
