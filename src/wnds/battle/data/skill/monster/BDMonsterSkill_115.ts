/*
 * Fires a fan through fireRebounding when the skill starts, then opens a zone for each bullet
 * returned, at its place and angle, and announces the two together. The state is the struct that
 * the 112 skill uses, with lifeTime read as a sixth number.
 */
import { SBDMonsterSkill112 } from '../../../../../data/struct_battle';
import { E_BDWorldEvent, E_BulletType } from '../../../../../shared/enums';
import { openZone } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { monsterSkill } from './monsterSkill';
import { fireRebounding } from './rebounds';

/** The same with bullets that last for a time and are drawn on zones of their own. */
export class BDMonsterSkill_115 extends monsterSkill('info115', () => SBDMonsterSkill112, {
  row: row({ count: whole, spacing: whole, speed: whole, powerRate: rate, maxRebound: whole, lifeTime: ms }),
  start(monster, state, skill) {
    const { world } = monster;
    for (const bullet of fireRebounding(monster, state, skill, E_BulletType.BossBullet)) {
      // The bullet brings its own zone, which is handed over to be opened.
      const zone = openZone(world, bullet, bullet.move.radian, bullet.bullet.zone);
      world.dispatch(E_BDWorldEvent.Skill_Monster_115_Bullet, zone, bullet);
    }
  },
}) {}
