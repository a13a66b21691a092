// All attributes of a hero, and what his stars have brought or will bring.
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroProType, type CDHeroSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { updateStarLayout } from '../utils/heroCards';
import { battleSkills, businessSkill, heroAttribute, starOfSkill } from './heroSkills';
import { showBattleSkill, showBusinessSkill } from './skillCards';

const KNOWN = new Color(81, 40, 17);
const UNKNOWN = new Color(132, 102, 74);

/**
 * Everything is drawn once, when the layout has loaded; nothing here follows later changes of the
 * hero.
 */
export class WndHeroUpgradeInfo extends PrefabUIWnd {
  override init(heroId: number): void {
    this.loadUIPrefab('ui/hero/hero_upgrade_info', () => {
      closable(this);
      showFigure(this.need('figure'), GameIconUtils.getHeroSkeletonUrl(heroId));
      updateStarLayout(this.need('star_layout'), heroId);
      for (const [i, { id, proType }] of CDHeroProType.dataMap.getValues().entries()) {
        // Rounded down before the test below, so 12.9 shows as 12, and 0.4 becomes 0 and counts as
        // having no value.
        const value = Math.floor(heroAttribute(heroId, id));
        const icon = GameIconUtils.getHeroPropertyIconUrl(id);
        fill(this, { [`attr_${i}?`]: value > 0, [`attr_${i}/icon?`]: icon, [`attr_text_${i}?`]: `${proType}:${value}` });
      }
      // A hero the player does not own has star 0, so his skills are compared with that and the
      // window still opens for him.
      const star = MyServer.sdPlayer.heroMgr.getHero(heroId)?.starLevel ?? 0;
      const skills = battleSkills(heroId);
      // Skills are matched to stars by their place in the list; starOfSkill counts from 1, the
      // index from 0.
      const draw = (cell: SceneNode, skill: CDHeroSkill, index: number): void =>
        showStar(cell, heroId, skill, starOfSkill(index + 1), star);
      this.list('scroll_view_root', 'skill_content', skills, draw, { paddingTop: 5, cellDy: 5 });
      // Three fit into the view: with the second of them in its middle, what comes next stands at the top.
      const next = skills.findIndex((_, index) => starOfSkill(index + 1) > star);
      // An index of 0 means the next skill already stands at the top, and -1 that none lies ahead;
      // neither needs scrolling. For index 2 the item aimed at is 3, the one after it.
      if (next > 0) ScrollViewUtils.scrollItemInVisible(this.need('scroll_view_root'), next + 1, 0, 0, true);
    });
  }
}

function showStar(cell: SceneNode, heroId: number, skill: CDHeroSkill, star: number, reached: number): void {
  // Reaching the star exactly is enough to unlock its skill.
  const isKnown = star <= reached;
  const title = NodeUtils.need(cell, 'skill_title');
  title.color = isKnown ? KNOWN : UNKNOWN;
  // The `next` mark goes to the star right after the one reached, so 7 marks the row of star 8.
  // The maximum keeps the mark on the first skill while the hero is still below the star before
  // it, or not owned.
  fill(cell, {
    star: isKnown ? 'images/common/icon/star' : 'images/common/icon/star_off',
    skill_title: `${star}星技能${isKnown ? '' : '（未解锁）'}`,
    ready_fight: isKnown,
    ready_business: isKnown,
    next: star === Math.max(reached + 1, starOfSkill(1)),
  });
  showBattleSkill(NodeUtils.need(cell, 'unlock_skill_fight'), skill);
  // The battle skill comes with the row, while the business skill is looked up by hero and star,
  // so both cards show the same step.
  showBusinessSkill(NodeUtils.need(cell, 'unlock_skill_business'), heroId, businessSkill(heroId, star));
}
