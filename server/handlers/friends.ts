/*
 * Keeps each player's friends, invitations, blocks and daily gifts, and answers the requests about
 * them. An action is looked up in ACTIONS and works on the circle of the acting role, and on the
 * other one's circle too if he has a role on this server. Invented players have none, so for them
 * the code acts as if they agreed to friendship and returned gifts. The day's limits follow from
 * times and counts stored in the circles. After an action the handler compares the other one's
 * lists and tells him if they have changed.
 */
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDConstant } from '../../src/data/excel';
import { random } from '../../src/engine';
import { E_ConstantParam, E_FriendAction, E_MsgCode, E_ResId, E_TaskType } from '../../src/shared/enums';
import { countDeed } from '../deeds';
import { type Bond, bondsOf, circleOf, findPlayer, inCircle, meet, part, roleOf } from '../friends';
import { grantItems } from '../goods';
import type { LocalServer } from '../LocalServer';
import { others, summaryOf } from '../others';
import type { Role } from '../Roles';
import { serve } from '../serve';

const { Add, AddPass, AddReject, Delete, Block, RemoveBlock, SendGift, RecvGift, OnClickRecvAndSend } = E_FriendAction;
const FRIENDS = 100;
const GIFTS_A_DAY = 20;
/** Vitality in a gift. */
const GIFT = 5;
const SUGGESTED = 8;

/**
 * A missing time and 0 both mean that it has not happened.
 */
const isToday = (time: number | undefined): boolean => !!time && TimerUtils.isSameDay(time);
const without = (list: readonly string[], id: string): string[] => list.filter((one) => one !== id);
/**
 * Invented players have no role and are never full. A missing limit and a limit of 0 both fall
 * back to FRIENDS.
 */
const isFull = (role: Role | null): boolean =>
  !!role && Object.keys(circleOf(role).friends).length >= (CDConstant.getData(E_ConstantParam.FriendNum)?.param || FRIENDS);
const sentToday = (role: Role): number => bondsOf(role).filter((bond) => isToday(bond.sendGiftTime)).length;

/** Not by the friends' gifts: one who has sent yesterday's and today's may have had both taken today. */
function takenToday(role: Role): number {
  // The tally carries its own time, so one from an earlier day counts as 0 and nothing has to
  // reset it at midnight.
  const { taken } = circleOf(role);
  return taken && isToday(taken.time) ? taken.gifts : 0;
}
const canTakeMore = (role: Role): boolean => takenToday(role) < (CDConstant.getData(E_ConstantParam.FriendGiftMan)?.param ?? GIFTS_A_DAY);

serve('friend/GetFriendList', (_player, _request, { role, server }) => {
  if (!role) return E_MsgCode.TokenInvalid;
  const { friends, invites, blocks } = circleOf(role);
  role.player.friendMgr.friendCount = Object.keys(friends).length;
  // Ids for which no player is found drop out of the list.
  const people = (ids: readonly string[]) => ids.flatMap((id) => findPlayer(server, id) ?? []).map(summaryOf);
  // What he cannot take today waits out of sight.
  const waiting = canTakeMore(role) ? {} : { getGiftTime: 0 };
  // The order of the spreads matters: the bond adds its gift times to the summary, and waiting
  // comes last so that its getGiftTime of 0 covers the real one. The stored bond is not changed.
  return {
    friendList: people(Object.keys(friends)).map((one) => ({ ...one, ...friends[one.playerId], ...waiting })),
    inviteList: people(invites),
    blockList: people(blocks),
    sendGiftCount: sentToday(role),
  };
});

serve('friend/GetFriendRecommend', (player, _request, { role, server }) => {
  if (!role) return E_MsgCode.TokenInvalid;
  const { friends, blocks } = circleOf(role);
  const everybody = [...others(), ...server.roles.all.map((one) => one.player)];
  const strangers = everybody.filter(({ playerId }) => playerId !== player.playerId && !friends[playerId] && !blocks.includes(playerId));
  const start = Math.floor(random() * strangers.length);
  // The list is read as a ring from a random place, so nobody comes up twice. With 20 strangers
  // and a start of 17 it gives 17 to 19 and then 0 to 4.
  return { playerList: [...strangers.slice(start), ...strangers.slice(0, start)].slice(0, SUGGESTED).map(summaryOf) };
});

