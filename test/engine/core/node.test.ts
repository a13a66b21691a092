/*
 * Builds small trees of nodes without a running app and checks what a node does by itself:
 * cloning, ordering children, converting places, fitting its size and calling listeners. The order
 * of children is settled lazily, so tests that read it call `sortMarked` first, as a frame would.
 * The two component classes exist to show which fields a clone carries over and how it treats
 * references.
 */
import { expect, test } from 'vitest';
import { Component, registerComponent, SceneNode, type SettingKind, Vector2 } from '../../../src/engine';
import type { EventLink } from '../../../src/engine/core/links';
import { sortMarked } from '../../../src/engine/core/tree';

class Pointer extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    to: 'node',
    away: 'node',
    at: 'point',
    list: 'numbers',
    links: 'links',
  };
  to: SceneNode | null = null;
  away: SceneNode | null = null;
  at = new Vector2();
  list: number[] = [];
  links: EventLink[] = [];
  /**
   * Missing from the settings on purpose: the copy gets the default 0 here, not the 7 of the
   * original.
   */
  secret = 0;
}
/**
 * The settings name only `fine`, yet the copy also carries `to`, `at` and `list`, so the kinds
 * declared by the base class count too.
 */
class FinePointer extends Pointer {
  static override settings: Readonly<Record<string, SettingKind>> = { fine: 'flag' };
  fine = false;
}
registerComponent('FinePointer', FinePointer);

const named = (name: string, ...children: SceneNode[]): SceneNode => {
  const node = new SceneNode(name);
  for (const child of children) node.addChild(child);
  return node;
};
const names = (node: SceneNode): string[] => node.children.map((child) => child.name);

test('a copy stands on its own and refers to itself', () => {
  const outside = new SceneNode();
  const inner = named('inner');
  const dead = named('dead');
  const root = named('root', dead, named('a'), named('b', inner));
  // Destroyed before the cloning, so the copy has to leave it out and hold only `a` and `b`.
  dead.destroy();
  Object.assign(inner, { x: 3, width: 40, opacity: 99.5, active: false, gray: true, zIndex: 2 });
  const links: EventLink[] = [{ target: inner, component: 'Pointer', method: 'x' }];
  const pointer = root.add(FinePointer, { to: inner, away: outside, at: new Vector2(1, 2), list: [1], links, fine: true, secret: 7 });
  pointer.enabled = false;
  root.bag.mark = 1;
  // Fails the test if the copy takes over listeners, since `ping` is emitted on the copy.
  root.on('ping', () => expect.unreachable());

  const copy = root.clone();
  copy.emit('ping');
  const twin = copy.child('b')?.child('inner') as SceneNode;
  expect([names(copy), copy.parent, copy.bag, copy.id === root.id]).toEqual([['a', 'b'], null, {}, false]);
  expect(twin).toMatchObject({ x: 3, width: 40, opacity: 99.5, active: false, gray: true, zIndex: 2, anchorX: 0.5 });
  const copied = copy.get(Pointer) as FinePointer;
  expect(copied).toMatchObject({ enabled: false, fine: true, list: [1], secret: 0 });
  // References into the cloned tree, also those inside links, move to the matching node of the
  // copy. One that points outside stays as it is.
  expect([copied.to === twin, copied.away === outside, (copied.links[0] as { target: SceneNode }).target === twin]).toEqual([
    true,
    true,
    true,
  ]);
  // Points and lists must be copied by value, otherwise this write would show up in the original.
  copied.at.x = copied.list[0] = 9;
  expect([pointer.at.x, pointer.list[0]]).toEqual([1, 1]);
});

test('children are sorted by zIndex, then by arrival', () => {
  const root = named('root', named('a'), named('b'), named('c'));
  const top = named('top');
  // The second argument is the zIndex. Despite its -0.5 the node stays last until `sortMarked`
  // runs.
  root.addChild(top, -0.5);
  expect(names(root)).toEqual(['a', 'b', 'c', 'top']);
  (root.child('a') as SceneNode).zIndex = 20_000;
  sortMarked();
  expect(names(root)).toEqual(['top', 'b', 'c', 'a']);
  // Cloned before it is sorted: the copy must take the pending order along and be sorted by the
  // same call.
  root.addChild(named('low'), -2);
  const copy = root.clone();
  sortMarked();
  expect(names(copy)).toEqual(['low', 'top', 'b', 'c', 'a']);
  (root.child('low') as SceneNode).removeFromParent();
  // Back at 0, `a` ties with `b` and `c` but stays behind them, because equal nodes keep their
  // present order instead of returning to the first one.
  (root.child('a') as SceneNode).zIndex = 0;
  sortMarked();
  expect(names(root)).toEqual(['top', 'b', 'c', 'a']);

  // Pairs share a zIndex: 498 and 499 both get -249, the lowest. They come first, and in their
  // order of arrival.
  const many = named('many', ...Array.from({ length: 500 }, (_, i) => Object.assign(named(String(i)), { zIndex: -(i >> 1) })));
  sortMarked();
  expect(names(many).slice(0, 4)).toEqual(['498', '499', '496', '497']);
});

