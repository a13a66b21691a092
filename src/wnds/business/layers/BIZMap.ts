// The art of a venue: what never moves.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { VenueActor } from '../../../data/struct_business';
import { Prefab, type SceneNode } from '../../../engine';
import { E_BIZVenueType } from '../../../shared/enums';

/** The map of a venue is there, or could not be loaded yet. */
export const EVENT_BIZ_MAP_LOAD_COMPLETE = 'biz_map_load_complete';

/**
 * Merges the event into the shared GameEvents interface, so that its arguments are type-checked.
 * It adds nothing at run time.
 */
declare module '../../../api/event/events' {
  interface GameEvents {
    [EVENT_BIZ_MAP_LOAD_COMPLETE]: [venueType: E_BIZVenueType, map: SceneNode | null];
  }
}

/**
 * Partial, because a type without an entry is allowed: mapPath then falls back to fighting-hall.
 */
const MAPS: Partial<Record<number, string>> = {
  [E_BIZVenueType.Mansion]: 'mansion',
  [E_BIZVenueType.GravityChamber]: 'gravity-chamber',
  [E_BIZVenueType.AbilityChamber]: 'ability-chamber',
  [E_BIZVenueType.Bathroom]: 'bathroom',
  [E_BIZVenueType.TherapyRoom]: 'therapy-room',
  [E_BIZVenueType.Street]: 'street',
};

export const mapPath = (venueType: E_BIZVenueType): string => `prefabs/business/venue/${MAPS[venueType] ?? 'fighting-hall'}`;

export class BIZMap extends MyNode {
  /**
   * The node exists at once and is empty until the prefab arrives.
   */
  constructor({ venue: { venueType } }: VenueActor) {
    super();
    Loader.loadFor(this, mapPath(venueType), 'prefab', (prefab) => {
      // If the node was destroyed during loading, nothing is attached and no event goes out.
      if (!this.isValid) return;
      const map = prefab instanceof Prefab ? NodeUtils.instantiate(prefab) : null;
      if (map) this.addChild(map);
      // Sent after the map is attached, so listeners find it in place. A failed load is announced
      // too, with null, so whoever waits is not left waiting.
      IAsync.dispatch(EVENT_BIZ_MAP_LOAD_COMPLETE, venueType, map);
    });
  }
}
