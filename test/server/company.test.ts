// Several real players on one server: what one does while the others are there, and while they are away.
import { expect, test, vi } from 'vitest';
import { others } from '../../server/others';
import { Loader } from '../../src/api/io/Loader';
import { jsonWire } from '../../src/api/net/wires';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { MyServer } from '../../src/data/MyServer';
import { RichText, type SceneNode, type Socket } from '../../src/engine';
import { Reconnect } from '../../src/game/Reconnect';
import { E_ChatContentType, E_ChatType, E_FriendAction, E_GuildJob, E_HeroConfigId, E_ResId } from '../../src/shared/enums';
import { SDChat } from '../../src/wnds/chat/SDChat';
import { WndConfirmDialog } from '../../src/wnds/com/WndConfirmDialog';
import { WndGuildCooperation } from '../../src/wnds/guild/WndGuildCooperation';
import { ask, lookUp } from '../../src/wnds/kit/requests';
import { openWindow } from '../support/screens';
import { signedIn } from '../support/signedIn';

/**
 * All tests here share this client, this server and `player`, and they run in order: chats,
 * friends and guilds that one leaves behind are what the next ones find.
 */
const { t, server, player } = await signedIn();
Reconnect.init();
type Answer = { isSucc: boolean; res: Record<string, never> };
type Member = { playerId: string; memberInfo: { contribution: number } };

/** A line of somebody else's client. */
function line(url: string): (name: string, request?: object) => Answer {
  // Replies carry a serial number as third element. What the server sends unasked has none, which
  // is how the two are told apart below.
  const heard: [name: string, answer: Answer, sn?: number][] = [];
  // The server puts its own handlers into this object when it accepts it, so calling `onMessage`
  // plays the part of incoming data.
  const socket: Socket = {
    onOpen: null,
    onMessage: null,
    onClose: null,
    onError: null,
    close() {},
    send: (data) => heard.push(JSON.parse(`${data}`)),
  };
  // With the JSON protocol both directions are plain text, which the `JSON.parse` above and the
  // `JSON.stringify` below rely on.
  server.accept(socket, jsonWire.protocol, url);
  return (name, request = {}) => {
    socket.onMessage?.(JSON.stringify([name, request, 1]));
    // The server answers within `onMessage`, so the reply is already in the list here and no clock
    // has to run. Messages without a serial number that came after it are skipped.
    return heard.findLast(([, , sn]) => sn)?.[1] ?? expect.fail(name);
  };
}

/**
 * Signs a new account in on a game line, asks there for the address and token of the chat server,
 * and opens a second line with them. `call` speaks to the game, `talk` to the chat. The player is
 * taken from the end of the role list, so this must happen before anybody else is added.
 */
function guest(name: string) {
  server.tokens.set(name, name);
  const call = line('ws://server/');
  expect(call('player/LoginGame', { token: name, serverId: 's1', nickName: name })).toMatchObject({ isSucc: true });
  const { serverUrl, token } = call('im/SearchImServer').res;
  const talk = line(serverUrl);
  talk('ImLogin', { token });
  return { call, talk, player: server.roles.all.at(-1)?.player ?? expect.fail() };
}

/**
 * He stays signed in for the whole file and is the other side of most conversations.
 */
const bert = guest('伯特');
const { playerId } = player;
const bertId = bert.player.playerId;

