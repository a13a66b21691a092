// Where people can walk in the venues, and what stands there: loaded once in a run. Files that failed are asked for again at
// the next login.
import { Loader } from '../../api/io/Loader';
import { JsonAsset } from '../../engine';
import { gameHooks } from '../../game/gameHooks';
import { E_BIZVenueType } from '../../shared/enums';

const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street } = E_BIZVenueType;
const HALLS = [FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street];

class VenueFiles {
  isComplete = false;

  constructor(
    private readonly path: string,
    /** Those that are still to be loaded. */
    private venues: E_BIZVenueType[],
    private readonly taker: () => typeof gameHooks.takeDevices,
  ) {}

  /** One after the other; one that is missing is passed over. */
  load(done = (): void => {}): void {
    const take = this.taker();
    const asked = this.venues;
    const missing: E_BIZVenueType[] = [];
    Loader.load(
      take ? asked.map((venue) => `${this.path}${venue}.json`) : [],
      () => {
        if (take) this.venues = missing;
        this.isComplete = true;
        done();
      },
      null,
      null,
      (asset, _ok, i) => {
        if (asset instanceof JsonAsset) take?.(asked[i], asset.json);
        else missing.push(asked[i]);
      },
    );
  }
}

export const pathGrids = new VenueFiles('map/walk/walk-', [Mansion, ...HALLS], () => gameHooks.takePathGrid);
export const deviceData = new VenueFiles('map/device/device-', HALLS, () => gameHooks.takeDevices);
