/*
 * Plays the beginning of the game in a headless engine against a test server and follows the guide
 * as a player would. The engine, the signed-in player and the opened hall are shared: the first
 * test builds them, and the later ones start from the state it leaves. They therefore have to run
 * in this order. The later tests jump straight to one step of the guide and check when it waits,
 * lets go or shows its target.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { MyServer } from '../../../src/data/MyServer';
import { startHeadless } from '../../../src/engine/testing';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_Guide_Main,
  E_Guide_Mansion,
  E_ResId,
} from '../../../src/shared/enums';
import { SDVenue } from '../../../src/shared/server_data/SDVenue';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { deviceData, pathGrids } from '../../../src/wnds/business/venueFiles';
import { hasDevice } from '../../../src/wnds/new_guide/aids';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideTip } from '../../../src/wnds/new_guide/GuideTip';
import { isNodeShown } from '../../../src/wnds/new_guide/guideNodes';
import { WndGuideDialog } from '../../../src/wnds/new_guide/WndGuideDialog';
import { pages } from '../../../src/wnds/utils/pages';
import { signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

const { FightHall } = E_BIZVenueType;
const { BoxingRing, WoodenDummy, WelcomeDesk } = E_BIZDeviceType;
const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});

/** Twice a second touches what the lessons light, and taps their lines away. */
async function follow(isDone: () => boolean, seconds: number): Promise<void> {
  // One round is half a second, so there are two per second allowed. Running out of rounds raises
  // no error, which is why callers check the result themselves.
  for (let i = 0; i < 2 * seconds && !isDone(); i++) {
    await t.run(500);
    // A spoken line comes first, then a tip that asks for a tap, then the lit node. There is one
    // tap per round, since a tap can change what is shown.
    const said = WndMgr.getWindowsByClass(WndGuideDialog)?.prefabUINode;
    const lit = GuideMain.guideState.light?.node;
    if (said) t.tap(said);
    else if (GuideTip.isAsking) t.tap(WndMgr.gameRunNode);
    else if (lit?.isValid && lit.activeInHierarchy) t.tap(lit);
  }
}

test('the first lessons lead a new player to his hall, its first devices and his first income', async () => {
  // The spy stays on to the end of the test, where a single logged error makes it fail.
  const stuck = vi.spyOn(console, 'error');
  // The server must be up before the client signs in, and the path grids and device data must be
  // complete before the world is created from them.
  await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  pathGrids.load();
  deviceData.load();
  await t.until(() => pathGrids.isComplete && deviceData.isComplete);
  BIZWorld.create();
  GuideMain.init();
  const mansion = WndMansion.open();
  await t.until(() => mansion.initMansionEffectDone);

  await follow(() => SDVenue.isVenueOpen(MyServer.sdPlayer, FightHall), 20);
  expect(SDVenue.isVenueOpen(MyServer.sdPlayer, FightHall)).toBe(true);
  await follow(() => GuideMain.isStepDone(E_Guide_Main.Mansion, E_Guide_Mansion.UnLockBoxingRing), 20);
  expect(hasDevice(FightHall, BoxingRing)).toBe(true);

  // The first customer comes, trains and pays.
  const { unConfirm } = MyServer.sdPlayer.business.income;
  // The spy still lets the call through, so the coins arrive as usual and the calls show when the
  // first payment came.
  const earned = vi.spyOn(unConfirm, 'putRes');
  // Until he does, the player looks at another corner.
  const lookAway = (): void => {
    // Once the income can be picked up, the view is left alone so that the guide can light it.
    if (!isNodeShown('pick_up_venue_res')) IAsync.dispatch(E_AsyncEvent.VenueInMiddle, { x: 9999, y: -9999, z: FightHall });
  };
  ITimer.loop(100, unConfirm, lookAway);
  await follow(() => earned.mock.calls.length > 0, 60);
  // Clearing takes the same owner and the same function as the loop did, hence the named lookAway.
  ITimer.clear(unConfirm, lookAway);
  await follow(() => GuideMain.isStepDone(E_Guide_Main.Mansion, E_Guide_Mansion.UnLockYBT), 60);
  expect(earned).toHaveBeenCalledWith(E_ResId.Coin, expect.any(Number));
  expect([WoodenDummy, WelcomeDesk].map((type) => hasDevice(FightHall, type))).toEqual([true, true]);
  expect(stuck).not.toHaveBeenCalled();
});

test('coins on their way to the bar are not what the lesson waits for', async () => {
  await t.until(() => isNodeShown('pick_up_venue_res'), 120_000);
  // Picks up what lies in the hall just before the lesson starts, so that the coins are still on
  // their way when it looks for them.
  BIZWorld.world?.getVenue(FightHall)?.dispatch(E_BIZActorEvent.VenuePickAllUpRes);
  GuideMain.startGuide(E_Guide_Main.Mansion, E_Guide_Mansion.NiuMoWang);
  GuideMain.guideState.third = 3;
  GuideMain.nextStep();
  t.step();
  // The guide is waiting but has not begun: coins in flight must not count as something to pick
  // up.
  expect([GuideMain.isInGuideOrWaitToGuide(), GuideMain.guideState.inGuide]).toEqual([true, false]);
});

test('whoever leaves the hall before the first customer has paid is not kept waiting for him', async () => {
  GuideMain.startGuide(E_Guide_Main.Mansion, E_Guide_Mansion.NiuMoWang);
  GuideMain.guideState.third = 3;
  GuideMain.nextStep();
  // Makes sure that the guide really is waiting, or the check after leaving would prove nothing.
  expect(GuideMain.isInGuideOrWaitToGuide()).toBe(true);
  pages.mansion.returnTo();
  // Either end is fine: the guide no longer waits, or it has moved on to another step.
  await t.until(() => !GuideMain.isInGuideOrWaitToGuide() || GuideMain.guideState.sub !== E_Guide_Mansion.NiuMoWang, 3000);
});

test('who looks at another app while 牛魔王 comes finds him before the hall', async () => {
  GuideMain.startGuide(E_Guide_Main.Mansion, E_Guide_Mansion.NiuMoWang);
  await t.run(200);
  // Ten seconds pass in a single step, as after a pause in another app. The guide must still light
  // a visible node afterwards.
  t.step(10_000);
  await t.until(() => GuideMain.guideState.light?.node?.activeInHierarchy, 2000);
});
