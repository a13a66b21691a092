// Normal attacks: after a short wind-up a blow strikes everybody in front, a shot sends one bullet, a chant several that follow
// their target. Whoever attacks keeps the pending ones in a map and updates it each step.
import { RADIAN_TO_ANGLE } from '../../../../api/math/MathUtils';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import type { HashMap } from '../../../../api/struct/HashMap';
import { ArrayUtils } from '../../../../api/utils/ArrayUtils';
import {
  type ActorFilter,
  type BulletActor,
  type BulletHit,
  type SBDActor,
  SBDArc,
  SBDHit,
  SBDNormalAttack,
  SBDRect,
} from '../../../../data/struct_battle';
import {
  E_BattleConfig,
  E_BattleSkillType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BulletType,
  E_NormalAttackConfig,
  E_NormalAttackFireSubType,
  E_NormalAttackType,
} from '../../../../shared/enums';
import { NORMAL_ATTACK_SKILL_ID } from '../skill/BDSkill';
import { BDCollision } from '../utils/BDCollision';
import { stepOn } from '../utils/worldTime';
import { BDActor } from './BDActor';
import { BDBullet } from './BDBullet';
import { BDMove } from './BDMove';

/**
 * `create` turns a plan into an attack record, aims it and lays its zone; the caller has to store
 * the record in the map that it later hands to `update`. While the wind-up runs, `update` keeps
 * the zone on the owner and counts the time, then passes the record to the one of three effects
 * that fits its type, and destroys it. Bullets receive power, filter and hit function when they
 * are made, so they fly on without the record. The style tables supply the type, wind-up and
 * opening on which this path depends.
 */
const { None, Rod, Knife, Sword, Fist, Fire, Chant } = E_NormalAttackType;
/** How tables name the styles. */
const STYLES: Readonly<Record<string, readonly [type: E_NormalAttackType, subType?: E_NormalAttackFireSubType]>> = {
  挥棍: [Rod],
  挥枪: [Rod],
  持枪: [Rod],
  挥剑: [Sword],
  挥刀: [Knife],
  打拳: [Fist],
  投掷: [Fire, E_NormalAttackFireSubType.Throw],
  射击: [Fire, E_NormalAttackFireSubType.Gun],
  发射: [Fire, E_NormalAttackFireSubType.Fire],
  吟唱: [Chant],
};
/** Wind-up in ms, and the opening of a blow. */
const TIMING: Readonly<Record<number, readonly [delay: number, angle?: number]>> = {
  [Rod]: [E_NormalAttackConfig.RodDelay, E_NormalAttackConfig.RodAngle],
  [Sword]: [E_NormalAttackConfig.SwordDelay, E_NormalAttackConfig.SwordAngle],
  [Knife]: [E_NormalAttackConfig.SwordDelay, E_NormalAttackConfig.SwordAngle],
  [Fist]: [E_NormalAttackConfig.FistDelay, E_NormalAttackConfig.FistAngle],
  [Fire]: [E_NormalAttackConfig.FireDelay],
  [Chant]: [E_NormalAttackConfig.ChantDelay],
};
/**
 * Throwing has no entry, so `getBulletSpeed` falls back to the speed of a throw for it and for
 * whatever else is not listed.
 */
const FIRE_SPEEDS: Readonly<Record<number, number>> = {
  [E_NormalAttackFireSubType.Fire]: E_NormalAttackConfig.BulletSpeedFire,
  [E_NormalAttackFireSubType.Gun]: E_NormalAttackConfig.BulletSpeedGun,
};
/**
 * Becomes the short side of the zone of shots and chants, which have no opening angle.
 */
const LANE_WIDTH = 68;

/** For the answers of listeners. */
const bulletTypeTmp: number[] = [];

