import type { DPNum } from '../../../../api/struct/DPNum';
import type { SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, type E_NumDepth, E_PlayerPropertyId as id } from '../../../../shared/enums';
import { Bonus } from '../utils/stats';

enum As {
  Amount,
  Rate,
  /** Over 10000, of what stands below. */
  Share,
}

/** Which number of an actor an attribute raises. */
const NUMBERS: Readonly<Record<number, readonly [of: (actor: SBDActor) => DPNum | undefined, as: As] | undefined>> = {
  [id.Attack]: [(actor) => actor.attackPower, As.Amount],
  [id.AttackPercentage]: [(actor) => actor.attackPower, As.Share],
  [id.Health]: [(actor) => actor.living?.maxHp, As.Amount],
  [id.HealthPercentage]: [(actor) => actor.living?.maxHp, As.Share],
  [id.DamageReduction]: [(actor) => actor.injuryFreeRate, As.Rate],
  [id.CriticalChance]: [(actor) => actor.critRate, As.Rate],
  [id.CriticalDamage]: [(actor) => actor.critPowerRate, As.Rate],
  [id.MovementSpeed]: [(actor) => actor.move.speed, As.Amount],
  [id.AttackRange]: [(actor) => actor.attackDistance, As.Share],
  [id.AttackSpeed]: [(actor) => actor.attackCD, As.Amount],
  [id.HealRate]: [(actor) => actor.living?.healRate, As.Rate],
};

/** Lets attributes, as tables and equipment give them, act in a battle. */
export class BDAddBuff {
  static init(_world: SBDWorld): void {}

  /** For as long as the actor is there. Attributes that have no number in battles are reported and left out. */
  static processActorBuff(actor: SBDActor, value: number, depth: E_NumDepth, property: id): void {
    const [of, as] = NUMBERS[property] ?? [];
    if (!of) console.warn(`no number in battle for property ${property}`);
    const number = of?.(actor);
    if (!number) return;
    const amount = as === As.Amount ? value : value / E_BattleConfig.PERCENT_BASE;
    if (as === As.Share) Bonus.share(number, depth, amount);
    else Bonus.amount(number, depth, amount);
  }
}
