// Cards that tell what a star brings: a level of the skill in battle, and a skill for work.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { type CDHeroSkill, CDJobSkill, type CDStarBusinessSkill } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { battleSkillText, businessSkillText } from './heroSkills';

const dark = (text: string): string => `<b><color=#512811>${text}</color>`;

/** "unlock_skill_fight"; a hero without such a skill has no card. */
export function showBattleSkill(card: SceneNode, skill: CDHeroSkill | null | undefined): void {
  card.active = !!skill;
  if (!skill) return;
  fill(card, {
    icon: GameIconUtils.getHeroSkillIcon(skill.id),
    unlock_skill_name: skill.skillName,
    unlock_skill_desc: dark(battleSkillText(skill)),
  });
  // The list of tags ends at a 0.
  for (const [i, slot] of NodeUtils.need(card, 'type_list').children.entries())
    fill(slot, { '': skill.skillTag[i] ? [GameIconUtils.getHeroBattleTag(skill.skillTag[i]), true] : null });
}

/** "unlock_skill_business"; the text counts at that level, when one is given. */
export function showBusinessSkill(card: SceneNode, heroId: number, row: CDStarBusinessSkill | null, level?: number): void {
  card.active = !!row;
  if (!row) return;
  fill(card, {
    icon: GameIconUtils.getSkillTypeIcon(row.bigIcon),
    small_icon: [GameIconUtils.getHeroJobSkillIcon(CDJobSkill.getData(row.businessSkill)?.skillIcon ?? ''), true],
    'unlock_skill_name?': row.skillName,
    unlock_skill_desc: dark(businessSkillText(heroId, row, level)),
  });
}