interface Plan {
  readonly target?: SBDActor | null;
  readonly type: E_NormalAttackType;
  /**
   * Here it only decides the speed of a shot that brings none of its own.
   */
  readonly subType?: E_NormalAttackFireSubType;
  /** Targets of a bullet, or bullets of a chant. */
  readonly hitCount?: number;
  /**
   * Before critical hits: a blow multiplies it for each target, a bullet takes it as it is.
   */
  readonly power: number;
  /** Without one, that of the style. */
  readonly bulletSpeed?: number;
  readonly filter: ActorFilter;
  /**
   * A blow never calls it; it is handed on to the bullets of shots and chants.
   */
  readonly bulletHit: BulletHit;
  /**
   * Reaches the hits of a blow only, since bullets are marked with `NORMAL_ATTACK_SKILL_ID`
   * instead.
   */
  readonly skillId?: number;
}

export class BDNormalAttack {
  /**
   * An unknown text is logged and counts as a fist, so a wrong table entry still gives an actor
   * that can attack.
   */
  static getType(text: string): E_NormalAttackType {
    const style = STYLES[text.trim()];
    if (!style) console.error(`un enum hero attack type = "${text}"`);
    return style?.[0] ?? Fist;
  }

  /**
   * Asks the table only for shots. A text of another style, such as 挥剑, has no second entry, so
   * together with `Fire` it is logged and gives `None`.
   */
  static getSubType(type: E_NormalAttackType, text: string): E_NormalAttackFireSubType {
    if (type !== Fire) return E_NormalAttackFireSubType.None;
    const subType = STYLES[text.trim()]?.[1];
    if (!subType) console.error(`un enum normal attack main = ${type}, type = "${text}"`);
    return subType ?? E_NormalAttackFireSubType.None;
  }

  /** Whether it may strike the air. */
  static canAttackEmpty(type: E_NormalAttackType): boolean {
    // Of the styles in the table this leaves rod, sword, knife and fist, which look for their
    // targets only when the wind-up is over.
    return type !== None && type !== Fire && type !== Chant;
  }

  static create(
    owner: SBDActor,
    { target = null, type, subType = 0, hitCount = 0, power, bulletSpeed = 0, filter, bulletHit, skillId = 0 }: Plan,
  ): SBDNormalAttack {
    const { releaseSkill, world } = owner;
    const attack = SBDNormalAttack.create();
    attack.attackType = type;
    attack.attackSubType = subType;
    attack.releaseIndex = releaseSkill.releaseIndex;
    attack.attackPower = power;
    attack.bulletMoveSpeed = bulletSpeed;
    attack.filterTargetFunc = filter;
    attack.bulletHitTargetFunc = bulletHit;
    attack.skillId = skillId;
    // `hitCount` lands in one of two fields: 3 for a shot means `attackMaxCount` 3 and
    // `chantCount` 0, for a chant the reverse, and a blow leaves both at 0.
    attack.attackMaxCount = type === Fire ? hitCount : 0;
    attack.chantCount = type === Chant ? hitCount : 0;
    // Must come before `setZone`, which takes the direction from the target.
    aimAt(attack, target);
    if (target && releaseSkill.naMaxCount > 0) releaseSkill.putNaTarget(target.uniqId, world.gameTime);
    setZone(attack, owner);
    if (E_BattleConfig.DebugShowWarnZone) world.dispatch(E_BDWorldEvent.AddWarnZone, attack.zone);
    return attack;
  }

  static update(owner: SBDActor, attacks: HashMap<number, SBDNormalAttack>): void {
    // Runs backwards, so that removing an entry does not disturb the indexes still to be visited.
    for (let i = attacks.size() - 1; i >= 0; i--) {
      const attack = attacks.getValues()[i];
      // A stopped attack skips the wind-up and goes straight to removal, with neither event nor
      // effect.
      if (!attack.removeByStop && !isDue(attack, owner)) continue;
      if (!attack.removeByStop) {
        // Listeners hear of the attack before it takes effect, but setting `removeByStop` now
        // comes too late to prevent it.
        owner.world.dispatch(E_BDWorldEvent.NormalAttackRelease, attack);
        if (attack.attackType === Fire) fire(attack, owner);
        else if (attack.attackType === Chant) chant(attack, owner);
        else strike(attack, owner);
      }
      attacks.removeAtIndex(i);
      attack.destroy();
    }
  }

