/*
 * Plays animations from one small atlas in a headless engine and checks which frame shows after a
 * given time, when an animation ends, and when the atlas is released. The helper `passive` makes
 * animations that move on by explicit updates, and `play` turns their course into a string that
 * can be compared. The tests share the engine `t` and the list `made`, and run in order: the last
 * one destroys what the earlier ones collected before it counts uses of the atlas.
 */
import { beforeAll, expect, test } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { Loader } from '../../../src/api/io/Loader';
import { Ani } from '../../../src/api/nodes/ani/Ani';
import { E_AniPlayType } from '../../../src/api/nodes/ani/E_AniPlayType';
import { MyImage } from '../../../src/api/nodes/MyImage';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assets } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_SyncEvent } from '../../../src/shared/enums';
import '../../../src/game/GameInterface';

// The atlas has frames of 10 × 20: run0 to run9, walk_01 to walk_04, "jump (0)" and "jump (1)", and "sign".
const GROUP = 'test/actor';

/**
 * An animation that is made elsewhere and not pushed here would keep the atlas in use, and the
 * last test would not find it released.
 */
const made: Ani[] = [];
let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game', placeholders: false, folders: ['assets', 'test/api/nodes/files'] });
  t.step();
  // Loaded before the tests start, because they read frames directly after the constructor,
  // without waiting.
  Ani.preload(GROUP);
  await t.run(50);
});

/** An animation that only `update` drives, 10 ms for each frame. */
function passive(action: string, loop = 0): Ani {
  const ani = new Ani(GROUP, action, loop, 10);
  made.push(ani);
  ani.setPassiveUpdate();
  return ani;
}

/** The numbers of the frames that it shows, one for each 10 ms. */
function play(ani: Ani, count: number): string {
  const shown: unknown[] = [];
  // The frame is noted before each update, so the first entry is the frame at time 0 and `count`
  // entries mean `count` updates. The first run of digits in the path counts: "walk_01" gives
  // "01".
  for (let i = 0; i < count; i++, ani.update(10)) shown.push(ani.sysImage.frame?.path.match(/\d+/)?.[0]);
  return shown.join(' ');
}

test('a callback may play again instead of ending; a range without frames ends at once', () => {
  const ani = passive('walk', 1);
  let ends = 0;
  // After 40 ms the first end starts the range of indexes 1 to 2 again, so the fifth entry is
  // "02". Two updates later that range is over, and the callback runs a second time, starts
  // nothing, and the animation is destroyed.
  ani.onceAutoHold(() => ++ends === 1 && ani.play(1, 1, 2, true));
  expect([play(ani, 5), ends, ani.destroyed]).toEqual(['01 02 03 04 02', 1, false]);
  ani.update(10);
  expect([ends, ani.destroyType]).toEqual([2, 3]);
  const empty = passive('walk');
  empty.onceAutoHold(() => ends++);
  // Index 7 lies behind the four frames of "walk", so the end comes inside `play` itself, without
  // an update.
  empty.play(-1, 7);
  expect([ends, empty.destroyed]).toEqual([3, true]);
});

test('frames are found by their numbers, however these are written', () => {
  // "sign" has no number in its name and therefore gives no frames, while the numbers in brackets
  // of "jump" do count.
  const frames = ['run', 'walk', 'jump', 'sign'].map((action) => passive(action).info?.frames.length);
  expect(frames).toEqual([10, 4, 2, 0]);
  expect([Ani.getAniWidth(GROUP, 'walk'), Ani.getAniHeight(`plist/${GROUP}`, 'walk')]).toEqual([10, 20]);
  expect(passive('run').actionCount).toBe(1);
});

test('plays once, for ever, there and back, and leaves out frames', () => {
  expect(play(passive('walk'), 6)).toBe('01 02 03 04 01 02');
  expect(play(passive('walk', 1), 6)).toBe('01 02 03 04 04 04');
  const yoyo = passive('walk');
  yoyo.setYoYo(true);
  // The turning points are not doubled: a round there and back has 6 entries, 01 02 03 04 03 02,
  // before 01 comes again.
  expect(play(yoyo, 10)).toBe('01 02 03 04 03 02 01 02 03 04');
  yoyo.play(1);
  // A single round goes back to the first frame: 4 + 3 = 7 frames of 10 ms make 70 ms, and then 01
  // stays.
  expect([yoyo.getPlayDuration(), play(yoyo, 9)]).toEqual([70, '01 02 03 04 03 02 01 01 01']);

  const skipping = passive('run');
  // Order, a repeated call and the -1 change nothing. The first pass still shows all ten frames,
  // later ones leave out 0 to 2: 10 + 7 + 7 + 1 = 25 entries.
  skipping.setUnPlay(2, 0, 1, -1);
  skipping.setUnPlay(2, 0, 1, -1);
  expect(play(skipping, 25)).toBe('0 1 2 3 4 5 6 7 8 9 3 4 5 6 7 8 9 3 4 5 6 7 8 9 3');
  skipping.play(3);
  // Three passes are 10 + 7 + 7 = 24 frames of 10 ms.
  expect(skipping.getPlayDuration()).toBe(240);
  skipping.play(0, 1, 3);
  expect(play(skipping, 5)).toBe('1 2 3 3 3');
  skipping.setUnPlay(9, 8);
  skipping.play(1);
  skipping.speed = 0.5;
  // Without 8 and 9 there are 8 frames, each 20 ms at half speed, hence 160 ms. Frame 7 shows at
  // 140 and 150 ms and stays at 160 ms, after the end.
  expect([skipping.getPlayDuration(), play(skipping, 17).slice(-5)]).toEqual([160, '7 7 7']);
});

