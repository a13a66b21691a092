/*
 * Loads the showcase layout and lets CustomerStoreNode fill it; that node gets a callback which
 * closes the window, just as the button does.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../../engine';
import { CustomerStoreNode } from './CustomerStoreNode';

/** The showcase in a window of its own. */
export class WndCustomerStore extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/customer_store');
  }

  override initPrefabUI(page: SceneNode): void {
    this.click('btn_close', () => this.close());
    CustomerStoreNode.init(page, () => this.close());
  }
}
