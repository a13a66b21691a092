// The way out of a game that ends with a score.
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer, LONGEST_FRAME_MS } from '../../../api/timer/ITimer';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';

/** Time stands still in the background, and while `isHeld`: `hold` hears by how many milliseconds the game's clock is to be set back. */
export function holdClock(wnd: PrefabUIWnd, hold: (ms: number) => unknown, isHeld = (): boolean => false): void {
  ITimer.frameLoop(1, wnd, () => (isHeld() || ITimer.getDt() > LONGEST_FRAME_MS) && hold(ITimer.getDt()));
}

/** The run ends with its score, once the player has confirmed it; it may have ended by itself meanwhile. Time waits for his answer. */
export function leaveByButton(wnd: PrefabUIWnd, end: () => unknown, hold: (ms: number) => unknown = () => {}): void {
  let question: WndConfirmDialog | null = null;
  wnd.click('btn_back', () => {
    question = WndConfirmDialog.open('结束游戏', '现在结束，就以当前得分结算', (yes) => yes && !wnd.destroyed && end());
  });
  holdClock(wnd, hold, () => !!question && !question.destroyed);
}
