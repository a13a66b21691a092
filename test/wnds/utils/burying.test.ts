/*
 * Lets GameBuryingUtils report the progress of the sample player and catches the reports before
 * they reach the SDK. What was reported is remembered as marks, under one key in the server's
 * texts and in local storage, and both are filled with different marks before init reads them. A
 * second start then shows that the marks suppress repeated reports.
 */
import { expect, test, vi } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../src/data/MyServer';
import { platform } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { SDK_UMeng } from '../../../src/sdk/SDK_UMeng';
import { E_BuryingType } from '../../../src/shared/enums';
import { GameBuryingUtils } from '../../../src/wnds/utils/GameBuryingUtils';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { keepTexts } from '../../support/storage';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

test('each step is reported once, on whatever device', async () => {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  MyServer.sdPlayer = samplePlayer(platform.now());
  const reports: string[] = [];
  vi.spyOn(SDK_UMeng, 'buryingPoint').mockImplementation(
    (kind, _event, key, value) => void reports.push(`${E_BuryingType[kind]} ${key} ${value}`),
  );
  SDK_UMeng.inUse = true;
  const key = GameDescUtils.getLocalStorageKey('bury_save_net_');
  // A mark joins the number of the kind, the venue and the value, whereas a caught report spells
  // the kind by name.
  const mark = (venue: number): string => `${E_BuryingType.Map}_${venue}_1`;
  const halls = MyServer.sdPlayer.business.getVenueValues().filter(({ unlockTime }) => unlockTime > 0);
  const [onServer, onDevice, ...others] = halls.map(({ id }) => id);
  // The server knows only the first hall and the device only the second, so a report of either
  // would mean that one source was ignored.
  const { texts } = keepTexts({ [key]: JSON.stringify({ 0: [mark(onServer)] }) });
  Loader.setLocalStorage(key, JSON.stringify({ 0: [mark(onDevice)] }));

  GameBuryingUtils.init();
  await t.run(20_000);
  expect(others.length).toBeGreaterThan(0);
  expect(reports.filter((one) => one.startsWith('Map'))).toEqual(others.map((id) => `Map Map_${id} 1`));
  expect(new Set(reports).size).toBe(reports.length);
  expect(new Set(reports.map((one) => one.split(' ')[0])).size).toBeGreaterThan(8);
  const marks: string[] = JSON.parse(texts[key])[0];
  // The two marks from the start are kept beside one for each new report, without duplicates.
  expect([marks.length, new Set(marks).size, marks]).toEqual([reports.length + 2, marks.length, expect.arrayContaining([mark(onServer)])]);
  expect(Loader.getLocalStorage(key)).toBe(texts[key]);

  reports.length = 0;
  WndMgr.resetGameRunNode(true);
  // The local text can't be parsed, so the marks on the server alone must keep the second start
  // silent.
  Loader.setLocalStorage(key, 'damaged');
  GameBuryingUtils.init();
  await t.run(5000);
  expect(reports).toEqual([]);
  SDK_UMeng.inUse = false;
  t.stop();
});
