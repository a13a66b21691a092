/*
 * Drives AudioMgr on a headless device and compares what reaches the engine with what was asked
 * for. The engine's two play functions are wrapped so that a started sound leaves its name in the
 * shared list played, with a star for a loop. A clip that is not loaded yet starts when frame()
 * delivers it, so a test asks, runs a frame and then looks at the list. The hook before each test
 * stops sounds, releases assets and empties the list, because AudioMgr and the engine keep their
 * state between tests.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AudioMgr } from '../../../src/api/audio/AudioMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { Timer } from '../../../src/api/timer/Timer';
import { art, assets, audio } from '../../../src/engine';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';

const device = new HeadlessPlatform();
usePlatform(device);
const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
vi.spyOn(console, 'log').mockImplementation(() => {});
/** What the engine was asked to play, by the last part of the path. */
const played: string[] = [];
for (const way of ['playMusic', 'playEffect'] as const) {
  const play = audio[way].bind(audio);
  audio[way] = (clip, loop) => {
    played.push(clip.name + (loop ? '*' : ''));
    return play(clip, loop);
  };
}

let missing = '';
assets.source = {
  kindOf: () => 'audio',
  // The read answers at once, yet listeners hear of it in assets.deliver(). A path equal to
  // missing answers null, which counts as a failed load.
  read: (path, _kind, done) => done(path === missing ? null : new Uint8Array(1)),
  url: (path) => path,
};
art.open({ 'music/*': { lengthMs: 2000 } }, () => null);

/**
 * The clock moves first and clips are delivered next, so a sound that starts in this frame starts
 * at the new time. The timers run last.
 */
function frame(ms = 20): void {
  device.clock.advance(ms);
  assets.deliver();
  ITimer.markFrameUpdate(ms);
  Timer.sysTimer.update(ITimer.getFrameTime());
}

beforeEach(() => {
  AudioMgr.stopAllEffects();
  AudioMgr.stopMusic();
  assets.releaseAll();
  missing = '';
  // Emptied after the stops above, so nothing they cause can leak into the next test's list.
  played.length = 0;
  errors.mockClear();
});

test('the owner on top of the stack decides what plays', () => {
  AudioMgr.pushMusic('GameMain', 'login');
  AudioMgr.pushMusic('WndMansion', 'BGM_home');
  frame();
  expect(played).toEqual(['BGM_home*']); // the other track came too late
  AudioMgr.pushMusic('WndVenue', 'BGM_home');
  AudioMgr.pushMusic('WndBattle', 'BGM_battle');
  frame();
  // WndVenue lies below WndBattle, so taking it out changes nothing audible. An owner that was
  // never pushed is ignored.
  AudioMgr.popMusic('WndVenue');
  AudioMgr.popMusic('nobody');
  expect(played).toEqual(['BGM_home*', 'BGM_battle*']);
  // With WndVenue gone already, the top falls back to WndMansion and then to GameMain. Both tracks
  // start without a frame because their clips are loaded.
  AudioMgr.popMusic('WndBattle');
  AudioMgr.popMusic('WndMansion');
  expect(played.slice(2)).toEqual(['BGM_home*', 'login*']);
  AudioMgr.popMusic('GameMain');
  expect(AudioMgr.playMusic('login')).toBeGreaterThan(0);
});

test('a track that is loading can be paused, stopped and silenced', () => {
  AudioMgr.playMusic('a');
  AudioMgr.pauseMusic();
  frame();
  // Asking again for the paused track yields one start in total, as the single a* below shows.
  // Time is in seconds, so 500 ms give 0.5.
  const id = AudioMgr.playMusic('a');
  expect(audio.time(id)).toBe(0);
  frame(500);
  expect(audio.time(id)).toBe(0.5);
  AudioMgr.playMusic('b');
  AudioMgr.stopMusic();
  frame();
  expect(played).toEqual(['a*']);

  // Two separate reasons keep the music silent here: the named switch and the window's stop.
  // Resuming has no effect while 'settings' still holds, and resuming twice later starts b once.
  AudioMgr.setStopMusic.put('settings', true);
  AudioMgr.wndSetStopMusic();
  AudioMgr.playMusic('b');
  AudioMgr.wndSetResumeMusic();
  expect(played).toEqual(['a*']);
  AudioMgr.setStopMusic.remove('settings');
  AudioMgr.wndSetResumeMusic();
  AudioMgr.wndSetResumeMusic();
  expect(played).toEqual(['a*', 'b*']);
});

