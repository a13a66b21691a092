// Bullets fly straight or follow somebody, and act on whoever they touch.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { HashMap } from '../../../../api/struct/HashMap';
import {
  type ActorFilter,
  type BulletActor,
  type BulletHit,
  type SBDActor,
  SBDBullet,
  SBDHit,
  type SBDMonsterSkill,
} from '../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BDActorEvent, E_IndependentType } from '../../../../shared/enums';
import { type ActorMap, BDCollision } from '../utils/BDCollision';
import { BDScreen } from '../utils/BDScreen';
import { BDActor } from './BDActor';
import { BDIndependent } from './BDIndependent';
import { BDMove } from './BDMove';

/** How fast a bullet turns after its target, in degrees a second. */
const TURN = 360;
/** Longer bullets touch along their direction, all others with their box. */
const LONG = 64;

export class BDBullet {
  /**
   * At its firer's place and not yet in the world: whoever fires it sets its kind, speed and direction and adds it. Without a hit
   * function it touches nobody.
   */
  static create(
    by: SBDActor,
    skill: SBDMonsterSkill | null,
    power: number,
    filter: ActorFilter | null,
    hit: BulletHit | null,
  ): BulletActor {
    const { world } = by;
    const actor = BDIndependent.create(world);
    const bullet = SBDBullet.create();
    actor.actorSubType = E_IndependentType.Bullet;
    actor.bullet = bullet;
    actor.inSky = true;
    actor.move.rotateFollow = true;
    actor.camp = by.camp;
    actor.campIndex = bullet.campIndex = by.campIndex;
    actor.x = by.x;
    actor.y = by.y;
    bullet.attackPower = power;
    bullet.fireActor = by;
    bullet.fireActorId = by.uniqId;
    bullet.monsterSkillId = skill?.skillConfig.id ?? 0;
    bullet.createTime = world.gameTime;
    bullet.filterTarget = filter;
    bullet.hitTarget = hit;
    return actor as BulletActor;
  }

  static update(actor: BulletActor): void {
    const { bullet, world, dead } = actor;
    if (dead.type !== E_ActorDeadType.UnDead) return;
    follow(actor);
    BDMove.activeMoveBySpeed(actor);
    bullet.hitTarget?.(actor);
    const isOver = bullet.destroyTime > 0 ? world.gameTime >= bullet.destroyTime : hasLeftView(actor);
    if (isOver && dead.type === E_ActorDeadType.UnDead) BDActor.dead(actor, E_ActorDeadType.CanRemove);
  }

  /** Hits whoever is touched for the first time, until the bullet is used up. */
  static processBulletMultipleTarget(actor: BulletActor): void {
    const { width, bullet } = actor;
    const touched = BDCollision.getActorMap();
    if (width > LONG) BDBullet.findAlong(actor, bullet.filterTarget, touched);
    else BDCollision.retrieve(actor, actor, bullet.filterTarget, touched);
    for (const target of touched.getValues()) {
      if (actor.dead.type !== E_ActorDeadType.UnDead) break;
      if (BDBullet.filterBulletTarget(target, bullet.attackDoneActor)) strike(actor, target);
    }
    BDCollision.recoverActorMap(touched);
  }

  /** Whoever a bullet touches along its direction, from its tail on. `reachY` is how far behind it the tail of a steep one lies. */
  static findAlong(actor: BulletActor, filter: ActorFilter | null, out: ActorMap, reachY = actor.halfWidth): ActorMap {
    const { x, y, width, height, halfWidth, move } = actor;
    const tailX = x - MathUtils.cos(move.radian) * halfWidth;
    const tailY = y - MathUtils.sin(move.radian) * reachY;
    return BDCollision.retrieveRotateRect(actor, tailX, tailY, width, height, move.angle, filter, out);
  }

  /** Whether a bullet with these hits has not hit the candidate yet. */
  static filterBulletTarget(candidate: SBDActor, hits: HashMap<number, number>): boolean {
    return !hits.get(candidate.uniqId);
  }

  static dead(_actor: BulletActor): void {}

  static destroy({ world, uniqId }: SBDActor): void {
    world.monsterMgr.removeBullet(uniqId);
  }
}

function follow(actor: BulletActor): void {
  const { bullet, world, move } = actor;
  const { followActor } = bullet;
  if (!followActor || world.gameTime - bullet.createTime > bullet.followTime) return;
  if (!followActor.isSame(bullet.followActorId) || followActor.dead.type !== E_ActorDeadType.UnDead) {
    bullet.followActor = null;
    return;
  }
  const wanted = MathUtils.atan2Angle(followActor.y - actor.y, followActor.x - actor.x);
  BDMove.setMoveAngle(actor, MathUtils.getFollowAngle(move.angle, wanted, TURN / E_BattleConfig.WORLD_FPS));
}

/** One that was fired out of view may still come in. */
function hasLeftView(actor: BulletActor): boolean {
  if (BDScreen.isInView(actor)) return false;
  const { x, y, move, world } = actor;
  return (x - world.viewCenterX) * move.dx + (y - world.viewCenterY) * move.dy >= 0;
}

function strike(actor: BulletActor, target: SBDActor): void {
  const { bullet, world } = actor;
  bullet.putAttackDoneActor(target.uniqId, world.gameTime);
  actor.dispatch(E_BDActorEvent.BulletHitTargetBefore, actor, target);
  if (!bullet.noPowerSelf) {
    const hit = SBDHit.create();
    hit.sender = actor;
    hit.crit = world.dice.chance(bullet.critRate);
    hit.power = bullet.attackPower * (bullet.powerRate || 1) * (hit.crit ? bullet.critPowerRate : 1);
    hit.skillType = bullet.belongSkillType;
    hit.skillId = bullet.belongSkillId;
    hit.paramTag = bullet.hitParamTag;
    BDActor.receiveHit(target, hit);
  }
  actor.dispatch(E_BDActorEvent.BulletHitTargetAfter, actor, target);
  const isUsedUp = bullet.attackDoneActor.size() >= Math.max(1, bullet.attackMaxCount);
  if (isUsedUp && actor.dead.type === E_ActorDeadType.UnDead) BDActor.dead(actor, E_ActorDeadType.CanRemove);
}
