/** The families of skills that the player picks during a battle. */
import { weaponFamilies } from '../../player_weapon';
import * as auras from './auras';
import * as balls from './balls';
import type { BattleSkillFamily } from './battleSkill';
import * as guards from './guards';
import * as passives from './passives';
import * as pots from './pots';
import * as strikes from './strikes';
import * as supports from './supports';
import * as throws from './throws';

/**
 * Takes over whatever these modules export, so a helper exported from one of them would be treated
 * as a family too.
 */
const families: readonly BattleSkillFamily[] = [auras, balls, guards, passives, pots, strikes, supports, throws, weaponFamilies].flatMap(
  (theme) => Object.values<BattleSkillFamily>(theme),
);

/**
 * Looked up by MY_BELONG_ID. If two families had the same id, the later one in the list would
 * replace the earlier.
 */
export const battleSkills = Object.fromEntries(families.map((family) => [family.MY_BELONG_ID, family]));
