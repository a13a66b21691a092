import { ITimer } from '../../timer/ITimer';
import { UNSEEN_MS } from './Wnd';

/** A longer frame shows nothing new, and the taps that were made meanwhile are heard after it. */
const LONGEST_MS = 125;

/** Calls back when what comes into view now was seen so long that taps are meant for it. What comes back calls it off. */
export function whenSeen(owner: object, seen: () => unknown): { destroy(): unknown } | null {
  let left = UNSEEN_MS;
  const wait = ITimer.frameLoop(1, owner, () => {
    left -= Math.min(ITimer.frameDt, LONGEST_MS);
    // Frames are no whole milliseconds.
    if (left > 1) return;
    wait?.destroy();
    seen();
  });
  return wait;
}
