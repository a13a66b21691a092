import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for levels of the player. */
export class WndLimitGiftPlayer extends LimitGiftNodeBase {}

WndMgr.register(WndLimitGiftPlayer, E_WndPriority.Normal);
