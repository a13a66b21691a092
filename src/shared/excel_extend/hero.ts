/** Views of the tables of heroes, of the roster and of the starting team. */
import { HashMap } from '../../api/struct/HashMap';
import { CDAgentLevel, CDChiefPower, CDHeroAdvance, CDHeroBase, CDHeroLevelup, CDHeroRoster } from '../../data/excel';
import { E_PlayerPropertyId } from '../enums';
import { extension, listOf, reached, rowBy } from './grouping';
import { beforeNextBreak, breaksThrough, nextStep, stillNeeded, sumBy, totalsBetween, totalsBy } from './levels';

export class CEHeroBase extends extension({
  campMap: rowBy(CDHeroBase, ['camp', 'id']),
  scoreMap: rowBy(CDHeroBase, ['score', 'id']),
}) {}

const PIECE_COLUMNS = ['expendMyself', 'expendCamp', 'expendCommon', 'expendAll'] as const;

export class CEHeroAdvance extends extension({
  /** Hero → star → small star → step. */
  heroAdvance: rowBy(CDHeroAdvance, ['heroId', 'star', 'minStar']),
}) {
  /** Hero → star → the hero's own pieces for the first step of each star up to this one. */
  static readonly needHeroPieceTotal = new HashMap<number, HashMap<number, number>>();

  static override init(): void {
    super.init();
    for (const { heroId, star, expendMyself } of CDHeroAdvance.dataMap.getValues()) {
      let totals = CEHeroAdvance.needHeroPieceTotal.get(heroId);
      if (!totals) CEHeroAdvance.needHeroPieceTotal.put(heroId, (totals = new HashMap()));
      if (!totals.get(star)) totals.put(star, (totals.get(star - 1) ?? 0) + expendMyself);
    }
  }

  static getNextLevelConfig(heroId: number, star: number, minStar: number): CDHeroAdvance | null {
    return nextStep(CEHeroAdvance.heroAdvance.get(heroId), star, minStar);
  }

  /** The kinds of pieces that a step costs, as columns of the table. */
  static getShowPieceArr(step: CDHeroAdvance): number[] {
    return PIECE_COLUMNS.filter((column) => step[column] > 0).map((column) => CDHeroAdvance.index[column]);
  }
}

/** With nothing above it, the way to the next break begins at the level itself. */
const TOP_LEVEL = 2000;

/** A rate of the venues: 0 below the first level, that of the top level above it. */
function speedAt(speeds: HashMap<number, number>, level: number): number {
  const levels = speeds.getKeys();
  return speeds.get(Math.min(level, levels[levels.length - 1])) ?? 0;
}

export class CEHeroLevel extends extension({
  /** Level → resource → what it has taken so far. */
  heroLevelTotalRes: totalsBy(CDHeroLevelup, ['level'], 'item', 'itemNum'),
  heroAttrTotalAdd: totalsBy(CDHeroLevelup, ['level'], 'addAttr', 'addNum'),
  moveSpeedVenueMap: sumBy(CDHeroLevelup, ['level'], (row) => row.moveSpeedVenue / 10000),
  disposeSpeedVenueMap: sumBy(CDHeroLevelup, ['level'], (row) => row.disposeSpeedVenue / 10000),
  breaks: listOf(CDHeroLevelup, { where: (row) => breaksThrough(row.itemNum), value: (row) => row.level }),
}) {
  static getHeroMaxLevel(): number {
    const levels = CEHeroLevel.heroLevelTotalRes.getKeys();
    return levels[levels.length - 1] ?? 0;
  }

  /** The last level before the next break above this one; 0 when no break is left. */
  static getNextBreakLv(level: number): number {
    return beforeNextBreak(CEHeroLevel.breaks, level);
  }

  /** What is still to be spent up to there, in the order of the resources' ids. */
  static getNextBreakLvTotalResNum(level: number): number[] {
    const target = CEHeroLevel.getNextBreakLv(level >= TOP_LEVEL ? level - 1 : level);
    if (target <= 0) return [];
    return stillNeeded(CEHeroLevel.heroLevelTotalRes.get(level), CEHeroLevel.heroLevelTotalRes.get(target));
  }

  static getReachLevelTotalResNum(target: number, from: number): HashMap<number, number> {
    return totalsBetween(CEHeroLevel.heroLevelTotalRes.get(target), CEHeroLevel.heroLevelTotalRes.get(from));
  }

  static getMoveSpeed(level: number): number {
    return speedAt(CEHeroLevel.moveSpeedVenueMap, level);
  }

  static getDisposeSpeed(level: number): number {
    return speedAt(CEHeroLevel.disposeSpeedVenueMap, level);
  }
}

export class CEHeroRoster extends extension({
  levelNeedAllExp: sumBy(CDHeroRoster, ['rosterLeave'], (row) => row.leavePoint),
}) {
  static getConfig(points: number): CDHeroRoster | null {
    return CDHeroRoster.getData(reached(CEHeroRoster.levelNeedAllExp, points));
  }
}

const TEAM_PROPERTIES = [
  E_PlayerPropertyId.Attack,
  E_PlayerPropertyId.Health,
  E_PlayerPropertyId.CriticalHitValue,
  E_PlayerPropertyId.CriticalDamage,
];

export class CEChiefPower extends extension({
  /** Team level → property → bonus. */
  addAttrNumMap: rowBy(CDChiefPower, ['leavel'], {
    value({ att, blood, crit, critDamage }) {
      const bonus = new HashMap<number, number>();
      bonus.setKeyAndValueListBySort(TEAM_PROPERTIES, [att, blood, crit, critDamage]);
      return bonus;
    },
  }),
}) {}

export class CEAgentLevel extends extension({
  agentLevelNeedExp: sumBy(CDAgentLevel, ['agentLevel'], (row) => row.agentExp, { anew: true }),
}) {
  static getLevelByExp(exp: number): number | null {
    return reached(CEAgentLevel.agentLevelNeedExp, exp);
  }
}
