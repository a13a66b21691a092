/*
 * Checks the game's sound in a real browser: the decoded length of a music file, and the level of
 * many effects played at once. Both tests share one page, and the second needs that no touch has
 * happened before its own click.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenGame, openGame } from './openGame';

let opened: OpenGame;
beforeAll(async () => {
  opened = await openGame({ query: '?scene=hello' });
}, 60_000);
afterAll(() => opened?.close());

/** Cut out of its silence, a loop has no gap. */
test('music is as long as its bars, also where the decoder leaves the silence around it', async () => {
  const lengths = await opened.page.evaluate(async () => {
    const file = new Uint8Array(await (await fetch('files/music/BGM_home.mp3')).arrayBuffer());
    // A copy, so that the original bytes are still decoded beside the changed ones.
    const strange = file.slice();
    // Where the encoder's name stands, decoders look whether they know what follows.
    strange.fill(0, 29, 38);
    const { sound } = game.platform.surface;
    return Promise.all([file, strange].map(async (bytes) => (await sound.decode(bytes))?.duration));
  });
  expect(lengths).toEqual([60, 60]);
});

test('sound waits for the first touch, and twenty blasts at once stay below the full level', async () => {
  const { page } = opened;
  await page.evaluate(() => {
    // Takes the place of the page's AudioContext, so that the mix can be rendered into a buffer
    // and measured. It holds one channel and half a second: at a rate of 48000 that is 24000
    // frames.
    class Recorder extends OfflineAudioContext {
      constructor({ sampleRate }: { sampleRate: number }) {
        super(1, sampleRate / 2, sampleRate);
        Object.assign(window, { recorder: this });
      }
      /**
       * An offline context refuses to resume before its rendering has started, so this does
       * nothing instead.
       */
      override async resume(): Promise<void> {}
    }
    Object.assign(window, { AudioContext: Recorder });
  });
  expect(await page.evaluate(() => game.platform.surface.sound.isReady || 'recorder' in window)).toBe(false);
  await page.mouse.click(5, 5);
  const peaks = await page.evaluate(async () => {
    const { sound } = game.platform.surface;
    const blast = await sound.decode(new Uint8Array(await (await fetch('files/music/effect/explosion.mp3')).arrayBuffer()));
    const peak = (buffer: AudioBuffer): number => buffer.getChannelData(0).reduce((most, one) => Math.max(most, Math.abs(one)), 0);
    if (!(blast instanceof AudioBuffer)) return [];
    for (let i = 0; i < 20; i++) sound.play(blast, { loop: false, volume: 1, from: 0 });
    return [peak(blast), peak(await (window as unknown as { recorder: OfflineAudioContext }).recorder.startRendering())];
  });
  // Twenty equal waves started together add up, so without any limiting the sum would pass 1. The
  // lower bound of 0.7 below makes sure that the mix is not simply kept very quiet.
  expect(20 * peaks[0]).toBeGreaterThan(1);
  expect(peaks[1]).toBeGreaterThan(0.7);
  expect(peaks[1]).toBeLessThan(1);
});
