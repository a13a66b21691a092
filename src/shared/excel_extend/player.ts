/** Views of the player's levels and dimensions. */
import { HashMap } from '../../api/struct/HashMap';
import { CDPlayerExp, CDPlayerLevel } from '../../data/excel';
import { E_BIZVenueType } from '../enums';
import { extension, reached, rowBy } from './grouping';
import { beside, sumBy, totalsBy } from './levels';

export class CEPlayerLevel extends extension({
  levelNeedExp: rowBy(CDPlayerLevel, ['level'], { value: (row) => row.exp }),
  /** Level → property → what all levels so far add. */
  addAttrNumMap: totalsBy(CDPlayerLevel, ['level'], 'propertyType', 'propertyNum'),
}) {
  static override init(): void {
    super.init();
    // A row whose lists don't fit together gives nothing at all at its own level.
    for (const { level, propertyType, propertyNum } of CDPlayerLevel.dataMap.getValues())
      if (propertyType.length !== propertyNum.length) CEPlayerLevel.addAttrNumMap.put(level, new HashMap());
  }

  static getLevelNeedExp(level: number): number | null {
    return CEPlayerLevel.levelNeedExp.get(level);
  }

  /** The level that this experience reaches, the one before it and the one behind it. */
  static getConfig(exp: number): CDPlayerLevel | null {
    return CDPlayerLevel.getData(reached(CEPlayerLevel.levelNeedExp, exp));
  }

  static getPreConfig(exp: number): CDPlayerLevel | null {
    return beside(CDPlayerLevel.dataMap, reached(CEPlayerLevel.levelNeedExp, exp), -1);
  }

  static getNextConfig(exp: number): CDPlayerLevel | null {
    return beside(CDPlayerLevel.dataMap, reached(CEPlayerLevel.levelNeedExp, exp), 1);
  }
}

export class CEPlayerExp extends extension({
  /** Dimension → level → points that it takes in all. */
  levelNeedAllExp: sumBy(CDPlayerExp, ['type5d', 'level'], (row) => row.exp),
  levelAllConfig: rowBy(CDPlayerExp, ['type5d', 'level']),
  /** Dimension → level → property → what all levels so far add. */
  addAttrNumMap: totalsBy(CDPlayerExp, ['type5d', 'level'], 'addProType', 'addProNum'),
  /** Venue → dimension → level → resource → rate so far; only at levels that name the venue. The fixed amounts alike. */
  addIncomeNumMap: totalsBy(CDPlayerExp, ['addVenueGains', 'type5d', 'level'], 'addGainsType', 'addGainsNum'),
  addIncomeFixedNumMap: totalsBy(CDPlayerExp, ['addVenueGains', 'type5d', 'level'], 'addGainsType', 'addSeverFixed'),
  /** Dimension → level → venue → resource → what this level alone adds: an amount in the street, else a rate. */
  addAttrIncomeMap: rowBy(CDPlayerExp, ['type5d', 'level', 'addVenueGains', 'addGainsType'], {
    value: (row) => (row.addVenueGains === E_BIZVenueType.Street ? row.addSeverFixed : row.addGainsNum),
  }),
}) {
  /** The level of a dimension that this value reaches, the one before it and the one behind it. */
  static getConfig(dimension: number, value: number): CDPlayerExp | null {
    return CEPlayerExp.levelAllConfig.get(dimension)?.get(levelOf(dimension, value)) ?? null;
  }

  static getPreConfig(dimension: number, value: number): CDPlayerExp | null {
    return beside(CEPlayerExp.levelAllConfig.get(dimension), levelOf(dimension, value), -1);
  }

  static getNextConfig(dimension: number, value: number): CDPlayerExp | null {
    return beside(CEPlayerExp.levelAllConfig.get(dimension), levelOf(dimension, value), 1);
  }

  /** Venue → resource → what the levels of a dimension up to this one add. */
  static getVenueIncomeMap(dimension: number, level: number): HashMap<number, HashMap<number, number>> {
    const income = new HashMap<number, HashMap<number, number>>();
    const levels = CEPlayerExp.addAttrIncomeMap.get(dimension);
    for (const [i, one] of (levels?.getKeys() ?? []).entries()) {
      if (one > level) break;
      const venues = levels?.getValues()[i] as HashMap<number, HashMap<number, number>>;
      for (const venue of venues.getKeys()) {
        if (venue <= 0) continue;
        const sums = income.get(venue) ?? new HashMap<number, number>();
        HashMap.mergeMap(sums, venues.get(venue));
        income.put(venue, sums);
      }
    }
    return income;
  }
}

function levelOf(dimension: number, value: number): number | null {
  const thresholds = CEPlayerExp.levelNeedAllExp.get(dimension);
  return thresholds && reached(thresholds, value);
}
