/*
 * Checks the vertices that a Sprite produces and the size it gives its node. The geometry tests
 * build a fresh scene holding one sprite, draw it through the batcher shared in ./scene, and read
 * the result back as short strings, so an expectation is plain text. The camera's middle is the
 * world's origin, hence a picture's corners lie at plus and minus half its size. In the picture,
 * the second coordinate runs from 1 at the bottom to 0 at the top.
 */
import { expect, test } from 'vitest';
import type { SpriteFrame } from '../../../src/engine/assets/SpriteFrame';
import { Rect } from '../../../src/engine/core/Rect';
import { SceneNode } from '../../../src/engine/core/SceneNode';
import { Vector2 } from '../../../src/engine/core/Vector2';
import { VERTEX_WORDS } from '../../../src/engine/render/Batcher';
import { Sprite } from '../../../src/engine/render/Sprite';
import { drawn, frame, newScene } from './scene';

/** 100 × 100 in the middle of a picture of 200 × 100, its opaque part 60 × 40 and moved to the right by 10. */
function trimmed(): SpriteFrame {
  const part = frame('sheet', 200, 100);
  part.rect = new Rect(50, 0, 60, 40);
  // The offset is counted from the middle of the full 100 × 100: the part 60 wide spans 10 - 30 =
  // -20 to 10 + 30 = 40. In the picture it spans 50 / 200 = 0.25 to 110 / 200 = 0.55.
  return Object.assign(part, { fullWidth: 100, fullHeight: 100, offsetX: 10 });
}

/** Each vertex as x, y and its place in the picture. */
function vertices(settings: Partial<Sprite>, size?: [number, number]): string[] {
  const root = newScene();
  const node = new SceneNode();
  root.addChild(node);
  // Set before the sprite is added, so that the sprite finds a size already given and keeps it.
  if (size) [node.width, node.height] = size;
  node.add(Sprite, settings);
  // The first four words of a vertex are its position and its place in the picture. Rounding to
  // two decimals turns 0.625 into 0.63.
  return drawn().flatMap(({ vertices: words }) =>
    Array.from({ length: words.length / VERTEX_WORDS }, (_, i) =>
      [...words.subarray(i * VERTEX_WORDS, i * VERTEX_WORDS + 4)].map((value) => Math.round(value * 100) / 100 + 0).join(' '),
    ),
  );
}

/**
 * First and last vertex, which are lower left and upper right in the cases below. An empty list
 * would give two undefined entries, so the caller tests the length first.
 */
const corners = (list: string[]): string[] => [list[0], list.at(-1) as string];

test('a picture fills its node, or a part of it', () => {
  // A filling is cut at the picture's end: start 0.8 and range 0.5 leave 0.8 to 1, so x begins at
  // -50 + 80 = 30. A cover keeps the proportions: 100 × 100 in a box of 200 × 50 is doubled and
  // shows a quarter of its height, 0.375 to 0.625 when centred.
  const cases: [string, Partial<Sprite>, [number, number] | undefined, string[]][] = [
    ['plain', { frame: frame('a') }, undefined, ['-50 -50 0 1', '50 50 1 0']],
    ['stretched', { frame: frame('a') }, [20, 40], ['-10 -20 0 1', '10 20 1 0']],
    ['with its transparent border', { frame: trimmed() }, undefined, ['-20 -20 0.25 0.4', '40 20 0.55 0']],
    ['without it', { trim: true, frame: trimmed() }, undefined, ['-30 -20 0.25 0.4', '30 20 0.55 0']],
    ['from the left', { frame: frame('a'), mode: 'filled', fillStart: 0.8, fillRange: 0.5 }, undefined, ['30 -50 0.8 1', '50 50 1 0']],
    [
      'backwards',
      { frame: frame('a'), mode: 'filled', fill: 'vertical', fillStart: 0.5, fillRange: -0.25 },
      undefined,
      ['-50 -25 0 0.75', '50 0 1 0.5'],
    ],
    ['empty', { frame: frame('a'), mode: 'filled', fillRange: 0 }, undefined, []],
    ['sliced', { frame: frame('a'), slice: [30, 20, 10, 10] }, [300, 200], ['-150 -100 0 1', '150 100 1 0']],
    ['too wide for its box', { frame: frame('a'), mode: 'cover' }, [50, 100], ['-25 -50 0.25 1', '25 50 0.75 0']],
    ['too high for its box', { frame: frame('a'), mode: 'cover' }, [200, 50], ['-100 -25 0 0.63', '100 25 1 0.38']],
    ['its lower end', { frame: frame('a'), mode: 'cover', fillCenter: new Vector2(0.5, 0) }, [200, 50], ['-100 -25 0 1', '100 25 1 0.75']],
    ['tiled', { frame: frame('a'), mode: 'tiled' }, [150, 100], ['-75 -50 0 1', '75 50 0.5 0']],
  ];
  for (const [name, settings, size, expected] of cases) {
    const list = vertices(settings, size);
    expect(list.length ? corners(list) : list, name).toEqual(expected);
  }
  // The part is 50 × 80 upright but lies on its side in the texture, taking 80 / 200 = 0.4 across
  // and 50 / 100 = 0.5 down. So a step along y moves the first picture coordinate, and a step
  // along x the second.
  const turned = frame('a', 200, 100);
  turned.rect = new Rect(0, 0, 50, 80);
  turned.rotated = true;
  expect(vertices({ frame: Object.assign(turned, { fullWidth: 50, fullHeight: 80 }) })).toEqual([
    '-25 -40 0 0',
    '25 -40 0 0.5',
    '-25 40 0.4 0',
    '25 40 0.4 0.5',
  ]);
});

