/*
 * Sends touches and mouse events into the shared `input` and checks which nodes hear them, in
 * which order. Boxes of one size are stacked under a fresh root, and their listeners write a short
 * line for each event, such as `move button dx10`. An event starts at the front-most box that
 * listens and goes up through its parents, until a handler stops it or a list takes the drag.
 */
import { beforeEach, expect, test } from 'vitest';
import { Component, hooks, type NodeTouch, SceneNode } from '../../../src/engine';
import { TOUCH_EVENTS } from '../../../src/engine/core/NodeTouch';
import { input } from '../../../src/engine/input/Input';

const log: string[] = [];
const logged = (): string[] => log.splice(0);
let root: SceneNode;

/** A box of 100 x 100 with its lower left corner at the place. */
function box(parent: SceneNode, name: string, x: number, y = 0, listens = true): SceneNode {
  const node = Object.assign(new SceneNode(name), { x, y, width: 100, height: 100, anchorX: 0, anchorY: 0 });
  parent.addChild(node);
  if (listens) for (const type of TOUCH_EVENTS) node.on(type, (event) => say(event));
  return node;
}

/**
 * Drops the prefix `touch-` from the type and leaves out empty details, so a plain start reads
 * `start button`. The number of fingers appears from two on.
 */
function say({ type, currentTarget, dx, isClick, touches }: NodeTouch): void {
  const details = [dx ? `dx${dx}` : '', isClick ? 'click' : '', touches.length > 1 ? `${touches.length} fingers` : ''];
  log.push([type.slice(6), currentTarget.name, ...details].filter(Boolean).join(' '));
}

/**
 * Claims a drag once it has gone more than 7 along its axis. Up to then the touch belongs to what
 * lies under the finger.
 */
class List extends Component {
  override takesTouches = true;
  constructor(private readonly axis: 'x' | 'y' = 'y') {
    super();
  }
  override takesDrag(dx: number, dy: number): boolean {
    return Math.abs(this.axis === 'x' ? dx : dy) > 7;
  }
}
class Row extends List {
  constructor() {
    super('x');
  }
}

beforeEach(() => {
  log.length = 0;
  root = new SceneNode('root');
  root.setRoot(true);
  // `input` outlives the tests, so it has to be pointed at the new root each time.
  input.root = root;
});

test('a press, a slip and a tap on nothing', () => {
  box(root, 'panel', 0);
  // It covers the panel exactly and was added later, so it is in front and gets the touch. The
  // panel is no parent of it and hears nothing.
  const button = box(root, 'button', 0);
  const interrupt = (): void => {
    input.start(0, 5, 5);
    input.endAll();
  };
  const cases: [string, boolean, () => void, string[]][] = [
    ['click', true, () => press(50, 50, 60, 50), ['start button', 'move button dx10', 'end button click']],
    ['lifted outside', true, () => press(50, 50, 150, 50), ['start button', 'move button dx100', 'end button']],
    ['beside everything', true, () => press(150, 50, 50, 50), []],
    ['in front, but inactive', false, () => press(50, 50, 50, 50), ['start panel', 'move panel', 'end panel click']],
    ['interrupted', false, interrupt, ['start panel', 'end panel']],
  ];
  for (const [name, isButtonActive, act, expected] of cases) {
    button.active = isButtonActive;
    act();
    expect(logged(), name).toEqual(expected);
  }
  expect(input.held).toBe(0);
});

function press(x: number, y: number, toX: number, toY: number): void {
  input.start(0, x, y);
  input.move(0, toX, toY);
  input.end(0, toX, toY);
}

