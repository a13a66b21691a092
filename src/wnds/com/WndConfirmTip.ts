// Names the resources that the player is about to take, and hands them over when he agrees.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { GameReward } from '../../data/struct';
import { TextLabel } from '../../engine';
import { showResources } from './showResources';
import { WndGetReward } from './WndGetReward';

export class WndConfirmTip extends PrefabUIWnd {
  override init(title: string, tips: string, bag: GameReward, callback: (() => unknown) | null = null): void {
    this.loadUIPrefab('ui/com/confirm_tip', () => {
      this.need('title', TextLabel).text = title;
      this.need('tips', TextLabel).text = tips;
      showResources(this.need('reward_list'), this.need('reward_item'), bag.getResKeys(), bag.getResValues());
      this.click('btn_confirm', () => {
        WndGetReward.open(bag);
        callback?.();
        this.close();
      });
    });
  }
}
