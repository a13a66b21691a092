// What sets the venues apart. The functions keep the modules free to import each other.
import {
  SBIZAbilityChamber,
  SBIZBathroom,
  SBIZFightingHall,
  SBIZGravityChamber,
  SBIZTherapyRoom,
  type VenueActor,
} from '../../../../data/struct_business';
import { E_BIZVenueType } from '../../../../shared/enums';
import { BIZMansion } from '../mansion/BIZMansion';
import { writeNext } from '../saves';
import { BIZStreet } from '../street/BIZStreet';

const { FightHall, Street, Mansion, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;

interface VenueKind {
  /** In units. */
  readonly width: number;
  readonly height: number;
  /** Makes what no other venue has, when all else is there. */
  init?(venue: VenueActor): void;
  /** The venue's own part of a step, before its actors. */
  update?(venue: VenueActor): void;
}

const ROOM = { width: 1833, height: 1723 };

export const buildOrder = [FightHall, Street, Mansion, GravityChamber, AbilityChamber, Bathroom, TherapyRoom];

export const venueKinds: Partial<Record<number, VenueKind>> = {
  [FightHall]: {
    width: 2183,
    height: 1873,
    init: ({ venue }) => (venue.fightingHall = SBIZFightingHall.create()),
    // The first hall is always there: it stores for all.
    update: () => writeNext(),
  },
  [Street]: { width: 1875, height: 1874, init: (venue) => BIZStreet.init(venue), update: (venue) => BIZStreet.update(venue) },
  [Mansion]: { width: 2800, height: 3287, init: (venue) => BIZMansion.init(venue), update: (venue) => BIZMansion.update(venue) },
  [GravityChamber]: { ...ROOM, init: ({ venue }) => (venue.gravityChamber = SBIZGravityChamber.create()) },
  [AbilityChamber]: { ...ROOM, init: ({ venue }) => (venue.abilityChamber = SBIZAbilityChamber.create()) },
  [Bathroom]: { ...ROOM, init: ({ venue }) => (venue.bathroom = SBIZBathroom.create()) },
  [TherapyRoom]: { ...ROOM, init: ({ venue }) => (venue.therapyRoom = SBIZTherapyRoom.create()) },
};
