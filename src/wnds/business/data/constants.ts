import { E_BIZVenueType } from '../../../shared/enums';

/** Files of a venue, followed by its E_BIZVenueType and ".json": where people can walk, and what stands there. */
export const MapWalkPrefix = 'map/walk/walk-';
export const MapDevicePrefix = 'map/device/device-';

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
export const HALLS: readonly E_BIZVenueType[] = [FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom];
