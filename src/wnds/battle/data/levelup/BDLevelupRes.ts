import type { SBDWorld } from '../../../../data/struct_battle';

export class BDLevelupRes {
  static init(_world: SBDWorld): void {}

  static update(_world: SBDWorld): void {}
}
