/** The state of the player's halls. */
import type { Player } from '../../data/struct';

export class SDVenue {
  static isVenueOpen(player: Player | null, venueId: number): boolean {
    return (player?.business.getVenue(venueId)?.unlockTime ?? 0) > 0;
  }
}
