import { ITimer } from '../../api/timer/ITimer';

const PAUSE_MS = 500;

/**
 * For buttons in whose place another one comes, as in rows that leave their list or where "off" becomes "on": the second tap of a
 * hasty player is not meant for that.
 */
export function unhurried(): (act: () => unknown) => () => void {
  let last = -Infinity;
  return (act) => () => {
    const now = ITimer.getClientTime();
    if (now - last < PAUSE_MS) return;
    last = now;
    act();
  };
}
