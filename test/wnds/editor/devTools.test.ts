/*
 * Exercises the developers' command window and the venue editor in a signed-in headless session,
 * and the development server that writes the editor's files. Lines typed into the command window
 * are followed to the request they send, to the server's player and back into the client's copy.
 * The editor is driven by strokes on the map, while a request handler keeps what it saves. One
 * session and player serve all the tests, so a later one starts from what the earlier ones left.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { expect, onTestFinished, test, vi } from 'vitest';
import { COMMANDS } from '../../../server/handlers/gameMaster';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import type { VenueActor } from '../../../src/data/struct_business';
import { app, EditBox, SceneNode, Sprite, TextLabel } from '../../../src/engine';
import { enterSteps } from '../../../src/game/loginSteps';
import { E_BIZVenueType, E_GmCmd, E_HeroConfigId, E_ResId } from '../../../src/shared/enums';
import { BIZPathFind, type WalkFile } from '../../../src/wnds/business/data/BIZPathFind';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { BIZRenderSort } from '../../../src/wnds/business/sort/BIZRenderSort';
import { ItemZIndexComp } from '../../../src/wnds/business/sort/ItemZIndexComp';
import { deviceData, pathGrids } from '../../../src/wnds/business/venueFiles';
import { WndEditor } from '../../../src/wnds/editor/WndEditor';
import { WndGmTool } from '../../../src/wnds/editor/WndGmTool';
import { PageServer } from '../../../tools/PageServer';
import { openWindow } from '../../support/screens';
import { signedIn } from '../../support/signedIn';
import '../../../src/wnds/editor/devTools';

const { t, server, player } = await signedIn();
const calls = vi.spyOn(MyServer.wsClient as NonNullable<typeof MyServer.wsClient>, 'callApi');

/** Tells whether the window is still open. */
async function enter(line: string): Promise<boolean> {
  // A refused line leaves its window in the stack, and requests of an earlier line are still
  // recorded, so both are cleared first.
  WndMgr.clear();
  calls.mockClear();
  const wnd = WndGmTool.open();
  await t.run(500);
  wnd.need('editbox', EditBox).text = line;
  t.tap(wnd.need('btn_confirm'));
  await t.run(400);
  return WndMgr.isWindowsInStack(wnd);
}

// The line is split at each single space: the two blanks in "15  7" give an empty first argument,
// and the blank after "render sort " sends it to the server instead of switching the sorting here.
// A first word that is no number goes out as Start, even "constructor", a key that plain objects
// inherit.
test.each([
  ['', true, null],
  ['create hero 1001', true, null],
  ['render sort ', false, { cmd: E_GmCmd.Start, argArr: ['sort', ''] }],
  ['15  7', false, { cmd: 15, argArr: ['', '7'] }],
  ['constructor', false, { cmd: E_GmCmd.Start, argArr: [] }],
])('the line "%s"', async (line, staysOpen, sent) => {
  expect(await enter(line)).toBe(staysOpen);
  expect(calls.mock.calls).toEqual(sent ? [['gm_cmd/GmCmd', sent, expect.any(Number)]] : []);
});

test('"render sort" switches there and back', async () => {
  // USE_SORT starts out true, so the first switch gives false and the second restores true for the
  // tests that follow.
  for (const isOn of [false, true]) expect([await enter('render sort'), BIZRenderSort.USE_SORT]).toEqual([false, isOn]);
});

test('the server obeys commands in development only, and none that names nothing', async () => {
  const diamonds = player.getRes(E_ResId.Diamond);
  const add = `${E_GmCmd.AddRes} ${E_ResId.Diamond} 500`;
  // Sent before isDevelopment is set, so it must add nothing. Of the four lines the last alone
  // counts: a difference of 1000 would mean that this one was obeyed too, 497 that the -3 was.
  await enter(add);
  server.isDevelopment = true;
  for (const line of [`${E_GmCmd.AddRes} ${E_ResId.Diamond} -3`, `${E_GmCmd.UnlockHero} 7`, add]) await enter(line);
  expect([MyServer.sdPlayer.getRes(E_ResId.Diamond) - diamonds, player.heroMgr.getHero(7)]).toEqual([500, null]);

  const mails = player.mailMgr.mail.size();
  const { UnlockHero, UnlockVenue, SendMail, UnlockFeature, SkipMainTask } = E_GmCmd;
  for (const line of [
    `${UnlockHero} ${E_HeroConfigId.HouYi}`,
    `${UnlockVenue} 1`,
    `${SendMail} ${E_ResId.Coin} 9`,
    `${UnlockFeature}`,
    `${SkipMainTask} 7`,
  ])
    await enter(line);
  const { heroMgr, business, mailMgr, guideMgr, taskMgr } = MyServer.sdPlayer;
  expect(heroMgr.getHero(E_HeroConfigId.HouYi)).toBeTruthy();
  expect(business.getVenue(1)?.unlockTime).toBeGreaterThan(0);
  expect([mailMgr.mail.size() - mails, taskMgr.getMainTaskKeys()]).toEqual([1, [7]]);
  expect(CDUnlockFeature.dataMap.getKeys().filter((id) => !guideMgr.getFeatureUnlockLog(id))).toEqual([]);
});

