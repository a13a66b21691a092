/*
 * Works the controls of a ready-made scene with touches at screen positions and checks the nodes,
 * the callbacks and the drawn boxes. The engine starts once and the scene is shared, so what a
 * test changes stays changed for those after it; the comparison of the whole picture has to come
 * first. The screen is 750 × 1334 with its origin at the lower left.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Blocker, CheckBox, Color, Drawing, FillBar, type Mask, PressButton, SceneNode, Slider } from '../../../src/engine';
import { drawnText } from '../../../src/engine/render/drawList';
import { type Driver, startHeadless } from '../../../src/engine/testing';

let t: Driver;
const find = (path: string): SceneNode => t.find(`Canvas/${path}`);
beforeAll(async () => {
  t = await startHeadless({ scene: 'controls', folders: ['test/engine/ui/files'] });
  t.step();
});
afterAll(() => t.stop());

test('each control is drawn', () => {
  // Boxes read left, bottom, right, top. The knob's box has its middle at 325, which is 50 left of
  // the screen's middle and fits the slider's starting value.
  expect(drawnText(t.drawn()).split('\n')).toEqual([
    'Sprite /controls/Canvas/btn images/btn [325,942,425,992]',
    'TextLabel /controls/Canvas/btn/text "按" [362,953,388,980]',
    'Mask /controls/Canvas/list/view  [225,737,525,797]',
    'Sprite /controls/Canvas/list/view/content/slider/knob images/knob [310,752,340,782]',
    'Sprite /controls/Canvas/bar/fill images/fill [275,657,375,677]',
    'Mask /controls/Canvas/hole  [325,417,425,517]',
    'Sprite /controls/Canvas/hole/panel images/panel [275,367,475,567]',
  ]);
});

test('a button comes up again and clicks when the child under the finger is destroyed', () => {
  const node = find('btn');
  let clicks = 0;
  Object.assign(node.get(PressButton) ?? {}, { clicks: [() => clicks++] });
  const child = Object.assign(new SceneNode('badge'), { width: 20, height: 20 });
  // With a listener of its own the badge takes part in the touch, which begins on it and not on
  // the bare button.
  child.on('touch-start', () => {});
  node.addChild(child);
  t.touch('start', 375, 967);
  expect(node.scale).toBe(0.9);
  child.destroy();
  t.step();
  // The node on which the touch began is gone by now. The button must still learn of the end, or
  // it would stay at 0.9 without a click.
  t.touch('end', 375, 967);
  expect([node.scale, clicks]).toEqual([1, 1]);
});

test('a button shows the press and clicks when the finger leaves it inside', () => {
  const node = find('btn');
  const button = node.get(PressButton) as PressButton;
  let clicks = 0;
  button.clicks = [() => clicks++];
  const press = (): void => t.touch('start', 375, 967);
  // Scale, colour and the clicks so far; the count runs on through the whole test.
  const state = (): unknown[] => [node.scale, node.color.toString(), clicks];

  press();
  expect(state()).toEqual([0.9, '#ffffff', 0]);
  t.touch('end', 375, 967);
  expect(state()).toEqual([1, '#ffffff', 1]);
  press();
  // Well above the button, whose top edge is at 992: it comes up again but does not click.
  t.touch('end', 375, 1100);
  expect(state()).toEqual([1, '#ffffff', 1]);
  press();
  // Hiding the button ends the press at once. The finger that is lifted later, after the button is
  // back, must not count as a click.
  node.active = false;
  expect(state()).toEqual([1, '#ffffff', 1]);
  node.active = true;
  t.step();
  t.touch('end', 375, 967);
  expect(clicks).toBe(1);

  press();
  const cover = Object.assign(new SceneNode('cover'), { width: 2000, height: 3000 });
  cover.add(Blocker);
  find('btn').parent?.addChild(cover, 1);
  t.touch('end', 375, 967);
  // The finger is still over the button's place, but the blocker lies above it there, so the press
  // ends without a click.
  expect(state(), 'a window that has opened under the finger').toEqual([1, '#ffffff', 1]);
  cover.destroy();

  // From here on the press shows as a colour and the scale stays 1.
  button.transition = 'color';
  button.pressedColor = new Color(1, 2, 3);
  press();
  expect(state()).toEqual([1, '#010203', 1]);
  t.touch('end', 375, 967);
  button.interactable = false;
  t.tap(node);
  // The tap on the disabled button changes nothing: the second click is from the release before
  // it.
  expect(state()).toEqual([1, '#7c7c7c', 2]);
});

test('a check box changes with each click', () => {
  const box = find('check').get(CheckBox) as CheckBox;
  const told: boolean[] = [];
  box.changes.push((on: boolean) => told.push(on));
  expect(box.mark?.active).toBe(false);
  t.tap(box.node);
  expect([box.checked, box.mark?.active]).toEqual([true, true]);
  t.tap(box.node);
  // Set by code, so the mark follows but nobody is told; the list of reports stays at two.
  box.checked = true;
  expect([box.mark?.active, told]).toEqual([true, [true, false]]);
});

test('a slider follows the finger, also in a list that scrolls the same way', () => {
  const slider = find('list/view/content/slider').get(Slider) as Slider;
  const knob = slider.handle as SceneNode;
  const told: number[] = [];
  slider.changes.push((value: number) => told.push(value));
  // The way runs from -100 to 100, so a value v stands at -100 + 200 · v. Here that is 0.25.
  expect(knob.x).toBe(-50);
  const { x, y } = slider.node.toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  t.touch('move', x + 50, y);
  t.touch('move', x + 500, y);
  t.touch('end', x + 500, y);
  // The touch itself already moves the knob to the middle. The last move is far beyond the end and
  // held at 1, and lifting the finger reports nothing more.
  expect([told, slider.value, knob.x]).toEqual([[0.5, 0.75, 1], 1, 100]);
  // By the half of the knob that lies beyond the end.
  t.touch('start', x + 110, y);
  t.touch('move', x, y);
  t.touch('end', x, y);
  expect(slider.value).toBe(0.5);
  slider.value = 0.1;
  expect(knob.x).toBe(-80);
});

test('a bar is as long as its value', () => {
  const bar = find('bar').get(FillBar) as FillBar;
  const fill = bar.sprite as SceneNode;
  // Each change is added to the ones before it. The last case is therefore still reversed: half of
  // 400 is 200, measured from the right end at 100 back to -100. A value of 2 is held at the full
  // length.
  const cases: [Partial<FillBar>, [left: number, right: number]][] = [
    [{}, [-100, 0]],
    [{ value: 0 }, [-100, -100]],
    [{ value: 2 }, [-100, 100]],
    [{ reverse: true, value: 0.25 }, [50, 100]],
    [{ total: 400, value: 0.5 }, [-100, 100]],
  ];
  for (const [change, ends] of cases) {
    Object.assign(bar, change);
    expect([fill.x - fill.width / 2, fill.x + fill.width / 2], JSON.stringify(change)).toEqual(ends);
  }
});

test('a mask hides what lies outside its shape from eye and finger, a blocker what lies beneath', () => {
  const mask = find('hole').components[0] as Mask;
  let clicks = 0;
  find('under')
    .get(PressButton)
    ?.clicks.push(() => clicks++);
  // Touches a point measured from the middle of the mask and returns all clicks so far, not just
  // its own.
  const tap = (x: number, y: number): number => {
    t.touch('start', 375 + x, 467 + y);
    t.touch('end', 375 + x, 467 + y);
    return clicks;
  };
  // The panel in the hole blocks the middle. The point 45, 45 is inside the mask's 100 × 100 box
  // but about 64 from the middle, outside its shape, so that tap reaches the button beneath, as
  // does the one at 60.
  expect([tap(0, 0), tap(45, 45), tap(60, 0)]).toEqual([0, 1, 2]);
  mask.inverted = true;
  // Turned round, the mask shows the panel at 60, and the panel blocks the button there.
  expect(tap(60, 0)).toBe(2);
});

test('shapes are filled and stroked path by path', () => {
  const drawing = find('under').add(Drawing, { lineWidth: 10, fillColor: new Color(1, 2, 3) });
  const box = (): number[] | undefined => {
    t.step();
    return t.drawn().find(({ kind }) => kind === 'Drawing')?.box;
  };
  drawing.rect(0, 0, 20, 10);
  drawing.fill();
  expect(box()).toEqual([375, 467, 395, 477]);
  drawing.moveTo(0, 50);
  drawing.lineTo(30, 50);
  drawing.stroke();
  // The line of width 10 reaches 5 above its height: 467 + 50 + 5 = 522. The left edge is still
  // 375, so the rectangle filled earlier was not stroked along with it.
  expect(box()).toEqual([375, 467, 405, 522]);
  drawing.clear();
  expect(box()).toBeUndefined();
});
