import { vi } from 'vitest';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import * as excel from '../../src/data/excel';
import { type AnyTable, type TableRows, writeExcel } from '../../src/data/excelFile';
import type { Player } from '../../src/data/struct';
import { assets, CheckBox, EditBox } from '../../src/engine';
import type { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { type Driver, startHeadless } from '../../src/engine/testing';
import { GameMain } from '../../src/game/GameMain';
import { WndLogin } from '../../src/wnds/login/WndLogin';
import { WndLoginLoading } from '../../src/wnds/login/WndLoginLoading';
import { openWindow } from './screens';
import { RELEASED, startServer } from './server';
import { fillSampleTables } from './tables';
import '../../src/features';
import '../../src/game/GameInterface';

/** From now on files come so long after they are asked for, as on a slow line. */
export function delayFiles(device: HeadlessPlatform, ms: number): void {
  const read = assets.source.read.bind(assets.source);
  assets.source.read = (...args) => void device.after(ms, () => read(...args));
}

/** The whole game, entered from its login screen with a new account. `prepare` may change the role before the game sees it. */
export async function arrive(prepare?: (player: Player, now: number) => unknown, settings = RELEASED) {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  GameMain.hasLogin = true;
  const t = await startHeadless({ scene: 'game' });
  // The login reads the rows anew from the file, and builds the indexes over these.
  fillSampleTables();
  const tables = Object.values<AnyTable & { dataMap: { getValues(): object[] } }>(excel);
  const tableFile = new Uint8Array(writeExcel(tables.map((table) => ({ table, rows: table.dataMap.getValues() as TableRows }))));
  const read = assets.source.read.bind(assets.source);
  assets.source.read = (path, kind, done) => (path === 'excel' ? done(tableFile) : read(path, kind, done));

  const server = await startServer(t.platform, settings);
  const add = server.roles.add.bind(server.roles);
  server.roles.add = (account, serverId, player) => {
    prepare?.(player, t.platform.now());
    return add(account, serverId, player);
  };

  // For developers, accounts that begin with "test" play without a server.
  await passLogin(t, settings === RELEASED ? 'tester' : 'developer');
  if (process.env.LATE) delayFiles(t.platform, Number(process.env.LATE));
  return { t, server, player: server.roles.all[0].player };
}

/** From the login screen into the game. */
export async function passLogin(t: Driver, account: string): Promise<void> {
  await t.until(() => WndMgr.getWindowsByClass(WndLogin)?.prefabUINodeLoaded, 20_000);
  await t.run(200);
  const login = openWindow(WndLogin);
  login.need('account/input', EditBox).text = account;
  login.need('password/input', EditBox).text = 'x';
  if (!login.need('toggle', CheckBox).checked) t.tap(login.need('toggle'));
  t.tap(login.need('btn_game'));
  await t.until(() => WndLoginLoading.instance);
  await t.until(() => !WndLoginLoading.instance, 30_000);
}
