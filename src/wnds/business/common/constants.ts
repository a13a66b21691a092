/** Files of a venue, followed by its E_BIZVenueType and ".json": where people can walk, and what stands there. */
export const MapWalkPrefix = 'map/walk/walk-';
export const MapDevicePrefix = 'map/device/device-';
