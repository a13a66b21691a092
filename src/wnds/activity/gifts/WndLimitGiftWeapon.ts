import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for weapons that have risen. */
export class WndLimitGiftWeapon extends LimitGiftNodeBase {}

WndMgr.register(WndLimitGiftWeapon, E_WndPriority.Normal);