test('what somebody says to a player who is away waits for him', async () => {
  // Both messages are sent before `SDChat.init`, so they have to be kept until the client opens
  // its chat.
  for (const content of ['你在吗？', '改天再聊']) bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content });
  SDChat.init();
  await t.run(2000);
  expect(SDChat.privateChatList.map((one) => one.playerId)).toEqual([bertId]);
  expect(SDChat.msgListMap.get(bertId)?.map(({ content }) => content)).toEqual(['你在吗？', '改天再聊']);
  expect(SDChat.unReadMsgNumMap.get(bertId)).toBe(2);
  // Once.
  SDChat.init();
  await t.run(2000);
  // Nothing unread means no entry at all, not a zero.
  expect(SDChat.unReadMsgNumMap.get(bertId)).toBeUndefined();
  // Also while nobody has noticed yet that his line is broken.
  const { socket } = [...server.chat.lines].at(-1) ?? expect.fail();
  // From here on the server's messages on this line vanish without an error, while the line still
  // counts as open.
  socket.send = () => {};
  bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content: '喂？' });
  // He can still be heard, until he hears no answer to his heartbeat.
  await t.run(20_000);
  // The two earlier messages are no longer counted, so this is the one that was sent into the dead
  // line.
  expect(SDChat.unReadMsgNumMap.get(bertId)).toBe(1);
  // Or while the server itself holds it back.
  server.trouble.delayMs = 60_000;
  bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content: '喂喂？' });
  await t.run(30_000);
  server.trouble.delayMs = 0;
  server.dropLines();
  await t.run(2000);
  expect(SDChat.unReadMsgNumMap.get(bertId)).toBe(2);
  // What he has read by then is not new once more.
  bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content: '好' });
  await t.run(100);
  // Reading removes the count. The line is then closed with 1006, the code for an abnormal end,
  // and the reconnect must not bring the message back as unread.
  SDChat.markRead(bertId);
  [...server.chat.lines].at(-1)?.socket.close(1006);
  await t.run(2000);
  expect(SDChat.unReadMsgNumMap.get(bertId)).toBeUndefined();
});

test('what has waited for him waits on while the line that brings it stands still', async () => {
  // The chat is closed first, so the message has to wait on the server. It then meets a line on
  // which nothing gets through for twelve seconds, and after the reconnect it must be there
  // exactly once.
  SDChat.destroy();
  await t.run(100);
  bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content: '回来了吗？' });
  SDChat.init();
  await t.run(100);
  server.trouble.delayMs = 60_000;
  await t.run(12_000);
  server.trouble.delayMs = 0;
  server.dropLines();
  await t.run(2000);
  expect(SDChat.unReadMsgNumMap.get(bertId)).toBe(1);
});

test('what was read is not new to the next page, and what was not is, until it is known to have arrived', async () => {
  const say = (content: string): unknown => bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content });
  /** It knows what lies on the device, and nothing else. */
  const unreadInNextPage = async (): Promise<number | undefined> => {
    // Emptying this field makes `init` start afresh from what is stored, as a reloaded page would.
    // The brackets reach a member that the type doesn't expose.
    SDChat['privateChatPlayerId'] = '';
    SDChat.init();
    await t.run(2000);
    return SDChat.unReadMsgNumMap.get(bertId);
  };
  say('在路上吗？');
  await t.run(100);
  SDChat.markRead(bertId);
  say('快点');
  await t.run(100);
  // The first message was read and the second was not, so a page opened right away counts 1. That
  // page then runs for twenty seconds, enough for the arrival to be settled, and the page after it
  // counts nothing.
  const unread = [await unreadInNextPage()];
  await t.run(20_000);
  expect([...unread, await unreadInNextPage()]).toEqual([1, undefined]);
});

test('a letter is new once, whatever the clock of the chat server says', async () => {
  const key = `private_chat_read_${playerId}`;
  const now = Math.floor(t.clock.now);
  const sender = { playerId: bertId };
  // The two ids are sorted before they are joined, so the chat has the same id whoever of the two
  // writes.
  const common = { chatId: [playerId, bertId].sort().join('_'), chatType: E_ChatType.Private, contentType: E_ChatContentType.Text, sender };
  const openPage = async (): Promise<void> => {
    SDChat['privateChatPlayerId'] = '';
    SDChat.init();
    await t.run(1000);
  };
  /** How many of them are new. */
  const tell = async (...letters: [createTime: number, content: string][]): Promise<number> => {
    // Marking everything as read first lets the result count just the letters of this call. They
    // are pushed straight to the lines, past the chat server's own storage, so that `createTime`
    // can be chosen freely.
    SDChat.markRead(bertId);
    for (const line of server.chat.lines) for (const [createTime, content] of letters) line.tell({ ...common, createTime, content });
    await t.run(100);
    return SDChat.unReadMsgNumMap.get(bertId) ?? 0;
  };
  const seconds = Math.floor(now / 1000);
  // One letter is dated five seconds ahead, one an hour back, and one in seconds instead of
  // milliseconds, which makes its number a thousand times smaller. None of this may decide whether
  // it is new.
  const read: Parameters<typeof tell> = [
    [now + 5000, '早'],
    [now - E_Timer.Hour, '几点了？'],
    [seconds, '喂'],
  ];
  await t.run(20_000);
  await openPage();
  const counts = [await tell(...read), await tell(...read)];
  await openPage();
  // The three letters are new once, then neither on repetition nor after a reload. The last one
  // has the same time as '喂' but another text and counts, so the time alone doesn't identify a
  // letter.
  expect([...counts, await tell(...read), await tell([seconds, '还在吗？'])]).toEqual([3, 0, 0, 1]);

  // Earlier releases kept the time of the latest: what had waited and was read is not new, what is said from now on is.
  Loader.setLocalStorage(key, JSON.stringify({ [bertId]: now }));
  await openPage();
  const old: Parameters<typeof tell> = [
    [now - 1, '吃了吗？'],
    [now, '我吃了'],
  ];
  // The stored time is `now`: the letters at `now - 1` and at `now` itself are taken as read, and
  // the one at `now + 1` is the single new one.
  expect(await tell(...old, [now + 1, '你呢？'])).toBe(1);
  await t.run(10_000);
  // Ten seconds later a letter dated before the stored time does count, so that time no longer
  // decides by itself. The old letters still stay read after another reload.
  expect(await tell([now - 2, '慢慢吃'])).toBe(1);
  await openPage();
  expect(await tell(...old)).toBe(0);
});

