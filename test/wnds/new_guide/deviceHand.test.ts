// The hand of a quest that lacks popularity leads all the way to a device that can grow.
import { expect, test } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDUnlockFeature } from '../../../src/data/excel';
import { type Player, TaskInfo } from '../../../src/data/struct';
import { type SceneNode, Vector2 } from '../../../src/engine';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZDeviceType, E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { SDDevice } from '../../../src/shared/server_data/SDDevice';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { pages } from '../../../src/wnds/utils/pages';
import { arrive } from '../../support/arrive';

const { Charm, Alert, Courage, Tenacity, Iq, Popularity } = E_PlayerPropertyId;
/** Asks for the fourth level of the boxing ring. */
const QUEST = 200095;
const RING = E_BIZDeviceType.BoxingRing * 100 + 1;
const SANDBAG = E_BIZDeviceType.Sandbag * 100 + 1;

/** He has one hall, and all his devices are between two levels. */
function prepare(role: Player, now: number): void {
  role.parse({ ...samplePlayer(now).stringify(false), playerId: role.playerId }, false);
  for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, now);
  role.taskMgr.clearMainTaskMap(true);
  role.taskMgr.putMainTask(QUEST, TaskInfo.create({ taskId: QUEST }));
  for (const attribute of [Charm, Alert, Courage, Tenacity, Iq]) role.putProperty(attribute, 1e6);
  role.putProperty(Popularity, 100);
  role.putRes(E_ResId.Coin, 1e9);
  for (const hall of role.business.getVenueKeys()) if (hall !== E_BIZVenueType.FightHall) role.business.removeVenue(hall, true);
  for (const hall of role.business.getVenueValues()) for (const device of hall.getDeviceValues()) device.subLevel = 0;
  role.business.getVenue(E_BIZVenueType.FightHall)?.getDevice(RING)?.unlockTime.remove(4);
}
GuideMain.isWanted = false;
const { t, server, player } = await arrive(prepare);

/** To the quest's place, tapping what the hand points at. */
async function follow(steps: number, experience: number): Promise<string[]> {
  player.putRes(E_ResId.Experience, experience);
  server.sessionOf(player.playerId)?.pushPlayer();
  pages.mansion.returnTo();
  // What greets him opens one after the other.
  for (let i = 0; i < 10; i++) {
    await t.run(600);
    WndMgr.foreachWindows((wnd) => void (wnd.constructor === pages.mansion.wnd || wnd.close()));
  }
  GuideWeak.checkGuide();
  const way: string[] = [];
  for (let i = 0; i < steps; i++) {
    await t.run(2500);
    const node = GuideMain.guideState.light?.node ?? expect.fail(`no hand after ${way}`);
    way.push(node.name);
    const { x, y } = middleOf(node);
    for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
  }
  return way;
}
const middleOf = (node: SceneNode): Vector2 =>
  node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));

test('a finger that holds the list on its way does so only until it rests', async () => {
  await follow(2, 1e5);
  const height = (): number => middleOf(GuideMain.guideState.light?.node as SceneNode).y;
  await t.run(420);
  for (let tap = 0; tap < 60; tap++) {
    for (const phase of ['start', 'end'] as const) t.touch(phase, 250, 60);
    t.step();
  }
  const held = height();
  await t.run(3000);
  expect([held < 0, height() > 0]).toEqual([true, true]);
  GuideWeak.giveUp();
});

test.each([
  ['a new device', player.getRes(E_ResId.Experience), 'btn_unlock'],
  ['the next step, at the limit of devices', 0, 'btn_increase'],
])('the hand leads to %s', async (_what, experience, target) => {
  expect(await follow(3, experience)).toEqual(['door_1', 'dev_level_up_btn', target]);
  GuideWeak.giveUp();
});

test.each([150, 250])(
  'a finger that taps on every %i ms gets the dear level behind the last step, too, where the hand points at it',
  async (gap) => {
    const devices = player.business.getVenue(E_BIZVenueType.FightHall)?.getDeviceValues() ?? [];
    player.putProperty(Popularity, 100);
    for (const device of devices) device.subLevel = 8;
    const levels = (): number => devices.reduce((sum, device) => sum + SDDevice.getMaxLevel(device), 0);
    const before = levels();
    await follow(2, 0);
    await t.run(2500);
    for (let taps = 0; taps < 12 && levels() === before; taps++) {
      const { x, y } = middleOf(GuideMain.guideState.light?.node ?? expect.fail(`no hand after ${taps} taps`));
      for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
      await t.run(gap);
    }
    expect(levels()).toBe(before + 1);
    GuideWeak.giveUp();
  },
);

test('whoever taps on the curtain before the hall finds the hand behind it', async () => {
  await follow(1, 1e5);
  await t.run(300);
  for (const phase of ['start', 'end'] as const) t.touch(phase, 600, 200);
  await t.run(2500);
  expect(GuideMain.guideState.light?.node?.name).toBe('dev_level_up_btn');
  GuideWeak.giveUp();
});

test('a finger that taps on where the hand has led it to the list buys nothing else there', async () => {
  const hall = player.business.getVenue(E_BIZVenueType.FightHall) ?? expect.fail();
  const others = (): string[] =>
    hall.getDeviceValues().flatMap((one) => (one.id === SANDBAG ? [] : `${one.id} ${SDDevice.getMaxLevel(one)}`));
  hall.removeDevice(SANDBAG, true);
  player.taskMgr.clearMainTaskMap(true);
  player.taskMgr.putMainTask(7, TaskInfo.create({ taskId: 7 }));
  await follow(1, 1e5);
  await t.run(2500);
  const { x, y } = middleOf(GuideMain.guideState.light?.node ?? expect.fail());
  const before = others();
  for (let taps = 0; taps < 15; taps++) {
    for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
    await t.run(200);
  }
  expect(others()).toEqual(before);
  GuideWeak.giveUp();
});
