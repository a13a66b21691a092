import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { PackInfo } from './PackInfo';

/** Packs in which the player finds one of many things. */
export class WndItemRandomInfo extends PackInfo {
  protected override readonly layout = 'ui/back_pack/item_random_info';
}

WndMgr.register(WndItemRandomInfo, E_WndPriority.Normal);
