import type { NodeTouch } from '../../engine';

/** The second tap of a hasty pair follows so soon. Whoever taps on because he wants more is slower. */
const PAIR_MS = 250;

/** For what costs something each time, and may well be wanted again at once: tells whether a tap is more than the second of a hasty pair. */
export function singly(): (touch: NodeTouch) => boolean {
  let last = -Infinity;
  return ({ time }) => {
    const isSingle = time - last >= PAIR_MS;
    if (isSingle) last = time;
    return isSingle;
  };
}
