// How heroes and summoned units fight on their own: whom they choose, when they strike, and when they go back to their owner.
import { QTBound } from '../../../../api/packages/collision/QuadTree';
import type { RvoAgent } from '../../../../data/rvo/RvoAgent';
import type { SBDActor, SBDHero } from '../../../../data/struct_battle';
import { E_BattleConfig } from '../../../../shared/enums';
import { BDSkill, NORMAL_ATTACK_SKILL_ID } from '../skill/BDSkill';
import { type ActorMap, BDCollision } from '../utils/BDCollision';
import { BDTarget } from '../utils/BDTarget';
import { BDActor } from './BDActor';
import { BDBullet } from './BDBullet';
import { BDMove } from './BDMove';
import { BDNormalAttack } from './BDNormalAttack';
import { BDPlayer } from './BDPlayer';

type Point = { readonly x: number; readonly y: number };

/** What the components of both kinds have in common. */
export type Fighter = Pick<
  SBDHero,
  'attackTarget' | 'attackTargetId' | 'attackTargetDone' | 'attackType' | 'attackSubType' | 'findTargetTime' | 'normalAttack'
>;

/** More candidates than this need no wider search. */
const ENOUGH = 4;
/** With a target, fighters leave for their owner a little later. */
const BUSY = 1.111;
/** Another target has to be so much nearer. */
const LOYALTY = 16;

const bound = QTBound.create();

/** Enemies in a square around a place, given by half its side; `any` stops at the first. */
export function lookAround(by: SBDActor, { x, y }: Point, half: number, found: ActorMap, any = false): ActorMap {
  return BDCollision.retrieve(by, bound.setTo(x, y, Math.max(0, half), Math.max(0, half)), BDPlayer.filterTarget, found, any);
}

export const enoughTargets = ({ world }: SBDActor): number => Math.min(ENOUGH, world.monsterMgr.inViewCount);

export function aimAt(fighter: Fighter, target: SBDActor | null): void {
  if (target === fighter.attackTarget) return;
  fighter.attackTarget = target;
  fighter.attackTargetId = target?.uniqId ?? 0;
  fighter.attackTargetDone = false;
}

/** A record that was used again is another actor. */
export function forgetLostTarget(fighter: Fighter): void {
  if (fighter.attackTarget && !fighter.attackTarget.isSame(fighter.attackTargetId)) aimAt(fighter, null);
}

const isNoStatue = (one: SBDActor): boolean => !one.attackTarget;

/**
 * The nearest candidate, or the present target as long as it is hardly farther away. A series of shots goes round: to whom it has
 * not hit yet, then to whom it hit longest ago. Statues and the like come last.
 */
export function findNormalAttackTarget(actor: SBDActor, current: SBDActor | null, candidates: readonly SBDActor[]): SBDActor | null {
  const { naMaxCount, naSelTargetType, naTarget } = actor.releaseSkill;
  if (naMaxCount > 0 && naSelTargetType !== 1) {
    const hitTime = (one: SBDActor): number => naTarget.get(one.uniqId) ?? 0;
    const first = Math.min(...candidates.map(hitTime));
    const isNext = (one: SBDActor): boolean => hitTime(one) === first;
    return (
      BDTarget.findClosest(actor, candidates, (one) => isNoStatue(one) && isNext(one)) ?? BDTarget.findClosest(actor, candidates, isNext)
    );
  }
  const closest = BDTarget.findClosest(actor, candidates, isNoStatue) ?? BDTarget.findClosest(actor, candidates);
  if (!closest || !current || !candidates.includes(current)) return closest;
  const isNearEnough = BDActor.getActorDistance(actor, current) - BDActor.getActorDistance(actor, closest) < LOYALTY;
  return isNearEnough ? current : closest;
}

/** Whether to go back: beyond the limit, and then until well within it. */
export function shouldGoBack(fighter: Fighter, isGoing: boolean, distance: number, limit: number, within: number): boolean {
  if (distance <= limit) return isGoing && distance >= within * limit;
  const isBusy = fighter.attackTargetId > 0 && !fighter.attackTargetDone;
  return isGoing || !isBusy || distance > BUSY * limit;
}

/** Starts a normal attack when one is due and there is somebody to hit, or the style strikes the air as well. `allows` is asked last. */
export function strikeOrShoot<A extends SBDActor>(
  actor: A,
  fighter: Fighter,
  hitCount: number,
  allows: (actor: A, strikesAir: boolean) => boolean,
): void {
  const { releaseSkill } = actor;
  const { attackTarget, attackType, attackSubType } = fighter;
  const isInSeries = releaseSkill.naIndex > 0 && releaseSkill.naIndex < releaseSkill.naMaxCount;
  if (releaseSkill.doing || !(isInSeries || releaseSkill.idleTime >= actor.attackCDV) || !BDActor.canReleaseSkill(actor)) return;
  const strikesAir = BDNormalAttack.canAttackEmpty(attackType);
  if (!(attackTarget || strikesAir) || !allows(actor, strikesAir)) return;

  if (attackTarget) BDMove.turnTo(actor, attackTarget, true);
  const attack = BDNormalAttack.create(actor, {
    target: attackTarget,
    type: attackType,
    subType: attackSubType,
    hitCount,
    power: actor.attackPowerV,
    filter: BDPlayer.filterTarget,
    bulletHit: BDBullet.processBulletMultipleTarget,
    skillId: NORMAL_ATTACK_SKILL_ID,
  });
  fighter.normalAttack.put(attack.uniqId, attack);
  BDSkill.release(actor, NORMAL_ATTACK_SKILL_ID, actor.attackCDV / (releaseSkill.naMaxCount || 1) - 1, '', attack);
}

/** One step towards the target, until it is in reach; then the fighter stands and faces it. Without an agent he stays. */
export function closeIn(actor: SBDActor, agent: RvoAgent | null, target: SBDActor): void {
  if (!BDActor.inAttackDistance(actor, target)) {
    if (agent && BDMove.canMove(actor)) BDMove.moveByAgent(actor, agent, target);
    return;
  }
  if (!actor.releaseSkill.doing && BDActor.canReleaseSkill(actor)) BDMove.turnTo(actor, target);
}

/** Lets the crowd push whoever stands, at most as fast as he walks. */
export function giveWay(actor: SBDActor, agent: RvoAgent): void {
  BDMove.standInCrowd(agent);
  const dx = agent.position.x - actor.x;
  const dy = agent.position.y - actor.y;
  const distance = Math.sqrt(dx * dx + dy * dy);
  if (distance === 0) return;
  const share = Math.min(1, actor.move.speedFinal / E_BattleConfig.WORLD_FPS / distance);
  BDMove.move(actor, dx * share, dy * share);
}
