/** Requests that customers bring to the event house, and heroes deal with. */
import { stateRecord } from '../StateRecord';
import { Bool, Long, map, records, Uint8, Uint16, Uint32 } from '../stateFields';

export class EventMgr extends stateRecord('EventMgr', {
  level: [0, Uint8],
  experience: [1, Uint32],
  createCount: [2, Uint8], // towards the next one of a sure high grade
  event: [3, records(Uint32, () => Event)], // by its index
  index: [5, Uint32],
}) {}
export const E_EventMgr = EventMgr.index;

export class Event extends stateRecord('Event', {
  eventId: [0, Uint32],
  createTime: [1, Long],
  dealTime: [2, Long],
  customerId: [3, Uint32],
  deployNormalHero: [4, map(Uint32, Uint32)],
  deployExclusiveHero: [5, Uint32],
  dealResultLevel: [6, Uint8], // E_BIZEventResult
  lockedHeroTag: [7, map(Uint32, Uint32)],
  isRecvReward: [8, Bool],
  index: [9, Uint32],
}) {}
export const E_Event = Event.index;

export class CustomerEventMgr extends stateRecord('CustomerEventMgr', { createEventCount: [0, Uint16] }) {}
export const E_CustomerEventMgr = CustomerEventMgr.index;
