/** Views of what customers bring up: cases, bubbles and wishes. */
import { BinarySearch } from '../../api/math/BinarySearch';
import { CDEventBase, CDEventGrade, CDEventHouseLevel, CDInteractEvent, CDNeedEvent } from '../../data/excel';
import { E_BIZNeedEventType } from '../enums';
import { extension, listOf, rowBy, rowsBy } from './grouping';
import { sumBy } from './levels';

export class CEEventBase extends extension({
  /** Customer → cases that concern him. */
  customerEvent: rowsBy(CDEventBase, ['relationCustomer'], { value: (row) => row.id, distinct: true }),
}) {}

/** Of two rows of a grade the first gives the times and the last the weight. */
export class CEEventGrade extends extension({
  eventGrade: rowBy(CDEventGrade, ['grade'], { first: true }),
  weightMap: rowBy(CDEventGrade, ['grade'], { value: (row) => row.weight }),
}) {}

export class CEEventHouseLevel extends extension({
  eventHouseLevel: rowBy(CDEventHouseLevel, ['eventHouseLevel'], { first: true }),
  eventHouseLevelNeedExp: sumBy(CDEventHouseLevel, ['eventHouseLevel'], (row) => row.eventHouseExp),
}) {
  /** The level whose experience is exceeded, not only reached; 0 below the first. */
  static getLevelByExp(exp: number): number {
    const { eventHouseLevelNeedExp } = CEEventHouseLevel;
    return eventHouseLevelNeedExp.getKeys()[BinarySearch.getInsertIndexNumberString(eventHouseLevelNeedExp.getValues(), exp) - 1] ?? 0;
  }
}

/** The place that a bubble's code names within a range of codes. */
const placeIn =
  (first: number, count: number) =>
  ({ enumId }: CDInteractEvent): number | null =>
    enumId >= first && enumId < first + count ? enumId - first : null;

export class CEInteractEvent extends extension({
  afterRecruit: listOf(CDInteractEvent, { where: (row) => row.enumId === 1 }),
  beforeLeaveMansion: listOf(CDInteractEvent, { where: (row) => row.enumId === 2 }),
  /** By hall, shop and device type. */
  afterEnterVenue: rowsBy(CDInteractEvent, [placeIn(300, 100)]),
  visitStreetBuilding: rowsBy(CDInteractEvent, [placeIn(400, 100)]),
  useDeviceMap: rowsBy(CDInteractEvent, [placeIn(5000, 1000)]),
}) {}

const wish = (type: E_BIZNeedEventType) => ({ where: (row: CDNeedEvent) => row.eventType === type });

export class CENeedEvent extends extension({
  bubbles: listOf(CDNeedEvent, wish(E_BIZNeedEventType.Bubbles)),
  /** By hall, for the wished device as well. */
  deviceMap: rowsBy(CDNeedEvent, ['needVenueId'], wish(E_BIZNeedEventType.Device)),
  venueMap: rowsBy(CDNeedEvent, ['needVenueId'], wish(E_BIZNeedEventType.Venue)),
  /** By shop. */
  buildingMap: rowsBy(CDNeedEvent, ['needDeviceId'], wish(E_BIZNeedEventType.Street)),
}) {}
