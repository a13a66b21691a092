/** Views of the tables of hero equipment. */
import { BinarySearch } from '../../api/math/BinarySearch';
import { MathUtils } from '../../api/math/MathUtils';
import { CDEquipBasic, CDEquipLevel, CDEquipQuench, CDEquipRandomSkill, CDRecastRate, CDSuitPro, CDVicePro } from '../../data/excel';
import { SKILL_GROWTH } from '../enums';
import { extension, rowBy, rowsBy } from './grouping';
import { sumBy, totalsBy } from './levels';

const inSuit = (row: CDEquipBasic): boolean => row.suit !== 0;

export class CEEquipBasic extends extension({
  suit: rowBy(CDEquipBasic, ['suit', 'id'], { where: inSuit }),
  suitPart: rowBy(CDEquipBasic, ['part', 'id']),
  camp: rowBy(CDEquipBasic, ['camp', 'id']),
  campPartQuality: rowBy(CDEquipBasic, ['camp', 'part', 'color', 'id']),
  quality: rowBy(CDEquipBasic, ['color', 'id']),
}) {
  static override init(): void {
    super.init();
    for (const suit of CEEquipBasic.suit.getKeys()) if (!CDSuitPro.getData(suit)) console.error(`CDSuitPro找不到配置：${suit}`);
  }
}

export class CESuitPro extends extension({
  suitMap: rowsBy(CDEquipBasic, ['suit'], { where: inSuit }),
}) {}

export class CEEquipLevel extends extension({
  levelConfig: rowBy(CDEquipLevel, ['color', 'level']),
  /** Quality → level → rate that the levels so far add to the main attribute. */
  equipLevelAttrAdd: sumBy(CDEquipLevel, ['color', 'level'], (row) => row.addNum, { anew: true }),
  /** Quality → level → resource → what it has taken so far. */
  needRes: totalsBy(CDEquipLevel, ['color', 'level'], 'expendItem', 'expendNum', { anew: true }),
}) {}

export class CEEquipQuench extends extension({
  needRes: totalsBy(CDEquipQuench, ['level'], 'expendItem', 'expendNum', { anew: true }),
}) {}

export class CEEquipRandomSkill extends extension({
  /** Quality → part → id → skill. */
  part: rowBy(CDEquipRandomSkill, ['color', 'part', 'id']),
}) {
  /** The parameters of a skill, or of the one with this id, at a quench level. */
  static getHeroEquipParam(skill: CDEquipRandomSkill | number, level: number): number[] {
    const row = typeof skill === 'number' ? CDEquipRandomSkill.getData(skill) : skill;
    if (!row) return [];
    const param = row.param.slice();
    const growth = SKILL_GROWTH[row.skillType];
    if (growth) {
      const [grows, by, cap] = growth;
      param[grows] += param[by] * level;
      if (cap !== undefined) param[grows] = Math.min(param[grows], param[cap]);
    }
    return param;
  }
}

export class CEVicePro extends extension({
  attr: rowBy(CDVicePro, ['part', 'id']),
  /** Part → whom it benefits → attribute → limit. */
  proNumPartMap: rowBy(CDVicePro, ['part', 'addType', 'proType']),
}) {
  static getMaxProNum(part: number, addType: number, attribute: number): number {
    return CEVicePro.proNumPartMap.get(part)?.get(addType)?.get(attribute)?.proNum ?? 0;
  }

  static getGrade(part: number, addType: number, attribute: number, value: number): CDRecastRate | null {
    return CERecastRate.getConfigByRate(value / CEVicePro.getMaxProNum(part, addType, attribute));
  }

  /** The grade of a random attribute, named as its picture is. */
  static getTag(part: number, addType: number, attribute: number, value: number): string {
    return CEVicePro.getGrade(part, addType, attribute, value)?.label ?? 'D';
  }
}

export class CERecastRate extends extension({
  /** Lowest share → grade. */
  rateMap: rowBy(CDRecastRate, ['proNum']),
}) {
  static override init(): void {
    for (const row of CDRecastRate.dataMap.getValues()) row.label = row.label.trim().toLowerCase();
    super.init();
  }

  /** The grade of a share of the highest value; null below all grades, and for a share of nothing. */
  static getConfigByRate(rate: number): CDRecastRate | null {
    if (Number.isNaN(rate)) return null;
    // 57 of 100 is 5699.999… of 10000; a grade starts at its bound exactly.
    const share = MathUtils.clamp(Math.round(rate * 1e10) / 1e6, 0, 10000);
    const at = BinarySearch.getInsertIndexNumberString(CERecastRate.rateMap.getKeys(), share);
    return CERecastRate.rateMap.getValues()[BinarySearch.findEqualWhenInsert ? at : at - 1] ?? null;
  }
}
