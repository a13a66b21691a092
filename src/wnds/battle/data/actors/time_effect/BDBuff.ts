/*
 * Tells whether an actor is frozen, stunned, asleep, bleeding or slowed, read from his present
 * state without changing or storing anything.
 */
import type { SBDActor } from '../../../../../data/struct_battle';
import { E_NumDepth } from '../../../../../shared/enums';

export class BDBuff {
  static isHaveDebuff(actor: SBDActor): boolean {
    const { frost, vertigo, sleep, bleed } = actor;
    return !!(frost.endTime.size() || vertigo.endTime.size() || sleep.endTime.size() || bleed.item.size()) || BDBuff.isSlowed(actor);
  }

  /**
   * A speed of 70 with timed buffs against 100 without them is slowed; equal values are not.
   */
  static isSlowed({ move: { speed } }: SBDActor): boolean {
    return speed.getV(E_NumDepth.TimeSkillBuff) < speed.getV(E_NumDepth.FixedSkillBuff);
  }
}
