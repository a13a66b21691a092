/*
 * Runs the meeting window, its stored list and the choice of heroes in one headless game, with one
 * signed-in player and a server whose answers can be delayed. Announcements live in BigStarUtils
 * and in local storage, joins in the player's meetingStarMgr; the tests check both and then play a
 * whole meeting from the announcement to the reward. Game, player and storage are shared, so a
 * test that needs an empty list calls BigStarUtils.destroy first, and joins put in by hand are
 * taken out again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { commandHooks } from '../../../src/data/CommandMsgHandle';
import { MyServer } from '../../../src/data/MyServer';
import { Hero, MeetingStarJoin } from '../../../src/data/struct';
import { TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { E_HeroConfigId } from '../../../src/shared/enums';
import { BigStarUtils } from '../../../src/wnds/big_star/BigStarUtils';
import { chooseHeroes } from '../../../src/wnds/big_star/heroChoice';
import { WndBigStarMain } from '../../../src/wnds/big_star/WndBigStarMain';
import { WndBigStarSelectHero } from '../../../src/wnds/big_star/WndBigStarSelectHero';
import { lookUp } from '../../../src/wnds/kit/requests';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { signInRich } from '../../support/richPlayer';
import '../../../src/wnds/big_star/feature';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { server, give } = await signInRich(t);
const { SunWuKong, CaoCao, PanGu, ChangE } = E_HeroConfigId;
const toasts: string[] = [];
// Replaces the real tip, so that no tip is shown and a test can compare the texts in the order
// they came.
vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));
const CAMP_A = { type: 1, value: 1 };
const STAR_5 = { type: 2, value: 5 };
const hero = (configId: number, starLevel: number): Hero => Hero.create({ configId, starLevel });

beforeEach(() => {
  WndMgr.clear();
  toasts.length = 0;
});

// Each place in the result belongs to the condition at the same index, and 0 marks a place nobody
// fills. In the first row SunWuKong would also fit the first place, but he alone has five stars or
// more, so he must go to the third; PanGu, listed last, takes the first.
test.each([
  ['the third, the second, the first', [hero(SunWuKong, 6), hero(CaoCao, 3), hero(PanGu, 2)], [PanGu, CaoCao, SunWuKong]],
  ['one is missing', [hero(SunWuKong, 6), hero(CaoCao, 3)], [0, CaoCao, SunWuKong]],
  ['nobody has to move', [hero(SunWuKong, 4), hero(CaoCao, 3), hero(ChangE, 5)], [SunWuKong, CaoCao, ChangE]],
])('two of a camp and five stars: %s', (_name, heroes, chosen) => {
  expect(chooseHeroes(heroes, [CAMP_A, CAMP_A, STAR_5])).toEqual(chosen);
});

test('announcements last as long as their meeting, joins until the reward was taken', () => {
  const now = ITimer.getServerTime();
  const { meetingStarMgr } = MyServer.sdPlayer;
  const key = GameDescUtils.getLocalStorageKey('Meeting_Big_Star_');
  const write = vi.spyOn(Loader, 'setLocalStorage');
  BigStarUtils.destroy();
  // The limit lies between 119 and 121 minutes: 'a' is still listed and 'b' is not. 'c' is brand
  // new but has a configId without a star, so it is left out as well.
  BigStarUtils.saveMeetingBigStar('a', 1, now - 119 * E_Timer.Minute);
  BigStarUtils.saveMeetingBigStar('b', 1, now - 121 * E_Timer.Minute);
  BigStarUtils.saveMeetingBigStar('c', 99, now);
  // From here on only writes made by reading the list count. Three reads cause one write, so
  // reading saves only when something was dropped.
  write.mockClear();
  for (let i = 0; i < 3; i++) expect(BigStarUtils.getInTimeShowList().map(({ id }) => id)).toEqual(['a']);
  expect([write.mock.calls.length, Loader.getLocalStorage(key)]).toEqual([
    1,
    `{"0":["a"],"1":[{"id":"a","configId":1,"createTime":${now - 119 * E_Timer.Minute}}]}`,
  ]);
  BigStarUtils.init();
  expect(BigStarUtils.meetingMap.getKeys()).toEqual(['a']);
  // Text that breaks off in the middle must leave an empty map and not make init throw.
  Loader.setLocalStorage(key, '{"0":["a","b"],"1":[');
  BigStarUtils.init();
  expect(BigStarUtils.meetingMap.size()).toBe(0);

  // A startTime of 1 is long past, yet the join still counts and keeps CaoCao busy. Age does not
  // end a join; only recvTime does.
  const join = MeetingStarJoin.create({ id: 'x', configId: 1, startTime: 1, joinTime: 1, hero: { 0: CaoCao } });
  meetingStarMgr.putJoinInfo('x', join);
  const isBusy = (): unknown => [
    BigStarUtils.getInTimeList(MyServer.sdPlayer).length,
    BigStarUtils.isSendAnotherStar(MyServer.sdPlayer, CaoCao),
  ];
  expect(isBusy()).toEqual([1, true]);
  join.recvTime = now;
  expect(isBusy()).toEqual([0, false]);
  meetingStarMgr.clearJoinInfoMap();
});

test('a star whom this release does not know is not announced', () => {
  BigStarUtils.destroy();
  commandHooks.meetBigStar('later', 99, ITimer.getServerTime());
  expect([BigStarUtils.waitOpenInfo, BigStarUtils.meetingMap.size()]).toEqual([null, 0]);
});

test('who has joined a meeting finds it there when the server has forgotten it', async () => {
  await give(({ meetingStarMgr }) => {
    const join = { id: 'old', configId: 1, startTime: 5, joinTime: 6, hero: { 0: CaoCao, 1: SunWuKong } };
    meetingStarMgr.putJoinInfo('old', MeetingStarJoin.create(join));
  });
  const question = lookUp('meeting_star/MeetingStarGetInfo', { id: 'old' });
  await t.run(100);
  // The answer is built from the player's own join: its startTime of 5 comes back as createTime.
  expect((await question)?.info).toMatchObject({ configId: 1, createTime: 5, conditionArr: [{ type: 1 }, { type: 1 }] });
  await give(({ meetingStarMgr }) => meetingStarMgr.removeJoinInfo('old', true));
});

test('a meeting that the server has forgotten makes room for the next; without an answer it stays', async () => {
  const now = ITimer.getServerTime();
  BigStarUtils.destroy();
  for (const id of ['a', 'b']) BigStarUtils.saveMeetingBigStar(id, 1, now);
  // No answer can arrive within the 19 seconds that follow, and silence must not be taken for a
  // meeting that is gone.
  server.trouble.delayMs = 1e9;
  WndBigStarMain.openFirst();
  await t.run(19_000);
  server.trouble.delayMs = 0;
  expect(BigStarUtils.meetingMap.getKeys()).toEqual(['a', 'b']);
  // The server knows neither 'a' nor 'b', so one call to openFirst drops both in turn and ends
  // with the tip that no star is near.
  WndBigStarMain.openFirst();
  await t.run(500);
  expect([BigStarUtils.meetingMap.getKeys(), toasts.at(-1)]).toEqual([[], '附近暂时没有大明星']);
});

test('three heroes go to a star and come back with a reward', async () => {
  BigStarUtils.destroy();
  t.step(2 * E_Timer.Hour);
  MyServer.wsClient?.callApi('other/GetStorage', { key: 'k' });
  await t.run(100);
  const [announced] = BigStarUtils.getInTimeShowList();
  expect(BigStarUtils.waitOpenInfo).toEqual(announced);
  WndBigStarMain.openFirst();
  await t.run(600);
  // expect.fail throws, so a missing window ends the test here and wnd is never null below.
  const wnd = WndMgr.getWindowsByClass(WndBigStarMain) ?? expect.fail();
  const status = (): string | undefined => wnd.need('status_text').get(TextLabel)?.text;
  const seat = () => wnd.need('seat_list').children[0];
  expect(status()).toBe('选择满足追星条件的格斗家');

  t.tap(seat());
  await t.run(500);
  const choice = WndMgr.getWindowsByClass(WndBigStarSelectHero) ?? expect.fail();
  t.tap(choice.need('btn_send'));
  // Comparing the whole list also shows that no other tip came up before this one. Nobody was
  // chosen, so the window stays open for the next two taps.
  expect(toasts).toEqual(['需要派遣3个满足条件的格斗家']);
  t.tap(choice.need('btn_one_key'));
  t.tap(choice.need('btn_send'));
  await t.run(500);
  expect([status(), MyServer.sdPlayer.meetingStarMgr.joinCount]).toEqual(['疯狂追星中...', 1]);

  // The clock jumps past the end of the meeting, then a good second runs so that the window can
  // notice it and offer the reward.
  t.step(31 * E_Timer.Minute);
  await t.run(1100);
  expect([wnd.need('btn_receive').active, wnd.need('reward_outline').active]).toEqual([true, true]);
  t.tap(wnd.need('btn_receive'));
  await t.run(300);
  expect([MyServer.sdPlayer.meetingStarMgr.getJoinInfo(announced.id)?.recvTime, wnd.need('btn_receive').gray]).toEqual([
    expect.any(Number),
    true,
  ]);
});
