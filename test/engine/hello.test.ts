import { expect, test } from 'vitest';
import { PressButton, type SceneNode, TextLabel } from '../../src/engine';
import { drawnText } from '../../src/engine/render/drawList';
import { startHeadless } from '../../src/engine/testing';

test('a scene is loaded, drawn and pressed without a display', async () => {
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
  expect(lines.slice(0, 2)).toEqual([
    'Sprite /hello/Canvas/logo images/hello/logo [325,717,425,817]',
    'Sprite /hello/Canvas/btn images/common/btn/green [275,509,475,585]',
  ]);
  expect(lines[2]).toContain('TextLabel /hello/Canvas/btn/text "点了 0 次"');
  expect(lines).toHaveLength(3);

  t.tap(button);
  t.step();
  expect(t.drawn().map(({ text }) => text)).toContain('点了 1 次');

  const finger: [x: number, y: number] = [375, 547];
  t.touch('start', ...finger);
  t.touch('end', finger[0], finger[1] + 300);
  expect(clicks).toBe(1);

  const scene = (button as SceneNode).parent;
  t.stop();
  expect(scene?.isValid).toBe(false);
});
