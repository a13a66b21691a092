/*
 * Checks whom the battle's searches find and whom the target filters keep. The searches read an
 * index that generateCollision builds for one world, so the tests place their monsters first,
 * build the index and only then search. The big table sends one fixed set of boxes through many
 * shapes and compares the found monsters by their number in PLACES. The later tests cover who
 * stays out of the index, how the closest target is chosen, and who counts as friend or foe.
 */
import { expect, test, vi } from 'vitest';
import { HashMap } from '../../../../src/api/struct/HashMap';
import { assign } from '../../../../src/api/utils/assign';
import { type SBDActor, SBDArc, SBDCircle, SBDRect, SBDWarnZone } from '../../../../src/data/struct_battle';
import { E_ActorDeadType } from '../../../../src/shared/enums';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { type ActorMap, BDCollision, E_RingCorners } from '../../../../src/wnds/battle/data/utils/BDCollision';
import { BDTarget } from '../../../../src/wnds/battle/data/utils/BDTarget';
import { addMonster, addPlayer, startBattle } from '../../../support/battle';

const { None, Inner, Outer, Both } = E_RingCorners;
type Search = (by: ReturnType<typeof addPlayer>, out: ActorMap) => unknown;
/**
 * Lays the shape and then the place over a fresh zone, so without a place the zone keeps its
 * initial position and direction.
 */
const within = (shape: Partial<SBDWarnZone>, place: Partial<SBDWarnZone> = {}): Search => {
  return (by, out) => BDCollision.retrieveZone(by, Object.assign(SBDWarnZone.create(), shape, place), null, out);
};
const rect = (w: number, h: number, middle = false) => ({ rect: assign(SBDRect.create(), { w, h, middle }) });
const arc = (r: number, angle: number, minR = 0) => ({ arc: assign(SBDArc.create(), { r, angle, minR }) });
const circle = (r: number) => ({ circle: assign(SBDCircle.create(), { r }) });

// Boxes of 20 by 20 at these places, numbered from 0.
const PLACES = [
  [50, 0],
  [100, 0],
  [0, 100],
  [-100, 0],
  [70, 70],
  [0, -150],
] as const;

// The boxes reach 10 to each side, which decides the close cases. The box at 50 has its farthest
// corner at (60, 10), 60.8 from the middle: wholly inside an inner radius of 65, but sticking out
// of one of 55. The box at 100 has its nearest corner at (90, 10), 90.6 away, so an outer radius
// of 92 reaches it although its centre lies beyond. The centre at (70, 70) is 98.99 away and
// inside a circle of 100, while centres at exactly 100 are not.
test.each<[string, number[], Search]>([
  ['a circle takes whose centre it holds', [0, 4], (by, out) => BDCollision.retrieveCircle(by, 0, 0, 100, null, out, false)],
  ['or whose nearest corner', [0, 1, 2, 3, 4], within(circle(100))],
  ['a ring leaves out who is wholly inside', [1, 2, 3, 4], within(arc(100, 360, 65))],
  ['by the centre alone', [1, 2, 3, 4], (by, out) => BDCollision.retrieveRing(by, 0, 0, 65, 100, null, out, None)],
  ['who sticks out of its inner edge stays', [0, 1, 2, 3, 4], (by, out) => BDCollision.retrieveRing(by, 0, 0, 55, 100, null, out, Inner)],
  ['who reaches over its outer edge comes in', [1, 2, 3, 4], (by, out) => BDCollision.retrieveRing(by, 0, 0, 65, 92, null, out, Outer)],
  ['both', [0, 1, 2, 3, 4], (by, out) => BDCollision.retrieveRing(by, 0, 0, 55, 92, null, out, Both)],
  ['a rectangle lies ahead', [0, 1], within(rect(200, 40))],
  ['or around its place', [0], within(rect(100, 40, true))],
  ['turned to an axis it is exact', [2], within(rect(95, 10), { radian: Math.PI / 2 })],
  ['else made of cells', [4], within(rect(90, 30), { radian: Math.PI / 4 })],
  ['a sector', [4], within(arc(110, 30), { radian: Math.PI / 4 })],
  ['a full turn is a circle', [0, 1, 2, 3, 4], within(arc(100, 360))],
  [
    'a line is as wide as it is given',
    [5],
    (by, out) => BDCollision.retrieveLine(by, { x: -50, y: -150 }, { x: 50, y: -150 }, 30, null, out),
  ],
])('%s', (_, expected, search) => {
  const world = startBattle();
  // The searcher stands far from the boxes, because the shapes lie at their own coordinates and
  // not around him.
  const player = addPlayer(world, { x: 1000 });
  const monsters = PLACES.map(([x, y]) => addMonster(world, { x, y, size: 20 }));
  expect(BDCollision.generateCollision(world)).toBe(PLACES.length);
  const found: ActorMap = new HashMap();
  search(player, found);
  // The comparison includes the order, so a search must also return the monsters in the order in
  // which they were added.
  expect(found.getValues().map((one) => monsters.indexOf(one as (typeof monsters)[number]))).toEqual(expected);
});