serve('friend/FindFriend', (player, { query }, { server }) => {
  const everybody = [...others(), ...server.roles.all.map((one) => one.player)];
  const fits = everybody.filter(({ playerId, playerInfo }) => playerId === query || playerInfo.nickname.includes(query));
  return { playerList: fits.filter((one) => one !== player).map(summaryOf) };
});

serve('player/GetPlayerInfo', (_player, { playerId }, { server }) => {
  const found = findPlayer(server, playerId);
  return found ? { player: summaryOf(found) } : E_MsgCode.PlayerNotFound;
});

/** The other one hears of it at once. */
function tell(server: LocalServer, playerId: string, action: E_FriendAction, { player }: Role): void {
  // Without a session nothing is pushed, and the other one finds the change the next time he asks
  // for his list.
  server.sessionOf(playerId)?.pushMessage('FriendAction', { action, player: summaryOf(player) });
}

/** All of his friends hear it. */
export function tellFriends(server: LocalServer, role: Role, action: E_FriendAction): void {
  for (const id of Object.keys(circleOf(role).friends)) tell(server, id, action, role);
}

/**
 * A friendship is entered on both sides, or on the player's side alone if the other one is
 * invented.
 */
function befriend(server: LocalServer, role: Role, playerId: string): void {
  const other = roleOf(server, playerId);
  meet(role, playerId);
  if (other) meet(other, role.player.playerId);
}

function send(server: LocalServer, role: Role, playerId: string): boolean {
  const bond = circleOf(role).friends[playerId];
  // One gift a day for each friend, and GIFTS_A_DAY in all.
  if (!bond || isToday(bond.sendGiftTime) || sentToday(role) >= GIFTS_A_DAY) return false;
  const now = ITimer.getServerTime();
  const other = roleOf(server, playerId);
  // A gift that waits to be taken has a time of arrival and a recvGiftTime of 0. A real friend
  // gets it in his own bond with the sender; for an invented one it goes straight into the
  // player's bond as the answer.
  const gift: Bond = { getGiftTime: now, recvGiftTime: 0 };
  // Invented friends return the favour, once a day.
  inCircle(role, ({ friends }) => Object.assign(friends[playerId], { sendGiftTime: now }, other || isToday(bond.getGiftTime) ? {} : gift));
  if (other) inCircle(other, ({ friends }) => Object.assign((friends[role.player.playerId] ??= {}), gift));
  tell(server, playerId, SendGift, role);
  countDeed(role.player, E_TaskType.FriendGiftVitality);
  return true;
}

/** A gift waits until it is taken, or the next one comes. */
function take(role: Role, playerId: string): boolean {
  const bond = circleOf(role).friends[playerId];
  // A recvGiftTime above 0 tells that the gift has been taken already.
  if (!bond?.getGiftTime || bond.recvGiftTime || !canTakeMore(role)) return false;
  const time = ITimer.getServerTime();
  // The first gift of a day makes the tally 1, because takenToday gives 0 for yesterday's.
  const taken = { time, gifts: takenToday(role) + 1 };
  // The tally and the mark on the bond change together, so no gift can be taken without being
  // counted.
  inCircle(role, (circle) => (Object.assign(circle, { taken }).friends[playerId].recvGiftTime = time));
  return true;
}

type Act = (role: Role, playerId: string, server: LocalServer) => E_MsgCode | ReturnType<typeof grantItems>;

/**
 * Each action returns a code or the goods it brings. Whether the two players may meet at all has
 * been checked by the handler at the end.
 */
