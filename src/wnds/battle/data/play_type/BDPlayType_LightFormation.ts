import type { SBDWorld } from '../../../../data/struct_battle';

/** Circles of light in which the player has to stand for a while. */
export class BDPlayType_LightFormation {
  static update(_world: SBDWorld): void {}
}
