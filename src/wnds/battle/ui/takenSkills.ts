/*
 * Walks the picked skill ids once and gives each skill the next free slot of its kind, active or
 * passive. An id without a row takes no slot, and skills beyond the last slot of their kind are
 * left out.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { CDBattleSkill } from '../../../data/excel';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_BattleSkillEffectType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { BDSelectSkill } from '../data/skill/BDSelectSkill';

/** Fills the faint slots of the layout with the skills that were picked in this battle, in their order. */
export function showTakenSkills(page: SceneNode, world: SBDWorld): void {
  // Copies, because shift() below uses the lists up; the children of the nodes themselves must
  // stay as they are.
  const active = [...NodeUtils.need(page, 'skill_active').children];
  const passive = [...NodeUtils.need(page, 'skill_passive').children];
  for (const id of BDSelectSkill.getSkillIdList(world)) {
    const skill = CDBattleSkill.getData(id);
    const slot = skill && (skill.effectType === E_BattleSkillEffectType.Active ? active : passive).shift();
    if (!slot) continue;
    slot.opacity = 255;
    fill(slot, { '': GameIconUtils.getSkillBg(skill), icon: [true, GameIconUtils.getSkillIcon(skill)] });
  }
}
