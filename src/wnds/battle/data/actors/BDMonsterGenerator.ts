import type { SBDWorld } from '../../../../data/struct_battle';

/** Brings the monsters into a battle, wave after wave. */
export class BDMonsterGenerator {
  static generate(_world: SBDWorld): void {}
}
