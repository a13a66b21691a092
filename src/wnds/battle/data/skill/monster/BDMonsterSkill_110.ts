// A row of cuts in front of the monster. Each is announced a moment before it lands.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill110 } from '../../../../../data/struct_battle';
import { E_BattleSkillConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { openZone, place, setArc, strike, turn } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { blowOf, letGo, monsterSkill } from './monsterSkill';

const { MonsterSkill_110_HitDelay, MonsterSkill_110_SkillActionDelay } = E_BattleSkillConfig;

export class BDMonsterSkill_110 extends monsterSkill('info110', () => SBDMonsterSkill110, {
  row: row({ span: whole, radius: whole, powerRate: rate, cd: ms, maxHitCount: whole }),
  holds: true,
  start(monster, cuts, _skill, target) {
    const { world } = monster;
    // Destroys a zone left from an earlier use before the field is overwritten.
    stop(monster, cuts);
    cuts.hitCount = cuts.landTime = 0;
    // Due at once, so the first step already announces a cut.
    cuts.nextHitTime = world.gameTime;
    cuts.zone = openZone(world, monster, BDActor.getActorRadian(monster, target));
    setArc(world, cuts.zone, cuts.radius, cuts.span);
    world.dispatch(E_BDWorldEvent.Skill_Monster_110_Zone, cuts.zone);
  },
  step: cut,
  stop,
}) {}

function stop(_monster: MonsterActor, cuts: SBDMonsterSkill110): void {
  // With the zone gone, cut returns early, so this also ends the stepping.
  cuts.zone?.destroy();
  cuts.zone = null;
}

function cut(monster: MonsterActor, cuts: SBDMonsterSkill110, skill: SBDMonsterSkill): void {
  const { world } = monster;
  const { zone } = cuts;
  if (!zone) return;
  place(world, zone, monster);
  // Place and direction are renewed in each step, so a cut lands where the monster faces at that
  // moment, not where it faced when the cut was announced.
  turn(world, zone, BDActor.getActorRadian(monster));
  // Landing comes before the next announcement because there is a single landTime: a new cut would
  // overwrite one still pending. For the same reason cd must not be shorter than the hit delay.
  if (cuts.landTime > 0 && world.gameTime >= cuts.landTime) {
    cuts.landTime = 0;
    strike(monster, zone, monster.attackPowerV * cuts.powerRate, blowOf(skill));
  }
  if (world.gameTime < cuts.nextHitTime) return;
  // Reached one wait after the last announcement, and only then is the monster let go.
  if (cuts.hitCount >= cuts.maxHitCount) {
    stop(monster, cuts);
    letGo(monster, cuts);
    return;
  }
  // The next time is added to the planned one, not to the current time, so late steps do not shift
  // the rhythm. Started at 1000 with three cuts and a cd of 500, they are announced at 1000, 1500
  // and 2000; the end follows 2000 by the action delay.
  cuts.hitCount++;
  cuts.landTime = world.gameTime + MonsterSkill_110_HitDelay;
  // The last one is followed through.
  cuts.nextHitTime += cuts.hitCount < cuts.maxHitCount ? cuts.cd : MonsterSkill_110_SkillActionDelay;
  world.dispatch(E_BDWorldEvent.Skill_Monster_110_ZoneHit, zone);
}
