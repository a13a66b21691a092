/*
 * Checks the size, outline and cache mode of labels and rich texts, and how their characters fill
 * a shared sheet. Every test gets a fresh `top` node in the canvas, but the sheet and the settings
 * of `LabelUtils` outlive it. Sizes are often read after a step or a layout, and the sheet is
 * watched over several frames, because it is filled and cleared while the scene runs.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Label } from '../../../src/api/nodes/label/Label';
import { LabelUtils } from '../../../src/api/nodes/label/LabelUtils';
import { MyNode } from '../../../src/api/nodes/MyNode';
import { assign } from '../../../src/api/utils/assign';
import { app, glyphs, RichText } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

let t: Awaited<ReturnType<typeof startHeadless>>;
let top: MyNode;

beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  for (let i = 0; i < 5; i++) t.step();
});
beforeEach(() => {
  // Removes the texts of the test before, which would otherwise go on taking room in the sheet.
  top?.destroy();
  top = new MyNode();
  app.scene?.canvas.addChild(top);
});

test('a label has the usual size and outline where none is given', () => {
  // A size of 0 stands for the usual 26, and the outline of width 3 gets the usual colour as none
  // is given.
  const label = new Label('数字', 0, 0, 3);
  expect([`${label.color}`, label.sysLabel.size, label.sysLabel.outline?.width, `${label.sysLabel.outline?.color}`]).toEqual([
    '#000000',
    26,
    3,
    '#5a2f2f',
  ]);
  // Here 0 is a colour, black, and must not be taken for a missing one.
  label.setStroke(3, 0);
  expect(`${label.sysLabel.outline?.color}`).toBe('#000000');
  label.setStroke(0);
  label.sysLabel.bold = true;
  label.sysLabel.layout();
  // Two characters of 26 make 52. A stroke of 0 removes the outline, and bold set on the inner
  // label, past the `Label`, does not last.
  expect([label.width, label.height, label.sysLabel.outline, label.sysLabel.bold]).toEqual([52, 28, null, false]);
});

test('a rich text is as wide as its words, up to a limit', () => {
  const text = top.add(RichText, { text: '短', maxWidth: 260 });
  LabelUtils.resetRichTextWidth(text);
  const widthOf = (words: string): number => {
    text.text = words;
    t.step();
    return top.width;
  };
  // Thirteen characters of 26 would need 338, so the limit of 260 holds.
  expect([widthOf('短'), widthOf('一二三四五六七八九十一二三')]).toEqual([26, 260]);
  LabelUtils.resetRichTextWidth(text, 100);
  // A call without a limit keeps the last one. Within 100 there is room for three characters, 78,
  // as a fourth would make 104.
  LabelUtils.resetRichTextWidth(text);
  expect(widthOf('一二三四五六七八九十一二三')).toBe(78);
});

test('characters of invisible texts are drawn ahead, unless somebody needs the time', () => {
  glyphs.clear();
  const label = new Label('渐显');
  label.opacity = 0;
  let isBusy = true;
  // Drawing ahead pauses while the function returns true. It is registered under a name, and the
  // call without a function at the end takes it away again.
  LabelUtils.updateH5WxGameLabelByPreGenerateStop('battle', () => isBusy);
  top.addChild(label);
  for (let i = 0; i < 3; i++) t.step();
  expect(glyphs.nextRow).toBe(0);
  isBusy = false;
  t.step();
  expect(glyphs.nextRow).toBeGreaterThan(0);
  LabelUtils.updateH5WxGameLabelByPreGenerateStop('battle');
});

test('the sheet of characters is cleared before it is full, but not again and again for one screen', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const clear = vi.spyOn(glyphs, 'clear');
  /** A label of so many rows of the sheet, each filled by characters nobody else has. */
  const fill = (rows: number, first: number): Label => {
    // Nine characters fill a row at size 200. Different values of `first` give ranges that do not
    // overlap, so no character is found in the sheet already.
    const words = Array.from({ length: rows * 9 }, (_, i) => String.fromCodePoint(0x4e00 + first + i)).join('');
    const label = new Label(words, 0xffffff, 200);
    top.addChild(label);
    return label;
  };
  const old = fill(5, 0);
  t.step();
  expect(LabelUtils.getCharCacheImageUseRatio()).toBeLessThan(0.9);
  old.destroy();
  // Five more rows would pass the limit of 0.9. The old label is gone, so after one clear there is
  // room enough.
  fill(5, 1000);
  for (let i = 0; i < 5; i++) t.step();
  expect(clear).toHaveBeenCalledTimes(1);
  expect(log).toHaveBeenCalledWith(expect.stringContaining(', clear char cache.'));
  // Ten rows pass the limit by themselves. Clearing again could not help, so 20 frames may bring
  // one clear and no more.
  fill(10, 2000);
  for (let i = 0; i < 20; i++) t.step();
  expect(LabelUtils.getCharCacheImageUseRatio()).toBeGreaterThan(0.9);
  expect(clear).toHaveBeenCalledTimes(2);
  log.mockRestore();
});

test('a label tells its subclass of changes of size, and an underline chooses the cache unless that is locked', () => {
  let changes = 0;
  class Counting extends Label {
    protected override updateSize(): void {
      changes++;
    }
  }
  const label = new Counting('字');
  const cases: [change: () => unknown, told: number][] = [
    [() => assign(label, { text: '字', fontSize: 0, font: '', bold: 1 as unknown as boolean, italic: true }), 0],
    [() => assign(label, { text: '文字', fontSize: 40, font: 'Serif', bold: true }), 4],
    [() => label.setStroke(3), 1],
    [() => label.setStroke(3, 0x123456), 0],
    [() => Label.setUnderLineEnable(label, true), 1],
  ];
  for (const [change, told] of cases) {
    // Also drops the calls made while the label was constructed.
    changes = 0;
    change();
    expect(changes, `${change}`).toBe(told);
  }
  expect([label.stroke, label.strokeColor, label.sysLabel.cache]).toEqual([3, 0x123456, 'bitmap']);
  top.addChild(label);
  LabelUtils.updateAllLabelRenderData(top);
  // Two characters of 40 and an outline of 3 on both sides: 80 + 6 = 86.
  expect([label.width, label.height, label.bold, label.sysLabel.cache]).toEqual([86, 48, false, 'char']);
  // The second argument locks the mode, so switching the underline off leaves it at 'none'. A node
  // that is no label is refused with false.
  label.setCacheMode('none', true);
  label.underline = false;
  expect([label.underline, label.sysLabel.cache, Label.setUnderLineEnable(top, true)]).toEqual([false, 'none', false]);
});

test('after a clear the texts are uncached for two frames, in which no other clear begins', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const text = top.add(RichText, { text: '字' });
  LabelUtils.updateCacheMode(top, 'bitmap');
  const modes = [text.cache];
  for (let i = 0; i < 2; i++) {
    // The second call falls into the frames after the first clear and does nothing, which the
    // single line in the log shows.
    LabelUtils.clearCharCache();
    t.step();
    modes.push(text.cache);
  }
  expect([modes, log.mock.calls.length]).toEqual([['bitmap', 'none', 'char'], 1]);
  log.mockRestore();
});
