// The hand of a quest that lacks popularity leads all the way to a device that can grow.
import { expect, test } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDUnlockFeature } from '../../../src/data/excel';
import { type Player, TaskInfo } from '../../../src/data/struct';
import { Vector2 } from '../../../src/engine';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZDeviceType, E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { pages } from '../../../src/wnds/utils/pages';
import { arrive } from '../../support/arrive';

const { Charm, Alert, Courage, Tenacity, Iq, Popularity } = E_PlayerPropertyId;
/** Asks for the fourth level of the boxing ring. */
const QUEST = 200095;
const RING = E_BIZDeviceType.BoxingRing * 100 + 1;

/** All his devices are between two levels. */
function prepare(role: Player, now: number): void {
  role.parse({ ...samplePlayer(now).stringify(false), playerId: role.playerId }, false);
  for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, now);
  role.taskMgr.clearMainTaskMap(true);
  role.taskMgr.putMainTask(QUEST, TaskInfo.create({ taskId: QUEST }));
  for (const attribute of [Charm, Alert, Courage, Tenacity, Iq]) role.putProperty(attribute, 1e6);
  role.putProperty(Popularity, 100);
  role.putRes(E_ResId.Coin, 1e9);
  for (const hall of role.business.getVenueValues()) for (const device of hall.getDeviceValues()) device.subLevel = 0;
  role.business.getVenue(E_BIZVenueType.FightHall)?.getDevice(RING)?.unlockTime.remove(4);
}
GuideMain.isWanted = false;
const { t, server, player } = await arrive(prepare);

test.each([
  ['a new device', player.getRes(E_ResId.Experience), 'btn_unlock'],
  ['the next step, at the limit of devices', 0, 'btn_increase'],
])('the hand leads to %s', async (_what, experience, target) => {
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
  for (let i = 0; i < 3; i++) {
    await t.run(2500);
    const node = GuideMain.guideState.light?.node ?? expect.fail(`no hand after ${way}`);
    way.push(node.name);
    const { x, y } = node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
    for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
  }
  expect(way).toEqual(['door_1', 'dev_level_up_btn', target]);
  GuideWeak.giveUp();
});
