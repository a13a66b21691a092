// The same walk over a line that breaks every 20 seconds, and loses, delays and doubles answers in between.
import { expect, test, vi } from 'vitest';
import type { LocalServer } from '../../server/LocalServer';
import { Loader } from '../../src/api/io/Loader';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../src/api/utils/assign';
import { CDUnlockFeature } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import type { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { samplePlayer } from '../../src/samples/player';
import { E_LevelType, E_ResId } from '../../src/shared/enums';
import { BIZSync } from '../../src/wnds/business/data/BIZSync';
import { BIZWorld } from '../../src/wnds/business/data/BIZWorld';
import { WndGetReward } from '../../src/wnds/com/WndGetReward';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { arrive } from '../support/arrive';
import { stateOf } from '../support/player';
import { Roamer } from '../support/Roamer';

/**
 * A sample player signs in with two deeds of his last login still unanswered, and a Roamer taps
 * his way through the game while spoil disturbs the line in rounds of twenty seconds. Two sums run
 * along: the coins that the client reports as income, and the coins by which the server's player
 * really grows. Once the line is mended and the rest is sent, both sums and both players must be
 * equal.
 */
const { TAPS, SEED = 1 } = process.env;

/** What happens in each second of the twenty; the function that comes back ends it. */
function spoil(device: HeadlessPlatform, server: LocalServer): () => void {
  let second = 0;
  let stop = (): void => {};
  const { trouble } = server;
  // Each round drops the lines at second 0, holds answers back by 6500 ms from second 5 to 9, and
  // loses one answer at second 17. The first tick runs at once, so the walk begins with a drop.
  const tick = (): void => {
    if (second === 0) server.dropLines();
    if (second === 5) trouble.delayMs = 6500;
    if (second === 9) trouble.delayMs = 0;
    if (second === 17) trouble.lostAnswers = 1;
    second = (second + 1) % 20;
    // Each timer has its own end, so the newest one has to be kept, or the returned function would
    // stop a timer that has already run.
    stop = device.after(1000, tick);
  };
  tick();
  return () => {
    stop();
    assign(trouble, { delayMs: 0, lostAnswers: 0 });
  };
}

test('at the end of a bad line client and server agree, and each coin that was earned was paid once', { timeout: 900_000 }, async () => {
  GuideMain.isWanted = false;
  let boss = 0;
  const { t, server, player } = await arrive((role, now) => {
    // The id comes after the spread, so that the sample's own id does not replace the one that
    // signed in.
    role.parse({ ...samplePlayer(now).stringify(false), playerId: role.playerId }, false);
    for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, now);
    // What tips are worth changes with the income.
    role.business.tips = 1e6;
    // The last login has ended before the server could hear of a victory.
    const { chapterId, bossLevel } = role.chapter;
    const counts = { heroIdArr: [], skillIdArr: [], skillMonsterCount: 9, skillBossCount: 1 };
    const victory = { chapterId, bossLevel, isPass: true, ...counts };
    const payment = { levelType: E_LevelType.NormalLevel };
    const deeds = [
      [now - 1, 'battle/energy/UseEnergy', payment],
      [now, 'battle/PassBossLevel', victory],
    ];
    // The payment stands one millisecond before the victory, in the order in which they were done.
    Loader.setLocalStorage(`UNANSWERED_${role.playerId}`, JSON.stringify(deeds));
    boss = bossLevel;
  });
  expect([player.chapter.bossLevel > boss, !!WndMgr.getWindowsByClass(WndGetReward)]).toEqual([true, true]);
  let [sent, paid] = [0, 0];
  const report = MyServer.report.bind(MyServer);
  vi.spyOn(MyServer, 'report').mockImplementation((name, request, ...rest) => {
    const { res = [] } = request as { res?: number[] };
    // The list holds pairs of id and amount, hence the step of two: [Coin, 30, other, 5] adds 30.
    if (name === 'business/UpdateIncome') for (let i = 0; i < res.length; i += 2) sent += res[i] === E_ResId.Coin ? res[i + 1] : 0;
    return report(name, request, ...rest);
  });
  t.platform.onConnect = (socket, url, [protocol]) => {
    const send = socket.send.bind(socket);
    socket.send = (data) => {
      // The server answers through this socket, so the client gets each answer twice.
      for (const _ of [1, 2]) send(data);
    };
    server.accept(socket, protocol, url);
    const session = [...server.sessions].at(-1) as unknown as { call(name: string, ...rest: unknown[]): unknown };
    // Not again for the chat's line.
    if (Object.hasOwn(session, 'call')) return;
    // The wrapped method becomes the session's own property, which the check above looks for;
    // wrapped twice, it would count each payment twice.
    const call = session.call.bind(session);
    session.call = (name, ...rest) => {
      const before = player.getRes(E_ResId.Coin);
      const result = call(name, ...rest);
      // The growth of the balance is counted, not what was asked for, so a repeated request that
      // pays nothing adds 0.
      if (name === 'business/UpdateIncome') paid += player.getRes(E_ResId.Coin) - before;
      return result;
    };
  };
  // Lines that stood before the hook was set are replaced by ones that pass through it.
  server.dropLines();
  await t.run(2000);
  const mend = spoil(t.platform, server);
  const roamer = new Roamer(t, Number(SEED));
  await roamer.roam(Number(TAPS ?? 200));
  mend();
  // The pause comes first, so that the business does not go on earning behind the last report.
  BIZWorld.world?.putPause('end', 1);
  BIZSync.sendRest();
  await t.run(15_000);
  if (TAPS) console.info(roamer.report(), { sent, paid });
  expect([...roamer.troubles]).toEqual([]);
  // Without the first check, 0 sent and 0 paid would pass as agreement.
  expect([paid > 0, paid, MyServer.isReady]).toEqual([true, sent, true]);
  expect(stateOf(MyServer.sdPlayer)).toEqual(stateOf(player));
});
