/** Views of the street's shops, its reputation, and of the heroes' work. */
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import {
  CDBlockBuilding,
  CDBlockBuildingLevel,
  CDBlockProfit,
  CDHeroQuestGroup,
  CDJobSkillLevel,
  CDReputationLevelup,
  CDStarBusinessSkill,
} from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZBlockAttribute, E_ResId } from '../enums';
import { extension, listOf, reachedRow, rowBy, rowsBy } from './grouping';
import { beside } from './levels';

export class CEBlockBuildingLevel extends extension({
  buildLevel: rowBy(CDBlockBuildingLevel, ['buildingId', 'level'], {
    duplicate: ({ buildingId, level }) => `block building level config duplicate. id = ${buildingId}, level = ${level}`,
  }),
  buildBigLevel: rowBy(CDBlockBuildingLevel, ['buildingId', 'bigLevel', 'level']),
}) {
  static getConfig(building: CDBlockBuilding | number): CDBlockBuilding | null {
    if (typeof building !== 'number') return building;
    const row = CDBlockBuilding.getData(building);
    if (!row) console.error(`can not find building config with id = ${building}.`);
    return row;
  }

  /** The level at which the player's shop stands; null while it is not built. */
  static getBuildingLevelConfig(building: CDBlockBuilding | number, player: Player | null): CDBlockBuildingLevel | null {
    const id = player && CEBlockBuildingLevel.getConfig(building)?.id;
    const owned = id && player.business.streetMgr.getBuilding(id);
    if (!owned) return null;
    const levels = CEBlockBuildingLevel.buildLevel.get(id);
    const row = levels?.get(owned.level) ?? null;
    if (!levels) console.error(`can not find building level config map with id = ${id}.`);
    else if (!row) console.error(`can not find building level config with id = ${id}, level = ${owned.level}.`);
    return row;
  }
}

export class CEStreetBuilding extends extension({
  streetBuilding: rowBy(CDBlockBuildingLevel, ['buildingId', 'level']),
  buildingName: rowBy(CDBlockBuildingLevel, ['buildingId'], { value: (row) => row.name, first: true }),
}) {}

/** Columns of what the attributes need. */
const THRESHOLDS = new Map<number, 'sensibility' | 'wise' | 'power' | 'enthusiasm' | 'affinity'>([
  [E_BIZBlockAttribute.Sensibility, 'sensibility'],
  [E_BIZBlockAttribute.Wise, 'wise'],
  [E_BIZBlockAttribute.Power, 'power'],
  [E_BIZBlockAttribute.Enthusiasm, 'enthusiasm'],
  [E_BIZBlockAttribute.Affinity, 'affinity'],
]);

/** What the heroes' work pays: the grades' column of each resource, and the time in which they earn so much. */
export const WORK_PAY = new Map<number, readonly [column: 'coin' | 'martial' | 'energyFragments' | 'starSoul' | 'diamond', time: E_Timer]>([
  [E_ResId.Coin, ['coin', E_Timer.Minute]],
  [E_ResId.Book, ['martial', E_Timer.Minute]],
  [E_ResId.EnergyShards, ['energyFragments', E_Timer.Minute]],
  [E_ResId.StarSoul, ['starSoul', E_Timer.Hour]],
  [E_ResId.Diamond, ['diamond', E_Timer.Hour]],
]);

/** Orders grades: S, then A, B, C …, each with + above and - below it. No grade at all is the lowest. */
function gradeRank(grade: string): number {
  if (!grade) return Number.NEGATIVE_INFINITY;
  const letter = grade[0].toUpperCase();
  const suffix = grade[1] === '+' ? 1 : grade[1] === '-' ? -1 : 0;
  return (letter === 'S' ? 0 : -letter.charCodeAt(0)) * 3 + suffix;
}

