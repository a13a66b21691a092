/*
 * Plays the chat through its windows against a simulated server and reads the outcome from the
 * scene and from SDChat. A test acts, lets time pass with t.run and then looks, since answers and
 * reconnects need that time. One signed-in session serves the file until the last test signs in
 * others, so SDChat's lists, the server's trouble settings and open windows carry over. Two tests
 * depend on that: they look up the chat window which the test about words in the input leaves
 * open, so they can run neither alone nor earlier.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../src/data/MyServer';
import { EditBox, RichText, type SceneNode, ScrollView } from '../../../src/engine';
import { HeadlessMiniGame } from '../../../src/engine/platform/HeadlessMiniGame';
import { E_AsyncEvent, E_FriendAction } from '../../../src/shared/enums';
import { readCard } from '../../../src/wnds/chat/messages';
import { SDChat } from '../../../src/wnds/chat/SDChat';
import { WndChatMain } from '../../../src/wnds/chat/WndChatMain';
import { FriendUIUtils } from '../../../src/wnds/friend/FriendUIUtils';
import { WndFriendMain } from '../../../src/wnds/friend/WndFriendMain';
import { ask } from '../../../src/wnds/kit/requests';
import { signIn } from '../../support/server';
import { signedIn } from '../../support/signedIn';

const { t, server, change } = await signedIn();
vi.spyOn(console, 'warn').mockImplementation(() => {});
// Nobody is blocked, so everybody is heard.
server.roles.all[0].storage['friends'] = JSON.stringify({ friends: {}, invites: [], blocks: [] });
const owner = {};

/**
 * Reads the bubbles of a channel in the order of their nodes, without the rich text tags. A
 * channel without a pane gives an empty list, and a line without a bubble gives '' so that it
 * still counts in the length.
 */
const lines = (wnd: WndChatMain, channel: string): string[] =>
  [...(wnd.panes.get(channel)?.box.child('chat_view')?.child('view')?.child('content')?.children ?? [])].map((line: SceneNode) =>
    (line.child('bubble')?.child('content')?.get(RichText)?.text ?? '').replace(/<[^>]+>/g, ''),
  );

// Being valid JSON is not enough for a card: 5 parses, yet it gives null like the broken text,
// which must not throw.
test.each([
  ['{"param":3}', { param: 3 }],
  ['null', null],
  ['5', null],
  ['{', null],
])('what a card may hold: %s', (content, card) => expect(readCard(content)).toEqual(card));

test('attempts wait longer after each failure; a line that was in use comes back at once', async () => {
  // The spy has no implementation of its own, so calls still reach the server and are merely
  // counted.
  const calls = vi.spyOn(MyServer.wsClient as object as Record<'callApi', (name: string) => unknown>, 'callApi');
  const attempts = (): number => calls.mock.calls.filter(([name]) => name === 'im/SearchImServer').length;
  server.trouble.refusals.set('im/SearchImServer', 1);
  SDChat.init();
  const counts: number[] = [];
  // The looks come after 1, 4, 11, 22 and 33 seconds, and each finds one attempt more. With a
  // steady wait of a second, the second stretch alone would have held several.
  for (const seconds of [1, 3, 7, 11, 11]) {
    await t.run(seconds * 1000);
    counts.push(attempts());
  }
  expect(counts).toEqual([1, 2, 3, 4, 5]);

  server.trouble.refusals.clear();
  // The refusals are gone, but the client learns this at its next attempt, so the run is longer
  // than the 11 seconds that held one attempt before.
  await t.run(12_000);
  expect([attempts(), server.chat.lines.size]).toEqual([6, 1]);
  // 1006 is the WebSocket code for a connection that ended without a closing handshake, so the
  // client has to take it for a loss. The seventh attempt within 500 ms shows that the long wait
  // from before was forgotten once a line stood.
  for (const line of server.chat.lines) line.socket.close(1006);
  await t.run(500);
  expect([attempts(), server.chat.lines.size]).toEqual([7, 1]);
  calls.mockRestore();
});

