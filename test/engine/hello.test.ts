/*
 * Plays through the `hello` scene as a user would, on a headless platform: it draws, taps a
 * button, scrolls a list and stops. Results are read from the draw list, either as text lines or
 * as entries with their node, text and vertices.
 */
import { expect, test } from 'vitest';
import { PressButton, type SceneNode, ScrollView, TextLabel } from '../../src/engine';
import { drawnText } from '../../src/engine/render/drawList';
import { startHeadless } from '../../src/engine/testing';

test('a scene is loaded, drawn, pressed and scrolled without a display', async () => {
  const t = await startHeadless({ scene: 'hello' });
  const button = t.find('Canvas/btn');
  const label = t.find('Canvas/btn/text').get(TextLabel);
  let clicks = 0;
  button.get(PressButton)?.clicks.push(() => {
    clicks++;
    if (label) label.text = `点了 ${clicks} 次`;
  });

  t.step();
  const lines = drawnText(t.drawn()).split('\n');
  expect(lines.slice(0, 3)).toEqual([
    'Sprite /hello/Canvas/bg images/hello/bg [0,-166,750,1500]',
    'Sprite /hello/Canvas/logo images/hello/logo [325,1057,425,1157]',
    'Sprite /hello/Canvas/btn images/common/btn/green [275,949,475,1025]',
  ]);
  expect(lines[3]).toContain('TextLabel /hello/Canvas/btn/text "点了 0 次"');

  t.tap(button);
  t.step();
  expect(t.drawn().map(({ text }) => text)).toContain('点了 1 次');
  const finger: [x: number, y: number] = [375, 987];
  t.touch('start', ...finger);
  // Lifted 300 above the button, the touch is no click, so the count stays at 1.
  t.touch('end', finger[0], finger[1] + 300);
  expect(clicks).toBe(1);

  // Only the rows that can be seen are drawn, and their coins spin.
  const rows = (): string[] => t.drawn().flatMap(({ text, node }) => (node.name === 'name' ? [text ?? ''] : []));
  const coin = (): Float32Array | undefined => t.drawn().find(({ kind }) => kind === 'FramePlayer')?.vertices;
  expect([rows().length, rows()[0]]).toEqual([7, '第 1 家店铺开张了']);
  const before = coin();
  // Infinity stops at the end of the list. The scroll takes 0.2 s, so the 300 ms below see it
  // finished.
  t.find('Canvas/list').get(ScrollView)?.scrollTo(0, Infinity, 0.2);
  await t.run(300);
  expect([rows().length, rows().at(-1)]).toEqual([7, '第 20 家店铺开张了']);
  expect(coin()).not.toEqual(before);

  // Taken before `stop`, which must leave the nodes of the scene invalid.
  const scene = (button as SceneNode).parent;
  t.stop();
  expect(scene?.isValid).toBe(false);
});
