/*
 * Checks the order of work within a frame and the life of components in it, from load to end,
 * together with the pace of frames and the figures shown about them. Most tests start the `hello`
 * scene, add nodes to its canvas and step by hand. What happens goes into one shared log, which
 * `logged` returns and empties, so each check sees only what came since the last one.
 */
import { expect, test } from 'vitest';
import { app, Component, hooks, registerComponent, SceneNode, TextLabel } from '../../src/engine';
import { frameSteps } from '../../src/engine/core/frame';
import { input } from '../../src/engine/input/Input';
import { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../src/engine/platform/platform';
import { startHeadless } from '../../src/engine/testing';

const log: string[] = [];
const logged = (): string[] => log.splice(0);

class Probe extends Component {
  label = 'probe';
  /**
   * The callbacks read `label` when they are called, so a label handed to `add` shows up in what
   * they log.
   */
  override onLoad = (): void => this.say('load');
  override onShow = (): void => this.say('show');
  override start = (): void => this.say('start');
  override update = (): void => this.say('update');
  override onHide = (): void => this.say('hide');
  override onEnd = (): void => this.say('end');

  private say(what: string): void {
    log.push(`${this.label} ${what}`);
  }
}
registerComponent('Probe', Probe);

const scene = (): SceneNode => app.scene?.canvas ?? new SceneNode();

test('a frame runs its steps in order, and components with them', async () => {
  const t = await startHeadless({ scene: 'hello' });
  // Keeps the real steps. `frameSteps` is shared and gets logging wrappers below, so it must be
  // put back at the end of the test.
  const steps = { ...frameSteps };
  for (const [name, step] of Object.entries(steps))
    Object.assign(frameSteps, {
      [name]: (dt: number) => {
        log.push(name);
        step(dt);
      },
    });
  const node = new SceneNode('a');
  const child = new SceneNode('b');
  node.addChild(child);
  child.add(Probe, { label: 'child' });
  node.add(Probe, { label: 'node' });
  node.on('child-reorder', () => log.push('sorted'));
  const removeEnd = app.frameEnd.add(() => log.push('end'));
  // Adding components to a loose tree calls nothing. They wake when the tree enters the scene.
  expect(logged()).toEqual([]);
  scene().addChild(node);
  // The whole tree is loaded, parents first, before any of it is shown.
  expect(logged()).toEqual(['node load', 'child load', 'node show', 'child show']);

  t.step();
  const arranged = ['text', 'layout', 'align'];
  const before = ['answers', 'motions', 'clips', 'frames', 'bones', 'scrolls', 'physics'];
  // Children are sorted after the updates, and the three arranging steps then run twice in a row
  // before anything is drawn.
  const after = ['sorted', ...arranged, ...arranged, 'scrollRequests', 'draw', 'end'];
  expect(logged()).toEqual([...before, 'node start', 'child start', 'node update', 'child update', ...after]);

  // Each case gives a change, what it logs at once, and what components log in the step after it.
  const cases: [string, () => void, string[], string[]][] = [
    ['hidden', () => (node.active = false), ['node hide', 'child hide'], []],
    ['shown again: updates, but starts no more', () => (node.active = true), ['node show', 'child show'], ['node update', 'child update']],
    ['switched off and on: last in order', () => toggle(node.get(Probe)), ['node hide', 'node show'], ['child update', 'node update']],
    ['outside the scene', () => node.removeFromParent(), ['node hide', 'child hide'], []],
  ];
  for (const [name, change, now, next] of cases) {
    change();
    expect(logged(), name).toEqual(now);
    t.step();
    expect(
      logged().filter((line) => line.includes(' ')),
      name,
    ).toEqual(next);
  }
  Object.assign(frameSteps, steps);
  removeEnd();
  t.stop();
});

function toggle(component: Component | null): void {
  if (!component) return;
  // Two writes in a row are not merged: each calls its callback at once.
  component.enabled = false;
  component.enabled = true;
}

test('destroying goes from the children up, at once; the node leaves after the updates', async () => {
  const t = await startHeadless({ scene: 'hello' });
  const tree = (name: string, ...children: SceneNode[]): SceneNode => {
    const node = new SceneNode(name);
    for (const child of children) node.addChild(child);
    node.on('bye', () => log.push(`${name} hears`));
    return node;
  };
  const grandchild = tree('G');
  const parent = tree('P', tree('C1', grandchild), tree('C2'));
  grandchild.add(Probe);
  const stage = scene();
  stage.addChild(parent);
  logged();
  const removals = [
    hooks.nodeEnd.add((node) => {
      log.push(node.name);
      // Listeners still hear a node that is just being ended, which the log shows by `G hears`
      // right after `G`.
      node.emit('bye');
      // A child that arrives while its parent is being destroyed is ended with it: `late` comes
      // before `P` in the log.
      if (node.name === 'C1') parent.addChild(new SceneNode('late'));
    }),
    hooks.componentEnd.add(() => log.push('component')),
  ];
  // The second call finds the node already destroyed, returns false and must add nothing to the
  // log.
  expect([parent.destroy(), parent.destroy()]).toEqual([true, false]);
  expect(logged()).toEqual([
    'probe hide',
    'probe end',
    'component',
    'G',
    'G hears',
    'C1',
    'C1 hears',
    'C2',
    'C2 hears',
    'late',
    'P',
    'P hears',
  ]);
  for (const remove of removals) remove();

  // Between `destroy` and the next step the node is still among the stage's children, but it is
  // invalid, has lost its components and cannot be found by name.
  expect([parent.isValid, grandchild.get(Probe), stage.children.includes(parent), stage.child('P')]).toEqual([false, null, true, null]);
  parent.emit('bye');
  t.step();
  expect([stage.children.includes(parent), parent.parent, logged()]).toEqual([false, null, []]);

  stage.clearChildren();
  expect(stage.children).toHaveLength(0);
  t.stop();
});

test('an error in a callback stops nothing and reaches the test', async () => {
  const t = await startHeadless({ scene: 'hello' });
  const node = new SceneNode();
  const broken = node.add(Probe);
  node.add(Probe, { label: 'other' });
  scene().addChild(node);
  // Replaced on this one component; `other` keeps its own `update` and comes after it.
  broken.update = () => {
    throw new Error('broken');
  };
  logged();
  // The error comes out of `step`, but only after the other component was updated, as the log
  // shows.
  expect(() => t.step()).toThrow('broken');
  expect(logged()).toContain('other update');
  t.stop();
});

/**
 * Hands the frame callback to the test instead of running it on a clock, so that ticks can come at
 * any rate and with any timestamp.
 */
class Display extends HeadlessPlatform {
  tick = (_ms: number): void => {};
  override ticks(run: (ms: number) => void): () => void {
    this.tick = run;
    return () => {};
  }
}

test('frames keep their rate on faster displays, and rest while the page is hidden', async () => {
  const display = new Display();
  usePlatform(display);
  const t = await startHeadless({ scene: 'hello' });
  const lengths: number[] = [];
  const remove = app.frameEnd.add((dt) => lengths.push(dt));
  // Runs on through all calls of `watch`, since timestamps that jumped back would spoil the
  // measured rates.
  let now = 0;
  const watch = (hertz: number, seconds: number): number[] => {
    lengths.length = 0;
    // Real ticks come a little early or late.
    for (let i = 0; i < hertz * seconds; i++) display.tick((now += 1000 / hertz) + (i % 3) - 1);
    return [...lengths];
  };
  // Counts frames over ten seconds: a 144 hertz display ticks 1440 times, of which about 600 may
  // become frames at a rate of 60.
  const rate = (hertz: number, frameRate: number): number => {
    app.frameRate = frameRate;
    return Math.round(watch(hertz, 10).length / 10);
  };
  expect([60, 75, 90, 120, 144, 165].map((hertz) => rate(hertz, 60))).toEqual([60, 60, 60, 60, 60, 60]);
  // A rate just below the display's is kept too, but 30 ticks a second cannot give more than 30
  // frames.
  expect([rate(60, 59), rate(30, 60)]).toEqual([59, 30]);

  // A finger is down when the page is hidden. Hiding has to let go of it, or it would stay held.
  input.start(0, 1, 1);
  display.show(false);
  expect([watch(60, 10), input.held]).toEqual([[], 0]);
  display.show(true);
  // The first frame after the rest has the hidden time in its length, which is about 10 seconds,
  // so steps must cope with a long frame.
  expect(watch(60, 0.1)[0]).toBeCloseTo(10, 1);
  remove();
  app.frameRate = 60;
  t.stop();
});

test('figures of the running program stand in the panels of the scene', async () => {
  const t = await startHeadless({ scene: 'hello' });
  // The figures go into the label of a node with this name, which starts out inactive.
  const panel = new SceneNode('RIGHT-PANEL');
  panel.active = false;
  const label = panel.add(TextLabel);
  app.scene?.root.addChild(panel);
  app.showStatistics(true);
  await t.run(600);
  // The first line is the rate and the second the time of one frame, 1000 / 60 = 16.7 ms. Three
  // whole numbers follow.
  expect(label.text).toMatch(/^60\n16\.7 ms\n\d+\n\d+\n\d+$/);
  app.showStatistics(false);
  expect(panel.active).toBe(false);
  t.stop();
});
