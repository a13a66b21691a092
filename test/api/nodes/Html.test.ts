/*
 * Checks how marked-up text becomes a tree of labels, pictures and animations: where rows break,
 * how they are aligned, which style each piece gets and which events are raised. The static
 * helpers of Html write the markup, and the node parses it when it is constructed or its html is
 * set. The children are then measured directly. The logo is loaded beforehand, because pictures
 * need their size while the rows are built.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Loader } from '../../../src/api/io/Loader';
import { Html } from '../../../src/api/nodes/html/Html';
import { Label } from '../../../src/api/nodes/label/Label';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_AsyncEvent } from '../../../src/shared/enums';
import '../../../src/game/GameInterface';

const LOGO = 'images/hello/logo'; // 100 × 100

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  Loader.getTextureAsset(LOGO);
  await t.run(50);
});

/**
 * An element is either a label itself or a node that holds one as its first child.
 */
const labelOf = (node: SceneNode): Label => (node instanceof Label ? node : (node.children[0] as Label));

/** The rows, their elements side by side. Here a Latin letter is half as wide as its size. */
function rows(html: Html): string[] {
  // Elements of one row share their y, and a Map keeps the order of first insertion, so the rows
  // come out as they were laid out.
  const found = new Map<number, string[]>();
  for (const node of html.children) found.set(node.y, [...(found.get(node.y) ?? []), labelOf(node)?.text ?? 'picture']);
  return [...found.values()].map((row) => row.join('|'));
}

test('texts are cut where their row ends', () => {
  // At size 20 a Latin letter is 10 wide. Ten letters make 100, which is let into 98 but refused
  // at exactly 100, where nine remain. Closing punctuation does not open a row, joined emoji and
  // flags are not torn apart, and a single word or sign stays whole even if the limit is far too
  // small.
  const cases: [text: string, limit: number, shown: string[]][] = [
    ['abcdefghijkl', 98, ['abcdefghij', 'kl']],
    // What fits exactly is refused.
    ['abcdefghijkl', 100, ['abcdefghi', 'jkl']],
    ['abcd, fghijkl', 45, ['abcd,', ' fgh', 'ijkl']],
    ['今天天气很好。明天', 61, ['今天天', '气很好。', '明天']],
    ['ab👨‍👩‍👧🇨🇳cd', 25, ['ab', '👨‍👩‍👧', '🇨🇳', 'cd']],
    ['long', 8, ['long']],
    ['宽', 12, ['宽']],
  ];
  for (const [text, limit, shown] of cases)
    expect(rows(new Html(Html.setFontSize(text, 20), 0, 26, limit)), `${text} in ${limit}`).toEqual(shown);
  // A little too wide is squeezed in.
  const html = new Html(Html.setFontSize('abcdefghijkl', 20), 0, 26, 98);
  // The label is shrunk to the limit: 98 / 100 = 0.98.
  expect([html.children[0].width, labelOf(html.children[0]).scaleX, html.width]).toEqual([98, 0.98, 98]);
});

test('breaks leave blank rows, and rows stand where their alignment says', () => {
  const heightOf = (text: string): number => new Html(text).height;
  const one = heightOf('A');
  const heights = ['', '\\n\\nA', 'A\\nB', 'A\n\nB', 'A\n'].map(heightOf);
  // Leading breaks add nothing. Between rows lie 3, and a blank row is 26 high, so A, a blank row
  // and B make 2 * one + 2 * 3 + 26. A backslash followed by n breaks the row just as a real line
  // feed does.
  expect(heights).toEqual([0, one, 2 * one + 3, 2 * one + 6 + 26, one + 3 + 26]);

  const html = new Html('', 0, 20, 101);
  const small = Html.setValign(Html.setFontSize('b', 10), 'bottom');
  html.html = `${Html.setAlign(`aa${small}\\n`, 'right')}${Html.setAlign('cc\\n', 'center')}dd`;
  const places = html.children.map((node) => [labelOf(node).text, node.x - node.width / 2]);
  // The centred row has 101 - 20 = 81 to spare, and half of that is rounded down to 40.
  expect(places).toEqual([
    ['aa', 76],
    ['b', 95.5],
    ['cc', 40],
    ['dd', 0],
  ]);
  const [large, low] = html.children;
  // With y pointing up, the smaller letter sits lower in its row because of its bottom alignment.
  // Three rows of 22 and two gaps of 3 give the height.
  expect([low.y < large.y, html.width, html.height]).toEqual([true, 101, 3 * 22 + 6]);
});

