// What all actors have in common: how they enter a world, live through its steps, take hits and healings, die and leave it.
// What is special about a kind stands in its own system.
import { MathUtils } from '../../../../api/math/MathUtils';
import { E_Timer } from '../../../../api/timer/E_Timer';
import type {
  BulletActor,
  HeroActor,
  MonsterActor,
  PlayerActor,
  PropActor,
  SBDActor,
  SBDHealing,
  SBDHit,
  SBDReleaseSkill,
  SummonedActor,
} from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_ActorMainType,
  E_BattleConfig,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_NumDepth,
  HERO_HAVE_HP,
} from '../../../../shared/enums';
import { ActorShowConfig } from '../ActorShowConfig';
import { BDWorld } from '../BDWorld';
import { BDMapProp } from '../map/BDMapProp';
import { BDSkill } from '../skill/BDSkill';
import { BDStorageDash } from '../skill/monster/BDStorageDash';
import { BDCollision } from '../utils/BDCollision';
import { base } from '../utils/stats';
import { stepOn } from '../utils/worldTime';
import { attackerOf } from './attackerOf';
import { BDBullet } from './BDBullet';
import { BDHero } from './BDHero';
import { BDIndependent } from './BDIndependent';
import { BDMonster } from './BDMonster';
import { BDMove } from './BDMove';
import { BDPlayer } from './BDPlayer';
import { BDSummoned } from './BDSummoned';
import { takeHealing, takeHit } from './hits';
import { BDBlood } from './time_effect/BDBlood';
import { BDFrost, BDSleep, BDVertigo } from './time_effect/timedStates';

const defAttackSpeed = 1;
const defCritPowerRate = 1.5;
const SLOWEST_ATTACKS = 0.25;
/** What is left of a speed that was slowed below 0. */
const CRAWL = 0.1;

type Point = { readonly x: number; readonly y: number };

export class BDActor {
  /** Enters an actor that its kind has built. The views hear of it at the end of the step, when it has its place, too. */
  static addActor(actor: SBDActor): void {
    actor.world ??= BDWorld.runningWorld as typeof actor.world;
    const { world, uniqId } = actor;
    actor.createTime = world.gameTime;
    actor.useEvent();
    addDefaults(actor);
    // Its first action need not wait.
    actor.releaseSkill.idleTime = E_Timer.Day;
    if (actor.monster) world.putMonster(uniqId, actor as MonsterActor);
    else if (actor.hero?.campIndex === 0) world.putHero(uniqId, actor as HeroActor);
    else if (actor.summoned) world.putSummoned(uniqId, actor as SummonedActor);
    else if (actor.prop) world.putProp(uniqId, actor as PropActor);
    world.putActor(uniqId, actor);
    BDWorld.callLater(world, BDActor, dispatchForShow, actor, uniqId);
  }

  /** One world step. The dying take part; each kind decides what they still do. */
  static update(actor: SBDActor): void {
    stepAction(actor);
    BDMove.update(actor);
    if (actor.living) {
      BDVertigo.update(actor);
      BDFrost.update(actor);
      BDSleep.update(actor);
      BDBlood.update(actor);
    }
    stepKind(actor);
    if (actor.dead.type !== E_ActorDeadType.UnDead) BDActor.updateDead(actor);
    if (!actor.inSky) BDMove.clampInRange(actor);
  }

  /** The only way to die. Heroes with HP of their own go down instead and return. */
  static dead(actor: SBDActor, type = E_ActorDeadType.PlayDeadAni): void {
    if (HERO_HAVE_HP && actor.hero) {
      BDHero.dead(actor as HeroActor);
      return;
    }
    const { dead, world } = actor;
    const before = dead.type;
    dead.type = type;
    dead.updateTime = world.gameTime;
    if (type === E_ActorDeadType.PlayDeadAni) dead.aniPlayTime = ActorShowConfig.getDeathMs(actor);
    dead.aniPlayTimeSetDone = true;
    BDSkill.stopRelease(actor);
    if (actor.monster) BDMonster.dead(actor as MonsterActor, before);
    else if (actor.bullet) BDBullet.dead(actor as BulletActor);
    else if (actor.summoned) BDSummoned.dead(actor as SummonedActor);
    else if (actor.player) BDPlayer.dead(actor as PlayerActor);

    if (before === E_ActorDeadType.UnDead && type !== before) actor.dispatch(E_BDActorEvent.Dead, actor);
    if (type !== before) {
      world.dispatch(E_BDWorldEvent.ActorDeadTypeUpdate, actor, before);
      if (type === E_ActorDeadType.CanRemove) world.putDeadActor(actor.uniqId, actor);
    }
    if (type === E_ActorDeadType.Death) rewardKiller(actor);
  }

