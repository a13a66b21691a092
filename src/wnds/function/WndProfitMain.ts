/*
 * Shows incomes in two tabs, halls first and shops second, both drawn by `showIncomes` with
 * amounts per minute. Each tab hands over its supplier as a function, not a finished list, so the
 * figures can be worked out again later.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { Tabs } from '../kit/Tabs';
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
