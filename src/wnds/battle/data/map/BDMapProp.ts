import type { PropActor, SBDHit, SBDWorld } from '../../../../data/struct_battle';

/** Things that lie on the map to be picked up or broken open. */
export class BDMapProp {
  static update(_world: SBDWorld): void {}

  static receiveHit(_prop: PropActor, _hit: SBDHit): void {}

  static destroy(_prop: PropActor): void {}
}
