/*
 * Drives the login windows in a headless game scene by taps and stepped frames, and reads the
 * outcome from labels, callbacks and recorded tips. One platform, started at the top, serves the
 * whole run, while windows, local server and tips are renewed before each test. Timing comes from
 * the frames a test asks for, so the milliseconds given to `t.run` decide how far a window or a
 * retry has come.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../../server/LocalServer';
import { ISync } from '../../../src/api/event/ISync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ExcelData } from '../../../src/data/ExcelData';
import { writeExcel } from '../../../src/data/excelFile';
import { MyServer } from '../../../src/data/MyServer';
import { assets, EditBox, TextLabel } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import { startHeadless } from '../../../src/engine/testing';
import { E_MsgCode, E_ServerStatus, E_SyncEvent } from '../../../src/shared/enums';
import { WndLoginLoading } from '../../../src/wnds/login/WndLoginLoading';
import { WndRegisterCreateName } from '../../../src/wnds/login/WndRegisterCreateName';
import { WndServerSelect } from '../../../src/wnds/login/WndServerSelect';
import { signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

vi.spyOn(console, 'log').mockImplementation(() => {});
const t = await startHeadless({ scene: 'game' });
loadTables();
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
/**
 * Reading empties the record, because `splice(0)` removes the calls it returns. Each use therefore
 * yields the tips since the last one, and a second use right after it gives an empty list.
 */
const told = (): unknown[] => tips.mock.calls.splice(0).map(([text]) => text);
let server: LocalServer;

beforeEach(async () => {
  WndMgr.clear();
  server = await startServer(t.platform);
  MyServer.init();
  // Drops tips raised while clearing and starting up, so that a test counts its own.
  told();
});

test('25 servers: those with a role, new ones, and groups of ten from the last to the first', async () => {
  // Index 19 is server 20, new and with a role; index 4 is server 5, full and with a role. Server
  // 20 thus belongs under three tabs at once.
  const servers = Array.from({ length: 25 }, (_, i) => ({
    id: `${i + 1}`,
    name: `${i + 1}区`,
    status: i === 19 ? E_ServerStatus.New : E_ServerStatus.Full,
    playerInfo: i === 19 || i === 4 ? { nickName: '馆长', level: 3 } : undefined,
  }));
  const chosen = vi.fn();
  const wnd = WndServerSelect.open(servers, chosen);
  await t.run(500);
  const tabs = NodeUtils.getComponentBFS(wnd.need('tab_list'), TextLabel, [], true);
  // The groups are named by whole tens, so 25 servers still give a tab up to 30.
  expect(tabs.map(({ text }) => text)).toEqual(['有角色', '推 荐', '21-30服', '11-20服', '1-10服']);
  const lists: string[] = [];
  for (const { node } of tabs) {
    t.tap(node.parent ?? node);
    await t.run(100);
    const names = NodeUtils.getComponentBFS(wnd.need('view_root'), TextLabel, [], true).filter(({ node }) => node.name === 'server_name');
    lists.push(
      names
        .map(({ text }) => text)
        .slice(0, 2)
        .join(' '),
    );
  }
  expect(lists).toEqual(['20区 5区', '20区', '25区 24区', '20区 19区', '10区 9区']);
});

test('a name counts Chinese characters twice', async () => {
  const wnd = WndRegisterCreateName.open('');
  const asked = vi.spyOn(WndRegisterCreateName, 'reqCreateRole').mockImplementation(async (_name, done) => done(false));
  await t.run(300);
  const [box] = NodeUtils.getComponentBFS(wnd, EditBox);
  expect(box.text.length).toBeGreaterThan(1);
  const TOO_LONG = '对不起，请输入6个中文字符以内的名字！';
  // The limit is 12 units: five Chinese characters and two letters make 5 * 2 + 2 = 12 and pass, a
  // third letter makes 13. Blanks alone count as no name.
  for (const [name, tip] of [
    ['  ', '请输入您的名字'],
    ['一二三四五六', undefined],
    ['一二三四五六七', TOO_LONG],
    ['一二三四五ab', undefined],
    ['一二三四五abc', TOO_LONG],
    ['abcdefghijkl', undefined],
  ]) {
    asked.mockClear();
    box.text = name ?? '';
    t.tap(wnd.need('btn_yes'));
    t.step();
    expect([told()[0], asked.mock.calls.length], name).toEqual([tip, tip ? 0 : 1]);
  }
  asked.mockRestore();
});

test('a role that cannot be created at once is tried for four times', async () => {
  await signIn(t);
  const created = vi.fn();
  ISync.on(E_SyncEvent.CreatePlayerNameDone, t, () => void created());
  const done = vi.fn();
  // `ms` is how long the server goes on refusing; the further second lets any attempt still
  // waiting come to its end.
  const create = async (ms: number): Promise<void> => {
    WndRegisterCreateName.reqCreateRole('', done);
    await t.run(ms);
    server.trouble.refusals.clear();
    await t.run(1000);
  };
  server.trouble.refusals.set('player/LoginGame', E_MsgCode.DataNotFound);
  await create(1000);
  expect([done.mock.lastCall, told().length, created.mock.calls.length]).toEqual([[false], 5, 0]);
  server.trouble.refusals.set('player/LoginGame', E_MsgCode.DataNotFound);
  await create(150);
  expect([done.mock.lastCall, told().length, created.mock.calls.length]).toEqual([[true], 2, 1]);
  server.trouble.refusals.set('player/LoginGame', E_MsgCode.TokenInvalid);
  await create(1000);
  // Neither mock is cleared between the runs, so the 1 for `created` is still the success of the
  // second run. An invalid token gives a single tip, whereas missing data gave five.
  expect([done.mock.lastCall, told().length, created.mock.calls.length]).toEqual([[false], 1, 1]);
  ISync.offCaller(t);
});

test('with everything loaded the bar runs for 1.8 s however long a frame takes, forward only, and stops at 98%', async () => {
  const read = assets.source.read.bind(assets.source);
  // The workbook is answered with an empty one, and other paths go to the bound original. Calling
  // `assets.source.read` here instead would call this function again without end.
  assets.source.read = (path, kind, done) => (path === 'excel' ? done(new Uint8Array(writeExcel([]))) : read(path, kind, done));
  ExcelData.loadData();
  await t.until(() => !ExcelData.inLoading);
  await signIn(t);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const run = async (frameMs: number): Promise<number[]> => {
    const wnd = WndLoginLoading.open();
    await t.until(() => wnd.prefabUINodeLoaded);
    const shown: number[] = [];
    for (; !wnd.enterComplete; await settle()) {
      shown.push(Number.parseInt(wnd.need('word', TextLabel).text, 10));
      t.step(frameMs);
    }
    // `toSorted` makes a copy. Sorting in place would compare the list with itself and pass
    // whatever the bar did.
    expect(shown).toEqual(shown.toSorted((a, b) => a - b));
    // It has entered the game in the frame after these.
    return [shown.length + 1, shown.at(-1) ?? 0];
  };
  // 107 frames of 16.7 ms are about 1.78 s and 29 of 66.7 ms about 1.93 s, so a frame four times
  // as long changes the duration only slightly.
  expect([await run(1000 / 60), await run(1000 / 15)]).toEqual([
    [107, 97],
    [29, 97],
  ]);
});