  static getBulletSpeed({ bulletMoveSpeed, attackType, attackSubType }: SBDNormalAttack): number {
    // A speed of 0 means that the plan gave none.
    if (bulletMoveSpeed) return bulletMoveSpeed;
    if (attackType === Chant) return E_NormalAttackConfig.BulletSpeedMagic;
    return FIRE_SPEEDS[attackSubType] ?? E_NormalAttackConfig.BulletSpeedThrow;
  }
}

/**
 * Actor and id are always written together, because `isDue` compares them to notice that the
 * object no longer stands for the same actor.
 */
function aimAt(attack: SBDNormalAttack, target: SBDActor | null): void {
  attack.targetActor = target;
  attack.targetActorId = target?.uniqId ?? 0;
}

function setZone(attack: SBDNormalAttack, owner: SBDActor): void {
  const { zone } = attack;
  const [delay, angle] = TIMING[attack.attackType] ?? TIMING[Fist];
  attack.activeDelay = delay;
  zone.x = owner.x;
  zone.y = owner.y;
  zone.createTime = owner.world.gameTime;
  // A random direction is drawn once, anywhere on the full circle, and `isDue` leaves it alone; a
  // fraction of 0.25 gives a quarter turn.
  zone.radian = owner.normalAttackRandomDirection
    ? owner.world.dice.fraction() * 2 * Math.PI
    : BDActor.getActorRadian(owner, attack.targetActor);
  if (angle) {
    zone.arc = SBDArc.create();
    // The reach is fixed here: during the wind-up only position and direction follow the owner.
    zone.arc.r = BDActor.getReach(owner);
    zone.arc.angle = angle;
  } else {
    zone.rect = SBDRect.create();
    zone.rect.w = WndMgr.sh;
    zone.rect.h = LANE_WIDTH;
  }
}

/** Keeps the attack at its owner and on its target while it winds up. */
function isDue(attack: SBDNormalAttack, owner: SBDActor): boolean {
  const { zone } = attack;
  const { gameTime } = owner.world;
  if (attack.targetActor && !owner.normalAttackRandomDirection) {
    // If no other target is found either, the zone keeps its last direction, and later steps no
    // longer look for one.
    if (!attack.targetActor.isSame(attack.targetActorId)) aimAt(attack, presentTarget(owner));
    if (attack.targetActor) zone.radian = BDActor.getActorRadian(owner, attack.targetActor);
    zone.radianUpdate = gameTime;
  }
  zone.x = owner.x;
  zone.y = owner.y;
  zone.posUpdate = gameTime;
  // Counted after the zone has moved, so an attack that falls due strikes from where its owner
  // stands now.
  attack.activeIdle = stepOn(attack.activeIdle);
  return attack.activeIdle >= attack.activeDelay;
}

function presentTarget({ hero, player }: SBDActor): SBDActor | null {
  // A hero's target counts only while its id still fits; owners that are neither hero nor player
  // have none.
  if (hero) return hero.attackTarget?.isSame(hero.attackTargetId) ? hero.attackTarget : null;
  return player?.weapon.attackTarget ?? null;
}

/** Each target of a blow may suffer a critical hit by itself. */
function strike(attack: SBDNormalAttack, owner: SBDActor): void {
  const { world } = owner;
  const { x, y, radian, arc } = attack.zone;
  if (!arc) return;
  // A borrowed map: it has to go back through `recoverActorMap`, so do not leave the method
  // between the two.
  const found = BDCollision.getActorMap();
  const degrees = radian * RADIAN_TO_ANGLE;
  BDCollision.retrieveArc(owner, x, y, arc.r + 2, degrees, arc.angle, attack.filterTargetFunc, found, arc.minR, arc.startDistance);
  let hasHit = false;
  for (const target of found.getValues()) {
    const hit = SBDHit.create();
    hit.sender = owner;
    // While critical hits are stopped, the dice are not rolled at all.
    hit.crit = owner.normalAttackStopCrit === 0 && world.dice.chance(owner.critRateV);
    // With power 50 and a critical rate of 1.5, the hit carries 75.
    hit.power = attack.attackPower * (hit.crit ? owner.critPowerRateV : 1);
    hit.skillType = E_BattleSkillType.NormalAttack;
    hit.skillId = attack.skillId;
    // `receiveHit` must stay on the left: the other way round, the first success would spare all
    // later targets.
    hasHit = BDActor.receiveHit(target, hit) || hasHit;
  }
  BDCollision.recoverActorMap(found);
  // With this switch the owner is told even when nobody was hit, and the event for a hit is not
  // sent.
  if (world.bossBattle?.param.fms.normalAttackAddHeroMp) owner.dispatch(E_BDActorEvent.NormalAttackDone);
  else if (hasHit) owner.dispatch(E_BDActorEvent.NormalAttackHitTarget);
}