test('a line whose end the platform does not tell leaves no channel empty', async () => {
  t.platform.miniGame = new HeadlessMiniGame(t.platform.clock);
  // Reports an error with no close after it, so the client has to give the line up on the error
  // alone. The brackets get past the private access that TypeScript would refuse with a dot.
  SDChat['link'].client?.['socket']?.onError?.();
  const wnd = WndChatMain.open();
  await t.run(1000);
  expect(lines(wnd, 'world').length).toBeGreaterThan(0);
  // The platform is shared with the tests below, so the mini game is taken out again.
  t.platform.miniGame = null;
  WndMgr.clear();
});

test('words stay in the input until they are out, and what was missed while the line was down follows', async () => {
  const wnd = WndChatMain.open();
  await t.run(1000);
  const before = lines(wnd, 'world').length;
  const input = wnd.need('input', EditBox);
  input.text = ' 有人吗？ ';
  server.trouble.refusals.set('ImSendMsg', 1);
  t.tap(input.node);
  const { surface } = t.platform;
  surface.input?.onEnd('Enter');
  // The keyboard stays for what he says next, which takes the place of what is on its way.
  expect(surface.input).toMatchObject({ text: ' 有人吗？ ', selected: true });
  // The message has been refused by now. Both the input and the open keyboard must still hold the
  // words, spaces included, so that nothing has to be typed again.
  await t.run(500);
  expect([input.text, surface.input?.text]).toEqual([' 有人吗？ ', ' 有人吗？ ']);
  input.finish();
  t.tap(input.node);
  // Nothing is on its way any more, so the text opens unselected and the next key adds to it
  // instead of replacing it.
  expect(surface.input?.selected).toBe(false);
  server.trouble.refusals.clear();
  t.tap(wnd.need('btn_send'));
  // The second tap comes while the first message is still under way and must not send it twice:
  // the list grows by one line, without the outer spaces.
  t.tap(wnd.need('btn_send'));
  await t.run(1000);
  expect([input.text, lines(wnd, 'world').length, lines(wnd, 'world').at(-1)]).toEqual(['', before + 1, '有人吗？']);

  // Somebody answers two seconds later.
  server.trouble.isDown = true;
  // Cuts the line before the answer is due, so the answer can reach the window just through what
  // is fetched after the reconnect.
  for (const line of server.chat.lines) line.socket.close(1006);
  await t.run(50);
  // This gets lost.
  input.text = '听得到吗？';
  t.tap(input.node);
  surface.input?.onEnd('Enter');
  expect(surface.input?.selected).toBe(false);
  await t.run(3500);
  expect(lines(wnd, 'world').length).toBe(before + 1);
  server.trouble.isDown = false;
  await t.run(9000);
  // Exactly two lines have come since the start, his own and one more. The first look, while the
  // server was down, found his own alone.
  expect(lines(wnd, 'world').slice(before)).toEqual(['有人吗？', expect.any(String)]);
});

test('words that get out late leave the input, too', async () => {
  // Takes over the window that the test before has left open.
  const wnd = WndMgr.getWindowsByClass(WndChatMain) as WndChatMain;
  const input = wnd.need('input', EditBox);
  input.text = '在吗？';
  server.trouble.delayMs = 7000;
  t.tap(wnd.need('btn_send'));
  // The answer takes 7000 ms. At 6500 the words must still be there, and at 7500 the late answer
  // must have emptied the input.
  await t.run(6500);
  const waits = input.text;
  await t.run(1000);
  // Reset ahead of the check, so that a failure here does not slow down the tests that follow.
  server.trouble.delayMs = 0;
  expect([waits, input.text]).toEqual(['在吗？', '']);
});

