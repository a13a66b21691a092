// Skills that help the player's side: healing, free releases, and what normal attacks do besides.
import { CDBattleSkill } from '../../../../../data/excel';
import {
  type HeroActor,
  type PlayerActor,
  type SBDActor,
  SBDBattleSkill10000,
  SBDBattleSkill20000,
  SBDBattleSkill230000,
  SBDBattleSkill230000Target,
  SBDBattleSkill240000,
  type SBDHit,
} from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BDWorldEvent, E_Camp, E_HeroConfigId } from '../../../../../shared/enums';
import { attackerOf } from '../../actors/attackerOf';
import { BDHero } from '../../actors/BDHero';
import { BDPlayer } from '../../actors/BDPlayer';
import { BDYaDianNa } from '../../actors/heros/BDYaDianNa';
import { BDFrost } from '../../actors/time_effect/timedStates';
import { BDWeapon } from '../../player_weapon/BDWeapon';
import { heal, hit, isDue, stepAll } from '../../utils/effects';
import { ms, rate, row } from '../../utils/params';
import { takeFreeRelease } from '../freeRelease';
import { battleSkill } from './battleSkill';
import { blowOf, waitOn } from './release';

/**
 * Heals the player on a timer, counts special releases of heroes towards free ones, and lets
 * normal attacks of the player's side leave enemies bleeding or frozen. The healing runs wholly
 * from its step; the others subscribe to world events in begin and keep their counts or targets on
 * the skill object. Hits pass through afflictedBy, which names the attacker or returns null. For
 * bleeding, wound records him on the target and bleed deals the damage later, step by step; frost
 * is applied straight from the hit.
 */
const HEAL_EVERY_MS = 5000;
/** This one also belongs to a hero. */
const HALO_LEVEL = 301;
const BLEEDING = blowOf(230000);

function giveHalo(player: PlayerActor): void {
  const light = CDBattleSkill.getData(10000 + HALO_LEVEL);
  if (light) BDYaDianNa.addShengGuangJiangLin(player, light);
}

/** Heals the player from time to time, the first time at once. */
export class BDSkill_10000 extends battleSkill(10000, () => SBDBattleSkill10000, {
  levels: { [HALO_LEVEL]: giveHalo },
  // Starting with the full interval already elapsed is what makes the first heal due at once. A
  // missing share gives a rate of 0.
  reached(_, skill, [share = 0]) {
    skill.healingRate = rate(share);
    skill.releaseCD = skill.unReleaseTime = HEAL_EVERY_MS;
  },
  step(player, skill) {
    // The time is reset only when the heal goes ahead, so one that falls due while the player is
    // dead stays pending until he is back.
    if (!waitOn(skill) || player.dead.type !== E_ActorDeadType.UnDead) return;
    skill.unReleaseTime = 0;
    heal(player, player, player.living.maxHpV * skill.healingRate);
  },
}) {}

/** Heroes who release their special skills often enough earn further releases. */
export class BDSkill_20000 extends battleSkill(20000, () => SBDBattleSkill20000, {
  begin({ world }, skill) {
    world.on(E_BDWorldEvent.HeroReleaseMpSkill, skill, (hero) => count(hero, skill));
  },
  top(player) {
    const sunWuKong = BDHero.getHeroByConfigId(player, E_HeroConfigId.SunWuKong)?.hero.sunWuKong;
    if (sunWuKong) sunWuKong.gjqjToCircle = true;
  },
}) {
  static readonly useAddTime = takeFreeRelease;
}

function count(hero: HeroActor, skill: SBDBattleSkill20000): void {
  const { uniqId, world } = hero;
  // That was a free one.
  if (hero.hero.use20000AddTime >= world.gameTime) return;
  // With needed 3, the third counted release earns the free ones and leaves 0. What exceeds the
  // need is kept: 4 counted under a need of 5, then a level that needs 3, makes the next release 5
  // and leaves 2. Without a config free is 0 and nothing is granted.
  const [needed = 0, free = 0] = skill.config?.param ?? [];
  const releases = skill.getReleaseTime(uniqId) + 1;
  const isEarned = releases >= needed;
  skill.putReleaseTime(uniqId, isEarned ? releases - needed : releases);
  if (isEarned && free) skill.putReleaseAdd(uniqId, free);
}

