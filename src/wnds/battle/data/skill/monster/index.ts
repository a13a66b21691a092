/** The monsters' skills by type. */
import { BDMonsterSkill_101 } from './BDMonsterSkill_101';
import { BDMonsterSkill_105 } from './BDMonsterSkill_105';
import { BDMonsterSkill_106 } from './BDMonsterSkill_106';
import { BDMonsterSkill_107 } from './BDMonsterSkill_107';
import { BDMonsterSkill_108 } from './BDMonsterSkill_108';
import { BDMonsterSkill_119 } from './BDMonsterSkill_119';
import { BDMonsterSkill_120 } from './BDMonsterSkill_120';

export const monsterSkills = {
  101: BDMonsterSkill_101,
  105: BDMonsterSkill_105,
  106: BDMonsterSkill_106,
  107: BDMonsterSkill_107,
  108: BDMonsterSkill_108,
  119: BDMonsterSkill_119,
  120: BDMonsterSkill_120,
};
