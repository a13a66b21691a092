// Wheels circle the monster.
import { RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill127, SBDMonsterSkill127Bullet } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { openZone, place, setCircle, strike, turn } from '../../utils/effects';
import { ms, perStep, rate, row, whole } from '../../utils/params';
import { towards } from '../../utils/paths';
import { inTurn } from './inTurn';
import { blowOf, monsterSkill } from './monsterSkill';

const ROUND = 2 * Math.PI;
/** Each turns around itself once in a second. */
const SPIN = ROUND / E_BattleConfig.WORLD_FPS;
/**
 * Passed with the wheel's own target record, so it counts for each wheel separately.
 */
const HIT_AGAIN_MS = 618;

/**
 * The zone's radian is the wheel's place on the circle, and roll moves it on and derives the
 * position from it. The wheel's own spin is kept apart in showRadian.
 */
export class BDMonsterSkill_127 extends monsterSkill('info127', () => SBDMonsterSkill127, {
  row: row({ count: whole, bulletRadius: whole, flyRadius: whole, flyRadian: perStep, powerRate: rate, lifeTime: ms }),
  begin(_monster, wheels) {
    // The row has the speed along the circle.
    wheels.flyRadian /= wheels.flyRadius || 1;
  },
  start(monster, wheels) {
    const { world } = monster;
    wheels.destroyTime = world.gameTime + wheels.lifeTime;
    for (let i = wheels.count - 1; i >= 0; i--) {
      const wheel = SBDMonsterSkill127Bullet.create();
      // Three wheels stand at 240, 120 and 0 degrees.
      const radian = (i * ROUND) / wheels.count;
      setCircle(world, openZone(world, placeOf(monster, wheels, radian), radian, wheel.zone), wheels.bulletRadius);
      wheels.putBullet(wheel.uniqId, wheel);
      world.dispatch(E_BDWorldEvent.Skill_Monster_127_Zone, wheel.zone);
    }
  },
  step: roll,
}) {}

const placeOf = (monster: MonsterActor, { flyRadius }: SBDMonsterSkill127, radian: number): { x: number; y: number } =>
  towards(monster, radian * RADIAN_TO_ANGLE, flyRadius);

function roll(monster: MonsterActor, wheels: SBDMonsterSkill127, skill: SBDMonsterSkill): void {
  const { world, attackPowerV } = monster;
  // A time of 0 means that no wheels are out, so the steps after the end do nothing.
  if (wheels.destroyTime === 0) return;
  if (world.gameTime >= wheels.destroyTime) {
    wheels.destroyTime = 0;
    wheels.clearBulletMap(true);
    return;
  }
  const all = wheels.bullet.getValues();
  for (const { zone } of all) {
    zone.showRadian += SPIN;
    // Has to come before place, which reads the new angle. As the centre is the monster's present
    // position, the circle moves along with it.
    turn(world, zone, zone.radian + wheels.flyRadian);
    place(world, zone, placeOf(monster, wheels, zone.radian));
  }
  // One wheel is searched in each step. With a count of 0 there is none, hence the test below.
  const tested = all[inTurn(wheels, all.length)];
  if (tested) strike(monster, tested.zone, attackPowerV * wheels.powerRate, blowOf(skill), tested.target, HIT_AGAIN_MS);
}
