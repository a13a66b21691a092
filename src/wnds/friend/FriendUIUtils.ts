// The player's friends, who wants to become one, and whom he has blocked, as the server told last.
import { IAsync } from '../../api/event/IAsync';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, type E_FriendAction, E_FriendListType } from '../../shared/enums';
import { fill } from '../kit/fill';
import { showPerson } from '../kit/person';
import { claim, lookUp, lookUpQuietly } from '../kit/requests';
import type { OtherPlayer } from '../utils/pages';

const { Friend, Invite, Block } = E_FriendListType;
export const FRIEND_ROWS = { on: [E_AsyncEvent.FriendListUpdate], paddingTop: 10, cellDy: 15, panel: 'main_box' } as const;

export class FriendUIUtils {
  /** A list may be missing until the server has answered. */
  static readonly friendListMap = new Map<E_FriendListType, readonly OtherPlayer[]>();
  /** Gifts sent today, and how many there can be. */
  static giftSendCount = 0;
  static readonly GIFT_SEND_MAX_COUNT = 20;
  /** What the player has just done, by whom it was about, until the lists tell what came of it. */
  private static readonly acted = new Map<string, E_FriendAction>();

  /** Who has applied, or is blocked, leaves his list at once with whatever is done about him. */
  static list(type: E_FriendListType): readonly OtherPlayer[] {
    const people = FriendUIUtils.friendListMap.get(type) ?? [];
    return type === Friend ? people : people.filter(({ playerId }) => !FriendUIUtils.acted.has(playerId));
  }

  static isIn(type: E_FriendListType, playerId: string): boolean {
    return FriendUIUtils.list(type).some((player) => player.playerId === playerId);
  }

  /** Nothing of one login reaches the next. */
  static reset(): void {
    FriendUIUtils.friendListMap.clear();
    FriendUIUtils.acted.clear();
    FriendUIUtils.giftSendCount = 0;
    FriendUIUtils.renew();
  }

  /** Nobody has asked for it. */
  static renew(): void {
    FriendUIUtils.load(lookUpQuietly);
  }

  static async load(question = lookUp): Promise<void> {
    const player = MyServer.sdPlayer;
    const answer = await question('friend/GetFriendList', {});
    if (!answer || player !== MyServer.sdPlayer) return;
    const { friendListMap } = FriendUIUtils;
    friendListMap.set(Friend, [...answer.friendList].sort(bySeen));
    friendListMap.set(Invite, answer.inviteList);
    friendListMap.set(Block, answer.blockList);
    FriendUIUtils.giftSendCount = answer.sendGiftCount;
    FriendUIUtils.tell();
  }

  private static tell(): void {
    for (const type of FriendUIUtils.friendListMap.keys()) IAsync.dispatch(E_AsyncEvent.FriendListUpdate, type);
  }

  /** Gifts show what was in them. After a refusal the list was out of date. */
  static async act(playerId: string, action: E_FriendAction): Promise<boolean> {
    const { acted } = FriendUIUtils;
    if (acted.get(playerId) === action) return false;
    acted.set(playerId, action);
    FriendUIUtils.tell();
    const isDone = !!(await claim('friend/FriendAction', { playerId, action }));
    FriendUIUtils.load().then(() => {
      if (acted.get(playerId) === action) acted.delete(playerId);
      FriendUIUtils.tell();
    });
    return isDone;
  }

  /** Fills the usual row about a player: "friend_player_item". */
  static showPlayerInfo(row: SceneNode, player: OtherPlayer): void {
    showPerson(row, player);
    fill(row, { power: StringUtils.getBigNumberShow(Math.floor(player.power ?? 0)), online: !!player.isOnline, offline: seenText(player) });
  }
}

/** Whoever is there comes first, then the one who was there last. */
const bySeen = (a: OtherPlayer, b: OtherPlayer): number =>
  Number(!!b.isOnline) - Number(!!a.isOnline) || (b.logoutTime ?? 0) - (a.logoutTime ?? 0);

export function seenText({ isOnline, logoutTime = 0 }: OtherPlayer): string {
  const away = ITimer.getServerTime() - logoutTime;
  if (isOnline) return '';
  if (away < E_Timer.Hour) return `${Math.max(Math.floor(away / E_Timer.Minute), 1)}分钟前`;
  return away < E_Timer.Day ? `${Math.floor(away / E_Timer.Hour)}小时前` : `${Math.floor(away / E_Timer.Day)}天前`;
}
