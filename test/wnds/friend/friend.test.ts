/*
 * Runs the friend list, the player search and the rankings of a signed-in client against a server
 * that the tests can reach into. Actions go in as taps or requests, and the outcome is read from
 * FriendUIUtils, the windows' nodes and the server's player. Through server.trouble answers are
 * delayed or refused, so that a test can tap while a request is still on its way. Several tests
 * send pairs of quick taps, where another row or button slides under the finger. The session is
 * shared: early tests rely on the lists left so far, while later ones set up their own with
 * inCircle.
 */
import { expect, test, vi } from 'vitest';
import { inCircle } from '../../../server/friends';
import { others, summaryOf } from '../../../server/others';
import { createWsClient } from '../../../src/api/net/WsClient';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDRankSuccessReward } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Hero } from '../../../src/data/struct';
import { EditBox, type SceneNode, ScrollView, TextLabel } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import { httpClient } from '../../../src/proto/HttpClient';
import { E_FriendAction, E_FriendListType, E_HeroConfigId, E_MsgCode, E_ResId, E_ServerActivityType } from '../../../src/shared/enums';
import { serviceProto } from '../../../src/shared/protocols/serviceProto_gameServer';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { FriendUIUtils, seenText } from '../../../src/wnds/friend/FriendUIUtils';
import { WndFriendAddPlayer } from '../../../src/wnds/friend/WndFriendAddPlayer';
import { WndFriendMain } from '../../../src/wnds/friend/WndFriendMain';
import { WndPlayerInfo } from '../../../src/wnds/friend/WndPlayerInfo';
import { ask } from '../../../src/wnds/kit/requests';
import { rankings } from '../../../src/wnds/rank/rankings';
import { WndRankMain } from '../../../src/wnds/rank/WndRankMain';
import { WndRankRewardInfo } from '../../../src/wnds/rank/WndRankRewardInfo';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { signedIn } from '../../support/signedIn';

const { t, server, player, change } = await signedIn();
const { SunWuKong } = E_HeroConfigId;
const { Friend, Invite, Block } = E_FriendListType;
/** Lists keep their template hidden beside the rows. */
const shown = (root: SceneNode, name: string): SceneNode[] => [
  ...(root.name === name && root.activeInHierarchy ? [root] : []),
  ...root.children.flatMap((child) => shown(child, name)),
];

test('when somebody was there last', () => {
  const minute = 60_000;
  // Units are rounded down, with one minute as the least: 0 gives 1 minute, 61 minutes give 1
  // hour, 50 hours give 2 days.
  const away = (minutes: number): string => seenText({ playerId: 'a', logoutTime: ITimer.getServerTime() - minutes * minute });
  expect([0, 59, 61, 24 * 60, 50 * 60].map(away)).toEqual(['1分钟前', '59分钟前', '1小时前', '1天前', '2天前']);
});

test('friends who come and go in the background are asked for once, when the player is back', async () => {
  const asked = vi.fn();
  MyServer.wsClient?.flows.preCallApiFlow.push((call) => {
    if (call.name === 'friend/GetFriendList') asked();
    return call;
  });
  for (const action of [E_FriendAction.offline, E_FriendAction.online, E_FriendAction.offline])
    server.sessionOf(player.playerId)?.pushMessage('FriendAction', { action, player: summaryOf(others()[0]) });
  // Time moves on without t.run, as in the background, and nothing is asked for. The three
  // messages lead to a single request when t.run goes on.
  t.clock.advance(1000);
  await settle();
  const asleep = asked.mock.calls.length;
  await t.run(100);
  expect([asleep, asked.mock.calls.length]).toEqual([0, 1]);
});