test('places are converted through turned, scaled and moved parents', () => {
  const child = named('child');
  const parent = named('parent', child);
  Object.assign(parent, { x: 100, y: 50, angle: 90, scaleX: 2 });
  Object.assign(child, { x: 10, y: 5, width: 20, height: 10, anchorX: 0 });
  const at = (): number[] => {
    const { x, y } = child.toWorld({ x: 1, y: 0 });
    return [Math.round(x), Math.round(y)];
  };
  // The point (1, 0) lies at (11, 5) in the parent. Doubled in x it is (22, 5), turned by 90
  // degrees (-5, 22), and moved by (100, 50) it ends at (95, 72).
  expect(at()).toEqual([95, 72]);
  // Places were already converted once, so moving the parent has to reach the child's next result
  // too.
  parent.x = 0;
  expect(at()).toEqual([-5, 72]);
  const { x, y } = child.toLocal(child.toWorld({ x: 7, y: -3 }));
  expect([x, y].map(Math.round)).toEqual([7, -3]);
  // With anchorX 0 the box runs from x 0 to 20, so 19 is inside and -1 is not.
  expect([child.holds(child.toWorld({ x: 19, y: 4 })), child.holds(child.toWorld({ x: -1, y: 0 }))]).toEqual([true, false]);
  parent.removeFromParent();
  child.removeFromParent();
  expect(at()).toEqual([11, 5]);

  // Numbers that are not finite are refused, and the old values stay.
  child.x = Number.NaN;
  child.width = Number.POSITIVE_INFINITY;
  expect([child.x, child.width]).toEqual([10, 20]);
  child.addChild(parent);
  // This would close a circle, so it is refused and `child` stays without a parent.
  parent.addChild(child);
  expect(child.parent).toBe(null);
});

test('a node that is scaled to nothing holds no point', () => {
  const node = Object.assign(new SceneNode(), { width: 20, height: 20 });
  expect(node.holds({ x: 0, y: 0 })).toBe(true);
  // A scale of 0 cannot be inverted, so even the node's own origin must count as outside.
  node.scale = 0;
  expect(node.holds({ x: 0, y: 0 })).toBe(false);
});

test('a node takes the size of what it shows, except for sides that were set', () => {
  const node = new SceneNode();
  const sizes: number[][] = [];
  node.on('resize', () => sizes.push([node.width, node.height]));
  node.fitSize(10, 20);
  // A width set by hand holds against `fitSize`, so the next fit changes the height alone: [50,
  // 40].
  node.width = 50;
  node.fitSize(30, 40);
  // The clone has no listener, so its resize adds no entry to the list.
  node.clone().fitSize(1, 1);
  // Setting 0 gives the side free again, and the following fit may set it to 30.
  node.width = 0;
  node.fitSize(30, 40);
  expect(sizes).toEqual([
    [10, 20],
    [50, 20],
    [50, 40],
    [0, 40],
    [30, 40],
  ]);
});

test('listeners may come and go while they run', () => {
  const node = new SceneNode();
  const heard: string[] = [];
  const owner = {
    isValid: true,
    name: 'owner',
    hear(this: { name: string }, what: string): void {
      heard.push(`${this.name} ${what}`);
    },
  };
  const second = (): number => heard.push('second');
  // Runs first and changes the list during the emit: `second`, not yet reached, must stay silent,
  // and the new listener waits for the next emit.
  node.once('e', () => {
    heard.push('first');
    node.off('e', second);
    node.on('e', () => heard.push('new'));
  });
  node.on('e', second);
  node.on('e', owner.hear, owner);
  // The same function with the same owner counts once, so `owner 1` is heard a single time.
  node.on('e', owner.hear, owner);
  node.emit('e', 1);
  expect(heard.splice(0)).toEqual(['first', 'owner 1']);
  // An owner that is no longer valid is passed over without being taken off the list by hand.
  owner.isValid = false;
  node.emit('e', 2);
  expect(heard).toEqual(['new']);
});