test('the help names each command that the server knows', async () => {
  WndMgr.clear();
  const wnd = WndGmTool.open();
  await t.run(400);
  const told = [...wnd.need('help', TextLabel).text.matchAll(/^\d+/gm)].map(([number]) => number);
  // Object.keys gives integer keys in ascending order, so the help has to list its numbers
  // ascending as well.
  expect(told).toEqual(Object.keys(COMMANDS));
});

function level(name: string, ...devices: string[]): SceneNode {
  const node = new SceneNode(name);
  for (const device of devices) node.addChild(assign(new SceneNode(device), { x: 100, y: 50, width: 80, height: 100 }));
  app.scene?.canvas.addChild(node);
  return node;
}

test('in its scene the editor opens in place of the game, stores the devices of the scene, and saves each cell that is turned', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const saved = new Map<string, unknown>();
  t.platform.onRequest = ({ url, body }) => {
    saved.set(url, JSON.parse(String(body)));
    return { status: 200, body: '' };
  };
  pathGrids.load();
  deviceData.load();
  await t.until(() => pathGrids.isComplete && deviceData.isComplete);
  assign(app.scene, { name: 'map-fight-hall' });
  // A name without a number after "level-" brings a warning and no entry: the saved object has
  // just the key 2, from level-2.
  level('level-x', 'lost');
  level('level-2', '1001-body', '1001-shadow', '1002-body').children[0].add(ItemZIndexComp, { collision_rect: [0, 0, 40, 20] });
  enterSteps.run();
  await t.run(500);
  expect([WndMgr.isInTop(WndEditor), WndMgr.isWindowsInStack(WndMansion), BIZWorld.world?.gameTime]).toEqual([true, false, 0]);
  expect(warn).toHaveBeenCalledWith('等级名称设置错误level-x');
  // Body and shadow are filed under their common number 1001. The zone begins at the middle of the
  // body's lower edge, (100, 50 - 100 / 2), and its sides of 40 and 20 rise at 30 degrees to the
  // right and left: 40 * cos 30° = 34.6 and 40 * sin 30° = 20 lead to (134, 20), fractions
  // dropped.
  expect(saved.get('save/map/device/device-1')).toEqual({
    2: {
      1001: { id: '1001', node: [expect.objectContaining({ id: '1001-body', y: 50, anchorY: 0.5 }), expect.anything()] },
      1002: { id: '1002', node: [expect.anything()] },
      render_sort_zone: { 0: ['1001-body', 100, 0, 134, 20, 117, 30, 82, 10] },
    },
  });

  const venue = BIZWorld.world?.getVenue(E_BIZVenueType.FightHall) as VenueActor;
  const view = venue.venue.node as SceneNode;
  const stroke = async (...cols: number[]): Promise<string | undefined> => {
    // All points are worked out before the first touch, because a stroke may move the view and
    // would shift the later ones.
    const points = cols.map((col) => view.toWorld(BIZPathFind.getPosByRowCol(venue, 3, col)));
    for (const [i, { x, y }] of points.entries()) {
      t.touch(i ? 'move' : 'start', x, y);
      t.step();
    }
    t.touch('end', points[cols.length - 1].x, points[cols.length - 1].y);
    await t.run(500);
    return (saved.get('save/map/walk/walk-1') as WalkFile | undefined)?.rows[3].slice(0, 6);
  };
  expect([await stroke(1, 2, 3), view.x !== 0]).toEqual([undefined, true]);
  t.tap(NodeUtils.need(openWindow(WndEditor), 'edit-walk'));
  const { x } = view;
  // Row 3 begins with 011111 after the first stroke. The second turns columns 2 and 4 to 0, while
  // column 3, crossed twice, ends at 1 again. The view keeps its x, since in this mode a stroke no
  // longer drags the map.
  expect([await stroke(0), await stroke(1, 2, 3, 4, 3), view.x]).toEqual(['011111', '010101', x]);
});

test('the development server writes the files of venues, and nothing else', async () => {
  const folder = mkdtempSync(`${tmpdir()}/editor-`);
  mkdirSync(`${folder}/map/walk`, { recursive: true });
  const pages = new PageServer('', undefined, folder);
  const address = await pages.listen();
  onTestFinished(() => {
    pages.close();
    rmSync(folder, { recursive: true });
  });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const put = async (file: string, body: string): Promise<number> =>
    (await fetch(`${address}save/${file}`, { method: 'PUT', body })).status;
  expect(await put('map/walk/walk-50', '{"rows":[]}')).toBe(200);
  // The first body is broken JSON; the other two are refused for their names, though their JSON is
  // valid. Writing %2F keeps fetch from resolving the dots itself. The file read below still holds
  // the first body, so the refused write left it alone.
  expect([await put('map/walk/walk-50', '{'), await put('map/walk/walk-6', '{}'), await put('map/walk/..%2F..%2Fx', '{}')]).toEqual([
    400, 403, 403,
  ]);
  expect(readFileSync(`${folder}/map/walk/walk-50.json`, 'utf8')).toBe('{"rows":[]}\n');
});

test('the mansion is edited in its skin', async () => {
  WndMgr.clear();
  const wnd = WndEditor.open(E_BIZVenueType.Mansion);
  await t.run(300);
  expect(NodeUtils.need(wnd, 'bg/bg_1', Sprite).frame?.path).toContain('skin/def/bg/bg_1');
});
