// Zones that hold whoever is inside when they close, and hurt him until they open.
import {
  type MonsterActor,
  type SBDActor,
  type SBDMonsterSkill,
  SBDMonsterSkill126,
  SBDMonsterSkill126CatchZone,
} from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { BDMonster } from '../../actors/BDMonster';
import { isDue, openZone, setCircle, strike, sweep, watchZone } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { blowOf, monsterSkill } from './monsterSkill';

/**
 * A trap is laid under the player, warns for delay, closes, and opens after lifeTime. What it
 * holds is noted in its own catchTarget, through which the same actors are freed later.
 */
export class BDMonsterSkill_126 extends monsterSkill('info126', () => SBDMonsterSkill126, {
  row: row({ radius: whole, delay: ms, lifeTime: ms, releaseCount: whole, hitCd: ms, powerRate: rate }),
  begin(monster, traps) {
    // Nobody would let them go.
    monster.on(E_BDActorEvent.Dead, traps, () => {
      for (const trap of traps.catchZone.getValues()) open(monster, trap);
      // Comes after the opening, which still needs the record of who was caught in each trap.
      traps.clearCatchZoneMap(true);
    });
  },
  start({ world }, traps) {
    traps.unReleaseCount = traps.releaseCount;
    traps.nextReleaseTime = world.gameTime;
  },
  step(monster, traps, skill) {
    // Runs before a new trap is laid, so that one is first handled in the next step.
    sweep(traps.catchZone, (trap) => hold(monster, traps, skill, trap), null);
    if (traps.unReleaseCount <= 0 || !isDue(monster.world, traps, 'nextReleaseTime', traps.delay)) return;
    traps.unReleaseCount--;
    lay(monster, traps);
  },
}) {}

function lay(monster: MonsterActor, traps: SBDMonsterSkill126): void {
  const { world } = monster;
  const trap = SBDMonsterSkill126CatchZone.create();
  const at = world.ctrlPlayer ?? monster;
  trap.warn = openZone(world, at);
  // The warning and the real zone open together at the same place. The createTime of the zone is
  // therefore the beginning of the warning.
  for (const zone of [trap.warn, openZone(world, at, 0, trap.zone)]) setCircle(world, zone, traps.radius);
  traps.putCatchZone(trap.uniqId, trap);
  world.dispatch(E_BDWorldEvent.Skill_Monster_126_Warn, trap.warn);
}

/**
 * Each trap has a key of its own, so an actor caught in two stays held when the first one opens.
 */
const keyOf = ({ uniqId }: SBDMonsterSkill126CatchZone): string => `${MONSTER_SKILL_PREV}126_${uniqId}`;
const release = (trap: SBDMonsterSkill126CatchZone) => (actor: SBDActor) => void actor.move.removeCanNotMove(keyOf(trap));

function open(monster: MonsterActor, trap: SBDMonsterSkill126CatchZone): void {
  // Without a zone nobody counts as inside, so everybody in catchTarget is released and nobody new
  // is seized.
  watchZone(monster, null, BDMonster.filterMonsterTarget, trap.catchTarget, () => {}, release(trap));
}

function hold(monster: MonsterActor, traps: SBDMonsterSkill126, skill: SBDMonsterSkill, trap: SBDMonsterSkill126CatchZone): boolean {
  const { world } = monster;
  const { zone, catchTarget } = trap;
  // Counted from the closing: a trap laid at 5000 with a delay of 1000 has -600 at 5400 and 0 at
  // 6000.
  const age = world.gameTime - zone.createTime - traps.delay;
  if (age < 0) return false;
  // The warning also serves as the mark that the trap is still open. Once it is null this part is
  // skipped, so somebody who walks in later is not seized.
  if (trap.warn) {
    trap.warn.destroy();
    trap.warn = null;
    world.dispatch(E_BDWorldEvent.Skill_Monster_126_Zone, zone);
    const seize = (actor: SBDActor): void => void actor.move.putCanNotMove(keyOf(trap), world.gameTime);
    watchZone(monster, zone, BDMonster.filterMonsterTarget, catchTarget, seize, release(trap));
  }
  // Freeing has to come before true is returned, as sweep then drops the trap together with its
  // record. In this last step it no longer strikes.
  if (age >= traps.lifeTime) {
    open(monster, trap);
    return true;
  }
  if (isDue(world, trap, 'nextHitTime', traps.hitCd)) {
    world.dispatch(E_BDWorldEvent.Skill_Monster_126_ZoneHit, zone);
    strike(monster, zone, monster.attackPowerV * traps.powerRate, blowOf(skill));
  }
  return false;
}