test('one without an owner plays by the clock, however few frames there are', () => {
  const ani = new Ani(GROUP, 'walk', 0, 100);
  made.push(ani);
  // Five steps of about 67 ms make 333 ms, so at 100 ms a frame the index is 3, although no step
  // fell on a frame's border.
  for (let frame = 0; frame < 5; frame++) t.step(1000 / 15);
  expect(ani.sysImage.frame?.path).toBe('walk_04');
});

test('an animation that plays once removes itself, after the callback if it has one', async () => {
  const log: unknown[] = [];
  const parent = WndMgr.baseLayer;
  let ani = passive('walk');
  const make = (type: E_AniPlayType): void =>
    Ani.createAsync(GROUP, 'walk', (made) => made && parent.addChild((ani = made)), parent, type, 100);
  make(E_AniPlayType.Once);
  // Four frames of 100 ms last 400 ms: at 390 the node must still live, at 440 it must be gone.
  await t.run(390);
  expect(ani.destroyed).toBe(false);
  await t.run(50);
  expect([ani.destroyed, ani.destroyType]).toEqual([true, 2]);

  make(E_AniPlayType.Loop);
  // `ani` is assigned inside the callback of `createAsync`, so a step has to pass before `play`
  // can reach the new node.
  t.step();
  ani.play(1);
  // The logged false shows that the callback runs before the node is destroyed. The destroy type
  // is then 3 instead of 2.
  ani.onceAutoHold(() => log.push(ani.destroyed));
  await t.run(450);
  expect([log, ani.destroyType]).toEqual([[false], 3]);

  // Without a parent it goes at once; without a group there is none.
  Ani.createAsync(GROUP, 'walk', (made) => log.push((ani = made as Ani)), parent);
  Ani.createAsync('test/nobody', 'walk', (made) => log.push(made), parent);
  await t.run(50);
  expect([log.at(-1), ani.destroyed]).toEqual([null, true]);
});

test('an atlas is held once, as long as a node shows a frame of it', async () => {
  const counted = {};
  let added = 0;
  ISync.on(E_SyncEvent.AddImageRes, counted, () => void added++);
  // Some of these have already ended by themselves, so `destroy` has to bear a second call.
  for (const one of made) one.destroy();
  Ani.cleanUnUseAni(0);
  expect([Ani.allAniImageSize, !!assets.get(`plist/${GROUP}`, 'atlas')]).toEqual([0, false]);
  const users = [new Ani(GROUP, 'walk'), new MyImage()];
  Loader.loadAtlasSprite(users[1], GROUP, 'run3');
  Loader.loadAtlasSprite(users[1], GROUP, 'sign');
  Ani.preload(GROUP);
  await t.run(50);
  // Two nodes and a preload asked for the atlas, yet it is announced once, counted once in the
  // size and has one reference.
  expect([added, Ani.allAniImageSize, assets.get(`plist/${GROUP}`, 'atlas')?.refs]).toEqual([1, 100 * 80, 1]);
  expect([(users[1] as MyImage).sysImage.frame?.path, users[1].height]).toEqual(['sign', 20]);
  users[0].destroy();
  // The picture still shows "sign", which keeps the whole group although the animation has gone.
  Ani.cleanUnUseAni(0);
  expect(Ani.isLoaded(GROUP)).toBe(true);
  await t.run(1000);
  users[1].destroy();
  // The time of the last use is compared with the limit: one less than the current frame time
  // keeps the group, the frame time itself releases it.
  Ani.cleanUnUseAni(ITimer.getFrameTime() - 1);
  expect(Ani.isLoaded(GROUP)).toBe(true);
  Ani.cleanUnUseAni(ITimer.getFrameTime());
  expect([Ani.isLoaded(GROUP), Ani.allAniImageSize]).toEqual([false, 0]);
  ISync.offCaller(counted);
});
