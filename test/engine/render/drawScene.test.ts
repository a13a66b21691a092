/*
 * Checks what a frame draws: which nodes, in what order, in which batches, under how many masks
 * and for which camera. The tests build a tree with picture(), draw it with drawn() and reduce the
 * resulting list to names or numbers. Each call of drawn() draws the scene again, so a change to
 * the tree shows in the next expectation without a step in between. Each picture has a texture of
 * its own, which lets a test count textures by counting nodes.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Color } from '../../../src/engine/core/Color';
import { SceneNode } from '../../../src/engine/core/SceneNode';
import { Camera } from '../../../src/engine/render/Camera';
import { Material } from '../../../src/engine/render/Material';
import { RenderComponent } from '../../../src/engine/render/RenderComponent';
import { RenderTexture } from '../../../src/engine/render/RenderTexture';
import { Sprite } from '../../../src/engine/render/Sprite';
import { Mask } from '../../../src/engine/ui/Mask';
import { drawn, newScene, picture } from './scene';

const names = (): string =>
  drawn()
    .map(({ node }) => node.name)
    .join(' ');
const batches = (): number[] => drawn().map(({ batch }) => batch);

// Gives console.error back after a test has silenced it, even if that test failed halfway.
afterEach(() => vi.restoreAllMocks());

test('a node is drawn before its children, and what cannot be seen is left out with all below it', () => {
  const root = newScene();
  const a = picture('a', root);
  const b = picture('b', a);
  // Pictures are 100 wide, so the left edges of c and d are at 370 and 380. The edge of the view
  // lies between them: c still reaches in, d does not.
  picture('c', root, { x: 420 });
  picture('d', root, { x: 430 });
  expect(names()).toBe('a b c');
  for (const hide of [{ opacity: 0 }, { scaleY: 0 }, { active: false }]) {
    // Keeps the old value of the one changed setting, so that each way of hiding is tried alone.
    const before = Object.fromEntries(Object.keys(hide).map((key) => [key, a[key as 'scaleY']]));
    Object.assign(a, hide);
    expect(names(), JSON.stringify(hide)).toBe('c');
    Object.assign(a, before);
  }
  a.opacity = 127.5;
  b.opacity = 127.5;
  b.color = new Color(255, 0, 0);
  // Opacity multiplies down the tree: 127.5 of 255 is a half (80), and b has half of that half
  // (40). The digits read alpha, red, green, blue.
  expect(drawn().map(({ color }) => color.toString(16))).toEqual(['80ffffff', '40ff0000', 'ffffffff']);
  // Here both nodes remain visible but have nothing to draw: one sprite is switched off, the other
  // has lost its texture.
  (b.get(Sprite) as Sprite).enabled = false;
  a.get(Sprite)?.frame?.texture?.free();
  expect(names()).toBe('c');
});

test('neighbours share a batch until a ninth texture, another way to mix or a shader of its own', () => {
  const root = newScene();
  for (let i = 0; i < 10; i++) picture(`p${i}`, root);
  // Eight textures fit into a batch, so p8 opens the second one.
  expect(batches()).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 1, 1]);
  const [, second, third, fourth] = root.children.map((node) => node.get(Sprite) as Sprite);
  // The gray material and additive mixing do not split a batch; the last picture is still in batch
  // 1.
  second.material = Material.named('2d-gray-sprite');
  second.blend = 'add';
  expect(batches().at(-1)).toBe(1);
  third.blend = 'replace';
  fourth.material = Material.named('2d-glow-outer').copy();
  // p2 and p3 each need a batch to themselves. The six after them return to the usual settings,
  // but order must be kept, so they start batch 3 instead of joining batch 0.
  expect(batches()).toEqual([0, 0, 1, 2, 3, 3, 3, 3, 3, 3]);
  expect(drawn()[3].material).toBe('2d-glow-outer');
});

test('masks nest, and cut off what lies beside them', () => {
  const root = newScene();
  const outer = picture('outer', root, { width: 200, height: 200 });
  outer.add(Mask);
  // Spans 55 to 105 and so sticks out over the outer mask's edge at 100, but is partly inside and
  // gets drawn.
  const inner = picture('inner', outer, { width: 50, height: 50, x: 80 });
  inner.add(Mask, { inverted: true });
  picture('in both', inner);
  // Spans 110 to 210, wholly beyond the outer mask's edge, and is therefore missing from the
  // result.
  picture('beside', outer, { x: 160 });
  picture('after', root);
  // Masks put items of their own into the list, which would blur the comparison.
  const pictures = drawn().filter(({ kind }) => kind === 'Sprite');
  expect(pictures.map(({ node, masks }) => `${node.name} ${masks}`)).toEqual(['outer 1', 'inner 2', 'in both 2', 'after 0']);
});

test('a camera draws its render groups, which children take from their parents', () => {
  const root = newScene();
  const battle = picture('battle', root, { groupIndex: 1 });
  picture('hero', battle);
  picture('shown to all', battle, { lockGroupIndex: true });
  picture('window', root);
  // The scene's own camera does not draw group 1. The hero takes that group from its parent, while
  // the locked node keeps its own and stays.
  expect(names()).toBe('shown to all window');
  const node = new SceneNode();
  root.addChild(node);
  const camera = node.add(Camera, { depth: -2, groups: [1], target: new RenderTexture(750, 1334) });
  // The camera of lower depth comes first, and no node is drawn by both.
  expect(drawn().map((item) => `${item.camera} ${item.node.name}`)).toEqual(['-2 battle', '-2 hero', '-1 shown to all', '-1 window']);
  camera.enabled = false;
  expect(names()).toBe('shown to all window');
});

test('the rows of a list are drawn layer by layer, what is masked stays together', () => {
  const root = newScene();
  const list = picture('list', root);
  for (const row of [1, 2]) {
    const bg = picture(`bg${row}`, list);
    picture(`icon${row}`, picture(`box${row}`, bg));
    picture(`name${row}`, bg, { opacity: row === 2 ? 0 : 255 });
    if (row === 2) picture('new', bg);
  }
  expect(names()).toBe('list bg1 box1 icon1 name1 bg2 box2 icon2 new');
  // Nodes of the same place in each row now come together, level by level: backgrounds, boxes,
  // names, then the deeper icons. The invisible name2 leaves no gap in the order.
  (list.get(Sprite) as Sprite).inLayers = true;
  expect(names()).toBe('list bg1 bg2 box1 box2 name1 new icon1 icon2');
  const box = list.children[0].children[0];
  box.width = box.height = 50;
  // What a mask cuts must directly follow it, so box1 and icon1 leave the layers as one block. The
  // pattern leaves room for the mask's own items around them.
  box.add(Mask);
  const kinds = drawn().map(({ node, masks }) => `${node.name}${masks ? '*' : ''}`);
  expect(kinds.join(' ')).toMatch(/^list bg1 bg2 .*box1\* icon1\* box2 name1 new icon2$/);
});

test('a component that fails does not disturb the others', () => {
  class Broken extends RenderComponent {
    protected override draw(): void {
      throw new Error('broken');
    }
    /**
     * Must not be called when drawing has failed; if it were, its message would be a second entry
     * in the log.
     */
    override drawEnd(): void {
      throw new Error('not begun');
    }
  }
  const root = newScene();
  const node = picture('a', root);
  node.add(Broken);
  picture('b', node);
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The broken component's own node and the child below it still appear.
  expect(names()).toBe('a b');
  expect(log.mock.calls.flat().map(String)).toEqual(['Error: broken']);
});