test('the talk stays where the player reads, and what he has not seen counts', async () => {
  const wnd = WndMgr.getWindowsByClass(WndChatMain) as WndChatMain;
  const scroller = wnd.need('page_world/chat_view', ScrollView);
  const unread = (): number => SDChat.unReadMsgNumMap.get('world') ?? 0;
  for (const words of ['一', '二', '三', '四']) SDChat.sendMsg('world', words);
  await t.run(5000);
  // At the end of the list the view follows new lines and nothing counts as unread. The check on
  // maxScroll makes sure that the list is longer than its view, or the steps below would prove
  // nothing.
  expect([unread(), scroller.maxScroll.y > 100, scroller.scrolled.y]).toEqual([0, true, scroller.maxScroll.y]);
  scroller.jumpTo(0, 0);
  await t.run(25_000);
  expect([unread(), scroller.scrolled.y]).toEqual([1, 0]);
  // Infinity stands for the end, as the scroller keeps within maxScroll. Arriving there is what
  // clears the count.
  scroller.jumpTo(0, Infinity);
  await t.run(100);
  expect(unread()).toBe(0);
  WndMgr.clear();
});

test('somebody new writes: his history brings the message, and his badge goes with him', async () => {
  // Both listeners write into one list, so the order between the two events is checked as well.
  const heard: unknown[] = [];
  IAsync.on(E_AsyncEvent.AddChatMsg, owner, (channel) => channel === 'private' && heard.push(channel));
  IAsync.on(E_AsyncEvent.ChatLogUpdate, owner, (_type, channel, fromLog) => channel === 'other_3' && heard.push(fromLog));
  SDChat.sendMsg('private', '在吗？', 'other_3');
  await t.run(1000);
  // His own words change the log first and are announced after it. The splice empties the list, so
  // the next check sees just the events of the answer, where the announcement comes first and the
  // log update carries true.
  expect(heard.splice(0)).toEqual([false, 'private']);
  await t.run(2000);
  expect(heard).toEqual(['private', true]);
  expect([SDChat.msgListMap.get('other_3')?.length, SDChat.unReadMsgNumMap.get('other_3')]).toEqual([2, 1]);

  // Ten new partners fill the list, the latest in front, so other_3 drops out and must take his
  // unread count along.
  const partners = Array.from({ length: 10 }, (_, i) => ({ playerId: `p${i}` }));
  for (const one of partners) SDChat.addToPrivateChat(one);
  expect(SDChat.privateChatList.map(({ playerId }) => playerId)).toEqual([...partners].reverse().map(({ playerId }) => playerId));
  expect(SDChat.unReadMsgNumMap.has('other_3')).toBe(false);
});

test('a partner who leaves the strip makes room for the next one', async () => {
  // The splice swaps the contents and keeps the array, so whoever holds the list sees the new
  // partners.
  SDChat.privateChatList.splice(0, Infinity, ...['a', 'b', 'c'].map((playerId) => ({ playerId })));
  const wnd = WndChatMain.open();
  await t.run(500);
  IAsync.dispatch(E_AsyncEvent.GotoTalkToPlayer, { playerId: 'b' });
  await t.run(500);
  const strip = wnd.need('page_private/scroll_view_root/content');
  const shown = (): (string | undefined)[] => [...wnd.panes].filter(([, { box }]) => box.activeInHierarchy).map(([channel]) => channel);
  const seen = [shown()];
  // From a, b, c with b shown, closing place 1 shows c, which moves up into that place. Closing
  // place 1 again removes the last one, so a before it is shown, and closing place 0 leaves
  // nobody.
  for (const place of [1, 1, 0]) {
    // Slots are chosen by where they stand on the screen, as the order of the child nodes need not
    // match it, and hidden ones are left out.
    const slots = strip.children.filter((slot) => slot.children[0]?.activeInHierarchy).sort((a, b) => a.x - b.x);
    t.tap(slots[place].children[0].child('chat_close') as SceneNode);
    await t.run(500);
    seen.push(shown());
  }
  expect(seen).toEqual([['b'], ['c'], ['a'], []]);
  expect([wnd.need('no_msg_tip').active, wnd.need('enter_layer').active]).toEqual([true, false]);
  WndMgr.clear();
});

