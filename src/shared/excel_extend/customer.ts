/** Views of the customers and of how they plan a visit. */
import { MathUtils } from '../../api/math/MathUtils';
import { HashMap } from '../../api/struct/HashMap';
import { SortUtils } from '../../api/utils/SortUtils';
import {
  CDCustomer,
  CDCustomerHandbook,
  CDCustomerLevel,
  CDCustomerRoster,
  CDDeviceVisit,
  CDVenueVisit,
  CDVisitor,
} from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZConfig, E_BIZPropertyId } from '../enums';
import { atOrBelow, extension, listOf, reached, reachedRow, rowBy, rowsBy } from './grouping';
import { sumBy } from './levels';

/** Invitations are for customers up to such a star. */
const HIGHEST_INVITED_STAR = 4;

export class CECustomer extends extension({
  starLevelMap: rowsBy(CDCustomer, ['starLevel']),
  /** Star → customers up to this star. */
  underLevelMap: rowsBy(CDCustomer, [
    ({ starLevel }) => Array.from({ length: Math.max(0, HIGHEST_INVITED_STAR + 1 - starLevel) }, (_, i) => starLevel + i),
  ]),
  unlockConditionMap: rowBy(CDCustomer, ['condition', 'id']),
  sortList: listOf(CDCustomer),
  customerWeightMap: rowBy(CDCustomer, ['id'], { value: (row) => row.weight }),
  customerGradeWeightMap: rowBy(CDCustomer, ['starLevel', 'id'], { value: (row) => row.weight }),
  /** First bonus attribute → customers who raise it. */
  customerAddIncome: rowsBy(CDCustomer, [(row) => row.addAttr[0]], { value: (row) => row.id }),
  /** Label → customers. */
  customerTagMap: rowsBy(CDCustomer, ['label'], { value: (row) => row.id }),
}) {
  /** Customers with a label: the player's own first, the closest ones before the others. */
  static getSortCustomerList(player: Player, tag: number): number[] {
    const { customerMgr } = player.business;
    const closeness = (id: number): number => customerMgr.getTypeInfo(id)?.favorability ?? -1;
    const customers = [...(CECustomer.customerTagMap.get(tag) ?? [])];
    SortUtils.quickSort(customers, (a, b) => closeness(b) - closeness(a) || a - b);
    return customers;
  }
}

export class CECustomerLevel extends extension({
  /** Star → level. */
  qualityLevelMap: rowBy(CDCustomerLevel, ['quality', 'level']),
  /** Only the levels with a reward. */
  rewardLevelMap: rowBy(CDCustomerLevel, ['quality', 'level'], { where: (row) => row.rewardItem.length > 0 }),
}) {
  static getPrev({ quality, level }: CDCustomerLevel): CDCustomerLevel | null {
    return CECustomerLevel.qualityLevelMap.get(quality)?.get(level - 1) ?? null;
  }

  static getNext({ quality, level }: CDCustomerLevel): CDCustomerLevel | null {
    return CECustomerLevel.qualityLevelMap.get(quality)?.get(level + 1) ?? null;
  }

  static getCustomerLevel(customer: CDCustomer | number, favorability: number): CDCustomerLevel | null {
    return reachedRow(levelsOf(customer), 'exp', favorability);
  }

  static getLastLevel(customer: CDCustomer | number): CDCustomerLevel | null {
    return levelsOf(customer).at(-1) ?? null;
  }
}

/** A star without levels of its own has those of the highest star. */
function levelsOf(customer: CDCustomer | number): readonly CDCustomerLevel[] {
  const row = typeof customer === 'number' ? CDCustomer.getData(customer) : customer;
  if (!row) return [];
  const { qualityLevelMap } = CECustomerLevel;
  return (qualityLevelMap.get(row.starLevel) ?? qualityLevelMap.getValues().at(-1))?.getValues() ?? [];
}

export class CECustomerHandbook extends extension({
  levelExpMap: rowBy(CDCustomerHandbook, ['level'], { value: (row) => row.needExp }),
}) {
  /** Level → bonuses of all levels up to it. */
  static readonly bizProperty = new HashMap<number, HashMap<E_BIZPropertyId, number>>();

  static override init(): void {
    super.init();
    const sums = new HashMap<E_BIZPropertyId, number>();
    for (const { level, addProperty1, addProperty2 } of CDCustomerHandbook.dataMap.getValues()) {
      HashMap.addV(sums, E_BIZPropertyId.CoinPerMinute, addProperty1);
      HashMap.addV(sums, E_BIZPropertyId.OfflineReward, addProperty2);
      CECustomerHandbook.bizProperty.put(level, sums.clone());
    }
  }

  static getLevelConfig(exp: number): CDCustomerHandbook | null {
    return reachedRow(CDCustomerHandbook.dataMap.getValues(), 'needExp', exp);
  }

  /** What the handbook brings with this experience. */
  static getBonus(exp: number, property: E_BIZPropertyId): number {
    return CECustomerHandbook.bizProperty.get(CECustomerHandbook.getLevelConfig(exp)?.level)?.get(property) ?? 0;
  }
}

export class CECustomerRoster extends extension({
  levelNeedAllExp: sumBy(CDCustomerRoster, ['rosterLeave'], (row) => row.leavePoint),
}) {
  static getConfig(points: number): CDCustomerRoster | null {
    return CDCustomerRoster.getData(reached(CECustomerRoster.levelNeedAllExp, points) ?? 0);
  }
}

export class CEDeviceVisit extends extension({
  /** Star → its rows, the rarest first. */
  visitRate: rowsBy(CDDeviceVisit, ['customerStar'], { where: (row) => row.visitRate > 0 }),
}) {
  static override init(): void {
    super.init();
    for (const rows of CEDeviceVisit.visitRate.getValues()) rows.sort((a, b) => a.visitRate - b.visitRate);
  }

  /** Draws how many devices a customer means to use in a hall. A star without rows takes those of the highest one. */
  static getVisitCount(star: number): number {
    const { visitRate } = CEDeviceVisit;
    let left = MathUtils.random(0, E_BIZConfig.PERCENT_BASE);
    for (const row of visitRate.get(star) ?? visitRate.getValues().at(-1) ?? []) {
      left -= row.visitRate;
      if (left < 0) return row.visitNum;
    }
    return 1;
  }
}

export class CEVenueVisit extends extension({
  /** Number of halls → star. */
  visitRate: rowBy(CDVenueVisit, ['unlockNum', 'customerStar']),
}) {
  /** Missing numbers and stars take the row below them. */
  static getConfig(venues: number, star: number): CDVenueVisit | null {
    const stars = atOrBelow(CEVenueVisit.visitRate, venues);
    return stars && atOrBelow(stars, star);
  }
}

export class CEVisitorRate extends extension({
  /** Period → visitor → chance of taking the place of the usual one, which is the first row. */
  visitorRate: rowBy(CDVisitor, [(row) => row.generateArg[0], 'id'], {
    where: (row) => row.id !== CDVisitor.dataMap.getKeys()[0],
    value: (row) => row.generateArg[1] / E_BIZConfig.PERCENT_BASE,
  }),
}) {}
