// Stores bullets whenever another hero releases his special skill, and fires the whole store at once, in all directions.
import { type BulletActor, type HeroActor, type SBDActor, SBDDaErWen, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_AttackTargetType, E_BattleConfig, E_BDActorEvent, E_BDWorldEvent, E_BulletType, E_CampMask } from '../../../../../shared/enums';
import { BDSkill } from '../../skill/BDSkill';
import { shoot, stepAll, strike } from '../../utils/effects';
import { more, ms, none, or, rate, row, whole } from '../../utils/params';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { HERO_BLOW, heroSkill, SPECIAL_SKILL_ID } from './heroSkill';
import { closeVolley, openBlast, openVolley, stepVolley, weakenRepeats } from './shots';

/**
 * Keeps a store of bullets that grows through the releases of other heroes and is emptied by a
 * volley of his own. The start fixes the number of shots, stepVolley calls createBullet for them,
 * and each shot takes one bullet from the store. With the blast unlocked, a hit also leaves a zone
 * in skill.boom, which strikes a little later in step. The store changes through store(), which
 * keeps the cap and tells the listeners; just the first filling at the beginning sets it directly.
 */
const BLAST_AFTER_MS = 68;

export class BDDaErWen extends heroSkill('daErWen', () => SBDDaErWen, {
  bullet: E_BulletType.Hero_DaErWen,
  paysAtStart: true,
  levels: [
    row(
      { storageOnce: whole, fireInterval: ms, fireNumOnce: whole, powerRate: rate, bulletMoveSpeed: whole, initBulletNum: whole },
      { bulletAttackCount: or(1), moreTargetRate: or(3000, rate), maxBulletNum: or(120) },
    ),
    more({ storageOnce: whole, maxBulletNum: or(40) }),
    none,
    row({ boomPowerRate: rate, boomWidth: whole, boomHeight: whole }),
    more({ powerRate: rate }),
    row({ addMpDuration: ms, addMpCount: whole }),
  ],
  begin(hero, skill) {
    skill.storageBullet = skill.initBulletNum;
    hero.world.on(E_BDWorldEvent.ActorStartReleaseSkill, hero, (actor, skillId) => {
      // His own special skill does not fill the store, and neither do releases of actors who are
      // not heroes.
      const isSpecial = !!actor.hero && actor !== hero && skillId > E_BattleConfig.HeroSpecialSkillStartId;
      if (isSpecial && skill.storageBullet < skill.maxBulletNum) store(hero, skill, skill.storageBullet + skill.storageOnce);
    });
  },
  // An empty store forbids the release, however ready he is otherwise.
  canStart: (hero, { storageBullet }) => storageBullet > 0 && BDHero.defCheckReleaseSkill(hero),
  start(hero, skill) {
    // The length of the volley is fixed here, so bullets that come in while he fires do not
    // lengthen it.
    skill.fireCount = skill.storageBullet;
    // turnTarget is shared by the bullets of one volley to weaken repeated hits. Without clearing
    // it, targets of the last volley would count as hit before.
    skill.clearTurnTargetMap();
    openVolley(hero, skill);
  },
  stop(hero, skill) {
    skill.fireCount = 0;
    closeVolley(hero, skill);
  },
  step(hero, skill) {
    if (skill.addMpCount > 0) giveMp(hero, skill);
    stepAll(hero, skill, skill.boom, updateBoomZone);
    if (stepVolley(hero, skill, skill.fireCount, skill.fireIntervalV, createBullet)) refill(hero, skill);
  },
  effect: none,
  down: refill,
}) {}

function store(hero: HeroActor, skill: SBDDaErWen, bullets: number): void {
  // The last gain may be cut short: 110 and 20 more with a cap of 120 give 120.
  skill.storageBullet = Math.min(bullets, skill.maxBulletNum);
  hero.dispatch(E_BDActorEvent.DaErWen_BulletStorageUpdate);
}

function refill(hero: HeroActor, skill: SBDDaErWen): void {
  // Fills up to the initial number and takes nothing away: with 10 at first, an empty store
  // becomes 10 and one of 14 stays.
  if (skill.storageBullet < skill.initBulletNum) store(hero, skill, skill.initBulletNum);
}

/** Each shot is an action of its own. None of them counts towards a free release, or he would never stop. */
function createBullet(hero: HeroActor, skill: SBDDaErWen): void {
  const { world } = hero;
  // The direction is drawn anew for each bullet: a fraction of 0.25 means 90 degrees.
  const bullet = shoot(hero, {
    ...HERO_BLOW,
    kind: E_BulletType.Hero_DaErWen,
    speed: skill.bulletMoveSpeedV,
    targets: skill.bulletAttackCount,
    filter: filterBulletTarget,
    power: hero.attackPowerV * skill.powerRateV,
    angle: 360 * world.dice.fraction(),
  });
  weakenRepeats(bullet, skill.turnTarget, skill.moreTargetRate);
  if (skill.boomWidth > 0) bullet.on(E_BDActorEvent.BulletHitTargetBefore, hero, (one) => boomTarget(hero, skill, one));
  store(hero, skill, skill.storageBullet - 1);
  hero.hero.use20000AddTime = world.gameTime;
  BDSkill.release(hero, SPECIAL_SKILL_ID, E_BattleConfig.HeroSpecialSkillCD);
}

const filterBulletTarget = (candidate: SBDActor, by: SBDActor | null): boolean =>
  BDPlayer.filterTarget(candidate, by) && candidate.attackTarget?.type !== E_AttackTargetType.Statue;

function boomTarget(hero: HeroActor, skill: SBDDaErWen, bullet: BulletActor): void {
  const blast = openBlast(bullet, skill.boomWidth, skill.boomHeight);
  skill.putBoom(blast.uniqId, blast);
  hero.dispatch(E_BDActorEvent.DaErWen_BulletBoom, blast);
  hero.world.dispatch(E_BDWorldEvent.DaErWen_BulletBoom, blast);
}

function updateBoomZone(hero: HeroActor, skill: SBDDaErWen, blast: SBDWarnZone): boolean {
  if (hero.world.gameTime - blast.createTime < BLAST_AFTER_MS) return false;
  // The rates multiply: attack 100, bullet rate 1.5 and blast rate 0.5 make 75.
  strike(hero, blast, hero.attackPowerV * skill.powerRateV * skill.boomPowerRateV, HERO_BLOW);
  return true;
}

function giveMp(hero: HeroActor, skill: SBDDaErWen): void {
  if (skill.unAddMpTime >= skill.addMpDurationV) {
    // Subtracting the interval instead of setting 0 keeps the rest: 1010 with an interval of 1000
    // leaves 10, so the rhythm does not drift.
    skill.unAddMpTime -= skill.addMpDurationV;
    // He is a hero of his camp himself, so he gets the MP too.
    for (const one of BDPlayer.getCampActorList(hero, [], true, E_CampMask.Hero)) BDHero.addMp(one as HeroActor, skill.addMpCount);
  }
  skill.unAddMpTime += E_BattleConfig.WORLD_DT;
}
