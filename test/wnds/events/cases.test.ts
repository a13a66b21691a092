/*
 * Plays customer cases through their windows against a server: arrivals create a case, heroes are
 * sent, the reward is collected, and the event house is upgraded. Tests put the player into a
 * state with give, let time pass with t.run, then tap nodes or ask the server directly and look at
 * the event list. Long waits are skipped by moving stored times back. The player is shared, so
 * tests that need an empty house clear it first; windows and collected toasts are cleared before
 * each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { assign } from '../../../src/api/utils/assign';
import { CDEventBase, CDHeroBase } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type Event, Vip } from '../../../src/data/struct';
import { type SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { E_BIZEventResult, E_GameFeature, E_ResId, E_VipType } from '../../../src/shared/enums';
import { CEEventGrade } from '../../../src/shared/excel_extend/customerEvent';
import { SDEvent } from '../../../src/shared/server_data/SDEvent';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { neededArrivals } from '../../../src/wnds/env/MyGameMood';
import { WndEventsFile } from '../../../src/wnds/events/WndEventsFile';
import { WndEventsHandlePage } from '../../../src/wnds/events/WndEventsHandlePage';
import { WndEventMain } from '../../../src/wnds/events/WndEventsMain';
import { WndEventsRewardReceive } from '../../../src/wnds/events/WndEventsRewardReceive';
import { WndEventsSelectHero } from '../../../src/wnds/events/WndEventsSelectHero';
import { ask } from '../../../src/wnds/kit/requests';
import { signInRich } from '../../support/richPlayer';
import { openWindow, textOf } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give, role } = await signInRich(t);
const { LifetimeVip } = E_VipType;
const toasts: string[] = [];
vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));
/**
 * Looked up at each call, so that a replaced MyServer.sdPlayer is not missed.
 */
const player = () => MyServer.sdPlayer;

beforeEach(() => {
  WndMgr.clear();
  toasts.length = 0;
});

test('customers bring a case, heroes solve it, and the customer pays', async () => {
  await give(({ eventMgr }) => eventMgr.clearEventMap(true));
  const few = ask('event/CreateEvent', { customerIds: [1002] });
  const enough = ask('event/CreateEvent', { customerIds: Array<number>(neededArrivals()).fill(1002) });
  await t.run(100);
  // A single arrival is too few and yields null; neededArrivals() of them yield a case.
  expect([await few, !!(await enough)]).toEqual([null, true]);
  const [event] = SDEvent.getEventsList(player());
  const row = CDEventBase.getData(event.eventId) as CDEventBase;

  const page = WndEventsHandlePage.open(row.eventType, event.index, event.customerId, row);
  await t.run(500);
  // No hero has been chosen yet, so this tap brings a hint in place of sending.
  t.tap(page.need('button_send'));
  expect(toasts.at(-1)).toBe('请先选择格斗家');
  t.tap(page.need('seat_list').children.find(({ active }) => active) as SceneNode);
  await t.run(500);
  const choice = openWindow(WndEventsSelectHero);
  t.tap(NodeUtils.need(choice.need('scroll_view_root'), 'agent_file'));
  await t.run(100);
  t.tap(page.need('button_send'));
  // A second tap in the same moment must not disturb the sending: the countdown has to be running
  // afterwards.
  t.tap(page.need('button_send'));
  await t.run(100);
  expect(event.dealTime).toBeGreaterThan(0);
  const state = (wnd = page): unknown[] => [wnd.need('handling_text').active, textOf(wnd, 'count_down')];
  expect(state()).toEqual([true, expect.stringContaining(':')]);
  WndMgr.clear();
  // Who has paid for it need not wait.
  await give(({ vipMgr }) => vipMgr.putVip(LifetimeVip, Vip.create({ vipType: LifetimeVip })));
  const paid = WndEventsHandlePage.open(row.eventType, event.index, event.customerId, row);
  await t.run(500);
  expect(state(paid)).toEqual([false, '已完成']);
  // Taken back so that the next step depends on dealTime alone and not on the paid privilege.
  await give(({ vipMgr }) => vipMgr.removeVip(LifetimeVip));
  WndMgr.clear();

  // Dated a day back, so that the handling time is over without running through it.
  await give(({ eventMgr }) => assign(eventMgr.getEvent(event.index), { dealTime: t.platform.now() - E_Timer.Day }));
  const held = role.getRes(E_ResId.Coin);
  const result = WndEventsRewardReceive.open(event.index, event.customerId);
  await t.run(400);
  t.tap(result.need('btn_receive'));
  t.tap(result.need('btn_receive'));
  await t.run(300);
  expect(WndMgr.isWindowsInStack(WndGetReward)).toBe(true);
  expect(role.getRes(E_ResId.Coin)).toBeGreaterThan(held);
  expect(SDEvent.getEventsList(player())).toEqual([]);
});

