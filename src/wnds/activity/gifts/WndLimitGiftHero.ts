import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for heroes who have risen. */
export class WndLimitGiftHero extends LimitGiftNodeBase {}

WndMgr.register(WndLimitGiftHero, E_WndPriority.Normal);
