// Heals her side. With her levels she also shares her strength with it, heals for kills, and has a halo; a battle skill can bring a
// second one.
import type { CDBattleSkill } from '../../../../../data/excel';
import {
  type HeroActor,
  type SBDActor,
  SBDSkillSgjl,
  SBDSkillSgjlTarget,
  SBDYaDianNa,
  SBDYaDianNaHaloIn,
} from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BulletType, E_Camp, E_CampMask, E_HeroConfigId, E_NumDepth, HERO_HAVE_HP } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { forgetGone, heal, hit, isDue, openZone } from '../../utils/effects';
import { shootFromShoulder } from '../../utils/heroes';
import { all, put, rate, row, whole } from '../../utils/params';
import { search } from '../../utils/search';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { carry, hasten, isFriend, meet } from './halo';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

const SHARE_EVERY_MS = 250;
const HALO_EVERY_MS = 128;
const LIGHT_EVERY_MS = 1000;
const LIGHT = { ...HERO_BLOW, id: 102 };
/** Of the development drawing. */
const GREEN = 0x00ff00;
const BLUE = 0x0000ff;

/**
 * The levels only switch things on: haveAddPower, haveHalo and the rates. The step looks at these
 * and runs each part at its own pace. The second halo depends on sgjl, which no level sets but
 * addShengGuangJiangLin does.
 */
export class BDYaDianNa extends heroSkill('yaDianNa', () => SBDYaDianNa, {
  bullet: E_BulletType.YaDianNa_Lance,
  facesTarget: true,
  levels: [
    row({ recoverHpRate: rate }),
    all(row({ addCampPowerRate: rate }), shareStrength),
    all(row({ killRecoverHpRate: rate }), healForKills),
    faster(),
    all(row({ haloAddAttackSpeed: rate, haloRange: whole }), (hero, skill) => {
      skill.haveHalo = true;
      openZone(hero.world, hero, 0, skill.haloZone).color = GREEN;
      // Sets the halo up at once, so it is in place before the first updateHalo.
      carry(hero, skill.haloZone, skill.haloRangeV);
    }),
    (_, skill, [share = 0]) => put(skill, 'recoverHpRate', rate(share), true),
  ],
  begin: shootFromShoulder,
  step(hero, skill) {
    if (skill.haveAddPower && isDue(hero.world, skill, 'addPowerNextCheckTime', SHARE_EVERY_MS)) updateAddPower(hero, skill);
    if (skill.haveHalo && isDue(hero.world, skill, 'haloInNextCheckTime', HALO_EVERY_MS)) updateHalo(hero, skill);
    if (skill.sgjl) updateSgjl(hero, skill.sgjl);
  },
  effect: releaseFuSuZhiGe,
}) {
  /** The holy light, for the hero on this actor's side. She has only one. */
  static addShengGuangJiangLin(actor: SBDActor, { param }: CDBattleSkill): void {
    const hero = BDHero.getHeroByConfigId(actor, E_HeroConfigId.YaDianNa);
    const skill = hero?.hero.yaDianNa;
    // Without her on that side, or with a light already there, the call changes nothing; a second
    // call neither adds to the light nor renews it.
    if (!hero || !skill || skill.sgjl) return;
    const light = SBDSkillSgjl.create();
    skill.sgjl = light;
    put(light, 'haloCD', LIGHT_EVERY_MS);
    // The same kind of reader as for the levels, used here on the light: the parameters of the
    // battle skill are read in the order range, healing, hit.
    row<SBDSkillSgjl>({ haloRange: whole, healing: rate, hit: rate })(hero, light, param);
    openZone(hero.world, hero, 0, light.haloZone).color = BLUE;
    carry(hero, light.haloZone, light.haloRangeV);
    hero.dispatch(E_BDActorEvent.YaDianNa_SGJL);
  }
}

/** Whom she heals: the player first, then the heroes from the highest id down. */
const alliesOf = (hero: HeroActor): SBDActor[] =>
  BDPlayer.getCampActorList(hero, [], true, HERO_HAVE_HP ? E_CampMask.Player | E_CampMask.Hero : E_CampMask.Player);

function releaseFuSuZhiGe(hero: HeroActor, { recoverHpRateV }: SBDYaDianNa): void {
  // The amount goes by the maximum HP of the one healed, not by hers: a rate of 0.1 gives 200 to
  // somebody with 2000. Who has no living part gets 0.
  for (const actor of alliesOf(hero)) heal(hero, actor, recoverHpRateV * (actor.living?.maxHpV ?? 0));
}