test('friends give and take, and applicants become friends or are turned away', async () => {
  FriendUIUtils.reset();
  const wnd = WndFriendMain.open();
  await t.run(500);
  const counts = (): number[] => [Friend, Invite, Block].map((type) => FriendUIUtils.list(type).length);
  const tap = async (node: SceneNode): Promise<void> => {
    t.tap(node);
    await t.run(1200);
  };
  expect(counts()).toEqual([4, 2, 1]);

  const before = player.getRes(E_ResId.Vitality);
  await tap(wnd.need('btn_all'));
  expect([player.getRes(E_ResId.Vitality) - before, FriendUIUtils.giftSendCount]).toEqual([10, 4]);
  WndMgr.clear();

  const applications = WndFriendMain.open();
  await t.run(300);
  await tap(applications.need('tab_apply'));
  await tap(shown(applications, 'btn_agree')[0]);
  await tap(shown(applications, 'btn_refuse')[0]);
  // From [4, 2, 1]: one applicant moves to the friends, the other is dropped and does not land
  // among the blocked.
  expect(counts()).toEqual([5, 0, 1]);
  // The window gets lower with its list; the emblem stays below the tabs.
  const [[emblem], [page]] = ['emblem', 'page_apply'].map((name) => shown(applications, name));
  expect(page.toLocal(emblem.toWorld({ x: 0, y: emblem.height / 2 })).y).toBeLessThan(page.height / 2);

  const info = WndPlayerInfo.open(FriendUIUtils.list(Friend)[0].playerId);
  await t.run(500);
  await tap(info.need('btn_block'));
  // Nothing has changed yet, since blocking waits for the confirmation; then one friend moves
  // over, giving [4, 0, 2].
  expect(counts()).toEqual([5, 0, 1]);
  await tap(WndMgr.getWindowsByClass(WndConfirmDialog)?.need('btn_confirm') as SceneNode);
  expect([counts(), info.need('btn_block').active, info.need('btn_unblock').active]).toEqual([[4, 0, 2], false, true]);

  // Another button comes into its place.
  const act = vi.spyOn(FriendUIUtils, 'act');
  // The place is noted first because the button vanishes with the first tap. The second tap, 150
  // ms later, hits whatever stands there by then and must start no action of its own.
  const { x, y } = info.need('btn_unblock').toWorld({ x: 0, y: 0 });
  for (const pause of [150, 1200]) {
    for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
    await t.run(pause);
  }
  expect(act.mock.calls.map(([, action]) => action)).toEqual([E_FriendAction.RemoveBlock]);
  act.mockRestore();
  WndMgr.clear();
});

test('on a slow line each applicant is answered once, and comes back when the server refuses', async () => {
  inCircle(server.roles.all[0], (circle) => assign(circle, { invites: Object.keys(circle.friends), friends: {} }));
  FriendUIUtils.reset();
  const wnd = WndFriendMain.open();
  await t.run(500);
  t.tap(wnd.need('tab_apply'));
  await t.run(500);
  const applicants = FriendUIUtils.list(Invite).length;
  const told = vi.spyOn(SuspendTip, 'add');
  server.trouble.delayMs = 600;
  // All but one are accepted. At 700 ms per tap against a delay of 600 ms, an answer is in before
  // the next tap, and the last applicant stays for the refusal below.
  for (let answered = 1; answered < applicants; answered++) {
    t.tap(shown(wnd, 'btn_agree')[0]);
    await t.run(700);
  }
  server.trouble.refusals.set('friend/FriendAction', E_MsgCode.CountFull);
  await t.run(1500);
  expect([told.mock.calls, FriendUIUtils.list(Friend).length]).toEqual([[], applicants - 1]);
  t.tap(shown(wnd, 'btn_agree')[0]);
  await t.run(100);
  // After 100 ms the answer is still out, yet the row is gone already: 0. The refusal then brings
  // it back: 1.
  const left = shown(wnd, 'btn_agree').length;
  await t.run(1500);
  expect([left, shown(wnd, 'btn_agree').length]).toEqual([0, 1]);
  assign(server.trouble, { delayMs: 0 }).refusals.clear();
  told.mockRestore();
  WndMgr.clear();
});

async function openApplicants(count: number): Promise<WndFriendMain> {
  const invites = others().slice(0, count);
  // Leaves the player with exactly these applicants and no friends, so that a test can reckon from
  // count.
  inCircle(server.roles.all[0], (circle) => assign(circle, { invites: invites.map(({ playerId }) => playerId), friends: {} }));
  FriendUIUtils.reset();
  const wnd = WndFriendMain.open();
  await t.run(500);
  t.tap(wnd.need('tab_apply'));
  await t.run(500);
  return wnd;
}

