import type { SBDWorld } from '../../../../data/struct_battle';

/** The circle that closes around the players of a battle king. */
export class BDPlayType_PoisonZone {
  static create(_world: SBDWorld): void {}

  /** Of the circle as it is now. */
  static getRadius(_world: SBDWorld): number {
    return 0;
  }

  static update(_world: SBDWorld): void {}
}