test('whoever blocks somebody neither hears from him nor writes to him', () => {
  const carl = guest('卡尔');
  const say = (from: typeof carl, to: typeof carl): boolean =>
    from.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: to.player.playerId, content: '在吗？' }).isSucc;
  // Tries both directions each time it is called, so it has to run before the block, during it and
  // after it.
  const both = (): boolean[] => [say(bert, carl), say(carl, bert)];
  const act = (action: E_FriendAction): Answer => bert.call('friend/FriendAction', { playerId: carl.player.playerId, action });
  const before = both();
  act(E_FriendAction.Block);
  const blocked = both();
  act(E_FriendAction.RemoveBlock);
  expect([before, blocked, both()]).toEqual([
    [true, true],
    [false, false],
    [true, true],
  ]);
  // What he had asked for before is off as well.
  carl.call('friend/FriendAction', { playerId: bertId, action: E_FriendAction.Add });
  // Blocking withdraws the request that Carl made just before, so there is nothing left for Bert
  // to accept.
  carl.call('friend/FriendAction', { playerId: bertId, action: E_FriendAction.Block });
  expect(act(E_FriendAction.AddPass).isSucc).toBe(false);
});

test('a fault of a server is told to whoever has asked', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = (): never => {
    throw new Error('full');
  };
  // Each replacement throws once, after which the real method is back. The first fault hits the
  // chat request, the second the game request, and both callers must get a reply with an error
  // instead of silence.
  vi.spyOn(server.chat, 'say').mockImplementationOnce(fail);
  vi.spyOn(server, 'hangUpSilent').mockImplementationOnce(fail);
  const replies = [
    bert.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content: '在吗？' }),
    bert.call('friend/GetFriendList'),
  ];
  errors.mockRestore();
  expect(replies).toMatchObject([{ err: { type: 'ServerError' } }, { err: { type: 'ServerError' } }]);
});

test('whoever speaks hears of no fault on the way to those who listen', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  guest('迪特');
  // The guest has just signed in, so his chat line is the last in the set. The cast makes its
  // `send` reachable for the spy.
  const listener = [...server.chat.lines].at(-1) as unknown as { send(): void };
  vi.spyOn(listener, 'send').mockImplementationOnce(() => {
    throw new Error('full');
  });
  const said = bert.talk('ImSendMsg', { chatType: E_ChatType.Group, toId: 'world', content: '早上好' });
  // The speaker's message counts as sent although one listener's line threw, and the fault is
  // logged exactly once.
  expect([said.isSucc, errors.mock.calls.length]).toEqual([true, 1]);
  errors.mockRestore();
});

