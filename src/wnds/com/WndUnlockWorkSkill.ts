// A hero has learned something for the business.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDJobSkill } from '../../data/excel';
import { TextLabel } from '../../engine';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * The caller hands over the skill's row itself, so nothing has to be looked up by id. The nodes
 * are filled in the callback because they can't be found until the layout is loaded.
 */
export class WndUnlockWorkSkill extends PrefabUIWnd {
  override init(skill: CDJobSkill): void {
    this.loadUIPrefab('ui/com/unlock_work_skill', () => {
      NodeUtils.touchNodesOutside([this.need('box')], this);
      Loader.loadDynamicSprite(this.need('icon'), GameIconUtils.getHeroJobSkillIcon(skill.skillIcon));
      this.need('desc', TextLabel).text = GameDescUtils.getHeroJobSkillDesc(skill, 1);
    });
  }
}
