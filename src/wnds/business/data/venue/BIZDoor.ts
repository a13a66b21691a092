import { SBIZDoor, type VenueActor } from '../../../../data/struct_business';
import { E_BIZActorMainType } from '../../../../shared/enums';
import { BIZActor } from '../BIZActor';

/** Doors between venues. Nobody makes any: those of the mansion belong to its picture. */
export class BIZDoor {
  static create(currVenue: VenueActor, openVenue: VenueActor) {
    const door = SBIZDoor.create();
    door.openVenue = openVenue;
    return BIZActor.create({ mainType: E_BIZActorMainType.Door, name: '门', currVenue }, { door });
  }
}
