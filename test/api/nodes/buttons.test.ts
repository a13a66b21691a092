/*
 * Sends touches to buttons in a headless engine and checks which callbacks run, in what order, and
 * what sounds and pictures follow. Callbacks made by `note` write words into the shared `log`, and
 * `logged` reads and empties it, so each check sees just what happened since the one before. Every
 * test starts with a fresh `top`, to which `put` adds nodes of 100 × 100.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { AudioMgr } from '../../../src/api/audio/AudioMgr';
import { IAsync } from '../../../src/api/event/IAsync';
import { Button, Event_Button_Touch } from '../../../src/api/nodes/button/Button';
import { ColorButton } from '../../../src/api/nodes/button/ColorButton';
import { ComColorMaskComponent } from '../../../src/api/nodes/button/ComColorMaskComponent';
import { ComEventHandler } from '../../../src/api/nodes/button/ComEventHandler';
import { SpriteButton } from '../../../src/api/nodes/button/SpriteButton';
import { TouchEventCtrl } from '../../../src/api/nodes/button/TouchEventCtrl';
import { TransmitTouch } from '../../../src/api/nodes/button/TransmitTouch';
import { MyNode } from '../../../src/api/nodes/MyNode';
import { assign } from '../../../src/api/utils/assign';
import { Handler } from '../../../src/api/utils/Handler';
import { app, MAX_Z, Mask, PressButton, type SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

let t: Awaited<ReturnType<typeof startHeadless>>;
let top: MyNode;
const log: string[] = [];
/**
 * `splice` returns the words and removes them in one go; a check that left them would spoil the
 * next one.
 */
const logged = (): string[] => log.splice(0);
const note = (word: string) => () => void log.push(word);

beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
});
beforeEach(() => {
  // Destroying the old node takes the buttons of the previous test along, so they can't catch
  // touches of the next.
  top?.destroy();
  top = new MyNode();
  // The highest order puts the test nodes over whatever the scene itself has, so that touches
  // arrive at them.
  app.scene?.canvas.addChild(top, MAX_Z);
});

function put<T extends SceneNode>(node: T, x = 0): T {
  node.width = node.height = 100;
  node.x = x;
  top.addChild(node);
  return node;
}

test('all callbacks of a node run; a click begins and ends on it; every phase is announced', () => {
  const node = put(new MyNode());
  const { x, y } = node.toWorld({ x: 0, y: 0 });
  // Announcements reach every listener, whichever button they concern; a foreign one would appear
  // as "other".
  IAsync.on(Event_Button_Touch, top, (phase, button) => void log.push(button === node ? `[${phase}]` : 'other'));
  Button.addDefaultListener(node, note('one'));
  Button.addDefaultListener(node, note('two'), 'none', note('start'), note('move'), note('end'), note('cancel'));
  t.touch('start', x, y);
  t.touch('move', x + 90, y);
  // 90 is outside the node, whose half width is 50. The touch still ends there as "end" and not as
  // "cancel", but there is no click.
  t.touch('end', x + 90, y);
  expect(logged()).toEqual(['[start]', 'start', '[move]', 'move', '[end]', 'end']);
  t.tap(node);
  // The announcement of the click comes before both callbacks, and those run in the order in which
  // they were added.
  expect(logged()).toEqual(['[start]', 'start', '[end]', 'end', '[click]', 'one', 'two']);
  // Setting replaces everything added before, the callbacks for start and end included.
  Button.setDefaultListener(node, note('three'));
  t.tap(node);
  expect(logged()).toEqual(['[start]', '[end]', '[click]', 'three']);
  Button.removeDefaultListener(node);
  t.tap(node);
  expect(logged()).toEqual([]);
});

test('one finger clicks one button: the innermost that has a use; a second finger clicks nothing', () => {
  const row = put(new MyNode());
  row.width = 600;
  const add = (parent: SceneNode, name: string, x: number): MyNode => {
    const node = assign(new MyNode(), { name, x, width: 50, height: 50 });
    parent.addChild(node);
    return node;
  };
  Button.addDefaultListener(row, note('row'), 'scale', note('row start'));
  const inner = add(row, 'inner', 0);
  Button.addDefaultListener(inner, note('inner'));
  const idle = add(row, 'idle', 100);
  // A listener without callbacks makes the node a button that has no use, so its clicks go to the
  // row.
  Button.addDefaultListener(idle);
  const off = add(row, 'off', -100);
  Button.addDefaultListener(off, note('off'));
  // Unlike `idle`, a button that is switched off swallows the click: the row hears the start, but
  // isn't clicked.
  (off.get(PressButton) as PressButton).interactable = false;
  // Beside its parent's box, as the controls of a plot are.
  const beside = add(inner, 'beside', 200);
  Button.addDefaultListener(beside, note('beside'));
  const at = (node: SceneNode, dx = 0) => node.toWorld({ x: dx, y: 0 });
  const press = (from: { x: number; y: number }, to = from): void => {
    t.touch('start', from.x, from.y);
    t.touch('end', to.x, to.y);
  };
  // The start callback of the row runs for every touch in it, even if an inner button gets the
  // click. When a touch slides, the button with a use at its beginning must be the one at its end:
  // from `idle` to the rest both are the row, from `inner` they differ.
  const cases: [string, () => void, string[]][] = [
    ['inner', () => press(at(inner)), ['row start', 'inner']],
    ['without a use', () => press(at(idle)), ['row start', 'row']],
    ['switched off', () => press(at(off)), ['row start']],
    ['beside', () => press(at(beside)), ['row start', 'beside']],
    ['the outermost edge', () => press(at(row, 298)), ['row start', 'row']],
    ['from a picture to the rest', () => press(at(idle), at(row, 250)), ['row start', 'row']],
    ['from the inner one to the rest', () => press(at(inner), at(row, 250)), ['row start']],
    [
      'two fingers',
      () => {
        const { x, y } = at(inner);
        t.touch('start', x, y, 1);
        t.touch('start', x, y, 2);
        // The second finger is lifted first and clicks nothing; the first one still gets its click
        // afterwards.
        t.touch('end', x, y, 2);
        t.touch('end', x, y, 1);
      },
      ['row start', 'row start', 'inner'],
    ],
  ];
  for (const [name, act, expected] of cases) {
    act();
    expect(logged(), name).toEqual(expected);
  }
});

