import { appendFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../src/data/MyServer';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_BIZDeviceType, E_BIZVenueType, E_Guide_Main, E_Guide_Mansion } from '../../../src/shared/enums';
import { SDVenue } from '../../../src/shared/server_data/SDVenue';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { deviceData, pathGrids } from '../../../src/wnds/login/venueFiles';
import { hasDevice } from '../../../src/wnds/new_guide/aids';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { WndGuideDialog } from '../../../src/wnds/new_guide/WndGuideDialog';
import { pages } from '../../../src/wnds/utils/pages';
import { signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

const { FightHall } = E_BIZVenueType;
const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});

let last = '';
/** Touches what the lessons light, and taps their lines away. */
async function follow(isDone: () => boolean, seconds: number): Promise<void> {
  for (let i = 0; i < 2 * seconds && !isDone(); i++) {
    await t.run(500);
    const said = WndMgr.getWindowsByClass(WndGuideDialog)?.prefabUINode;
    const lit = GuideMain.guideState.light?.node;
    if (lit?.isValid) appendFileSync('/tmp/road.log', `   ${JSON.stringify(lit.toWorld({ x: 0, y: 0 }))} ${lit.activeInHierarchy} ${lit.width} ${GuideMain.guideState.light?.showInView}\n`);
    if (said) t.tap(said as SceneNode);
    else if (lit?.isValid && lit.activeInHierarchy) t.tap(lit);
    const now = [GuideMain.guideState.main, GuideMain.guideState.sub, GuideMain.guideState.third, lit?.name, !!said, GuideMain.guideState.inGuide, (WndMgr as any).wndStacks.flat().map((w: any) => w.constructor.name), pages.mansion.isOnTop()].join(' ');
    if (now !== last) appendFileSync('/tmp/road.log', `${i} ${(last = now)}
`);
  }
}

test('the first lessons lead a new player to his hall, its first devices and his first income', async () => {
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
  await follow(() => SDVenue.isVenueOpen(MyServer.sdPlayer, FightHall), 40);
  expect(SDVenue.isVenueOpen(MyServer.sdPlayer, FightHall)).toBe(true);
  await follow(() => GuideMain.isStepDone(E_Guide_Main.Mansion, E_Guide_Mansion.UnLockBoxingRing), 40);
  expect(hasDevice(FightHall, E_BIZDeviceType.BoxingRing)).toBe(true);
  await follow(() => GuideMain.isStepDone(E_Guide_Main.Mansion, E_Guide_Mansion.UnLockYBT), 120);
  expect([E_BIZDeviceType.WoodenDummy, E_BIZDeviceType.WelcomeDesk].map((type) => hasDevice(FightHall, type))).toEqual([true, true]);
});