  /** Moves on from the dying to the dead, and from there out of the world; not in the step of the change before. */
  static updateDead(actor: SBDActor): void {
    const { dead, world } = actor;
    const passed = world.gameTime - dead.updateTime;
    if (passed <= 0) return;
    if (dead.type === E_ActorDeadType.PlayDeadAni) {
      if (passed >= Math.min(dead.aniPlayTime, E_BattleConfig.ActorDeadTime)) BDActor.dead(actor, E_ActorDeadType.Death);
    } else if (dead.type === E_ActorDeadType.Death && !staysDead(actor)) BDActor.dead(actor, E_ActorDeadType.CanRemove);
  }

  /** Whether it cost HP. The hit is used up in any case. */
  static receiveHit(actor: SBDActor, hit: SBDHit): boolean {
    const hasHurt = takeHit(actor, hit);
    hit.destroy();
    return hasHurt;
  }

  static receiveHealing(actor: SBDActor, healing: SBDHealing): void {
    takeHealing(actor, healing);
    healing.destroy();
  }

  static isCanInjury({ dead, immuneMagicDamage, immunePhysicalDamage }: SBDActor, magic = false): boolean {
    return dead?.type === E_ActorDeadType.UnDead && (magic ? immuneMagicDamage : immunePhysicalDamage).size() === 0;
  }

  /** Whether nothing keeps the actor from acting; an action of its own does not count. */
  static canReleaseSkill({ dead, hero, frost, vertigo, sleep }: SBDActor): boolean {
    if (dead.type !== E_ActorDeadType.UnDead || (hero && hero.deadTime > 0)) return false;
    return frost.endTime.size() === 0 && vertigo.endTime.size() === 0 && sleep.endTime.size() === 0;
  }

  /** Several calls add up. A speed that is slowed below 0 still crawls. */
  static setConfigBaseMoveSpeed(actor: SBDActor, speed: number): void {
    const number = actor.move.speed;
    if (number.isSenderEmpty()) number.addSender(E_NumDepth.KeepMinMax, keepCrawling, actor, 0, true);
    base(number, speed);
  }

  static setWidthHeight(actor: SBDActor, width: number, height: number): void {
    actor.width = width;
    actor.height = height;
    actor.halfWidth = width / 2;
    actor.halfHeight = height / 2;
    actor.sizeSetDone = true;
  }

  static destroy(actor: SBDActor): void {
    const { world, uniqId } = actor;
    actor.dispatch(E_BDActorEvent.Destroy);
    world.dispatch(E_BDWorldEvent.ActorDestroy, actor);
    switch (actor.actorMainType) {
      case E_ActorMainType.Player:
        BDPlayer.destroy(actor as PlayerActor);
        break;
      case E_ActorMainType.Hero:
        BDHero.destroy(actor as HeroActor);
        world.removeHero(uniqId);
        break;
      case E_ActorMainType.Summoned:
        BDSummoned.destroy(actor as SummonedActor);
        world.removeSummoned(uniqId);
        break;
      case E_ActorMainType.Monster:
        BDMonster.destroy(actor as MonsterActor);
        world.removeMonster(uniqId);
        break;
      case E_ActorMainType.Independent:
        BDIndependent.destroy(actor);
        break;
      case E_ActorMainType.MapProp:
        BDMapProp.destroy(actor as PropActor);
        world.removeProp(uniqId);
    }
    BDCollision.removeActor(actor);
    world.removeDeadActor(uniqId);
    world.removeActor(uniqId);
    actor.destroy();
  }

  /** Without another one, to the player of the actor's side. */
  static getActorDistance(actor: SBDActor, other: Point | null = BDPlayer.getCtrlPlayer(actor)): number {
    return other ? Math.sqrt(BDActor.getActorDistanceNotSqrt(actor, other)) : 0;
  }

  static getActorDistanceNotSqrt(actor: Point, other: Point): number {
    const dx = other.x - actor.x;
    const dy = other.y - actor.y;
    return dx * dx + dy * dy;
  }

  static getActorDistanceByPos(actor: Point, x: number, y: number): number {
    const dx = x - actor.x;
    const dy = y - actor.y;
    return Math.sqrt(dx * dx + dy * dy);
  }

  /** Towards another one; without it towards the player of the actor's side, and for null where the actor looks. */
  static getActorRadian(actor: SBDActor, target: Point | null | undefined = BDPlayer.getCtrlPlayer(actor)): number {
    return target ? MathUtils.atan2(target.y - actor.y, target.x - actor.x) : actor.move.radian;
  }

  /** Reaches are measured from the attacker's edge. */
  static inAttackDistance(actor: SBDActor, target: Point): boolean {
    const dx = target.x - actor.x;
    const dy = target.y - actor.y;
    return dx * dx + dy * dy <= BDActor.getReach(actor) ** 2;
  }

