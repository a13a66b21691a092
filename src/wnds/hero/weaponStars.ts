// What the stars of weapons bring.
import type { CDWeaponSkill } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { CEWeaponSkill } from '../../shared/excel_extend/weapon';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

/** The weapon's own skill; others are known by the frame of their star. */
export const EXCLUSIVE = 1;

/** Stars of weapons are drawn like those of heroes, who begin with the fifth. */
export const weaponTier = (star: number): number => star + 4;

export const weaponSkill = (weaponId: number, star: number): CDWeaponSkill | null =>
  CEWeaponSkill.skills.get(weaponId)?.get(star)?.[0] ?? null;

/** Hides the box when there is nothing to tell. */
export function showWeaponSkill(box: SceneNode, skill: CDWeaponSkill | null): void {
  box.active = !!skill;
  if (!skill) return;
  const isOwn = skill.type === EXCLUSIVE;
  fill(box, {
    skill_icon: isOwn ? [GameIconUtils.getWeaponBattleSpr(skill.weaponId, 'b'), true] : null,
    skill_name: isOwn ? [skill.skillName, true] : null,
    quality_frame: isOwn ? null : [GameIconUtils.getWeaponQuality(skill.star, 'skill'), true],
    skill_text: `<b><color=#512811>${skill.text}</color>`,
  });
}
