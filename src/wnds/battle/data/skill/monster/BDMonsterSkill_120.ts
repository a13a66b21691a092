import type { MonsterActor, SBDActor, SBDMonsterSkill } from '../../../../../data/struct_battle';
import { E_ActorDeadType } from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { BDWorld } from '../../BDWorld';

/** Lives only for a while. */
export class BDMonsterSkill_120 {
  static create(monster: MonsterActor, _target: SBDActor, { skillConfig }: SBDMonsterSkill): void {
    const { world } = monster;
    BDWorld.stepTimer(world)?.once(skillConfig.pa[0] ?? 0, monster, expire, [monster]);
  }
}

/** One that is dying would count as killed twice. */
function expire(monster: MonsterActor): void {
  if (monster.dead.type === E_ActorDeadType.UnDead) BDActor.dead(monster);
}
