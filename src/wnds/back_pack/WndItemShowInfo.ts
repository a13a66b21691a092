import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { PackInfo } from './PackInfo';

/** Packs from which the player chooses one thing. */
export class WndItemShowInfo extends PackInfo {
  protected override readonly layout = 'ui/back_pack/item_show_info';
}

WndMgr.register(WndItemShowInfo, E_WndPriority.Normal);
