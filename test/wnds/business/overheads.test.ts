/*
 * Drives a headless game scene and checks what hangs over people before the mansion: hints, bars,
 * bubbles, signs and a halo. Each test calls standBefore, which opens a new sample business and
 * the mansion, puts one customer in place and lets the test prepare him before the first frames
 * run. The test then taps him or changes his data, moves the clock on with t.run and looks nodes
 * up by name again. The scene, the canned server answers and static fields such as
 * SDTask.customerList are shared, so tests set them before use.
 */
import { expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDInteractEvent } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Activity } from '../../../src/data/struct';
import type { CustomerActor, NpcActor } from '../../../src/data/struct_business';
import { FillBar, platform, RichText, type SceneNode, setRandomSource } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_BIZCustomerCreateFrom,
  E_BIZCustomerSpecialCome,
  E_BIZNpcType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_BIZZIndex,
  E_DeviceProjectRewardStatus,
  E_GameFeature,
  E_ResId,
  E_ServerActivityType,
} from '../../../src/shared/enums';
import { SDTask } from '../../../src/shared/server_data/SDTask';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZInteractEvent } from '../../../src/wnds/business/data/customer/BIZInteractEvent';
import { BIZSpecialReward } from '../../../src/wnds/business/data/customer/BIZSpecialReward';
import { BIZDeviceProject } from '../../../src/wnds/business/data/customer/venue/BIZDeviceProject';
import { BIZNpc } from '../../../src/wnds/business/data/npc/BIZNpc';
import { tapActor } from '../../../src/wnds/business/data/tapActor';
import { BIZVenue } from '../../../src/wnds/business/data/venue/BIZVenue';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { GuideLight } from '../../../src/wnds/new_guide/GuideLight';
import { ButtonActiveUtils } from '../../../src/wnds/utils/ButtonActiveUtils';
import { answers, calls, openSampleBusiness } from '../../support/business';
import '../../../src/features';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
answers['mini_world/MWGetLog'] = { isSucc: true, res: { logList: [] } };