/** A tap, and so long until the next one. */
async function tapFor({ x, y }: { readonly x: number; readonly y: number }, ms: number): Promise<void> {
  // The 80 ms of pressing are part of ms, so 180 leaves 100 ms between lifting and the next touch;
  // ms must not be below 80.
  t.touch('start', x, y);
  await t.run(80);
  t.touch('end', x, y);
  await t.run(ms - 80);
}

test('ten taps on "同意" make ten friends, however late the answers come; a trembling pair makes one', async () => {
  // At 180 ms half of the taps are dropped, so ten make five friends. From 250 ms on all ten
  // count, even with a tap every 400 ms and a delay of 1000, when further taps come before the
  // first answer. Twelve applicants keep a row under the finger to the end.
  for (const [delayMs, pause, friends] of [
    [100, 250, 10],
    [300, 300, 10],
    [1000, 400, 10],
    [300, 180, 5],
  ]) {
    const wnd = await openApplicants(12);
    const place = shown(wnd, 'btn_agree')[0].toWorld({ x: 0, y: 0 });
    // Set after the list has loaded, because openApplicants waits just 500 ms, less than the
    // longest delay.
    server.trouble.delayMs = delayMs;
    for (let i = 0; i < 10; i++) await tapFor(place, pause);
    await t.run(3 * delayMs);
    server.trouble.delayMs = 0;
    expect([FriendUIUtils.list(Friend).length, shown(wnd, 'btn_agree').length], `${pause} ms`).toEqual([friends, 12 - friends]);
    WndMgr.clear();
    await t.run(500);
  }
});

test('a trembling pair on the last applicant leaves the window open, which has become smaller', async () => {
  const wnd = await openApplicants(2);
  // This is the second row's button. Accepting it leaves one row and a smaller window, so the
  // place then lies outside. The trembling tap there is ignored, while a later one closes the
  // window.
  const place = shown(wnd, 'btn_agree')[1].toWorld({ x: 0, y: 0 });
  await tapFor(place, 180);
  await tapFor(place, 1000);
  expect([shown(wnd, 'btn_agree').length, wnd.destroyed]).toEqual([1, false]);
  await tapFor(place, 500);
  expect(wnd.destroyed).toBe(true);
  WndMgr.clear();
});

test('somebody is looked for and asked, and waits only when the server has heard it', async () => {
  const wnd = WndFriendAddPlayer.open();
  await t.run(500);
  const box = wnd.need('search_box', EditBox);
  const search = async (text: string): Promise<number> => {
    box.text = text;
    t.tap(wnd.need('btn_search'));
    await t.run(500);
    return shown(wnd, 'btn_add').length;
  };
  // The array is evaluated in order, so nobody is read between the two searches. Blanks around the
  // name do not matter.
  expect([await search('没有这个人'), wnd.need('nobody').active, await search(' 晚风 ')]).toEqual([0, true, 1]);
  const friends = FriendUIUtils.list(Friend).length;
  const waiting: number[] = [];
  // The first request is refused, and the button must not turn to waiting; 0 in place of the code
  // lets the second request through.
  for (const refusal of [E_MsgCode.CountFull, 0]) {
    server.trouble.refusals.set('friend/FriendAction', refusal);
    t.tap(shown(wnd, 'btn_add')[0]);
    await t.run(500);
    waiting.push(shown(wnd, 'btn_wait').length);
  }
  expect(waiting).toEqual([0, 1]);
  // He is one at once, here and in the list behind.
  expect([shown(wnd, 'btn_wait').map((button) => button.get(TextLabel)?.text), FriendUIUtils.list(Friend).length]).toEqual([
    ['已是好友'],
    friends + 1,
  ]);
  WndMgr.clear();
});

test("the player's power follows his team", async () => {
  const { playerInfo } = MyServer.sdPlayer;
  const before = playerInfo.power;
  await change(({ heroMgr }) => {
    heroMgr.putHero(SunWuKong, Hero.create({ configId: SunWuKong, level: 30, starLevel: 6 }));
    heroMgr.getHeroTeam(0)?.putHero(1, SunWuKong);
  });
  // playerInfo was fetched before the change, so the new power has to appear in that same object.
  expect([before > 0, playerInfo.power > before]).toEqual([true, true]);
});

