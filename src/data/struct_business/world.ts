/** The business world of a login. Times are ms of world time, which stands still behind a battle. */
import { businessRecord, layered, num, numMap, own, ownedMap, readOften, ref, refMap } from '../runtimeRecord';
import type { SBIZActor, VenueActor } from './actor';
import { SBIZCustomerMgr } from './customerMgr';
import { SBIZNpcMgr } from './npc';

export class SBIZWorld extends businessRecord('SBIZWorld', {
  venue: refMap<VenueActor, number>(), // by E_BIZVenueType
  dead: ownedMap<SBIZActor, number>(), // out of play, until the step ends
  pause: numMap<string>(), // reasons to hold the world
  currVenue: ref<VenueActor>(),
  bookExistRatio: layered, // chance that a primary device pays in books
  frameIndex: num, // steps taken
  runSpeed: num, // 0 holds the world
  gameTime: readOften,
  lastGameTime: num,
  unUseTime: num, // of the frames, not yet spent on steps
  customerMgr: own(() => SBIZCustomerMgr),
  npcMgr: own(() => SBIZNpcMgr),
  lastCheckQueueNearTime: num,
  actor: ownedMap<SBIZActor, number>(), // all that live, by `uniqId`
  customerEnterWeightAll: num, // of the open venues; 0 asks for a new count
  customerEnterVenueWeight: numMap<number>(), // how strongly a venue draws customers
  photoUseDeviceType: numMap<number>(), // asked for by tasks to take photos
  photoVenue: numMap<number>(), // where such devices stand
}) {}

export class SBIZPlayer extends businessRecord('SBIZPlayer', { addCoinPerMin: num, addBookPerMin: num }) {}
export const E_SBIZPlayer = SBIZPlayer.index;
