// Signing in, and the player as a whole.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDMailText } from '../../src/data/excel';
import { E_Command, E_FriendAction, E_MsgCode } from '../../src/shared/enums';
import { beginDay } from '../days';
import { endActivities } from '../endings';
import { cutOff } from '../kept';
import { sendMail } from '../mails';
import { addFromTables, newPlayer } from '../newPlayer';
import { beginWith } from '../others';
import type { Role } from '../Roles';
import { serve } from '../serve';
import { matchAllTasks } from '../taskLists';
import { countTime, lastCalls } from '../world';
import { renewCounters } from './counters';
import { tellFriends } from './friends';
import { SERVERS } from './login';
import { countTimeAway } from './news';
import { freeName, refusalOfName } from './settings';
import { countInvitation } from './wechat';

/** Who comes back after so long counts like a new player. */
const LONG_AWAY = E_Timer.Week;

/** What each player has signed in with last. Other devices may still believe that they are in the game. */
const lastTokens = new WeakMap<Role, string>();

serve('player/LoginGame', (_, { token, serverId, nickName, inviterPlayerId, slept }, session) => {
  const { tokens, roles } = session.server;
  const account = tokens.get(token);
  const server = SERVERS.find((one) => one.id === serverId);
  if (!account || !server) return E_MsgCode.TokenInvalid;
  const now = ITimer.getServerTime();
  const known = roles.find(account, serverId);
  // An account without a player here is told so, unless a nickname comes along: its presence, even
  // if empty, asks for a new player.
  if (!known && nickName === undefined) return E_MsgCode.PlayerNotFound;
  const name = nickName?.trim();
  // Only a new player's name is checked. One that is empty after trimming passes and is replaced
  // by a free name below.
  const refusal = !known && name && refusalOfName(session.server, name);
  if (refusal) return refusal;
  // Whoever comes back by himself throws nobody out.
  if (known && slept !== undefined && lastTokens.get(known) !== token) {
    // This device's token is no longer the last one used, so it is sent offline itself and the
    // newer sign-in stays undisturbed.
    session.push(E_Command.ForceOffline);
    return E_MsgCode.TokenInvalid;
  }
  const role = known ?? roles.add(account, serverId, newPlayer(roles.newId(serverId), name || freeName(session.server), server, now));

  if (!known)
    for (const { title, text, ...row } of CDMailText.dataMap.getValues())
      sendMail(
        role,
        title,
        text,
        row.rewardId.map((id, i) => [row.rewardType[i], id, row.rewardNum[i]]),
      );

  // This has to be compared before the next line overwrites the token, or every sign-in would look
  // like a repeated one.
  const isSameLogin = lastTokens.get(role) === token;
  lastTokens.set(role, token);
  const { player } = role;
  addFromTables(player, now);
  const elsewhere = session.server.sessionOf(player.playerId);
  if (elsewhere && elsewhere !== session) {
    // A line that the same game has given up may bring its sign-in after the next line's.
    if (!isSameLogin) elsewhere.push(E_Command.ForceOffline);
    // The old session leaves before this one takes the role and before `online` is read below.
    elsewhere.leave();
  }
  session.role = role;
  beginWith(session.server);
  const { playerInfo } = player;
  const wasOnline = playerInfo.online;
  const wasAway = !wasOnline && playerInfo.logoutTime > 0;
  // A player still marked online, or one who never logged out, does not count as long away.
  const isNewHere = !known || (wasAway && now - playerInfo.logoutTime > LONG_AWAY);
  if (isNewHere && inviterPlayerId !== player.playerId) countInvitation(session.server, inviterPlayerId, playerInfo.nickname);
  endActivities(role, session.server, now);
  // The old times are moved aside before `loginTime` is replaced: beginDay needs the previous
  // login as its start, and countTimeAway limits `slept` by it.
  playerInfo.lastLoginTime = playerInfo.loginTime;
  playerInfo.lastLogoutTime = playerInfo.logoutTime;
  playerInfo.loginTime = now;
  lastCalls.set(player, now);
  beginDay(role, session, playerInfo.lastLoginTime, now);
  matchAllTasks(player);
  countTimeAway(player, now, slept);
  // This must follow countTimeAway, which gives nothing to a player who is already online.
  playerInfo.online = true;
  if (!wasOnline) tellFriends(session.server, role, E_FriendAction.online);
  renewCounters(player, now);
  // A sign-in with `slept` continues a game that was still running, so what was cut off is settled
  // only without it.
  if (slept === undefined) for (const settle of cutOff) settle(role);
  return { player: session.whole(), isNew: !known, knowsDeeds: true };
});

serve('player/GetPlayer', (_player, _request, session) => ({ player: session.whole() }));

/** The client asks when it was told of a change; every reply brings what has changed. */
serve('activity/AsyncActivity', () => E_MsgCode.Success);
serve('activity/UpdateRank', () => E_MsgCode.Success);

serve('player/ScheduledUpdate', (player, _request, session) => {
  const { role, server } = session;
  const now = ITimer.getServerTime();
  if (!role) return E_MsgCode.TokenInvalid;
  endActivities(role, server, now);
  countTime(player, now);
  // The login time serves as the mark of the last update. Each call hands beginDay the stretch
  // since the one before and then moves the mark, so no stretch is passed twice.
  const since = player.playerInfo.loginTime;
  player.playerInfo.loginTime = now;
  beginDay(role, session, since, now);
  renewCounters(player, now);
  return E_MsgCode.Success;
});
