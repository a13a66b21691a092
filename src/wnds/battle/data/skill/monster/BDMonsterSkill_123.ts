// Blades turn around the monster, stand still and turn back.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill123, SBDMonsterSkill123Zone } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { openZone, place, setRect, strike, turn } from '../../utils/effects';
import { ms, or, perStep, radians, rate, row, whole } from '../../utils/params';
import { inTurn } from './inTurn';
import { blowOf, monsterSkill } from './monsterSkill';

const ROUND = 2 * Math.PI;

/**
 * The blades share one angle, mill.radian, which isOver moves through the three phases.
 * sweepBlades then derives each blade's place from it, so they keep their distances and follow the
 * monster.
 */
export class BDMonsterSkill_123 extends monsterSkill('info123', () => SBDMonsterSkill123, {
  row: row(
    { count: whole, width: whole, height: whole, rotateSpeed: (degrees) => radians(perStep(degrees)) },
    { clockwiseCount: whole, anticlockwiseCount: whole, powerRate: rate, hitCd: or(E_BattleConfig.DefHurtDuration) },
    { bossDr: whole, clockwiseStand: or(1000, ms) },
  ),
  begin({ width, height }, mill) {
    // Without a distance of its own the row gets half the monster's shorter side: 100 by 80 gives
    // 40.
    mill.bossDr ||= Math.min(width, height) / 2;
  },
  start(monster, mill) {
    const { world } = monster;
    mill.startRadian = radians(world.dice.random(0, 360));
    mill.radian = 0;
    mill.inClockwise = true;
    // The first way is shorter by the angle of the start.
    mill.clockwiseRadian = mill.startRadian - ROUND * mill.clockwiseCount;
    // In degrees, with a start of 90, two rounds out and one back: the first limit is 90 - 720 =
    // -630, the second -630 + 360 = -270.
    mill.anticlockwiseRadian = mill.clockwiseRadian + ROUND * mill.anticlockwiseCount;
    for (let i = mill.count - 1; i >= 0; i--) {
      const blade = SBDMonsterSkill123Zone.create();
      // Four blades stand at 270, 180, 90 and 0 degrees from the start.
      blade.radian = (i * ROUND) / mill.count;
      setRect(world, openZone(world, monster, mill.startRadian + blade.radian, blade.zone), mill.width, mill.height);
      mill.putZone(blade.uniqId, blade);
      world.dispatch(E_BDWorldEvent.Skill_Monster_123_Zone, blade.zone, monster);
    }
  },
  step(monster, mill, skill) {
    // After the clearing below there are no blades, so the phases stand still until the next
    // start. It also guarantees sweepBlades at least one.
    if (mill.zone.size() === 0) return;
    if (isOver(mill, monster.world.gameTime)) mill.clearZoneMap(true);
    else sweepBlades(monster, mill, skill);
  },
}) {}

/**
 * Moves the mill on by one step and returns true when the way back is done.
 */
function isOver(mill: SBDMonsterSkill123, now: number): boolean {
  if (mill.inClockwise) {
    mill.radian -= mill.rotateSpeed;
    if (mill.radian >= mill.clockwiseRadian) return false;
    mill.inClockwise = false;
    mill.nextStartRotateTime = now + mill.clockwiseStand;
  } else if (mill.nextStartRotateTime > 0) {
    // A time of 0 marks the pause as over. The way back begins in the step after this one.
    if (now >= mill.nextStartRotateTime) mill.nextStartRotateTime = 0;
  } else {
    mill.radian += mill.rotateSpeed;
    return mill.radian > mill.anticlockwiseRadian;
  }
  return false;
}

function sweepBlades(monster: MonsterActor, mill: SBDMonsterSkill123, skill: SBDMonsterSkill): void {
  const { world, x, y, attackPowerV } = monster;
  const blades = mill.zone.getValues();
  // One blade is tested in each step, which spares the search for the others. It is picked here
  // but strikes after the loop, at its new place.
  const tested = blades[inTurn(mill, blades.length)];
  for (const { zone, radian } of blades) {
    // Start angle, common turn and the blade's own share add up to its direction from the monster.
    const way = mill.startRadian + mill.radian + radian;
    turn(world, zone, way);
    place(world, zone, { x: x + mill.bossDr * Math.cos(way), y: y + mill.bossDr * Math.sin(way) });
  }
  strike(monster, tested.zone, attackPowerV * mill.powerRate, blowOf(skill), tested.target, mill.hitCd);
}
