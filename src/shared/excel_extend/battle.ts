/** Views of the skills picked in battles and of the heroes' special skills. */
import { BinarySearch } from '../../api/math/BinarySearch';
import { HashMap } from '../../api/struct/HashMap';
import { CDBattleSkill, CDBattleSkillUnlock, CDHeroSkill } from '../../data/excel';
import { E_BattleConfig } from '../enums';
import { extension, listOf, rowBy } from './grouping';

/** A skill's id is its family plus its level. */
const SPLIT_COUNT = 10000;

type Skill = number | { readonly id: number };
const levelOf = (skill: Skill): number => (typeof skill === 'number' ? skill : skill.id) % SPLIT_COUNT;
const familyOf = (skill: Skill): number => (typeof skill === 'number' ? skill : skill.id) - levelOf(skill);
const isNormal = (row: CDBattleSkill): boolean => levelOf(row) <= E_BattleConfig.BattleSkillNormalLevel && row.prevSkill.length < 2;

export class CEBattleSkill extends extension({
  /** Family → id → normal level. */
  battleSkills: rowBy(CDBattleSkill, [familyOf, 'id'], { where: isNormal }),
  /** Breakthroughs and combinations. */
  specialSkill: listOf(CDBattleSkill, { where: (row) => !isNormal(row) }),
  /** Family → the weapon that it needs. */
  weaponSkill: rowBy(CDBattleSkill, [familyOf], { where: (row) => row.prevWeapon > 0, value: (row) => row.prevWeapon }),
}) {
  static readonly SPLIT_COUNT = SPLIT_COUNT;
  static readonly getLevel = levelOf;
  static readonly getBelongId = familyOf;
  /** Family → the families that it combines with, in the order in which they are shown. */
  static readonly toTopOtherSkill = new HashMap<number, number[]>();

  static override init(): void {
    super.init();
    const { toTopOtherSkill, specialSkill } = CEBattleSkill;
    for (const { prevSkill } of specialSkill) {
      if (prevSkill.length < 2) continue;
      for (const [at, needed] of prevSkill.entries()) {
        const others = prevSkill.filter((_, i) => i !== at).map(familyOf);
        const partners = toTopOtherSkill.get(familyOf(needed));
        if (!partners) toTopOtherSkill.put(familyOf(needed), others);
        else for (const other of others.reverse()) if (!partners.includes(other)) partners.push(other);
      }
    }
  }
}

export class CEBattleSkillUnlock extends extension({
  /** Small level → what its victory announces. */
  unlockMapUI: rowBy(CDBattleSkillUnlock, ['needChapterId'], { first: true }),
}) {
  /** Small level → all families that are open from then on. */
  static readonly unlockMap = new HashMap<number, HashMap<number, number>>();

  static override init(): void {
    super.init();
    const open = new HashMap<number, number>();
    for (const family of CEBattleSkill.weaponSkill.getKeys()) open.put(family, 1);
    for (const { id, needChapterId, unlockSkill } of CDBattleSkillUnlock.dataMap.getValues()) {
      for (const skill of unlockSkill) open.put(familyOf(skill), id);
      CEBattleSkillUnlock.unlockMap.put(needChapterId, open.clone());
    }
  }

  /** The families that may be offered at a small level, null for all: those of the last threshold below it. */
  static getCanSelSkillIdList(levelId: number): HashMap<number, number> | null {
    const { unlockMap } = CEBattleSkillUnlock;
    const at = BinarySearch.getInsertIndexNumberString(unlockMap.getKeys(), levelId);
    return at < unlockMap.size() ? unlockMap.getValues()[Math.max(0, at - 1)] : null;
  }
}

export class CEHeroSkill extends extension({
  /** Hero → id → skill; its levels in the order of the ids. */
  heroSkills: rowBy(CDHeroSkill, ['heroId', 'id']),
}) {}
