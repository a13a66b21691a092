// The front of the mansion: each hall shows whether the player has it.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Venue } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BIZVenueType } from '../../../shared/enums';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { HALLS } from '../common/constants';

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;

/** Parts of the house, from the ground up, with the halls that open them. */
const FLOORS = [[FightHall], [GravityChamber, AbilityChamber], [Bathroom, TherapyRoom]];

export function showFacade(map: SceneNode): void {
  const isOpen = (hall: E_BIZVenueType): boolean => SDVenue.isVenueOpen(MyServer.sdPlayer, hall);
  const show = (name: string, open: boolean): void => {
    NodeUtils.need(map, `${name}_open`).active = open;
    NodeUtils.need(map, `${name}_lock`).active = !open;
  };
  for (const hall of HALLS) fill(map, { [`name_${hall}`]: CDVenue.getData(hall)?.name ?? '' });
  follow(
    map,
    () => {
      for (const [i, halls] of FLOORS.entries()) show(`mansion_${i + 1}`, halls.some(isOpen));
      for (const hall of HALLS) show(`hall_${hall}`, isOpen(hall));
    },
    Venue.TOTAL_EVENT_ID,
  );
}
