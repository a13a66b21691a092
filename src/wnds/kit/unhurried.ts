// Which taps are meant. `ask` takes no second one before the server has answered: these are for the taps after that, and for choices.
// Each is made once for its button, not anew at each tap.
import { isSoon, isTappingOn, PAIR_MS, tapTime } from '../../api/nodes/utils/blockTaps';
import { ITimer } from '../../api/timer/ITimer';

const PAUSE_MS = 500;
const SEEING_MS = 1500;

/**
 * For what a tap takes and the next one lets go, and for buttons in whose place their opposite comes: tells whether a tap on something
 * is meant. Those that follow on the same thing without a rest are not.
 */
export function notTwice(): (thing: unknown) => boolean {
  let [last, lastThing]: [number, unknown] = [-Infinity, null];
  return (thing) => {
    // What the first one has opened may have taken some of them.
    const isAgain = thing === lastThing && (isTappingOn() || isSoon(tapTime(), last));
    [last, lastThing] = [tapTime(), thing];
    return !isAgain;
  };
}

/**
 * For what may well be wanted again at once, as dear steps and rows that leave their list: tells whether a tap is more than the second
 * of a hasty pair.
 */
export function singly(): () => boolean {
  let last = -Infinity;
  return () => {
    const isSingle = !isSoon(tapTime(), last, PAIR_MS);
    if (isSingle) last = tapTime();
    return isSingle;
  };
}

/**
 * For buttons that cost diamonds each time: the tap that comes right after the answer doesn't count. Whoever taps on, meanwhile or
 * then, lets his finger rest first, until he has had time to see what he has paid, and the next price.
 */
export function deliberate(): (pay: () => unknown) => () => Promise<void> {
  let isPaying = false;
  let answered = -Infinity;
  return (pay) => async () => {
    const since = ITimer.getClientTime() - answered;
    if (isPaying || since < PAUSE_MS || (isTappingOn() && since < SEEING_MS)) return;
    isPaying = true;
    try {
      await pay();
    } finally {
      isPaying = false;
      answered = ITimer.getClientTime();
    }
  };
}