test('two who ask each other are friends', async () => {
  bert.call('friend/FriendAction', { playerId, action: E_FriendAction.Add });
  // The second request meets the first and acts as consent. `ask` goes through the real client and
  // needs the clock to run, while `bert.call` is answered at once.
  ask('friend/FriendAction', { playerId: bertId, action: E_FriendAction.Add });
  await t.run(200);
  const { friendList, inviteList } = bert.call('friend/GetFriendList').res as Record<string, { playerId: string }[]>;
  expect([friendList, inviteList].map((list) => list.some((one) => one.playerId === playerId))).toEqual([true, false]);
});

test('invented officers let a second player in, too', async () => {
  const id = 'guild_2';
  ask('guild/ApplyGuild', { id });
  // The application isn't granted at once, so the clock runs for eleven seconds before membership
  // is checked.
  await t.run(11 * E_Timer.Second);
  expect(player.guildMgr.guildId).toBe(id);
  bert.call('guild/ApplyGuild', { id });
  await t.run(11 * E_Timer.Second);
  expect(bert.player.guildMgr.guildId).toBe(id);
  bert.call('guild/QuitGuild', { id });
  ask('guild/QuitGuild', { id });
  await t.run(200);
});

test('a guild whose president has gone is led by a real player', async () => {
  // Both left a guild in the test before. Clearing the time of leaving lets them found and join
  // one right away.
  for (const one of [player, bert.player]) one.guildMgr.exitTime = 0;
  for (const resId of [E_ResId.Diamond, E_ResId.Experience]) player.putRes(resId, 1e6);
  const look = { notice: '', tagArr: [], isNeedApproval: false, joinNeedLevel: 0, iconShape: 101, iconImg: 201, iconColor: 301 };
  ask('guild/CreateGuild', { name: '安娜的家', ...look });
  await t.run(500);
  const id = player.guildMgr.guildId;
  bert.call('guild/ApplyGuild', { id });
  // What he has earned goes with him.
  for (const task of player.guildMgr.getDailyTaskValues()) task.value = 1e6;
  const mails = player.mailMgr.getMailKeys().length;
  ask('guild/QuitGuild', { id });
  await t.run(200);
  // Bert is the one member left, so the presidency passes to him.
  expect(bert.call('guild/GetGuildInfo', { id }).res).toMatchObject({ info: { myJob: E_GuildJob.President } });
  expect(player.mailMgr.getMailKeys()).toHaveLength(mails + 1);
  player.guildMgr.exitTime = 0;
  ask('guild/ApplyGuild', { id });
  await t.run(200);
  const { memberList } = bert.call('guild/GetMemberList', { id }).res as Record<string, Member[]>;
  expect(memberList.find((one) => one.playerId === playerId)?.memberInfo.contribution).toBeGreaterThan(0);
});

test('a member who waits for help sees it come', async () => {
  // The window opens before the request and stays open. It must show the help by itself, without
  // being opened again. Both players are still in the guild of the test before.
  WndGuildCooperation.open();
  await t.run(1000);
  ask('guild/PublishHelp', { heroId: E_HeroConfigId.SunWuKong });
  await t.run(1000);
  const own = NodeUtils.need(WndMgr.getWindowsByClass(WndGuildCooperation) as SceneNode, 'own_wish');
  const isHelped = (): boolean => !!NodeUtils.getChildByName(own, 'stamp_1')?.active;
  const before = isHelped();
  // Helping costs a stamp, so Bert is given one first.
  bert.player.putRes(E_ResId.GuildHelpStamp, 1);
  expect(bert.call('guild/HelpMember', { playerId }).isSucc).toBe(true);
  await t.run(6 * E_Timer.Second);
  expect([before, isHelped()]).toEqual([false, true]);
  WndMgr.clear();
});

test('twenty gifts can be taken in a day, however fast they are returned', () => {
  const dora = guest('朵拉');
  const act = (action: E_FriendAction, friend = ''): Answer => dora.call('friend/FriendAction', { playerId: friend, action });
  for (const other of others()) act(E_FriendAction.Add, other.playerId);
  act(E_FriendAction.OnClickRecvAndSend);
  // A day passes between the first round and the counted ones, so that gifts have come back and
  // the day's limit starts anew.
  t.step(E_Timer.Day);
  const before = dora.player.getRes(E_ResId.Vitality);
  for (let i = 0; i < 3; i++) act(E_FriendAction.OnClickRecvAndSend);
  // Three rounds within one day still bring no more than 20 gifts of 5 vitality, 100 in all.
  expect(dora.player.getRes(E_ResId.Vitality) - before).toBe(20 * 5);
  const { friendList } = dora.call('friend/GetFriendList').res as Record<string, { getGiftTime: number }[]>;
  expect(friendList.some(({ getGiftTime }) => getGiftTime)).toBe(false);
});

