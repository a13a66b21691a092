/*
 * Drives DataUpdateCtrl against a local server on a headless clock and notes the API calls as they
 * leave the client, to see what is asked for and when. One test runs through refills, the turn of
 * the day, a device clock set forward and being offline. These phases share one server, one player
 * and the `sent` list, so their order matters. Changes are made to the server's player and pushed
 * to the client, and `sent` is emptied before the next phase is judged.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { MyServer } from '../../src/data/MyServer';
import { startHeadless } from '../../src/engine/testing';
import { DataUpdateCtrl } from '../../src/game/DataUpdateCtrl';
import { E_AsyncEvent } from '../../src/shared/enums';
import { SDGeneralCount } from '../../src/shared/server_data/SDGeneralCount';
import { signIn, startServer } from '../support/server';
import { loadTables } from '../support/tables';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});

test('what refills is asked for one by one, then the turn of the day; without a player nothing is', async () => {
  const server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  const { player } = server.roles.all[0];
  const [first, second, third] = SDGeneralCount.getRecoverResIdArr();
  const period = (id: number): number => SDGeneralCount.getCountRecoverConfig(player, id)?.period ?? 0;
  const now = ITimer.getServerTime();
  // The first two resources are a whole period behind and so due at once; the third is half a
  // period behind, which should show as progress 0.5 and send nothing.
  for (const [id, ago] of [
    [first, period(first)],
    [second, period(second)],
    [third, period(third) / 2],
  ]) {
    player.putRes(id, 1);
    const count = player.generalCountMgr.getGeneralCount(id);
    if (count) count.updateTime = now - ago;
  }
  // The edits above touch the server's player. The push brings them to the client, and it needs
  // the 100 ms to arrive before the calls are recorded.
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(100);

  const sent: string[] = [];
  // An entry is the second part of the call's name followed by the values of its request. The call
  // has to be returned so that the flow passes it on.
  MyServer.wsClient?.flows.preCallApiFlow.push((call) => {
    sent.push([call.name.split('/')[1], ...Object.values(call.request as object)].join(' '));
    return call;
  });
  const progress = new Map<number, number>();
  IAsync.on(E_AsyncEvent.ResRecoverTimerUpdate, t, (id, part) => void progress.set(id, part));
  // An answer now takes 1500 ms, so the first request is still open when the list is checked for
  // the second time.
  server.trouble.delayMs = 1500;
  DataUpdateCtrl.init();
  // A repeated init must not start a second round of requests; the exact lists below would show
  // the doubles.
  DataUpdateCtrl.init();
  await t.run(1100);
  expect(sent).toEqual([`RecoverCount ${first}`]);
  // One that is under way holds back all others.
  await t.run(1000);
  expect(sent.length).toBe(1);
  await t.run(3000);
  server.trouble.delayMs = 0;
  await t.run(2000);
  expect(sent).toEqual([`RecoverCount ${first}`, `RecoverCount ${second}`]);
  // One unit was put in and one refilled, which makes 2 for both resources. Rounding to one digit
  // absorbs the seconds that have passed since the third was set to half.
  expect([progress.get(third)?.toFixed(1), [first, second].map((id) => MyServer.sdPlayer.getRes(id))]).toEqual(['0.5', [2, 2]]);

  sent.length = 0;
  // With plenty of every refilling resource nothing is left to recover, so what is sent from here
  // on stems from the new day.
  for (const id of SDGeneralCount.getRecoverResIdArr()) player.putRes(id, 10_000);
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(100);
  sent.length = 0;
  // Holding back delays the day's request but does not lose it: nothing goes out in the first
  // three seconds, and it follows once this returns false.
  DataUpdateCtrl.isHeldBack = () => true;
  t.step(E_Timer.Day);
  await t.run(3000);
  expect(sent).toEqual([]);
  DataUpdateCtrl.isHeldBack = () => false;
  await t.run(3000);
  // Activities and mails may come with the new day, and friends have new gifts.
  const own = sent.filter((name) => !name.startsWith('Async') && name !== 'GetFriendList');
  expect([own, MyServer.sdPlayer.playerInfo.loginDays]).toEqual([['ScheduledUpdate'], 2]);

  // A clock that was set forward brings nothing that grows, nor the next day: the server is asked once, and sets it right.
  player.putRes(first, 1);
  assign(player.generalCountMgr.getGeneralCount(first), { updateTime: ITimer.getServerTime() });
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(100);
  sent.length = 0;
  // The device now reports a day more than the headless clock. The check compares server time with
  // that clock, so within 100 ms means that the client has corrected itself although the device is
  // still wrong.
  const device = vi.spyOn(t.platform, 'now').mockImplementation(() => Math.round(t.platform.clock.now) + E_Timer.Day);
  await t.run(5000);
  expect([sent.filter((name) => name !== 'GetFriendList'), Math.abs(ITimer.getServerTime() - t.platform.clock.now) < 100]).toEqual([
    ['ScheduledUpdate'],
    true,
  ]);
  device.mockRestore();

  // Another day turns, but with isOnLine false the controller must stay silent even though it is
  // still running.
  MyServer.isOnLine = false;
  sent.length = 0;
  t.step(E_Timer.Day);
  await t.run(3000);
  expect(sent).toEqual([]);
  DataUpdateCtrl.stop();
  IAsync.offCaller(t);
});