test('a click sounds one frame later, unless its callback had a sound of its own', () => {
  const play = vi.spyOn(AudioMgr, 'playEffect');
  for (const [onClick, sounds] of [
    [() => {}, 1],
    [() => AudioMgr.doNotPlayDefClickEffect(), 0],
  ] as const) {
    const node = put(new MyNode());
    Button.addDefaultListener(node, onClick);
    t.tap(node);
    // Nothing may sound during the tap itself, because the callback must have its chance to
    // suppress the default sound.
    expect(play).not.toHaveBeenCalled();
    // More steps than the sound needs, so that a repeated one would be counted as well.
    for (let i = 0; i < 3; i++) t.step();
    expect(play).toHaveBeenCalledTimes(sounds);
    play.mockClear();
    node.destroy();
  }
  play.mockRestore();
});

test('the beginnings and ends of touches are counted, one on the same node again is not', () => {
  const [a, b] = [put(new MyNode()), put(new MyNode(), 200)];
  for (const node of [a, b]) Button.addDefaultListener(node);
  const press = (node: SceneNode, id: number): void => {
    const { x, y } = node.toWorld({ x: 0, y: 0 });
    t.touch('start', x, y, id);
  };
  // With the same node, the start of finger 0 and its end make 2. With another node the second
  // start counts too, which makes 3.
  for (const [second, count] of [
    [a, 2],
    [b, 3],
  ] as const) {
    const before = TouchEventCtrl.touchEventIndexInc;
    press(a, 0);
    press(second, 1);
    expect(TouchEventCtrl.inTouching).toBe(true);
    t.touch('end', 0, 0, 0);
    expect(TouchEventCtrl.touchEventIndexInc - before).toBe(count);
    // This end comes after the count was read, so it isn't in the numbers; `before` is read anew
    // in each round.
    t.touch('end', 0, 0, 1);
  }
  expect(TouchEventCtrl.inTouching).toBe(false);
});

test('picture buttons show the press by colour or by picture, and call owners that live', async () => {
  const color = put(new ColorButton('images/hello/logo', 0, 0xff0000));
  const sprite = put(new SpriteButton('images/common/btn/green', 'images/common/btn/red'), 200);
  await t.run(100);
  expect([`${color.sysButton.pressedColor}`, `${color.color}`]).toEqual(['#6d6969', '#ff0000']);
  sprite.addClickEvent(top, () => {});
  // The second picture is loaded by now.
  const late = put(new SpriteButton('images/common/btn/green', 'images/common/btn/red'), -200);
  await t.run(100);
  late.addClickEvent(top, () => {});
  const shown: (string | undefined)[] = [];
  for (const button of [sprite, late]) {
    const { x, y } = button.toWorld({ x: 0, y: 0 });
    t.touch('start', x, y);
    shown.push(button.sysImage.frame?.path);
    t.touch('end', x, y);
    shown.push(button.sysImage.frame?.path);
  }
  // Two entries for each button, pressed and released: `sprite`, which got its click event
  // earlier, stays green, while `late` turns red and back.
  expect(shown).toEqual(['images/common/btn/green', 'images/common/btn/green', 'images/common/btn/red', 'images/common/btn/green']);

  const owner = new MyNode();
  color.addClickEvent(owner, (word: string) => note(word)(), 'bound');
  t.tap(color);
  // The callback belongs to `owner`, so the second tap logs nothing once that is destroyed.
  owner.destroy();
  t.tap(color);
  expect(logged()).toEqual(['bound']);
});

test('components of prefabs: touches go through, links call handlers, large round masks stay round', () => {
  const below = put(new MyNode());
  Button.addDefaultListener(below, note('below'));
  const above = put(new MyNode());
  above.add(TransmitTouch, { clickEvents: [note('above')] });
  const button = put(new Button(''), 200);
  // `note(word)()` returns undefined, so the negation is true and the handler returns `isLast`.
  const handled = (word: string, isLast: boolean): Handler => Handler.create(top, () => !note(word)() && isLast, null, false);
  button.sysButton.clicks.push(
    ComEventHandler.create(button, handled('once', true)),
    ComEventHandler.create(button, handled('always', false)),
  );
  // `above` lies exactly over `below`; one tap reaches both, the upper one first.
  t.tap(above);
  t.tap(button);
  t.tap(button);
  expect(logged()).toEqual(['above', 'below', 'once', 'always', 'always']);

  const round = put(new MyNode());
  const mask = round.add(Mask, { shape: 'ellipse' });
  round.add(ComColorMaskComponent);
  // The size changes after the component was added and no frame passes before the check, so the
  // segments have to follow without one.
  round.width = round.height = 720;
  expect(mask.segments).toBe(128);
});
