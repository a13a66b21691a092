// What chance adds to equipment: attributes with their amounts, and passive skills.
import { MathUtils } from '../src/api/math/MathUtils';
import { assign } from '../src/api/utils/assign';
import { CDRecastRate } from '../src/data/excel';
import { type HeroEquip, HeroEquipAttr, type Player } from '../src/data/struct';
import { random } from '../src/engine';
import { E_AttrAddType, E_HeroAttrType, E_PlayerPropertyId } from '../src/shared/enums';
import { CEEquipRandomSkill, CEVicePro } from '../src/shared/excel_extend/equipment';

const draw = <R extends { readonly weight: number }>(rows: readonly R[]): R =>
  MathUtils.getRandomKeyByWeight(
    rows,
    rows.map(({ weight }) => weight),
  ) ?? rows[0];

/** The grade decides between which shares of the highest amount the attribute lies. */
function drawAttribute(part: number): HeroEquipAttr {
  const { addType, proType, proNum } = draw(CEVicePro.attr.get(part)?.getValues() ?? []);
  const grades = CDRecastRate.dataMap.getValues();
  const grade = draw(grades);
  const above = grades[grades.indexOf(grade) + 1]?.proNum ?? 10_000;
  const share = grade.proNum + random() * (above - grade.proNum - 1);
  return HeroEquipAttr.create({ attrType: addType, attrId: proType, attrValue: Math.max(Math.ceil((proNum * share) / 10_000), 1) });
}

/** By slot. */
export function drawAttributes({ basicConfig }: HeroEquip): Map<number, HeroEquipAttr> {
  const slots = Array.from({ length: basicConfig?.wordsNum ?? 0 }, (_, i) => i + 1);
  return new Map(slots.map((slot) => [slot, drawAttribute(basicConfig?.part ?? 0)]));
}

/** Pieces from before may strengthen the player, who wears none: now it is their hero, whose amounts are twice as high. */
function handOver(attr: HeroEquipAttr): void {
  if (attr.attrType !== E_AttrAddType.Player) return;
  const attrId = attr.attrId === E_PlayerPropertyId.Attack ? E_HeroAttrType.Attack : E_HeroAttrType.Hp;
  assign(attr, { attrType: E_AttrAddType.Hero, attrId, attrValue: 2 * attr.attrValue });
}

/** Gives new pieces what they lack. */
export function endow({ heroMgr: { heroEquipMgr } }: Player): void {
  heroEquipMgr.getNoConfirmRandomAttrValues().forEach(handOver);
  for (const equip of heroEquipMgr.getHeroEquipValues()) {
    const { wordsNum = 0, skillNum = 0, color = 0, part = 0 } = equip.basicConfig ?? {};
    if (wordsNum && !equip.getRandomAttrKeys().length) for (const [slot, attr] of drawAttributes(equip)) equip.putRandomAttr(slot, attr);
    equip.getRandomAttrValues().forEach(handOver);
    const skills = CEEquipRandomSkill.part.get(color)?.get(part)?.getValues() ?? [];
    if (skills.length && !equip.getRandomSkillKeys().length)
      for (let slot = 1; slot <= skillNum; slot++) equip.putRandomSkill(slot, draw(skills).id);
  }
}
