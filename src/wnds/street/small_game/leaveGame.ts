// The way out of a game that ends with a score.
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';

/** The run ends with its score, once the player has confirmed it; it may have ended by itself meanwhile. */
export const leaveByButton = (wnd: PrefabUIWnd, end: () => unknown): unknown =>
  wnd.click('btn_back', () => WndConfirmDialog.open('结束游戏', '现在结束，就以当前得分结算', (yes) => yes && !wnd.destroyed && end()));
