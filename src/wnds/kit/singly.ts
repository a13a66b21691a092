import { isSoon, tapTime } from '../../api/nodes/utils/blockTaps';

/** The second tap of a hasty pair follows so soon. Whoever taps on because he wants more is slower. */
const PAIR_MS = 250;

/** For what costs something each time, and may well be wanted again at once: tells whether a tap is more than the second of a hasty pair. */
export function singly(): () => boolean {
  let last = -Infinity;
  return () => {
    const isSingle = !isSoon(tapTime(), last, PAIR_MS);
    if (isSingle) last = tapTime();
    return isSingle;
  };
}
