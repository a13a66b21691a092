// stub
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
export class WndHeroUpgradeMain extends PrefabUIWnd {
  override init(_heroId: number, _heroList: readonly number[] = [], _heroIndex = 0, _check = false): void {}
}
WndMgr.register(WndHeroUpgradeMain, E_WndPriority.Normal);
