// All attributes of a hero, and what his stars have brought or will bring.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroProType, type CDHeroSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { battleSkills, businessSkill, heroAttribute, starOfSkill } from './heroSkills';
import { showBattleSkill, showBusinessSkill } from './skillCards';

const KNOWN = new Color(81, 40, 17);
const UNKNOWN = new Color(132, 102, 74);

export class WndHeroUpgradeInfo extends PrefabUIWnd {
  override init(heroId: number): void {
    this.loadUIPrefab('ui/hero/hero_upgrade_info', () => {
      closable(this);
      for (const [i, { id, proType }] of CDHeroProType.dataMap.getValues().entries())
        fill(this, { [`attr_text_${i}?`]: `${proType}:${Math.floor(heroAttribute(heroId, id))}` });
      const star = MyServer.sdPlayer.heroMgr.getHero(heroId)?.starLevel ?? 0;
      const draw = (cell: SceneNode, skill: CDHeroSkill, index: number): void =>
        showStar(cell, heroId, skill, starOfSkill(index + 1), star);
      this.list('scroll_view_root', 'skill_content', battleSkills(heroId), draw, { paddingTop: 5, cellDy: 5 });
    });
  }
}

function showStar(cell: SceneNode, heroId: number, skill: CDHeroSkill, star: number, reached: number): void {
  const isKnown = star <= reached;
  const title = NodeUtils.need(cell, 'skill_title');
  title.color = isKnown ? KNOWN : UNKNOWN;
  fill(cell, { skill_title: `${star}星技能${isKnown ? '' : '（未解锁）'}`, ready_fight: isKnown, ready_business: isKnown });
  showBattleSkill(NodeUtils.need(cell, 'unlock_skill_fight'), skill);
  showBusinessSkill(NodeUtils.need(cell, 'unlock_skill_business'), heroId, businessSkill(heroId, star));
}
