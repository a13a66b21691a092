/*
 * Checks the arithmetic that puts things in their place: a curved flight to its target, and the
 * limits that hold actors in a map, a boss's arena or a cover. The functions write into the object
 * they are given, so the tests hand over a position or an actor and read it afterwards.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { SBDBezierMove, SBDWarnZone } from '../../../../src/data/struct_battle';
import { E_BattleConfig, E_BattleMode, E_BattleType } from '../../../../src/shared/enums';
import { BDBattleCoverMode } from '../../../../src/wnds/battle/data/utils/BDBattleCoverMode';
import { BDBezierMove } from '../../../../src/wnds/battle/data/utils/BDBezierMove';
import { BDScreen } from '../../../../src/wnds/battle/data/utils/BDScreen';
import { setCircle, setRect } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, addPlayer, startBattle } from '../../../support/battle';

const AT = { x: 0, y: 0, z: 0 };

test.each([
  ['flat', undefined, 300],
  ['high', { x: 129, y: 400 }, 300],
  ['on the spot', undefined, 0],
])('a flight ends where it should, %s', (_, ctrlPos, distance) => {
  const flight = SBDBezierMove.create();
  assign(flight, { srcPos: { x: 10, y: 20, z: 60 }, dstPos: { x: 10, y: 20 + distance, z: 0 }, moveSpeed: 500, ctrlPos });
  BDBezierMove.init(flight);
  // update writes into its third argument, so a copy keeps AT unchanged for the next case, and the
  // later calls go on moving first.
  const first = BDBezierMove.update(flight, 100, { ...AT });
  expect([first.x, first.y > 20, flight.arrive]).toEqual([10, distance > 0, false]);
  // 300 units at a speed of 500 take 0.6 seconds in a straight line. Four seconds leave room for
  // the curve, and updates after arrival must not move the end point.
  for (let ms = 0; ms < 4000; ms += 100) BDBezierMove.update(flight, 100, first);
  expect([flight.arrive, Math.round(first.x), Math.round(first.y), Math.round(first.z)]).toEqual([true, 10, 20 + distance, 0]);
});

test('the border of a map holds what is on it, the arena of a boss too', () => {
  const world = startBattle();
  const hold = (x: number, y: number): number[] => {
    const thing = { x, y };
    BDScreen.clampZoneInMapMoveBorder(world, thing, 20);
    BDScreen.clampActorInBossZone(world, thing, 10);
    return [thing.x, thing.y];
  };
  world.moveBorderWidth = 500;
  // A height of 0 sets no limit, so y = 900 stays. The width counts from the middle to either
  // side: 500 less the margin of 20 is 480.
  world.moveBorderHeight = 0;
  const boss = world.bossBattle;
  if (boss) boss.bossActionZone = null;
  expect([hold(900, 900), hold(-900, 5)]).toEqual([
    [480, 900],
    [-480, 5],
  ]);
  const zone = SBDWarnZone.create();
  setCircle(world, zone, 110);
  if (boss) boss.bossActionZone = zone;
  // A radius of 110 less the margin of 10 leaves 100. The point 300, 400 is 500 away and is drawn
  // in to a fifth, 60, 80; the point 30, 40 is 50 away and stays.
  expect([hold(300, 400), hold(30, 40)]).toEqual([
    [60, 80],
    [30, 40],
  ]);
  // The last argument centres the rectangle: its halves of 60 and 40, less 10, give 50 and 30.
  setRect(world, zone, 120, 80, true);
  expect(hold(300, 400)).toEqual([50, 30]);
});

test('a cover keeps monsters out and the player in', () => {
  const world = startBattle(E_BattleType.None, E_BattleMode.AutoFind);
  const { AutoBattleCoverModeA: a, AutoBattleCoverModeB: b } = E_BattleConfig;
  const monster = addMonster(world, { y: 10 });
  BDBattleCoverMode.clampPosInOrOutOfMoveZone(monster);
  expect(monster.y - monster.halfHeight).toBe(-b - 20);
  const player = addPlayer(world, { x: 10 * a, y: 10 * b });
  BDBattleCoverMode.clampPosInOrOutOfMoveZone(player);
  // The player's own half size is taken off the side limit a, and in y his half height alone is
  // the limit, whatever b is.
  expect([player.x, player.y]).toEqual([a - player.halfWidth, player.halfHeight]);
});
