/** How the talents grow: the five attributes rise in turn, the talent level follows them, and at some levels a skill is activated. */
import { CDTalentSkill } from '../../data/excel';
import type { Player } from '../../data/struct';
import { CETalentLevel, CETalentSkill } from '../excel_extend/talent';

interface Cost {
  readonly itemId: readonly number[];
  readonly itemNum: readonly number[];
}

export class SDTalent {
  /** Null when all skills are active. */
  static getNextSkill(player: Player): CDTalentSkill | null {
    return CDTalentSkill.getData(CETalentSkill.getLockTalentSkillList(player)[0]);
  }

  /** The next step activates a skill instead of raising an attribute. */
  static isSkillDue(player: Player): boolean {
    const skill = SDTalent.getNextSkill(player);
    return !!skill && player.talentMgr.level >= skill.level;
  }

  /** Of the next step; null when there is none left. */
  static getCost(player: Player): Cost | null {
    if (SDTalent.isSkillDue(player)) return SDTalent.getNextSkill(player);
    const row = CETalentLevel.talentLevel.get(CETalentLevel.talentIdArr[0])?.get(player.talentMgr.level + 1);
    return row ? { itemId: [row.expendId], itemNum: [row.expendNum] } : null;
  }

  /** The attribute that rises next. */
  static getNextTalent({ talentMgr }: Player): number {
    return CETalentLevel.talentIdArr.find((id) => talentMgr.getTalent(id) <= talentMgr.level) ?? 0;
  }

  /** The attribute that has risen last. */
  static getLastTalent({ talentMgr }: Player): number {
    const { talentIdArr } = CETalentLevel;
    return talentIdArr.findLast((id) => talentMgr.getTalent(id) > talentMgr.level) ?? talentIdArr[talentIdArr.length - 1];
  }

  /** Takes the next step. Only the server does this. */
  static advance(player: Player): void {
    const { talentMgr } = player;
    const skill = SDTalent.getNextSkill(player);
    if (skill && SDTalent.isSkillDue(player)) {
      talentMgr.activeProcessId = skill.id;
      talentMgr.putTalentSkill(skill.smallType, skill.skillLevel);
      return;
    }
    const talent = SDTalent.getNextTalent(player);
    talentMgr.putTalent(talent, talentMgr.getTalent(talent) + 1);
    if (!SDTalent.getNextTalent(player)) talentMgr.level++;
  }
}
