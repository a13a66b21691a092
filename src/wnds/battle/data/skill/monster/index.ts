/** The monsters' skills by type. */
import { BDMonsterSkill_101 } from './BDMonsterSkill_101';
import { BDMonsterSkill_105 } from './BDMonsterSkill_105';
import { BDMonsterSkill_106 } from './BDMonsterSkill_106';
import { BDMonsterSkill_107 } from './BDMonsterSkill_107';
import { BDMonsterSkill_108 } from './BDMonsterSkill_108';
import { BDMonsterSkill_109 } from './BDMonsterSkill_109';
import { BDMonsterSkill_110 } from './BDMonsterSkill_110';
import { BDMonsterSkill_111 } from './BDMonsterSkill_111';
import { BDMonsterSkill_112 } from './BDMonsterSkill_112';
import { BDMonsterSkill_113 } from './BDMonsterSkill_113';
import { BDMonsterSkill_114 } from './BDMonsterSkill_114';
import { BDMonsterSkill_115 } from './BDMonsterSkill_115';
import { BDMonsterSkill_116 } from './BDMonsterSkill_116';
import { BDMonsterSkill_117 } from './BDMonsterSkill_117';
import { BDMonsterSkill_118 } from './BDMonsterSkill_118';
import { BDMonsterSkill_119 } from './BDMonsterSkill_119';
import { BDMonsterSkill_120 } from './BDMonsterSkill_120';
import { BDMonsterSkill_121 } from './BDMonsterSkill_121';
import { BDMonsterSkill_122 } from './BDMonsterSkill_122';
import { BDMonsterSkill_123 } from './BDMonsterSkill_123';
import { BDMonsterSkill_124 } from './BDMonsterSkill_124';
import { BDMonsterSkill_125 } from './BDMonsterSkill_125';
import { BDMonsterSkill_126 } from './BDMonsterSkill_126';
import { BDMonsterSkill_127 } from './BDMonsterSkill_127';
import { BDMonsterSkill_128 } from './BDMonsterSkill_128';
import { BDMonsterSkill_129 } from './BDMonsterSkill_129';
import { BDMonsterSkill_130 } from './BDMonsterSkill_130';

export const monsterSkills = {
  101: BDMonsterSkill_101,
  105: BDMonsterSkill_105,
  106: BDMonsterSkill_106,
  107: BDMonsterSkill_107,
  108: BDMonsterSkill_108,
  109: BDMonsterSkill_109,
  110: BDMonsterSkill_110,
  111: BDMonsterSkill_111,
  112: BDMonsterSkill_112,
  113: BDMonsterSkill_113,
  114: BDMonsterSkill_114,
  115: BDMonsterSkill_115,
  116: BDMonsterSkill_116,
  117: BDMonsterSkill_117,
  118: BDMonsterSkill_118,
  119: BDMonsterSkill_119,
  120: BDMonsterSkill_120,
  121: BDMonsterSkill_121,
  122: BDMonsterSkill_122,
  123: BDMonsterSkill_123,
  124: BDMonsterSkill_124,
  125: BDMonsterSkill_125,
  126: BDMonsterSkill_126,
  127: BDMonsterSkill_127,
  128: BDMonsterSkill_128,
  129: BDMonsterSkill_129,
  130: BDMonsterSkill_130,
};
