/** Views of the player's weapons: levels, stars, resonance and skills. */
import { HashMap } from '../../api/struct/HashMap';
import { CDWeaponLevel, CDWeaponResonance, CDWeaponSkill, CDWeaponTopped } from '../../data/excel';
import { extension, rowBy, rowsBy } from './grouping';
import { beforeNextBreak, breaksThrough, nextStep, stillNeeded, sumBy, totalsBetween, totalsBy } from './levels';

export class CEWeaponLevel extends extension({
  weaponLevel: rowBy(CDWeaponLevel, ['weaponId', 'level'], {
    duplicate: (row) => `Weapon Level config duplicate. id = ${row.weaponId}, level = ${row.level}`,
  }),
  /** Weapon → level → property → what all levels so far add. */
  addAttrNumMap: totalsBy(CDWeaponLevel, ['weaponId', 'level'], 'propertyType', 'propertyNum'),
  /** Weapon → level → item → what the levels so far have taken. */
  weaponLevelTotalRes: totalsBy(CDWeaponLevel, ['weaponId', 'level'], 'expendId', 'expendNum'),
  breaks: rowsBy(CDWeaponLevel, ['weaponId'], { where: (row) => breaksThrough(row.expendNum), value: (row) => row.level }),
}) {
  /** Weapon → level → sums by position; filled when a weapon is asked for. */
  static readonly weaponTotalAdd = new HashMap<number, HashMap<number, number[]>>();

  /** What the levels behind the first add, by position in the lists of the table. */
  static getTotalAdd(weaponId: number, level: number): number[] | null {
    const rows = CEWeaponLevel.weaponLevel.get(weaponId)?.getValues();
    if (!rows) return [];
    let levels = CEWeaponLevel.weaponTotalAdd.get(weaponId);
    if (!levels) {
      CEWeaponLevel.weaponTotalAdd.put(weaponId, (levels = new HashMap()));
      const sums: number[] = [];
      for (const row of rows) {
        const added = row.level === 1 ? [] : row.propertyNum;
        levels.put(
          row.level,
          added.map((amount, i) => (sums[i] = (sums[i] ?? 0) + amount)),
        );
      }
    }
    return levels.get(level);
  }

  /** The last level before the next break above this one; 0 when no break is left. */
  static getNextBreakLv(level: number, weaponId: number): number {
    return beforeNextBreak(CEWeaponLevel.breaks.get(weaponId), level);
  }

  /** What is still to be spent up to there or to the top, in the order of the items' ids. */
  static getNextBreakLvTotalResNum(level: number, weaponId: number): number[] {
    const top = CEWeaponLevel.weaponLevel.get(weaponId)?.size() ?? 0;
    const target = CEWeaponLevel.getNextBreakLv(level >= top ? level - 1 : level, weaponId) || top;
    const spent = CEWeaponLevel.weaponLevelTotalRes.get(weaponId);
    return stillNeeded(spent?.get(level), spent?.get(target));
  }

  static getLevelTotalResNum(high: number, low: number, weaponId: number): HashMap<number, number> {
    const spent = CEWeaponLevel.weaponLevelTotalRes.get(weaponId);
    return totalsBetween(spent?.get(high), spent?.get(low));
  }
}

export class CEWeaponTopped extends extension({
  /** Weapon → star → small star → step. */
  weaponTopped: rowBy(CDWeaponTopped, ['weaponId', 'topperd', 'subTopperd'], {
    duplicate: (row) => `Weapon topperd config duplicate. id = ${row.weaponId}, level = ${row.subTopperd}`,
  }),
  addAttrNumMap: totalsBy(CDWeaponTopped, ['weaponId', 'topperd', 'subTopperd'], 'PropertyType', 'PropertyNum', { group: 1 }),
  /** Pieces that all steps so far have taken. */
  needWeaponPieceTotal: sumBy(CDWeaponTopped, ['weaponId', 'topperd', 'subTopperd'], (row) => row.expendNum[0] ?? 0, { group: 1 }),
}) {
  static getNextLevelConfig(weaponId: number, topperd: number, subTopperd: number): CDWeaponTopped | null {
    return nextStep(CEWeaponTopped.weaponTopped.get(weaponId), topperd, subTopperd);
  }
}

export class CEWeaponResonance extends extension({
  /** Group → level → row. */
  weaponResonance: rowBy(CDWeaponResonance, ['type', 'resonanceLevel'], {
    duplicate: (row) => `Weapon resonance config duplicate. id = ${row.type}, level = ${row.resonanceLevel}`,
  }),
  weaponBelongResonance: rowBy(CDWeaponResonance, ['weaponId', 'id']),
  addAttrNumMap: totalsBy(CDWeaponResonance, ['type', 'resonanceLevel'], 'propertyType', 'propertyNum'),
}) {}

export class CEWeaponSkill extends extension({
  skills: rowsBy(CDWeaponSkill, ['weaponId', 'star']),
  skillsUI: rowBy(CDWeaponSkill, ['weaponId', 'id']),
  /** Weapon → star → the star's last skill. */
  skillConfig: rowBy(CDWeaponSkill, ['weaponId', 'star']),
}) {}