const ACTIONS: Partial<Record<E_FriendAction, Act>> = {
  [Add](role, playerId, server) {
    const { playerId: me } = role.player;
    if (circleOf(role).friends[playerId]) return E_MsgCode.AlreadyDone;
    const other = roleOf(server, playerId);
    // A block on either side prevents the invitation.
    if (circleOf(role).blocks.includes(playerId) || (other && circleOf(other).blocks.includes(me))) return E_MsgCode.NoPermission;
    if (isFull(role) || isFull(other)) return E_MsgCode.CountFull;
    countDeed(role.player, E_TaskType.FriendInvite);
    // Invented players agree to everything, and whoever has asked himself has agreed.
    if (other && !circleOf(role).invites.includes(playerId))
      inCircle(other, (circle) => (circle.invites = [...without(circle.invites, me), me]));
    else befriend(server, role, playerId);
    return E_MsgCode.Success;
  },
  [AddPass](role, playerId, server) {
    if (!circleOf(role).invites.includes(playerId)) return E_MsgCode.DataNotFound;
    // Both circles are tested again, as either may have filled up since the invitation.
    if (isFull(role) || isFull(roleOf(server, playerId))) return E_MsgCode.CountFull;
    befriend(server, role, playerId);
    return E_MsgCode.Success;
  },
  [AddReject](role, playerId) {
    inCircle(role, (circle) => (circle.invites = without(circle.invites, playerId)));
    return E_MsgCode.Success;
  },
  [Delete](role, playerId, server) {
    const other = roleOf(server, playerId);
    part(role, playerId);
    if (other) part(other, role.player.playerId);
    return E_MsgCode.Success;
  },
  [Block](role, playerId, server) {
    // Blocking ends the friendship on both sides first, so nobody stands among the friends and the
    // blocked at once.
    ACTIONS[Delete]?.(role, playerId, server);
    const other = roleOf(server, playerId);
    inCircle(role, (circle) => {
      // Taking the id out before adding it keeps it from standing there twice.
      circle.blocks = [...without(circle.blocks, playerId), playerId];
      circle.invites = without(circle.invites, playerId);
    });
    // Nor can the other one still agree to what he was asked before.
    if (other) inCircle(other, (circle) => (circle.invites = without(circle.invites, role.player.playerId)));
    return E_MsgCode.Success;
  },
  [RemoveBlock](role, playerId) {
    inCircle(role, (circle) => (circle.blocks = without(circle.blocks, playerId)));
    return E_MsgCode.Success;
  },
  [SendGift]: (role, playerId, server) => (send(server, role, playerId) ? E_MsgCode.Success : E_MsgCode.ExpendItemLimit),
  [RecvGift]: (role, playerId) => (take(role, playerId) ? grantItems(role.player, [E_ResId.Vitality], [GIFT]) : E_MsgCode.ExpendItemLimit),
  [OnClickRecvAndSend](role, _playerId, server) {
    const ids = Object.keys(circleOf(role).friends);
    // Taking goes before sending. The other way round, the answer of an invented friend would
    // overwrite a gift still waiting from yesterday, and that one would be lost.
    const taken = ids.filter((id) => take(role, id)).length;
    const sent = ids.filter((id) => send(server, role, id)).length;
    // The gifts are granted in one sum: three of them bring 15 vitality.
    if (taken) return grantItems(role.player, [E_ResId.Vitality], [GIFT * taken]);
    return sent ? E_MsgCode.Success : E_MsgCode.AlreadyDone;
  },
};

/** Who is his friend, has asked him or is blocked by him. */
function listsOf(role: Role | null): string {
  if (!role) return '';
  const { friends, invites, blocks } = circleOf(role);
  // The ids are sorted, so an invitation that is merely repeated and moves to the end makes no
  // difference. Gift times are left out for the same reason.
  return JSON.stringify([Object.keys(friends), invites, blocks].map((ids) => ids.toSorted()));
}

serve('friend/FriendAction', (_player, { playerId, action }, { role, server }) => {
  const act = ACTIONS[action as E_FriendAction];
  if (!role || !act) return E_MsgCode.ParamError;
  // Taking and sending everything at once concerns no single player, so the id is not checked for
  // it.
  if (action !== OnClickRecvAndSend && (playerId === role.player.playerId || !findPlayer(server, playerId)))
    return E_MsgCode.PlayerNotFound;
  const other = roleOf(server, playerId);
  // The lists are taken as text before the action, since the circle itself may change under it. A
  // refused invitation alters only the player's own list, so the other one is not told; ending a
  // friendship alters both.
  const before = listsOf(other);
  const outcome = act(role, playerId, server);
  // Nothing that only concerns the player himself. Gifts tell by themselves.
  if (listsOf(other) !== before) tell(server, playerId, action, role);
  return outcome;
});
