/*
 * Shows the star a hero has just reached, with his figure, his row of stars and the skills of that
 * star. It takes nothing but the hero's id and reads the star from the player's data once the
 * layout has loaded, so that data must already hold the new star.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { closable } from '../kit/closable';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { battleSkills, businessLevel, businessSkill, starOfSkill } from './heroSkills';
import { showBattleSkill, showBusinessSkill } from './skillCards';

export class WndHeroUpgradeSuccess extends PrefabUIWnd {
  override init(heroId: number): void {
    this.loadUIPrefab('ui/hero/hero_upgrade_success', () => {
      closable(this);
      const star = MyServer.sdPlayer.heroMgr.getHero(heroId)?.starLevel ?? 0;
      fill(this, { hero_name: CDHeroBase.getData(heroId)?.name });
      showFigure(this.need('figure'), GameIconUtils.getHeroSkeletonUrl(heroId));
      GameItemUtils.updateStarLayout(this.need('star_list'), heroId, null, star);
      // The star of the first skill gives index 0, the next one 1. Below it the index is negative
      // and no skill is passed on.
      showBattleSkill(this.need('unlock_skill_fight'), battleSkills(heroId)[star - starOfSkill(1)]);
      showBusinessSkill(this.need('unlock_skill_business'), heroId, businessSkill(heroId, star), businessLevel(heroId, star));
    });
  }
}
