// How actors move. Speeds are a second, ways of one world step; `dx` and `dy` always hold the next one.
import { MathUtils, RADIAN_TO_ANGLE } from '../../../../api/math/MathUtils';
import type { RvoAgent } from '../../../../data/rvo/RvoAgent';
import type { SBDActor } from '../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BDWorldEvent, E_Camp } from '../../../../shared/enums';
import { BDBattleCoverMode } from '../utils/BDBattleCoverMode';
import { BDScreen } from '../utils/BDScreen';
import { BDActor } from './BDActor';
import { BDBuff } from './time_effect/BDBuff';

type Point = { readonly x: number; readonly y: number };

export class BDMove {
  /** What happens to every actor in every step, whatever it does itself. */
  static update(actor: SBDActor): void {
    const { world, move } = actor;
    if (move.speedChanged && world.updateSlowDownCount > 0) {
      world.updateSlowDownCount--;
      showSlowDown(actor);
    }
    const { me30001DxRate, me30001DyRate } = world.mapEffectMgr;
    if ((me30001DxRate === 0 && me30001DyRate === 0) || !driftsInWind(actor)) return;
    const way = move.speedFinal / E_BattleConfig.WORLD_FPS;
    BDMove.move(actor, way * me30001DxRate, way * me30001DyRate);
  }

  /** An actor that can do nothing cannot move either; besides, a skill may hold it with a key in `canNotMove`. */
  static canMove(actor: SBDActor): boolean {
    return actor.move.canNotMove.size() === 0 && BDActor.canReleaseSkill(actor);
  }

  /** Without looking at what the actor may do. */
  static move(actor: SBDActor, dx: number, dy: number): void {
    actor.x += dx;
    actor.y += dy;
  }

  /** One step along the actor's direction. */
  static activeMoveBySpeed(actor: SBDActor): void {
    const { move, world } = actor;
    BDMove.move(actor, move.dx, move.dy);
    move.activeTime = world.gameTime;
  }

  /** `turnNow` also turns a picture that has turned a moment ago. */
  static setMoveRadian(actor: SBDActor, radian: number, turnNow = false): void {
    const { move, world } = actor;
    if (turnNow) move.forceUpdateTime = world.gameTime;
    if (move.radian === radian && move.radianUpdateTime > 0) return;
    move.radian = radian;
    move.angle = radian * RADIAN_TO_ANGLE;
    move.radianUpdateTime = world.gameTime;
    BDMove.resetMoveDxy(actor);
  }

  static setMoveAngle(actor: SBDActor, degrees: number, turnNow = false): void {
    BDMove.setMoveRadian(actor, degrees / RADIAN_TO_ANGLE, turnNow);
  }

  static turnTo(actor: SBDActor, target: Point, turnNow = false): void {
    BDMove.setMoveRadian(actor, MathUtils.atan2(target.y - actor.y, target.x - actor.x), turnNow);
  }

  static resetMoveDxy({ move }: SBDActor): void {
    const way = move.speedFinal / E_BattleConfig.WORLD_FPS;
    move.dx = MathUtils.cos(move.radian) * way;
    move.dy = MathUtils.sin(move.radian) * way;
  }

  /**
   * One step towards a point through the crowd: the actor goes where the crowd's last step took its agent, which then learns
   * where the actor wants to go. `isStart`: it has not wanted to go anywhere before, so it first goes straight on.
   */
  static moveByAgent(actor: SBDActor, agent: RvoAgent, target: Point, isStart = false): void {
    const { move, world } = actor;
    BDMove.turnTo(actor, target);
    const way = move.speedFinal / E_BattleConfig.WORLD_FPS;
    let dx = agent.position.x - actor.x;
    let dy = agent.position.y - actor.y;
    const given = Math.sqrt(dx * dx + dy * dy);
    if (isStart || given === 0) {
      dx = move.dx;
      dy = move.dy;
    } else if (given > way) {
      dx *= way / given;
      dy *= way / given;
    }
    BDMove.move(actor, dx, dy);
    move.activeTime = world.gameTime;
    agent.maxSpeed = move.speedFinal;
    agent.prefVelocity.setTo(move.dx * E_BattleConfig.WORLD_FPS, move.dy * E_BattleConfig.WORLD_FPS);
  }

  /** The crowd flows around an actor that stays where it is. */
  static standInCrowd(agent: RvoAgent): void {
    agent.maxSpeed = 0;
    agent.prefVelocity.setTo(0, 0);
  }

  /** Holds an actor on the map, the player's side in the arena around a boss, and everybody on his side of a cover. */
  static clampInRange(actor: SBDActor): void {
    const { world } = actor;
    if (world.moveBorderWidth > 0 || world.moveBorderHeight > 0) BDScreen.clampActorInMapMoveBorder(actor);
    if (actor.camp === E_Camp.Player && !actor.bullet) BDScreen.clampActorInBossZone(world, actor);
    if (BDBattleCoverMode.isStanding(world)) BDBattleCoverMode.clampPosInOrOutOfMoveZone(actor);
  }
}

function showSlowDown(actor: SBDActor): void {
  const { world, move } = actor;
  move.speedChanged = false;
  const isSlowed = BDBuff.isSlowed(actor);
  if (isSlowed === move.slowDown) return;
  move.slowDown = isSlowed;
  world.dispatch(isSlowed ? E_BDWorldEvent.SlowDownExist : E_BDWorldEvent.SlowDownDisappear, actor);
}

function driftsInWind({ living, inSky, monster, dead }: SBDActor): boolean {
  return !!living && !inSky && !monster?.isBoss && dead.type === E_ActorDeadType.UnDead;
}
