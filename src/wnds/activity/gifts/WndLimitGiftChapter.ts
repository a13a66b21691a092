import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { LimitGiftNodeBase } from './LimitGiftNodeBase';

/** Gifts for chapters that were passed. */
export class WndLimitGiftChapter extends LimitGiftNodeBase {}

WndMgr.register(WndLimitGiftChapter, E_WndPriority.Normal);