test('every ranking has its places, and stays where it was scrolled to', async () => {
  for (const { kind } of rankings) {
    // The request and the run go side by side, because awaiting ask first would leave nothing to
    // advance the time for its answer.
    const [answer] = await Promise.all([ask('rank/GetRankList', { type: kind }), t.run(200)]);
    expect(new Set(answer?.rankList?.map(({ score }) => score)).size, `${kind}`).toBeGreaterThanOrEqual(5);
  }
  const wnd = WndRankMain.open();
  await t.run(500);
  const list = (): ScrollView | null | undefined =>
    wnd
      .need('root_bg')
      .children.findLast((node) => node.active)
      ?.get(ScrollView);
  list()?.jumpTo(0, 300);
  const places: unknown[] = [];
  for (const tab of ['tab_107', 'tab_101']) {
    t.tap(wnd.need(tab));
    await t.run(500);
    places.push(list()?.scrolled.y);
  }
  // tab_107 starts at the top, while tab_101, scrolled to 300 before, is found there again.
  expect(places).toEqual([0, 300]);
  WndMgr.clear();
});

test('each ranking keeps its own answer, however quickly the player turns to the next', async () => {
  const calls = vi.spyOn(MyServer.wsClient as object as Record<'callApi', (name: string, request: object) => unknown>, 'callApi');
  const wnd = WndRankMain.open();
  t.step();
  // The tabs change every 20 ms. tab_106 is hit twice but asked for once, and the request for 101
  // comes from opening the window.
  for (const tab of ['tab_103', 'tab_106', 'tab_106', 'tab_107']) {
    await t.run(20);
    t.tap(wnd.need(tab));
  }
  await t.run(500);
  expect(calls.mock.calls).toEqual([101, 103, 106, 107].map((type) => ['rank/GetRankList', { type }]));
  // Back on an earlier tab, a single step is enough to show the player's row from the answer
  // already kept.
  t.tap(wnd.need('tab_106'));
  t.step();
  expect(wnd.need('board_me/num', TextLabel).text).toMatch(/^.+第\d+关$/);
  expect(wnd.need('top_tab').active).toBe(false);
  WndMgr.clear();
});

test('what the best player has reached pays everybody once', async () => {
  // With nothing needed, the rewards count as reached whatever the scores are. The rows stay
  // changed for the rest of the file.
  for (const row of CDRankSuccessReward.dataMap.getValues()) row.needNum = 0;
  void RedPointUtils.rankRewardRedPointCheck();
  await t.run(500);
  const kind = E_ServerActivityType.MaxPower;
  const wnd = WndRankRewardInfo.open(kind);
  await t.run(500);
  const before = player.getRes(E_ResId.Diamond);
  const [button] = shown(wnd, 'btn_receive');
  t.tap(button);
  // The second tap follows without a pause; a gain of 100 instead of 50 would mean that the reward
  // was paid twice.
  t.tap(button);
  await t.run(500);
  expect(player.getRes(E_ResId.Diamond) - before).toBe(50);
  WndMgr.clear();
});

test('a friend who signs in is online at once, and offline when he leaves', async () => {
  // Takes a promise already under way and runs time beside it, since awaiting it alone would not
  // move the clock.
  const settled = async <T>(promise: Promise<T>): Promise<T> => (await Promise.all([promise, t.run(500)]))[0];
  const { res: login } = await settled(httpClient.callApi('Login', { account: 'friend', password: 'x' }));
  const other = createWsClient(login?.ipUrl ?? '', serviceProto);
  const signIn = async (): Promise<string> => {
    await settled(other.connect());
    const { token = '', loginServerId: serverId = '' } = login ?? {};
    const { res } = await settled(other.callApi('player/LoginGame', { token, serverId, nickName: '老友' }));
    return String(Reflect.get(Object(res?.player), 'playerId'));
  };
  const playerId = await signIn();
  // The application has to reach the server first, since AddPass accepts one that is waiting.
  await settled(other.callApi('friend/FriendAction', { playerId: player.playerId, action: E_FriendAction.Add }));
  await settled(FriendUIUtils.act(playerId, E_FriendAction.AddPass));
  const isOnline = (): unknown => FriendUIUtils.list(Friend).find((one) => one.playerId === playerId)?.isOnline;
  await t.run(500);
  expect(isOnline()).toBe(true);
  other.disconnect();
  await t.run(500);
  expect(isOnline()).toBe(false);
  await signIn();
  await t.run(500);
  expect(isOnline()).toBe(true);
});
