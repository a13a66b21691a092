// A hero has learned something for the business.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { CDJobSkill } from '../../data/excel';
import { TextLabel } from '../../engine';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';

export class WndUnlockWorkSkill extends PrefabUIWnd {
  override init(skill: CDJobSkill): void {
    this.loadUIPrefab('ui/com/unlock_work_skill', () => {
      NodeUtils.touchNodesOutside([this.need('box')], this);
      Loader.loadDynamicSprite(this.need('icon'), GameIconUtils.getHeroJobSkillIcon(skill.skillIcon));
      this.need('desc', TextLabel).text = GameDescUtils.getHeroJobSkillDesc(skill, 1);
    });
  }
}

WndMgr.register(WndUnlockWorkSkill, E_WndPriority.Normal);
