import type { SummonedActor } from '../../../../data/struct_battle';

/** Creatures that heroes and skills bring into the battle. */
export class BDSummoned {
  static update(_unit: SummonedActor): void {}

  static dead(_unit: SummonedActor): void {}

  static destroy(_unit: SummonedActor): void {}
}
