/** The families of skills that the player picks during a battle. */
import type { BattleSkillFamily } from './battleSkill';
import * as passives from './passives';

const families: readonly BattleSkillFamily[] = [...Object.values(passives)];

export const battleSkills = Object.fromEntries(families.map((family) => [family.MY_BELONG_ID, family]));
