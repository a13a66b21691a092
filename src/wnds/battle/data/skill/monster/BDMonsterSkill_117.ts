// Boomerangs fly out, wait and come back.
import { assign } from '../../../../../api/utils/assign';
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill117, SBDMonsterSkill117Bullet } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { openZone, place, setCircle, strike, sweep, turn } from '../../utils/effects';
import { half, ms, perStep, radians, rate, row, whole } from '../../utils/params';
import { directionTo, fan, nearer, towards } from '../../utils/paths';
import { blowOf, letGo, monsterSkill } from './monsterSkill';

/** One turn in 400 ms. */
const SPIN = (E_BattleConfig.WORLD_DT * 2 * Math.PI) / 400;
const CHECK_MS = 100;
/**
 * Counts separately for each boomerang, because strike is given the boomerang's own target record
 * and not one shared by the volley.
 */
const HIT_AGAIN_MS = 1000;
/** By how much of their spacing they are off. */
const OFF = 0.168;

/**
 * The monster is held from the cast until the last boomerang is back: sweep drops those for which
 * fly returns true, and letGo follows in the same step in which none is left.
 */
export class BDMonsterSkill_117 extends monsterSkill('info117', () => SBDMonsterSkill117, {
  row: row({ count: whole, radius: half, angle: whole, powerRate: rate }, { flyDistance: whole, speed: perStep, stayTime: ms }),
  holds: true,
  start(monster, volley) {
    const { world } = monster;
    const { count, angle: spacing, flyDistance } = volley;
    for (const [i, angle] of fan(directionTo(monster, world.ctrlPlayer ?? monster), count, spacing).entries()) {
      const boomerang = SBDMonsterSkill117Bullet.create();
      // With a spacing of 30 degrees and a fraction of 0.5 the path is 0.168 * 0.5 * 30 = 2.52
      // degrees off.
      const way = angle + OFF * world.dice.fraction() * spacing;
      const { x, y } = towards(monster, way, flyDistance);
      // Their searches fall into different steps.
      assign(boomerang, { tx: x, ty: y, nextCheckTime: world.gameTime + (i * E_BattleConfig.WORLD_DT) / 2 });
      setCircle(world, openZone(world, monster, radians(way), boomerang.zone), volley.radius);
      volley.putBullet(boomerang.uniqId, boomerang);
      world.dispatch(E_BDWorldEvent.Skill_Monster_117_Bullet, boomerang.zone, monster);
    }
  },
  step(monster, volley, skill) {
    sweep(volley.bullet, (boomerang) => fly(monster, volley, skill, boomerang), null);
    if (volley.bullet.size() === 0) letGo(monster, volley);
  },
}) {}

function fly(monster: MonsterActor, volley: SBDMonsterSkill117, skill: SBDMonsterSkill, boomerang: SBDMonsterSkill117Bullet): boolean {
  const { world } = monster;
  const { zone, tx, ty, target } = boomerang;
  // A turnTime of 0 means that the far point has not been reached. Without the first test every
  // boomerang would turn back at once.
  const isBack = boomerang.turnTime > 0 && world.gameTime >= boomerang.turnTime;
  // The far point was fixed at the start, while the way back follows the monster to wherever it
  // stands now.
  const goal = isBack ? monster : { x: tx, y: ty };
  place(world, zone, nearer(zone, goal, volley.speed));
  // The exact comparison relies on nearer ending on the goal's own coordinates. A rounding error
  // beside them would keep the boomerang out for good.
  const hasArrived = zone.x === goal.x && zone.y === goal.y;
  if (isBack && hasArrived) return true;
  // Set once, on arrival: reached at 5000 with a stay of 600, it turns back in the first step from
  // 5600 on. While it waits it still spins and strikes.
  if (hasArrived && boomerang.turnTime === 0) boomerang.turnTime = world.gameTime + volley.stayTime;
  turn(world, zone, zone.radian + SPIN);
  if (world.gameTime < boomerang.nextCheckTime) return false;
  // It rests only after a hit: in between it would fly past somebody.
  if (strike(monster, zone, monster.attackPowerV * volley.powerRate, blowOf(skill), target, HIT_AGAIN_MS))
    boomerang.nextCheckTime += CHECK_MS;
  return false;
}
