import type { Player } from '../../../../data/struct';
import type { SBDWorld } from '../../../../data/struct_battle';

export class BDTalentSkill {
  static update(_world: SBDWorld): void {}

  static processYXQH(_world: SBDWorld, _player: Player, _campIndex: number): void {}
}
