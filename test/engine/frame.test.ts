import { expect, test } from 'vitest';
import { app, Component, hooks, registerComponent, SceneNode } from '../../src/engine';
import { frameSteps } from '../../src/engine/core/frame';
import { startHeadless } from '../../src/engine/testing';

const log: string[] = [];
const logged = (): string[] => log.splice(0);

class Probe extends Component {
  label = 'probe';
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
  expect(logged()).toEqual([]);
  scene().addChild(node);
  expect(logged()).toEqual(['node load', 'child load', 'node show', 'child show']);

  t.step();
  const arranged = ['text', 'layout', 'align'];
  const before = ['answers', 'motions', 'clips', 'frames', 'bones', 'scrolls', 'physics'];
  const after = ['sorted', ...arranged, ...arranged, 'scrollRequests', 'draw', 'end'];
  expect(logged()).toEqual([...before, 'node start', 'child start', 'node update', 'child update', ...after]);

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
      node.emit('bye');
      if (node.name === 'C1') parent.addChild(new SceneNode('late'));
    }),
    hooks.componentEnd.add(() => log.push('component')),
  ];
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
  broken.update = () => {
    throw new Error('broken');
  };
  logged();
  expect(() => t.step()).toThrow('broken');
  expect(logged()).toContain('other update');
  t.stop();
});
