// Balls that are lobbed at enemies and bounce on to the next ones. Whoever is hit is slow for a while.
import { Bezier2, E_B2P_Type } from '../../../../../api/graphics/bezier/Bezier2';
import { MathUtils, RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { Vec2 } from '../../../../../api/math/Vec2';
import { type PlayerActor, type SBDActor, SBDBattleSkill280000, SBDBattleSkill280000Bullet } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { BDMonster } from '../../actors/BDMonster';
import { type ActorMap, BDCollision } from '../../utils/BDCollision';
import { endSlows, hit, openZone, place, setCircle, slow, stepAll, turn } from '../../utils/effects';
import { ms, or, perStep, rate, row, whole } from '../../utils/params';
import { towards } from '../../utils/paths';
import { battleSkill } from './battleSkill';
import { blowOf, isBatchDue } from './release';

const BLOW = blowOf(280000);
const SIZE = 16;
/** Where an arc bends, as a share of its ground distance. */
const BEND = 0.382;
/** A ball has landed when it is so near the ground and the end of its path. */
const GROUND = 0.01;
/**
 * Measured along the arc: on a path of 300 the landing counts from 287.64 on.
 */
const END = 12.36;
const SAME_TARGET_RATE = 1000;

/** Of the ball that moves. */
const arc = new Bezier2();
/**
 * Shared by all balls and overwritten with each move, so its values have to be read at once and
 * never kept.
 */
const point = new Vec2();

/**
 * step lobs new balls and moves those in flight. Each ball repeats one cycle: leap sets its start
 * and target, resetTargetPos carries it along the arc, and updateBullet lets it strike and leap
 * on, until nobody else is near or its time is up.
 */
export class BDSkill_280000 extends battleSkill(280000, () => SBDBattleSkill280000, {
  grows: row({ createDuration: ms, createNum: whole, powerRate: rate }),
  levels: {
    1: row(
      { createDuration: ms, createNum: whole, catapultRadius: whole, delSpeedRate: rate, delSpeedTime: ms, powerRate: rate },
      { bulletSpeed: perStep, continueTime: ms, sameTargetRate: or(SAME_TARGET_RATE, rate) },
    ),
  },
  top: row({ bulletSpeed: perStep, powerRate: rate }),
  step(player, skill) {
    // Slows have to run out even in steps that lob nothing, so this stands before the return.
    endSlows(skill, player.world, skill.delSpeedActor);
    stepAll(player, skill, skill.bullet, updateBullet);
    if (skill.createNum < 1 || !isBatchDue(player, skill)) return;
    const near = monstersNear(player, player, skill.catapultRadius);
    if (near.size() > 0) {
      // Noted only when somebody is near; otherwise the batch stays due and the next step tries
      // again.
      skill.lastCreateTime = player.world.gameTime || 1;
      // Each ball picks for itself, so several may fly at the same monster.
      for (let i = 0; i < skill.createNum; i++) lob(player, skill, player.world.dice.pick(near.getValues()));
    }
    BDCollision.recoverActorMap(near);
  },
}) {}

/** The map has to be given back. */
const monstersNear = (player: PlayerActor, { x, y }: { x: number; y: number }, radius: number): ActorMap =>
  BDCollision.retrieveCircle(player, x, y, radius, BDMonster.filterMonster, BDCollision.getActorMap());

function lob(player: PlayerActor, skill: SBDBattleSkill280000, target: SBDActor): void {
  const { world } = player;
  const ball = SBDBattleSkill280000Bullet.create();
  ball.createTime = world.gameTime;
  // The zone must be open and have its size before leap, which already moves it by one step.
  setCircle(world, openZone(world, player, 0, ball.zone), SIZE);
  skill.putBullet(ball.uniqId, ball);
  leap(player, skill, ball, player, target);
  world.dispatch(E_BDWorldEvent.Skill_280000_Bullet, ball);
}

function leap(
  player: PlayerActor,
  skill: SBDBattleSkill280000,
  ball: SBDBattleSkill280000Bullet,
  from: { x: number; y: number },
  target: SBDActor,
): void {
  ball.srcPosX = from.x;
  ball.srcPosY = from.y;
  ball.curTarget = target;
  ball.curId = target.uniqId;
  // Zero also tells resetTargetPos to shape a new arc for this leap.
  ball.flyDistance = 0;
  resetTargetPos(player, skill, ball);
}

/** One step along the arc, whose end follows the target for as long as there is one. */
function resetTargetPos({ world }: PlayerActor, { bulletSpeed }: SBDBattleSkill280000, ball: SBDBattleSkill280000Bullet): void {
  const { srcPosX, srcPosY, zone } = ball;
  // Once the target has gone, the end and the direction stay as they were last, and the ball comes
  // down there.
  const target = ball.curTarget?.isSame(ball.curId) ? ball.curTarget : null;
  if (target) {
    ball.dstPosX = target.x;
    ball.dstPosY = target.y;
  }
  const dx = ball.dstPosX - srcPosX;
  const dy = ball.dstPosY - srcPosY;
  const distance = Math.sqrt(dx * dx + dy * dy);
  if (target) {
    ball.ctrlRadian = MathUtils.atan2(dy, dx);
    // The bend is set with the first step of a leap and then kept, though the end may move. For a
    // distance of 200 it lies 76.4 along the ground and 200 high, which lifts the ball to about
    // 100.
    if (ball.flyDistance === 0) {
      ball.ctrlPosR = BEND * distance;
      ball.ctrlPosZ = distance;
    }
  }
  // This counts length along the curve, not over the ground, so a high arc takes longer than its
  // ground distance suggests.
  ball.flyDistance += bulletSpeed;
  arc.setPoint(E_B2P_Type.Ctrl, ball.ctrlPosR, ball.ctrlPosZ);
  arc.setPoint(E_B2P_Type.End, distance, 0);
  ball.pathDistance = arc.getLength(1);
  // A path without length, as when the target stands at the start, would divide by zero; the ball
  // goes straight to the end instead.
  arc.getCurvePoint(ball.pathDistance > 0 ? ball.flyDistance / ball.pathDistance : 1, point);
  // The old place has to be read before `place` overwrites it: the heading below is the way
  // between the two.
  const { x, y, z } = zone;
  place(world, zone, towards({ x: srcPosX, y: srcPosY }, ball.ctrlRadian * RADIAN_TO_ANGLE, point.x));
  zone.z = point.y;
  // Height counts as a part of y, so the ball points along its visible arc and not along its
  // ground track.
  turn(world, zone, MathUtils.atan2(zone.y - y + (zone.z - z) * E_BattleConfig.PosZAddYRatio, zone.x - x));
}

/**
 * True ends the ball.
 */
function updateBullet(player: PlayerActor, skill: SBDBattleSkill280000, ball: SBDBattleSkill280000Bullet): boolean {
  const { world } = player;
  if (ball.createTime + skill.continueTime < world.gameTime) return true;
  resetTargetPos(player, skill, ball);
  ball.updateFunc?.(ball, ball.updateArgs);
  const { zone, curTarget, curId } = ball;
  // Both tests are needed: a ball is near the ground at the start of a leap too, and near the end
  // of its path it may still be in the air.
  if (zone.z > GROUND || ball.flyDistance < ball.pathDistance - END) return false;
  if (curTarget?.isSame(curId)) strikeTarget(player, skill, ball, curTarget);
  const near = monstersNear(player, zone, skill.catapultRadius);
  // The one just aimed at is left out, or the ball could bounce on the spot.
  near.remove(curId);
  const next = near.size() > 0 ? world.dice.pick(near.getValues()) : null;
  BDCollision.recoverActorMap(near);
  // The next leap starts from the end of the last arc, on the ground, even if the target there has
  // gone and nobody was struck.
  if (next) leap(player, skill, ball, { x: ball.dstPosX, y: ball.dstPosY }, next);
  return !next;
}

function strikeTarget(player: PlayerActor, skill: SBDBattleSkill280000, ball: SBDBattleSkill280000Bullet, target: SBDActor): void {
  const { world } = player;
  const { delSpeedRate, delSpeedActor, delSpeedTime } = skill;
  // A ball may come back to somebody it has struck before. With an attack of 100, a powerRate of 2
  // and a sameTargetRate of 0.5 the first hit has a power of 200, a repeated one 100.
  const share = ball.putTarget(target.uniqId, world.gameTime) ? skill.sameTargetRate : 1;
  world.dispatch(E_BDWorldEvent.Skill_280000_BulletHit, ball);
  hit(player, target, player.attackPowerV * skill.powerRate * share, BLOW);
  // Asked after the hit, so that only those who survive it are slowed.
  if (target.living && target.living.hp > 0) slow(skill, target, delSpeedRate, delSpeedActor, world.gameTime + delSpeedTime);
}
