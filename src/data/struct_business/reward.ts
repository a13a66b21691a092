/** Income on its way from the customers to the player. */
import { businessRecord, link, num, numMap, own, ownedMap, text } from '../runtimeRecord';
import { GameReward } from '../struct';
import type { VenueActor } from './actor';

/** A pile that waits to be picked up. */
export class SBIZRewardArea extends businessRecord('SBIZRewardArea', {
  areaId: num, // a coin area of the hall, or a shop of the street
  arenaKey: text, // differs from those of all other venues
  venue: link<VenueActor>(),
  reward: own(() => GameReward),
  x: num,
  y: num,
  fly: ownedMap<SBIZRewardFly, number>(), // payments in the air
  pickupTime: num, // world time at which the player began to pick it up
  dropCount: numMap<number>(), // pieces shown, by resource
}) {}

export class SBIZRewardFly extends businessRecord('SBIZRewardFly', {
  areaId: num,
  reward: own(() => GameReward),
  x: num, // where it starts
  y: num,
  flyTime: num, // ms so far
  maxFlyTime: num,
}) {}

/** Given in portions, one for each tap. */
export class SBIZActorSpecialReward extends businessRecord('SBIZActorSpecialReward', {
  resId: num,
  reward: numMap<number>(), // amounts, from 0 on
  completeIndex: num, // portions given
  lastClickTime: num, // frame time; 0 when the last tap is 2 s ago
}) {}
export const E_SBIZActorSpecialReward = SBIZActorSpecialReward.index;
