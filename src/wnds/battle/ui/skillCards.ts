// The cards of a pick: skills, heroes, and something to eat.
import { GlowOuterUtils } from '../../../api/nodes/shader/GlowOuterUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { type CDBattleSkill, CDMapProp } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SBDBattleSelectSkill } from '../../../data/struct_battle';
import { animate, Color, type SceneNode, stopMotions } from '../../../engine';
import { E_BattleSkillEffectType, E_MapPropType } from '../../../shared/enums';
import { CEBattleSkill } from '../../../shared/excel_extend/battle';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * Outlines the card of a combined skill, the only one that showCard gives a glow.
 */
const GLOW = new Color(230, 130, 40);

const isActive = ({ effectType }: CDBattleSkill): boolean => effectType === E_BattleSkillEffectType.Active;
/**
 * A single predecessor is not enough: with one entry in prevSkill the card keeps its active or
 * passive look, from two on it counts as combined.
 */
const isCombined = ({ prevSkill }: CDBattleSkill): boolean => prevSkill.length > 1;

/** Fills the card; the tap takes it. */
export function showCard(card: SceneNode, offer: SBDBattleSelectSkill, take: () => unknown): void {
  const { skill, hero } = offer;
  // The order decides. A hero comes first, an offer without a skill falls back to the passive
  // frame, and being combined outranks being active, so an active skill with two predecessors gets
  // 'totop' and not 'active'.
  const frame = hero ? 'hero' : !skill ? 'passive' : isCombined(skill) ? 'totop' : isActive(skill) ? 'active' : 'passive';
  for (const one of NodeUtils.need(card, 'bg').children) one.active = one.name === frame;
  if (frame === 'totop') GlowOuterUtils.show(NodeUtils.need(card, 'bg/totop'), GLOW, 0.1, 0.8, true, 700, 0.1, 0.15);
  // Optional parts are switched off before the branches below, which turn on again just what their
  // kind of card needs. Run after them, this would hide the stars and the partners that showSkill
  // has set up.
  fill(card, { stars: false, mark_new: false, other_skill_icon_bg: false, '': [true, take] });
  if (skill) showSkill(card, skill);
  else if (hero) {
    fill(card, {
      skill_name: hero.name || `英雄${hero.id}`,
      skill_icon: GameIconUtils.getHeroIcon(hero.id),
      skill_icon_bg: false,
      skill_desc: '格斗家登场助战',
    });
  } else {
    // Neither skill nor hero means food. It still needs a frame behind its icon, so it borrows the
    // passive one.
    const food = CDMapProp.getData(E_MapPropType.JiTui);
    fill(card, { skill_name: food?.name ?? '', skill_icon: GameIconUtils.getMapDropIcon(E_MapPropType.JiTui), skill_desc: '恢复生命' });
    showFrame(card, false);
  }
}

/** Behind the icon: the first picture is for passive skills, the second for active ones. */
function showFrame(card: SceneNode, active: boolean): void {
  const frame = NodeUtils.need(card, 'skill_icon_bg');
  frame.active = true;
  // With active false, child 0 compares false with false and shows, while child 1 compares true
  // with false and hides; with active true it is the reverse.
  for (const [i, look] of frame.children.entries()) look.active = (i === 1) === active;
}

function showSkill(card: SceneNode, skill: CDBattleSkill): void {
  const { id, skillName, skillDesc } = skill;
  fill(card, { skill_name: skillName || `技能${id}`, skill_icon: GameIconUtils.getSkillIcon(skill), skill_desc: skillDesc });
  showFrame(card, isActive(skill));
  const level = CEBattleSkill.getLevel(skill);
  fill(card, { mark_new: level === 1 });
  // A combined skill skips this, and its stars stay hidden from the reset in showCard.
  if (!isCombined(skill)) showStars(NodeUtils.need(card, 'stars'), skill, level);

  const weapon = MyServer.sdPlayer.weaponMgr.useWeaponId;
  // Families that lead to the combined skill together with this one. A family tied to a weapon
  // counts only while the player uses that weapon; one without an entry in weaponSkill passes with
  // any weapon.
  const partners = (CEBattleSkill.toTopOtherSkill.get(CEBattleSkill.getBelongId(skill)) ?? []).filter((family) => {
    const needed = CEBattleSkill.weaponSkill.get(family);
    return !needed || needed === weapon;
  });
  const box = NodeUtils.need(card, 'other_skill_icon_bg');
  box.active = partners.length > 0;
  copies(box, NodeUtils.need(box, 'other_skill'), partners, (cell, family) => {
    fill(cell, { '': GameIconUtils.getSkillBg(family + 1), icon: GameIconUtils.getSkillIcon(family + 1) });
  });
}

/** As many as the family has levels. The one that the card brings blinks. */
function showStars(box: SceneNode, skill: CDBattleSkill, level: number): void {
  // An unknown family yields 0, and then no star shows.
  const levels = CEBattleSkill.battleSkills.get(CEBattleSkill.getBelongId(skill))?.size() ?? 0;
  box.active = true;
  for (const [i, star] of box.children.entries()) {
    star.active = i < levels;
    const lit = NodeUtils.need(star, 'lit');
    // At level 2 of 5, stars 0 to 4 show, 0 and 1 are lit, and star 1 blinks.
    lit.active = level > i;
    for (const [kind, look] of lit.children.entries()) look.active = (kind === 1) === isActive(skill);
    // A blink from an earlier filling would otherwise go on, or leave the star half faded once
    // stopped.
    stopMotions(lit);
    lit.opacity = 255;
    if (i !== level - 1) continue;
    const blinks = [
      { to: { opacity: 0 }, in: 0.5 },
      { to: { opacity: 255 }, in: 0.5 },
    ];
    animate(lit, blinks, { times: Infinity });
  }
}
