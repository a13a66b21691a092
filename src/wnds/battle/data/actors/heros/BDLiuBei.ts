// Calls soldiers who explode when they die. Later they leave a trail that slows his enemies. See BDLiuBeiShiBing.
import { type HeroActor, SBDLiuBei, type SBDLiuBeiSlowDownZone } from '../../../../../data/struct_battle';
import { E_SummonedConfigId } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { endSlows, isDue, slow, stepAll } from '../../utils/effects';
import { summonByShare } from '../../utils/heroes';
import { enlarge, more, ms, rate, row, whole } from '../../utils/params';
import { BDPlayer } from '../BDPlayer';
import { faster, heroSkill } from './heroSkill';

/**
 * A cast only summons the soldiers; the steady work here is on the trails. hinder looks for
 * enemies on a trail and slows them, and endSlows releases those whose time in skill.slowed is
 * over. A trail is dropped when hinder returns true.
 */
const PLACE = { distance: 60, spread: 10 };
const CHECK_EVERY_MS = 100;

export class BDLiuBei extends heroSkill('liuBei', () => SBDLiuBei, {
  levels: [
    row({ soldierCount: whole, maxHpRate: rate, powerRate: rate, boomRadius: whole, boomPowerRate: rate }),
    faster(),
    enlarge('boomRadius'),
    row({ slowRate: rate, trailDuration: ms }),
    more({ trailDuration: ms }),
    more({ soldierCount: whole }),
  ],
  begin(hero, skill) {
    // The same pass is set as his update while dead, so that trails and slows still come to their
    // end then.
    hero.hero.deadUpdate = () => stepTrails(hero, skill);
  },
  step: stepTrails,
  effect: (hero, { soldierCount, maxHpRate, powerRate }) =>
    summonByShare(hero, E_SummonedConfigId.LiuBeiShiBing, soldierCount, maxHpRate, powerRate, PLACE),
}) {}

function stepTrails(hero: HeroActor, skill: SBDLiuBei): void {
  // Trails first, so a slow that a new trail prolongs is not ended in the same step.
  stepAll(hero, skill, skill.trail, hinder);
  endSlows(skill, hero.world, skill.slowed);
}

/** Whoever steps on a trail is slow until that part of it ends, and no slower on two of them. */
function hinder(hero: HeroActor, skill: SBDLiuBei, trail: SBDLiuBeiSlowDownZone): boolean {
  const { world } = hero;
  const end = trail.createTime + skill.trailDuration;
  // Stands before the timer check, so a trail ends on time and not only at its next look.
  if (world.gameTime >= end) return true;
  if (!isDue(world, trail, 'nextCheckTime', CHECK_EVERY_MS)) return false;
  const found = BDCollision.retrieveZone(hero, trail.zone, BDPlayer.filterLivingTarget, BDCollision.getActorMap());
  for (const target of found.getValues()) {
    // Whoever this trail already holds is passed over; his slow was set to last until its end.
    if (trail.putSlowDownTarget(target.uniqId, target)) continue;
    // The later end wins: if another trail slows him until 5000 and this one ends at 4000, it
    // stays 5000.
    slow(skill, target, skill.slowRate, skill.slowed, Math.max(end, skill.getSlowed(target.uniqId)));
  }
  // Handed back after its last use; found must not be read after this.
  BDCollision.recoverActorMap(found);
  return false;
}
