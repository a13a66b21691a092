/*
 * Checks the two controls that put an element of the page over the picture: the edit box and the
 * web frame. The headless platform's surface stands in for the page, so the tests read the
 * element's settings from it and call its callbacks as a player's typing would. Each test starts
 * an engine of its own and stops it at the end. The screen is 1500 × 2668, twice the scene's
 * units.
 */
import { expect, test } from 'vitest';
import { EditBox, TextLabel, WebFrame } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';

test('an edit box takes what the player types while an element of the page lies over it', async () => {
  const t = await startHeadless({ scene: 'form', folders: ['test/engine/ui/files'], screen: { width: 1500, height: 2668 } });
  const { surface } = t.platform;
  const log: string[] = [];
  const name = t.find('Canvas/name').get(EditBox) as EditBox;
  const password = t.find('Canvas/password').get(EditBox) as EditBox;
  for (const box of [name, password]) box.events.push((event: string) => log.push(`${box.node.name} ${event} ${box.text}`));
  const seen = (): (string | undefined)[] => {
    t.step();
    return t.drawn().map(({ text }) => text);
  };
  expect(seen()).toEqual(['请输入名字', '密码']);

  t.tap(name.node);
  expect(surface.input).toMatchObject({ text: '', maxLength: 6, password: false });
  // Seven characters where six are allowed: the box itself cuts the text, as the log below shows.
  surface.input?.onChange('一二三四五六七');
  // The element shows the text now.
  expect(seen()).toEqual(['密码']);
  // Moving to the other box ends the first one, whose end is reported before the new beginning.
  t.tap(password.node);
  expect(surface.input).toMatchObject({ password: true, fontSize: 0.5, color: '#5a2f2f', align: 'left' });
  surface.input?.onChange('a👍');
  surface.input?.onEnd('Enter');
  // The thumb counts as one character although it takes two units of the string, so there are two
  // dots.
  expect([seen(), surface.input]).toEqual([['一二三四五六', '●●'], null]);
  // Emptied while it is compared, so that the log below starts afresh.
  expect(log.splice(0)).toEqual([
    'name begin ',
    'name change 一二三四五六',
    'name end 一二三四五六',
    'password begin ',
    'password change a👍',
    'password end a👍',
    'password Enter a👍',
  ]);

  // Code may correct what was typed; that is no change by the player.
  name.events.push((event: string, box: EditBox) => event === 'change' && (box.text = box.text.replace('坏', '*')));
  // The listeners run in the order they were added: the log still sees what was typed, then the
  // correction is made.
  name.type('坏人');
  expect([name.text, surface.input?.text]).toEqual(['*人', '一二三四五六']);
  name.node.active = false;
  // Hiding the node closes the element and ends the input. The correction did not cause a second
  // change.
  expect([surface.input, log]).toEqual([null, ['name begin 一二三四五六', 'name change 坏人', 'name end *人']]);
  name.node.active = true;
  name.text = '';
  expect(name.label?.get(TextLabel)?.text).toBe('');
  expect(seen()[0]).toBe('请输入名字');
  t.stop();
});

test('a web frame follows its node and closes with it', async () => {
  const t = await startHeadless({ scene: 'form', folders: ['test/engine/ui/files'], screen: { width: 1500, height: 2668 } });
  const places: unknown[] = [];
  // Records each placing and closing instead of showing a page.
  t.platform.surface.webFrame = (url) => ({ place: (...box) => places.push([url, ...box]), close: () => places.push('closed') });
  const frame = t.find('Canvas/page').get(WebFrame) as WebFrame;
  frame.url = 'https://example.com/';
  frame.node.x = 50;
  places.length = 0;
  t.step();
  // The box is in pixels of the screen: x 50 puts the middle at 750 + 2 · 50 = 850, and 600 wide
  // begins at 550.
  expect(places).toEqual([['https://example.com/', 550, 1534, 600, 800]]);
  frame.node.active = false;
  t.step();
  expect(places.slice(1)).toEqual(['closed']);
  t.stop();
});
