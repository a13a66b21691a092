/*
 * Runs effects and music on the clock of a headless platform, which stands still until a test
 * advances it, so positions come out as exact numbers. The helper `times` turns play ids into
 * "position/duration" pairs, where 0/0 is what an id without a running play gives.
 */
import { beforeEach, expect, test } from 'vitest';
import { AudioClip, art, audio } from '../../../src/engine';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';

let device: HeadlessPlatform;
const clip = Object.assign(new AudioClip(), { path: 'music/theme' });
/** Time and duration of plays, in seconds. */
const times = (...ids: number[]): string => ids.map((id) => `${Number(audio.time(id).toFixed(3))}/${audio.duration(id)}`).join(' ');

// `audio` is shared by the tests, so plays left from the last one are stopped before a new device
// takes over.
beforeEach(() => {
  audio.stopAll();
  device = new HeadlessPlatform();
  usePlatform(device);
  art.open({ 'music/*': { lengthMs: 2000 } }, () => null);
});

test('plays run on the clock, side by side, and stay at their end', () => {
  const { clock } = device;
  const once = audio.playEffect(clip, false);
  clock.advance(500);
  const loop = audio.playEffect(clip, true);
  clock.advance(1000);
  expect([loop - once, times(once, loop, 0)]).toEqual([1, '1.5/2 1/2 0/0']);
  // 2750 ms have now passed. The loop began at 500, so 2250 ms of it wrap to 0.25 s, while the
  // single play rests at its full 2 s.
  clock.advance(1250);
  const last = audio.playEffect(clip, false);
  expect(times(loop, last)).toBe('0.25/2 0/2');
  expect(audio.time(once)).toBe(audio.duration(once));

  const music = audio.playMusic(clip, true);
  device.surface.sound.pause(true);
  clock.advance(5000);
  device.surface.sound.pause(false);
  audio.stopEffects();
  expect(times(loop, music)).toBe('0/0 0/2');
  audio.forget(clip);
  expect(times(music)).toBe('0/0');

  const freed = new AudioClip();
  freed.free();
  expect([audio.playEffect(freed, false), audio.playMusic(freed, true)]).toEqual([0, 0]);
});

test('music goes on where it was paused, and waits for the first touch', () => {
  const { clock, surface } = device;
  surface.sound.isReady = false;
  const effect = audio.playEffect(clip, false);
  // The second call replaces the first music, whose id then gives 0/0. The effect gets an id as
  // well but is dropped, while the music waits at 0.
  const first = audio.playMusic(clip, true);
  const music = audio.playMusic(clip, true);
  clock.advance(500);
  expect([effect > 0, times(effect, first, music)]).toEqual([true, '0/0 0/0 0/2']);
  surface.sound.isReady = true;
  clock.advance(500);
  audio.pauseMusic();
  clock.advance(500);
  expect(times(music)).toBe('0.5/2');
  audio.resumeMusic();
  clock.advance(250);
  expect(times(music)).toBe('0.75/2');
});
