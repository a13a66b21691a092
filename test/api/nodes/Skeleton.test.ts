/*
 * Checks skeleton figures from loading to release: choosing actions, playing times, a last pass
 * with a callback, exchanged slots and the lifetime of the loaded data. Figures are created
 * asynchronously and handed to a callback, which has to put them into the scene. The tests then
 * run simulated time and read the figure, its shared data and what is drawn. Figures are destroyed
 * again, because skins and loaded images are counted across all users.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { Skeleton } from '../../../src/api/nodes/ani/Skeleton';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assets, BonePlayer, SceneNode, type SkeletonData } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

// It has the actions Attack1, Attack2 (0.5 s), Idle (1 s) and Pose (0 s), the slots body and head, and the skins default and festive.
const HERO = 'heros/two';

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  // The folder beside the tests supplies the figure, and with placeholders off a missing file
  // really fails to load.
  t = await startHeadless({ scene: 'game', placeholders: false, folders: ['assets', 'test/api/nodes/files'] });
  t.step();
});

async function create(): Promise<Skeleton> {
  const made: (Skeleton | null)[] = [];
  // The figure joins the scene within the callback, because one that is left without a parent is
  // destroyed soon afterwards. push returns the new length, which is truthy, so the chain goes on
  // to the null check.
  Skeleton.createAsync(HERO, (one) => made.push(one) && one && WndMgr.baseLayer.addChild(one), WndMgr.baseLayer);
  await t.until(() => made.length);
  return made[0] as Skeleton;
}

test('actions are found by name or a part of it; what plays already goes on', async () => {
  const hero = await create();
  const start = vi.spyOn(hero.sysSkeleton, 'play');
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Watches whether the engine's player is really started. If it is not, the action that was
  // playing has simply gone on.
  const played = (...args: Parameters<Skeleton['play']>): unknown => {
    start.mockClear();
    hero.play(...args);
    return start.mock.calls.length ? hero.getPlayingActionName() : 'goes on';
  };
  // Of several actions that contain the name, the last one was taken here. An unknown name falls
  // back to Attack1, and the repeated request neither restarts it nor warns again.
  expect(['Attack', '', 'Idle', 'Run', 'Run'].map((name) => played(name))).toEqual(['Attack2', 'Pose', 'Idle', 'Attack1', 'goes on']);
  expect(warn.mock.calls).toEqual([['heros/two 找不到动作 Run']]);
  // The change from looping to a single pass counts as a new play, the same request again does
  // not, and the last argument forces a restart.
  expect([played('Attack1', false), played('Attack1', false), played('Attack1', false, 1, true)]).toEqual([
    'Attack1',
    'goes on',
    'Attack1',
  ]);
  expect(['Idle', 'Attack', 3].map((name) => hero.getPlayDuration(name))).toEqual([1000, 500, 0]);
  played('Pose');
  // A pose has no length of its own, yet while it plays it counts as one frame at 30 per second.
  expect(hero.getPlayDuration()).toBeCloseTo(1000 / 30);

  hero.setPassiveUpdate();
  hero.play('Idle', true, 2, false, 100);
  await t.run(50);
  // At speed 2 these 1000 ms make two whole turns of the 1 s loop, so they leave the position
  // where it was.
  hero.passiveUpdate(1000);
  expect(hero.getPlayOverTime()).toBeCloseTo(800);
  hero.play('Idle', false, 0, true);
  // The same action goes on, and with it the speed of 0, so half a second later the time is still
  // 0.
  hero.play('Idle', false, 1);
  hero.passiveUpdate(500);
  expect(hero.sysSkeleton.time).toBe(0);
  hero.destroy();
  warn.mockRestore();
});

test('what the caller hands in comes back with the figure; plays are counted', async () => {
  const got: unknown[] = [];
  const take = (hero: Skeleton | null, seat: number): unknown => got.push(seat, hero?.skeletonName, hero?.play('Idle'), hero?.play('Idle'));
  Skeleton.createAsync(HERO, take, WndMgr.baseLayer, 7);
  await t.until(() => got.length);
  // The 7 is passed through to the callback, and play returns a running number even if nothing
  // restarts. For the duration, Att finds an attack of 500 ms: (500 - 100) * 2 = 800.
  expect([got, Skeleton.getSkeletonPlayDuration(HERO, 'Att', 100, 2)]).toEqual([[7, 'two', 1, 2], 800]);
});

test('one more pass, then a callback and the end of the node', async () => {
  const log: string[] = [];
  const hero = await create();
  hero.play('Attack1', true, 0.5);
  await t.run(200);
  hero.onceAutoHold((isOver) => log.push(`a ${isOver}`), 0, false);
  // A second call replaces the first, whose callback hears false at once. At speed 0.5 the pass of
  // 500 ms lasts 1000, counted from here, and 100 more are added: the end comes at 1100, between
  // the two checks at 1050 and 1150.
  hero.onceAutoHold((isOver) => log.push(`b ${isOver}`), 100);
  expect(log).toEqual(['a false']);
  await t.run(1050);
  expect([log.length, hero.destroyed]).toEqual([1, false]);
  await t.run(100);
  expect([log, hero.destroyed]).toEqual([['a false', 'b true'], true]);
});

test('slots of other skins are worn by one figure alone', async () => {
  const [one, other] = [await create(), await create()];
  // Names the textures that the figure draws, in drawing order: first the body, then the head.
  const worn = (hero: Skeleton): string => {
    t.step();
    const items = t.drawn().filter(({ node }) => node === hero);
    return items.map(({ texture }) => texture.split('/').at(-1)).join(' ');
  };
  const { skins } = one.sysSkeleton.data as SkeletonData;
  // With equal names, skins kept under the name of the node would be mixed up between the two
  // figures.
  one.name = other.name;
  one.replaceAttachmentBySkin('head', 'festive');
  other.replaceAttachmentBySkin('body', 'festive');
  other.replaceAttachmentBySkin('hat', 'festive');
  // The data is shared, so each changed figure adds one skin of its own to the two that came with
  // it: 2 + 2 = 4. The unknown slot hat changes nothing.
  expect([worn(one), worn(other), skins.size]).toEqual(['logo green', 'red logo', 4]);
  one.replaceAttachmentBySkin('body', 'festive');
  other.destroySkin();
  expect([worn(one), worn(other), skins.size]).toEqual(['red green', 'logo logo', 3]);
  one.destroy();
  other.setSkin('festive');
  // Destroying a figure removes its own skin from the shared data, and only the two original skins
  // remain.
  expect([worn(other), skins.size]).toEqual(['red green', 2]);
  other.destroy();
});

test('figures stay loaded as long as somebody shows them, and are tried three times', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.spyOn(assets, 'load');
  const answers: unknown[] = [];
  const answer = (one: unknown): unknown => answers.push(one);
  const gone = new SceneNode();
  gone.destroy();
  Skeleton.createAsync('heros/nobody', answer, WndMgr.baseLayer);
  Skeleton.createAsync('', answer, WndMgr.baseLayer);
  Skeleton.createAsync(HERO, answer, gone);
  Skeleton.preload('heros/nobody', answers, answer);
  // Even hopeless requests are answered later, not within the call, so callers can rely on one
  // order of events.
  expect(answers).toEqual([]);
  await t.run(200);
  // The answers are sorted because the order among them is not part of the rule.
  expect(answers.sort()).toEqual([false, null, null, null]);
  // Creating and preloading ask for the same path, yet together they lead to three attempts, not
  // six.
  expect(load.mock.calls.filter(([path]) => path === 'heros/nobody').length).toBe(3);
  expect(error.mock.calls.flat()).toContain('load skeleton res error. url = heros/nobody');
  error.mockRestore();

  let unwanted: Skeleton | null = null;
  Skeleton.createAsync(HERO, (one) => (unwanted = one), WndMgr.baseLayer);
  await t.run(50);
  // The callback has not put the figure anywhere, so it is destroyed and does not hold on to its
  // data.
  expect((unwanted as Skeleton | null)?.destroyed).toBe(true);
  // A layout may show the figure without any help.
  const bare = new SceneNode();
  bare.add(BonePlayer, { data: assets.get(HERO, 'skeleton') as SkeletonData });
  WndMgr.hideLayer.addChild(bare);
  // The cleanup must notice the plain player component as a user of the data. After that node is
  // gone, the same call releases everything.
  NodeUtils.cleanImageRes(0);
  expect([Skeleton.isLoaded(HERO), Skeleton.allSkeletonImageSize]).toEqual([true, 100 * 100 + 2 * 200 * 76]);
  bare.destroy();
  NodeUtils.cleanImageRes(0);
  expect(Skeleton.allSkeletonImageSize).toBe(0);
});
