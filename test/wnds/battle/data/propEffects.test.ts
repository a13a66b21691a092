/*
 * Checks what single map props do to monsters and to the player when they are picked up with
 * parameters chosen here. Each test gets a fresh battle in world and player, and use acts on these
 * two. Attack power and speed are set to 100, so a rate out of 10,000 can be read directly from
 * the result.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PlayerActor, PropActor, SBDWorld } from '../../../../src/data/struct_battle';
import { E_MapPropType, E_NumDepth } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDMapProp } from '../../../../src/wnds/battle/data/map/BDMapProp';
import { base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, startBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const kinds = E_MapPropType;
let world: SBDWorld;
let player: PlayerActor;

beforeEach(() => {
  fixturePlayer();
  world = startBattle();
  player = addPlayer(world, { hp: 1000 });
  base(player.attackPower, 100);
  BDActor.setConfigBaseMoveSpeed(player, 100);
  run(world, 1000);
});

function use(kind: E_MapPropType, param: number[], applies = false): void {
  const prop = BDMapProp.create(world, kind) as PropActor;
  prop.prop.param = param;
  BDMapProp.pickUp(player, prop, applies);
}

test('weapons hit what lies in their way, as often as they may', () => {
  const [near, far] = [addMonster(world, { x: 100 }), addMonster(world, { x: -300 })];
  const lost = (): number[] => [near, far].map(({ living }) => 1000 - living.hp);
  run(world, 50);
  use(kinds.Boom, [300, 300, 10_000]);
  // 10,000 is the whole attack power of 100.
  expect(lost()).toEqual([100, 0]);
  use(kinds.Laser, [900, 400, 200, 60, 5000]);
  run(world, 1200);
  // The laser adds 150, three hits at 5000 of 10,000. The monster on the other side stays unhurt.
  expect(lost()).toEqual([250, 0]);
});

test('a rod carries monsters away and lets them go', () => {
  if (world.bossBattle) world.bossBattle.param.fms.pickUpMapProp = true;
  const monster = addMonster(world, { x: 60 });
  run(world, 50);
  use(kinds.PushingRod, [100, 1000, 150, 200]);
  run(world, 50);
  use(kinds.PushingRod, [1000, 1000, 150, 200]);
  // Two rods work at the same time, but the monster may be held only once.
  expect(monster.move.canNotMove.size()).toBe(1);
  run(world, 800);
  // From 60 it is carried 200, to 260 or beyond. An entry left in canNotMove would keep it held.
  expect([Math.round(monster.x) >= 260, monster.move.canNotMove.size(), world.propMgr.targetMove6001.size()]).toEqual([true, 0, 0]);
});

test('curses strike the player of this battle, and only when they are sent to him', () => {
  const { player: state, move, living } = player;
  const speed = (): number => Math.round(move.speed.getV(E_NumDepth.Final));
  use(kinds.Disorientation, [0, 500]);
  // Without applies the curse leaves the one who picks it up alone.
  expect(state.disorientation.size()).toBe(0);
  use(kinds.Disorientation, [0, 500], true);
  run(world, 300);
  use(kinds.Disorientation, [0, 500], true);
  use(kinds.ShadowMist, [0, 300, 400], true);
  use(kinds.ImprisoningShackles, [0, 5000, 400], true);
  use(kinds.ImprisoningShackles, [0, 3000, 900], true);
  use(kinds.Thunderbolt, [0, 1000], true);
  // The shackles add up: 100 - 50 - 30 = 20. After 600 ms the one of 400 ms has ended and 70 is
  // left, and after 1000 ms the other has too.
  expect([state.disorientation.size(), world.propMgr.prop10001.getValues()[0].r, speed()]).toEqual([1, 150, 20]);
  run(world, 600);
  // The Thunderbolt strikes late: the HP are still full here, and 1000 of 10,000 of them are gone
  // 400 ms later.
  expect([state.disorientation.size(), world.propMgr.prop10001.size(), speed(), living.hp]).toEqual([0, 0, 70, 1000]);
  run(world, 400);
  expect([speed(), living.hp]).toEqual([100, 900]);
});
