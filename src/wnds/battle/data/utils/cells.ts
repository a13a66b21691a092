/** More than any screen shows, and more than any magnet reaches. */
const MOST_CELLS = 256;

/** How many cells of a grid a loop goes through from the first to the last. It ends whatever view or zone it is asked for. */
export const cellCount = (first: number, last: number): number =>
  Number.isFinite(first) && last >= first ? Math.min(last - first + 1, MOST_CELLS) : 0;