test('whom the player blocks leaves the strip with the words for him, and the next one is shown', async () => {
  SDChat.privateChatList.splice(0, Infinity, ...['other_9', 'other_10'].map((playerId) => ({ playerId })));
  const wnd = WndChatMain.open('private', { playerId: 'other_9' });
  await t.run(500);
  const input = wnd.need('input', EditBox);
  input.text = '你真讨厌';
  // The request is awaited together with t.run, which lets the time pass in which its answer can
  // come.
  await Promise.all([FriendUIUtils.act('other_9', E_FriendAction.Block), t.run(1000)]);
  expect([SDChat.privateChatList.length, wnd.panes.get('other_10')?.box.activeInHierarchy, input.text]).toEqual([1, true, '']);
  WndMgr.clear();
  // The one with whom the player has talked last is blocked while the chat is closed.
  await Promise.all([FriendUIUtils.act('other_10', E_FriendAction.Block), t.run(1000)]);
  WndChatMain.open();
  await t.run(500);
  expect(SDChat.privateChatList).toEqual([]);
  WndMgr.clear();
});

test('friends who come and go leave the strip where the player has moved it', async () => {
  SDChat.privateChatList.splice(0, Infinity, ...Array.from({ length: 10 }, (_, i) => ({ playerId: `p${i}` })));
  const wnd = WndChatMain.open('private', { playerId: 'p0' });
  await t.run(500);
  const strip = wnd.need('page_private/scroll_view_root', ScrollView);
  strip.jumpTo(Infinity, 0);
  await Promise.all([FriendUIUtils.load(), t.run(1000)]);
  // With nothing to scroll both values would be 0 and equal, so the strip must first prove wider
  // than its view.
  expect([strip.maxScroll.x > 100, strip.scrolled.x]).toEqual([true, strip.maxScroll.x]);
  WndMgr.clear();
});

test('a talk that begins on a screen over the chat is seen', async () => {
  WndChatMain.open('world');
  await t.run(500);
  WndFriendMain.open();
  await t.run(500);
  IAsync.dispatch(E_AsyncEvent.GotoTalkToPlayer, { playerId: 'other_5' });
  await t.run(500);
  const wnd = WndMgr.getWindowsByClass(WndChatMain);
  expect([WndMgr.isInTop(WndChatMain), wnd?.panes.get('other_5')?.box.activeInHierarchy]).toEqual([true, true]);
  WndMgr.clear();
});

// The list is full with ten, and p9 in the last place is the one being talked to. When other_3
// comes in at the front, somebody else has to go, so p9 is still last and still shown.
test('whom the player writes to stays when others write, and whoever was closed stays away', async () => {
  SDChat.privateChatList.splice(0, Infinity, ...Array.from({ length: 10 }, (_, i) => ({ playerId: `p${i}` })));
  const wnd = WndChatMain.open('private', { playerId: 'p9' });
  await t.run(500);
  SDChat.sendMsg('private', '在吗？', 'other_3');
  await t.run(4000);
  const ids = (): string[] => SDChat.privateChatList.map(({ playerId }) => playerId);
  expect([ids()[0], ids().at(-1), ids().length, wnd.panes.get('p9')?.box.activeInHierarchy]).toEqual(['other_3', 'p9', 10, true]);

  SDChat.removePartner(0);
  // A new line fetches what was said before, other_3's messages among it. That must not bring back
  // a partner who was closed by hand.
  for (const line of server.chat.lines) line.socket.close(1006);
  await t.run(4000);
  expect(ids()).not.toContain('other_3');
  WndMgr.clear();
});

test('a partner who is named while the window loads is shown, and the draft waits for the next time', async () => {
  let wnd = WndChatMain.open('world');
  // Sent right after open, before the window has had time to load, so the wish has to be kept
  // until there is a strip to show it in.
  IAsync.dispatch(E_AsyncEvent.GotoTalkToPlayer, { playerId: 'other_5' });
  await t.run(500);
  wnd.need('input', EditBox).text = ' 等等 ';
  wnd.close();
  wnd = WndChatMain.open();
  await t.run(500);
  expect([wnd.panes.get('other_5')?.box.activeInHierarchy, wnd.need('input', EditBox).text]).toEqual([true, '等等']);

  // What has gone out meanwhile is no draft.
  t.tap(wnd.need('btn_send'));
  // Closes before the answer is there, while the input still holds the words. They must not come
  // back as a draft once the message has gone out.
  wnd.close();
  await t.run(1000);
  wnd = WndChatMain.open();
  await t.run(500);
  expect(wnd.need('input', EditBox).text).toBe('');
  WndMgr.clear();
});

