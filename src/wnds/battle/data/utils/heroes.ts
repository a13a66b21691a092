// What heroes' special skills have in common beside zones and shots: whose HP counts, and the creatures that they call.
import type { SBDActor, SBDLiving, SummonedActor } from '../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent, type E_SummonedConfigId, HERO_HAVE_HP } from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import { BDSummoned } from '../actors/BDSummoned';
import { towards } from './paths';
import { base } from './stats';

/** Whose HP a hero's skill reads and takes: his own, or his player's where heroes have none. */
export function payerOf(hero: SBDActor): (SBDActor & { readonly living: SBDLiving }) | null {
  const payer = HERO_HAVE_HP ? hero : BDPlayer.getCtrlPlayer(hero);
  return payer?.living ? (payer as SBDActor & { living: SBDLiving }) : null;
}

/** Hears of all HP that the payer loses. */
export function onHpLoss(hero: SBDActor, lose: (hp: number) => void): void {
  if (HERO_HAVE_HP) hero.on(E_BDActorEvent.ReceiveHit, hero, (_hit, hp, before) => void (before > hp && lose(before - hp)));
  else {
    hero.world.on(E_BDWorldEvent.PlayerLossHP, hero, (hp, before, _hit, player) => {
      if (player.campIndex === hero.campIndex && before > hp) lose(before - hp);
    });
  }
}

interface Creatures {
  readonly hp: number;
  readonly power: number;
  readonly distance: number;
  /** How far the distance may be off. */
  readonly spread?: number;
}

/** Calls creatures to places around their owner. Their HP and power stay as they are given, whole and never below 1. */
export function summon(
  owner: SBDActor,
  id: E_SummonedConfigId,
  count: number,
  { hp, power, distance, spread = 0 }: Creatures,
): SummonedActor[] {
  const { world } = owner;
  const made: SummonedActor[] = [];
  for (let i = 0; i < count; i++) {
    const unit = BDSummoned.create(world, owner, id);
    if (!unit) break;
    base(unit.living.maxHp, Math.max(1, Math.floor(hp)));
    base(unit.attackPower, Math.max(1, Math.floor(power)));
    Object.assign(unit, towards(owner, world.dice.random(0, 359), distance + world.dice.random(-spread, spread)));
    made.push(unit);
  }
  return made;
}
