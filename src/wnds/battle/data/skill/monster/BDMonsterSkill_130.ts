// The monster rises out of reach, lets drops rain down on the player's surroundings, and comes down on him.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill130, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent, E_BulletType, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { BDMove } from '../../actors/BDMove';
import { isDue, openZone, setCircle, shoot, strike } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { flightMs } from '../../utils/paths';
import { blowOf, letGo, monsterSkill } from './monsterSkill';

/**
 * One key marks the four holds that start puts on the monster and land takes off, so both have to
 * use the same one.
 */
const KEY = `${MONSTER_SKILL_PREV}130`;
/**
 * Degrees: y grows upwards here, so a drop at 270 falls straight down.
 */
const DOWN = 270;
/**
 * A drop starts this far above its spot and lives just as long as the way down takes.
 */
const FALL = 400;

/**
 * A nonzero `startFlyTime` means that the monster is in the air. start sets it, fly reads the
 * phase of the flight from it, and land clears it together with all that start has put on the
 * monster.
 */
export class BDMonsterSkill_130 extends monsterSkill('info130', () => SBDMonsterSkill130, {
  row: row(
    { flyTime: ms, rainCount: whole, rainDt: ms, rowCount: whole, rowDy: whole, colCount: whole, colDx: whole },
    { powerRate: rate, rainSpeed: whole, randomOffset: whole, flyDy: whole, standInSkyTime: ms },
  ),
  holds: true,
  start(monster, flight) {
    const { world } = monster;
    // A release during a flight must not restart the clock or refill the rain.
    if (flight.startFlyTime > 0) return;
    // Zero stands for being on the ground, so a flight that begins at time 0 is noted as 1.
    flight.startFlyTime = world.gameTime || 1;
    flight.rainIndex = flight.rainCount;
    // The rain waits until the rise is over.
    flight.nextFireTime = world.gameTime + flight.flyTime;
    monster.inSky = true;
    monster.putImmuneMagicDamage(KEY, world.gameTime);
    monster.putImmunePhysicalDamage(KEY, world.gameTime);
    monster.monster.putPauseNearHit(KEY, world.gameTime);
    monster.move.inSpecialMove.put(KEY, world.gameTime);
    world.dispatch(E_BDWorldEvent.Skill_Monster_130_UpdateFlyState, monster, true);
  },
  step: fly,
  stop: land,
}) {}

function land(monster: MonsterActor, flight: SBDMonsterSkill130): void {
  // fly lands the monster itself, and the end of its action calls this again as `stop`, also after
  // a death in mid-air. The second call finds 0 and does nothing.
  if (flight.startFlyTime === 0) return;
  flight.startFlyTime = 0;
  flight.posWarnZone?.destroy();
  flight.posWarnZone = null;
  monster.inSky = false;
  monster.z = 0;
  monster.removeImmuneMagicDamage(KEY);
  monster.removeImmunePhysicalDamage(KEY);
  monster.monster.removePauseNearHit(KEY);
  monster.move.inSpecialMove.remove(KEY);
  monster.world.dispatch(E_BDWorldEvent.Skill_Monster_130_UpdateFlyState, monster, false);
}

function fly(monster: MonsterActor, flight: SBDMonsterSkill130, skill: SBDMonsterSkill): void {
  const { world } = monster;
  const { flyTime, standInSkyTime, flyDy } = flight;
  if (flight.startFlyTime === 0) return;
  const passed = world.gameTime - flight.startFlyTime;
  const left = 2 * flyTime + standInSkyTime - passed;
  // The smallest share wins: rise, full height or descent. With a flyTime of 1000 and a
  // standInSkyTime of 3000, 500 ms give 0.5 of flyDy, 2000 ms give 1, and 4500 ms, with 500 left,
  // give 0.5 again.
  monster.z = flyDy * Math.min(1, passed / flyTime, Math.max(0, left) / flyTime);
  if (flight.rainIndex > 0 && isDue(world, flight, 'nextFireTime', flight.rainDt)) {
    flight.rainIndex--;
    rain(monster, flight, skill);
  }
  // The spot is chosen once, when the descent begins; the player can still walk away from it.
  if (left <= flyTime && !flight.posWarnZone) {
    flight.posWarnZone = openZone(world, world.ctrlPlayer ?? monster);
    setCircle(world, flight.posWarnZone, Math.max(monster.halfWidth, monster.halfHeight));
    world.dispatch(E_BDWorldEvent.Skill_Monster_126_Warn, flight.posWarnZone);
  }
  if (flight.posWarnZone) dive(monster, flight.posWarnZone, left);
  if (left > 0) return;
  // The blow comes before land, which destroys the zone.
  if (flight.posWarnZone) strike(monster, flight.posWarnZone, monster.attackPowerV * flight.powerRate, blowOf(skill));
  land(monster, flight);
  letGo(monster, flight);
}

/** One step of an even way that ends there in so many ms. */
function dive(monster: MonsterActor, { x, y }: SBDWarnZone, left: number): void {
  // The share grows as the time runs out. With steps of 50 ms and 100 left it is 1/3, then 1/2,
  // then 1, so a way of 90 is covered as 30, 30, 30.
  const share = E_BattleConfig.WORLD_DT / (Math.max(0, left) + E_BattleConfig.WORLD_DT);
  BDMove.move(monster, (x - monster.x) * share, (y - monster.y) * share);
}

/** One drop for each place of a grid around the player. */
function rain(monster: MonsterActor, flight: SBDMonsterSkill130, skill: SBDMonsterSkill): void {
  const { world, attackPowerV } = monster;
  const { rowCount, rowDy, colCount, colDx, rainSpeed: speed, randomOffset, powerRate } = flight;
  const { x, y } = world.ctrlPlayer ?? monster;
  const off = (): number => world.dice.random(-randomOffset, randomOffset);
  const shot = { ...blowOf(skill), kind: E_BulletType.Monster_Skill_130_Drop, power: attackPowerV * powerRate, angle: DOWN, speed };
  for (let i = 0; i < rowCount * colCount; i++) {
    // Counted from the middle, so the grid stays centred: 5 columns give -2 to 2, 4 give -1.5 to
    // 1.5.
    const column = (i % colCount) - (colCount - 1) / 2;
    const line = Math.floor(i / colCount) - (rowCount - 1) / 2;
    shoot(monster, { ...shot, life: flightMs(FALL, speed), at: { x: x + column * colDx + off(), y: y + line * rowDy + off() + FALL } });
  }
}