export class CEBlockProfit extends extension({
  /** Shop → rows, the lowest grade first. */
  buildLevel: rowsBy(CDBlockProfit, ['buildId']),
  /** Shop → grade. */
  buildProfitMap: rowBy(CDBlockProfit, ['buildId', 'level']),
  /** Shop → grade → attribute → what it needs. */
  buildAttr: rowBy(CDBlockProfit, ['buildId', 'level'], {
    value(row) {
      const needs = new HashMap<number, number>();
      for (const [attribute, column] of THRESHOLDS) needs.put(attribute, row[column]);
      return needs;
    },
  }),
}) {
  static override init(): void {
    super.init();
    for (const rows of CEBlockProfit.buildLevel.getValues()) rows.sort(CEBlockProfit.cmpBlockProfitLevel);
  }

  /** Number of the column that holds an attribute's thresholds. */
  static getProfitConfigTypeByAttributeType(attribute: E_BIZBlockAttribute): number {
    const column = THRESHOLDS.get(attribute);
    if (column) return CDBlockProfit.index[column];
    console.error(`unknown how to transform E_BIZBlockAttribute = ${attribute} to E_CDBlockProfit.`);
    return 0;
  }

  static cmpLevelString(a: string, b: string): number {
    const [one, other] = [gradeRank(a), gradeRank(b)];
    return one < other ? -1 : one > other ? 1 : 0;
  }

  /** Equal grades are ordered by their rows. */
  static cmpBlockProfitLevel(a: CDBlockProfit, b: CDBlockProfit): number {
    return CEBlockProfit.cmpLevelString(a.level, b.level) || a.id - b.id;
  }

  static getBuildingProfitConfig(buildId: number, grade: string): CDBlockProfit | null {
    return CEBlockProfit.buildProfitMap.get(buildId)?.get(grade) ?? null;
  }
}

export class CEHeroQuestGroup extends extension({
  /** Shop → tasks that can appear there. */
  heroTaskMap: rowBy(CDHeroQuestGroup, [
    ({ shopId }) => CDBlockBuilding.dataMap.getKeys().filter((shop) => !shopId || shop === shopId),
    'id',
  ]),
}) {}

export class CEReputationLevelup extends extension({
  reputationValueList: listOf(CDReputationLevelup, { value: (row) => row.reputation }),
  levelNeedExp: rowBy(CDReputationLevelup, ['level'], { value: (row) => row.reputation }),
}) {
  static getConfig(reputation: number): CDReputationLevelup | null {
    return reachedRow(CDReputationLevelup.dataMap.getValues(), 'reputation', reputation);
  }

  static getLevel(reputation: number): number {
    return CEReputationLevelup.getConfig(reputation)?.level ?? 0;
  }

  static getNextConfig(reputation: number): CDReputationLevelup | null {
    return beside(CDReputationLevelup.dataMap, CEReputationLevelup.getLevel(reputation), 1);
  }
}

export class CEJobSkillLevel extends extension({
  heroLevelMap: rowBy(CDJobSkillLevel, ['heroId', 'skillLevel']),
}) {}

export class CEStarBusinessSkill extends extension({
  starBusinessSkill: rowBy(CDStarBusinessSkill, ['hero', 'star']),
  /** Hero → his skills. */
  businessSkill: rowsBy(CDStarBusinessSkill, ['hero'], { value: (row) => row.businessSkill, distinct: true }),
  /** Hero → the skill of each row. */
  businessAllSkill: rowsBy(CDStarBusinessSkill, ['hero'], { value: (row) => row.businessSkill }),
}) {
  /** Hero → star → skill → its level, with all that the lower stars brought. */
  static readonly starAllBusinessSkill = new HashMap<number, HashMap<number, HashMap<number, number>>>();

  static override init(): void {
    super.init();
    const { starBusinessSkill, starAllBusinessSkill } = CEStarBusinessSkill;
    for (const rows of starBusinessSkill.getValues()) {
      const held = new HashMap<number, number>();
      const stars = new HashMap<number, HashMap<number, number>>();
      for (const { hero, star, businessSkill, skillLevel } of rows.getValues()) {
        held.put(businessSkill, Math.max(skillLevel, held.get(businessSkill) ?? 0));
        stars.put(star, held.clone());
        starAllBusinessSkill.put(hero, stars);
      }
    }
  }

  /** Null also for a star without a row. */
  static getNextStarConfig(hero: number, star: number): CDStarBusinessSkill | null {
    const stars = CEStarBusinessSkill.starBusinessSkill.get(hero);
    return stars?.get(star) ? stars.get(star + 1) : null;
  }
}
