import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Offered when a resource has run short. */
export class WndLimitGiftRes extends LimitGiftNodeBase {}

WndMgr.register(WndLimitGiftRes, E_WndPriority.Normal);