/** Who on the player's side has hit an enemy with a normal attack, when chance wants more to come of it. */
function afflictedBy(receiver: SBDActor, blow: SBDHit, chance: number): SBDActor | null {
  if (!blow.sender || receiver.camp === E_Camp.Player || !BDWeapon.isNormalAttack(blow)) return null;
  const attacker = attackerOf(blow.sender);
  // The chance comes last, so hits that do not qualify use up no roll of the world's dice.
  return BDPlayer.filterCamp(attacker, null) && receiver.world.dice.chance(chance) ? attacker : null;
}

/** Enemies bleed for as long as somebody keeps hitting them. */
export class BDSkill_230000 extends battleSkill(230000, () => SBDBattleSkill230000, {
  begin({ world }, skill) {
    world.on(E_BDWorldEvent.ProcessActorHit, skill, (receiver, blow) => {
      // A blow that takes all remaining health opens no wound: with 50 hp, a power of 50 is
      // already too much.
      if (!receiver.living || receiver.living.hp <= blow.power) return;
      const attacker = afflictedBy(receiver, blow, skill.buffRate);
      if (attacker) wound(skill, receiver, attacker);
    });
  },
  levels: { 1: row({ buffRate: rate, continueTime: ms, hitDuration: ms, powerRate: rate }) },
  reached: row({ buffRate: rate, continueTime: ms }),
  step: (player, skill) => stepAll(player, skill, skill.target, bleed),
}) {}

/**
 * Each bleeding enemy has one entry, however many attackers it has. The event goes out only when
 * the entry is new; later hits just refresh the attacker's time.
 */
function wound(skill: SBDBattleSkill230000, actor: SBDActor, attacker: SBDActor): void {
  const { uniqId, world } = actor;
  let target = skill.getTarget(uniqId);
  if (!target) {
    target = SBDBattleSkill230000Target.create();
    target.actor = actor;
    target.actorId = uniqId;
    skill.putTarget(uniqId, target);
    world.dispatch(E_BDWorldEvent.Skill_230000_Blood, actor);
  }
  // The latest attacker's power is kept for bleed to fall back on when no recorded attacker can be
  // found in the world any more.
  target.hitPower = attacker.attackPowerV;
  target.putSender(attacker.uniqId, world.gameTime);
}

/** It hurts as much as the strongest attacker who is still there. */
function bleed(
  player: PlayerActor,
  { continueTime, hitDuration, powerRate }: SBDBattleSkill230000,
  target: SBDBattleSkill230000Target,
): boolean {
  const { world } = player;
  const { actor, sender } = target;
  let power = 0;
  // Runs backwards because removing an entry shifts those after it. With a hit at 1000 and a
  // continueTime of 3000, the attacker still counts at 4000 and is dropped after that.
  for (let i = sender.size() - 1; i >= 0; i--) {
    if (sender.getValues()[i] + continueTime < world.gameTime) sender.removeAtIndex(i);
    else power = Math.max(power, world.getActor(sender.getKeys()[i])?.attackPowerV ?? 0);
  }
  // True ends the bleeding: no attacker is recent enough, or the actor no longer matches the id
  // stored when the wound opened.
  if (sender.size() === 0 || !actor?.isSame(target.actorId)) return true;
  // Attackers with 100 and 250 power and a powerRate of 0.2 give 50 a time, not a sum of both.
  if (isDue(world, target, 'nextTime', hitDuration)) hit(player, actor, (power || target.hitPower) * powerRate, BLEEDING);
  return false;
}

/** Enemies freeze. */
export class BDSkill_240000 extends battleSkill(240000, () => SBDBattleSkill240000, {
  begin({ world }, skill) {
    world.on(E_BDWorldEvent.ProcessActorHit, skill, (receiver, blow) => {
      const attacker = afflictedBy(receiver, blow, skill.buffRate);
      if (!attacker) return;
      // The same end time goes into the skill's own list and into the frost, so both run out
      // together. A further hit that passes the chance stores a later end.
      const endTime = world.gameTime + skill.continueTime;
      if (!skill.putTarget(receiver.uniqId, endTime)) world.dispatch(E_BDWorldEvent.Skill_240000_Ice, receiver);
      BDFrost.add(attacker, receiver, endTime);
    });
  },
  reached: row({ buffRate: rate, continueTime: ms }),
  step({ world }, { target }) {
    // An entry goes as soon as its end time is reached, after which a new freeze can be announced
    // again.
    for (let i = target.size() - 1; i >= 0; i--) if (target.getValues()[i] <= world.gameTime) target.removeAtIndex(i);
  },
}) {}
