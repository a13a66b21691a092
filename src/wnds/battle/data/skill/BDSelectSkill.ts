import type { CDBattleSkill } from '../../../../data/excel';
import type { SBDWorld } from '../../../../data/struct_battle';

/** Puts the battle skills into effect that the player picks. */
export class BDSelectSkill {
  static process(_world: SBDWorld, _skill: CDBattleSkill): void {}
}