test('effects start when their clip is there, unless they were stopped before', () => {
  const started: number[] = [];
  const play = (name: string, loop = false): number => AudioMgr.playEffect(name as 'click', loop, (id) => started.push(id));
  // Ids are handed out when the effect is requested, before its clip exists, hence two - one is 1.
  // The short name and the full path lead to the same clip.
  const [one, two, stopped] = [play('click'), play('music/effect/click'), play('collect')];
  // The second request for a loop that is already pending adds no second start: rain* appears once
  // below.
  const [loop] = [play('rain', true), play('rain', true)];
  AudioMgr.stopEffect(stopped);
  frame();
  expect([two - one, started, played]).toEqual([1, [one, two, loop], ['click', 'click', 'rain*']]);
  play('thunder');
  AudioMgr.stopAllEffects();
  frame();
  expect(started).toHaveLength(3);

  AudioMgr.setStopEffect.put('settings', true);
  expect(play('click')).toBe(0);
  AudioMgr.setStopEffect.remove('settings');
  expect(AudioMgr.getFullUrl(AudioMgr.getFullUrl('effect/click'))).toBe('music/effect/click');
});

test('what is prepared starts at once; what is switched off is not even loaded', () => {
  AudioMgr.setStopEffect.put('settings', true);
  AudioMgr.setStopMusic.put('settings', true);
  AudioMgr.prepareEffects(['hit_enemy']);
  AudioMgr.playMusic('monopoly_main');
  frame();
  expect([AudioMgr.getAudio('music/effect/hit_enemy'), AudioMgr.getAudio('music/monopoly_main')]).toEqual([null, null]);
  AudioMgr.setStopEffect.remove('settings');
  AudioMgr.setStopMusic.remove('settings');
  AudioMgr.prepareEffects(['hit_enemy']);
  // The track requested while music was off has been remembered, so resuming loads and starts it
  // without another playMusic.
  AudioMgr.wndSetResumeMusic();
  frame();
  AudioMgr.playEffect('hit_enemy');
  expect(played).toEqual(['monopoly_main*', 'hit_enemy']);
});

test('a loop that could not be loaded is tried again', () => {
  missing = 'music/effect/weather_rain';
  AudioMgr.playEffect('weather_rain', true);
  frame();
  expect(errors.mock.calls[0][0]).toMatch(/^播放《music\/effect\/weather_rain》失败：/);
  missing = '';
  // The failed loop must not count as running, or this second request would be taken for a repeat
  // and stay silent.
  AudioMgr.playEffect('weather_rain', true);
  frame();
  expect(played).toEqual(['weather_rain*']);
});

test('records of effects that are over go, loops stay', () => {
  // playEffect returns AudioMgr's own id, while audio.stop receives the engine's play id. This map
  // leads from one to the other.
  const playIds = new Map<number, number>();
  const play = (loop: boolean): number => AudioMgr.playEffect('click', loop, (id, playId) => playIds.set(id, playId));
  play(false);
  frame();
  const loops = [play(true), play(true)];
  const once = Array.from({ length: 8 }, () => play(false));
  const stop = vi.spyOn(audio, 'stop');
  // Sixty steps of 999.9 ms add up to 59,994 ms, during which the finished one-shot effects must
  // be stopped.
  for (let s = 0; s < 60; s++) frame(999.9);
  const stopped = stop.mock.calls.map(([id]) => id);
  expect(once.every((id) => stopped.includes(playIds.get(id) as number))).toBe(true);
  expect(loops.some((id) => stopped.includes(playIds.get(id) as number))).toBe(false);
  stop.mockRestore();
});

test('a good clip is released only by force', () => {
  AudioMgr.playEffect('click');
  frame();
  const clip = AudioMgr.getAudio('music/effect/click');
  AudioMgr.releaseAudio('effect/click');
  expect([clip?.isValid, clip && AudioMgr.getAudioClipUrl(clip)]).toEqual([true, 'music/effect/click']);
  AudioMgr.releaseAudio('effect/click', true);
  expect([clip?.isValid, AudioMgr.getAudio('music/effect/click')]).toEqual([false, null]);
});

test('sounds outlast a clean-up of unused assets', () => {
  AudioMgr.playMusic('login');
  frame();
  assets.releaseUnused();
  expect(AudioMgr.getAudio('music/login')).not.toBeNull();
});
