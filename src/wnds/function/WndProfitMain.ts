import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { Tabs } from '../kit/Tabs';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { hallIncomes, shopIncomes, showIncomes } from './incomes';

/** What each hall and each shop earns. */
export class WndProfitMain extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/function/profit_main');
  }

  override initPrefabUI(): void {
    closable(this);
    new Tabs(this, [
      { key: 1, button: 'tab_1', page: 'page_1', build: (page: SceneNode) => showIncomes(page, hallIncomes, '/分') },
      { key: 2, button: 'tab_2', page: 'page_2', build: (page: SceneNode) => showIncomes(page, shopIncomes, '/分') },
    ]);
  }
}

WndMgr.register(WndProfitMain, E_WndPriority.Normal);
