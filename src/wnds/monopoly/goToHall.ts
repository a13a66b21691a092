import { JumpPageUtils } from '../utils/JumpPageUtils';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { pages } from '../utils/pages';

/** From the board to its hall. The board shows what has changed there when the player comes back. */
export function goToHall(hall: number): void {
  jumpFromBoard(() => JumpPageUtils.jumpToVenue(hall));
}

/** Tells whether the player gets to the hall. */
export function jumpFromBoard(jump: () => boolean): boolean {
  // From a hall that lies under the board the way out would not lead back to the board.
  pages.venue.close();
  pages.street.close();
  const ok = jump();
  if (ok) MonopolyCommonParam.fromMonopolyToVenue = true;
  return ok;
}
