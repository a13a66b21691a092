/*
 * Taps buttons twice in quick succession across a share of the samples, in a headless game, and
 * collects what the second tap does wrongly. The tests share one signed-in role, one socket client
 * and one spy on payments. Each sample is opened over a freshly refilled player; places to tap are
 * gathered from the scene, and windows, resources and payments are compared around the taps. The
 * tests are registered only after the setup has been awaited, so a caller has to await the
 * function while test files are being collected. Findings pile up in a list that must be empty at
 * the end, so one run names them all.
 */
import { expect, test, vi } from 'vitest';
import { Loader } from '../../src/api/io/Loader';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../src/data/MyServer';
import { Activity, GameReward, Player } from '../../src/data/struct';
import { app, type SceneNode, type Vector2 } from '../../src/engine';
import { touchTargets } from '../../src/engine/input/targets';
import { startHeadless } from '../../src/engine/testing';
import { samples } from '../../src/samples/all';
import { samplePlayer } from '../../src/samples/player';
import { SDKMain } from '../../src/sdk/SDKMain';
import { E_GoodsBuyMethod, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import { WndGetReward } from '../../src/wnds/com/WndGetReward';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { WndGuideLight } from '../../src/wnds/new_guide/WndGuideLight';
import { targetsBelow } from './Roamer';
import { signInRich } from './richPlayer';
import '../../src/features';
import '../../src/game/GameInterface';

/**
 * Game time that runs between the first tap and the second one.
 */
const AGAIN_MS = 180;
/**
 * How long a reward window stands before it is tapped, and how long the game runs on after a
 * second tap that did nothing.
 */
const SEEN_MS = 500;
/** Windows that ask whether the player wants to pay. */
const ASKS = /Confirm|Buy|Purchase/;
const { EveryDayGoods } = E_ServerActivityType;

/**
 * A hasty player taps each button of every nth sample twice. His second tap meets whatever has opened meanwhile: it neither closes
 * that nor spends anything in it, and is asked for no money. What the same button sells one by one may go as fast as he likes.
 */
export async function checkDoubleTaps(part: number, parts: number): Promise<void> {
  const t = await startHeadless({ scene: 'game' });
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  GuideMain.isWanted = false;
  const { role, give } = await signInRich(t);
  // Kept because open puts this same client back before each sample, and the second test listens
  // on it.
  const { wsClient } = MyServer;
  // The spy has no implementation of its own, so the real pay still runs while its calls are
  // recorded.
  const pay = vi.spyOn(SDKMain, 'pay');
  // Cells are made from this layout.
  Loader.loadRes('prefabs/ui/com/item_all', 'prefab', () => {});
  await t.run(100);

  const windows = (): Wnd[] => {
    const all: Wnd[] = [];
    // The hand's light goes out with any tap.
    WndMgr.foreachWindows((wnd) => void (wnd instanceof WndGuideLight || all.push(wnd)));
    return all;
  };

  /** Some samples have no world behind them into which their buttons could lead: what breaks there is asked elsewhere. */
  async function attempt(action: () => unknown): Promise<void> {
    // Calling the action inside the try catches both what it throws at once and a promise that
    // rejects later.
    try {
      await action();
    } catch {}
  }

  async function open(name: string): Promise<void> {
    WndMgr.clear();
    SuspendTip.clearAll();
    await attempt(() => t.run(20));
    // The sample player's record is written over the role but keeps this id, so the role remains
    // the same player from sample to sample.
    const { playerId } = role;
    const player = samplePlayer(t.platform.now());
    player.activityMgr.putActivityInfo(EveryDayGoods, Activity.create({ type: EveryDayGoods, id: 1 }));
    // Whoever can pay for everything shows what a second tap would buy.
    for (const id of Object.values(E_ResId)) if (typeof id === 'number' && id) player.putRes(id, 2e6);
    await attempt(() => give(() => role.parse({ ...player.stringify(false), playerId }, false)));
    // The client gets a player of its own, parsed from the role's text. What a tap costs is read
    // from the role, not from this one.
    MyServer.sdPlayer = Player.create().parse(role.stringify(true), true);
    MyServer.wsClient = wsClient;
    await attempt(() => samples.get(name)?.());
    await attempt(() => t.run(600));
  }

  // Gives the ids of resources that have become fewer, followed by the goods ordered for cash. It
  // clears the payment spy first, so pay.mock holds only the calls of the latest tap.
  async function tap({ x, y }: Vector2, ms: number): Promise<number[]> {
    // Amounts are matched by position, which relies on the keys keeping their order. A resource
    // first gained by the tap has no earlier amount, and comparing with undefined is false, so it
    // does not count as spent.
    const before = role.res.getKeys().map((id) => role.res.get(id) ?? 0);
    pay.mockClear();
    await attempt(() => t.touch('start', x, y));
    await attempt(() => t.touch('end', x, y));
    await attempt(() => t.run(ms));
    const ordered = pay.mock.calls.filter(([{ currencyType }]) => currencyType === E_GoodsBuyMethod.Cash).map(([{ goodsId }]) => goodsId);
    return [...role.res.getKeys().filter((id, i) => (role.res.get(id) ?? 0) < before[i]), ...ordered];
  }

  const questions = (): Wnd[] => windows().filter((wnd) => ASKS.test(wnd.constructor.name));

  const hit = (place: Vector2): SceneNode | undefined => touchTargets(app.scene?.root as SceneNode, place)[0];

  // Parts count from 0: with 4 parts, part 1 takes the samples at 1, 5, 9 and so on.
  const names = [...samples.keys()].filter((_, i) => i % parts === part);
  test('the second tap of a hasty pair neither closes what the first has opened nor spends in it', { timeout: 600_000 }, async () => {
    const found: string[] = [];
    const known = new Set<string>();
    // Asks and remembers in one go, so a second question about the same key gets false. Digits are
    // dropped: cell_3 and cell_12 are one kind, and only the first is tapped.
    const isNew = (key: string): boolean => {
      const kind = key.replace(/\d+/g, '');
      return !known.has(kind) && !!known.add(kind);
    };
    for (const name of names) {
      await open(name);
      const fresh = [...targetsBelow(app.scene?.root as SceneNode)].filter(({ key }) => isNew(key));
      for (const [i, { key, place }] of fresh.entries()) {
        // The taps on the previous button have changed the screen, so each further one starts from
        // a newly opened sample. The first uses the one opened above.
        if (i) await open(name);
        const node = hit(place);
        const spent = await tap(place, AGAIN_MS);
        // If the same node still lies under the finger, the second tap presses the same button
        // again, and what that closes is not held against it.
        const there = hit(place) === node ? [] : windows();
        const asked = questions();
        // What the first tap spent already may be spent again: after 1, a second tap that spends 1
        // and 3 is blamed for 3 alone.
        const spentNow = (await tap(place, 100)).filter((id) => !spent.includes(id));
        const closed = there.filter(({ isValid }) => !isValid).map((wnd) => wnd.constructor.name);
        if (closed.length) found.push(`${name}, ${key}: closes ${closed}`);
        // Windows are compared as objects, so another window of the same class counts as a new
        // question.
        const askedNow = questions().filter((wnd) => !asked.includes(wnd));
        if (askedNow.length) found.push(`${name}, ${key}: asks by ${askedNow.map((wnd) => wnd.constructor.name)}`);
        if (spentNow.length) found.push(`${name}, ${key}: spends ${spentNow}`);
      }
    }
    // An empty list of findings proves nothing if hardly any button was reached.
    expect(known.size).toBeGreaterThan(100);
    expect(found).toEqual([]);
  });

  test('whoever taps a reward away twice does nothing in the window below', { timeout: 600_000 }, async () => {
    const calls: string[] = [];
    wsClient?.flows.preCallApiFlow.push((call) => {
      calls.push(call.name);
      return call;
    });
    const found: string[] = [];
    const known = new Set<string>();
    const reward = GameReward.create({ res: { [E_ResId.Coin]: 1 } });
    for (const name of names) {
      await open(name);
      // Copied into an array first, because the taps in the loop change the tree that is being
      // searched.
      for (const { key, place } of [...targetsBelow(app.scene?.root as SceneNode)]) {
        const kind = key.replace(/\d+/g, '');
        // A kind is noted only once the first tap has really closed the reward, so one that was
        // out of reach here is tried again in later samples.
        if (known.has(kind)) continue;
        const wnd = WndGetReward.open(reward);
        await attempt(() => t.run(SEEN_MS));
        await tap(place, AGAIN_MS);
        // Some samples lie above it.
        if (wnd.isValid) continue;
        known.add(kind);
        // What the second tap does it does at once; later calls are the hall's own.
        calls.length = 0;
        const below = windows();
        await tap(place, 0);
        const closed = below.filter(({ isValid }) => !isValid).map((one) => one.constructor.name);
        // Here a payment in any currency counts, and tap has already forgotten those of the first
        // tap.
        if (calls.length || closed.length || pay.mock.calls.length)
          found.push(`${name}, ${key}: ${[...calls, ...closed, ...pay.mock.calls]}`);
        else await attempt(() => t.run(SEEN_MS));
        // With a window gone, the remaining places would no longer lie over what they were found
        // in.
        if (closed.length) await open(name);
      }
    }
    expect(known.size).toBeGreaterThan(100);
    expect(found).toEqual([]);
  });
}
