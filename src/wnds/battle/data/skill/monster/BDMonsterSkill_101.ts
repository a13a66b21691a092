/*
 * Turns one monster skill into a single straight shot: four numbers of the skill's config give
 * power, speed, range and number of targets, the line from monster to target gives the angle, and
 * the finished bullet goes to the world's monster manager.
 */
import { MathUtils } from '../../../../../api/math/MathUtils';
import type { MonsterActor, SBDActor, SBDMonsterSkill } from '../../../../../data/struct_battle';
import { E_BulletType } from '../../../../../shared/enums';
import { shoot } from '../../utils/effects';
import { rate } from '../../utils/params';
import { blowOf } from './monsterSkill';

/** Fires a plain bullet at its target. The monsters' common way to hit serves it. */
export class BDMonsterSkill_101 {
  static create(monster: MonsterActor, target: SBDActor, skill: SBDMonsterSkill): void {
    const [power = 0, speed = 0, range = 0, targets = 0] = skill.skillConfig.pa;
    // Life is the travel time in ms: a range of 600 at speed 300 gives 2000. Without speed it is
    // 1, which avoids a division by zero.
    const bullet = shoot(monster, {
      ...blowOf(skill),
      kind: E_BulletType.MonsterLine,
      power: monster.attackPowerV * rate(power),
      speed,
      targets,
      touch: null,
      angle: MathUtils.atan2Angle(target.y - monster.y, target.x - monster.x),
      life: speed > 0 ? (range / speed) * 1000 : 1,
    });
    monster.world.monsterMgr.putBullet(bullet.uniqId, bullet);
  }
}
