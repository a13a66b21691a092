/*
 * Checks the battle helpers for directions, paths, slows, zones and timers, each test in a world
 * of its own. Paths and gaps that depend on chance are judged by their bounds over 2000 draws, not
 * by single values. Where time matters, a test lets the world run for some milliseconds and asks
 * the helper again; what slows and zones remember between calls lies in maps that the caller
 * passes in.
 */
import { expect, test } from 'vitest';
import { HashMap } from '../../../../src/api/struct/HashMap';
import { type SBDActor, SBDRandomMove, SBDWarnZone } from '../../../../src/data/struct_battle';
import { E_BattleSkillType, E_BulletType } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { endSlows, isDue, place, setCircle, shoot, slow, watchZone } from '../../../../src/wnds/battle/data/utils/effects';
import { crosswise, flightMs, inSectors, wander, widestGap } from '../../../../src/wnds/battle/data/utils/paths';
import { base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, startBattle } from '../../../support/battle';

test('directions: crosswise, one in each sector, and into the widest gap', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const actor = addMonster(world, { y: -50 });
  actor.campIndex = player.campIndex;
  expect([3, 4, 5].map((count) => Array.from({ length: count }, (_, i) => crosswise(actor, count, i)))).toEqual([
    [180, 0, 270],
    [180, 0, 90, 270],
    [180, 0, 90, 270, 270],
  ]);
  const sectors: number[] = [];
  // Zero means that call i got a direction in its own quarter: 200 degrees at i = 2 gives
  // floor(200 / 90) - 2 = 0.
  inSectors(world, 4, (degrees, i) => void sectors.push(Math.floor(degrees / 90) - i));
  expect(sectors).toEqual([0, 0, 0, 0]);
  const bounds = (taken: number[]): number[] => {
    const drawn = Array.from({ length: 2000 }, () => widestGap(world, taken));
    return [Math.min(...drawn), Math.max(...drawn)].map(Math.round);
  };
  // Draws keep within a fifth of the gap on either side of its middle. From 190 round to 370 the
  // gap is 180 wide, so 280 plus or minus 36; from 30 to 300 it is 165 plus or minus 54. One
  // direction, or two nearly equal ones, lead to 135, a quarter turn away.
  expect([bounds([10, 100, 190]), bounds([45, 45.5]), bounds([225]), bounds([300, 350, 30])]).toEqual([
    [244, 316],
    [99, 171],
    [99, 171],
    [111, 219],
  ]);
});

test('a shot that does not move ends at once', () => {
  const player = addPlayer(startBattle());
  const blow = { type: E_BattleSkillType.Weapon, id: 1, kind: E_BulletType.MonsterLine, power: 1, angle: 0 };
  const ids = [0, 100].map((speed) => shoot(player, { ...blow, speed, life: flightMs(50, speed) }).uniqId);
  run(player.world, 50);
  expect(ids.map((id) => !!player.world.getActor(id))).toEqual([false, true]);
});

test('an endless path starts at its place, has no jumps and stays around its points', () => {
  const path = SBDRandomMove.create();
  const world = startBattle();
  const next = (): { x: number; y: number } => ({ x: world.dice.random(-200, 200), y: world.dice.random(-200, 200) });
  // The first step is measured from the given place, so a path that began elsewhere would show up
  // as a jump.
  let { x, y } = { x: 10, y: 20 };
  let longest = 0;
  let farthest = 0;
  for (let i = 0; i < 2000; i++) {
    const at = wander(path, 5, { x: 10, y: 20 }, next);
    longest = Math.max(longest, Math.hypot(at.x - x, at.y - y));
    farthest = Math.max(farthest, Math.abs(at.x), Math.abs(at.y));
    ({ x, y } = at);
  }
  // The points lie within 200 on both axes. The curve may swing past them, but not to 400, and
  // more than 150 proves that it travels at all.
  expect([longest < 30, farthest > 150, farthest < 400]).toEqual([true, true, true]);
});

test('a source slows somebody once, and only moves the end when it does so again', () => {
  const world = startBattle();
  const [player, monster] = [addPlayer(world), addMonster(world)];
  base(monster.move.speed, 100);
  const [one, other] = [new HashMap<number, number>(), new HashMap<number, number>()];
  slow(player, monster, 0.3, one, 500);
  slow(player, monster, 0.3, one, 900);
  slow(monster, monster, 0.2, other);
  // Shares of different sources add up: 100 * (1 - 0.3 - 0.2) = 50. The repeated 0.3 does not
  // count again.
  expect(monster.move.speedV).toBe(50);
  run(world, 600);
  endSlows(player, world, one);
  // At 600 the first end, 500, is over, but the second call has moved it to 900.
  expect(monster.move.speedV).toBe(50);
  run(world, 400);
  endSlows(player, world, one);
  // At 1000 only the 0.2 is left. It was given no duration, so its entry stays.
  expect([monster.move.speedV, one.size(), other.size()]).toEqual([80, 0, 1]);
});

test('a watched zone tells who comes and who leaves, but not of those who have gone for good', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const [a, b, c] = [0, 50, 300].map((x) => addMonster(world, { x }));
  const log: string[] = [];
  const names = new Map<SBDActor, string>([a, b, c].map((one, i) => [one, 'abc'[i]]));
  const inside = new HashMap<number, SBDActor>();
  const zone = SBDWarnZone.create();
  setCircle(world, zone, 100);
  const look = (area: SBDWarnZone | null = zone): string => {
    run(world, 20);
    log.length = 0;
    const note = (sign: string) => (actor: SBDActor) => void log.push(sign + names.get(actor));
    watchZone(player, area, BDPlayer.filterTarget, inside, note('+'), note('-'));
    return log.sort().join(' ');
  };
  expect([look(), look()]).toEqual(['+a +b', '']);
  BDActor.destroy(a);
  place(world, zone, c);
  // The zone now lies on c, so b is told to leave, while the destroyed a is dropped silently.
  // Without a zone, whoever is still inside leaves.
  expect([look(), look(null)]).toEqual(['+c -b', '-c']);

  const effect = { nextCheckTime: 0 };
  expect([isDue(world, effect, 'nextCheckTime', 50), isDue(world, effect, 'nextCheckTime', 50)]).toEqual([true, false]);
  run(world, 60);
  expect(isDue(world, effect, 'nextCheckTime', 50)).toBe(true);
});
