// The boss runs, hurts whoever it touches, and bounces off the edge of its arena.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill109, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_NumDepth, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { BDMove } from '../../actors/BDMove';
import { openZone, place, setCircle, strike } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { directionTo } from '../../utils/paths';
import { replace } from '../../utils/stats';
import { blowOf, letGo, monsterSkill } from './monsterSkill';
import { isLeaving, reflected, wayBack } from './rebounds';

/**
 * Marks the special move from start until stop removes it.
 */
const KEY = `${MONSTER_SKILL_PREV}109`;
const BOUNCE_AGAIN_MS = 618;

export class BDMonsterSkill_109 extends monsterSkill('info109', () => SBDMonsterSkill109, {
  row: row({ maxHitCount: whole, speed: whole, hitDuration: ms, powerRate: rate, spread: whole }),
  holds: true,
  // An open zone doubles as the sign that the charge is running. The speed depends on it, so the
  // zone has to be set or cleared before the speed is refreshed.
  begin: ({ move }, charge) => replace(move.speed, () => (charge.zone ? charge.speed : 0)),
  start(monster, charge) {
    const { world, halfWidth, halfHeight, move } = monster;
    // The run ends by counting contacts with the edge, so without an arena the skill gives the
    // monster back at once.
    if (!world.bossBattle?.bossActionZone) {
      letGo(monster, charge);
      return;
    }
    // A lastDirTime of 0 means that the next contact with the edge counts.
    charge.hitCount = charge.lastDirTime = 0;
    charge.hitTime.clear();
    charge.zone = openZone(world, monster, 0, charge.zone ?? undefined);
    // The circle goes round the corners of the monster's box: half sizes of 30 and 40 give a
    // radius of 50.
    setCircle(world, charge.zone, Math.sqrt(halfWidth * halfWidth + halfHeight * halfHeight));
    move.inSpecialMove.put(KEY, world.gameTime);
    monster.monster.lockMoveDir = true;
    move.speed.setRefresh(E_NumDepth.SkillReplace, true, true);
    // Aimed once at where the player stands now; a bounce does not aim at him again.
    if (world.ctrlPlayer) BDMove.turnTo(monster, world.ctrlPlayer);
    BDMove.resetMoveDxy(monster);
  },
  step: run,
  stop,
}) {}

function stop({ move, monster }: MonsterActor, charge: SBDMonsterSkill109): void {
  // Without a zone there is nothing to undo, so a second call changes nothing.
  if (!charge.zone) return;
  charge.zone.destroy();
  charge.zone = null;
  move.inSpecialMove.remove(KEY);
  monster.lockMoveDir = false;
  move.speed.setRefresh(E_NumDepth.SkillReplace, true, true);
}

function run(monster: MonsterActor, charge: SBDMonsterSkill109, skill: SBDMonsterSkill): void {
  const { world } = monster;
  const { zone } = charge;
  if (!zone) return;
  if (BDMove.canMove(monster)) BDMove.activeMoveBySpeed(monster);
  // The zone follows the move before the edge is tested and the blow is struck, so both use the
  // new position.
  place(world, zone, monster);
  const arena = world.bossBattle?.bossActionZone;
  // The last contact ends the run before the strike, so nobody is hurt in that step.
  if (!arena || isSpent(monster, charge, arena)) {
    stop(monster, charge);
    letGo(monster, charge);
    return;
  }
  // The hit times belong to the charge and are cleared at its start; hitDuration is the wait
  // before the same target can be hurt again.
  strike(monster, zone, monster.attackPowerV * charge.powerRate, blowOf(skill), charge.hitTime, charge.hitDuration);
}

/** Whether that was the last contact with the edge. One counts when the boss has been back inside since the one before. */
function isSpent(monster: MonsterActor, charge: SBDMonsterSkill109, arena: SBDWarnZone): boolean {
  const { world } = monster;
  // A ring turns him at his edge, a wall at his middle.
  const back = wayBack(world, monster, arena.circle ? (charge.zone?.circle?.r ?? 0) + 2 : 0);
  if (!back) {
    // The boss has to be seen away from the edge 618 ms or more after the counted contact. If one
    // counted at 10000, he can be ready for the next from 10618 on; while he keeps touching,
    // nothing more is counted.
    if (world.gameTime - charge.lastDirTime >= BOUNCE_AGAIN_MS) charge.lastDirTime = 0;
    return false;
  }
  const inwards = directionTo(monster, arena);
  if (charge.lastDirTime === 0) {
    charge.hitCount++;
    charge.lastDirTime = world.gameTime;
    // With a maxHitCount of 3 he bounces twice and the third contact ends the run.
    if (charge.hitCount >= charge.maxHitCount) return true;
    // A spread of 30 turns the reflected way by something between -15 and 15.
    const half = Math.floor(charge.spread / 2);
    BDMove.setMoveAngle(monster, reflected(monster, inwards) + world.dice.random(-half, half));
  }
  // A grazing bounce may still lead out.
  if (isLeaving(monster, back)) BDMove.setMoveAngle(monster, inwards);
  return false;
}