test('friends do not see for ever somebody whose phone has died', async () => {
  const emil = guest('艾米');
  const isSeen = async (): Promise<boolean | undefined> => {
    const found = lookUp('player/GetPlayerInfo', { playerId: emil.player.playerId });
    await t.run(100);
    return (await found)?.player?.isOnline;
  };
  const before = [await isSeen(), server.chat.lines.size > 1];
  // Six minutes pass in which Emil's lines are silent. His logout must be dated back to when he
  // was last heard, hence more than five minutes before now.
  t.clock.advance(6 * E_Timer.Minute);
  // Only the player's own chat is still heard.
  expect([before, await isSeen(), server.chat.lines.size]).toEqual([[true, true], false, 1]);
  expect(emil.player.playerInfo.logoutTime).toBeLessThan(t.clock.now - 5 * E_Timer.Minute);
});

test('whose phone ends the game in the background has been away since he left, though it has followed his friends', () => {
  const { call, player } = guest('弗里茨');
  const left = Math.round(t.clock.now);
  for (let minute = 0; minute < 3; minute++) {
    t.clock.advance(E_Timer.Minute);
    // These requests keep the line in use without counting as presence: the logout time must be
    // the moment of signing in, not three minutes later.
    call('friend/GetFriendList');
  }
  server.sessionOf(player.playerId)?.socket.onClose?.(1006, '');
  expect(player.playerInfo.logoutTime).toBe(left);
});

test('the chat comes back with the game when both lines break', async () => {
  SDChat.init();
  await t.run(2000);
  // A copy is needed, since the set itself changes when the lines drop. A line that isn't in the
  // copy must have been opened since.
  const before = [...server.chat.lines];
  server.dropLines();
  await t.run(1000);
  expect([...server.chat.lines].some((one) => !before.includes(one))).toBe(true);
});

test('a sign-in that a lost line brings late throws nobody out of his own game', async () => {
  // This uses the player's own token on another line while his game is still running. The game
  // must stay ready and show no dialog.
  line('ws://server/')('player/LoginGame', { token: MyServer.token, serverId: 's1', slept: 0 });
  await t.run(2000);
  expect([WndMgr.getWindowsByClass(WndConfirmDialog), MyServer.isReady]).toEqual([null, true]);
});

test('a phone that wakes where the player has signed in elsewhere neither throws him out nor hears his friends', async () => {
  const [role] = server.roles.all;
  const friend = guest('弗雷');
  SDChat.init();
  await t.run(2000);
  // A second token for the same account stands for the other device.
  server.tokens.set('desk', role.account);
  // He would come back by himself.
  server.sessionOf(playerId)?.socket.close(1006);
  // The other device signs in before the clock moves, so it is there first when the phone tries to
  // reconnect during the three seconds below.
  const call = line('ws://server/');
  expect(call('player/LoginGame', { token: 'desk', serverId: 's1' }).isSucc).toBe(true);
  const desk = server.sessionOf(playerId);
  const { serverUrl, token } = call('im/SearchImServer').res;
  line(serverUrl)('ImLogin', { token });
  await t.run(3000);
  expect(friend.talk('ImSendMsg', { chatType: E_ChatType.Private, toId: playerId, content: '在哪儿？' }).isSucc).toBe(true);
  await t.run(1000);
  // The session must still be the very object the other device got, which shows that the phone's
  // return didn't replace it. The message above was accepted, yet the phone has no unread entry
  // for it.
  expect([server.sessionOf(playerId) === desk, MyServer.bOfflineTipWndExist]).toEqual([true, true]);
  expect(openWindow(WndConfirmDialog).need('content', RichText).text).toBe('您的账号已在其他设备登录，请重新登录');
  expect(SDChat.unReadMsgNumMap.has(friend.player.playerId)).toBe(false);
  // On the line that was used last he comes back.
  expect(call('player/LoginGame', { token: 'desk', serverId: 's1', slept: 0 }).isSucc).toBe(true);
});
