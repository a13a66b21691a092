/*
 * Checks how labels and rich texts are measured, wrapped and drawn, by reading node sizes and the
 * vertices of the characters. One engine serves all tests; shown() empties the Canvas before it
 * adds a text, so what is drawn belongs to the latest one. At size 20 the Chinese characters here
 * are 20 wide, Latin letters, digits and spaces 10, and a line is 22 high. The expected numbers
 * follow from these widths.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Atlas, Color, glyphs, hooks, RichText, SceneNode, SpriteFrame, TextLabel, Texture } from '../../../src/engine';
import { VERTEX_WORDS } from '../../../src/engine/render/Batcher';
import { type Driver, startHeadless } from '../../../src/engine/testing';

let t: Driver;
beforeAll(async () => {
  t = await startHeadless({ scene: 'lists', folders: ['test/engine/ui/files'] });
  // The scene's own nodes would otherwise be drawn along with the text.
  t.find('Canvas').clearChildren();
});
afterAll(() => t.stop());

/** Puts the text onto the empty stage and runs a frame. */
function shown<T extends TextLabel | RichText>(type: new () => T, settings: Partial<T>, size: [number, number] = [0, 0]): T {
  t.find('Canvas').clearChildren();
  const node = new SceneNode('text');
  // Given before the text is added. Zero leaves the size to the text.
  [node.width, node.height] = size;
  const text = node.add(type, settings);
  t.find('Canvas').addChild(node);
  t.step();
  return text;
}

/** Colour and box of each character, measured from the middle of the stage. */
const letters = (): string[] =>
  t.drawn().flatMap(({ vertices }) => {
    const quads: string[] = [];
    // Four vertices make one character or picture: the first is its lower left corner, the fourth
    // its upper right.
    for (let at = 0; at < vertices.length; at += 4 * VERTEX_WORDS) {
      const [left, bottom] = vertices.slice(at);
      const [right, top] = vertices.slice(at + 3 * VERTEX_WORDS);
      // The colour is the fifth word, whose bits are read as a whole number. The view covers the
      // buffer from its beginning, so the index fits only if the vertices begin there too.
      const color = new Uint32Array(vertices.buffer)[at + 4].toString(16);
      quads.push(`${color} ${[left - 375, bottom - 667, right - 375, top - 667].map(Math.round)}`);
    }
    return quads;
  });

// Spaces take width but no vertices: '点了 3 次' is 3 · 20 + 3 · 10 = 90 wide with 4 letters. An
// outline adds its width on both sides and one more quad. In 60 × 50 there is room for two lines
// of three, so the seventh character is left out.
test.each<[string, Partial<TextLabel>, [number, number], [width: number, height: number, letters: number]]>([
  ['takes the size of its text', { text: '点了 3 次' }, [0, 0], [90, 22, 4]],
  ['is as wide as its longest line', { text: 'ab\n一二三' }, [0, 0], [60, 44, 5]],
  ['counts the outline, which is drawn beneath', { text: '一', outline: { width: 3, color: Color.BLACK } }, [0, 0], [26, 28, 2]],
  ['is nothing without text', { text: '' }, [50, 50], [0, 0, 0]],
  ['wraps and takes the height', { text: '一二三四', overflow: 'height' }, [60, 5], [60, 44, 4]],
  ['leaves out what does not fit', { text: '一二三四五六七', overflow: 'clamp' }, [60, 50], [60, 50, 6]],
  ['shrinks', { text: '一二三四五六', overflow: 'shrink' }, [60, 22], [60, 22, 6]],
  ['has a line height of its own', { text: 'a\nb', lineHeight: 50 }, [0, 0], [10, 100, 2]],
])('a label %s', (_, settings, size, [width, height, count]) => {
  const { node } = shown(TextLabel, { size: 20, ...settings }, size);
  expect([node.width, node.height, letters().length]).toEqual([width, height, count]);
});

test('what is typed letter by letter stays where it stands', () => {
  const label = shown(TextLabel, { text: '一二三四', size: 20, alignY: 'top', overflow: 'clamp' }, [80, 44]);
  const before = letters();
  // The first four fill the width of 80, so the fifth goes to a second line. Aligned to the top,
  // the first line must not move for it.
  label.string = '一二三四五';
  t.step();
  expect(letters().slice(0, -1)).toEqual(before);
});

