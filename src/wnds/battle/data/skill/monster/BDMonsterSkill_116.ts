// The monster stands, a circle follows the player, and the monster leaps into it; a few times.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill116 } from '../../../../../data/struct_battle';
import { E_BDWorldEvent, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { openZone, place, setCircle, strike } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { blowOf, letGo, monsterSkill } from './monsterSkill';

/**
 * Marks the special move; stop removes it, so it is put back before another leap.
 */
const KEY = `${MONSTER_SKILL_PREV}116`;
/** He rises as on a way of this length also where he comes down close by, or nobody would see the leap that hurts. */
const SHORTEST_WAY = 300;

export class BDMonsterSkill_116 extends monsterSkill('info116', () => SBDMonsterSkill116, {
  row: row({ warnRadius: whole, standDuration: ms, lockDuration: ms, flyDuration: ms, powerRate: rate, jumpCount: whole }),
  holds: true,
  start({ world, move }, leap) {
    // Counts down the leaps still to come; 0 means that the skill is not running.
    leap.jumpIndex = leap.jumpCount;
    leap.phaseTime = world.gameTime;
    move.inSpecialMove.put(KEY, world.gameTime);
  },
  step: act,
  stop,
}) {}

function stop(monster: MonsterActor, leap: SBDMonsterSkill116): void {
  // Has to come before the fields are reset, since it needs the zone and the flag. A leap cut
  // short in the air is finished for listeners too.
  if (leap.isFlying && leap.zone) monster.world.dispatch(E_BDWorldEvent.Skill_Monster_116_Finish_Jump, leap.zone, monster);
  monster.z = 0;
  monster.move.inSpecialMove.remove(KEY);
  // This runs after each landing as well as at the end, so a caller who wants more leaps has to
  // restore the count.
  leap.jumpIndex = 0;
  leap.isFlying = false;
  leap.zone?.destroy();
  leap.zone = null;
}

function act(monster: MonsterActor, leap: SBDMonsterSkill116, skill: SBDMonsterSkill): void {
  const { world } = monster;
  if (leap.jumpIndex <= 0) return;
  // The phase follows from two fields: no zone is standing, a zone is aiming, and isFlying is the
  // leap. The phaseTime restarts with each change, so passed is the time within the current phase.
  const passed = world.gameTime - leap.phaseTime;
  if (leap.isFlying) fly(monster, leap, skill, passed);
  else if (leap.zone) aim(monster, leap, passed);
  else if (passed >= leap.standDuration) {
    leap.phaseTime = world.gameTime;
    // Without a player the circle opens under the monster itself.
    leap.zone = openZone(world, world.ctrlPlayer ?? monster);
    setCircle(world, leap.zone, leap.warnRadius);
    world.dispatch(E_BDWorldEvent.Skill_Monster_116_Zone, leap.zone);
  }
}

function aim(monster: MonsterActor, leap: SBDMonsterSkill116, passed: number): void {
  const { world } = monster;
  if (!leap.zone) return;
  // The circle follows the player until lockDuration is over and then stays, which leaves him the
  // flight to get out.
  if (passed < leap.lockDuration) {
    if (world.ctrlPlayer) place(world, leap.zone, world.ctrlPlayer);
    return;
  }
  leap.phaseTime = world.gameTime;
  leap.isFlying = true;
  // The take-off point is kept because the flight is worked out from it, not from the last
  // position.
  leap.jumpX = monster.x;
  leap.jumpY = monster.y;
  world.dispatch(E_BDWorldEvent.Skill_Monster_116_Start_Jump, leap.zone, monster);
}

function fly(monster: MonsterActor, leap: SBDMonsterSkill116, skill: SBDMonsterSkill, passed: number): void {
  const { world, attackPowerV } = monster;
  const { zone, jumpX, jumpY } = leap;
  if (!zone) return;
  // At least 1 ms, or a flight time of 0 would divide by zero.
  const share = Math.min(1, passed / Math.max(1, leap.flyDuration));
  const dx = zone.x - jumpX;
  const dy = zone.y - jumpY;
  monster.x = jumpX + dx * share;
  monster.y = jumpY + dy * share;
  // The top is half the way: 400 rises to 200, while 100 counts as 300 and rises to 150.
  monster.z = 2 * share * (1 - share) * Math.max(SHORTEST_WAY, Math.sqrt(dx * dx + dy * dy));
  if (share < 1) return;
  // Has to come before stop, which destroys the zone that is struck.
  strike(monster, zone, attackPowerV * leap.powerRate, blowOf(skill));
  // Saved first because stop sets the count to 0. With a jumpCount of 3 the landings leave 2, 1
  // and 0, and the last one lets the monster go.
  const left = leap.jumpIndex - 1;
  stop(monster, leap);
  if (left <= 0) {
    letGo(monster, leap);
    return;
  }
  leap.jumpIndex = left;
  // The next leap begins with standing again, since stop has removed the zone.
  leap.phaseTime = world.gameTime;
  monster.move.inSpecialMove.put(KEY, world.gameTime);
}
