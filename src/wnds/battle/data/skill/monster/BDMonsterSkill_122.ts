// Thorns grow out of the ground in lines towards the player, each farther away than the one before.
import { RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { assign } from '../../../../../api/utils/assign';
import {
  type MonsterActor,
  type SBDMonsterSkill,
  SBDMonsterSkill122,
  SBDMonsterSkill122HitRect,
  type SBDWarnZone,
} from '../../../../../data/struct_battle';
import { E_BDWorldEvent } from '../../../../../shared/enums';
import { isDue, openZone, setRect, strike, sweep } from '../../utils/effects';
import { ms, radians, rate, row, whole } from '../../utils/params';
import { directionTo, fan, towards } from '../../utils/paths';
import { blowOf, monsterSkill } from './monsterSkill';

/**
 * Degrees between neighbouring lines.
 */
const SPACING = 30;

/**
 * Each line lives through a warning, the growth of its thorns and their withering. start lays the
 * warnings, and grow does the rest step by step until it returns true and sweep drops the line.
 */
export class BDMonsterSkill_122 extends monsterSkill('info122', () => SBDMonsterSkill122, {
  row: row(
    { count: whole, delay: ms, width: whole, height: whole, duration: ms },
    { powerRate: rate, hitCd: ms, zoneCount: whole, lifeTime: ms },
  ),
  start(monster, thorns) {
    const { world, x, y } = monster;
    for (const angle of fan(directionTo(monster, world.ctrlPlayer ?? monster), thorns.count, SPACING)) {
      const line = SBDMonsterSkill122HitRect.create();
      // Place and direction are copied, so the thorns keep to the warned line when the monster
      // walks on.
      assign(line, { x, y, radian: radians(angle), nextCreateTime: world.gameTime + thorns.delay });
      line.warnZone = openZone(world, monster, line.radian);
      // As long as all thorns of the line together: a width of 50 and a zoneCount of 6 warn over
      // 300.
      setRect(world, line.warnZone, thorns.width * thorns.zoneCount, thorns.height);
      thorns.putHitRect(line.uniqId, line);
      world.dispatch(E_BDWorldEvent.Skill_Monster_126_Warn, line.warnZone);
    }
  },
  step: (monster, thorns, skill) => sweep(thorns.hitRect, (line) => grow(monster, thorns, skill, line), null),
}) {}

function grow(monster: MonsterActor, thorns: SBDMonsterSkill122, skill: SBDMonsterSkill, line: SBDMonsterSkill122HitRect): boolean {
  const { world } = monster;
  const { width, zoneCount, lifeTime } = thorns;
  // The first thorn waits for delay, the following ones for duration.
  if (line.createZoneCount < zoneCount && isDue(world, line, 'nextCreateTime', thorns.duration)) {
    // The warning goes with the first thorn. For later ones the field is already null and nothing
    // happens.
    line.warnZone?.destroy();
    line.warnZone = null;
    // Read before the counter goes up, so thorns 50 wide stand at 0, 50 and 100. The factor is
    // needed because towards takes degrees while the line keeps radians.
    const thorn = openZone(world, towards(line, line.radian * RADIAN_TO_ANGLE, width * line.createZoneCount), line.radian);
    setRect(world, thorn, width, thorns.height);
    line.putSkillZone(thorn.uniqId, thorn);
    line.createZoneCount++;
    world.dispatch(E_BDWorldEvent.Skill_Monster_122_HitZone, thorn);
  }
  const stab = (thorn: SBDWarnZone): boolean => {
    // All lines share one target record, so hitCd also holds for somebody who steps from one thorn
    // into another. The strike precedes the test of age, so a thorn still hurts in its last step.
    strike(monster, thorn, monster.attackPowerV * thorns.powerRate, blowOf(skill), thorns.target, thorns.hitCd);
    return world.gameTime - thorn.createTime >= lifeTime;
  };
  sweep(line.skillZone, stab, null);
  // Both tests are needed: before its first thorn, and between short-lived ones, a line has no
  // zones and would end too early.
  return line.createZoneCount >= zoneCount && line.skillZone.size() === 0;
}
