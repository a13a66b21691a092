import { ITimer } from '../../api/timer/ITimer';

const PAUSE_MS = 500;

/**
 * For buttons in whose place another one comes, as in rows that leave their list or where "off" becomes "on": the second tap of a
 * hasty player is not meant for that. Whoever has chosen something else meanwhile means it: `chosen` tells what the buttons act on.
 */
export function unhurried(chosen: () => unknown = () => null): (act: () => unknown) => () => void {
  let [last, lastChosen]: [number, unknown] = [-Infinity, null];
  return (act) => () => {
    const now = ITimer.getClientTime();
    if (now - last < PAUSE_MS && chosen() === lastChosen) return;
    [last, lastChosen] = [now, chosen()];
    act();
  };
}