test('a changed label is measured once, at once when asked', () => {
  const asked: unknown[] = [];
  const remove = hooks.textLayout.add((text) => asked.push(text));
  const label = shown(TextLabel, { text: '一', size: 20 });
  // The measuring within the frame does not call the hook.
  expect([label.waiting, asked.length]).toEqual([false, 0]);
  label.string = '一二';
  // A new text is only marked as waiting; until it is measured the node keeps its old width.
  expect([label.waiting, label.node.width]).toEqual([true, 20]);
  // Measures now and not in the next frame, which is what the hook reports.
  label.layout();
  expect([label.waiting, label.node.width, asked]).toEqual([false, 40, [label]]);
  // The hook is shared by the whole engine and would go on collecting in later tests.
  remove();
});

// The pairs cover a change of digits, a digit that becomes a gap, a shorter text, mixed widths and
// a second line.
test.each([
  ['12:59', '13:00'],
  ['12:59', '1 :59'],
  ['12:59', '12:5'],
  ['1一', '2一'],
  ['a\n1', 'a\n2'],
])('after a change from %j to %j a label looks like a new one', (before, after) => {
  const settings = { size: 20, overflow: 'shrink', outline: { width: 2, color: Color.BLACK } } as const;
  const vertices = (): number[][] => t.drawn().map((item) => [...item.vertices]);
  const label = shown(TextLabel, { ...settings, text: before }, [40, 30]);
  label.text = after;
  t.step();
  // Taken before the second label is shown, because that clears the first one away.
  const changed = vertices();
  shown(TextLabel, { ...settings, text: after }, [40, 30]);
  expect(changed).toEqual(vertices());
});

test('a counter takes the size of its text back, however its node was resized', () => {
  const { node } = shown(TextLabel, { size: 20, text: '1' });
  node.width = 99;
  (node.get(TextLabel) as TextLabel).text = '2';
  t.step();
  // One digit at size 20 is 10 wide; the 99 set by hand does not outlast the new text.
  expect(node.width).toBe(10);
});

// Each line is aligned by its own width: in a box of 100 the lone third character also ends at 50
// on the right. The lines stand 30 apart, as their height says, from -15 to -45.
test('letters stand by alignment in lines of their own', () => {
  const settings = { text: '一二\n三', size: 20, lineHeight: 30, overflow: 'clamp' } as const;
  shown(TextLabel, { ...settings, alignX: 'right', alignY: 'bottom' }, [100, 100]);
  expect(letters()).toEqual(['ffffffff 10,-15,30,6', 'ffffffff 30,-15,50,6', 'ffffffff 30,-45,50,-24']);
  shown(TextLabel, { ...settings, alignX: 'left', alignY: 'top' }, [100, 100]);
  expect(letters()).toEqual(['ffffffff -50,25,-30,46', 'ffffffff -30,25,-10,46', 'ffffffff -50,-5,-30,16']);
});

test('a rich text mixes sizes, colours and pictures, and wraps them together', () => {
  const texture = new Texture();
  texture.setPicture(44, 44);
  const images = new Atlas();
  images.add('gold', new SpriteFrame(texture));
  const text = '一<color=#ff000080>二</c><size=40>三</size><img src=gold/>';
  const rich = shown(RichText, { text, size: 20, images });
  // The picture of 44 × 44 is drawn 22 wide, which gives 20 + 20 + 40 + 22 = 102.
  expect([rich.node.width, rich.node.height]).toEqual([102, 42]);
  // The third value is the half transparent red: its red is already multiplied by the alpha, so
  // both are 80.
  expect(letters().map((glyph) => glyph.split(' ')[0])).toEqual(['ffffffff', '80000080', 'ffffffff', 'ffffffff']);
  rich.maxWidth = 80;
  t.step();
  // The three characters fill the 80 exactly and the picture wraps to a line of its own, 42 + 22 =
  // 64 in all.
  expect([rich.node.width, rich.node.height]).toEqual([80, 64]);
  expect(letters().at(-1)).toBe('ffffffff -40,-32,-18,-10');
});

test('characters that were cleared away are drawn again', () => {
  const { node } = shown(TextLabel, { text: '一' });
  expect(glyphs.nextRow).toBeGreaterThan(0);
  // Empties the store of drawn characters behind the label's back. The label itself is unchanged,
  // yet the next frame has to draw its character into the store again.
  glyphs.clear();
  expect(glyphs.nextRow).toBe(0);
  t.step();
  expect([glyphs.nextRow > 0, letters().length, node.width]).toEqual([true, 1, 26]);
});
