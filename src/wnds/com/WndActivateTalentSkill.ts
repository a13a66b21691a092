// A skill of the talents has been activated.
import { Loader } from '../../api/io/Loader';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDTalentSkill } from '../../data/excel';
import { animate, TextLabel } from '../../engine';
import { tapAnywhere } from '../kit/closable';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * Fills the window from the config row of one skill once its prefab has loaded, and closes it at a
 * tap. Without a row the texts stay empty and the icon is that of type 0.
 */
export class WndActivateTalentSkill extends PrefabUIWnd {
  override init(skillId: number): void {
    this.loadUIPrefab('ui/com/activate_talent_skill', (node) => {
      const skill = CDTalentSkill.getData(skillId);
      this.need('skill_name', TextLabel).text = skill?.unlockSkill ?? '';
      this.need('skill_desc', TextLabel).text = skill?.effectShow ?? '';
      Loader.loadDynamicSprite(this.need('skill_icon'), GameIconUtils.getTalentSkillSpr(skill?.smallType ?? 0));
      for (const name of ['title_shiyong', 'practice_skill'])
        animate(this.need(name), [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.618 }]);
      // A whole turn every three seconds ends where it began, so the endless repeat shows no jump.
      animate(this.need('round_light'), [{ by: { angle: -360 }, in: 3 }], { times: Infinity });
      tapAnywhere(this, node, () => this.close());
    });
  }
}