function fire(attack: SBDNormalAttack, owner: SBDActor): void {
  const bullet = createBullet(attack, owner, E_BulletType.MonsterLine, E_BDActorEvent.NormalAttack_FireBulletType);
  launch(attack, owner, bullet, attack.zone.radian);
}

/** A fan around the direction to the target, closed to a ring when there are many. */
function chant(attack: SBDNormalAttack, owner: SBDActor): void {
  const { chantCount, targetActor, targetActorId } = attack;
  // If `ChantAngle` were 30, three bullets would leave at -30, 0 and 30 degrees from the target,
  // and 24 would be 15 degrees apart, a full ring.
  const spacing = Math.min(E_NormalAttackConfig.ChantAngle, 360 / chantCount) / RADIAN_TO_ANGLE;
  const first = BDActor.getActorRadian(owner, targetActor) - (spacing * (chantCount - 1)) / 2;
  for (let i = 0; i < chantCount; i++) {
    const actor = createBullet(attack, owner, E_BulletType.MonsterFollow, E_BDActorEvent.NormalAttack_ChantBulletType);
    actor.bullet.followActor = targetActor;
    actor.bullet.followActorId = targetActorId;
    // The time in ms to cross the length `sh`: with 1200 at a speed of 600, a bullet follows for
    // 2000 ms.
    actor.bullet.followTime = (WndMgr.sh / BDNormalAttack.getBulletSpeed(attack)) * 1000;
    launch(attack, owner, actor, first + spacing * i);
  }
}

function createBullet(
  attack: SBDNormalAttack,
  owner: SBDActor,
  type: E_BulletType,
  askForType: E_BDActorEvent.NormalAttack_FireBulletType | E_BDActorEvent.NormalAttack_ChantBulletType,
): BulletActor {
  const actor = BDBullet.create(owner, null, attack.attackPower, attack.filterTargetFunc, attack.bulletHitTargetFunc);
  const { bullet } = actor;
  actor.y += attack.fireBulletDy;
  bullet.belongSkillType = E_BattleSkillType.NormalAttack;
  bullet.belongSkillId = NORMAL_ATTACK_SKILL_ID;
  if (owner.normalAttackStopCrit === 0) {
    bullet.critRate = owner.critRateV;
    bullet.critPowerRate = owner.critPowerRateV;
  }
  // The array is shared by all attacks, so an answer to an earlier question would otherwise be
  // taken for this one. The first answer wins, and without any the given type stays.
  ArrayUtils.clear(bulletTypeTmp);
  owner.dispatch(askForType, bulletTypeTmp, actor);
  bullet.bulletType = bulletTypeTmp[0] ?? type;
  // Fills the count only where it is still 0, so a number that is already set stands.
  bullet.attackMaxCount ||= attack.attackMaxCount;
  return actor;
}

function launch(attack: SBDNormalAttack, owner: SBDActor, bullet: BulletActor, radian: number): void {
  // Speed before direction, because `setMoveRadian` works out the step from the final speed.
  // Listeners then get the aimed bullet before it joins the world.
  BDActor.setConfigBaseMoveSpeed(bullet, BDNormalAttack.getBulletSpeed(attack));
  BDMove.setMoveRadian(bullet, radian);
  owner.dispatch(E_BDActorEvent.NormalAttack_ProcessBullet, bullet);
  BDActor.addActor(bullet);
}
