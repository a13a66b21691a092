/*
 * Shows one hero's work skills together with the income per minute before and after. The caller
 * supplies finished icons, texts and amounts, and the window only formats them. All filling waits
 * for the callback of loadUIPrefab, because the nodes do not exist earlier.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDHeroBase } from '../../data/excel';
import { E_ResId } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { GameItemUtils } from '../utils/GameItemUtils';

/**
 * What a list cell needs, already resolved: an image path and a text that may carry colour markup.
 */
export interface ActiveSkill {
  readonly work_icon: string;
  readonly skill_desc: string;
}

export class WndAccreditSkillActivate extends PrefabUIWnd {
  /** Coins a minute before and after. */
  override init(heroId: number, skills: readonly ActiveSkill[], pre: number, next: number): void {
    this.loadUIPrefab('ui/accredit/accredit_skill_activate', () => {
      closable(this);
      GameItemUtils.showHeroHead(this.need('hero_head'), heroId);
      const perMinute = (coins: number): string => `${StringUtils.getBigNumberShow(coins)}/分`;
      fill(this, { hero_name: CDHeroBase.getData(heroId)?.name ?? '', pre: perMinute(pre), next: perMinute(next) });
      fill(this, { coin: `images/dynamic_icon/res/${E_ResId.Coin}` });
      this.list(
        'skill_list',
        'work_skill',
        skills,
        (cell, skill) => fill(cell, { work_icon: skill.work_icon, skill_desc: skill.skill_desc }),
        { cellDy: 8 },
      );
      // Comes last, since the panel is fitted to a list that must have its cells by then.
      fitPanel(this.need('main_box'), this.need('skill_list'));
    });
  }
}
