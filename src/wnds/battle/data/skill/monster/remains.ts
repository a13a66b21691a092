// Hits by monsters that have died: nobody sends them.
import { type SBDActor, SBDHit, type SBDWarnZone, type SBDWorld } from '../../../../../data/struct_battle';
import { E_BattleSkillType, E_Camp } from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { BDMonster } from '../../actors/BDMonster';
import { BDCollision } from '../../utils/BDCollision';
import { search } from '../../utils/search';

/** Everybody in the zone, or those whom `mayHit` keeps. The skill is known by its type alone. */
export function strikeByDead(
  world: SBDWorld,
  zone: SBDWarnZone,
  power: number,
  type: number,
  mayHit?: (target: SBDActor) => boolean,
): void {
  search((found) => {
    for (const target of BDCollision.retrieveZone(world, zone, BDMonster.filterMonsterTarget, found).getValues()) {
      if (mayHit && !mayHit(target)) continue;
      const hit = SBDHit.create();
      hit.power = power;
      hit.skillType = E_BattleSkillType.Monster;
      hit.skillId = type;
      hit.deadSkill = true;
      hit.camp = E_Camp.Monster;
      BDActor.receiveHit(target, hit);
    }
  });
}