/** She has the share herself; it follows her strength without it. */
function shareStrength(hero: HeroActor, skill: SBDYaDianNa): void {
  const { addCampPower, addCampPowerRate } = skill;
  const refresh = (): void => addCampPower.setRefresh(E_NumDepth.Config);
  skill.haveAddPower = true;
  // One function for all receivers, which reads the share when it is asked. updateAddPower waits
  // for it before it hands anything out.
  skill.addPowerSender = () => skill.addCampPowerV;
  addCampPower.addSender(E_NumDepth.Config, () => hero.attackPowerV * skill.addCampPowerRateV);
  // Listens one depth below the one at which the share is added. As she is among the receivers,
  // listening higher up would let the share itself set off the next refresh.
  hero.attackPower.addReceiver(E_NumDepth.FixedSkillBuff - 1, refresh, skill, 0, false);
  addCampPowerRate.addReceiver(E_NumDepth.Final, refresh, skill, 0, false);
  const tell = (): void => {
    forgetGone(hero.world, skill.receivePower);
    // The function they were given stays the same when the share changes, so their attack power
    // has to be told to ask it again.
    for (const actor of skill.getReceivePowerValues()) actor.attackPower.setRefresh(E_NumDepth.FixedSkillBuff);
  };
  addCampPower.addReceiver(E_NumDepth.Final, tell, skill, 0, false);
}

function updateAddPower(hero: HeroActor, skill: SBDYaDianNa): void {
  forgetGone(hero.world, skill.receivePower);
  for (const actor of BDPlayer.getCampActorList(hero)) {
    // Looking again and again brings in those who joined later. The check of receivePower keeps
    // anybody from getting the share twice.
    if (!skill.addPowerSender || skill.getReceivePower(actor.uniqId)) continue;
    actor.attackPower.addSender(E_NumDepth.FixedSkillBuff, skill.addPowerSender);
    skill.putReceivePower(actor.uniqId, actor);
  }
}

/** For every so many kills, who has the least HP: the hero with the lowest id, and the player only if he has less. */
function healForKills(hero: HeroActor, skill: SBDYaDianNa, [, kills]: readonly number[]): void {
  let count = 0;
  const hpOf = ({ living }: SBDActor): number => living?.hp ?? Number.POSITIVE_INFINITY;
  hero.on(E_BDActorEvent.KillEnemy, skill, () => {
    // A missing or zero parameter counts as 1, a heal for every kill. With 3 the first two kills
    // only count, and the third heals and starts the count over.
    if (++count < (kills || 1)) return;
    count = 0;
    // Goes through the list from its end, and only a strictly lower value takes over. If a hero
    // and the player both have 500 HP, the hero is healed. Who has no HP counts as infinite and so
    // gives way to the others.
    const weakest = alliesOf(hero).reduceRight((least, one) => (hpOf(one) < hpOf(least) ? one : least));
    heal(hero, weakest, (weakest.living?.maxHpV ?? 0) * skill.killRecoverHpRateV);
  });
}

function updateHalo(hero: HeroActor, skill: SBDYaDianNa): void {
  const { haloZone, haloIn } = skill;
  carry(hero, haloZone, skill.haloRangeV);
  search((found) => {
    BDCollision.retrieveZone(hero, haloZone, isFriend, found);
    // Handed on as a function, so the rate can be read when it is needed instead of being fixed on
    // entry.
    const amount = (): number => skill.haloAddAttackSpeedV;
    meet(found, haloIn, SBDYaDianNaHaloIn, (one, actor, isIn) => hasten(haloZone, one, actor, isIn, amount));
  });
}

/**
 * Lets in both sides; who is healed and who is hit is decided in shine.
 */
const filterSgjlActor = ({ living }: SBDActor): boolean => !!living;

/** Acts on each one in it once in its time, also on those who have just left it and come back. */
function updateSgjl(hero: HeroActor, light: SBDSkillSgjl): void {
  const { world } = hero;
  // The light moves with her in every step, while those in it are looked up only every fifth of
  // its interval: each 200 ms for 1000 ms.
  carry(hero, light.haloZone, light.haloRangeV);
  const every = light.haloCDV;
  if (!isDue(world, light, 'nextCheckTime', every / 5)) return;
  search((found) => {
    BDCollision.retrieveZone(hero, light.haloZone, filterSgjlActor, found);
    meet(found, light.target, SBDSkillSgjlTarget, (one, actor, isIn) => {
      if (isIn) one.inTime = world.gameTime;
      // The record stays until the interval is over, also for somebody who has left. Touched at 0,
      // gone at 400 and back at 600, he has to wait until 1000. Dropping the record on leaving
      // would let him be touched again at 600.
      if (world.gameTime < one.lastTime + every) return false;
      one.lastTime = world.gameTime;
      if (isIn) shine(hero, light, actor);
      // Once the interval is over, those outside are forgotten and those inside are kept for the
      // next round.
      return !isIn;
    });
  });
}

function shine(hero: HeroActor, light: SBDSkillSgjl, actor: SBDActor): void {
  const hp = actor.living?.maxHpV ?? 0;
  // Being a player is not enough: with another campIndex he is hit like a monster. Healing and
  // damage both go by the maximum HP of the one in the light.
  const isOwn = actor.camp === E_Camp.Player && actor.campIndex === hero.campIndex;
  if (isOwn) heal(hero, actor, hp * light.healingV);
  else if (actor.camp === E_Camp.Player || actor.camp === E_Camp.Monster) hit(hero, actor, hp * light.hitV, LIGHT);
}
