// What a piece of equipment does, in words.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { CDEquipRandomSkill, CDSuitPro } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { HeroEquip, HeroEquipAttr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { Color } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import { CEEquipLevel, CESuitPro, CEVicePro } from '../../../shared/excel_extend/equipment';
import { SDHeroEquip } from '../../../shared/server_data/SDHeroEquip';
import { attributeIcon, attributeText } from '../../com/itemInfoContent';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameDescUtils } from '../../utils/GameDescUtils';

/**
 * One row of a description. The functions ending in Lines build them from a piece, and showLines
 * draws them.
 */
export interface EquipLine {
  readonly text: string;
  readonly icon?: string | null;
  /** Picture of an attribute's grade. */
  readonly grade?: string | null;
  /** Bonuses of suits may wait for more pieces. */
  readonly isIdle?: boolean;
  readonly isTitle?: boolean;
}

/**
 * The grade depends on the part as well as on the attribute and its amount; a piece without a
 * table row is looked up as part 0.
 */
export const gradeOf = ({ basicConfig }: HeroEquip, { attrType, attrId, attrValue }: HeroEquipAttr): string =>
  `images/uis/equipment/attr_${CEVicePro.getTag(basicConfig?.part ?? 0, attrType, attrId, attrValue)}`;

/**
 * Takes the last key of the colour's level table, so the keys have to run upwards; 0 if the colour
 * has no table.
 */
export const topLevel = ({ basicConfig }: HeroEquip): number => CEEquipLevel.levelConfig.get(basicConfig?.color)?.getKeys().at(-1) ?? 0;

/** The main attribute, raised by the level. */
export function baseValue({ basicConfig: row, level: now }: HeroEquip, level = now): number {
  // Another level can be passed to see the value there. With proNum 200 and a rate of a tenth of
  // PERCENT_BASE the result is 220; a level without a rate adds nothing.
  const rate = CEEquipLevel.equipLevelAttrAdd.get(row?.color)?.get(level) ?? 0;
  return (row?.proNum ?? 0) * (1 + rate / E_BIZConfig.PERCENT_BASE);
}

const title = (text: string): EquipLine => ({ text, isTitle: true });

export function baseLines(equip: HeroEquip): EquipLine[] {
  const { proType = 0, proId = 0 } = equip.basicConfig ?? {};
  return [title('基础属性'), { text: attributeText(proType, proId, baseValue(equip)), icon: attributeIcon(proType, proId) }];
}

export function randomLines(equip: HeroEquip): EquipLine[] {
  const lines = equip.getRandomAttrValues().map((attr) => ({
    text: attributeText(attr.attrType, attr.attrId, attr.attrValue),
    icon: attributeIcon(attr.attrType, attr.attrId),
    grade: gradeOf(equip, attr),
  }));
  // No title without rows: the empty list makes showLines hide the box.
  return lines.length ? [title('附加属性'), ...lines] : [];
}

/**
 * Ids without a table row are dropped, so the result can be shorter than the piece's own list.
 */
export const skillsOf = (equip: HeroEquip): CDEquipRandomSkill[] =>
  equip.getRandomSkillValues().flatMap((id) => CDEquipRandomSkill.getData(id) ?? []);

export function skillLines(equip: HeroEquip): EquipLine[] {
  const lines = skillsOf(equip).map((skill) => ({
    text: `${skill.name}:${GameDescUtils.getHeroEquipSkillDesc(skill, equip.quenchLevel)}`,
  }));
  return lines.length ? [title('被动技能'), ...lines] : [];
}

/**
 * With two pieces worn, a bonus that needs two is active and one that needs four is idle.
 */
export function suitLines(equip: HeroEquip): EquipLine[] {
  const suitId = equip.basicConfig?.suit ?? 0;
  if (!suitId) return [];
  const suit = CDSuitPro.getData(suitId);
  // A suit without a row still gets a title with its number, but no bonuses.
  if (!suit) return [title(`套装${suitId}`)];
  const worn = SDHeroEquip.getSuitHeroWearCount(MyServer.sdPlayer, equip);
  const { equipNum, addType, proId, proNum } = suit;
  // The shortest list decides: three thresholds with three types and two ids give two lines.
  const count = Math.min(equipNum.length, addType.length, proId.length);
  return [
    title(`${suit.name || `套装${suitId}`}（${worn}/${CESuitPro.suitMap.get(suitId)?.length ?? 0}）`),
    ...equipNum.slice(0, count).map((needed, i) => ({
      text: `[${needed}件]${attributeText(addType[i], proId[i], proNum[i])}`,
      isIdle: worn < needed,
    })),
  ];
}

const TITLE = new Color(200, 66, 26);
const ACTIVE = new Color(0x51, 0x28, 0x11);
const IDLE = new Color(0x84, 0x66, 0x4a);

/** Fills a column with its "line", a label that may hold an "icon" and a "grade". Idle lines are lighter, or fade when given an opacity. */
export function showLines(box: SceneNode, lines: readonly EquipLine[], idleOpacity = 0): void {
  box.active = lines.length > 0;
  copies(box, NodeUtils.need(box, 'line'), lines, (line, { text, icon, grade, isIdle, isTitle }) => {
    // Idle lines show in one of two ways: without an opacity they take the lighter colour, with
    // one they keep the active colour and fade.
    const colour = isTitle ? TITLE : isIdle && !idleOpacity ? IDLE : ACTIVE;
    // An idleOpacity of 0 means no fading, not invisible, because 0 falls through to 255.
    line.opacity = (isIdle && idleOpacity) || 255;
    line.color = colour;
    fill(line, { '': text, icon: icon ? [icon, true] : null, 'grade?': grade ? [grade, true] : null });
    NodeUtils.need(line, 'icon').color = colour;
  });
}
