// Where monsters go: after whoever is nearest, through the crowd while they are in view; those who were left behind may jump
// ahead of the player.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { RvoAgent } from '../../../../data/rvo/RvoAgent';
import type { MonsterActor, SBDActor, SBDMonster, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig } from '../../../../shared/enums';
import { BDMonsterSkill } from '../skill/monster/BDMonsterSkill';
import { BDScreen } from '../utils/BDScreen';
import { BDMove } from './BDMove';

const AIM_EVERY_MS = 500;
/** Share of their common size within which a monster stops before its target. */
const TOUCH = 0.618;
/** In a crowd the distance to the target is not measured in every step. */
const CROWD = 30;
const MEASURE_EVERY_MS = 360;

/** A monster so far from the middle of the view may jump; it lands a little farther out, somewhere in a square. */
const FAR = 850;
const BEYOND = 184;
const SPREAD = 368;

export function stepMovement(actor: MonsterActor, isActive: boolean): void {
  const { monster, world } = actor;
  const agent = world.useRvo ? joinCrowd(actor) : monster.agent;
  if (!monster.target?.isSame(monster.targetId)) monster.target = null;
  if (isActive) aim(actor);
  else monster.target ??= world.ctrlPlayer;
  monster.targetId = monster.target?.uniqId ?? 0;

  // A skill that moves the monster has its own way.
  const isFree = actor.move.inSpecialMove.size() === 0;
  const hasJumped = isFree && !isActive && blinkMoveToFront(actor);
  if (!hasJumped && isFree && BDMove.canMove(actor)) walk(actor, isActive, agent);
  if (!agent) return;
  if (!isActive || !monster.activeToUseAgent) agent.needDeleteType = 1;
  else if (agent.needDeleteType === 1) {
    world.monsterMgr.monsterRvo?.addOldAgent(agent);
    monster.nextFindTargetTime = 0;
  }
  agent.position.setTo(actor.x, actor.y);
}

/** Heavier monsters push their way. */
function joinCrowd(actor: MonsterActor): RvoAgent | null {
  const { monster, world, halfWidth, halfHeight } = actor;
  const agent = (monster.agent ??= addAgent(actor));
  if (!agent) return null;
  BDMove.standInCrowd(agent);
  if (agent.radius === 0 && halfWidth > 0) agent.radius = vary(world, Math.min(halfWidth, halfHeight), 0.8, 0.4);
  return agent;
}

function addAgent({ monster, world, x, y }: MonsterActor): RvoAgent | null {
  const { weight, collisionWidth, collisionHeight } = monster.config;
  const agent = world.monsterMgr.monsterRvo?.addAgent(x, y);
  if (!agent) return null;
  agent.mass = vary(world, weight, 0.95, 0.1);
  agent.radius = collisionWidth && collisionHeight ? vary(world, (collisionWidth + collisionHeight) / 2, 1.1, 0.2) : 0;
  return agent;
}

const vary = ({ dice }: SBDWorld, size: number, from: number, range: number): number => size * (from + range * dice.fraction());

/** A search is free for whoever has no target; the others share a few in each step. */
function aim(actor: MonsterActor): void {
  const { monster, world, storageDash } = actor;
  const { gameTime, monsterMgr } = world;
  monster.nextCheckBlinkMoveTime = gameTime + E_BattleConfig.MonsterBlinkMoveDuration;
  if (storageDash || monster.lockMoveDir) return;
  const isDue = gameTime >= monster.nextFindTargetTime && monsterMgr.monsterFindTargetCount > 0;
  if (monster.target && !isDue) return;
  monsterMgr.monsterFindTargetCount--;
  monster.nextFindTargetTime = gameTime + AIM_EVERY_MS;
  const found = BDMonsterSkill.findTarget(actor);
  if (!found) return;
  if (found !== monster.target) monster.nextCalculateDistanceTime = 0;
  monster.target = found;
  BDMove.turnTo(actor, found);
}

function walk(actor: MonsterActor, isActive: boolean, agent: RvoAgent | null): void {
  const { monster, world } = actor;
  const { target } = monster;
  if (monster.lockMoveDir) BDMove.activeMoveBySpeed(actor);
  if (monster.lockMoveDir || !target) return;
  const isTouching = touches(actor, monster, target);
  if (isActive && !isTouching && agent) {
    if (agent.needDeleteType === 0) BDMove.moveByAgent(actor, agent, target);
    else BDMove.activeMoveBySpeed(actor);
    return;
  }
  if (world.gameTime > monster.nextFindTargetTime) {
    BDMove.turnTo(actor, target);
    monster.nextFindTargetTime = world.gameTime + AIM_EVERY_MS;
  }
  if (!isTouching) BDMove.activeMoveBySpeed(actor);
}

function touches(actor: MonsterActor, monster: SBDMonster, target: SBDActor): boolean {
  const { gameTime, monsterMgr } = actor.world;
  if (gameTime >= monster.nextCalculateDistanceTime || monsterMgr.inViewCount < CROWD) {
    const size = Math.max(actor.halfWidth + target.halfWidth, actor.halfHeight + target.halfHeight);
    const dx = target.x - actor.x;
    const dy = target.y - actor.y;
    monster.lastCalculateInDistance = dx * dx + dy * dy < (TOUCH * size) ** 2;
    monster.nextCalculateDistanceTime = gameTime + MEASURE_EVERY_MS;
  }
  return monster.lastCalculateInDistance;
}

/** Only where the map is open, and only so many in a step. */
function blinkMoveToFront(actor: MonsterActor): boolean {
  const { world, monster } = actor;
  const { gameTime, moveBorderWidth, moveBorderHeight, monsterMgr } = world;
  const isClosed = moveBorderWidth > 0 && moveBorderHeight > 0;
  if (gameTime < monster.nextCheckBlinkMoveTime || isClosed || monsterMgr.blinkMoveCount <= 0) return false;
  monster.nextCheckBlinkMoveTime = gameTime + E_BattleConfig.MonsterBlinkMoveDuration;
  if ((actor.x - world.viewCenterX) ** 2 + (actor.y - world.viewCenterY) ** 2 < FAR * FAR) return false;
  monsterMgr.blinkMoveCount--;

  const [degrees, distance] = aheadOfPlayer(actor);
  const reach = Math.min(distance, FAR) + BEYOND;
  const scatter = (): number => SPREAD * (world.dice.random(1, 100) / 100 - 0.5);
  actor.x = world.viewCenterX + MathUtils.cosAngle(degrees) * reach + scatter();
  actor.y = world.viewCenterY + MathUtils.sinAngle(degrees) * reach + scatter();
  BDScreen.clampActorInMapMoveBorder(actor);
  return true;
}

/** Along an axis when the map is closed across it. */
function aheadOfPlayer({ world, width, height }: MonsterActor): [degrees: number, distance: number] {
  const { halfViewWidth, halfViewHeight, ctrlPlayer } = world;
  const { dx = 0, dy = 0, angle = 0 } = ctrlPlayer?.move ?? {};
  if (world.moveBorderWidth > 0) return [dy > 0 ? 90 : 270, halfViewHeight + height];
  if (world.moveBorderHeight > 0) return [dx > 0 ? 0 : 180, halfViewWidth + width];
  return [angle, Math.SQRT2 * halfViewHeight];
}
