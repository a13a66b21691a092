import type { MonsterActor, SBDActor, SBDMonsterSkill } from '../../../../../data/struct_battle';
import { BDActor } from '../../actors/BDActor';
import { BDWorld } from '../../BDWorld';

/** Lives only for a while. */
export class BDMonsterSkill_120 {
  static create(monster: MonsterActor, _target: SBDActor, { skillConfig }: SBDMonsterSkill): void {
    const { world } = monster;
    BDWorld.worldTimerMap.get(world.uniqId)?.once(skillConfig.pa[0] ?? 0, monster, () => BDActor.dead(monster));
  }
}
