// The rules of the arena.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDGameplayTips } from '../../../data/excel';
import { E_GamePlayInfo } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';

/**
 * Shows the two texts of rules for the arena, taken from the table of gameplay tips. A missing
 * entry leaves both texts empty instead of failing.
 */
export class WndPvpPlayInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/dungeon/pvp_play_info');
  }

  override initPrefabUI(): void {
    const { tips = '', tips2 = '' } = CDGameplayTips.getData(E_GamePlayInfo.Arena) ?? {};
    closable(this);
    fill(this, { poem_text: tips, rule_text: tips2 });
  }
}
