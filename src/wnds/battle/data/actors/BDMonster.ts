import type { MonsterActor, SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { HERO_HAVE_HP } from '../../../../shared/enums';

export class BDMonster {
  static update(_monster: MonsterActor): void {}

  static dead(_monster: MonsterActor, _before: number): void {}

  static destroy(_monster: MonsterActor): void {}

  static processBullet(_world: SBDWorld): void {}

  static processCloseHit(_world: SBDWorld): void {}

  /** Whoever monsters may hit. */
  static filterMonsterTarget({ hero, player, summoned }: SBDActor): boolean {
    if (hero) return HERO_HAVE_HP && hero.deadTime === 0;
    return !!player || (!!summoned && !summoned.notHaveHp && !summoned.notBeMonsterTarget);
  }
}