  /** An interval between attacks, as the actor's attack speed makes it. However much he is slowed down, he goes on. */
  static paced({ attackSpeedV }: SBDActor, interval: number): number {
    return interval / Math.max(SLOWEST_ATTACKS, attackSpeedV || 1);
  }

  static getReach(actor: SBDActor): number {
    const edge = E_BattleConfig.AttackDistanceRelative ? Math.max(actor.halfWidth, actor.halfHeight) : 0;
    return actor.attackDistanceV + edge;
  }
}

function dispatchForShow(actor: SBDActor, uniqId: number): void {
  if (!actor.isSame(uniqId)) return;
  const size = ActorShowConfig.measure(actor);
  if (size && !actor.sizeSetDone && !actor.width) BDActor.setWidthHeight(actor, size[0], size[1]);
  actor.world.dispatch(E_BDWorldEvent.ActorCreate, actor);
}

/** Players have their weapon's attack speed and their own critical power. Bullets bring with them what they need. */
function addDefaults(actor: SBDActor): void {
  actor.move.speed.addReceiver(E_NumDepth.Final, takeSpeed, actor);
  if (actor.bullet) return;
  if (!actor.player) {
    base(actor.attackSpeed, defAttackSpeed);
    base(actor.critPowerRate, defCritPowerRate);
  }
  actor.attackCD.addSender(E_NumDepth.RatioCalculate, defAttackCDRatioCalculateSend, actor, 0, true);
  actor.attackSpeed.addReceiver(E_NumDepth.Final, defAttackSpeedReceive, actor, 0, false);
  if (actor.living) base(actor.living.healRate, 1);
}

function takeSpeed(this: SBDActor, speed: number): void {
  this.move.speedFinal = speed;
  this.move.speedChanged = true;
  BDMove.resetMoveDxy(this);
}

/** The faster the attacks, the shorter the time between two of them. */
function defAttackCDRatioCalculateSend(this: SBDActor): number {
  const interval = this.attackCD.getV(E_NumDepth.RatioCalculate - 1);
  return BDActor.paced(this, interval) - interval;
}

function defAttackSpeedReceive(this: SBDActor): void {
  this.attackCD.setRefresh(E_NumDepth.RatioCalculate);
}

/** Lifts a speed below 0; 0 stays 0. */
function keepCrawling(this: SBDActor): number {
  const speed = this.move.speed.getV(E_NumDepth.KeepMinMax - 1);
  return speed < 0 ? CRAWL - speed : 0;
}

function stepAction(actor: SBDActor): void {
  const { releaseSkill } = actor;
  releaseSkill.idleTime = stepOn(releaseSkill.idleTime);
  if (releaseSkill.doing) goOn(actor, releaseSkill);
}

/** Few are at it, and code that runs seldom within a busy function hands on each fraction as a new object: hence on its own. */
function goOn(actor: SBDActor, releaseSkill: SBDReleaseSkill): void {
  releaseSkill.passTime = stepOn(releaseSkill.passTime);
  if (releaseSkill.actionCD === 0) BDSkill.calculateActionCD(actor);
  const isOver = releaseSkill.actionCD > 0 && releaseSkill.passTime >= releaseSkill.actionCD;
  if (isOver && releaseSkill.special.size() === 0) BDSkill.stopRelease(actor);
}

function stepKind(actor: SBDActor): void {
  if (actor.monster) {
    if (actor.storageDash) BDStorageDash.update(actor as MonsterActor);
    BDMonster.update(actor as MonsterActor);
  } else if (actor.bullet) BDBullet.update(actor as BulletActor);
  else if (actor.hero) BDHero.update(actor as HeroActor);
  else if (actor.summoned) BDSummoned.update(actor as SummonedActor);
  else if (actor.player) BDPlayer.update(actor as PlayerActor);
}

/** Players wait for their return, and the dominator for the result screen. */
function staysDead({ player, monster, world }: SBDActor): boolean {
  return !!player || (!!monster?.isBoss && world.bossBattle?.param.playType === E_BattleType.Dominator);
}

/** Credit comes with the end of the dying, and only to who is still there. */
function rewardKiller(actor: SBDActor): void {
  const { world, dead, monster } = actor;
  world.dispatch(E_BDWorldEvent.KillEnemy, actor);
  const killer = dead.causeActorId > 0 ? world.getActor(dead.causeActorId) : null;
  if (killer) {
    killer.dispatch(E_BDActorEvent.KillEnemy, actor);
    const firedBy = attackerOf(killer);
    if (firedBy !== killer) firedBy.dispatch(E_BDActorEvent.KillEnemy, actor);
  }
  const { bossBattle } = world;
  if (monster?.isBoss && bossBattle?.bossExist && bossBattle.monsterIndex < 0) BDWorld.complete(world, true);
}