test('tags style what lies between them, however they are written', () => {
  // Puts the visible style into one line of text, so that a mismatch shows the whole style at
  // once.
  const styleOf = (node: SceneNode): string => {
    const { text, color, sysLabel } = labelOf(node);
    const { size, outline, italic, underline } = sysLabel;
    return `${text} ${color} ${size} ${outline ? `${outline.width}${outline.color}` : '-'}${italic ? ' italic' : ''}${underline ? ' underlined' : ''}`;
  };
  // A closing tag ends its own setting and no other: after the colour has ended, c still has size
  // 30. Unknown tags stay in the text as they are, and a colour that is not a number becomes
  // black.
  const cases: [markup: string, shown: string[]][] = [
    [Html.setString('x', 0x102030, 30, 2, 0x405060, true, true), ['x #102030 30 2#405060 italic']],
    [`a${Html.setUnderline(Html.setStroke('b'), true)}`, ['a #ff00ff 26 -', 'b #ff00ff 26 3#5a2f2f underlined']],
    // Elements overlap, and a tag without a parameter means the node's own style.
    ['<color>"0xff"a<fontSize>"30"b</color>c</fontSize>d', ['a #0000ff 26 -', 'b #0000ff 30 -', 'c #ff00ff 30 -', 'd #ff00ff 26 -']],
    ['<color></color><b> 1 < 2', ['<b> 1 < 2 #ff00ff 26 -']],
    ['<bold>x</bold> say "hi" now', [' now #ff00ff 26 -']],
    ['<color>"red"x<stroke>"3"y', ['x #000000 26 -', 'y #000000 26 -']],
  ];
  for (const [markup, shown] of cases) expect(new Html(markup, 0xff00ff).children.map(styleOf), markup).toEqual(shown);
});

test('pictures and animations stand in the text and can be clicked', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const log: unknown[] = [];
  const owner = {};
  IAsync.on(E_AsyncEvent.HtmlItemCreate, owner, (_html, name) => log.push(name));
  IAsync.on(E_AsyncEvent.HtmlItemClick, owner, (_html, click, name, element) => log.push([click, name, element === html.children[0]]));
  const html = new Html('', 0, 0, 150);
  WndMgr.baseLayer.addChild(html);
  html.html = [
    Html.getImage(LOGO, 50, 0, null, 'buy', 'logo'),
    Html.setClick(Html.getSkeleton('heros/two', 'Idle', 60, 80), 'hero'),
    Html.getImage('images/nobody'),
    Html.getSkeleton('heros/two', 'Idle'),
    Html.getImage(LOGO, 0, 200),
    Html.getAnimation('ui/number', 'number', 40),
  ].join('');
  // Three of the six elements appear. A missing side follows the picture's proportions, so 50 wide
  // gives 50 high and 200 high gives 200 wide; the others lack a known picture, a size or a loaded
  // animation, and each leaves an error instead.
  expect(html.children.map(({ width, height }) => [width, height])).toEqual([
    [50, 50],
    [60, 80],
    [200, 200],
  ]);
  expect(error.mock.calls.flat()).toEqual([
    'unknown image res: src=images/nobody',
    'unknown skeleton size in html param: skeleton=true,group=heros/two,action=Idle',
    'animation must be loaded before create html: skeleton=false,group=ui/number,action=number,w=40',
  ]);
  error.mockRestore();
  // The loaded pictures are reported while the text is being set. The skeleton follows later, once
  // its data has arrived.
  expect(log.splice(0)).toEqual(['logo', '']);
  await t.run(100);
  expect(log.splice(0)).toEqual(['heros/two']);
  t.tap(html.children[0]);
  t.tap(html.children[1]);
  expect(log.splice(0)).toEqual([
    ['buy', 'logo', true],
    ['hero', 'heros/two', false],
  ]);

  // A listener may replace the text that it hears of.
  IAsync.on(E_AsyncEvent.HtmlItemCreate, owner, (node) => ((node as Html).html = 'new'));
  // The listener sets new text while the old one is still being built. What remains must be the
  // new text alone, without leftovers of the old. The new text has no picture, so it does not call
  // the listener again.
  html.html = `old${Html.getImage(LOGO)}`;
  expect(rows(html)).toEqual(['new']);
  // Without this the listener would outlive the test and overwrite other texts in the same file.
  IAsync.offCaller(owner);
  html.destroy();
});
