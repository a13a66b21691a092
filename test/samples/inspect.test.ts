/*
 * Builds small scenes in an open window and checks that `findProblems` lists exactly the expected
 * complaints for each of them. Helpers put single nodes into a parent, and those that return the
 * new node can be nested. The table pairs a builder with its complaints; an empty list stands for
 * a layout that resembles a fault but is meant so. All cases share one headless game, so each
 * closes its window and waits before the next is built.
 */
import { expect, test } from 'vitest';
import { Button } from '../../src/api/nodes/button/Button';
import { Image9 } from '../../src/api/nodes/Image9';
import { Label } from '../../src/api/nodes/label/Label';
import { MyImage } from '../../src/api/nodes/MyImage';
import { Wnd } from '../../src/api/nodes/wnd/Wnd';
import { animate, Color, Mask, SceneNode } from '../../src/engine';
import { startHeadless } from '../../src/engine/testing';
import '../../src/game/GameInterface';
import { findProblems, notePlaces } from '../../src/samples/inspect';

/**
 * The settings are assigned before the node joins its parent, and the node comes back with its own
 * type, so that calls can nest as in `words(plate(wnd, 100))`.
 */
function add<T extends SceneNode>(parent: SceneNode, node: T, settings: Partial<SceneNode> = {}): T {
  parent.addChild(Object.assign(node, settings));
  return node;
}
/**
 * Six full-width characters at size 30 take about 180 units, clearly more than the plate of 100 or
 * the coin of 80 they are put on below.
 */
const words = (parent: SceneNode, settings?: Partial<SceneNode>): Label => add(parent, new Label('一二三四五六', 0xffffff, 30), settings);
const plate = (parent: SceneNode, width: number): Image9 => add(parent, new Image9('images/common/bg/panel', width, 200));
const outlined = (parent: SceneNode): void => {
  add(parent, new Label('一二', 0xffffff, 20)).sysLabel.outline = { width: 2, color: Color.BLACK };
};
/**
 * With the height fixed at 80 the width alone decides the shape: 80 passes as round, 130 counts as
 * stretched.
 */
const coin = (parent: SceneNode, width: number): MyImage => add(parent, new MyImage('images/common/icon/coin'), { width, height: 80 });
const picture = (parent: SceneNode, width: number, height: number): MyImage =>
  add(parent, new MyImage('images/uis/street/business'), { width, height });
const view = (parent: SceneNode): SceneNode => {
  const node = add(parent, new SceneNode(), { width: 400, height: 300 });
  node.add(Mask);
  return node;
};
function button(parent: SceneNode, name: string, width = 80): void {
  // The listener does nothing; it is there so that the image counts as a button.
  Button.addDefaultListener(add(parent, new MyImage('images/common/btn/close'), { name, width, height: 80 }), () => {});
}

/**
 * Complaints are compared in the order found, and one entry is needed for each finding, even if
 * two are of the same kind.
 */
const CASES: [what: string, build: (wnd: Wnd) => unknown, complaints: string[]][] = [
  ['words wider than their plate', (wnd) => words(plate(wnd, 100)), ['text leaves its box']],
  ['a caption wider than its icon', (wnd) => words(coin(wnd, 80), { y: -30 }), []],
  ['words at the edge', (wnd) => words(wnd, { x: 370 }), ['text leaves the screen']],
  ['words at the edge of a large map', (wnd) => words(add(wnd, new SceneNode(), { width: 2000 }), { x: 370 }), []],
  [
    'words in a layer above a large map',
    (wnd) => {
      // The wide node and the words sit in separate layers under one scene, so the words have no
      // wide parent of their own. The map in the neighbouring layer has to be enough for them to
      // be accepted at x = 370.
      const scene = add(wnd, new SceneNode());
      add(add(scene, new SceneNode()), new SceneNode(), { width: 2000 });
      words(add(scene, new SceneNode()), { x: 370 });
    },
    [],
  ],
  ['tiny words', (wnd) => add(wnd, new Label('一二', 0xffffff, 12)), ['small text']],
  ['outlined words on light ground', (wnd) => outlined(plate(wnd, 300)), ['outline on light ground']],
  [
    'a tall sheet with one line',
    (wnd) => words(add(wnd, new Image9('images/common/bg/panel', 600, 900)), { y: 300 }),
    ['empty lower half'],
  ],
  ['words on words', (wnd) => [words(wnd), words(wnd)], ['texts over each other']],
  ['words that pass by', (wnd) => [words(wnd), animate(words(wnd), [{ by: { x: 200 }, in: 2 }])], []],
  ['an oval coin', (wnd) => coin(wnd, 130), ['stretched']],
  ['a narrow button', (wnd) => button(wnd, 'close', 30), ['tiny button']],
  ['a button on a button', (wnd) => [button(wnd, 'yes'), button(wnd, 'no')], ['covered button']],
  ['a background for a narrower screen', (wnd) => picture(wnd, 600, 1600), ['cut off']],
  ['a background for this screen', (wnd) => picture(wnd, 750, 1600), []],
  ['a photo', (wnd) => picture(wnd, 600, 400), []],
  ['a list that ends in mid-page', (wnd) => plate(view(wnd), 500), ['cut off']],
  ['a list that ends with its frame', (wnd) => plate(view(plate(wnd, 420)), 500), []],
  ['a button behind a panel', (wnd) => [button(wnd, 'yes'), button(plate(wnd, 600), 'no')], []],
  ['a button behind a list that dropped down', (wnd) => [button(wnd, 'yes'), button(plate(wnd, 200), 'no')], []],
];

test('what a player would stumble over is listed, and what is meant so is not', async () => {
  const t = await startHeadless({ scene: 'game' });
  t.step();
  for (const [what, build, complaints] of CASES) {
    const wnd = Wnd.open();
    build(wnd);
    await t.run(1000);
    // The places are noted a little before the search. The words that pass by move 200 units in 2
    // s, so after the first 1000 ms they are still under way and change their place during these
    // 100 ms, unlike words that stand on each other.
    notePlaces();
    await t.run(100);
    const found = findProblems().map((problem) => problem.split(':')[0]);
    expect(found, what).toEqual(complaints);
    wnd.close();
    // Gives the closed window time to go, so that it cannot add complaints to the next case.
    await t.run(1000);
  }
});
