/** Views of the battle passes' tables. */
import { CDPermitLevel, CDPermitQuest } from '../../data/excel';
import { E_RewardType } from '../enums';
import { extension, reached, rowBy, rowsBy } from './grouping';
import { beside, sumBy } from './levels';

/**
 * Turns the experience gathered in a pass into level rows, and picks out rows for display. Both
 * lookups by experience go through levelOf, which holds the total against the running sums in
 * levelNeedExp; the level it finds is then the key into levelAllConfig.
 */
export class CEPermitLevel extends extension({
  /** Pass → level. */
  levelAllConfig: rowBy(CDPermitLevel, ['permitId', 'level']),
  /** Pass → level → experience from the start of the pass. */
  levelNeedExp: sumBy(CDPermitLevel, ['permitId', 'level'], (row) => row.needExp),
  shown: rowsBy(CDPermitLevel, ['permitId'], { where: (row) => row.level > 0 }),
  firstHero: rowBy(CDPermitLevel, ['permitId'], {
    // Either reward list is enough: a hero found only in supperRewardType counts too.
    where: (row) => row.rewardType.includes(E_RewardType.Hero) || row.supperRewardType.includes(E_RewardType.Hero),
    first: true,
  }),
}) {
  static getConfig(permitId: number, exp: number): CDPermitLevel | null {
    return CEPermitLevel.levelAllConfig.get(permitId)?.get(CEPermitLevel.levelOf(permitId, exp)) ?? null;
  }

  static getNextConfig(permitId: number, exp: number): CDPermitLevel | null {
    return beside(CEPermitLevel.levelAllConfig.get(permitId), CEPermitLevel.levelOf(permitId, exp), 1);
  }

  private static levelOf(permitId: number, exp: number): number | null {
    const needed = CEPermitLevel.levelNeedExp.get(permitId);
    // Thresholds are totals, not steps: needs of 100 and then 150 become 100 and 250, so 120
    // experience reaches only the first. A pass without thresholds has no level.
    return needed && reached(needed, exp);
  }

  /** All levels but 0. */
  static getShowValues(permitId: number): readonly CDPermitLevel[] {
    return CEPermitLevel.shown.get(permitId) ?? [];
  }

  /** The first level with a hero among its rewards. */
  static getHeroRewardConfig(permitId: number): CDPermitLevel | null {
    return CEPermitLevel.firstHero.get(permitId);
  }
}

export class CEPermitQuest extends extension({
  /** Pass → quest. */
  passportTask: rowBy(CDPermitQuest, ['permitId', 'id']),
}) {}