test('insets keep their size, until there is no room for them', () => {
  // Reduces the grid of vertices to its distinct heights, each with its picture coordinate. The
  // slice has 30 at the top and 20 at the bottom, so the inner rows stand at 100 - 30 = 70 and
  // -100 + 20 = -80.
  const rows = (size: [number, number]): string[] => {
    const list = vertices({ frame: frame('a'), slice: [30, 20, 10, 10] }, size);
    return [...new Set(list.map((vertex) => vertex.split(' ')).map(([, y, , v]) => `${y} ${v}`))];
  };
  expect(rows([300, 200])).toEqual(['-100 1', '-80 0.8', '70 0.3', '100 0']);
  // The insets want 50 but have 25, so both are halved to 15 and 10 and the middle shrinks to
  // nothing. Its two rows share a height yet differ in the picture.
  expect(rows([300, 25])).toEqual(['-12.5 1', '-2.5 0.8', '-2.5 0.3', '12.5 0']);
  // All by the same share: a round corner stays round.
  const flat = vertices({ frame: frame('a'), slice: [10] }, [300, 10]);
  // Height 10 holds half of the two insets of 10, so the horizontal ones are halved to 5 as well,
  // despite the ample width.
  expect([...new Set(flat.map((vertex) => Number(vertex.split(' ')[0])))]).toEqual([-150, -145, 145, 150]);
});

test('a radial filling turns around its centre', () => {
  // Angles are parts of a turn, counted from the right towards the top. From 0.25 back by 0.25 is
  // the upper right quarter, drawn as a fan with the centre first.
  const quarter = vertices({ frame: frame('a'), mode: 'filled', fill: 'radial', fillStart: 0.25, fillRange: -0.25 });
  expect(quarter).toEqual(['0 0 0.5 0.5', '50 0 1 0.5', '50 50 1 0', '0 50 0.5 0']);
  // Seven is what a full turn takes: the centre, four corners, and the point on the edge where it
  // starts and ends.
  expect(vertices({ frame: frame('a'), mode: 'filled', fill: 'radial' })).toHaveLength(7);
});

test('a node takes the size of its picture, side by side, unless it was given one', () => {
  newScene();
  const node = new SceneNode();
  const sprite = node.add(Sprite, { frame: frame('a', 30, 20) });
  expect([node.width, node.height]).toEqual([30, 20]);
  node.width = 70;
  // The width was set by hand and stays. The height still came from the first picture, so it
  // follows the new one.
  sprite.frame = frame('b', 50, 40);
  expect([node.width, node.height]).toEqual([70, 40]);
  // Zero counts as not given, which hands the width back to the picture.
  node.width = 0;
  sprite.frame = frame('c', 10, 10);
  expect([node.width, node.height]).toEqual([10, 10]);
});
