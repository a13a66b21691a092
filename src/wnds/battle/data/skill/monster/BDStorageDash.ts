import type { MonsterActor } from '../../../../../data/struct_battle';

/** A charge that a monster prepares, shows and runs. */
export class BDStorageDash {
  static update(_monster: MonsterActor): void {}
}