test('who is out of view, without a size or dying is found by nobody', () => {
  const world = startBattle();
  // The index reaches 128 beyond half the view: a monster exactly there is still taken, one 2
  // further out is not.
  const edge = world.halfViewWidth + 128;
  const near = addMonster(world, { x: edge });
  const others = [addMonster(world, { x: edge + 2 }), addMonster(world, { size: 0 }), addMonster(world)];
  others[2].dead.type = E_ActorDeadType.PlayDeadAni;
  expect(BDCollision.generateCollision(world)).toBe(1);
  const at = (x: number) => BDCollision.findClosest(world, x, 0, 60, null)?.uniqId;
  expect([at(edge), at(0), near.inScreenView, others[0].inScreenView]).toEqual([near.uniqId, undefined, true, false]);
  // Removal takes effect at once, without building the index again.
  BDCollision.removeActor(near);
  expect(at(edge)).toBeUndefined();
});

test('battles do not see each other; a negative sector finds nothing', () => {
  const [one, other] = [startBattle(), startBattle()];
  const monster = addMonster(one);
  // Both worlds get an index, so the second search comes back empty because its own world holds
  // nobody.
  for (const world of [one, other]) BDCollision.generateCollision(world);
  const found = [one, other].map((world) => BDCollision.findClosest(world, 0, 0, 60, null)?.uniqId);
  expect(found).toEqual([monster.uniqId, undefined]);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(BDCollision.retrieveArc(one, 0, 0, 99, 0, -1, null, new HashMap()).size()).toBe(0);
  expect(warn).toHaveBeenCalledWith('retrieveArc with intersectionAngle = -1.');
});

test('the nearest that can be hurt, the first of equal ones', () => {
  const world = startBattle();
  const [dead, first, second] = [addMonster(world, { x: 5 }), addMonster(world, { x: 30 }), addMonster(world, { x: -30 })];
  dead.dead.type = E_ActorDeadType.Death;
  const list: SBDActor[] = [dead, first, second];
  const here = { x: 0, y: 0 };
  const away = { x: 2e6, y: 0 };
  // The dead one at 5 is closest, but only findClosest accepts it. The other two are both 30 away,
  // and the earlier in the list wins. From two million away a list of one still gives that one,
  // while the list of three gives null.
  const found = [
    BDTarget.findCanInjuryClosest(here, list),
    BDTarget.findCanInjuryClosestByPos(0, 0, list),
    BDTarget.findClosest(here, list),
    BDTarget.findClosest(away, [first]),
    BDTarget.findClosest(away, list),
  ];
  // Keeps null as it is, so that finding nobody differs from an index.
  expect(found.map((one) => one && list.indexOf(one))).toEqual([1, 1, 0, 1, null]);
  expect([45, 135, -30, 225].map((angle) => BDTarget.isTargetInX(angle, false))).toEqual([false, true, true, false]);
});

test('friend and foe', () => {
  const world = startBattle();
  const [player, monster, opponent] = [addPlayer(world), addMonster(world), addPlayer(world, {}, 1)];
  const boss = addMonster(world);
  // A boss that still has show time left is no target yet, so it is missing from the lists below.
  boss.monster.bossShowTime = 100;
  const kept = (filter: typeof BDPlayer.filterTarget, by: typeof player | null) =>
    [player, monster, opponent, boss].filter((one) => filter(one, by)).map((one) => one.uniqId);
  expect(kept(BDPlayer.filterTarget, player)).toEqual([monster.uniqId, opponent.uniqId]);
  expect(kept(BDPlayer.filterTarget, null)).toEqual([monster.uniqId]);
  expect(kept(BDPlayer.filterCamp, opponent)).toEqual([opponent.uniqId]);
  // Without another player in the battle, both sides count as one camp.
  world.haveOtherPlayer = false;
  expect(kept(BDPlayer.filterCamp, player)).toEqual([player.uniqId, opponent.uniqId]);
});
