// Props that fight for whoever picks them up.
import { Ease } from '../../../../api/tween/Ease';
import { assign } from '../../../../api/utils/assign';
import {
  type MonsterActor,
  type PlayerActor,
  type PropActor,
  SBDMapProp1001,
  SBDMapProp2001,
  SBDMapProp6001,
  SBDMapProp6001Target,
  type SBDWorld,
} from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillType, E_BDWorldEvent, E_MapPropType } from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import type { PropEffect } from '../slots';
import { BDCollision } from '../utils/BDCollision';
import { type Blow, flash, openZone, place, runBeside, setArc, setRect, strike, sweep, turn } from '../utils/effects';
import { rate } from '../utils/params';
import { directionTo, towards } from '../utils/paths';
import { search } from '../utils/search';

/**
 * Gives the player who picks up a prop a tornado, a beam, a bomb or a pushing rod. Except for the
 * bomb, which strikes once, each opens a zone and defines a step that runs at once and is then
 * repeated by runBeside until it returns true. Tornado, beam and bomb deal damage through strike.
 * The rod deals none: push only notes start and goal of a monster in targetMove6001, and
 * updateMove has to be called in every step to carry the monsters along.
 */
const { WindEye, Laser, Boom, PushingRod } = E_MapPropType;
/** Also what a prop sends itself hits the player's foes. */
const BLOW: Blow = { type: E_BattleSkillType.MapProp, id: 0, filter: (one, by) => BDPlayer.filterTarget(one, by) };
const PUSH_MS = 618;
/**
 * Key of both locks on a monster's movement. push sets them and moveOn removes them under the same
 * name.
 */
const PUSHED = 'MAP_PROP_STAND_6001';

export const propWeapons: Readonly<Record<number, PropEffect>> = {
  [WindEye]: BDProp_1001,
  [Laser]: BDProp_2001,
  [Boom]: BDProp_5001,
  [PushingRod]: BDProp_6001,
};

/** A tornado. It grows on its way, and stands on the path with its lower edge. */
function BDProp_1001(player: PlayerActor, prop: PropActor, param: readonly number[]): void {
  const { world } = player;
  // Speed and way have no default here, because a 0 has to be replaced too, which only the ||
  // below does.
  const [width = 0, height = 0, endWidth = 0, endHeight = 0, speed, way, every = 0, power = 0] = param;
  const tornado = SBDMapProp1001.create();
  const distance = way || 500;
  // The start is copied, so the path stays the same whatever becomes of the prop.
  const [from, to] = [{ x: prop.x, y: prop.y }, towards(prop, world.dice.random(0, 360), distance)];
  // The speed is per second: 500 at a speed of 100 takes 5000 ms.
  tornado.allTime = (distance / (speed || 100)) * 1000;
  openZone(world, from, 0, tornado.zone);
  const step = (): boolean => {
    if (tornado.moveTime > tornado.allTime) return true;
    tornado.moveTime += E_BattleConfig.WORLD_DT;
    // May end slightly above 1, as the end is tested before the time is added: from 4990 a step of
    // 20 ms leads to 5010 of 5000, which is 1.002.
    const share = tornado.moveTime / tornado.allTime;
    const between = (start: number, end: number): number => start + (end - start) * share;
    const tall = between(height, endHeight);
    setRect(world, tornado.zone, between(width, endWidth), tall, true);
    // The centre is raised by half the height reached so far. Growing from 100 to 200 it is 150
    // tall halfway, so it lies 75 above the path.
    place(world, tornado.zone, { x: between(from.x, to.x), y: between(from.y, to.y) + tall / 2 });
    // Nobody is hit before the battle is as old as the pause between two hits.
    if (world.gameTime >= every)
      strike(world.ctrlPlayer ?? player, tornado.zone, player.attackPowerV * rate(power), BLOW, tornado.target, every);
    return false;
  };
  step();
  runBeside(world, tornado, step);
  world.dispatch(E_BDWorldEvent.Prop_1001_Zone, tornado.zone);
}

/** A beam wherever the player looks. */
function BDProp_2001(
  player: PlayerActor,
  _prop: PropActor,
  [ms = 0, every = 0, length = 0, width = 0, power = 0]: readonly number[],
): void {
  const { world } = player;
  const beam = SBDMapProp2001.create();
  beam.destroyTime = world.gameTime + ms;
  openZone(world, player, player.move.radian, beam.zone);
  setRect(world, beam.zone, length, width);
  const step = (): boolean => {
    if (world.gameTime > beam.destroyTime) return true;
    // Position and direction are renewed before the strike, so the beam hits where the player
    // looks now and not where he looked a step ago.
    place(world, beam.zone, player);
    turn(world, beam.zone, player.move.radian);
    if (world.gameTime >= every) strike(player, beam.zone, player.attackPowerV * rate(power), BLOW, beam.target, every);
    return false;
  };
  step();
  runBeside(world, beam, step);
  world.dispatch(E_BDWorldEvent.Prop_2001_Zone, beam.zone);
}

