// A soldier of LiuBei: leaves a trail where he goes, and explodes when he dies.
import { type SBDLiuBei, SBDLiuBeiSlowDownZone, SBDLiuBeiSoldier, type SummonedActor } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleSkillConfig, E_BDActorEvent, E_BDWorldEvent } from '../../../../../shared/enums';
import { openZone, setCircle, strike } from '../../utils/effects';
import { HERO_BLOW } from '../heros/heroSkill';

/**
 * Serves twice: as the size of each trail zone and, through TRAIL_WAY, as the measure of how far
 * apart two of them lie.
 */
const TRAIL_RADIUS = E_BattleSkillConfig.LiuBei_ShiBing_SlowDown_Radius;
/**
 * One and a half radii from centre to centre. With a radius of 40 the next zone comes after 60,
 * and as two circles reach 80 together, neighbours overlap.
 */
const TRAIL_WAY = 1.5 * TRAIL_RADIUS;

export class BDLiuBeiShiBing {
  static create({ summoned }: SummonedActor): void {
    summoned.liuBeiSoldier = SBDLiuBeiSoldier.create();
    summoned.updateFunc = BDLiuBeiShiBing.update;
  }

  static update(soldier: SummonedActor): void {
    const { x, y, dead, summoned } = soldier;
    const { liuBeiSoldier, belongActor } = summoned;
    const liuBei = belongActor.hero?.liuBei;
    // A dead soldier lays no more trail, and a duration of 0 means that his hero has none to give.
    if (!liuBei || !liuBeiSoldier || liuBei.trailDuration === 0 || dead.type !== E_ActorDeadType.UnDead) return;
    // Measured in a straight line from the last zone, not from the last step. The stored point
    // therefore moves only together with a new zone, or slow steps would never add up to the
    // distance.
    if (Math.hypot(x - liuBeiSoldier.trailX, y - liuBeiSoldier.trailY) < TRAIL_WAY) return;
    liuBeiSoldier.trailX = x;
    liuBeiSoldier.trailY = y;
    leaveTrail(soldier, liuBei);
  }

  /** Comes again with each further state of his death. */
  static dead(soldier: SummonedActor): void {
    const { world, summoned } = soldier;
    const { liuBeiSoldier, belongActor } = summoned;
    const liuBei = belongActor.hero?.liuBei;
    // The stored zone is the mark that he has exploded, so a further call ends here without a
    // second blow.
    if (!liuBei || !liuBeiSoldier || liuBeiSoldier.boomZone) return;
    const zone = openZone(world, soldier);
    liuBeiSoldier.boomZone = zone;
    setCircle(world, zone, liuBei.boomRadius);
    belongActor.dispatch(E_BDActorEvent.LiuBei_ShiBing_Boom, zone);
    world.dispatch(E_BDWorldEvent.LiuBei_ShiBing_Boom, zone);
    strike(belongActor, zone, belongActor.attackPowerV * liuBei.boomPowerRate, HERO_BLOW);
  }
}

function leaveTrail(soldier: SummonedActor, liuBei: SBDLiuBei): void {
  const { world } = soldier;
  const trail = SBDLiuBeiSlowDownZone.create();
  trail.belong = soldier;
  trail.createTime = world.gameTime;
  openZone(world, soldier, 0, trail.zone);
  setCircle(world, trail.zone, TRAIL_RADIUS);
  liuBei.putTrail(trail.uniqId, trail);
  world.dispatch(E_BDWorldEvent.LiuBeiShiBing_SlowDown, trail.zone, soldier);
}
