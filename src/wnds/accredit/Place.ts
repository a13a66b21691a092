// Where heroes can be stationed: the mansion and its halls, and the shops of the street.
import { CDBlockBuilding, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, E_Building, E_Venue, Venue } from '../../data/struct';
import { E_BIZVenueType } from '../../shared/enums';
import type { Amounts } from '../../shared/server_data/amounts';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { type PlaceKind, SDHero } from '../../shared/server_data/SDHero';
import { SDStreet } from '../../shared/server_data/SDStreet';
import type { Source } from '../kit/follow';
import { ask } from '../kit/requests';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

export const [VENUE, BUILDING] = [1, 2] as const;
export const EMPTY = -1;

/** When somebody comes or goes at any place. */
export const STATIONED: readonly Source[] = [
  [Venue, E_Venue.ACCREDIT_MGR],
  [Building, E_Building.ACCREDIT_MGR],
];

export class Place {
  private lastChange: Promise<unknown> = Promise.resolve();

  constructor(
    readonly kind: PlaceKind,
    readonly id: number,
  ) {}

  static all(kind: PlaceKind): Place[] {
    const ids = kind === VENUE ? [...Array(E_BIZVenueType.AutoInc).keys()] : CDBlockBuilding.dataMap.getKeys();
    return ids.map((id) => new Place(kind, id));
  }

  get name(): string {
    return (this.kind === VENUE ? CDVenue.getData(this.id) : CDBlockBuilding.getData(this.id))?.name ?? '';
  }

  get icon(): string {
    return this.kind === VENUE ? GameIconUtils.getVenueSpr(this.id, 'icon') : GameIconUtils.getBuildingSpr(this.id, 'icon');
  }

  private get record(): Venue | Building | null {
    const { business } = MyServer.sdPlayer;
    return this.kind === VENUE ? business.getVenue(this.id) : business.streetMgr.getBuilding(this.id);
  }

  /** Nobody can work where it is still being built. */
  get isOwned(): boolean {
    return !!this.record?.unlockTime;
  }

  get capacity(): number {
    return this.kind === VENUE ? (CDVenue.getData(this.id)?.dispatchHeroNum ?? 0) : SDStreet.heroSlots;
  }

  /** A hero for each slot, -1 for an empty one. */
  get seats(): number[] {
    const heroes = this.record?.accreditMgr;
    return Array.from({ length: this.capacity }, (_, slot) => Math.max(heroes?.getAccreditHero(slot) ?? 0, 0) || EMPTY);
  }

  get heroes(): number[] {
    return this.seats.filter((id) => id > 0);
  }

  /** The first slot of a hall is always open. */
  isLocked(slot: number): boolean {
    return (this.kind === BUILDING || slot > 0) && !FeatureUnLockUtils.getLockStateForAccredit(this.kind, this.id);
  }

  get freeSlot(): number {
    return this.seats.findIndex((id, slot) => id < 0 && !this.isLocked(slot));
  }

  /** The share by which the hero raises the income here, or would. */
  rateOf(heroId: number): number {
    const rate = this.kind === VENUE ? SDHero.getHeroForVenueShowRate : SDHero.getHeroForBuildingShowRate;
    return rate(MyServer.sdPlayer, this.id, heroId);
  }

  /** A minute, by resource. */
  income(): Amounts {
    const income = this.kind === VENUE ? SDBusiness.getIndependentVenueIncomePerMin : SDBusiness.getIndependentBuildingIncomePerMin;
    return income(MyServer.sdPlayer, this.id);
  }

  isElsewhere(heroId: number): boolean {
    const [venue, building] = this.kind === VENUE ? [this.id, -1] : [-1, this.id];
    return SDHero.isAccrediting(MyServer.sdPlayer, heroId, venue, building);
  }

  /** Begins when the change before has its answer: only then it is known which seats are free. */
  inTurn<T>(change: () => Promise<T>): Promise<T> {
    const next = this.lastChange.then(change);
    this.lastChange = next;
    return next;
  }

  /** False when the server refused, or while another change of this place is on its way. */
  async put(slot: number, heroId: number): Promise<boolean> {
    const heroIdList = this.seats.with(slot, heroId);
    // A second list would be made from the old one and undo the first.
    const lock = `heroes at ${this.kind}/${this.id}`;
    const reply =
      this.kind === VENUE
        ? await ask('business/venue/VenueAccreditHero', { venueId: this.id, heroIdList }, lock)
        : await ask('business/building/AccreditHero', { buildingId: this.id, heroIdList }, lock);
    return !!reply;
  }

  rest(heroId: number): Promise<boolean> {
    return this.put(this.seats.indexOf(heroId), EMPTY);
  }
}
