// The way out of a game that ends with a score.
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';

const LONGEST_FRAME_MS = 1000;

/** A longer frame is none: the game has stood still in the background. */
export const hasSlept = (): boolean => ITimer.getDt() > LONGEST_FRAME_MS;

/**
 * The run ends with its score, once the player has confirmed it; it may have ended by itself meanwhile. While he thinks about it,
 * and after a time in the background, `hold` hears by how many milliseconds the game's clock is to be set back.
 */
export function leaveByButton(wnd: PrefabUIWnd, end: () => unknown, hold: (ms: number) => unknown = () => {}): void {
  let question: WndConfirmDialog | null = null;
  wnd.click('btn_back', () => {
    question = WndConfirmDialog.open('结束游戏', '现在结束，就以当前得分结算', (yes) => yes && !wnd.destroyed && end());
  });
  const isThinking = (): boolean => !!question && !question.destroyed;
  ITimer.frameLoop(1, wnd, () => (isThinking() || hasSlept()) && hold(ITimer.getDt()));
}
