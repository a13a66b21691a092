/*
 * Checks how text is broken into lines and how markup becomes styled runs, without a font or a
 * scene. Both tables put the source beside the whole expected result, so a new rule needs only a
 * new row.
 */
import { expect, test } from 'vitest';
import { escapeText, parseRichText } from '../../../src/engine/ui/richMarkup';
import { breakLines, pieces } from '../../../src/engine/ui/textFlow';

/**
 * Widths are made up: 20 for a character from U+2E80 on, 10 for others, 0 for a line break. Three
 * wide ones fill a room of 60, yet a comma may not begin a line and takes the third one down with
 * it.
 */
const wrap = (text: string, room: number): string[] =>
  breakLines(
    pieces(text).map((char) => ({ char, width: char === '\n' ? 0 : char >= '\u2e80' ? 20 : 10 })),
    room,
  ).map((line) => line.map((letter) => letter.char).join(''));

test.each<[string, number, string[]]>([
  ['一二三四五', 60, ['一二三', '四五']],
  ['一二三，四', 60, ['一二', '三，四']],
  // No character ends a paragraph alone, where the one before it can join it.
  ['一二三四五！\n六七八九十', 80, ['一二三', '四五！', '六七八', '九十']],
  ['一二三a四', 80, ['一二三a', '四']],
  ['一二三四！！！', 80, ['一二三', '四！！！']],
  ['说“好的”吧', 60, ['说“好', '的”吧']],
  ['go to town', 50, ['go to', 'town']],
  ['go  to', 20, ['go', 'to']],
  ['abcdefg', 30, ['abc', 'def', 'g']],
  ['第1000名', 50, ['第', '1000', '名']],
  ['宽', 5, ['宽']],
  ['a\r\n\nb', 100, ['a', '', 'b']],
  ['👨‍👩‍👧👍🏽🇨🇳e\u0301', 20, ['👨‍👩‍👧', '👍🏽', '🇨🇳', 'e\u0301']],
  // Words whole, the first one on the right.
  ['a שלום, עולם טוב b', 60, ['a עולם ,שלום', 'טוב b']],
  ['7 דוד12 12:30 דוד 5b', 200, ['7 5 דוד 12:30 12דודb']],
  // What somebody says stays behind his name.
  ['【世界】דוד：טוב 12', 200, ['【世界】דוד：12 טוב']],
])('%j in %i units', (text, room, lines) => {
  expect(wrap(text, room)).toEqual(lines);
});

// A run is its text, then its style unless empty, then its image. A closing tag ends the innermost
// open style, whatever it names: the closing b after an i leaves the text bold.
test.each<[string, unknown]>([
  ['a<color=#FF0000>b</c>c', [['a'], ['b', { color: 'FF0000' }], ['c']]],
  ['<size = 30><color=00ff0080>x</color></size>y', [['x', { size: 30, color: '00ff0080' }], ['y']]],
  ['<outline width=3 color=#112233>x', [['x', { outlineWidth: 3, outlineColor: '112233' }]]],
  [
    '<b>a<i>b</b>c',
    [
      ['a', { bold: true }],
      ['b', { bold: true, italic: true }],
      ['c', { bold: true }],
    ],
  ],
  ['a<br/>b<img src=gold_1/>', [['a'], ['\n'], ['b'], ['', {}, 'gold_1']]],
  ['1 < 2 <foo> 3 > 2</c>', [['1 < 2 <foo> 3 > 2']]],
  [escapeText('<color=#ff0000>&lt;'), [['<color=#ff0000>&lt;']]],
])('tags of %j', (source, pieces) => {
  expect(
    parseRichText(source).map(({ text, style, image }) => [
      text,
      ...(image || Object.keys(style).length ? [style] : []),
      ...(image ? [image] : []),
    ]),
  ).toEqual(pieces);
});
