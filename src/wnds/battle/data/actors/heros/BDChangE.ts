// Calls fighting rabbits.
import { SBDChangE } from '../../../../../data/struct_battle';
import { E_NumDepth, E_SummonedConfigId } from '../../../../../shared/enums';
import { summonByShare } from '../../utils/heroes';
import { all, more, none, rate, row, whole } from '../../utils/params';
import { faster, heroSkill } from './heroSkill';

/**
 * Turns a release into a group of summoned rabbits: the levels gather their number, their shares
 * of HP and power and the values of a blast, and the release hands number and shares to
 * summonByShare with the place given here.
 */
const PLACE = { distance: 30.9, spread: 10 };

export class BDChangE extends heroSkill('changE', () => SBDChangE, {
  levels: [
    all(row({ maxHpRate: rate, powerRate: rate }), (_, skill) => {
      // The first level sets the base of one rabbit, on which the second and sixth build.
      skill.eachTimeNum = 1;
    }),
    more({ eachTimeNum: whole }),
    none,
    all(row({ boomRadius: whole, boomPowerRate: rate }), (_, skill) => {
      skill.deadBoom = true;
    }),
    faster(E_NumDepth.Config),
    more({ eachTimeNum: whole }),
  ],
  effect: (hero, { eachTimeNum, maxHpRateV, powerRateV }) =>
    summonByShare(hero, E_SummonedConfigId.GeDouTu, eachTimeNum, maxHpRateV, powerRateV, PLACE),
}) {}