/** A bomb. Its kills are nobody's. */
function BDProp_5001({ world, attackPowerV }: PlayerActor, prop: PropActor, [width = 0, height = 0, power = 0]: readonly number[]): void {
  const zone = flash(world, prop);
  setRect(world, zone, width, height, true);
  world.dispatch(E_BDWorldEvent.Prop_5001_Boom, zone);
  // The prop is the striker, so the choice of targets relies on the filter in BLOW. Without a
  // record of targets and a pause this is a single strike.
  strike(prop, zone, attackPowerV * rate(power), BLOW);
}

// ---- the rod ----

/** It pushes the monsters in front of the player away. */
function BDProp_6001(player: PlayerActor, _prop: PropActor, [ms = 0, every = 0, radius = 0, distance = 0]: readonly number[]): void {
  const { world } = player;
  const rod = SBDMapProp6001.create();
  rod.destroyTime = world.gameTime + ms;
  // So it pushes several times in a row at first.
  rod.unReleaseTime = ms;
  openZone(world, player, player.move.radian, rod.zone);
  setArc(world, rod.zone, radius, 180);
  const step = (): boolean => {
    if (world.gameTime > rod.destroyTime) return true;
    place(world, rod.zone, player);
    turn(world, rod.zone, player.move.radian);
    rod.unReleaseTime += E_BattleConfig.WORLD_DT;
    if (rod.unReleaseTime < every) return false;
    // Takes off one pause per step, not all that have gathered. With ms 3000, every 500 and steps
    // of 20 ms, the first six steps push and leave 120; the next push comes 19 steps later.
    rod.unReleaseTime -= every;
    search((found) => {
      BDCollision.retrieveZone(player, rod.zone, BDPlayer.filterTarget, found);
      // The filter lets through more than can be pushed, so whatever isn't a monster is skipped
      // here.
      for (const target of found.getValues()) if (target.monster) push(player, target as MonsterActor, distance);
    });
    return false;
  };
  step();
  runBeside(world, rod, step);
  world.dispatch(E_BDWorldEvent.Prop_6001_PushZone, rod.zone);
}

/** Who is being pushed already goes on from where he is, no longer than before. */
function push(player: PlayerActor, monster: MonsterActor, distance: number): void {
  const { world, uniqId, move, x, y } = monster;
  const { targetMove6001: pushed } = world.propMgr;
  move.putCanNotMove(PUSHED, world.gameTime);
  move.putInSpecialMove(PUSHED, world.gameTime);
  const way = pushed.get(uniqId) ?? SBDMapProp6001Target.create();
  const end = towards(monster, directionTo(player, monster), distance);
  // pushTime is left out on purpose of the list: a new entry starts with its own, a known one
  // keeps the time it has used up.
  assign(way, { actor: monster, actorId: uniqId, sx: x, sy: y, tx: end.x, ty: end.y });
  pushed.put(uniqId, way);
}

/** Before the actors' own step, which keeps them on the map. */
export function updateMove({ propMgr }: SBDWorld): void {
  sweep(propMgr.targetMove6001, moveOn, null);
}

function moveOn(way: SBDMapProp6001Target): boolean {
  const { actor, actorId, sx, sy, tx, ty } = way;
  // The entry is dropped without removing the locks, since the object is no longer the actor that
  // got them.
  if (!actor?.isSame(actorId)) return true;
  // Tested before the time is added, so the step that reaches the goal still moves the monster,
  // and its locks fall one step later.
  if (way.pushTime >= PUSH_MS) {
    actor.move.removeCanNotMove(PUSHED);
    actor.move.removeInSpecialMove(PUSHED);
    return true;
  }
  way.pushTime += E_BattleConfig.WORLD_DT;
  // Fast at first: after half the time three quarters of the way are done. The limit of 1 makes it
  // end exactly on the goal.
  const share = Ease.quadOut(Math.min(1, way.pushTime / PUSH_MS));
  // Set from the fixed start, not added to the present place, so other shifts since the last step
  // are overwritten.
  actor.x = sx + (tx - sx) * share;
  actor.y = sy + (ty - sy) * share;
  return false;
}