test('a drag goes to the innermost list along its axis, and the button under the finger is cancelled', () => {
  const outer = box(root, 'outer', 0);
  outer.add(List);
  const row = box(outer, 'row', 0);
  row.add(Row);
  const button = box(row, 'button', 0);
  input.start(0, 50, 50);
  // Taken off in the middle of a touch: the button still gets the moves, and in the press further
  // down it logs a cancel but no start.
  button.off('touch-start');
  logged();
  // 5 is too short for either list, so the move goes up from the button as usual.
  input.move(0, 55, 50);
  expect(logged()).toEqual(['move button dx5', 'move row dx5', 'move outer dx5']);
  // Now 10 upwards but only 5 sideways: `row` does not take it, `outer` does. All three hear a
  // cancel before the drag goes on at `outer`.
  input.move(0, 55, 60);
  expect(logged()).toEqual(['cancel button', 'cancel row', 'cancel outer', 'move outer']);
  // The drag stays with its list, although it now goes 40 along the other axis.
  input.move(0, 95, 60);
  input.end(0, 95, 60);
  expect(logged()).toEqual(['move outer dx40', 'end outer']);

  // This time 10 sideways suits `row`, and the moves still go up from there to `outer`.
  press(50, 50, 60, 50);
  expect(logged()).toEqual([
    'start row',
    'start outer',
    'cancel button',
    'cancel row',
    'cancel outer',
    'move row dx10',
    'move outer dx10',
    'end row',
    'end outer',
  ]);
});

test('two fingers, on one target and through a joystick', () => {
  const hero = box(root, 'hero', 0);
  const stick = box(root, 'stick', 0);
  // Lets touches through to what lies behind, so the hero hears them after the stick, though it is
  // not its parent.
  stick.passTouches = true;
  input.start(1, 10, 10);
  expect(logged()).toEqual(['start stick', 'start hero']);
  input.start(2, 20, 20);
  input.move(2, 30, 20);
  expect(logged()).toEqual(['start stick 2 fingers', 'start hero 2 fingers', 'move stick dx10 2 fingers', 'move hero dx10 2 fingers']);
  hero.active = false;
  // Ends the touches on nodes that have become inactive, one for each finger. The stick is still
  // active, so both fingers stay held.
  input.endHidden();
  expect([logged(), input.held]).toEqual([['end hero', 'end hero'], 2]);
  input.end(1, 10, 10);
  input.end(2, 10, 10);
  expect(logged()).toEqual(['end stick click', 'end stick click']);
});

test('handlers may stop a touch or destroy its target', () => {
  const panel = box(root, 'panel', 0);
  const button = box(panel, 'button', 0);
  const remove = hooks.touch.add(({ target }) => log.push(`hook ${target.name}`));
  const stop = (event: NodeTouch): void => event.stop();
  // Stopping the start keeps it from the panel. The move that follows is a new event and reaches
  // the panel again.
  button.on('touch-start', stop);
  input.start(0, 10, 10);
  expect(logged()).toEqual(['hook button', 'start button']);
  button.on('touch-end', () => button.destroy());
  input.move(0, 20, 10);
  expect(logged()).toEqual(['hook button', 'move button dx10', 'move panel dx10']);
  // With its target destroyed the touch goes silent: neither the panel nor the hook hears the rest
  // of it.
  button.destroy();
  input.move(0, 30, 10);
  input.end(0, 30, 10);
  expect(logged()).toEqual([]);
  remove();
});

test('the mouse speaks to the front-most listener, and the wheel to what lies around it', () => {
  // Has no touch listeners of its own, so presses show up at the cell, while wheel and mouse
  // events show up here.
  const list = box(root, 'list', 0, 0, false);
  box(list, 'cell', 0);
  const hear = (name: string) => (): number => log.push(name);
  list.on('wheel', ({ delta }) => log.push(`wheel ${delta}`));
  list.on('mouse-enter', hear('enter'));
  list.on('mouse-leave', hear('leave'));
  const mouse = { id: 0, isMouse: true, button: 0, delta: 0 };
  // `take` gets places as the screen counts them: y 1324 falls on a box that reaches from 0 to 100
  // in the scene.
  input.take({ ...mouse, kind: 'wheel', x: 10, y: 1324, delta: 1 });
  input.take({ ...mouse, kind: 'move', x: 10, y: 1324 });
  // Moving on within the box brings no second `enter`. The `leave` comes with the jump to 500.
  input.take({ ...mouse, kind: 'move', x: 20, y: 1324 });
  input.take({ ...mouse, kind: 'move', x: 500, y: 1324 });
  input.take({ ...mouse, kind: 'down', x: 20, y: 1324 });
  input.take({ ...mouse, kind: 'up', x: 20, y: 1324 });
  expect(logged()).toEqual(['wheel 1', 'enter', 'leave', 'start cell', 'end cell click']);
});
