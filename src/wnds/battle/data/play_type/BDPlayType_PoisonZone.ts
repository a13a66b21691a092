import type { SBDWorld } from '../../../../data/struct_battle';

/** The circle that closes around the players of a battle king. */
export class BDPlayType_PoisonZone {
  static update(_world: SBDWorld): void {}
}
