import type { Hero } from '../../../../data/struct';
import type { HeroActor, SBDWorld } from '../../../../data/struct_battle';

/** The heroes who fight beside the players. */
export class BDHero {
  static create(_world: SBDWorld, _hero: Hero, _campIndex = 0): HeroActor | null {
    return null;
  }

  static update(_hero: HeroActor): void {}

  static dead(_hero: HeroActor): void {}

  static destroy(_hero: HeroActor): void {}
}
