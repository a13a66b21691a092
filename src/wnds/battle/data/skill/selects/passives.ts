// Skills that strengthen the player's side without being released.

import {
  type HeroActor,
  type PlayerActor,
  type SBDActor,
  SBDBattleSkill130000,
  SBDBattleSkill140000,
  SBDBattleSkill150000,
  SBDBattleSkill160000,
  SBDBattleSkill170000,
  SBDBattleSkill180000,
  SBDBattleSkill190000,
  SBDBattleSkill200000,
  SBDBattleSkill210000,
  SBDBattleSkill220000,
} from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent, E_CampMask } from '../../../../../shared/enums';
import { BDHero } from '../../actors/BDHero';
import { visitCamp } from '../../utils/heroes';
import { ms, rate, row, whole } from '../../utils/params';
import { battleSkill } from './battleSkill';
import { statSkill } from './statSkill';

/**
 * These are bits, so they can be joined with | to name both sides at once.
 */
const { Player, Hero } = E_CampMask;
/** Where only the player is asked for. */
const own = (actor: SBDActor): PlayerActor => actor as PlayerActor;

export class BDSkill_130000 extends statSkill(130000, () => SBDBattleSkill130000, {
  by: 'maxHp',
  of: (actor) => own(actor).living.maxHp,
  who: Player,
  isShare: true,
}) {}
/**
 * A share: the bonus is reckoned from the speed the player has without it.
 */
export class BDSkill_140000 extends statSkill(140000, () => SBDBattleSkill140000, {
  by: 'moveSpeedRatio',
  of: (actor) => actor.move.speed,
  who: Player,
  isShare: true,
}) {}
/**
 * This speed belongs to the weapon, which is reached through the player's own data, so the mask
 * must stay at Player for the cast in own to hold.
 */
export class BDSkill_150000 extends statSkill(150000, () => SBDBattleSkill150000, {
  by: 'attackSpeedRatio',
  of: (actor) => own(actor).player.weapon.attackSpeed,
  who: Player,
}) {}
export class BDSkill_160000 extends statSkill(160000, () => SBDBattleSkill160000, {
  by: 'attackPowerRatio',
  of: (actor) => actor.attackPower,
  who: Player | Hero,
  isShare: true,
}) {}
/**
 * Without isShare the value is an amount: 0.05 raises the rate by 0.05 and not by a twentieth of
 * itself.
 */
export class BDSkill_190000 extends statSkill(190000, () => SBDBattleSkill190000, {
  by: 'critRate',
  of: (actor) => actor.critRate,
  who: Player | Hero,
}) {}
export class BDSkill_200000 extends statSkill(200000, () => SBDBattleSkill200000, {
  by: 'critPowerRate',
  of: (actor) => actor.critPowerRate,
  who: Player | Hero,
}) {}
/**
 * Reads the speed on the actor itself, whereas the player's family 150000 reads the one on his
 * weapon.
 */
export class BDSkill_210000 extends statSkill(210000, () => SBDBattleSkill210000, {
  by: 'attackSpeed',
  of: (actor) => actor.attackSpeed,
  who: Hero,
}) {}

/** The player suffers less from each hit. */
export class BDSkill_170000 extends battleSkill(170000, () => SBDBattleSkill170000, {
  // The rate is read at each hit, so a new level takes effect without subscribing again.
  begin(player, skill) {
    player.on(E_BDActorEvent.ProcessHit, skill, (hit) => {
      // The part taken off is rounded down, in favour of the hit: at a rate of 0.1, a power of 99
      // loses 9 and becomes 90.
      hit.power -= Math.floor(skill.delHitRate * hit.power);
    });
  },
  reached: row({ delHitRate: rate }),
}) {}

/** Orbs are worth more. */
export class BDSkill_180000 extends battleSkill(180000, () => SBDBattleSkill180000, {
  begin({ world }, skill) {
    world.on(E_BDWorldEvent.ProcessGetLevelUpRes, skill, (orb) => {
      // The bonus goes into a separate field and exp stays as it was, so it is reckoned from the
      // plain value. Rounding down means that small orbs may gain nothing: 5 at 0.1 gives 0, 15
      // gives 1.
      orb.skillChangeValue += Math.floor(skill.addExpRate * orb.exp);
    });
  },
  reached: row({ addExpRate: rate }),
}) {}

/** Each hero who stands gains MP from time to time, the first at once. */
export class BDSkill_220000 extends battleSkill(220000, () => SBDBattleSkill220000, {
  reached: row({ addDuration: ms, addMp: whole }),
  // Runs in each step; giveMp decides for each hero whether it is time.
  step: (player, skill) => visitCamp(player, Hero, giveMp, skill),
}) {}

/**
 * The last gain is kept by hero id, so a hero who joins later gets the first MP at once and then
 * follows a rhythm of his own.
 */
function giveMp(hero: SBDActor, { addDuration, addMp, lastAddTime }: SBDBattleSkill220000): void {
  const { uniqId, world } = hero;
  const last = lastAddTime.get(uniqId);
  // Leaves before the time is noted, so a skill that gives nothing yet does not delay the first
  // real gain. A missing time counts as due.
  if (addMp <= 0 || (last && world.gameTime - last < addDuration)) return;
  lastAddTime.put(uniqId, world.gameTime);
  BDHero.addMp(hero as HeroActor, addMp);
}
