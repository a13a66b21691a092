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
  101: BDMonsterSkill_101, // a plain bullet
  105: BDMonsterSkill_105, // bursts of speed
  106: BDMonsterSkill_106, // waves across the screen
  107: BDMonsterSkill_107, // a swamp where it dies
  108: BDMonsterSkill_108, // falls apart into smaller ones
  109: BDMonsterSkill_109, // a boss who bounces off the edge
  110: BDMonsterSkill_110, // a row of cuts
  111: BDMonsterSkill_111, // meteors
  112: BDMonsterSkill_112, // a fan of bullets that rebound
  113: BDMonsterSkill_113, // burning flasks
  114: BDMonsterSkill_114, // a dash
  115: BDMonsterSkill_115, // bullets on zones of their own
  116: BDMonsterSkill_116, // leaps into circles
  117: BDMonsterSkill_117, // boomerangs
  118: BDMonsterSkill_118, // calls others
  119: BDMonsterSkill_119, // explodes after its death
  120: BDMonsterSkill_120, // lives for a while
  121: BDMonsterSkill_121, // volleys of missiles
  122: BDMonsterSkill_122, // lines of thorns
  123: BDMonsterSkill_123, // turning blades
  124: BDMonsterSkill_124, // streams of bullets
  125: BDMonsterSkill_125, // lightning with covers
  126: BDMonsterSkill_126, // zones that close
  127: BDMonsterSkill_127, // wheels around it
  128: BDMonsterSkill_128, // copies that shield it
  129: BDMonsterSkill_129, // a body that burns
  130: BDMonsterSkill_130, // drops from above
};