test('what was said in a guild stays behind with it', async () => {
  await Promise.all([ask('guild/ApplyGuild', { id: 'guild_1' }), t.run(500)]);
  const wnd = WndChatMain.open('guild');
  await t.run(500);
  SDChat.sendMsg('guild', '大家好');
  await t.run(3000);
  expect(lines(wnd, 'guild')).toEqual(['大家好', expect.any(String)]);
  const shown = (): boolean[] => ['tab_guild', 'page_guild', 'page_world'].map((name) => wnd.need(name).active);
  expect(shown()).toEqual([true, true, false]);
  const input = wnd.need('input', EditBox);
  input.text = '只告诉你们';
  await Promise.all([ask('guild/QuitGuild', { id: 'guild_1' }), t.run(500)]);
  // Leaving takes the log, the tab and the page away, shows the world instead and empties the
  // input, so words meant for the guild cannot go out to everybody.
  expect([SDChat.msgListMap.has('guild'), ...shown(), input.text]).toEqual([false, false, false, true, '']);
  WndMgr.clear();

  // He may have closed the chat before.
  await change((player) => (player.guildMgr.exitTime = 0));
  await Promise.all([ask('guild/ApplyGuild', { id: 'guild_1' }), t.run(500)]);
  const former = WndChatMain.open('guild');
  await t.run(500);
  former.need('input', EditBox).text = '只告诉你们';
  former.close();
  // No window is open to react this time, so the next one has to notice that both the remembered
  // channel and its draft belong to a guild he has left.
  await Promise.all([ask('guild/QuitGuild', { id: 'guild_1' }), t.run(500)]);
  const next = WndChatMain.open();
  await t.run(500);
  expect([next.need('page_world').active, next.need('input', EditBox).text]).toEqual([true, '']);
  WndMgr.clear();
});

test('a partner has the name under which he has written last', async () => {
  const partner = { playerId: 'other_12', nickname: '旧名' };
  const names = (): unknown[] => SDChat.privateChatList.flatMap((one) => (one.playerId === 'other_12' ? one.nickname : []));
  // Leaves the old name behind with the partner talked to last. Opening again without a partner
  // must not put it over the newer one, nor list the same player twice.
  WndChatMain.open('private', partner).close();
  SDChat.addToPrivateChat({ ...partner, nickname: '新名' });
  WndChatMain.open();
  await t.run(500);
  expect(names()).toEqual(['新名']);
  WndMgr.clear();
});

test('each account on a device keeps its partners, whoever another one has blocked', async () => {
  const ids = (): string[] => SDChat.privateChatList.map(({ playerId }) => playerId);
  SDChat.privateChatList.splice(0, Infinity, { playerId: 'other_9' }, { playerId: 'other_11' });
  SDChat.savePrivateList();
  // The order matters: the role can be found once the player has signed in, the block list has to
  // be stored before the friends are read anew, and SDChat starts last, when it can tell who is
  // blocked.
  const enter = async (account: string, blocks: string[]): Promise<void> => {
    MyServer.init();
    await signIn(t, account);
    const role = server.roles.all.find(({ player }) => player?.playerId === MyServer.sdPlayer.playerId);
    if (role) role.storage['friends'] = JSON.stringify({ friends: {}, invites: [], blocks });
    FriendUIUtils.reset();
    await t.run(500);
    SDChat.init();
  };
  await enter('second', ['other_9']);
  expect(ids()).toEqual([]);
  // The second account had blocked other_9, who is nevertheless still in the first one's saved
  // list of other_9 and other_11. There, other_11 goes because of this account's own block.
  await enter('tester', ['other_11']);
  expect(ids()).toEqual(['other_9']);
});