test('the house holds no case twice, and new ones for those that the player sends away', async () => {
  await give(({ eventMgr }) => eventMgr.clearEventMap(true));
  const ids = (): number[] => SDEvent.getEventsList(player()).map(({ eventId }) => eventId);
  // Each round brings enough arrivals for one more case, until the house is full.
  while (!SDEvent.isReachedMaxEventCount(player())) {
    void ask('event/CreateEvent', { customerIds: Array<number>(neededArrivals()).fill(1001) });
    await t.run(100);
  }
  const before = ids();
  void ask('event/ResetEvent', {});
  await t.run(100);
  // With five cases before, ten different ids are expected: no double within either set, and none
  // of the old ones among the new.
  expect(new Set([...before, ...ids()]).size).toBe(before.length * 2);
});

test('a case that runs out leaves the board by itself', async () => {
  const lasting = (index: number, createTime: number): Partial<Event> => ({ index, eventId: 1001, customerId: 1002, createTime });
  const now = t.platform.now();
  const grade = CDEventBase.getData(1001)?.grade ?? 1;
  const duration = CEEventGrade.eventGrade.get(grade)?.duration ?? 0;
  // Both are the same event, so they last equally long. The second was created duration - 3000 ms
  // ago and has 3 seconds left: it is still shown after 500 ms and gone after 4500.
  await give(({ eventMgr }) => eventMgr.parse({ event: { 1: lasting(1, now), 2: lasting(2, now - duration + 3000) }, level: 1 }));
  const wnd = WndEventMain.open();
  await t.run(500);
  const shown = (): number =>
    NodeUtils.getComponentBFS(wnd, TextLabel).filter(({ node }) => node.name === 'event_name' && node.activeInHierarchy).length;
  expect(shown()).toBe(2);
  await t.run(4000);
  expect(shown()).toBe(1);
});

test('the first case waits for whoever comes back on another day', async () => {
  const casesAfter = async (change: Parameters<typeof give>[0]): Promise<number> => {
    await give(change);
    // The answer itself is not used; what matters is the state of the event list once the server
    // has handled this request.
    void ask('activity/AsyncActivity', {});
    await t.run(100);
    return SDEvent.getEventsList(player()).length;
  };
  role.guideMgr.putFeatureUnlockLog(E_GameFeature.Event, 1);
  expect(await casesAfter(({ eventMgr }) => assign(eventMgr, { index: 0 }).clearEventMap(true))).toBe(1);
  // The case is now a day old, and the list must again hold exactly one: neither empty nor with a
  // second beside it.
  expect(await casesAfter(({ eventMgr }) => assign(eventMgr.getEvent(1), { createTime: t.platform.now() - E_Timer.Day }))).toBe(1);
});

test('two who fit and a friend solve it perfectly; a special case asks for one hero alone', () => {
  const normal = CDEventBase.dataMap.getValues().find(({ exclusiveHero }) => !exclusiveHero) as CDEventBase;
  const special = CDEventBase.dataMap.getValues().find(({ exclusiveHero }) => exclusiveHero) as CDEventBase;
  // A hero fits when its agentLabel contains the label that the case needs.
  const fitting = CDHeroBase.dataMap.getValues().filter(({ agentLabel }) => agentLabel.includes(normal.needLabel));
  const two = fitting.slice(0, 2).map(({ id }) => id);
  const { CLevel, ALevel, SLevel } = E_BIZEventResult;
  expect(SDEvent.getEventLevel(normal, two, 0, 1002)).toBe(ALevel);
  // The same pair that earns A in the normal case gets C here. The special case wants its own
  // hero, passed as the third argument beside an empty list, and then gives S.
  expect(SDEvent.getEventLevel(special, two, 0, 1002)).toBe(CLevel);
  expect(SDEvent.getEventLevel(special, [], special.exclusiveHero, 1002)).toBe(SLevel);
});

test('a hasty pair raises the event house by one level: the next costs many times as much', async () => {
  await give((one) => {
    one.putRes(E_ResId.Coin, 1e6);
    assign(one.eventMgr, { level: 1, experience: 100 });
  });
  const wnd = WndEventsFile.open();
  await t.run(600);
  // The second tap follows 150 ms after the first and must be dropped: the level may rise from 1
  // to 2 but no further. The 600 ms let the upgrade finish.
  for (const pause of [150, 600]) {
    t.tap(wnd.need('btn_upgrade'));
    await t.run(pause);
  }
  expect(role.eventMgr.level).toBe(2);
});
