/*
 * Ties a row of five config numbers to fireRebounding, which is called once when the skill starts.
 * No step is defined here for the bullets afterwards.
 */
import { SBDMonsterSkill112 } from '../../../../../data/struct_battle';
import { E_BulletType } from '../../../../../shared/enums';
import { rate, row, whole } from '../../utils/params';
import { monsterSkill } from './monsterSkill';
import { fireRebounding } from './rebounds';

/** A fan of bullets that rebound a few times. */
export class BDMonsterSkill_112 extends monsterSkill('info112', () => SBDMonsterSkill112, {
  row: row({ count: whole, spacing: whole, speed: whole, powerRate: rate, maxRebound: whole }),
  // The fired bullets are returned, but nothing more is done with them here.
  start: (monster, state, skill) => void fireRebounding(monster, state, skill, E_BulletType.BossBullet2),
}) {}
