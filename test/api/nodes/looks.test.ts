/*
 * Checks which material a node ends up with when grey, a white flash, a band of light or a glow is
 * asked for, alone or on top of one another. One headless game is started before the tests and
 * shared by them, so each test hangs its nodes under `WndMgr.baseLayer` and destroys them at its
 * end. `looks` steps a frame before it reads, so that changed flags can reach the materials.
 */
import { beforeAll, expect, test } from 'vitest';
import { MyImage } from '../../../src/api/nodes/MyImage';
import { FlashLightUtils } from '../../../src/api/nodes/shader/FlashLightUtils';
import { GlowOuterUtils } from '../../../src/api/nodes/shader/GlowOuterUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { Color, PressButton, type SceneNode, Sprite, TextLabel, type Vector2 } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
});

/** Images, each the parent of the next. */
function chain(length: number): MyImage[] {
  const images = Array.from({ length }, () => new MyImage());
  let parent: SceneNode = WndMgr.baseLayer;
  for (const one of images) {
    parent.addChild(one);
    parent = one;
  }
  t.step();
  return images;
}
/** The materials after the next frame, without what is common to their names. */
function looks(nodes: readonly SceneNode[]): string {
  t.step();
  // A path `2d-gray-sprite` is cut to `gray`; where nothing is left, or the node has neither
  // sprite nor label, the text is `-`.
  return nodes.map((node) => (node.get(Sprite) ?? node.get(TextLabel))?.material.path.replace(/^2d-|-?sprite$/g, '') || '-').join(' ');
}

test('grey and white hold for all below a node, except where a node keeps its colours', () => {
  const nodes = chain(4);
  const [root, , third, last] = nodes;
  root.gray = true;
  third.keepUnGray = true;
  expect(looks(nodes)).toBe('gray gray - -');
  // The flags above count as they show, not as they are asked for.
  last.gray = true;
  expect(looks(nodes)).toBe('gray gray - gray');
  last.gray = false;
  // The flash does not stop at `third`, and once it ends the former grey is back without being
  // asked for again.
  root.flashingWhite = true;
  expect(looks(nodes)).toBe('flash_white flash_white flash_white flash_white');
  root.flashingWhite = false;
  expect(looks(nodes)).toBe('gray gray - -');
  third.gray = true;
  root.gray = false;
  root.gray = true;
  root.gray = false;
  expect(looks(nodes)).toBe('- - - -');

  root.active = false;
  // Grey asked for below an inactive node shows only after that node is active again.
  last.gray = true;
  expect(looks(nodes)).toBe('- - - -');
  root.active = true;
  expect(looks(nodes)).toBe('- - - gray');
  root.destroy();
});

test('buttons that change their picture are switched off instead', () => {
  const [bare, picture] = chain(2);
  const alone = new MyImage();
  alone.sysImage.destroy();
  bare.addChild(alone);
  bare.add(PressButton, { transition: 'sprite', target: picture });
  alone.add(PressButton, { transition: 'sprite' });
  bare.gray = true;
  expect([looks([bare, picture]), alone.get(PressButton)?.interactable]).toEqual(['gray -', false]);
  bare.destroy();
});

test('a band of light sweeps, waits, sweeps again and leaves the look that the node should have', async () => {
  const [image] = chain(1);
  const show = (): void => FlashLightUtils.show(image, null, 60, 0.1, 1000, 2, 200);
  const place = (): number => (image.sysImage.material.values['lightCenterPoint'] as Vector2).x;
  show();
  // A sweep takes 1000 ms and the pause 200 ms: 500 is the middle of the first sweep, 1100 lies in
  // the pause, 1700 is the middle of the second, and 2200 is the end.
  await t.run(500);
  expect(place()).toBeCloseTo(0.5, 1);
  await t.run(600);
  expect(place()).toBeGreaterThan(1);
  await t.run(600);
  expect(place()).toBeCloseTo(0.5, 1);
  // A new band takes the place of the running one.
  show();
  // The first band would have ended about 500 ms into this run; its end must not take the look
  // away from the second.
  await t.run(2100);
  expect(looks([image])).toBe('flash-light');
  await t.run(150);
  expect(looks([image])).toBe('-');
  show();
  image.gray = true;
  await t.run(2300);
  expect(looks([image])).toBe('gray');
  image.destroy();
});

test('a glow breathes between its sizes', async () => {
  const [image] = chain(1);
  GlowOuterUtils.show(image, Color.WHITE, 0.1, 0.8, true, 100, 0.05, 0.15);
  const sizes: number[] = [];
  for (let i = 0; i < 600; i++) {
    t.step();
    sizes.push(image.sysImage.material.values['glowColorSize'] as number);
  }
  // The comparison is exact, so the size has to land on both limits in some frame and may not
  // overshoot either.
  expect([Math.min(...sizes), Math.max(...sizes)]).toEqual([0.05, 0.15]);
  image.destroy();
});

test('the copy of a grey node gets its colours back, even before its first frame', () => {
  const [template] = chain(1);
  template.gray = true;
  t.step();
  const copy = template.clone();
  WndMgr.baseLayer.addChild(copy);
  // No frame has run since the cloning, so the copy must already know that it took over a grey
  // look.
  copy.gray = false;
  expect(looks([template, copy])).toBe('gray -');
  // Grey that comes during a flash shows after it.
  copy.flashingWhite = true;
  t.step();
  copy.gray = true;
  expect(looks([copy])).toBe('flash_white');
  copy.flashingWhite = false;
  expect(looks([copy])).toBe('gray');
  for (const node of [template, copy]) node.destroy();
});
