// The rules of the arena.

import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDGameplayTips } from '../../../data/excel';
import { E_GamePlayInfo } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';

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

WndMgr.register(WndPvpPlayInfo, E_WndPriority.Normal);