/** Somebody who stands before the mansion, and what is seen there by its name. */
async function standBefore(prepare: (actor: CustomerActor) => void) {
  WndMgr.clear();
  const { mansion } = openSampleBusiness(samplePlayer(platform.now()));
  // Nobody else has a wish.
  setRandomSource(() => 0.99);
  const wnd = WndMansion.open();
  // The mansion builds its effects over several frames; lookups by name before this flag is set
  // could miss nodes that are still to come.
  await t.until(() => wnd.initMansionEffectDone);
  const actor = BIZCustomer.create(mansion, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  assign(actor, { x: 0, y: -1250 });
  // A stop time that the clock cannot reach keeps him standing where he was put, so positions
  // worked out from him stay right for the whole test.
  actor.customer.createStandStopTime = Number.MAX_SAFE_INTEGER;
  // Runs after he has his position and before the first frames, so a test can place others
  // relative to him and the overheads are built from the prepared data.
  prepare(actor);
  await t.run(300);
  // Looks the node up anew on each call and gives null both for a missing node and for one that is
  // hidden by itself or by a parent. A test that must tell these apart has to keep the node
  // itself.
  const seen = (name: string): SceneNode | null => {
    const node = NodeUtils.getChildByName(wnd.scene, name);
    return node?.activeInHierarchy ? node : null;
  };
  return { actor, seen, scene: wnd.scene };
}

test.each([
  { stored: '', hint: 'click_me' },
  { stored: '1', hint: 'oriented_tip_bg' },
])('who has coins to give glows under $hint, which gives way to a bar while he is tapped', async ({ stored, hint }) => {
  answers['other/GetStorage'] = { isSucc: true, res: { value: stored } };
  // The 4 is the number of portions: the single tap below fills the bar to 1/4 = 0.25, and the
  // three touches after it use up the rest, 1 + 3 = 4.
  const { actor, seen } = await standBefore((one) => BIZSpecialReward.give(one, E_ResId.Coin, 200, 4, 2));
  const tip = seen(hint);
  // The hint is asked through the node kept from the start, because its own flag is what changes;
  // Boolean turns null and undefined into false so that the four answers compare plainly.
  const shown = (): boolean[] => [seen('sp_backlight'), seen('flags'), tip?.isValid && tip.active, seen('bar_holder')].map(Boolean);
  expect(shown()).toEqual([true, true, true, false]);
  tapActor(actor);
  // The bar is still there 1900 ms after the tap and gone at 2200 ms, so these two runs enclose
  // the time for which it replaces the hint.
  await t.run(1900);
  expect([shown(), seen('bar_holder')?.child('bar')?.get(FillBar)?.value]).toEqual([[true, true, false, true], 0.25]);
  await t.run(300);
  expect(shown()).toEqual([true, true, true, false]);
  // He gives a portion for each tap in this place, whatever hangs there.
  const { x, y } = tip?.toWorld({ x: 0, y: tip.height - 10 }) ?? { x: 0, y: 0 };
  // Touches go to fixed coordinates and not to a node, since the first of them already swaps the
  // hint for the bar. The 100 ms between them is far shorter than the bar's stay, so the later
  // ones land while the bar hangs there.
  for (let i = 0; i < 3; i++) {
    t.touch('start', x, y);
    t.touch('end', x, y);
    await t.run(100);
  }
  await t.run(700);
  expect([shown(), actor.specialReward]).toEqual([[false, false, false, false], null]);
});

test('a hasty finger that has tapped a bubble away gets no complaint of whoever stands behind', async () => {
  const { seen } = await standBefore((one) => {
    const behind = BIZCustomer.create(one.currVenue, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
    // He has the same x and stands 5 higher, hence behind, so a touch on the bubble's place can
    // reach him once the bubble is gone.
    assign(behind, { x: one.x, y: one.y + 5 }).customer.createStandStopTime = Number.MAX_SAFE_INTEGER;
    BIZCustomer.angryOutOfDeviceVenue(behind, '排队太久了');
    BIZInteractEvent.addEvent(one, CDInteractEvent.getData(1) as CDInteractEvent);
  });
  const bubble = seen('guest_progress_bg') as SceneNode;
  // Gives the middle of the bubble whatever its anchor: with a height of 100, an anchor of 0 gives
  // y = 50 and an anchor of 0.5 gives y = 0.
  const { x, y } = bubble.toWorld({ x: 0, y: (0.5 - bubble.anchorY) * bubble.height });
  const complains: boolean[] = [];
  // The taps fall at 0, 180 and 1180 ms. The first answers the bubble, the second comes too soon
  // and must do nothing, and the third reaches the angry customer behind and opens the dialog. The
  // check stands before the pause, so the dialog has to open within the touch itself.
  for (const pause of [180, 1000, 0]) {
    t.touch('start', x, y);
    t.touch('end', x, y);
    complains.push(WndMgr.isWindowsInStack(WndConfirmDialog));
    await t.run(pause);
  }
  expect(complains).toEqual([false, false, true]);
});

test('a sign tells who has sent a customer, until he enters a hall', async () => {
  const { actor } = await standBefore((one) => BIZCustomer.createSpecial(one, E_BIZCustomerSpecialCome.Overview));
  const sign = actor.customer.specialComing?.node;
  expect(sign?.activeInHierarchy).toBe(true);
  const hall = actor.world.getVenue(E_BIZVenueType.FightHall);
  // Were there no such hall, the move would be skipped and the last expectation would fail,
  // because the sign would still be valid.
  if (hall) BIZVenue.changeVenue(hall, actor);
  await t.run(50);
  expect(sign?.isValid).toBe(false);
});

test('on his way to a service a customer has no bubble, also none that takes taps', async () => {
  const { actor, seen } = await standBefore((one) => {
    one.customer.deviceProject = BIZDeviceProject.create(one, 1000);
    one.world.dispatch(E_BIZWorldEvent.AddDeviceProject, one.customer.deviceProject, one);
  });
  const has = (): boolean => !!seen('service_pop_customer');
  expect(has()).toBe(true);
  // No event is sent with this change or the next one, so the bubble has to notice the project's
  // new state by itself within 100 ms.
  assign(actor.customer.deviceProject, { heroProcessId: 1 });
  await t.run(100);
  expect(has()).toBe(false);
  assign(actor.customer.deviceProject, { processComplete: true, rewardStatus: E_DeviceProjectRewardStatus.RewardDoing });
  await t.run(100);
  expect(has()).toBe(true);
});

test('a bubble gives way while it covers what the hand points at', async () => {
  const { actor, seen, scene } = await standBefore((one) => BIZInteractEvent.addEvent(one, CDInteractEvent.getData(1) as CDInteractEvent));
  const has = (): boolean => !!seen('guest_progress_bg');
  const desk = NodeUtils.need(scene, 'upper_half');
  const bubble = seen('guest_progress_bg') as SceneNode;
  // The bubble follows its customer, so the shift that would lay it over the desk is applied to
  // him. It is then lowered by half the bubble and 0.65 of the desk: with heights of 40 and 100
  // that is 20 + 65 = 85.
  const { x, y } = NodeUtils.coverNodePos(desk, bubble);
  // It lies where the fingertip comes down, and leaves the middle free.
  assign(actor, { x: actor.x + x, y: actor.y + y - bubble.height / 2 - 0.65 * desk.height });
  await t.run(100);
  // Covering the desk is not enough to hide the bubble; it goes when the guide points at the desk,
  // and comes back when the guide points at the bubble itself.
  expect(has()).toBe(true);
  GuideLight.setWeakGuideNode(desk);
  await t.run(100);
  expect(has()).toBe(false);
  GuideLight.setWeakGuideNode(bubble);
  await t.run(100);
  expect(has()).toBe(true);
  GuideLight.close();
});

test('whoever announces a match says so in words, and goes with the season', async () => {
  // Fixes the kind of text and the time left, so the words do not depend on the hour at which the
  // test runs.
  vi.spyOn(ButtonActiveUtils, 'getPVPChickenActiveTime').mockReturnValue({ textType: 2, leftTime: 1 });
  const { seen } = await standBefore(() => {
    const { sdPlayer } = MyServer;
    sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.TimeExtreme, 1);
    sdPlayer.putRes(E_ResId.ChickenPVPMatch, 1);
    const type = E_ServerActivityType.PVPChicken;
    sdPlayer.activityMgr.putActivityInfo(type, Activity.create({ type, startTime: 1, endTime: ITimer.getServerTime() + 3000 }));
  });
  // The activity ends 3000 ms after it was put in. Here 300 + 1500 = 1800 ms have passed and the
  // bubble hangs; after the next 3000 ms it is 4800 ms, past the end, and the bubble must be gone.
  await t.run(1500);
  const bubble = seen('pop_show_tip');
  expect(bubble && NodeUtils.need(bubble, 'text', RichText).text).toBe('星际极限挑战开始啦!');
  await t.run(3000);
  expect(seen('pop_show_tip')).toBe(null);
});

test('the tap that answers a customer finds him for the task that seeks him, too', async () => {
  const { actor } = await standBefore((one) => BIZInteractEvent.addEvent(one, CDInteractEvent.getData(1) as CDInteractEvent));
  SDTask.customerList = [actor.customer.config.id];
  // Drops the requests made while the mansion opened, so that the one found below can come from
  // the tap alone.
  calls.length = 0;
  // Array elements are evaluated from left to right, so the tap has been handled by the time the
  // event is read; it must be cleared at once, without a frame between.
  expect([tapActor(actor), actor.customer.interactEvent]).toEqual([true, null]);
  expect(calls.map(([path]) => path)).toContain('task/StatisticsTaskByClient');
  SDTask.customerList = [];
});

test('the coach has one halo, however long she calls', async () => {
  const { actor, scene } = await standBefore(() => {});
  const coach = BIZNpc.create(actor.currVenue, E_BIZNpcType.HeiChangZhiNcJiaoGuan) as NpcActor;
  await t.run(100);
  // Clicks until a click is no longer accepted, which takes her through all that she answers to
  // before the halos are counted.
  while (BIZNpc.click(coach));
  // The background layer holds nodes of the actors too. Taking away the number of actor shows
  // keeps the figure steady when people come or go: 7 children with 6 shows leave 1.
  const countHalos = (): number => scene.layers[E_BIZZIndex.Bg].children.length - scene.actorShows.size();
  await t.run(100);
  const atFirst = countHalos();
  await t.run(1000);
  expect(countHalos()).toBe(atFirst);
});
