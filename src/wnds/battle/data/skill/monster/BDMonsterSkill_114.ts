/*
 * Passes monster, target and skill unchanged to BDStorageDash and keeps no state of its own.
 */
import type { MonsterActor, SBDActor, SBDMonsterSkill } from '../../../../../data/struct_battle';
import { BDStorageDash } from './BDStorageDash';

/** Gathers strength and dashes. */
export class BDMonsterSkill_114 {
  static create(monster: MonsterActor, target: SBDActor, skill: SBDMonsterSkill): void {
    BDStorageDash.start(monster, target, skill);
  }
}
