// The player characters. Their filters tell friend from foe for the whole battle.
import type { Player } from '../../../../data/struct';
import type { PlayerActor, SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { E_ActorDeadType, E_AttackTargetType, E_Camp, E_NormalAttackType, HERO_HAVE_HP } from '../../../../shared/enums';
import { BDWorld } from '../BDWorld';

/** Bits of a search for the actors of one side. */
export enum E_CampMask {
  Player = 1,
  Hero = 2,
  Summoned = 4,
  All = 7,
}

export class BDPlayer {
  static create(_world: SBDWorld, _configId: number, _campIndex: number, _player: Player): PlayerActor | null {
    return null;
  }

  static update(_player: PlayerActor): void {}

  static dead(_player: PlayerActor): void {}

  static destroy(_player: PlayerActor): void {}

  static updateAiMove(_world: SBDWorld): void {}

  /** The player on whose side an actor fights; without one, the player of the battle that runs. */
  static getCtrlPlayer(actor: SBDActor | null): PlayerActor | null {
    return (actor ? actor.world.getCampPlayer(actor.campIndex) : BDWorld.runningWorld?.ctrlPlayer) ?? null;
  }

  /** Whoever may be hit on behalf of `by`. */
  static filterTarget(candidate: SBDActor, by: SBDActor | null): boolean {
    if (candidate.camp === E_Camp.Player) return isOpponent(candidate, by) && (!candidate.hero || HERO_HAVE_HP);
    const { monster, bullet, prop, attackTarget } = candidate;
    if (candidate.camp !== E_Camp.Monster || candidate.dead.type !== E_ActorDeadType.UnDead) return false;
    if (monster) return monster.bossShowTime <= 0;
    if (bullet) return bullet.canHitDown;
    if (prop) return prop.needHit;
    if (!attackTarget) return true;
    const isOutOfPlace = attackTarget.type === E_AttackTargetType.Statue && isRanged(by);
    return attackTarget.attackCamp === E_Camp.Player && !isOutOfPlace;
  }

  /** The living among them. */
  static filterLivingTarget(candidate: SBDActor, by: SBDActor | null): boolean {
    if (candidate.camp === E_Camp.Player) return !candidate.bullet && BDPlayer.filterTarget(candidate, by);
    if (candidate.camp !== E_Camp.Monster || !candidate.living || candidate.dead.type !== E_ActorDeadType.UnDead) return false;
    return !candidate.monster || candidate.monster.bossShowTime <= 0;
  }

  /** Whoever is on the side of `by`; without one, on any player's side. */
  static filterCamp(candidate: SBDActor, by: SBDActor | null): boolean {
    if (candidate.camp !== E_Camp.Player) return false;
    if (!candidate.world.haveOtherPlayer) return true;
    return !candidate.bullet && (!by || by.campIndex === candidate.campIndex);
  }

  /** Adds the actors of an actor's side: the player, the heroes from the highest id down, then the summoned units. */
  static getCampActorList(actor: SBDActor, out: SBDActor[] = [], onlyLiving = true, mask: number = E_CampMask.All): SBDActor[] {
    const { world, campIndex } = actor;
    const player = world.getCampPlayer(campIndex);
    if (mask & E_CampMask.Player && player) out.push(player);
    const heroes = (mask & E_CampMask.Hero && world.getCampHero(campIndex)?.getCampHeroValues()) || [];
    for (let i = heroes.length - 1; i >= 0; i--) {
      const { living } = heroes[i];
      if (!onlyLiving || !living || living.hp > 0) out.push(heroes[i]);
    }
    const units = (mask & E_CampMask.Summoned && world.getCampSummoned(campIndex)?.getCampSummonedValues()) || [];
    for (let i = units.length - 1; i >= 0; i--) {
      const { summoned, dead } = units[i];
      if (summoned.notHaveHp || summoned.notHitOrHealing) continue;
      if (!onlyLiving || dead.type === E_ActorDeadType.UnDead) out.push(units[i]);
    }
    return out;
  }
}

const isOpponent = (candidate: SBDActor, by: SBDActor | null): boolean =>
  candidate.world.haveOtherPlayer && !!by && by.campIndex !== candidate.campIndex;

/** Heroes who shoot and chant leave statues alone. */
const isRanged = (by: SBDActor | null): boolean =>
  by?.hero?.attackType === E_NormalAttackType.Chant || by?.hero?.attackType === E_NormalAttackType.Fire;
