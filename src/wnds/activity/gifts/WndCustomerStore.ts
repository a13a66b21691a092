import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../../engine';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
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

WndMgr.register(WndCustomerStore, E_WndPriority.Normal);
