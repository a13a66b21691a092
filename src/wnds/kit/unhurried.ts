import { ITimer } from '../../api/timer/ITimer';

const PAUSE_MS = 500;

/** For buttons of rows that leave their list: the next row comes under the finger, and the second tap of a hasty one is not meant for it. */
export function unhurried(): (act: () => unknown) => () => void {
  let last = -Infinity;
  return (act) => () => {
    const now = ITimer.getClientTime();
    if (now - last < PAUSE_MS) return;
    last = now;
    act();
  };
}
